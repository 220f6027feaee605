/*
 * Sets up the screens at the start and the end of a run, and the popups for unlocked content and
 * for restarting a combat. The intro and the score screens prepare a run and open their own
 * ViewManager through Enter and Open; the others go through Visits. The unlock scenes form a chain
 * in which each takes what the one before it shows, so they depend on the order of those popups.
 */
namespace Morvellan.Gallery;

public static class Endings
{
    public static void Intro(Headless game) => Enter(game, EStartType.Low);

    public static void IntroContinued(Headless game) => Enter(game, EStartType.Load);

    /// <summary>
    /// The slots are loaded first because Current is used without a null check, and the start type
    /// is set on the save just made.
    /// </summary>
    static void Enter(Headless game, EStartType startType)
    {
        NewRun.Start(1, -1);
        SaveSlot.LoadSlots();
        SaveSlot.Current!.NewSave(isFirst: false);
        SaveSlot.Current.SetStartType(startType);
        var views = new ViewManager
        {
            Views = [new GameIntroView(), new InventoryView(), new TopView()],
        };
        game.Open(views);
        views.GoToGameIntroView();
        game.Run(1);
    }

    public static void GameOver(Headless game)
    {
        NewRun.Start(3, -1);
        (EScore, int)[] scores =
        [
            (EScore.Win, 21),
            (EScore.EliteWin, 3),
            (EScore.BossWin, 2),
            (EScore.SafeTile, 58),
            (EScore.Revive, 1),
            (EScore.Damage3, 262),
            (EScore.SpellRank1, 6),
            (EScore.Relic, 14),
        ];
        Show(game, EGameEndType.Defeat, scores);
    }

    /// <summary>
    /// Calls Open directly, so no score is recorded and the flag that Show sets is left alone.
    /// </summary>
    public static void GivenUpAtOnce(Headless game)
    {
        NewRun.Start(1, -1);
        Open(game, EGameEndType.Defeat);
    }

    public static void Booster(Headless game)
    {
        GameOver(game);
        game.Click("PopupScore/#UI_ExpBooster");
        game.Run(1);
    }

    [Idle("PopupYesNo/#UI_Revive_YesNo_Light", "No run is being played that could go on.")]
    public static void Revive(Headless game)
    {
        _ = new TestAccount(game);
        SaveSlot.LoadSlots();
        Visits.Visit(
            game,
            () =>
            {
                // The checkpoint is saved before the defeat, so that one exists when the game over
                // screen opens.
                SaveSlot.Current!.NewSave(isFirst: false);
                SaveSlot.SaveCurrent(isCheckPoint: true);
                GameOverView.GotoGameOver(EGameEndType.Defeat);
                return Task.CompletedTask;
            }
        );
    }

    public static void UnlockedSpells(Headless game)
    {
        _ = new TestAccount(game);
        UnlockManager.UnlockDebug(UnlockManager.WinDifficulty, 1);
        Visits.Visit(game, () => PopupUnlocked.ShowNewBooks(default));
    }

    public static void UnlockedRelics(Headless game)
    {
        UnlockedSpells(game);
        game.Click("Common/#Take");
        game.Run(1);
    }

    public static void UnlockedEvents(Headless game)
    {
        UnlockedRelics(game);
        game.Click("Common/#Take");
        game.Run(1);
    }

    public static void Restart(Headless game) =>
        Visits.Visit(game, () => ViewManager.Show<PopupRestartCombat>().Closed(default));

    /// <summary>Has every kind of score, each as often as it can be earned.</summary>
    public static void GameClear(Headless game)
    {
        NewRun.Start(6, 50);
        // Takes the scores from the table of limits, so a kind added there appears here without a
        // change.
        Show(game, EGameEndType.Win, ScoreDef.AchieveLimit.Select(it => (it.Key, it.Value)));
    }

    /// <summary>
    /// Scores are recorded before the view opens, so that they are there for it to show.
    /// </summary>
    static void Show(Headless game, EGameEndType endType, IEnumerable<(EScore, int)> scores)
    {
        foreach (var (score, times) in scores)
            PlayerJourney.AchieveScore(score, times);
        Player.SetFlag("IsValidEXP", 0);
        Open(game, endType);
    }

    /// <summary>
    /// Offers the views for both outcomes, since endType may be either. The times before and after
    /// the click belong to the scene: changing them changes what stage of the screen the picture
    /// catches.
    /// </summary>
    static void Open(Headless game, EGameEndType endType)
    {
        game.Open(
            new ViewManager { Views = [new GameOverView(), new GameClearView(), new TopView()] }
        );
        GameEndView.Open(endType);
        game.Run(1.5f);
        game.Click(Screen.Size / 2);
        game.Run(3);
    }
}
