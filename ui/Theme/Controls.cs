namespace MorvellanUI;

/// <summary>A switch whose knob is lit while it is on.</summary>
public sealed class PaperToggle : Toggle
{
    readonly Slot groove = new() { Depth = .8f };
    readonly ButtonGlow light = new();
    readonly ButtonFace off = new() { Paper = ButtonPaper.Night },
        on = new() { Paper = ButtonPaper.Lamp };
    float knobPosition;

    public PaperToggle() => Size = (112, 60);

    protected override Node[] Nodes => [groove, light, off, on];

    protected override void OnStart() => knobPosition = IsOn ? 1 : 0;

    protected override void OnUpdate()
    {
        knobPosition = Math.Clamp(knobPosition + Clock.RealDelta / .12f * (IsOn ? 1 : -1), 0, 1);
        PlaceKnob();
    }

    protected override void OnStateChange() => Alpha = Interactable ? 1 : .5f;

    protected override void Arrange()
    {
        groove.Fill();
        groove.Round = light.Round = Height / 2;
        off.Size = on.Size = light.Size = (Height - 12, Height - 12);
        off.Round = on.Round = Height / 2 - 6;
        PlaceKnob();
    }

    void PlaceKnob()
    {
        off.At = on.At = light.At = (Height / 2 + knobPosition * (Width - Height), Height / 2);
        on.Alpha = light.Alpha = knobPosition;
        on.Active = light.Active = knobPosition > 0;
    }
}

/// <summary>A slider whose groove is lit up to its round handle.</summary>
public sealed class PaperSlider : Slider
{
    const float Groove = 20,
        Knob = 52;

    readonly Slot groove = new() { Depth = .8f, Round = Groove / 2 };
    readonly SliderLight light = new();

    public PaperSlider()
    {
        Size = (480, 60);
        Filling = new() { Clips = true, Children = [light] };
        Handle = new ButtonFoot
        {
            Size = (Knob, Knob),
            Round = Knob / 2,
            Paper = ButtonPaper.Lamp,
            Children =
            [
                new ButtonFace
                {
                    At = (Knob / 2, Knob / 2 - 3),
                    Size = (Knob, Knob),
                    Round = Knob / 2,
                    Paper = ButtonPaper.Lamp,
                },
            ],
        };
    }

    protected override Node[] Nodes => [groove, Filling!, Handle!];

    protected override void OnStateChange() => Alpha = Interactable ? 1 : .5f;

    protected override void Arrange()
    {
        groove.Size = light.Size = (Width, Groove);
        groove.At = light.At = (Width / 2, Height / 2);
    }
}

sealed class SliderLight : Cutout
{
    protected override object BitmapKey => true;

    protected override void Paint(SKCanvas canvas)
    {
        using var light = Paints.Vertical(0, Height, LampHigh, Lamp, LampLow);
        canvas.DrawPath(Shapes.Box(SKRect.Inflate(Bounds, -3, -3), Height / 2), light);
    }
}

/// <summary>A text field whose rim is lit while it has focus.</summary>
public class PaperField : TextField
{
    // Opaque, because a light page that shows through turns the hollow grey.
    readonly Slot hollow = new() { Depth = 1 };

    public PaperField()
    {
        Size = (480, 88);
        Label.TextSize = Hint.TextSize = 34;
    }

    protected override Node[] Nodes => [hollow, .. base.Nodes];

    protected override void OnUpdate()
    {
        base.OnUpdate();
        hollow.Rim = IsFocused ? Lamp : null;
    }

    protected override void Arrange()
    {
        base.Arrange();
        hollow.Fill();
    }
}

/// <summary>A dark drop-down with an arrow.</summary>
public class PaperDropDown : DropDown
{
    const float SheetMargin = 12;

    readonly ButtonFoot foot = new() { Paper = ButtonPaper.Night };
    readonly ButtonFace face = new() { Paper = ButtonPaper.Night };
    readonly Picture arrow = new("Icon/plain-arrow") { Colour = Lamp, Anchor = (1, .5f) };

    public PaperDropDown()
    {
        Size = (480, 88);
        Caption.Label.TextSize = 34;
    }

    protected override Node[] Nodes => [foot, face, arrow, .. base.Nodes];

    protected override void OnStateChange()
    {
        foot.Paper = face.Paper = Interactable ? ButtonPaper.Night : ButtonPaper.Off;
        Caption.Label.Colour = face.Paper.Text;
        arrow.Alpha = Interactable ? 1 : .4f;
    }

    protected override void Arrange()
    {
        base.Arrange();
        foot.Fill(top: 4);
        face.Fill(bottom: 6);
        foot.Round = face.Round = 22;
        arrow.Size = (Height * .36f, Height * .36f);
        arrow.At = (-Height / 2, -3);
    }

    protected override OptionRow MakeRow()
    {
        var row = base.MakeRow();
        row.Size -= (2 * SheetMargin, 0);
        row.Content.Label.TextSize = 34;
        row.Add(new ChosenHighlight(row), 0);
        return row;
    }

    protected override Node MakeSheet(Node list)
    {
        var paper = new NightSheet();
        paper.Fill();
        list.Fill(SheetMargin, 20, SheetMargin, 20);
        return new() { Children = [paper, list] };
    }

    /// <summary>Highlights the row of the chosen option.</summary>
    sealed class ChosenHighlight : Node
    {
        readonly OptionRow row;

        public ChosenHighlight(OptionRow row)
        {
            this.row = row;
            Fill(4, 4, 4, 4);
        }

        protected override void Draw(Canvas canvas)
        {
            if (!row.IsChosen)
                return;
            using var light = Paints.Fill(Lamp.Fade(.22f * canvas.Alpha));
            canvas.Live.DrawRoundRect(Bounds, 16, 16, light);
        }
    }
}

/// <summary>
/// A scroll position indicator. Add it to a scroll area; it shows while there is more to see.
/// </summary>
public sealed class ScrollThumb : Node
{
    const float Thickness = 8;

    public ScrollThumb()
    {
        Fill();
        Order = 1;
    }

    public SKColor Colour { get; init; } = TextQuiet;

    protected override void Draw(Canvas canvas)
    {
        if (Parent is not ScrollArea area)
            return;
        var (viewport, content) = (area.ViewportSize, area.ContentSize);
        bool isVertical = area.Axes.HasFlag(Axes.Vertical);
        float room = isVertical ? viewport.Y : viewport.X,
            length = isVertical ? content.Y : content.X;
        if (length <= room)
            return;
        float thumb = MathF.Max(60, room * room / length),
            at = (isVertical ? area.Normalised.Y : area.Normalised.X) * (room - thumb);
        var box = isVertical
            ? SKRect.Create(Width - Thickness - 2, at, Thickness, thumb)
            : SKRect.Create(at, Height - Thickness - 4, thumb, Thickness);
        using var paint = Paints.Fill(Colour.Fade(.8f * canvas.Alpha));
        canvas.Live.DrawRoundRect(box, Thickness / 2, Thickness / 2, paint);
    }
}
