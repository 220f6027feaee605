namespace MorvellanUI;

/// <summary>The cell of a one-time product that the account has bought.</summary>
public sealed class PurchasedItem : ProfileCell
{
    const string Discount = "_discount",
        Removal = "morvellan_noads_";

    static readonly string[] validIds = """
        noads noads_daily noads_reward playpass playpass_2 playpass_challenge playpass_gateway
        noads_bossbox_permanent noads_bossbox_permanent_from_a noads_bossbox_permanent_from_b
        noads_bossbox_permanent_from_ab noads_1x noads_1x3x noads_1x5x noads_3x noads_3x5x noads_5x
        noads_r3x noads_r5x noads_d3x noads_d5x noads_dr5x climbing_pass
        """.Split([' ', '\n']).Select(name => Product.Prefix + name).ToArray();

    public PurchasedItem(string productId)
    {
        id = ProcessId(productId);
        Show($"IAP/{id}", $"IAP/{id}");
    }

    /// <summary>The product under whose name and picture this one is shown.</summary>
    public string id { get; }

    /// <summary>Whether the profile shows this product.</summary>
    public static bool IsValidId(string productId) =>
        validIds.Contains(productId.Replace(Discount, ""));

    /// <summary>An upgrade is shown as the tier that it leads to.</summary>
    public static string ProcessId(string id) =>
        id.Replace(Discount, "") switch
        {
            var plain when plain.Contains(Removal + "bossbox_permanent") => Removal + "5x",
            [.., ('1' or '3' or '5') and var tier, 'x'] => $"{Removal}{tier}x",
            var plain => plain,
        };

    protected override Node CreateTooltip() =>
        NoticePage.Box(box => box.SetTerms($"IAP/{id}", $"IAP/{id}_sub"));
}
