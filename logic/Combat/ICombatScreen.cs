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

/// <summary>The pauses that pace a fight for somebody who watches it.</summary>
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
/// What an effect shows beside itself: the picture and name of a buff with how much of it, and its
/// size.
/// </summary>
public readonly record struct SEffectExtra(
    EBuff buff = EBuff.NONE,
    int amount = 0,
    float scale = 1
);

/// <summary>
/// Whoever watches a fight. The rules tell it every moment that a player should see and go on when
/// it has answered; it reads the rules and never changes them. Without a screen the answers come at
/// once.
/// </summary>
public interface ICombatScreen
{
    static ICombatScreen Current { get; set; } = new NoScreen();

    /// <summary>a named effect from one to others</summary>
    ValueTask PlayEffect(
        string id,
        IActionCaster from,
        IReadOnlyList<IActionCaster> to,
        SEffectExtra extra
    );

    /// <summary>a monster moves: "Attack", "Shield", "Buff", "Damaged", "Dying"</summary>
    ValueTask React(CharacterEnemy monster, string reaction);

    ValueTask ShowPhase(CharacterEnemy monster, int phase);

    ValueTask Wait(EPause pause);

    /// <summary>the turn of the player or of the enemies begins</summary>
    ValueTask ShowTurn(bool isPlayers, int round);

    /// <summary>A number rises from a character. The term names what it counts.</summary>
    void Float(Character at, EFloat style, int amount, string term);

    /// <summary>nothing fits the choice that a spell asks for</summary>
    ValueTask Refuse();

    /// <summary>The player picks cards; none calls the spell off.</summary>
    ValueTask<IReadOnlyList<SpellCore>> ChooseCards(
        string term,
        IReadOnlyList<SpellCore> cards,
        int min,
        int max
    );

    /// <summary>the same with spells that are no cards yet</summary>
    ValueTask<IReadOnlyList<string>> ChooseSpells(
        string term,
        IReadOnlyList<string> spells,
        int min,
        int max
    );

    /// <summary>
    /// Which orbs to keep over the end of the turn. Null goes back to the turn, unless it is
    /// forced.
    /// </summary>
    ValueTask<IReadOnlyDictionary<EElement, int>?> ChooseKept(
        IReadOnlyDictionary<EElement, int> drawn,
        int count,
        bool isForced
    );

    /// <summary>what the player does next in the own turn</summary>
    ValueTask<PlayerMove> ChooseMove();
}

/// <summary>A move of the player: a card cast at a target, or the end of the turn.</summary>
public readonly record struct PlayerMove(SpellCore? Card, Character? Target = null);
