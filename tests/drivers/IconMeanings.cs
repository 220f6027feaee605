namespace Morvellan.Drivers;

/// <summary>Remembers which icon stands beside which text on the buttons that have been seen.</summary>
public static class IconMeanings
{
    static readonly HashSet<(string Icon, string Term)> seen = [];

    /// <summary>Takes in what the open scenes show, if they are of the game and not only samples.</summary>
    public static void Note()
    {
        if (ViewManager.Instance == null)
            return;
        foreach (var it in LayoutFaults.Uncovered())
            if (
                it.Node is Button and not DropDown
                && it.Branch.Where(part => part.IsPicture).ToArray() is [{ Node: Picture picture }]
                && it.Branch.Where(part => part.IsText).ToArray() is [{ Node: Label label }]
                && ShownThings.FamilyOf(picture.Path) is "Icon" or "Sticker"
                && label.Term is not ("" or Label.NoTerm)
            )
                seen.Add((picture.Path.Split('/')[1], label.Term));
    }

    /// <summary>The texts that have another icon in another place.</summary>
    public static IEnumerable<string> Changing() =>
        from use in seen
        group use.Icon by use.Term into icons
        where icons.Count() > 1
        select $"{icons.Key}: {string.Join(' ', icons.Order())}";

    /// <summary>The icons that stand for several things.</summary>
    public static IEnumerable<string> Shared() =>
        from use in seen
        group use.Term by use.Icon into terms
        where terms.Count() > 1
        select terms.Key;
}
