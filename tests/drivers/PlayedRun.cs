using System.Runtime.CompilerServices;
using static Morvellan.Drivers.PlayedFight;

namespace Morvellan.Drivers;

/// <summary>
/// Opens the game's scene and plays it with simulated clicks and drags. Decisions and unsaved draws
/// depend only on the seed and on what a save holds, so a continued run plays as if it had never
/// been interrupted.
/// </summary>
public sealed class PlayedRun
{
    const float MaxSecondsWithoutSave = 300;

    /// <summary>
    /// A fight that lasts longer is a stalemate, and the player gives the run up.
    /// </summary>
    const int MaxRounds = 60;

    /// <summary>Some cards can be cast endlessly.</summary>
    const int MaxCastsPerTurn = 12;

    /// <summary>Leaves a new account enough stones for every revive.</summary>
    const int MaxPayments = 20;

    readonly Headless game;
    readonly int seed;

    /// <summary>A question that stays open after its confirmation asks too high a price.</summary>
    readonly HashSet<PopupBase> confirmed = [];
    readonly HashSet<SpellCore> tried = [];

    (Combat? Fight, int Round, int Casts) lastMove;

    /// <summary>Holds only until the next save, because a continued run cannot know it.</summary>
    bool hasTriedWare;
    double lastSave;

    PlayedRun(int seed, Headless game)
    {
        (this.game, this.seed) = (game, seed);
        SaveSlot.Requested += OnSave;
        Screen.Gone.Register(() => SaveSlot.Requested -= OnSave);
    }

    public PlayedRun(Headless game, int seed)
        : this(seed, game.SignInAtTitle())
    {
        // Drawing continues from the loaded save as it would have after writing it.
        SaveSlot.Current!.LoadGame();
        Reseed();
        Player.Clear();
    }

    /// <summary>Raised before each click or drag.</summary>
    public event Action? Acting;

    /// <summary>Whether the player now and then pays for a new offer or a restart.</summary>
    public bool SpendsStones { get; init; }

    public static ViewManager Screen => ViewManager.Instance!;

    public static PopupBase? Popup =>
        Playing.OnScreen<PopupBase>().Where(popup => popup.IsModal).MaxBy(popup => popup.Order);

    public static bool Shows<T>()
        where T : Showable => Playing.OnScreen<T>().Any(it => it.Visibility == EVisibility.Visible);

    /// <summary>Plays on in a game that is open, from whatever is on screen.</summary>
    public static PlayedRun Join(Headless game, int seed) => new(seed, game);

    /// <summary>Lets the current run win quickly, whatever the player chooses.</summary>
    public static void Strengthen()
    {
        Player.Health = Player.HealthMax = 2000;
        Player.SetRelicValue("BasicStatsPower", 150);
    }

    /// <summary>Plays until the condition holds, and throws if the game gets stuck.</summary>
    public void PlayUntil(
        Func<bool> condition,
        [CallerArgumentExpression(nameof(condition))] string description = ""
    )
    {
        for (lastSave = Clock.RealNow; !condition(); Act())
            if (Clock.RealNow > lastSave + MaxSecondsWithoutSave)
                throw new TimeoutException(
                    $"Stuck before {description}: seed {seed}, {TileLoop.GetCurrentLocation()}, {PlayRecordManager.mapEvent}, {Popup?.Name}"
                );
    }

    /// <summary>Plays until a tile of the map is to be chosen.</summary>
    public void PlayToMap() => PlayUntil(() => MapView.Instance is { IsChoosing: true });

    /// <summary>Plays until the run is over or left.</summary>
    public void PlayToLobby() => PlayUntil(() => !PlayManager.IsInGame);

    /// <summary>
    /// Takes one step towards the end of the run: a click, a drag, or a moment's wait.
    /// </summary>
    public void Act()
    {
        // Game time runs far faster than the disk and the server, for which the blocker may be waiting.
        if (Playing.IsInTransition || TopView.IsInteractionBlocked)
        {
            ClientData.FinishSaving();
            FirebaseApp.GetAppInstance().WaitForAnswers(TimeSpan.FromSeconds(1));
        }
        else if (TooltipManager.Instance is { IsOpen: true })
            TooltipManager.ClearTooltips();
        else if (Popup is Menu or PopupInventoryCombat)
            game.Press(Key.Escape);
        else if (Pupil.IsTaught(game))
            Pupil.Obey(game);
        else if (Popup is { } popup)
            Answer(popup);
        else if (Shows<CombatView>())
            Fight(CombatView.Instance!);
        else if (MapView.Instance is { IsChoosing: true } map)
            Click(map.World.GetTile(NextTile(MapData.Current!)));
        else if (Playing.OnScreen<GameEndView>().FirstOrDefault() is { } ending)
            Click(Buttons(ending).LastOrDefault() ?? (Node)ending);
        else if (Shows<LobbyView>())
            Click(NextInLobby(LobbyView.Instance!));
        else if (Shows<MainView>() || Shows<GameIntroView>())
            Click(Screen);
        game.Run(.1f, frame: .05f);
    }

    /// <summary>Takes a visit if one is in reach, and else the shortest way to the boss.</summary>
    MapTileData NextTile(MapData map)
    {
        var steps = map.GetStepsToBoss();
        return Pick(
            map.SelectableTiles.GroupBy(tile =>
                    tile
                        is {
                            IsClosed: false,
                            Type: EMapTile.SHOP or EMapTile.LAKE or EMapTile.TREASURE
                        }
                        ? -1
                        : steps[tile]
                )
                .MinBy(group => group.Key)!
        )!;
    }

    void Fight(CombatView view)
    {
        if (!view.IsAwaitingMove)
        {
            if (view.All<Label>().Any(label => label.Name == "CombatStartGuide"))
                Click(view);
            return;
        }
        if (CombatData.RoundCounter > MaxRounds)
        {
            GiveUp();
            return;
        }
        if (CombatData.RoundCounter == 2 && WantsToPay(oneIn: 4))
        {
            Click(view.All<RoundButton>().Single(button => button.Name == "RestartButton"));
            return;
        }
        if (NextSpell() is not { } card)
        {
            Click(ButtonOf(view, "ViewCombat/#EndTurn"));
            return;
        }
        var hand = view.Find<SpellBookScrollView>()!;
        if (hand.IsDragging || Playing.PlaceOf(card) == null)
        {
            // A carried card, a lesson or the fight's introduction covers the hand.
            tried.Remove(card);
            if (hand.IsDragging)
                game.Press(Key.Escape);
            return;
        }
        game.PointAt(card);
        game.Run(.5f, frame: .05f);
        // A hand that was still coming to rest may have moved the card from under the pointer.
        var place = game.PointAt(card);
        var target = view.All<CharacterEnemyView>()
            .Where(it => it.Enemy.Health > 0)
            .MinBy(it => it.Enemy.CampPos)!;
        Acting?.Invoke();
        bool isLifted = false;
        hand.CardLifted += OnLifted;
        game.Drag(place, Above(target), frames: 4);
        hand.CardLifted -= OnLifted;
        if (!isLifted)
            throw new InvalidOperationException($"The hand did not give {card.Id}.");

        void OnLifted(SpellCore lifted) => isLifted = lifted == card;
    }

    void GiveUp()
    {
        game.Click("Icon/hamburger-menu");
        game.RunUntil(Shows<Menu>);
        game.Click("PopupMenu/#PopupMenu_Withdraw");
        game.RunUntil(Shows<PopupYesNo>);
        game.Click("PopupMenu/#GiveUp");
        game.RunUntil(Shows<GameOverView>);
    }

    /// <summary>Passes over the cards that were tried since the last cast.</summary>
    SpellCore? NextSpell()
    {
        int casts = CombatData.Instance!.histories[^1].usedSpells.Count;
        var move = (Combat.Current, CombatData.RoundCounter, casts);
        if (move != lastMove)
            tried.Clear();
        lastMove = move;
        return casts < MaxCastsPerTurn
            ? Book.Available.Order(SpellCore.comparer).FirstOrDefault(tried.Add)
            : null;
    }

    void Answer(PopupBase popup)
    {
        var buttons = Buttons(popup);
        var paid = buttons.Find(button => button is StoneButton);
        buttons.RemoveAll(button => button is StoneButton);
        var lit = buttons.Find(IsLit);
        Click(
            popup switch
            {
                _ when paid != null && WantsToPay(oneIn: 2) => paid,
                // The book is full.
                PopupSpellListReward { spellListPanel.Count: 0 } => ButtonOf(
                    popup,
                    "PopupSpellReward/#Pass"
                ),
                _ when popup.Find<PopupSpellList>() is { } list => NextCard(list) ?? lit,
                // Giving up a lost answer would end the session.
                PopupYesNo { TitleTerm: "PopupNotice/#Notice_NetworkError_Title" } => lit,
                PopupYesNo when !confirmed.Add(popup) => buttons.Find(button => button != lit),
                // Otherwise the way to the boss can lead back into the canal for ever.
                PopupYesNo { Name: "YesNoCanal" } => ButtonOf(
                    popup,
                    new SensibleRoute(MapData.Current!).IsCanalShorter()
                        ? "ViewMap/#Canal_Go"
                        : "ViewMap/#Canal_Stay"
                ),
                NoticeBase => buttons.LastOrDefault(),
                PopupMerchant => NextWare(popup, buttons),
                PopupReward => buttons.Find(button => button is RewardCard)
                    ?? buttons.LastOrDefault(),
                SpecialEventView => Pick(buttons.OfType<SpecialEventButton>()),
                PopupBossBox => lit,
                PopupChallengeMode => lit ?? buttons.ElementAtOrDefault(1),
                PopupBackupAds => null,
                PopupLake => Pick(buttons),
                _ => (Node?)lit ?? buttons.FirstOrDefault() ?? (Node)popup,
            }
        );
    }

    static Node? NextInLobby(LobbyView lobby) =>
        lobby.CurrentPage == ELobbyPage.Play
            ? Buttons(lobby).Find(IsLit)
            : lobby.Find<TabBar>()!.Tabs[(int)ELobbyPage.Play];

    /// <summary>Whether the button is the one that leads on, be it to a loss.</summary>
    static bool IsLit(Button button) =>
        button is StiffButton it && (it.Paper == ButtonPaper.Lamp || it.Paper == ButtonPaper.Hurt);

    /// <summary>
    /// Takes as many as there are to take, since a list that is opened again may ask for more than
    /// before. Red spells come last, because a book without them may never win a fight.
    /// </summary>
    static Node? NextCard(PopupSpellList list) =>
        list is { IsConfirmable: true, CheckedSpells.Count: > 0 and var taken }
        && taken >= Math.Min(list.Count, list.Spells.Count)
            ? null
            : list
                .Spells.Where(card => card is { Active: true, IsTicked: false })
                .Where(card => Pointer.HitsAt(Headless.Middle(card)).Contains(card))
                .MinBy(card => (card.GetCore()?.Info.type == ESpellType.Red, card.At.Y, card.At.X));

    /// <summary>Tries one ware at a time, and leaves when that buys nothing.</summary>
    Node? NextWare(PopupBase merchant, List<Button> buttons)
    {
        // A new offer folds up one ware after another, and a continued run sees all at once.
        if (buttons.OfType<Ware>().Count() < merchant.All<Ware>().Count(ware => ware.Interactable))
            return null;
        if (hasTriedWare)
            return ButtonOf(merchant, "PopupMerchant/#Leave");
        hasTriedWare = true;
        return Pick(buttons);
    }

    bool WantsToPay(int oneIn) =>
        SpendsStones
        && SaveSlot.Current!.Payments is < MaxPayments and var payments
        && (payments + Player.GetFlagValue("TileClose")) % oneIn == 0;

    /// <summary>
    /// Leaves out the buttons of the bars, which some popups show above themselves.
    /// </summary>
    static List<Button> Buttons(Node page) =>
        [
            .. page.All<Button>()
                .Where(button =>
                    button.Interactable
                    && button.FindAbove<Showable>() == page
                    && Playing.IsUncovered(button)
                ),
        ];

    void Click(Node? node)
    {
        if (node == null)
            return;
        Acting?.Invoke();
        var asking = Popup;
        game.See(() => Headless.Middle(node));
        // The click was not meant for a notice or a tooltip that has opened meanwhile.
        if (Popup == asking && TooltipManager.Instance is { IsOpen: false })
            game.Click(node);
    }

    T? Pick<T>(IEnumerable<T> items) => items.ElementAtOrDefault(Dice().Next(items.Count()));

    void OnSave()
    {
        lastSave = Clock.RealNow;
        hasTriedWare = false;
        Reseed();
    }

    void Reseed() => MorvellanCoreUtil.SharedRandom = Dice();

    Random Dice()
    {
        int[] state =
        [
            Player.GetFlagValue("TileClose"),
            PlayerJourney.Act,
            PlayerJourney.Gold,
            Player.Health,
            Player.Instance?.randomGenerator.Step ?? 0,
            MapData.Current?.EventCount ?? 0,
        ];
        return new(state.Aggregate(seed, (hash, value) => unchecked(hash * 7919 + value)));
    }
}
