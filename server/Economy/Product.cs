namespace MorvellanServer;

/// <summary>The sections of the store's catalogue, by what their products are paid with.</summary>
public enum EProductType
{
    Invalid,
    InAppProductsByCash,
    InAppProductsByKey,
    InAppProductsByStone,
    InAppProductsByRunePiece,
    InAppProductsByBossAsh,
    InAppProductsByRuneTicket,
    InAppProductsRuneFusion,
    InAppProductsRuneFusionFixed,
    InAppProductsEtc,
    InAppProductsByClimbingPassCoupon,
}

/// <summary>Selects the rule by which the server delivers a product.</summary>
[System.Text.Json.Serialization.JsonConverter(
    typeof(System.Text.Json.Serialization.JsonStringEnumConverter)
)]
public enum ProductKind
{
    /// <summary>Gives its content. Without any, the product is a fee.</summary>
    Goods,
    Rune,
    Snack,
    Page,
    Restart,
    Nickname,
    Country,
    LevelPass,
    PassTrack,
    ClimbingPass,
    AdvertRemoval,
    Badge,
    Fusion,
    Dissolving,
    RandomRune,
    DailyBox,
    DailyRune,
    DailySnack,
    ClimbingReward,
    Sale,

    /// <summary>Listed so that its id stays known, but no longer sold.</summary>
    Retired,
}

/// <summary>The result codes of "PurchaseItems".</summary>
public enum PurchaseState
{
    Purchased = 0,
    Canceled = 1,
    Pending = 2,
    error_IAP_server = -1,
    error_used_key = -2,
    error_db_failed = -3,
    error_invalid_product_type = -4,
    error_exceeded_purchase_limit = -5,
    error_not_paid = -6,
    error_invalid_product_cost = -7,
    error_etc = -999,
}

/// <summary>An entry of the store's catalogue.</summary>
/// <param name="Name">The id without its prefix.</param>
/// <param name="Kind">Selects the server's rule.</param>
public sealed record Product(string Name, ProductKind Kind)
{
    public const string Prefix = "morvellan_";

    public string Id => Prefix + Name;
    public IReadOnlyList<Goods> Cost { get; init; } = [];

    /// <summary>Besides goods, this may name what the kind's rule gives, such as "rune".</summary>
    public IReadOnlyList<Goods> Content { get; init; } = [];

    /// <summary>
    /// The grade, from 0, of a rune or snack; the tier of an advert removal; or the clear level
    /// whose coupon pays for a climbing reward.
    /// </summary>
    public int Level { get; init; }

    /// <summary>
    /// The option slot that a fusion sets, or the added options of a dissolved rune.
    /// </summary>
    public int AddedOptions { get; init; }

    /// <summary>The tier of advert removal that an upgrade starts from.</summary>
    public int FromLevel { get; init; }

    /// <summary>Whether it is paid with a receipt of the purchase service.</summary>
    public bool IsForCash { get; init; }

    /// <summary>The start of a limited sales window, in UTC.</summary>
    public DateTime? Begin { get; init; }

    /// <summary>The end of a limited sales window, in UTC.</summary>
    public DateTime? End { get; init; }

    /// <summary>The product that a sale variant stands for; otherwise this one.</summary>
    public Product Regular =>
        Kind == ProductKind.Sale ? Products.Get(Name[..Name.LastIndexOf('_')]) : this;

    /// <summary>The message that announces a purchase which has no notice of its own.</summary>
    public string? AcquiredTerm =>
        Regular.Kind is ProductKind.AdvertRemoval or ProductKind.Badge or ProductKind.ClimbingPass
            ? $"IAP/{Regular.Id}_acquired"
            : null;

    public EProductType Type =>
        this switch
        {
            { IsForCash: true } => EProductType.InAppProductsByCash,
            { Kind: ProductKind.Fusion } => Name.Contains("fixed_")
                ? EProductType.InAppProductsRuneFusionFixed
                : EProductType.InAppProductsRuneFusion,
            { Kind: ProductKind.ClimbingReward } => EProductType.InAppProductsByClimbingPassCoupon,
            { Cost: [{ Id: Goods.Key }] } => EProductType.InAppProductsByKey,
            { Cost: [{ Id: Goods.Stone }] } => EProductType.InAppProductsByStone,
            { Cost: [{ Id: Goods.RunePiece }] } => EProductType.InAppProductsByRunePiece,
            { Cost: [{ Id: Goods.BossAsh }] } => EProductType.InAppProductsByBossAsh,
            { Kind: ProductKind.Rune } => EProductType.InAppProductsByRuneTicket,
            _ => EProductType.InAppProductsEtc,
        };

    /// <summary>How much of these goods the product costs; 0 if none.</summary>
    public int PriceIn(string goods) => (int)Cost.FirstOrDefault(part => part.Id == goods).Amount;

    public bool Gives(string content) => Content.Any(part => part.Id == content);

    public bool IsOfferedAt(DateTime utc) => !(utc < Begin || End < utc);

    /// <summary>The generated form would print <see cref="Regular"/> without end.</summary>
    public override string ToString() => Id;
}
