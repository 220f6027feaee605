namespace MorvellanUI;

/// <summary>A still paper object, drawn around the node's position within the given area.</summary>
sealed class Prop(Action<SceneryPainter> lay, SKRect area, Painting painting = Painting.AtOnce)
    : Cutout
{
    protected override SKRect Area => area;

    protected override object BitmapKey => lay;

    protected override Painting Painting => painting;

    protected override void Paint(SKCanvas canvas) => lay(new(canvas, ReadingDesk.Colours));
}
