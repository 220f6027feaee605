namespace Morvellan.Drivers;

/// <summary>
/// Imagines where its most promising moves would lead, and makes the one that leaves it best off. It
/// knows only what the screen shows.
/// </summary>
public sealed class ThinkingFighter(int seed, int moves = 3) : SensibleFighter
{
    const int Trials = 2;

    readonly Random random = new(seed);

    protected override PlayerMove Choose(Combat fight, Cast[] casts)
    {
        PlayerMove[] options =
        [
            .. casts
                .Select(cast => cast.Move)
                .Prepend(base.Choose(fight, casts))
                .Distinct()
                .Take(moves),
        ];
        if (options.Length == 1)
            return options[0];
        int[] seeds = [.. Enumerable.Range(0, Trials).Select(_ => random.Next(1, int.MaxValue))];
        using var imagination = new Imagination();
        var (best, most) = (options[0], double.MinValue);
        foreach (var move in options)
        {
            int card = Array.IndexOf(fight.Book.Spells, move.Card),
                target = fight.EnemyCamp.GetPos(move.Target!);
            double worth = seeds.Average(one => imagination.PlayOn(card, target, one));
            if (worth > most)
                (best, most) = (move, worth);
            // A win without a scratch needs no better move.
            if (worth >= fight.ThePlayer.HealthRate)
                break;
        }
        return best;
    }
}
