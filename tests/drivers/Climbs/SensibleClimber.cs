/*
 * Answers the questions a run asks between fights by scoring the options and taking the best.
 * Tiles and canals go to a fresh SensibleRoute. Two separate scales serve the rest: Preference
 * ranks spells and relics by id for offers, owned spells and the shop, while Gain and Loss price
 * event outcomes in points of health. No state is kept here; scores are read from the current
 * Player, so a spell or relic gained in one step shifts the scores of the next.
 */
namespace Morvellan.Drivers;

/// <summary>Makes the decisions between fights as a careful player would, without chance.</summary>
public class SensibleClimber : NoRunScreen
{
    /// <summary>A larger book draws the orbs of its best spells too rarely.</summary>
    const int LargestBook = 19;

    /// <summary>The route can dither for ever when the fog does no harm.</summary>
    const int LongestStroll = 40;

    static float Health => Player.Health / (float)Player.HealthMax;
    static IEnumerable<SSpellInfo> Book => Player.Spells.Select(SpellManager.GetInfo);

    public override Task<MapTileData> ChooseTile(CancellationToken token) =>
        MapData.Current!.StepCount > LongestStroll
            ? base.ChooseTile(token)
            : Task.FromResult(new SensibleRoute(MapData.Current).Choose());

    public override Task<bool> AskCanal(CancellationToken token) =>
        Task.FromResult(new SensibleRoute(MapData.Current!).IsCanalShorter());

    protected override Lake.ESelection ChooseAtLake() =>
        Health < .5f ? Lake.ESelection.Meditation : Lake.ESelection.Reinforce;

    /// <summary>
    /// Filters before it counts, so the result can be shorter than count, or empty when nothing
    /// offered is wanted.
    /// </summary>
    protected override List<string> Choose(IReadOnlyList<string> offered, int count) =>
        [.. offered.Where(IsWanted).OrderByDescending(Preference).Take(count)];

    /// <summary>
    /// Reinforcing goes to the spells with the highest Preference; any other change is taken as a
    /// sacrifice and gets the lowest.
    /// </summary>
    protected override List<string> ChooseOwned(
        ESpellChange change,
        IReadOnlyList<string> spells,
        int count
    ) =>
        change == ESpellChange.Reinforce
            ? [.. spells.OrderByDescending(Preference).Take(count)]
            : [.. spells.OrderBy(Preference).Take(count)];

    protected override async Task Trade(Stall stall)
    {
        // Selling comes first, so that the proceeds can pay for the goods below.
        foreach (string coin in Stall.Coins)
            await Stall.Sell(coin);
        // The sort is complete before the first purchase, so relics bought in this loop do not
        // reorder the ones still to come.
        foreach (
            var good in stall
                .Goods.OfType<RelicGood>()
                .OrderByDescending(good => Preference(good.Relic))
        )
            await stall.Buy(good);
        // Where runs lazily, so CanBuy looks at a service only when its turn comes, after the
        // earlier purchases have been paid.
        foreach (var service in stall.Goods.OfType<Service>().Reverse().Where(CanBuy))
        {
            var change =
                service is ReinforceService ? ESpellChange.Reinforce : ESpellChange.Decompose;
            // With no candidates the list pattern fails and the service is not bought.
            if (ChooseOwned(change, service.Candidates(), 1) is [var spell])
                await stall.Buy(service, spell);
        }
    }

    protected static bool CanBuy(Service service) =>
        service is { IsSold: false, IsAffordable: true };

    /// <summary>
    /// Scores a choice by its expected value: results count by their percentage, but the payment
    /// counts in full. A 50% chance of one relic adds .5 * 12 = 6. The 100 points for a possible
    /// death outweigh ordinary gains.
    /// </summary>
    protected override SpecialEventAction ChooseInEvent(SpecialEventRuntime played) =>
        played
            .OpenChoices()
            .MaxBy(choice =>
                (choice.Results ?? []).Sum(result =>
                    result.Possibility
                    / 100f
                    * (
                        Gain(result.Reward)
                        - Loss(result.Penalty, played)
                        - (result.NextEvent == null ? 0 : .1f)
                    )
                )
                - Loss(choice.Pay, played)
                - (choice.CanKill(played) ? 100 : 0)
            )!;

    /// <summary>
    /// Healing is worth only the share of health that is missing, so nothing at full health.
    /// </summary>
    static float Gain(SpecialEventAction.Item? item) =>
        item == null ? 0 : Worth(item, item.GetRewardCounts(null), perHealth: 1 - Health);

    /// <summary>
    /// Lost health weighs more as health shrinks: .6 a point when full, 2.4 at half. The floor of
    /// .01 caps this at 60 and prevents a division by zero.
    /// </summary>
    static float Loss(SpecialEventAction.Item? item, SpecialEventRuntime played) =>
        item == null ? 0
        : item.HasTag(EventTag.LoseAllSpells) ? 100
        : Worth(
            item,
            item.GetPenaltyCounts(played),
            perHealth: .6f / Math.Max(Health * Health, .01f)
        );

    /// <summary>What the things of an event are worth, in points of health.</summary>
    static float Worth(
        SpecialEventAction.Item item,
        IEnumerable<(string Key, int Amount)> counts,
        float perHealth
    ) =>
        12 * ((item.Relics?.Length ?? 0) + (item.RelicsOR?.Length > 0 ? 1 : 0))
        + 4 * (item.Spells?.Length ?? 0)
        + counts.Sum(count =>
            count.Amount
            * count.Key switch
            {
                var key when key.Contains("Rate") && !key.EndsWith("_Value") => 0,
                var key when key.StartsWith("Gold") => .1f,
                var key when key.StartsWith("HealthMax") => 1.5f,
                var key when key.StartsWith("Health") => perHealth,
                var key when key.StartsWith("Relic") => 15,
                SpecialEventAction.Item.PushDownBlackMist => 2,
                var key when key.StartsWith("Reinforce") => 14,
                _ => 6,
            }
        );

    /// <summary>
    /// An id that is no spell passes, so the limit on the book holds back only spells below the top
    /// tier.
    /// </summary>
    static bool IsWanted(string id) =>
        !SpellManager.TryGetInfo(id, out var spell)
        || spell.DropType == EDropType.Top
        || Player.Spells.Length < LargestBook;

    static float Preference(string id)
    {
        // A scarce spell of rank 2 that costs two orbs gets its Fit + 1 + 1 - 1.2.
        if (SpellManager.TryGetInfo(id, out var spell))
            return Fit(spell.DropType, spell.tags)
                + .5f * spell.rank
                + (IsScarce(spell.type) ? 1 : 0)
                - .6f * (spell.elements?.Length ?? 0);
        var relic = RelicManager.GetInfo(id);
        return Fit(relic.dropType, relic.tags);
    }

    /// <summary>
    /// Scores an offer by its tier and by the tags it shares with the held spells and relics.
    /// </summary>
    static float Fit(EDropType tier, Dictionary<ESpellTag, int>? tags) =>
        .5f * (int)tier
        + .1f
            * Book.DistinctBy(spell => spell.BaseName)
                .Select(spell => spell.tags)
                .Concat(Relic.Held().Select(relic => relic.Info.tags))
                .Sum(held =>
                    held?.Keys.Count(tag => tag != ESpellTag.None && tags?.ContainsKey(tag) == true)
                    ?? 0
                );

    /// <summary>Whether the book has less than its target share of a colour.</summary>
    static bool IsScarce(ESpellType colour)
    {
        float share = colour switch
        {
            ESpellType.Red => .5f,
            ESpellType.Blue => .28f,
            _ => .08f,
        };
        // The + 1 counts the offered spell as if already held. With 9 spells, red is scarce up to
        // 4 red ones, since 5 < .5 * 10 fails.
        return Book.Count(spell => spell.type == colour) < share * (Player.Spells.Length + 1);
    }
}
