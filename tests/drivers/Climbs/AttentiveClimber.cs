/*
 * Remembers the camps of the fights it enters and uses them to judge later offers. Choose and
 * ChooseOwned turn an option into a change of the player, and Best ranks the options by how
 * imagined fights go after that change. Before the first fight, or with nothing to choose from,
 * the decision falls back to SensibleClimber.
 */
namespace Morvellan.Drivers;

/// <summary>
/// Tries what it is offered in imagined fights against camps that it has met in this run.
/// </summary>
public sealed class AttentiveClimber(int seed) : SensibleClimber
{
    const int Trials = 3,
        RememberedCamps = 6,
        ShortList = 5;

    readonly Random random = new(seed);
    readonly List<StageRuntime> met = [];

    public override Task Fight(CombatData data, CancellationToken token)
    {
        met.Add(data.stageRuntime!);
        return base.Fight(data, token);
    }

    protected override List<string> Choose(IReadOnlyList<string> offered, int count)
    {
        if (met.Count == 0 || offered.Count == 0)
            return base.Choose(offered, count);
        // The first name decides for the whole offer, which must therefore be all spells or all
        // relics.
        if (!SpellManager.TryGetInfo(offered[0], out _))
            return Best(offered, count, relic => PlayerJourney.Gain(new() { Relics = [relic] }));
        // Spells that do worse than none are left.
        const string none = "";
        // The sort is stable and none stands first, so a spell that merely equals it is dropped
        // too. With worths of 0.7 for A, 0.5 for none and 0.5 for B, only A is taken. The result
        // can be empty.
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
                    // Any change other than reinforcing is tried as the loss of the spell.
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
                .Range(0, Trials)
                .Select(_ =>
                    (
                        met[^random.Next(1, Math.Min(met.Count, RememberedCamps) + 1)],
                        random.Next(1, int.MaxValue)
                    )
                ),
        ];
        // The options share the same trials, camp and seed alike, so that luck does not favour one
        // of them. Camps come from the last six met, and at least one is needed. ToDictionary runs
        // the fights at once, while the imagination is still open.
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
        // Duplicates are tried once but stay in the options, so both copies can be chosen.
        return [.. options.OrderByDescending(option => worth[option]).Take(count)];
    }
}
