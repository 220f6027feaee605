namespace Morvellan.Bench;

/// <summary>The decisions at rewards, lakes and merchants.</summary>
partial class Climber
{
    /// <summary>Beyond this size, a book gains less from a spell than it loses in focus.</summary>
    const int FullBook = 16;

    /// <summary>Up to this size, a book gives up no spell.</summary>
    const int SmallBook = 10;

    protected override List<string> Choose(IReadOnlyList<string> offered, int count) =>
        [.. offered.Where(IsWorthTaking).OrderByDescending(Preference).Take(count)];

    /// <summary>
    /// Reinforces the best spells, and gives up the worst while the book is large.
    /// </summary>
    protected override List<string> ChooseOwned(
        ESpellChange change,
        IReadOnlyList<string> spells,
        int count
    ) =>
        change == ESpellChange.Reinforce
            ? [.. spells.OrderByDescending(Worth).Take(count)]
            : [.. spells.OrderBy(Worth).Take(Math.Min(count, Player.Spells.Length - SmallBook))];

    protected override Lake.ESelection ChooseAtLake()
    {
        int lost = Player.HealthMax - Player.Health;
        return lost >= .8f * Lake.MeditationHealth || Player.HasRelic("Symbiont")
                ? Lake.ESelection.Meditation
            : Player.ReinforcableSpells.Length > 0 ? Lake.ESelection.Reinforce
            : Lake.ESelection.Training;
    }

    /// <summary>Spends on relics first, then on reinforcements, then on a leaner book.</summary>
    protected override async Task Trade(Stall stall)
    {
        foreach (string coin in Stall.Coins)
            await Stall.Sell(coin);
        foreach (
            var relic in stall
                .Goods.OfType<RelicGood>()
                .OrderByDescending(good => Preference(good.Relic))
        )
            await stall.Buy(relic);
        foreach (var service in stall.Goods.OfType<Service>())
        {
            var change =
                service is ReinforceService ? ESpellChange.Reinforce : ESpellChange.Decompose;
            if (ChooseOwned(change, service.Candidates(), 1) is [var spell])
                await stall.Buy(service, spell);
        }
    }

    static bool IsWorthTaking(string id) =>
        Player.Spells.Length < FullBook
        || !SpellManager.TryGetInfo(id, out var spell)
        || spell.DropType is EDropType.Mid or EDropType.Top;

    /// <summary>Scores a spell of the book by its tier and its reinforcement.</summary>
    float Worth(string id)
    {
        var spell = SpellManager.GetInfo(id);
        return random.NextSingle()
            + (int)spell.SpellLevel
            + 2 * spell.rank
            + (spell.type == ESpellType.Red ? .5f : 0);
    }

    float Preference(string id)
    {
        float noise = random.NextSingle();
        if (SpellManager.TryGetInfo(id, out var spell))
            return noise + Fit(spell.DropType, spell.tags) + (IsWanted(spell.type) ? 1 : 0);
        var relic = RelicManager.GetInfo(id);
        return noise + Fit(relic.dropType, relic.tags);
    }

    /// <summary>
    /// Scores an offer by its tier and by the tags it shares with the held spells and relics.
    /// </summary>
    static float Fit(EDropType tier, Dictionary<ESpellTag, int>? tags) =>
        .5f * (int)tier
        + .2f
            * Book()
                .Select(spell => spell.tags)
                .Concat(Relic.Held().Select(relic => relic.Info.tags))
                .Sum(held =>
                    held?.Keys.Count(tag => tag != ESpellTag.None && tags?.ContainsKey(tag) == true)
                    ?? 0
                );

    /// <summary>Whether the book has less than its target share of a colour.</summary>
    static bool IsWanted(ESpellType colour)
    {
        var book = Book().ToArray();
        float part = colour switch
        {
            ESpellType.Red => .4f,
            ESpellType.Blue => .25f,
            _ => .2f,
        };
        return book.Count(spell => spell.type == colour) < 1 + part * book.Length;
    }

    static IEnumerable<SSpellInfo> Book() => Player.Spells.Select(SpellManager.GetInfo);
}
