using static MorvellanServer.PurchaseState;

namespace MorvellanServer;

/// <summary>
/// The shop's rules for fusing and dissolving runes. A rune's key holds two decimal digits for its
/// head option and for each option slot, with 0 for an empty one.
/// </summary>
static class RuneFusion
{
    const int Base = 100;

    /// <summary>
    /// Turns "runeId" and "costRuneId" into one rune. The product decides the rank, the slot and
    /// the mode, so that no request gets more than it pays for.
    /// </summary>
    public static void Fuse(Account account, Product product, Order order)
    {
        var (rank, slot) = (product.Level, product.AddedOptions);
        Refusal.Unless(
            order["rank"].Whole == rank && order["optionIndex"].Whole == slot,
            ResultCode.InvalidArgument
        );
        int[] options = Take(account, order, "runeId", rank),
            material = Take(account, order, "costRuneId", rank);
        int filled = AddedCount(options);
        Shop.Require(
            AddedCount(material) == slot - 1
                && (product.Name.Contains("change_") ? slot <= filled : slot == filled + 1),
            error_invalid_product_type
        );

        int[] addable = [.. Kinds.Runes.All.Except(options)];
        bool isFixed = product.Type == EProductType.InAppProductsRuneFusionFixed;
        int gained = isFixed ? material[0] : account.Random.GetItems(addable, 1)[0];
        Refusal.Unless(
            addable.Contains(gained) && (!isFixed || order["optionRuneId"].Whole == gained),
            ResultCode.InvalidArgument
        );
        // The key of a fused rune lists its empty slots too.
        Array.Resize(ref options, Math.Max(options.Length, rank));
        options[slot] = gained;
        account.Runes.Add(options.Aggregate((key, option) => key * Base + option), rank);
    }

    public static void Dissolve(Account account, Product product, Order order)
    {
        int[] options = Take(account, order, "runeId", product.Level);
        Shop.Require(AddedCount(options) == product.AddedOptions, error_invalid_product_type);
        account.Grant(product.Content);
    }

    /// <summary>Removes one copy of the named rune, and returns its options, head first.</summary>
    static int[] Take(Account account, Order order, string name, int rank)
    {
        int key = order.Int(name, 1, int.MaxValue);
        Shop.Require(account.Runes.Count(key, rank) > 0, error_not_paid);
        account.Runes.Remove(key, rank);
        return OptionsOf(key);
    }

    static int[] OptionsOf(int key) => key < Base ? [key] : [.. OptionsOf(key / Base), key % Base];

    static int AddedCount(int[] options) => options.Skip(1).Count(option => option != 0);
}
