namespace Morvellan.Drivers;

/// <summary>
/// Plays fights with random moves and hashes the events. Moves depend only on the seed and the game
/// state, so a saved and loaded fight continues identically.
/// </summary>
public class RandomPlayer(int seed) : NoScreen
{
    const int MaxMoves = 30;

    int moves;

    /// <summary>An order-dependent hash of all events.</summary>
    public int Seen { get; private set; }
    public int Events { get; private set; }

    void Record(int what)
    {
        Seen = unchecked(Seen * 31 + what);
        Events++;
    }

    public override void Float(Character at, EFloat style, int amount, string term) =>
        Record(amount * 8 + (int)style);

    public override ValueTask TriggerReaction(CharacterEnemy monster, string reaction)
    {
        Record(reaction.Length + monster.characterKey * 100);
        return default;
    }

    public override ValueTask ShowTurn(bool isPlayers, int round)
    {
        moves = 0;
        return default;
    }

    public override ValueTask<PlayerMove> ChooseMove()
    {
        // Some cards can be cast endlessly, so the moves per turn are limited.
        if (++moves > MaxMoves)
            return default;
        SpellCore[] cards =
        [
            .. SpellBookCharacter.Instance!.Spells.Where(card =>
                card.State == ESpellState.Available
            ),
        ];
        if (cards.Length == 0)
            return default;
        var enemies = Combat.Current!.EnemyCamp.Characters.ToArray();
        return new(new PlayerMove(Pick(cards), Pick(enemies)));
    }

    public override ValueTask<IReadOnlyList<SpellCore>> ChooseCards(
        string term,
        IReadOnlyList<SpellCore> cards,
        int min,
        int max
    ) => new(Some(cards, max));

    public override ValueTask<IReadOnlyList<string>> ChooseSpells(
        string term,
        IReadOnlyList<string> spells,
        int min,
        int max
    ) => new(Some(spells, max));

    T Pick<T>(IReadOnlyList<T> items) => items[Roll(items.Count, 0)];

    static int Step => Player.Instance!.randomGenerator.Step;

    int Roll(int below, int salt)
    {
        uint mixed = unchecked(
            (uint)(seed * 31 + Step) * 2654435761u
            + (uint)(CombatData.TotalUsedCount * 7 + salt) * 40503u
        );
        return (int)((mixed ^ (mixed >> 15)) % (uint)below);
    }

    T[] Some<T>(IReadOnlyList<T> items, int count) =>
        [
            .. items
                .Index()
                .OrderBy(item => Roll(1000, item.Index))
                .Select(item => item.Item)
                .Take(count),
        ];
}
