namespace Morvellan.Drivers;

/// <summary>
/// Tries each offer in some imagined fights against the camps that it has met last.
/// </summary>
public class ThinkingClimber(int seed, int fights) : SensibleClimber
{
    const int RememberedCamps = 6,
        ShortList = 10;

    readonly Random random = new(seed);
    readonly List<StageRuntime> met = [];

    public override Task Fight(CombatData data, CancellationToken token)
    {
        met.Add(data.stageRuntime!);
        if (met.Count > RememberedCamps)
            met.RemoveAt(0);
        return base.Fight(data, token);
    }

    protected override List<string> Choose(IReadOnlyList<string> offered, int count)
    {
        if (met.Count == 0 || offered.Count == 0)
            return base.Choose(offered, count);
        if (!SpellManager.TryGetInfo(offered[0], out _))
            return Best(offered, count, relic => PlayerJourney.Gain(new() { Relics = [relic] }));
        // Spells that do worse than none are left.
        const string none = "";
        return
        [
            .. Best(
                    [none, .. offered],
                    count,
                    spell => PlayerJourney.Gain(new() { Spells = spell == none ? [] : [spell] })
                )
                .TakeWhile(spell => spell != none),
        ];
    }

    /// <summary>A strengthened spell is worth more than most relics, and costs less.</summary>
    protected override async Task Trade(Stall stall)
    {
        foreach (var service in stall.Goods.OfType<ReinforceService>().Where(CanBuy))
            if (ChooseOwned(ESpellChange.Reinforce, service.Candidates(), 1) is [var spell])
                await stall.Buy(service, spell);
        await base.Trade(stall);
    }

    protected override List<string> ChooseOwned(
        ESpellChange change,
        IReadOnlyList<string> spells,
        int count
    ) =>
        met.Count == 0 || spells.Count == 0
            ? base.ChooseOwned(change, spells, count)
            : Best(
                base.ChooseOwned(change, spells, Math.Max(count, ShortList)),
                count,
                spell =>
                {
                    if (change == ESpellChange.Reinforce)
                        PlayerJourney.Gain(new() { SpellsReinforce = [spell] });
                    else
                        Player.DelSpell(spell);
                }
            );

    /// <summary>Those with which the same fights go best, each tried alone.</summary>
    List<string> Best(IReadOnlyList<string> options, int count, Action<string> take)
    {
        (StageRuntime Camp, int Seed)[] trials =
        [
            .. Enumerable
                .Range(0, fights)
                .Select(_ => (met[random.Next(met.Count)], random.Next(1, int.MaxValue))),
        ];
        using var imagination = new Imagination();
        var worth = options
            .Distinct()
            .ToDictionary(
                option => option,
                option =>
                    trials.Average(trial =>
                        imagination.Meet(trial.Camp, () => take(option), trial.Seed)
                    )
            );
        return [.. options.OrderByDescending(option => worth[option]).Take(count)];
    }
}
