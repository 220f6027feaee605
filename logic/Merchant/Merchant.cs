using static MorvellanLogic.RelicId;
using static MorvellanLogic.RuneId;

namespace MorvellanLogic;

/// <summary>What a merchant has for sale, at base prices. It is saved with the map.</summary>
public sealed class Merchant
{
    /// <summary>The price of a service that has been bought or is not offered.</summary>
    public const int Sold = -1;

    const int ReinforceCount = 3,
        RelicCount = 4;

    public List<(ESpellType Type, int Price)>? Reinforces;

    /// <summary>A relic that is bought leaves the list.</summary>
    public List<(string Relic, int Price)>? Relics;
    public int Decompose;

    /// <summary>Whether the one refresh of the offer has been used.</summary>
    public bool Refreshed;

    /// <summary>How many goods still get each percentage off.</summary>
    public List<(int Count, int Rate)>? Discounts;

    /// <summary>
    /// The goods that the discounts fell on, so that a load does not draw them again.
    /// </summary>
    public List<(string Good, int Rate)>? Discounted;

    /// <summary>
    /// Fills the offer, or fills it anew without the reinforcements that have been bought. The
    /// relics stay reserved in their pools until the stall closes.
    /// </summary>
    public void Init(bool CanDecompose)
    {
        var services = Enum.GetValues<ESpellType>()
            .Where(type => Reinforces?.Exists(old => old.Type == type && old.Price < 0) != true)
            .Select(type => (type, PlayerJourney.GetReinforceCost(type)))
            .ToList();
        Reinforces = [.. Player.Shuffle(services, "셔플: 상점 강화마법진").Take(ReinforceCount)];

        Relics = [];
        if (!Player.HasRelic(Medication) && Player.OnCustomRelic(EmergencyPotion, showEffect: true))
            Relics.Add((Medication, 100));
        Relics.AddRange(
            PoolManager.GetRelics(RelicCount - Relics.Count, ESpellSelectFilter.ExceptTop)
        );

        Decompose = CanDecompose ? PlayerJourney.GetDecomposeCost() : Sold;
        Discounts ??= FirstDiscounts();
        Discounted = null;
    }

    static List<(int, int)> FirstDiscounts()
    {
        List<(int, int)> discounts = [];
        Player.OnCustomRune(
            Rune_HalfDiscountRandom,
            (rune, _, rank) => discounts.Add((rune.GetValue(rank), 60))
        );
        if (Player.GetCustomRelic(FreeGiftVoucher, showEffect: true) is { } voucher)
            discounts.Add((voucher.Func("Count"), 100));
        return discounts;
    }
}
