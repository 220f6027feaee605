namespace MorvellanUI;

/// <summary>Drop-downs and a search field that share one line equally.</summary>
public sealed class Filters : Node
{
    const float Gap = 12;

    public Filters(float y, params Node[] controls)
    {
        (At, Size) = ((540, y), (984, 80));
        foreach (var control in controls)
        {
            Add(control);
            (control as DropDown)?.Changed += _ => Changed?.Invoke();
            (control as TextField)?.Changed += _ => Changed?.Invoke();
        }
    }

    /// <summary>Raised when any of the controls changes.</summary>
    public event Action? Changed;

    protected override void Arrange()
    {
        Node[] shown = [.. Children.Where(static control => control.Active)];
        float step = (Width + Gap) / shown.Length;
        foreach (var (i, control) in shown.Index())
            (control.At, control.Size) = (
                (step * (i + .5f) - Gap / 2, Height / 2),
                (step - Gap, Height)
            );
    }
}

/// <summary>A compact drop-down, given the terms of its options.</summary>
public class FilterChoice : PaperDropDown
{
    public FilterChoice(params IEnumerable<string> terms)
    {
        Size = (240, 80);
        Options = [.. terms.Select(static term => new Option(term))];
        (Caption.Label.TextSize, Caption.Label.MinSize, Caption.Label.Face) = (
            30,
            Fonts.MinSize,
            Fonts.Label
        );
    }

    protected override (float Left, float Right) CaptionMargins => (22, 58);
}

/// <summary>
/// A search field. Its magnifying glass turns into a button that clears the text.
/// </summary>
public sealed class SearchField : PaperField
{
    readonly Picture glass = new("Icon/magnifying-glass")
    {
        Anchor = (1, .5f),
        At = (-38, 0),
        Size = (40, 40),
        Colour = Haze,
    };
    readonly ClearButton clear = new()
    {
        Anchor = (1, .5f),
        At = (-38, -2),
        Active = false,
    };

    public SearchField()
    {
        (Size, Limit, Label.TextSize) = ((240, 80), 30, 30);
        (Hint.Term, Hint.TextSize, Hint.Colour, Hint.Alpha) = ("Pages/#Search", 30, CreamQuiet, 1);
        clear.Clicked += () => Text = "";
    }

    /// <summary>
    /// Whether one of the texts contains the query, ignoring case. An empty query matches
    /// everything.
    /// </summary>
    public bool Matches(params IEnumerable<string> texts) =>
        Text == "" || texts.Any(text => text.Contains(Text, StringComparison.OrdinalIgnoreCase));

    /// <summary>Whether one of the texts contains the query exactly as it was typed.</summary>
    public bool MatchesExactly(params IEnumerable<string> texts) =>
        texts.Any(text => text.Contains(Text, StringComparison.Ordinal));

    protected override Node[] Nodes => [.. base.Nodes, glass, clear];

    protected override void OnUpdate()
    {
        base.OnUpdate();
        (glass.Active, clear.Active) = (Text == "", Text != "");
    }
}
