namespace MorvellanUI;

/// <summary>
/// A drop-down of a grid: the terms of its options, and whether an item passes the option of an
/// index.
/// </summary>
public sealed record LibraryFilter<T>(string[] Terms, Func<T, int, bool> Passes)
    where T : LibraryItem
{
    public static readonly LibraryFilter<T> Locked = new(
        ["Library/#AllStates", "Library/#Show", "Library/#Hide", "Library/#Lock"],
        static (item, code) => code == 0 || (int)item.Status.State == code - 1
    );

    public static readonly LibraryFilter<T> UseArea = new(
        ["Library/#AllUses", "Library/#ChallengeOnly", "Common/#Level6"],
        static (item, code) =>
            code switch
            {
                0 => true,
                1 => item.Status.UseArea == EBookUseArea.OnlyChallengeMode,
                _ => item.Status.UseArea == EBookUseArea.GatewayLevel,
            }
    );
}

/// <summary>
/// A tab of the collection: entries of one kind under filters and a search field. Each row is as
/// tall as its longest text needs.
/// </summary>
public sealed partial class LibraryGrid<T> : Node
    where T : LibraryItem
{
    readonly T[] items;
    readonly LibraryFilter<T>[] filters;

    /// <summary>The language in which the items were last searched, sorted and measured.</summary>
    string? language;

    /// <summary>The items that pass the filters, in order.</summary>
    public IEnumerable<T> Shown => list.Items.SelectMany(static row => row);

    public void OnFilterChanged()
    {
        language = Terms.Language;
        var passing = items.Where(item =>
            filters.Zip(choices).All(pair => pair.First.Passes(item, pair.Second.Value))
            && (search.Text == "" || IsFound(item.title) || IsFound(item.desc))
        );
        list.Items = [.. LibraryItem.Sorted(passing).Chunk(Columns)];
        list.ScrollTo(Vec2.Zero);
        empty.Active = list.Items.Count == 0;
    }

    protected override void OnCreate()
    {
        foreach (var choice in choices)
            choice.Changed += _ => OnFilterChanged();
        search.Changed += _ => OnFilterChanged();
        Watch(typeof(Terms), nameof(Terms.LanguageChanged), OnFilterChanged);
    }

    protected override void OnEnable()
    {
        if (language != Terms.Language)
            OnFilterChanged();
    }

    bool IsFound(string text) =>
        text.Contains(
            search.Text,
            Terms.Language is "en" or "fr" or "de" or "es"
                ? StringComparison.OrdinalIgnoreCase
                : StringComparison.Ordinal
        );
}
