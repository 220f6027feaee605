namespace Morvellan.Drivers;

/// <summary>
/// Imagines where its best moves would lead, and makes the one that leaves it best off. It knows only
/// what the screen shows.
/// </summary>
public sealed class ThinkingFighter(int seed) : SensibleFighter
{
    const int Moves = 3,
        Trials = 2;

    readonly Random random = new(seed);

    protected override PlayerMove Choose(Combat fight, Cast[] casts)
    {
        PlayerMove[] moves =
        [
            .. casts
                .Select(cast => cast.Move)
                .Prepend(base.Choose(fight, casts))
                .Distinct()
                .Take(Moves),
        ];
        if (moves.Length == 1)
            return moves[0];
        int[] seeds = [.. Enumerable.Range(0, Trials).Select(_ => random.Next(1, int.MaxValue))];
        using var imagination = new Imagination();
        return moves.MaxBy(move =>
        {
            int card = Array.IndexOf(fight.Book.Spells, move.Card),
                target = fight.EnemyCamp.GetPos(move.Target!);
            return seeds.Average(one => imagination.PlayOn(card, target, one));
        });
    }
}
