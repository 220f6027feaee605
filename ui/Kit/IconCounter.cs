namespace MorvellanUI;

/// <summary>An icon and a number. The node fits their width.</summary>
public class IconCounter : Button
{
    Tween? counting;
    int? shown;

    public IconCounter() => Size = (100, 64);

    public Picture Icon { get; } = new() { Size = (44, 44) };
    public Label Number { get; } =
        new()
        {
            Face = Fonts.Title,
            TextSize = 34,
            Wraps = false,
            Fit = Fit.Both,
        };

    /// <summary>The small text after the number, such as "/80".</summary>
    [Allows(LayoutFault.Detached, "Some counters show only the number")]
    public Label Rest { get; } =
        new()
        {
            Face = Fonts.Label,
            TextSize = 28,
            Colour = CreamQuiet,
            Wraps = false,
            Fit = Fit.Both,
        };

    /// <summary>
    /// The number. If the counter is on screen, it counts to the new value.
    /// </summary>
    public int Value
    {
        get => shown ?? 0;
        set
        {
            if (shown == value)
                return;
            counting?.Kill();
            if (shown is { } before && IsActive)
                counting = Number.Count(before, value, 1);
            else
                Number.Text = $"{value}";
            shown = value;
        }
    }

    protected override Node[] Nodes => [Icon, Number, Rest];

    protected override void Arrange()
    {
        float middle = Height / 2;
        Icon.At = (22, middle);
        Number.Pivot = Rest.Pivot = (0, .5f);
        Number.At = (53, middle);
        Rest.At = (55 + Number.Width, middle + 4);
        Size = (55 + Number.Width + (Rest.Text == "" ? 0 : Rest.Width), Height);
    }
}
