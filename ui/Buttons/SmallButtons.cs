namespace MorvellanUI;

/// <summary>
/// Put on a popup's close button: while that is enabled, a tap outside the page closes the popup
/// too.
/// </summary>
public sealed class BackButton : Component
{
    protected override void OnEnable() => Owner.FindAbove<PopupBase>()?.HidesOnOverlay = true;

    protected override void OnDisable() => Owner.FindAbove<PopupBase>()?.HidesOnOverlay = false;
}

/// <summary>
/// Gives a picture one colour while its toggle is on and another while it is off.
/// </summary>
public sealed class OnOffColor : Component
{
    public Picture? graphic { get; init; }
    public SKColor isOff { get; init; } = SKColors.Black;
    public SKColor isOn { get; init; } = SKColors.White;

    protected override void OnStart()
    {
        var toggle = (Toggle)Owner;
        toggle.Changed += OnValueChanged;
        OnValueChanged(toggle.IsOn);
    }

    void OnValueChanged(bool on) => graphic?.Colour = on ? isOn : isOff;
}

/// <summary>A tab whose label fades between two colours.</summary>
public sealed class LobbyToggleButton : Toggle
{
    const float tweenDuration = .5f;

    static readonly SKColor highlightTextColor = Colours.Text,
        normalTextColor = Colours.Cream;

    readonly Slot off = new();
    readonly Sheet highlight = new() { Bite = 12, Pages = 0 };

    public LobbyToggleButton()
    {
        Size = (200, 88);
        Label.Fill(12, 0, 12, 0);
        off.Fill();
        highlight.Fill();
        Mark = highlight;
    }

    public Label Label { get; } =
        new()
        {
            Face = Fonts.Title,
            TextSize = 34,
            MinSize = 28,
            Align = Vec2.Half,
        };

    protected override Node[] Nodes => [off, Mark!, Label];

    protected override void OnStart()
    {
        Label.Colour = IsOn ? highlightTextColor : normalTextColor;
        Changed += on => Tint(on ? highlightTextColor : normalTextColor);
    }

    void Tint(SKColor colour) =>
        Tween
            .To(() => Label.Colour, shown => Label.Colour = shown, colour, tweenDuration)
            .OwnedBy(this);
}

/// <summary>
/// Counts down to the end of a season: in days, and on the last day in hours, minutes and seconds.
/// </summary>
public sealed class SeasonButton : PaperButton
{
    static readonly TimeSpan Korea = TimeSpan.FromHours(9);

    double next;

    /// <summary>In Korea Standard Time.</summary>
    public DateTime targetDateTime { get; set; } = new(2024, 4, 1);

    public static string Format(TimeSpan left) =>
        left.TotalHours < 24 ? $@"{left:hh\:mm\:ss}" : $"D-{left.Days}";

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Clock.RealNow < next)
            return;
        next = Clock.RealNow + 1;
        var left = targetDateTime - (WallClock.UtcNow + Korea);
        if (left >= TimeSpan.Zero)
            Note = Format(left);
    }
}
