namespace MorvellanUI;

/// <summary>The result of a purchase.</summary>
/// <param name="o">The server's answer; null if nothing was sent or the call failed.</param>
public readonly record struct FuncReturn(Snapshot? o)
{
    /// <summary>Null without an answer, or if it has no code.</summary>
    public PurchaseState? State => (PurchaseState?)o?["resultCode"].Int;

    public bool IsSuccess() => State == PurchaseState.Purchased;
}

/// <summary>
/// The purchases of <see cref="FirebaseFunc"/>, which stand here because they open popups. They
/// show every refusal and failure themselves, and never throw for one.
/// </summary>
public static class Purchases
{
    const string ErrorTerm = "PopupNotice/#UI_Error",
        LevelPassPopup = "LUP";

    /// <summary>The gain notice that each content of a product switches on.</summary>
    static readonly Dictionary<string, string> announced = new()
    {
        ["stone"] = "stone",
        ["bossAsh"] = "bossAsh",
        ["rune"] = "rune",
        ["dailyRune"] = "rune",
        ["runeBoxT12345"] = "rune",
    };

    /// <summary>Raised after a successful <c>RequestPurchaseItems</c>.</summary>
    public static event Action? Completed;

    extension(FirebaseFunc)
    {
        /// <summary>
        /// Buys a product. The request holds further fields for the server, such as <c>new { runeId
        /// }</c>; with a "paymentKey" among them, a repeated call succeeds without paying again.
        /// <see cref="PurchaseQuery"/> asks before a cash product is bought.
        /// </summary>
        public static Task<FuncReturn> PurchaseItem(
            string productId,
            object? purchaseReq = null,
            bool costCheck = true,
            bool blockInteraction = true
        ) => Buy([productId], purchaseReq, merge: false, costCheck, blockInteraction);

        /// <summary>
        /// Buys all of the products or none. A cash product must be bought alone.
        /// </summary>
        public static Task<FuncReturn> PurchaseItems(
            string[] productIds,
            object? purchaseReq = null,
            bool merge = false,
            bool costCheck = true,
            bool blockInteraction = true
        ) => Buy(productIds, purchaseReq, merge, costCheck, blockInteraction);

        public static Task<bool> RequestPurchaseItem(
            string productId,
            object? purchaseReq = null
        ) => FirebaseFunc.RequestPurchaseItems([productId], purchaseReq);

        /// <summary>
        /// Buys as the shop does: remembers the product, and shows a new level pass afterwards.
        /// </summary>
        public static async Task<bool> RequestPurchaseItems(
            string[] productIds,
            object? purchaseReq = null,
            bool merge = false
        )
        {
            IAPManager.lastPurchasedProductId = productIds.FirstOrDefault() ?? "";
            // The boxes can open before the call has returned.
            (PopupRandomRune.OneMoreTime, PopupRandomSnack.OneMoreTime) = (
                productIds.Any(IAPManager.runeBoxOneMoreTimeIds.Contains),
                productIds.Any(IAPManager.snackBoxOneMoreTimeIds.Contains)
            );
            if (!(await FirebaseFunc.PurchaseItems(productIds, purchaseReq, merge)).IsSuccess())
                return PopupRandomRune.OneMoreTime = PopupRandomSnack.OneMoreTime = false;
            if (productIds.Any(id => Products.All[id].Kind == ProductKind.LevelPass))
                OpenLevelPass().Forget();
            Completed?.Invoke();
            return true;
        }

        public static Task<bool> PurchaseLastItemAgain() =>
            FirebaseFunc.RequestPurchaseItem(IAPManager.lastPurchasedProductId);

        /// <summary>
        /// A free change is paid with the nickname coupon. Without an answer, the purchase itself has said
        /// why.
        /// </summary>
        public static async Task<bool> ChangeNickName(string str, bool free, bool showNotice)
        {
            const string refusal = "PopupUserInfo/#UserInfo_ChangeNickName_";
            if (str.Length < Shop.MinNicknameLength)
                return Refuse(refusal + "TooShort");
            var result = await FirebaseFunc.PurchaseItem(
                "morvellan_change_nickname" + (free ? "_once" : ""),
                new { nickName = str }
            );
            return result.IsSuccess()
                ? ProfileChanged("ChangeNickName", "NicknameChanged", showNotice)
                : result.State != null
                    && Refuse(
                        refusal + (result.State == PurchaseState.Canceled ? "Banned" : "Failed")
                    );
        }

        public static async Task<bool> ChangeCountry(string str, bool showNotice)
        {
            var result = await FirebaseFunc.PurchaseItem(
                "morvellan_change_country",
                new { country = str }
            );
            return result.IsSuccess()
                ? ProfileChanged("ChangeCountry", "CountryChanged", showNotice)
                : result.State != null && Refuse("PopupUserInfo/#ChangeCountryFailed");
        }
    }

    static async Task<FuncReturn> Buy(
        string[] ids,
        object? purchaseReq,
        bool merge,
        bool costCheck,
        bool blockInteraction
    )
    {
        if (ids.Length == 0 || !ids.All(Products.All.ContainsKey))
        {
            Log.Error($"There are no such products: {string.Join(", ", ids)}");
            return default;
        }
        var products = Array.ConvertAll(ids, id => Products.All[id]);
        bool isForCash = products.Any(product => product.IsForCash);
        if (isForCash && products.Length > 1)
            return default;
        var request = Json.From(purchaseReq)?.AsObject() ?? [];
        (request["productIds"], request["mergeContent"]) = (Json.From(ids), merge);
        // A repeated payment needs no balance, and only the server knows whether this is one.
        if (costCheck && request["paymentKey"] == null && ShowShortage(products))
            return default;

        using var _ = new ViewManager.GainNoticeScope();
        MarkGainNotices(products);
        var result = new FuncReturn(
            await (isForCash ? BuyForCash(products[0]) : Send(request, blockInteraction))
        );
        OnPurchaseComplete(result, products);
        return result;
    }

    static async Task<Snapshot?> Send(object request, bool blockInteraction)
    {
        using var _ = blockInteraction ? TopView.Block() : null;
        try
        {
            return await FirebaseDatabase.CallHttpsFunction("PurchaseItems", request);
        }
        catch (ServerException error)
        {
            Log.Warning($"A purchase failed: {error.Message}");
            if (error.Code == ServerError.Unavailable)
                ServerCall.ShowFailure(error);
            else if (FirebaseAuth.UserId != null)
                Refuse(ErrorTerm, $"{error.Code}");
            return null;
        }
    }

    static async Task<Snapshot?> BuyForCash(Product product)
    {
        string id = product.Id.Contains("_pass") ? product.Id.Replace("_old", "") : product.Id;
        using var _ = TopView.Block();
        try
        {
            return await IAPManager.InitiatePurchase(id);
        }
        catch (Exception error)
            when (error is ServerException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"A purchase failed: {error.Message}");
            Refuse(error is ServerException ? "IAP/#Pending" : "IAP/#NotStored");
            return null;
        }
    }

    /// <summary>
    /// Names the first goods of which the account has too little, if there are any. Tickets and most
    /// coupons are left to the server.
    /// </summary>
    public static bool ShowShortage(params Product[] products)
    {
        var held = ClientData.ConsumableAmounts;
        string? missing = products
            .SelectMany(product => product.Cost)
            .GroupBy(price => price.Id, price => price.Amount)
            .FirstOrDefault(prices =>
                held.TryGetValue(prices.Key, out long amount) && amount < prices.Sum()
            )
            ?.Key;
        if (missing != null)
            ViewManager.Show<PopupNoticeNo>().SetResourceType(missing);
        return missing != null;
    }

    static void MarkGainNotices(Product[] products)
    {
        foreach (var product in products)
        {
            foreach (var (content, _) in product.Content)
                if (announced.TryGetValue(content, out string? notice))
                    ViewManager.ShowResourcePopup[notice] = true;
            if (product.Content.Any(content => content.Id == "dailyBox"))
                ViewManager.SetShowResourcePopupAll(false);
        }
    }

    static void OnPurchaseComplete(FuncReturn result, Product[] products)
    {
        switch (result.State)
        {
            case PurchaseState.Purchased:
                foreach (string term in products.Select(it => it.AcquiredTerm).OfType<string>())
                    ViewManager.Show<PopupNotice>().SetTitleAndMessage("IAP/Purchased", term);
                foreach (var offer in products.Where(it => it.Kind == ProductKind.DailySnack))
                    ShowDailySnacks(offer);
                if (
                    products
                        .SelectMany(it => it.Content)
                        .Any(it => ViewManager.WaitsForLobby(it.Id))
                )
                    ViewManager
                        .Show<PopupNotice>()
                        .SetTitleAndMessage("IAP/Purchased", "Boxes/#OpenInLobby");
                break;
            case null:
                break;
            // Only a nickname is refused with Canceled, and its caller says why.
            case PurchaseState.Canceled:
                ViewManager.Show<PopupNoticeNo>();
                break;
            case PurchaseState.error_exceeded_purchase_limit:
                Refuse(
                    ErrorTerm,
                    Terms.Translate("PopupCashshop/#UI_CashShop_DailyAlreadPurchased")
                );
                break;
            default:
                Refuse(ErrorTerm, $"{result.State}");
                break;
        }
    }

    static void ShowDailySnacks(Product offer)
    {
        long type = offer.Id.EndsWith("_epic")
            ? ClientData.DailyRandomSnackBoxID_Epic
            : ClientData.DailyRandomSnackBoxID_Legendary;
        var notice = ViewManager.Show<PopupNoticeBox>();
        notice.TitleTerm = "PopupNotice/#Notice_GetSnack_Title";
        notice.SetBoxType(PopupNoticeBoxType.SmallSnackType);
        for (int i = 0; i < offer.Content[0].Amount; i++)
            notice.AddSnackBox((int)type, offer.Level);
    }

    /// <summary>Lets the player read the notice of the new pass first.</summary>
    static async Task OpenLevelPass()
    {
        if (!ViewManager.Catalogue.ContainsKey(LevelPassPopup))
            return;
        var views = ViewManager.Instance!;
        await Frames.Until(() => views.IsPopupQueueEmpty, views.Gone);
        views.ShowPopup(LevelPassPopup);
    }

    static bool ProfileChanged(string title, string message, bool showNotice)
    {
        RankManager.ResetTable();
        if (showNotice)
            ViewManager
                .Show<PopupNotice>()
                .SetTitleAndMessage("PopupUserInfo/#" + title, "PopupUserInfo/#" + message);
        return true;
    }

    static bool Refuse(string term, string content = "")
    {
        ViewManager.Show<PopupNoticeNo>().SetError(term, content);
        return false;
    }
}
