/*
 * Shows a title on a strip of paper with a notched tail at each end. Ribbon measures its label in
 * Arrange and sets its own Size from it, while RibbonPaper fills that size and paints the shape
 * behind the text. The colours are stored in the paper, and Ribbon derives the text's outline from
 * them.
 */
namespace MorvellanUI;

/// <summary>The title banner of a page or a place. Its width follows its text.</summary>
public sealed class Ribbon : TextMark
{
    readonly RibbonPaper paper = new();

    public Ribbon()
        : base(
            new()
            {
                Face = Fonts.Title,
                TextSize = 56,
                Outline = 4,
                Align = Vec2.Half,
                Wraps = false,
                MinSize = 28,
            }
        )
    {
        paper.Fill();
        Label.Fill();
        // Goes through the setter, which also gives the label its outline colour.
        Colour = (CoralHigh, CoralLow);
    }

    public float TextSize
    {
        get => Label.TextSize;
        set => Label.TextSize = value;
    }
    public float MaxWidth { get; set; } = 780;

    /// <summary>The colours at the top and the bottom of the ribbon.</summary>
    public (SKColor High, SKColor Low) Colour
    {
        get => (paper.High, paper.Low);
        set
        {
            (paper.High, paper.Low) = value;
            Label.OutlineColour = Mix(value.Low, Ink, .6f);
        }
    }

    protected override Node[] Nodes => [paper, Label];

    protected override void Arrange()
    {
        float side = TextSize * 1.3f;
        // At text size 56, side is 72.8, so a text 300 wide gives a ribbon of 445.6 by 98.
        // MaxWidth caps this, and the label then has to fit between the insets of side / 2.
        Size = (MathF.Min(MaxWidth, Label.Preferred.X + 2 * side), TextSize * 1.75f);
        Label.Fill(side / 2, 0, side / 2, 0);
    }
}

/// <summary>
/// The ribbon's shape. The bounds cover the front strip; the two tails extend beyond them.
/// </summary>
[Paper]
[Allows(LayoutFault.Hanging, "Its tails hang lower")]
sealed class RibbonPaper : Cutout
{
    const float Tail = 92,
        Notch = 26;

    public SKColor High
    {
        get;
        set => Change(ref field, value);
    } = CoralHigh;
    public SKColor Low
    {
        get;
        set => Change(ref field, value);
    } = CoralLow;

    /// <summary>
    /// The tails reach Tail - Notch = 66 beyond each end, so this margin leaves space for them and
    /// their shadows.
    /// </summary>
    protected override float Margin => Tail;

    protected override object BitmapKey => (High, Low);

    protected override void Paint(SKCanvas canvas)
    {
        // The tails come first so that the strip covers their roots. The second is the first
        // mirrored about the middle, and Restore ends the mirroring before the strip is drawn.
        PaintTail(canvas);
        canvas.Save();
        canvas.Scale(-1, 1, Width / 2, 0);
        PaintTail(canvas);
        canvas.Restore();
        canvas.Lay(Box(Bounds, 6), High, Low, SKColors.White.Fade(.65f), 3, 7, 9, .5f);
        using var seam = Line(SKColors.White.Fade(.35f), 2);
        canvas.DrawLine(14, 11, Width - 14, 11, seam);
        canvas.DrawLine(14, Height - 10, Width - 14, Height - 10, seam);
    }

    void PaintTail(SKCanvas canvas)
    {
        // For a height of 98, the tail runs from 23.5 down to 121.5, which is 23.5 below the
        // strip, and from x = 26 out to -66, with the notch cut in to -40.
        float top = Height * .24f,
            bottom = Height + top,
            root = Notch,
            end = root - Tail;
        var tail = Poly(
            (root, top),
            (end, top),
            (end + Notch, (top + bottom) / 2),
            (end, bottom),
            (root, bottom)
        );
        canvas.Shadow(tail, 5, 8, .45f);
        using var paper = Vertical(top, bottom, Mix(Low, Ink, .12f), Mix(Low, Ink, .32f));
        canvas.DrawPath(tail, paper);
        // The dark triangle below the strip's edge looks like the fold where the paper turns back
        // into the tail.
        canvas.Tint(Poly((root, Height), (0, Height), (root, bottom)), Mix(Low, Ink, .62f));
    }
}
