using System.Runtime.CompilerServices;

namespace MorvellanUI;

/// <summary>Puts the game together, for the program, the tests and the benchmarks alike.</summary>
public static class GameScene
{
    /// <inheritdoc cref="Canvas.Budget"/>
    public static readonly TimeSpan DrawingBudget = TimeSpan.FromMilliseconds(25);

    /// <summary>
    /// Opens the title, on the first launch after the opening story. If another copy of the game
    /// uses the user's folder, shows only a notice, which quits.
    /// </summary>
    public static void Open()
    {
        bool isOnlyCopy = UserFolder.TryClaim(out var claim);
        var fileNotices = new FileNotices();
        var application = isOnlyCopy ? new GlobalManager() : null;
        bool firstOpen = SettingSaveClass.Load();
        application?.firstOpen = firstOpen;
        LanguageSetting.Init();
        var title = new MainView();
        var views = new ViewManager
        {
            Views =
            [
                new LobbyView(),
                new PrologueView(),
                new GameIntroView(),
                new MapView(),
                CreateCombatView(),
                new InventoryView(),
                new TopView(),
                new GameOverView(),
                new GameClearView(),
                title,
            ],
        };
        var driver = new PlayManager();
        var scene = new Scene("Morvellan")
        {
            Children = [views, new Node { Components = [new TempLocParamsManager()] }],
            Components =
            [
                new SoundPlayer { audioBundle = Sounds.All },
                new ScreenManager(),
                Stories.CreateManager(),
                driver,
                fileNotices,
            ],
        };
        Loop.Open(scene);
        SettingSaveClass.Apply();
        if (application == null)
        {
            RefuseSecondCopy();
            return;
        }
        scene.Add(application);
        scene.Add(new AccountSession(claim));
        scene.Add(new SkinManager(YearlySkins.All));
#if DEBUG
        scene.Add(new CaptureSpell());
        scene.Add(new DebugToggle());
#endif
        title.Entered += GoToNextView;
        ShowTitle(views, application).Forget();
        Prepare(scene.Gone).Forget();
    }

    /// <summary>
    /// The fight screen with the game's own pauses: as short as a player can follow them, and long
    /// enough to read a banner of two words.
    /// </summary>
    public static CombatView CreateCombatView()
    {
        (EffectManager.mapTransitionDelayMS_A, EffectManager.mapTransitionDelayMS_B) = (250, 150);
        return new() { enemyAfterAnimationDelayMS = 280, enemyActionDelayMS = 60 };
    }

    static async Task ShowTitle(ViewManager views, GlobalManager application)
    {
        CustomAnalyticsManager.SetIntroVideoViewingTime(0);
        if (application.firstOpen)
        {
            double start = Clock.RealNow;
            Log.Info("intro video begin");
            await PopupStory.Play(StoryManager.Instance!.Trailer, views.Gone, onTopLayer: false);
            float seconds = (float)(Clock.RealNow - start);
            CustomAnalyticsManager.SetIntroVideoViewingTime(seconds);
            Log.Info($"intro video end, viewingTime: {seconds}");
        }
        views.GoToMainView();
        MeasurementManager.TrackEventFirebase(ETrackingEvent.AppOpen);
    }

    /// <summary>
    /// The lobby opens once a run has ended, in whatever season, unless another device has interrupted a
    /// run. A first run that was left before its first map begins anew. Only the save tells how far it
    /// came: the server may not have heard that the user is no longer new.
    /// </summary>
    static void GoToNextView()
    {
        if (!ClientData.IsNewUserFirstGame)
        {
            if (!PlayManager.ContinueInterrupted())
                ViewManager.Instance?.GoToLobbyView();
        }
        else if (ClientData.IsFirstUser && !SaveSlot.All[SaveSlot.Challenge].HasBegun)
            PlayManager.ResetAndEnterGame(1, -1, isFirst: true);
        else
            PlayManager.ContinueOrStartFirst();
    }

    /// <summary>
    /// Synthesises the sounds and compiles the game, once the title has what it needs.
    /// </summary>
    public static async Task PrepareInBackground()
    {
        await Frames.Until(() => GlobalManager.Instance is { Initialized: true });
        await Task.WhenAll(Sounds.All.Prepare(), EffectManager.Prepare(), WarmUp.GameCompiled);
    }

    static void RefuseSecondCopy()
    {
        var notice = PlayManager.ShowNotice("SecondCopy");
        notice.HideFinished += GameWindow.Quit;
    }

    /// <summary>
    /// Loads what can wait until the title is on screen, one piece per frame, so that the run
    /// starts without a stall.
    /// </summary>
    static async Task Prepare(CancellationToken stop)
    {
        await Frames.Until(() => Clock.Frame > 1, stop);
        Func<bool>[] catalogues =
        [
            () => ViewManager.Catalogue.Any(),
            SpellManager.AllSpells.Any,
            () => Relic.infos.Any(),
            EnemyManager.AllEnemies.Any,
            StageManager.GetAllJourneyStages().Any,
        ];
        foreach (var load in catalogues)
        {
            load();
            await Frames.Next(stop);
        }
        // Comes after the catalogues, which the static fields of the saved types read.
        await Task.Run(
            MorvellanJson.WarmUp<(JourneyDataPart1, JourneyDataPart2, SaveSlotData)>,
            stop
        );
        foreach (var table in (Type[])[typeof(AchievementManager), typeof(SpecialEventManager)])
            await Task.Run(() => RuntimeHelpers.RunClassConstructor(table.TypeHandle), stop);
    }
}
