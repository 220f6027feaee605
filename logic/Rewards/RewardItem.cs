using static MorvellanLogic.EOption;
using static MorvellanLogic.ESpellSelectFilter;
using static MorvellanLogic.RuneId;

namespace MorvellanLogic;

/// <summary>An offer of spells or relics from which the player chooses.</summary>
public sealed class RewardItem
{
    public List<string> items = [];

    /// <summary>
    /// The items after a refresh. They are drawn in advance, so a loaded run shows the same ones.
    /// </summary>
    public List<string>? aux;

    /// <summary>How many items the player may take.</summary>
    public int count = 1;

    /// <summary>Whether the offer is still locked.</summary>
    public bool hideItem = true;
    public bool refreshable;

    /// <summary>Whether an extra pick can be bought.</summary>
    public bool bonusCount;
    public ESpellSelectFilter appliedFilter;

    /// <summary>
    /// How many items the player must take at once, if any. An extra pick that was bought need not be
    /// used.
    /// </summary>
    public int MinCount => Math.Max(1, HasBoughtPick ? count - 1 : count);

    bool HasBoughtPick => !bonusCount && SellsPick(appliedFilter);

    /// <summary>Whether only the top tier is offered, as after a boss.</summary>
    public bool IsBossReward() => appliedFilter.HasFlag(ExceptLow | ExceptMid);

    /// <summary>How many relics an offer holds.</summary>
    public static int RelicCount => Player.HasOption(RewardFewRelics_Lv1) ? 2 : 3;

    public static RewardItem GetSpellItem(ESpellSelectFilter filter)
    {
        int size = Player.HasOption(RewardFewSpells_Lv1) ? 2 : 3;
        var offer = Offer(!SellsPick(filter), filter, () => PoolManager.GetSpells(size, filter));
        offer.bonusCount = SellsPick(filter);
        Player.OnCustomRune(
            Rune_AutoEnchant,
            (rune, _, rank) =>
            {
                if (Player.Random("발굴의룬") < rune.GetValue(rank) / 100f)
                    offer.Reinforce();
            }
        );
        return offer;
    }

    public static RewardItem GetRelicItem(ESpellSelectFilter filter) =>
        GetRelicItem(filter, filter.HasFlag(ExceptLow));

    public static RewardItem GetRelicItem(ESpellSelectFilter filter, bool isRefreshable)
    {
        return Offer(
            isRefreshable,
            filter,
            () => PoolManager.GetRelics(RelicCount, filter).ConvertAll(relic => relic.Relic)
        );
    }

    /// <summary>Switches to the second set of items. Works once.</summary>
    public bool Refresh()
    {
        if (!refreshable || aux == null)
            return false;
        items = aux;
        hideItem = refreshable = false;
        return true;
    }

    /// <summary>A choice of rare spells sells a new offer instead of an extra pick.</summary>
    static bool SellsPick(ESpellSelectFilter filter) => !filter.HasFlag(ExceptLow);

    static RewardItem Offer(bool isRefreshable, ESpellSelectFilter filter, Func<List<string>> draw)
    {
        var offer = new RewardItem
        {
            items = draw(),
            aux = isRefreshable ? draw() : null,
            hideItem = false,
            appliedFilter = filter,
        };
        offer.refreshable = offer.aux is { Count: > 0 };
        return offer;
    }

    void Reinforce()
    {
        foreach (var spells in new[] { items, aux })
            for (int i = 0; i < spells?.Count; i++)
                if (SpellManager.TryGetInfo(spells[i], out var spell) && Player.CanReinforce(spell))
                    spells[i] = spell.reinforcedName;
    }
}
