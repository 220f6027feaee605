namespace MorvellanUI;

/// <summary>
/// A background picture that spans the screen from <c>top</c> to <c>bottom</c>. Drawing takes a few
/// hundred milliseconds, so render each layer into a bitmap once.
/// </summary>
public sealed class Scenery(
    SceneryPalette colours,
    Action<SceneryPainter> lay,
    float top = 0,
    float bottom = Scenery.Height,
    Action<SceneryPainter, SKRect>? surround = null
)
{
    public const float Width = 1080,
        Height = 1920;

    List<SceneryLayer>? layers;

    public SceneryPalette Colours => colours;

    /// <summary>The part of the screen that the picture fills.</summary>
    public SKRect Frame { get; } = new(0, top, Width, bottom);

    /// <summary>Draws the whole picture with every motion at rest.</summary>
    public void Draw(SKCanvas canvas)
    {
        canvas.Save();
        canvas.ClipRect(Frame);
        lay(new(canvas, colours, top, bottom));
        canvas.Restore();
    }

    /// <summary>
    /// Draws the margins beside the screen in a wide window. <paramref name="window"/> is in screen
    /// coordinates.
    /// </summary>
    public void DrawSurround(SKCanvas canvas, SKRect window) =>
        (surround ?? WindowSurround.Lay)(new(canvas, colours, window.Top, window.Bottom), window);

    /// <summary>
    /// The still and moving layers, from back to front. They are cut once, so that every view of
    /// the scenery shares their bitmaps.
    /// </summary>
    public IReadOnlyList<SceneryLayer> Layers() => layers ??= CutLayers();

    List<SceneryLayer> CutLayers()
    {
        var cutter = new LayerCutter(Frame);
        lay(new(cutter.Still, colours, top, bottom, cutter));
        return cutter.Finish();
    }
}

/// <summary>
/// One layer of a scenery, which is still if it has no motion. Layers of light use an additive <see
/// cref="Blend"/>.
/// </summary>
public sealed class SceneryLayer(
    SKPicture picture,
    LayerMotion? motion = null,
    SKBlendMode blend = SKBlendMode.SrcOver
)
{
    public SKRectI Bounds { get; } = SKRectI.Ceiling(picture.CullRect, true);

    public LayerMotion? Motion => motion;

    public SKBlendMode Blend => blend;

    public void Draw(SKCanvas canvas) => canvas.DrawPicture(picture);
}
