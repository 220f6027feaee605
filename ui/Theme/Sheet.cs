namespace MorvellanUI;

/// <summary>A light page for text, with the edges of further pages showing below it.</summary>
public class Sheet : WideCutout
{
    /// <summary>The radius of the notches in the corners.</summary>
    public float Bite
    {
        get;
        set => Change(ref field, value);
    } = 34;

    /// <summary>The number of pages below the top one.</summary>
    public int Pages
    {
        get;
        set => Change(ref field, value);
    } = 3;

    /// <summary>The colours of the top page, above and at its lower edge.</summary>
    public (SKColor Top, SKColor Low) Paper
    {
        get;
        set => Change(ref field, value);
    } = (Page, PageLow);

    protected override float Margin => 48 + 9 * Pages;

    protected override object BitmapKey => (Bite, Pages, Paper);

    protected override float EndWidth => Bite + 7 * Pages + 36;

    protected override void Paint(SKCanvas canvas, SKRect box)
    {
        StretchUnderside(canvas, box);
        var page = Bitten(box, Bite);
        using var paper = Vertical(0, Height, Paper.Top, Paper.Top, Paper.Low);
        canvas.DrawPath(page, paper);
        canvas.Save();
        canvas.ClipRect(box with { Bottom = Bite + 8 });
        canvas.LitEdge(page, SKColors.White, 2.5f);
        canvas.Restore();
        using var frame = Line(PageEdge.Fade(.65f), 2.5f);
        canvas.DrawPath(Bitten(SKRect.Inflate(box, -13, -13), Bite * .8f), frame);
    }

    /// <summary>
    /// Blurring a tall sheet is slow, so the shadows and lower pages of a small one are stretched
    /// around it.
    /// </summary>
    void StretchUnderside(SKCanvas canvas, SKRect box)
    {
        float scale = Screen.PixelScale;
        var small = box with { Bottom = MathF.Min(2 * (Bite + Margin), Height) };
        var image = Bitmaps
            .Get(
                (typeof(Sheet), Bite, Pages),
                SKRect.Inflate(small, Margin, Margin),
                target => PaintUnderside(target, small)
            )
            .Image;
        canvas.Save();
        canvas.ClipRect(SKRect.Inflate(box, -Bite, -Bite), SKClipOperation.Difference);
        canvas.Scale(1 / scale);
        var middle = SKRectI.Create(image.Width / 2, image.Height / 2, 1, 1);
        canvas.DrawImageNinePatch(
            image,
            middle,
            SKMatrix.CreateScale(scale, scale).MapRect(Area),
            SKFilterMode.Nearest,
            null
        );
        canvas.Restore();
    }

    void PaintUnderside(SKCanvas canvas, SKRect box)
    {
        for (int i = Pages; i > 0; i--)
        {
            var below = Bitten(new(7 * i, 4 * i, box.Right - 7 * i, box.Bottom + 9 * i), Bite);
            canvas.Shadow(below, 6, 12, i == Pages ? .55f : .25f);
            canvas.Tint(below, Mix(PageLow, PageEdge, .28f + .22f * i));
        }
        canvas.Shadow(Bitten(box, Bite), 5, 8, .35f);
    }
}

/// <summary>A dark sheet for bars, lists over pictures and notes.</summary>
public class NightSheet : WideCutout
{
    public float Bite
    {
        get;
        set => Change(ref field, value);
    } = 20;

    protected override float Margin => 44;

    protected override object BitmapKey => Bite;

    protected override float EndWidth => Bite + 36;

    protected override void Paint(SKCanvas canvas, SKRect box) =>
        canvas.Lay(Bitten(box, Bite), Dusk, Night, Haze.Fade(.55f), 2, 6, 12, .5f);
}

/// <summary>A recessed area that holds a number, an item or a text.</summary>
public class Slot : WideCutout
{
    public float Round
    {
        get;
        set => Change(ref field, value);
    } = 18;

    /// <summary>The darkness, from 0 to 1.</summary>
    public float Depth
    {
        get;
        set => Change(ref field, value);
    } = .62f;

    /// <summary>The colour of an optional rim and of the glow on the left side.</summary>
    public SKColor? Rim
    {
        get;
        set => Change(ref field, value);
    }

    protected override object BitmapKey => (Round, Depth, Rim);

    protected override float EndWidth => Rim == null ? Round + 2 : 192;

    protected override void Paint(SKCanvas canvas, SKRect box)
    {
        canvas.Hollow(box, Round, Depth);
        if (Rim is not { } colour)
            return;
        using var rim = Line(colour.Fade(.55f), 2.5f);
        canvas.DrawPath(Box(SKRect.Inflate(box, -2, -2), Round - 2), rim);
        canvas.ClipPath(Box(box, Round), antialias: true);
        using var glow = Radial(60, Height / 2, 130, colour.Fade(.28f), colour.Fade(0));
        canvas.DrawRect(box, glow);
    }
}
