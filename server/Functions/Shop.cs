/*
 * Sells catalogue products. PurchaseItems resolves the ids, finds the node that remembers this
 * payment, and passes each product of a new payment through Sell, which checks its kind and dates,
 * takes the price and runs the rule for its kind. A rule reads further arguments from the Order
 * and may leave an answer in its Result. Refusals are thrown, and no step here undoes an earlier
 * one, so all-or-nothing rests on a refusal discarding the call's writes.
 */
using System.Security.Cryptography;
using System.Text;
using static MorvellanServer.PurchaseState;

namespace MorvellanServer;

/// <summary>The arguments of a purchase, and what the rule of one product answers.</summary>
sealed class Order(Arguments arguments) : Arguments(arguments.Data)
{
    /// <summary>Reaches the caller as "purchaseReqs"[product's index]."content"[0].</summary>
    public JsonObject Result { get; } = [];
}

/// <summary>Sells the products of the catalogue.</summary>
public static class Shop
{
    public const int MinNicknameLength = 2,
        MaxNicknameLength = 16;

    /// <summary>Delivers one product that has been paid for, or refuses the call.</summary>
    delegate void Rule(Account account, Product product, Order order);

    /// <summary>A product whose kind has no rule here is not sold.</summary>
    static readonly Dictionary<ProductKind, Rule> rules = new()
    {
        [ProductKind.Goods] = (account, product, _) => account.Grant(product.Content),
        [ProductKind.Rune] = GiveRune,
        [ProductKind.Snack] = GiveSnack,
        [ProductKind.Page] = (account, product, _) => AddPage(account, product),
        [ProductKind.Restart] = AllowRestart,
        [ProductKind.Nickname] = (account, _, arguments) => Rename(account, arguments),
        [ProductKind.Country] = ChangeCountry,
        [ProductKind.LevelPass] = (account, product, _) => GiveLevelPass(account, product),
        [ProductKind.PassTrack] = (account, product, _) => GivePassTrack(account, product),
        [ProductKind.ClimbingPass] = (account, _, _) => GiveClimbingPass(account),
        [ProductKind.ClimbingReward] = (account, product, _) => account.Grant(product.Content),
        [ProductKind.AdvertRemoval] = (account, product, _) => RemoveAdverts(account, product),
        [ProductKind.Badge] = (account, product, _) => OwnForGood(account, product),
        [ProductKind.Fusion] = RuneFusion.Fuse,
        [ProductKind.Dissolving] = RuneFusion.Dissolve,
        [ProductKind.RandomRune] = DrawRunes,
        [ProductKind.DailyBox] = DailyBoxes.Deliver,
        [ProductKind.DailyRune] = DailyOffers.Deliver,
        [ProductKind.DailySnack] = DailyOffers.Deliver,
        [ProductKind.Sale] = DeliverRegular,
    };

    /// <summary>
    /// Buys all of "productIds" or nothing. A call is recognised by its "receipt", or by an
    /// optional "paymentKey" (within the run "saveKey", if given); a repeat succeeds and changes
    /// nothing.
    /// </summary>
    [Function]
    static object PurchaseItems(Account account, Arguments arguments)
    {
        // A refusal with InvalidArgument from anywhere in this block, such as ChangeCountry's,
        // leaves as error_etc, while refusals with other codes pass unchanged.
        try
        {
            var products = ProductsOf(arguments);
            // One cash product is enough to make the whole call need a receipt. Otherwise payment
            // is null when the call has no paymentKey; nothing is then remembered, and a repeat
            // buys again.
            var payment = products.Any(product => product.IsForCash)
                ? ReceiptOf(account, products, arguments)
                : PaymentOf(account, arguments);
            string bought = Shorten(string.Join(',', products.Select(product => product.Name)));
            if (payment?.Text is { } earlier)
            {
                // A digest has 2 * 32 = 64 characters, so Shorten returns a stored digest
                // unchanged and can be applied to the earlier value whatever its form. A key that
                // comes back with other products, or with the same ones in another order, is
                // refused.
                Require(Shorten(earlier) == bought, error_used_key);
                return new { isRepeat = true };
            }
            payment?.Set(bought);
            // Products are sold in the order given, so each charge sees the balance that earlier
            // sales left, and a one-time product named twice is refused at its second mark. Each
            // gets its own Order, which keeps the results apart.
            var purchaseReqs = Array.ConvertAll(
                products,
                product => new { content = (object[])[Sell(account, product, new(arguments))] }
            );
            return new { isRepeat = false, purchaseReqs };
        }
        catch (Refusal refusal) when (refusal.Code == ResultCode.InvalidArgument)
        {
            // Among the purchase codes, that number would mean a database failure.
            throw new Refusal((int)error_etc);
        }
    }

    internal static void Require(bool condition, PurchaseState otherwise) =>
        Refusal.Unless(condition, (int)otherwise);

    /// <summary>A call with a numbered payment or an amount is for one product.</summary>
    static Product[] ProductsOf(Arguments arguments) =>
        arguments["productIds"] is JsonArray { Count: > 0 and <= Limits.Products } ids
        && (ids.Count == 1 || arguments["payment"] == null && arguments["amount"] == null)
            ?
            [
                .. ids.Select(id =>
                    Products.All.GetValueOrDefault(id.Text ?? "")
                    ?? throw new Refusal((int)error_invalid_product_type)
                ),
            ]
            : throw Arguments.Invalid;

    /// <summary>Many names are remembered by their digest.</summary>
    static string Shorten(string names) =>
        names.Length <= 2 * SHA256.HashSizeInBytes
            ? names
            : Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(names)));

    /// <summary>
    /// Finds the record by the receipt's transaction, so the same receipt sent again reaches the
    /// name that its first delivery stored.
    /// </summary>
    static TreeNode ReceiptOf(Account account, Product[] products, Arguments arguments)
    {
        Require(products.Length == 1, error_invalid_product_type);
        var receipt = Receipt.Parse(arguments["receipt"].Text);
        // A null receipt fails the first comparison, which is why receipt! can be used below.
        Require(
            receipt?.UserId == account.Id && receipt.ProductId == products[0].Id,
            error_not_paid
        );
        Require(account.Server.Options.HonoursSimulatedReceipts, error_IAP_server);
        return account.Private["receipts"][$"{receipt!.Transaction:N}"];
    }

    static TreeNode? PaymentOf(Account account, Arguments arguments)
    {
        if (arguments["paymentKey"] == null)
            return null;
        string key = arguments.Key("paymentKey");
        // The same key under two runs counts as two payments, because the purchases are kept per
        // payer.
        var payer = arguments["saveKey"] == null ? account.Private : Runs.RunOf(account, arguments);
        var purchases = payer["purchases"];
        // Only a new key enters the list, so repeats do not use up its room. When Remember hands
        // back an older key, that key's purchase is erased, and it would count as new if it came
        // again.
        if (
            !purchases[key].Exists
            && payer["paymentKeys"].Remember(key, Limits.RecognisedPayments) is { } oldest
        )
            purchases[oldest].Set(null);
        return purchases[key];
    }

    static JsonObject Sell(Account account, Product product, Order order)
    {
        Require(rules.TryGetValue(product.Kind, out var deliver), error_invalid_product_type);
        Require(product.IsOfferedAt(account.Now), error_invalid_product_cost);
        // A climbing reward is paid with a coupon instead of goods. Either way payment follows the
        // checks of kind and date and precedes the rule.
        if (product.Kind == ProductKind.ClimbingReward)
            Require(account.Coupons.Spend(product), error_not_paid);
        else
            Charge(account, product);
        deliver!(account, product, order);
        return order.Result;
    }

    static void Charge(Account account, Product product)
    {
        // An empty Cost charges nothing. With several entries, each balance is read after the
        // earlier ones have been paid.
        foreach (var (goods, amount) in product.Cost)
        {
            Require(account.Balance(goods) >= amount, error_not_paid);
            account.Pay(goods, amount);
        }
    }

    /// <summary>Opens "amount" waiting boxes of the product's grade, or one.</summary>
    static void DrawRunes(Account account, Product product, Order order)
    {
        int amount = order["amount"] == null ? 1 : order.Int("amount", 1, RandomBoxes.MaxPerCall);
        // Sell has already charged for the first box, so the count starts at 1: for an amount of
        // 3, this loop charges twice.
        for (int paid = 1; paid < amount; paid++)
            Charge(account, product);
        // GetItems draws with replacement, so one call can yield the same rune several times.
        int[] keys = account.Random.GetItems(Kinds.Runes.At(product.Level), amount);
        foreach (int key in keys)
            account.Runes.Add(key, product.Level);
        order.Result["randomRuneResult"] = Json.From(
            keys.Select(key => new { runeId = key, runeGrade = product.Level })
        );
    }

    /// <summary>
    /// The sale need not be running any more, because a pending receipt may arrive days later.
    /// </summary>
    static void DeliverRegular(Account account, Product product, Order order)
    {
        Require(Sales.WasOpened(account, product.Regular), error_invalid_product_cost);
        // The rule is called directly and not through Sell, so the regular product's own price and
        // dates are not applied. It receives product.Regular, so a one-time purchase is marked
        // under the regular id. The indexer throws if the regular kind has no rule.
        rules[product.Regular.Kind](account, product.Regular, order);
    }

    static void GiveRune(Account account, Product product, Arguments arguments) =>
        account.Runes.Add(Chosen(Kinds.Runes, product, arguments, "runeId"), product.Level);

    static void GiveSnack(Account account, Product product, Arguments arguments) =>
        account.Snacks.Add(
            SnackHoldings.IdOf(Chosen(Kinds.Snacks, product, arguments, "snackId"), product.Level)
        );

    /// <summary>
    /// The var pattern always matches and only names the number. The deciding test is that this
    /// kind exists at the product's grade, so a caller cannot choose one from another grade.
    /// </summary>
    static int Chosen(Kinds kinds, Product product, Arguments arguments, string name) =>
        arguments.Int(name, 0, int.MaxValue) is var kind && kinds.At(product.Level).Contains(kind)
            ? kind
            : throw Arguments.Invalid;

    static void AddPage(Account account, Product product)
    {
        var pages = account.Document(
            product.Gives("runePage") ? "Rune"
            : product.Gives("spellPage") ? "Spell"
            : "Ban"
        );
        // With no stored count the account owns one page, so its first purchase stores 2.
        long owned = pages["maxPage"].Whole ?? 1;
        Require(owned < Products.MaxPages, error_exceeded_purchase_limit);
        pages.Merge("maxPage", owned + 1);
    }

    /// <summary>The game itself restarts the fight and counts the new seeds down.</summary>
    static void AllowRestart(Account account, Product product, Arguments arguments)
    {
        string mode = product.Name.Contains("gateway") ? "Gateway" : "Challenge";
        // Only a stored 0 blocks the purchase: a missing count is null, and null == 0 is false.
        // Products without the "_seedReset" ending pass whatever the count.
        bool hasNoSeedLeft = account.Node[$"Restart/{mode}SeedReset"].Value.Whole == 0;
        Require(
            !(product.Name.EndsWith("_seedReset") && hasNoSeedLeft),
            error_exceeded_purchase_limit
        );
        RunLedger.Record(account, arguments, product.PriceIn(Goods.Stone));
    }

    static void Rename(Account account, Arguments arguments)
    {
        string? name = Nickname.Read(arguments["nickName"].Text);
        Require(name != null && name != account.Node["nickName"].Text, Canceled);
        account.Node["nickName"].Set(name);
        Leaderboards.UpdateRows(account);
    }

    static void ChangeCountry(Account account, Product product, Arguments arguments)
    {
        string? country = arguments["country"].Text;
        Refusal.Unless(AccessRules.IsCountry(country), ResultCode.InvalidArgument);
        // Marks the product as bought, so the same product cannot change the country a second
        // time.
        OwnForGood(account, product);
        account.Node["country"].Set(country);
        Leaderboards.UpdateRows(account);
    }

    static void GiveLevelPass(Account account, Product product)
    {
        OwnForGood(account, product);
        // Tracks.LevelUpReward reads this flag before it grants the rewards of a paid track.
        account.Node[product.Gives("playpass1") ? "Playpass" : "Playpass2"].Set(true);
    }

    static void GivePassTrack(Account account, Product product)
    {
        // First throws if the product gives no known track's pass, so a new PassTrack product
        // needs a matching entry in Economy.PassTracks.
        string track = Economy.PassTracks.First(name => product.Gives(name + "Pass"));
        Require(!account.Pass.Owns(track), error_exceeded_purchase_limit);
        account.Node[Goods.PathOf(track + "Pass")!].Set(Kst.Format(account.Now));
    }

    static void GiveClimbingPass(Account account)
    {
        // The node holds a season's id instead of a lasting mark. If Raise answers false, the
        // purchase is refused before any coupons are handed out.
        Require(
            account.Node[Goods.PathOf("climbingPass")!].Raise(account.Season.Id),
            error_exceeded_purchase_limit
        );
        account.Coupons.HandOut();
    }

    static void RemoveAdverts(Account account, Product product)
    {
        int tier = NoAdsLevel(account);
        // An upgrade fits only the tier it starts from. For a product from 1 to 3, an account at
        // tier 1 passes, one at 3 or 5 has exceeded the limit, and one at 0 gets the invalid type.
        Require(tier < product.Level, error_exceeded_purchase_limit);
        Require(tier == product.FromLevel, error_invalid_product_type);
        OwnForGood(account, product);
        account.Node["NoAds"].Set(true);
        DailyBoxes.WaiveAdverts(account);
    }

    /// <summary>
    /// The highest tier of advert removal that the account has bought: 0, 1, 3 or 5.
    /// </summary>
    internal static int NoAdsLevel(Account account) =>
        Owned(account)
            .Value.Members.Select(owned => Products.All.GetValueOrDefault(owned.Key))
            .Max(product => product?.Gives("noAds") == true ? product.Level : (int?)null)
        ?? 0;

    /// <summary>
    /// Either source is enough, but they are read differently: the flag must be true, while the
    /// product's entry need only exist.
    /// </summary>
    internal static bool SkipsRewardAdverts(Account account) =>
        account.Node["NoRewardAds"].Flag == true || Owned(account)["noads_reward"].Exists;

    /// <summary>
    /// Must run before the rule's other writes, since its mark is also the test that refuses a
    /// second purchase.
    /// </summary>
    static void OwnForGood(Account account, Product product) =>
        Require(Owned(account)[product.Id].MarkOnce(), error_exceeded_purchase_limit);

    /// <summary>
    /// Whether the account has bought a one-time product. If nothing is stored for the product itself,
    /// not even a false, its discounted form decides.
    /// </summary>
    internal static bool IsOwned(Account account, string productId)
    {
        var product = Owned(account)[productId];
        return (product.Exists ? product : Owned(account)[productId + "_discount"]).Flag;
    }

    /// <summary>
    /// The keys below this node are product ids, as OwnForGood writes them. NoAdsLevel ignores
    /// those that the catalogue does not list.
    /// </summary>
    internal static TreeNode Owned(Account account) =>
        account.Node["FixedTermProducts/OncenessProducts/Products"];
}
