using static MorvellanServer.PurchaseState;

namespace MorvellanServer;

/// <summary>The runes and snacks of the day. Each can be bought once.</summary>
static class DailyOffers
{
    const int EpicGrade = 3;

    static readonly Product[] offers =
    [
        .. Products.All.Values.Where(product =>
            product.Kind is ProductKind.DailyRune or ProductKind.DailySnack
        ),
    ];

    /// <summary>The day decides the kinds, so that all players see the same ones.</summary>
    public static void Renew(Account account)
    {
        var random = new Random((int)account.Calendar.Day(account.Now));
        foreach (var offer in offers)
        {
            int[] kinds = (IsRune(offer) ? Kinds.Runes : Kinds.Snacks).At(offer.Level);
            KindOf(account, offer).Set(kinds[random.Next(kinds.Length)]);
        }
        Bought(account).Set(null);
    }

    /// <summary>
    /// The call names the kind that the player has seen in "shownId", because the day may have
    /// turned since.
    /// </summary>
    public static void Deliver(Account account, Product offer, Arguments arguments)
    {
        int kind = arguments.Int("shownId", 0, int.MaxValue);
        Shop.Require(kind == KindOf(account, offer).Value.Whole, error_invalid_product_cost);
        Shop.Require(Bought(account)[offer.Id].MarkOnce(), error_exceeded_purchase_limit);
        if (IsRune(offer))
            account.Runes.Add(kind, offer.Level);
        else
            account.Snacks.Add(SnackHoldings.IdOf(kind, offer.Level), offer.Content[0].Amount);
    }

    static bool IsRune(Product offer) => offer.Kind == ProductKind.DailyRune;

    static TreeNode KindOf(Account account, Product offer) =>
        account.Node["DailyRandomIDs"][
            (IsRune(offer) ? "rune" : "snack") + (offer.Level == EpicGrade ? "Epic" : "Legendary")
        ];

    static TreeNode Bought(Account account) =>
        account.Node["FixedTermProducts/DailyProducts/Products"];
}
