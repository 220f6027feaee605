namespace MorvellanLogic;

/// <summary>A fusion as the player has set it up: what it accepts and what it costs.</summary>
/// <param name="Id">The rune that gains an option.</param>
/// <param name="Rank">The rank of the rune and of its material.</param>
/// <param name="Option">The position of that option behind the head, from 1.</param>
public sealed record FusionPlan(string Id, int Rank, int Option)
{
    const string Prefix = Product.Prefix + "rune_fusion_";

    /// <summary>The rune that is used up, once it is chosen.</summary>
    public string? Material { get; init; }

    /// <summary>Whether the option is the material's head instead of a random one.</summary>
    public bool IsFixedFusion { get; init; }
    public bool UseCoupon { get; init; }

    public bool IsOptionChange => Option <= RuneDef.GetFusionLevel(Id);

    /// <summary>How many coupons the price has room for.</summary>
    public int CouponRoom => IsOptionChange ? 0 : GetCost() / Products.KeysPerCoupon;

    public int UsableCoupons => (int)Math.Min(CouponRoom, ClientData.RuneFusionCoupon);

    public IEnumerable<string> Materials => ClientData.GetRuneList().Keys.Where(CanFusion);

    string Place => $"T{Rank + 1}_Level{Option}";

    /// <summary>The first empty slot, or the last slot of a full rune.</summary>
    public static int LastPossibleOption(string id, int rank) =>
        Math.Min(RuneDef.GetFusionLevel(id) + 1, rank - 1);

    /// <summary>The keys that the plain product costs, whatever the mode.</summary>
    public int GetCost() => Products.All[Prefix + Place].PriceIn(Goods.Key);

    public string GetProductID() =>
        Prefix
        + (UseCoupon && UsableCoupons > 0 ? $"discount_{UsableCoupons}_" : "")
        + (IsFixedFusion ? "fixed_" : "")
        + (IsOptionChange ? "change_" : "")
        + Place;

    public bool CanFusion(string? material) =>
        material != null
        && ClientData.GetRuneCount(material, Rank) > (material == Id ? 1 : 0)
        && RuneDef.GetFusionLevel(material) == Option - 1
        && !(IsFixedFusion && RuneDef.GetOptions(Id).Contains(RuneDef.GetHeadOption(material)));

    /// <summary>Whether this fusion can have made the rune.</summary>
    public bool CanGive(string id, int rank)
    {
        string[] before = RuneDef.GetLiveOptions(Id),
            after = RuneDef.GetLiveOptions(id);
        return rank == Rank
            && after.Length > Option
            && !before.Contains(after[Option])
            && before
                .Where((_, i) => i != Option)
                .SequenceEqual(after.Where((_, i) => i != Option));
    }
}
