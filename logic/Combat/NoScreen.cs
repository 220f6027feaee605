namespace MorvellanLogic;

/// <summary>
/// Stands in for a screen: completes every call at once and picks the first candidates of every
/// choice.
/// </summary>
public class NoScreen : ICombatScreen
{
    public virtual ValueTask PlayEffect(
        string id,
        IActionCaster from,
        IReadOnlyList<IActionCaster> to,
        SEffectExtra extra
    ) => default;

    public virtual ValueTask TriggerReaction(CharacterEnemy monster, string reaction) => default;

    public virtual ValueTask UpdatePhaseVisualSmooth(CharacterEnemy monster, int phase) => default;

    public virtual ValueTask Wait(EPause pause) => default;

    public virtual ValueTask ShowTurn(bool isPlayers, int round) => default;

    public virtual void Float(Character at, EFloat style, int amount, string term) { }

    public virtual ValueTask Refuse() => default;

    public virtual ValueTask<IReadOnlyList<SpellCore>> ChooseCards(
        string term,
        IReadOnlyList<SpellCore> cards,
        int min,
        int max
    ) => new([.. cards.Take(max)]);

    public virtual ValueTask<IReadOnlyList<string>> ChooseSpells(
        string term,
        IReadOnlyList<string> spells,
        int min,
        int max
    ) => new([.. spells.Take(max)]);

    public virtual ValueTask<IReadOnlyDictionary<EElement, int>?> ChooseKept(
        IReadOnlyDictionary<EElement, int> drawn,
        int count,
        bool isForced
    )
    {
        var kept = new Dictionary<EElement, int>();
        foreach (var (element, held) in drawn)
        {
            kept[element] = Math.Min(held, count);
            count -= kept[element];
        }
        return new(kept);
    }

    /// <summary>Ends the turn.</summary>
    public virtual ValueTask<PlayerMove> ChooseMove() => default;
}
