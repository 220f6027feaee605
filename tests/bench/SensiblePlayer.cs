namespace Morvellan.Bench;

/// <summary>
/// Plans each turn with a beam search over sequences of casts, scoring each after the monsters'
/// reply. The search uses its own random numbers, so it cannot foresee draws.
/// </summary>
sealed class SensiblePlayer(int seed)
{
    const int BeamWidth = 3,
        MaxCasts = 12,
        MaxRounds = 40;

    readonly record struct Plan(Situation End, PlannedMove[] Casts, float Score);

    int searchSeed = seed;

    public Situation Play(PlayerJourney run, StageRuntime visit)
    {
        var now = Situation.Begin(run, visit);
        for (int casts = 0; !now.IsOver && now.Round <= MaxRounds; )
        {
            var plan = casts < MaxCasts ? Search(now) : [];
            foreach (var cast in plan)
                // A planned cast may be unavailable, because the real draws differ.
                if (now.Moves.Contains(cast))
                {
                    now = now.After(cast);
                    casts++;
                }
            if (plan is not [])
                continue;
            now = now.After(PlannedMove.EndTurn);
            casts = 0;
        }
        return now;
    }

    /// <summary>Returns the best sequence of casts to make before ending the turn.</summary>
    PlannedMove[] Search(Situation now)
    {
        if (now.Moves is [])
            return [];
        searchSeed++;
        var best = Evaluate(now.Reseeded(searchSeed), []);
        Plan[] plans = [best];
        for (int depth = 0; depth < MaxCasts && plans is not []; depth++)
        {
            plans =
            [
                .. plans
                    .SelectMany(plan => plan.End.Moves.Select(cast => (plan, cast)))
                    .DistinctBy(next => Sorted([.. next.plan.Casts, next.cast]))
                    .Select(next =>
                        Evaluate(next.plan.End.After(next.cast), [.. next.plan.Casts, next.cast])
                    )
                    .OrderByDescending(plan => plan.Score)
                    .Take(BeamWidth),
            ];
            if (plans is [var first, ..] && first.Score > best.Score)
                best = first;
            if (best.End.IsWon)
                break;
        }
        return best.Casts;
    }

    static Plan Evaluate(Situation end, PlannedMove[] casts) =>
        new(end, casts, end.IsOver ? end.Score : end.After(PlannedMove.EndTurn).Score);

    static string Sorted(PlannedMove[] casts) =>
        string.Join(
            ' ',
            casts.OrderBy(cast => cast.Card).Select(cast => $"{cast.Card}:{cast.Place}")
        );
}
