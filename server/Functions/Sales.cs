namespace MorvellanServer;

/// <summary>The three sales. An account opens each of them itself, once in a pass.</summary>
static class Sales
{
    /// <summary>The node of each sale's window, by the name of its regular product.</summary>
    static readonly Dictionary<string, string> windows = new()
    {
        ["noads_1x"] = "NoAdsSale",
        ["premium_pass"] = "PremiumPassSale",
        ["etheric_pass"] = "EthericPassSale",
    };

    /// <summary>The opening date of a sale that may be opened again.</summary>
    static readonly long farFuture = new DateTime(9000, 1, 1).ToUnixMilliseconds();

    public static bool WasOpened(Account account, Product regular) =>
        account.Node[windows[regular.Name]].Exists;

    public static void AllowAgain(Account account)
    {
        foreach (string name in windows.Values)
            if (account.Node[name].Exists)
                account.Node[name]["openDate"].Set(farFuture);
    }

    [Function]
    static void OpenNoAdsSale(Account account) =>
        Open(account, "noads_1x", Shop.NoAdsLevel(account) > 0);

    [Function]
    static void OpenPremiumPassSale(Account account) =>
        Open(account, "premium_pass", account.Pass.Owns("premium"));

    [Function]
    static void OpenEthericPassSale(Account account) =>
        Open(account, "etheric_pass", account.Pass.Owns("etheric"));

    static void Open(Account account, string product, bool isOwned)
    {
        var window = account.Node[windows[product]];
        bool isUsed = window["openDate"].Value.Whole < farFuture;
        Refusal.Unless(!isOwned && !isUsed, ResultCode.NothingToDo);
        window.Set(
            new
            {
                openDate = account.Now.ToUnixMilliseconds(),
                expirationDate = (account.Now + Products.SaleLength).ToUnixMilliseconds(),
            }
        );
    }
}
