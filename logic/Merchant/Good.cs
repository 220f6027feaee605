namespace MorvellanLogic;

/// <summary>Something on a merchant's stall, with its price for this visit.</summary>
public abstract class Good
{
    /// <param name="firstOption">The first of the four options that raise the price.</param>
    private protected Good(EOption firstOption) =>
        Rate = 100 + Player.SumOptions(firstOption, 25, 50, 75, 100);

    public abstract int BasePrice { get; }
    public bool IsSold { get; internal set; }

    /// <summary>The percentage of the base price that is asked before discounts.</summary>
    public int Rate { get; private set; }

    /// <summary>The percentage that the discounts on this good take off together.</summary>
    public int Discount { get; private set; }

    public int Price => (int)MathF.Ceiling(Rate / 100f * BasePrice * ((100 - Discount) / 100f));

    public bool IsAffordable => Price <= PlayerJourney.Gold;

    /// <summary>Identifies the good in the merchant's saved record.</summary>
    internal abstract string Key { get; }

    /// <summary>The percentage of each discount that was put on this good.</summary>
    internal List<int> DiscountRates { get; } = [];

    internal void LowerRate(int percent) => Rate -= (int)MathF.Floor(percent / 100f * Rate);

    internal void AddDiscount(int percent)
    {
        Discount = Math.Min(Discount + percent * (100 - Discount) / 100, 100);
        DiscountRates.Add(percent);
    }
}

public sealed class RelicGood(string relic, int price) : Good(EOption.ShopHighCostRelic_Lv1)
{
    public string Relic => relic;
    public override int BasePrice => price;
    internal override string Key => relic;
}

/// <summary>A change to one spell of the book.</summary>
public abstract class Service : Good
{
    private protected Service(EOption firstOption)
        : base(firstOption) { }

    public abstract List<string> Candidates();
}

/// <param name="type">The colour of the spell, or None for any colour.</param>
public sealed class ReinforceService(ESpellType type) : Service(EOption.ShopHighCostReinforce_Lv1)
{
    public ESpellType Type => type;
    public override int BasePrice => PlayerJourney.GetReinforceCost(type);
    internal override string Key => $"Reinforce{type}";

    public override List<string> Candidates() =>
        [
            .. Player
                .ReinforcableSpells.Where(spell =>
                    type == ESpellType.None || SpellManager.GetInfo(spell).type == type
                )
                .Select(SpellDef.GetKey),
        ];
}

public sealed class DecomposeService() : Service(EOption.ShopHighCostDecompose_Lv1)
{
    public override int BasePrice => PlayerJourney.GetDecomposeCost();
    internal override string Key => "Decompose";

    public override List<string> Candidates() => [.. Player.Spells.Select(SpellDef.GetKey)];
}
