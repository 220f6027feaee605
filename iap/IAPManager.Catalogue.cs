namespace IAP;

/// <summary>
/// Lookups in the catalogue that the game shares with the server. An unknown id gives null, an
/// empty list or <see cref="EProductType.Invalid"/>.
/// </summary>
partial class IAPManager
{
    /// <summary>The rune boxes whose popup offers to buy them again.</summary>
    public static readonly string[] runeBoxOneMoreTimeIds = BundlesOf("runeBox");

    /// <summary>The snack boxes whose popup offers to buy them again.</summary>
    public static readonly string[] snackBoxOneMoreTimeIds = BundlesOf("snackBox");

    public static IReadOnlyDictionary<string, Product> AllProducts => Products.All;

    public static EProductType GetProductType(string id) => Find(id)?.Type ?? EProductType.Invalid;

    public static bool HasProductOfType(string id, EProductType type) => Find(id)?.Type == type;

    public static IEnumerable<Product> GetProductsOfType(EProductType type) =>
        AllProducts.Values.Where(product => product.Type == type);

    public static string? GetProductAcquiredTerm(string id) => Find(id)?.AcquiredTerm;

    public static IReadOnlyList<Goods>? GetProductContent(string id) => Find(id)?.Content;

    public static IReadOnlyList<Goods>? GetProductCost(string id) => Find(id)?.Cost;

    public static IReadOnlyList<Goods> GetProductCostList(string id) => GetProductCost(id) ?? [];

    /// <summary>A simulated purchase costs nothing. Null for any other product.</summary>
    public static StoreProduct? GetCashProductInfo(string id) =>
        Find(id) is { IsForCash: true } ? new(0, "XXX") : null;

    /// <summary>The text for a price button; empty for a product that is paid in goods.</summary>
    public static string GetCashProductPrice(string id) =>
        GetCashProductInfo(id) == null ? "" : Terms.Find("IAP/#SimulatedPrice") ?? "";

    static Product? Find(string id) => AllProducts.GetValueOrDefault(id);

    static string[] BundlesOf(string box) =>
        [
            .. from grade in (string[])["legendary", "epic"]
            from size in Enumerable.Range(1, 3)
            select $"{Product.Prefix}{box}_{grade}_{size}",
        ];
}
