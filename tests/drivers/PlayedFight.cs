using System.Runtime.CompilerServices;

namespace Morvellan.Drivers;

/// <summary>Opens the fight screen and plays it with simulated clicks and drags.</summary>
public sealed class PlayedFight
{
    const float MaxSeconds = 900;

    /// <summary>The term of the confirming button for each popup that a fight can open.</summary>
    static readonly Dictionary<string, string> confirmTerms = new()
    {
        ["NoticeNo"] = "Common/#Close",
        ["YesNo"] = "Common/#Yes",
        ["SpellSelector"] = "PopupSelectSpell/#UI_SelectSpell_Confirm",
        ["ElementSelector"] = "PopupSelectElement/#KeepNone",
    };

    readonly Headless game;

    /// <summary>
    /// Whether the last cast was refused because the card had nothing to choose from.
    /// </summary>
    bool isRefused;

    /// <summary>
    /// Starts a new run and one fight. Without spells, the run has the default book.
    /// </summary>
    public PlayedFight(
        Headless game,
        EStageType type = EStageType.Journey,
        int group = 0,
        int stage = 0,
        int seed = 1,
        params string[] spells
    )
    {
        this.game = game;
        Screen = new() { Views = [View, new InventoryView(), new TopView()] };
        game.Open(Screen);
        var costume = new PlayerCostume();
        PlayerJourney.StartGame(spells is [] ? costume : new() { spells = [.. spells] });
        Player.Instance!.randomGenerator.Reset(seed, null);
        PlayerJourney.StartAct(0);
        PoolManager.ResetPool([], [], false);
        Screen.GoToCombatView();
        game.Step();
        Result = View.StartCombat(
            CombatData.Init(StageRuntime.Init(type, group, stage, EMapTile.EMPTY))
        );
    }

    public ViewManager Screen { get; }
    public CombatView View { get; } = GameScene.CreateCombatView();

    /// <summary>Completes when the fight ends, with true for a win.</summary>
    public Task<bool?> Result { get; }

    public static SpellBookCharacter Book => Combat.Current!.Book;

    public bool IsPlayersTurn => View.IsAwaitingMove;

    public StiffButton EndTurn => ButtonOf(View, "ViewCombat/#EndTurn");

    public SpellBookScrollView Hand => View.Find<SpellBookScrollView>()!;

    public CharacterEnemyView[] Monsters => [.. View.All<CharacterEnemyView>()];

    /// <summary>Skips the introduction and plays until the player can cast.</summary>
    public PlayedFight Begin()
    {
        PlayUntil(() => IsPlayersTurn);
        game.Run(2);
        return this;
    }

    /// <summary>Plays until the fight is over.</summary>
    public void Finish() => PlayUntil(() => Result.IsCompleted);

    /// <summary>Plays until the condition holds, and throws if the fight gets stuck.</summary>
    public void PlayUntil(
        Func<bool> condition,
        [CallerArgumentExpression(nameof(condition))] string description = ""
    ) => game.RunUntil(condition, MaxSeconds, Act, description);

    /// <summary>Takes one step: answers a popup, casts a spell, ends the turn or waits.</summary>
    public void Act()
    {
        if (View.All<Label>().Any(label => label is { Name: "CombatStartGuide", Active: true }))
            game.Click(View);
        else if (
            confirmTerms
                .Keys.Select(name => Screen.GetPopup(name))
                .FirstOrDefault(popup => popup != null) is
            { } asked
        )
            Answer(asked);
        else if (IsPlayersTurn && !isRefused && Book.Available.Any())
            Cast();
        else if (IsPlayersTurn)
        {
            game.Click(EndTurn);
            isRefused = false;
        }
        game.Run(.1f);
    }

    void Answer(PopupBase asked)
    {
        if (asked.Visibility != EVisibility.Visible)
            return;
        if (asked is PopupSpellSelector)
            Choose(asked);
        else
            game.Click(ButtonOf(asked, confirmTerms[asked.Name]));
        isRefused |= asked is PopupNoticeNo;
    }

    /// <summary>Confirms the selection if possible, and otherwise ticks one more card.</summary>
    void Choose(PopupBase question)
    {
        // Who confirms sooner than anybody reads is asked again.
        game.Run(1.5f);
        var confirm = ButtonOf(question, confirmTerms[question.Name]);
        game.Click(
            confirm.Interactable
                ? confirm
                : question
                    .Find<PopupSpellList>()!
                    .Spells.First(card => card is { Active: true, IsTicked: false })
        );
    }

    void Cast()
    {
        game.Run(.4f);
        // A mouse that rests on the hand keeps the card below it selected.
        bool isSelectedReady = Book.Selected is { State: ESpellState.Available };
        Cast(isSelectedReady ? Book.Selected! : Book.Available.First(), Monsters[0]);
    }

    public void Cast(SpellCore card, CharacterEnemyView target) =>
        game.Drag(game.PointAt(card), Above(target));

    public static Vec2 Above(CharacterEnemyView monster) =>
        monster.ToScreen.MapPoint(new Vec2(0, -100));

    public static StiffButton ButtonOf(Node page, string term) =>
        page.All<StiffButton>().Single(button => button.All<Label>().Any(it => it.Term == term));
}
