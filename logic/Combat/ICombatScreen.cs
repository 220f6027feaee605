namespace MorvellanLogic;

/// How a floating number looks.
public enum EFloat
{
    Damage,
    Heal,
    Shield,
    ShieldAcquired,
    Buff,
}

/// The pauses that pace a fight for somebody who watches it.
public enum EPause
{
    ElementDrawn,
    ElementsDropped,
    AfterHit,
    EnemyDied,
    EnemyAction,
    TurnEnd,
}

/// What an effect shows beside itself: the picture and name of a buff with how much of it, and its size.
public readonly record struct SEffectExtra(EBuff buff = EBuff.NONE, int amount = 0, float scale = 1);

/// Whoever watches a fight. The rules tell it every moment that a player should see and go on when it
/// has answered; it reads the rules and never changes them. Without a screen the answers come at once.
public interface ICombatScreen
{
    static ICombatScreen Current { get; set; } = new NoScreen();

    /// a named effect from one to others
    ValueTask PlayEffect(
        string id,
        IActionCaster from,
        IReadOnlyList<IActionCaster> to,
        SEffectExtra extra
    );

    /// a monster moves: "Attack", "Shield", "Buff", "Damaged", "Dying"
    ValueTask React(CharacterEnemy monster, string reaction);

    ValueTask ShowPhase(CharacterEnemy monster, int phase);

    ValueTask Wait(EPause pause);

    /// the turn of the player or of the enemies begins
    ValueTask ShowTurn(bool isPlayers, int round);

    /// A number rises from a character. The term names what it counts.
    void Float(Character at, EFloat style, int amount, string term);

    /// nothing fits the choice that a spell asks for
    ValueTask Refuse();

    /// The player picks cards; none calls the spell off.
    ValueTask<IReadOnlyList<SpellCore>> ChooseCards(
        string term,
        IReadOnlyList<SpellCore> cards,
        int min,
        int max
    );

    /// the same with spells that are no cards yet
    ValueTask<IReadOnlyList<string>> ChooseSpells(
        string term,
        IReadOnlyList<string> spells,
        int min,
        int max
    );

    /// Which orbs to keep over the end of the turn. Null goes back to the turn, unless it is forced.
    ValueTask<IReadOnlyDictionary<EElement, int>?> ChooseKept(
        IReadOnlyDictionary<EElement, int> drawn,
        int count,
        bool isForced
    );

    /// what the player does next in the own turn
    ValueTask<PlayerMove> ChooseMove();
}

/// A move of the player: a card cast at a target, or the end of the turn.
public readonly record struct PlayerMove(SpellCore? Card, Character? Target = null);
