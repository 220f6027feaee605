namespace MorvellanUI;

/// <summary>
/// A picture of a place, `top` to `bottom` on the screen. Drawing it takes a few hundred
/// milliseconds: let each layer be drawn once, into a bitmap of its bounds.
/// </summary>
public sealed class Scenery(
    Palette colours,
    Action<Pile> lay,
    float top = 0,
    float bottom = Scenery.Height,
    Action<Pile, SKRect>? surround = null
)
{
    public const float Width = 1080,
        Height = 1920;

    public Palette Colours => colours;

    /// <summary>the part of the screen that the picture fills</summary>
    public SKRect Frame { get; } = new(0, top, Width, bottom);

    /// <summary>the whole picture at rest</summary>
    public void Draw(SKCanvas canvas)
    {
        canvas.Save();
        canvas.ClipRect(Frame);
        lay(new(canvas, colours, top, bottom));
        canvas.Restore();
    }

    /// <summary>
    /// Fills a window in which the screen leaves room at its sides: `window` in units of the
    /// screen, whose upper left is at (0, 0).
    /// </summary>
    public void DrawSurround(SKCanvas canvas, SKRect window) =>
        (surround ?? Surround.Lay)(new(canvas, colours, window.Top, window.Bottom), window);

    /// <summary>the picture from back to front, what moves apart from what stands still</summary>
    public List<Layer> Layers()
    {
        var layers = new LayerCutter(Frame);
        lay(new(layers.Still, colours, top, bottom, layers));
        return layers.Finish();
    }
}

/// <summary>
/// A part of a picture with its place on the screen. Without a motion it stands still. `Blend` is
/// for laying it over what is below: light that falls on things adds to them.
/// </summary>
public sealed class Layer(
    SKPicture picture,
    Motion? motion = null,
    SKBlendMode blend = SKBlendMode.SrcOver
)
{
    public SKRectI Bounds { get; } = SKRectI.Ceiling(picture.CullRect, true);

    public Motion? Motion => motion;

    public SKBlendMode Blend => blend;

    public void Draw(SKCanvas canvas) => canvas.DrawPicture(picture);
}
