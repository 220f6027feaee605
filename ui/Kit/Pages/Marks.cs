namespace MorvellanUI;

/// <summary>
/// The dot on the upper right corner of its parent. It is inactive until something waits there.
/// </summary>
public sealed class RedDot : Dot
{
    public RedDot() => (Size, Anchor, At, Active, Order) = ((30, 30), (1, 0), (-10, 10), false, 1);
}

/// <summary>The green tick on what has been taken.</summary>
public sealed class TakenTick : Cutout
{
    public TakenTick() => Size = (48, 48);

    protected override float Margin => 12;

    protected override object BitmapKey => true;

    protected override void Paint(SKCanvas canvas)
    {
        canvas.Scale(Width / 48);
        canvas.Lay(Disc(24, 24, 24), Gain, GainLow, Cream, 2, 2, 3);
        canvas.Sticker("check-mark", 9, 9, 30, Cream);
    }
}

/// <summary>The star that marks a favourite.</summary>
[Allows(LayoutFault.OverEdge, "It is pinned to a corner")]
[Allows(LayoutFault.Overlap, "It can be clicked a little beside the star")]
public sealed class FavouriteStar : Toggle
{
    readonly Drawing<bool> star = new(Paint, false, 6) { Anchor = Vec2.Half, Size = (48, 48) };

    public FavouriteStar() => Size = (72, 72);

    protected override Node[] Nodes => [star];

    protected override void OnStateChange() => star.Value = IsOn;

    static void Paint(SKCanvas canvas, SKRect box, bool isOn)
    {
        var star = Star(24, 25, 23, 5, .52f);
        canvas.Rim(star, isOn ? LampEdge : TextQuiet, 6);
        canvas.Lay(
            star,
            isOn ? LampHigh : Page,
            isOn ? Gold : PageLow,
            SKColors.White,
            2,
            strength: 0
        );
    }
}

/// <summary>A short word or number on a star of paper.</summary>
public sealed class Seal : TextMark
{
    readonly Drawing<SKColor?> paper = new Drawing<SKColor?>(Paint, null, 16).Filling();

    public Seal(float side)
        : base(Labels.Title(Vec2.Zero, side, 28, Cream)) => Size = (side, side);

    /// <summary>The colour of the paper, or null for gold.</summary>
    public SKColor? Colour
    {
        get => paper.Value;
        set => paper.Value = value;
    }

    /// <summary>An optional small word below the text.</summary>
    public Label Note { get; } = Labels.Words(Vec2.Zero, 120, 28, Cream);

    protected override Node[] Nodes => [paper, Label, Note];

    protected override void Arrange()
    {
        Label.Colour = Note.Colour = Colour == null ? Rgb(0x5a2c04) : Cream;
        Label.TextSize = MathF.Max(Fonts.MinSize, Width * (Text.Length > 2 ? .28f : .44f));
        (Label.At, Label.Size) = (Size / 2 + (0, Note.Text == "" ? 0 : -14), (Width + 8, Height));
        (Note.At, Note.Size) = (Size / 2 + (0, 22), (Width, 42));
    }

    static void Paint(SKCanvas canvas, SKRect box, SKColor? colour)
    {
        var (high, low) = colour is { } own
            ? (Mix(own, SKColors.White, .22f), own)
            : (Rgb(0xfff0b4), Gold);
        canvas.Lay(
            Regular(box.MidX, box.MidY, box.Width / 2, 12, .2f, .87f),
            high,
            low,
            Cream,
            2,
            3,
            4,
            .5f
        );
    }
}

/// <summary>A word stamped in red ink, such as "Bought".</summary>
public sealed class Stamp : TextMark
{
    public Stamp()
        : base(Labels.Title((110, 32), 204, 40, RedInk)) => (Size, Turn) = ((220, 64), -5);

    protected override Node[] Nodes =>
        [
            new Drawing(static (canvas, box) => canvas.Rim(Box(box, 12), RedInk, 5), 4).Filling(),
            Label,
        ];
}

/// <summary>A coloured tag that is as wide as its text.</summary>
public sealed class TextTag(SKColor colour) : TextMark(Labels.Words(Vec2.Zero, 100, 30, Cream))
{
    readonly Drawing<SKColor> paper = new Drawing<SKColor>(Paint, colour, 12).Filling();

    public SKColor Colour
    {
        get => paper.Value;
        set => paper.Value = value;
    }

    protected override Node[] Nodes => [paper, Label];

    protected override void Arrange()
    {
        Size = (MathF.Ceiling(Label.Preferred.X) + 26, 12 + 36 * Label.MaxLines);
        (Label.At, Label.Size) = (Size / 2, Size);
    }

    static void Paint(SKCanvas canvas, SKRect box, SKColor colour) =>
        canvas.Lay(
            Box(box, 10),
            Mix(colour, SKColors.White, .2f),
            colour,
            Cream.Fade(.6f),
            2,
            2,
            3
        );
}

/// <summary>The level of the gateway that opens something.</summary>
[Allows(LayoutFault.OffCentre, "The gateway stands before the level")]
public sealed class GatewayBadge : TextMark
{
    readonly Drawing<SKColor> paper = new Drawing<SKColor>(Paint, Rgb(0x14505e), 16).Filling();

    public GatewayBadge()
        : base(Labels.Title((72, 22), 64, 30, Cream)) => Size = (108, 44);

    /// <summary>The badge is hidden without a level.</summary>
    public int? Level
    {
        set => (Active, Text) = (value != null, $"{value}");
    }

    public SKColor Colour
    {
        set => paper.Value = value;
    }

    protected override Node[] Nodes => [paper, Label];

    static void Paint(SKCanvas canvas, SKRect box, SKColor colour)
    {
        canvas.Lay(Box(box, 22), Mix(colour, Rgb(0x4acfca), .5f), colour, Cream.Fade(.6f), 2, 3, 4);
        canvas.Sticker("magic-portal", 10, 5, 34, Rgb(0xc4ffe8));
    }
}

/// <summary>A line of text on a dark plate, to stand over a picture.</summary>
public sealed class TextPlate : TextMark
{
    public TextPlate(float width)
        : base(Labels.Title((width / 2, 32), width - 32, 34, Cream)) => Size = (width, 64);

    protected override Node[] Nodes => [new NightSheet { Bite = 12 }.Filling(), Label];
}

/// <summary>An hourglass and a quiet line of text, centred together, for a light page.</summary>
public sealed class TimerLine() : TextMark(Labels.Words((20, 0), 860, 28, TextQuiet))
{
    readonly Picture hourglass = new("Icon/hourglass") { Size = (30, 30), Colour = TextQuiet };

    protected override Node[] Nodes => [hourglass, Label];

    protected override void Arrange() => hourglass.At = (-Label.Preferred.X / 2 - 4, 0);
}

/// <summary>A picture on a lit teal disc, for the left end of a row.</summary>
public sealed class Medallion : Node
{
    public Medallion(float side = 88) =>
        (Size, Picture.Size) = ((side, side), Vec2.One * side * .82f);

    public Picture Picture { get; } = new() { Anchor = Vec2.Half };

    protected override Node[] Nodes => [new Drawing(Paint, 0).Filling(), Picture];

    static void Paint(SKCanvas canvas, SKRect box)
    {
        using var light = Radial(box.MidX, box.MidY, box.Width / 2, Rgb(0x5aa8b0), Dusk);
        canvas.DrawOval(box, light);
    }
}

/// <summary>A ring of small stars around something precious.</summary>
[Allows(LayoutFault.Overlap, "They are only light")]
[Allows(LayoutFault.Lopsided, "They are scattered")]
public sealed class Sparks : Cutout
{
    public Sparks(float reach) => Size = (2 * reach, 1.4f * reach);

    protected override float Margin => 24;

    protected override object BitmapKey => true;

    protected override void Paint(SKCanvas canvas)
    {
        for (int i = 0; i < 9; i++)
        {
            float scatter = i * 7 % 5 / 4f,
                distance = .75f + scatter / 4;
            var (sin, cos) = MathF.SinCos(i * .7f + i % 3 * .15f);
            var (x, y) = Size / 2 * (Vec2.One + new Vec2(cos, sin) * distance);
            canvas.Tint(Star(x, y, 11 - 4 * scatter + Width / 80, 4, .3f), Rgb(0xfffbe8));
        }
    }
}
