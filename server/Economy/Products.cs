/*
 * Builds the products while the class is being initialized; after that, the catalogue is only
 * read. Separate generators each yield one family, such as the products of a grade, the fusions or
 * the climbing rewards, and All joins their output into one dictionary by id. Prices come from the
 * loaded table, whereas the products for cash are written out in code and carry no cost. An
 * exception in a generator, such as an index beyond a price array, fails the initialization and
 * leaves the class unusable for the rest of the process.
 */
using Amounts = System.Collections.Generic.Dictionary<string, long>;

namespace MorvellanServer;

/// <summary>
/// The store's catalogue, generated from the numbers in assets/economy/shop.json.
/// </summary>
public static class Products
{
    /// <summary>
    /// The id of the badge that ForCash lists under the name "chicken"; the two literals have to
    /// change together.
    /// </summary>
    public const string Supporter = Product.Prefix + "chicken";

    /// <summary>
    /// Tier and Option both go into the product names, so two rows with the same pair would
    /// generate equal ids and fail the load.
    /// </summary>
    sealed record Fusion(int Tier, int Option, int Keys, int Tokens);

    /// <summary>
    /// Box is the goods id that is handed out, and Keys the price of a single one.
    /// </summary>
    sealed record BoxPrice(string Box, int Keys);

    sealed record ClimbPass(int KeysPerDifficulty, int GatewayStep, int GatewayKeys, int BoxStep);

    /// <summary>
    /// Begin and End are Korean time as text; Cost and Content may be absent, which counts as
    /// empty.
    /// </summary>
    sealed record SingleProduct(
        ProductKind Kind,
        int Level,
        Amounts? Cost,
        Amounts? Content,
        string? Begin,
        string? End
    );

    /// <summary>
    /// RuneKeys, RunePieces, DissolvedPieces and SnackKeys are indexed by grade from 0, so each
    /// needs at least Kinds.Grades entries. OptionChangeDivisor and KeysPerCoupon are divisors and
    /// must not be 0.
    /// </summary>
    sealed record ShopTable(
        int[] RuneKeys,
        int[] RunePieces,
        int[] DissolvedPieces,
        int[] SnackKeys,
        Fusion[] Fusions,
        int FixedFusionFactor,
        int OptionChangeDivisor,
        int KeysPerCoupon,
        int[] BoxBundles,
        Dictionary<string, BoxPrice> Boxes,
        ClimbPass ClimbPass,
        int RestartStones,
        int PageKeys,
        int MaxPages,
        int SaleHours,
        Dictionary<string, SingleProduct> Singles
    );

    /// <summary>
    /// Below this tier, runes get neither dissolving products with added options nor a random rune
    /// product.
    /// </summary>
    const int FirstFusedTier = 3;

    /// <summary>
    /// Must stay above All: static fields are initialized in the order in which they are written,
    /// and the generators that All runs read this one. Further down, it would still be null at that
    /// point.
    /// </summary>
    static readonly ShopTable table = Tables.Load<ShopTable>("economy/shop");

    /// <summary>By id. An id that is generated twice fails the load.</summary>
    public static readonly IReadOnlyDictionary<string, Product> All = Enumerable
        .Range(0, Kinds.Grades)
        .SelectMany(OfGrade)
        .Concat(table.Fusions.SelectMany(FusionForms))
        .Concat(BoxBundles())
        .Concat(PagesAndRestarts())
        .Concat(ClimbingRewards())
        .Concat(Singles())
        .Concat(ForCash().Select(product => product with { IsForCash = true }))
        .ToDictionary(product => product.Id);

    /// <summary>The most pages of one kind that an account can buy.</summary>
    public static int MaxPages => table.MaxPages;

    public static int PageKeys => table.PageKeys;

    /// <summary>How long a sale runs once the account has opened it.</summary>
    public static TimeSpan SaleLength => TimeSpan.FromHours(table.SaleHours);

    public static int KeysPerCoupon => table.KeysPerCoupon;

    /// <summary>The id may lack its prefix. Throws for an unknown id.</summary>
    public static Product Get(string id) => All.GetValueOrDefault(id) ?? All[Product.Prefix + id];

    /// <summary>How many pieces a dissolved rune gives. Each added option doubles them.</summary>
    public static int DissolvedPieces(int grade, int addedOptions = 0) =>
        table.DissolvedPieces[grade] << addedOptions;

    /// <summary>
    /// Names count tiers from 1, while Level and the price arrays count grades from 0: grade 2
    /// yields "runeT3_by_key" with Level 2.
    /// </summary>
    static IEnumerable<Product> OfGrade(int grade)
    {
        int tier = grade + 1;
        Product Rune(string payment, Goods price) =>
            new($"runeT{tier}_by_{payment}", ProductKind.Rune)
            {
                Level = grade,
                Cost = [price],
                Content = [new("rune", 1)],
            };

        yield return Rune("key", new(Goods.Key, table.RuneKeys[grade]));
        yield return Rune("runePiece", new(Goods.RunePiece, table.RunePieces[grade]));
        yield return Rune("runeTicket", new($"runeTicket{tier}", 1));
        yield return new($"snackT{tier}", ProductKind.Snack)
        {
            Level = grade,
            Cost = [new(Goods.Key, table.SnackKeys[grade])],
            Content = [new("snack", 1)],
        };
        // The maximum is taken over the fusions of all tiers, so each tier from the first fused
        // one on gets the same range of options.
        int mostOptions = tier < FirstFusedTier ? 0 : table.Fusions.Max(fusion => fusion.Option);
        // Zero options leave the suffix out: tier 3 gives "rune_decompose_T3", then
        // "rune_decompose_T3_1". If the plain rune gives 10 pieces, that second product gives 20.
        for (int options = 0; options <= mostOptions; options++)
            yield return new(
                $"rune_decompose_T{tier}{(options > 0 ? $"_{options}" : "")}",
                ProductKind.Dissolving
            )
            {
                Level = grade,
                AddedOptions = options,
                Content = [new(Goods.RunePiece, DissolvedPieces(grade, options))],
            };
        if (tier >= FirstFusedTier)
            yield return new($"random_rune_T{tier}", ProductKind.RandomRune)
            {
                Level = grade,
                Cost = [new($"runeBoxT{tier}", 1)],
                Content = [new("randomRune", 1)],
            };
    }

    /// <summary>
    /// Yields, for both modes, a form that changes an option and one fusion for each possible
    /// number of coupons. The text "fixed_" has to stay in the name, because Product.Type tells the
    /// two modes apart by it.
    /// </summary>
    static IEnumerable<Product> FusionForms(Fusion fusion)
    {
        foreach (string mode in (string[])["", "fixed_"])
        {
            // The fixed mode raises only the tokens; the keys are the same in both modes.
            int tokens = fusion.Tokens * (mode == "" ? 1 : table.FixedFusionFactor);
            yield return Form(mode + "change_", fusion.Keys / table.OptionChangeDivisor, tokens, 0);
            // The division rounds down, which keeps the price from going below 0. With 250 keys
            // and 100 per coupon, the forms take 0, 1 or 2 coupons and cost 250, 150 or 50 keys.
            for (int coupons = 0; coupons <= fusion.Keys / table.KeysPerCoupon; coupons++)
                yield return Form(
                    coupons > 0 ? $"discount_{coupons}_{mode}" : mode,
                    fusion.Keys - coupons * table.KeysPerCoupon,
                    tokens,
                    coupons
                );
        }

        Product Form(string form, int keys, int tokens, int coupons) =>
            new($"rune_fusion_{form}T{fusion.Tier}_Level{fusion.Option}", ProductKind.Fusion)
            {
                Level = fusion.Tier - 1,
                AddedOptions = fusion.Option,
                Cost = WithoutZeros(
                    new(Goods.Key, keys),
                    new("runeFusionToken", tokens),
                    new("runeFusionCoupon", coupons)
                ),
            };
    }

    /// <summary>
    /// The number in the name is the bundle's position in the table, not its size, so reordering
    /// BoxBundles changes what an existing id sells.
    /// </summary>
    static IEnumerable<Product> BoxBundles() =>
        from box in table.Boxes
        from bundle in table.BoxBundles.Index()
        select new Product($"{box.Key}_{bundle.Index + 1}", ProductKind.Goods)
        {
            // The price grows in proportion to the size: a bundle of 10 boxes at 30 keys costs
            // 300.
            Cost = [new(Goods.Key, box.Value.Keys * bundle.Item)],
            Content = [new(box.Value.Box, bundle.Item)],
        };

    static IEnumerable<Product> PagesAndRestarts()
    {
        foreach (string kind in (string[])["rune", "spell", "ban"])
            yield return new($"add_{kind}_page", ProductKind.Page)
            {
                Cost = [new(Goods.Key, table.PageKeys)],
                Content = [new(kind + "Page", 1)],
            };
        foreach (string mode in (string[])["challenge", "gateway"])
        foreach (string seed in (string[])["", "_seedReset"])
            yield return new($"restart_combat_{mode}{seed}", ProductKind.Restart)
            {
                Cost = [new(Goods.Stone, table.RestartStones)],
            };
    }

    /// <summary>
    /// Levels up to the one before Runs.Gateway pay by difficulty; gateway levels pay a fixed
    /// number of keys at each multiple of GatewayStep. That step must be above 0, or the loop would
    /// not advance.
    /// </summary>
    static IEnumerable<Product> ClimbingRewards()
    {
        var pass = table.ClimbPass;
        for (int difficulty = 1; difficulty < Runs.Gateway; difficulty++)
            yield return Reward(
                $"{difficulty}",
                difficulty,
                pass.KeysPerDifficulty * difficulty,
                0
            );
        // Adding 100 sets gateway clear levels apart from plain difficulties: gateway level 20
        // becomes 120. With a GatewayStep of 5 and a BoxStep of 10, level 15 pays keys alone and
        // level 20 a box as well.
        for (int level = pass.GatewayStep; level <= Runs.MaxGatewayLevel; level += pass.GatewayStep)
            yield return Reward(
                $"gateway_{level}",
                100 + level,
                pass.GatewayKeys,
                level % pass.BoxStep == 0 ? 1 : 0
            );

        static Product Reward(string name, int clearLevel, int keys, int boxes) =>
            new($"climbing_reward_{name}", ProductKind.ClimbingReward)
            {
                Level = clearLevel,
                Cost = [new("climbingPassCoupon", 1)],
                Content = WithoutZeros(new(Goods.Key, keys), new("runeBoxT5", boxes)),
            };
    }

    /// <summary>
    /// The table's key becomes the name without its prefix. A missing time parses to null, which
    /// leaves that side of the sales window open; 09:00 in Korean time is stored as 00:00 UTC.
    /// </summary>
    static IEnumerable<Product> Singles() =>
        from single in table.Singles
        select new Product(single.Key, single.Value.Kind)
        {
            Level = single.Value.Level,
            Cost = Goods.From(single.Value.Cost ?? []),
            Content = Goods.From(single.Value.Content ?? []),
            Begin = Kst.Parse(single.Value.Begin),
            End = Kst.Parse(single.Value.End),
        };

    /// <summary>
    /// IsForCash is not set here but by All, on each product that this returns.
    /// </summary>
    static IEnumerable<Product> ForCash()
    {
        Product premium = Giving("premium_pass", ProductKind.PassTrack, "premiumPass"),
            etheric = Giving("etheric_pass", ProductKind.PassTrack, "ethericPass"),
            noAds = Removal("1x", 0, 1);
        // These are prefixed with "noads_" below, so a name that Removal also uses would collide.
        // They keep Level 0, since only Removal sets a tier.
        string[] retiredRemovals =
        [
            .. "3x 5x 1x5x r3x r5x d3x d5x dr5x reward daily bossbox bossbox_permanent".Split(' '),
        ];
        return
        [
            Giving("playpass_challenge", ProductKind.LevelPass, "playpass1"),
            Giving("playpass_gateway", ProductKind.LevelPass, "playpass2"),
            Giving("climbing_pass", ProductKind.ClimbingPass, "climbingPass"),
            Giving("chicken", ProductKind.Badge, "chicken"),
            premium,
            etheric,
            noAds,
            Removal("1x3x", 1, 3),
            Removal("3x5x", 3, 5),
            Variant(premium, "_3000", ProductKind.Sale),
            Variant(etheric, "_4900", ProductKind.Sale),
            Variant(noAds, "_3000", ProductKind.Sale),
            Variant(premium, "_old", ProductKind.Retired),
            Variant(etheric, "_old", ProductKind.Retired),
            .. retiredRemovals.Select(name =>
                Giving($"noads_{name}", ProductKind.Retired, "noAds")
            ),
        ];

        static Product Giving(string name, ProductKind kind, string content) =>
            new(name, kind) { Content = [new(content, 1)] };

        // Needs the tier that the account upgrades from and the one it reaches: "1x3x" leads from
        // 1 to 3, and 0 marks a purchase without an earlier tier.
        static Product Removal(string name, int from, int tier) =>
            Giving($"noads_{name}", ProductKind.AdvertRemoval, "noAds") with
            {
                FromLevel = from,
                Level = tier,
            };

        // The copy keeps the content and levels of its product. For a sale, Product.Regular cuts
        // the name at the last underscore, so "premium_pass_3000" leads back to "premium_pass"; a
        // sale suffix therefore needs its only underscore at the start.
        static Product Variant(Product product, string suffix, ProductKind kind) =>
            product with
            {
                Name = product.Name + suffix,
                Kind = kind,
            };
    }

    /// <summary>
    /// Dropping empty parts matters to Product.Type, whose patterns for goods match a cost of
    /// exactly one part. PriceIn still returns 0 for a part that was dropped.
    /// </summary>
    static Goods[] WithoutZeros(params Goods[] goods) => [.. goods.Where(part => part.Amount > 0)];
}
