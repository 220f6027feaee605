namespace MorvellanLogic;

/// <summary>How a floating number looks.</summary>
public enum EFloat
{
    Damage,
    Heal,
    Shield,
    ShieldAcquired,
    Buff,
}

/// <summary>The pauses that pace a fight on screen.</summary>
public enum EPause
{
    ElementDrawn,
    ElementsDropped,
    AfterHit,
    EnemyDied,
    EnemyAction,
    TurnEnd,
}

/// <summary>
/// Extra data for an effect: the buff and the amount that it displays, and its scale.
/// </summary>
public readonly record struct SEffectExtra(
    EBuff buff = EBuff.NONE,
    int amount = 0,
    float scale = 1
);

/// <summary>
/// The rules' view of the screen. The rules report every moment that a player should see and wait
/// for the returned task. A screen reads rule state and never writes it. Without a screen every
/// task completes at once.
/// </summary>
public interface ICombatScreen
{
    static ICombatScreen Current { get; set; } = new NoScreen();

    /// <summary>Plays a named effect from a source to its targets.</summary>
    ValueTask PlayEffect(
        string id,
        IActionCaster from,
        IReadOnlyList<IActionCaster> to,
        SEffectExtra extra
    );

    /// <summary>
    /// Plays a monster's animation: "Attack", "Shield", "Buff", "Damaged" or "Dying".
    /// </summary>
    ValueTask TriggerReaction(CharacterEnemy monster, string reaction);

    ValueTask UpdatePhaseVisualSmooth(CharacterEnemy monster, int phase);

    ValueTask Wait(EPause pause);

    /// <summary>Announces the start of the player's or the monsters' turn.</summary>
    ValueTask ShowTurn(bool isPlayers, int round);

    /// <summary>
    /// Shows a floating number above a character. The term names what the number counts.
    /// </summary>
    void Float(Character at, EFloat style, int amount, string term);

    /// <summary>Tells the player that a spell's choice has no candidates.</summary>
    ValueTask Refuse();

    /// <summary>Lets the player pick cards. An empty result cancels the spell.</summary>
    ValueTask<IReadOnlyList<SpellCore>> ChooseCards(
        string term,
        IReadOnlyList<SpellCore> cards,
        int min,
        int max
    );

    /// <summary>Lets the player pick spells that are not in the book yet, by name.</summary>
    ValueTask<IReadOnlyList<string>> ChooseSpells(
        string term,
        IReadOnlyList<string> spells,
        int min,
        int max
    );

    /// <summary>
    /// Lets the player choose the orbs to keep at the end of the turn. Null resumes the turn,
    /// unless its end is forced.
    /// </summary>
    ValueTask<IReadOnlyDictionary<EElement, int>?> ChooseKept(
        IReadOnlyDictionary<EElement, int> drawn,
        int count,
        bool isForced
    );

    /// <summary>Waits for the player's next move.</summary>
    ValueTask<PlayerMove> ChooseMove();

    /// <summary>
    /// Ends <see cref="ChooseMove"/> with any answer, so that a snack can pay out.
    /// </summary>
    void CancelMove() { }

    /// <summary>Lets the screen introduce a new player to spells and orbs.</summary>
    ValueTask ExplainFirstFight() => default;

    /// <summary>Returns whether the combat tutorial plays, which needs a scripted draw.</summary>
    ValueTask<bool> StartCombatTutorial() => new(false);

    void ExplainRainbowOrb() { }

    /// <summary>Announces the end of the fight, before its result is recorded.</summary>
    ValueTask ShowEnd(bool isWon) => default;
}

/// <summary>A card cast at a target. A move without a card ends the turn.</summary>
public readonly record struct PlayerMove(SpellCore? Card, Character? Target = null);
