/*
 * Paints light as 18 rays with a round core over them, both fading from Colour at the centre to
 * transparent at their rims.
 */
namespace MorvellanUI;

/// <summary>Rays of light behind a reward.</summary>
[Allows(LayoutFault.Overlap, "It is only light")]
[Allows(LayoutFault.Outside, "They shine as far as the window goes")]
public sealed class LightRays : Cutout
{
    public SKColor Colour
    {
        get;
        set => Change(ref field, value);
    } = Colours.Lamp.Fade(.42f);

    protected override object BitmapKey => Colour;

    protected override Painting Painting => Painting.InBackground;

    protected override void Paint(SKCanvas canvas)
    {
        // Half the width serves as the centre on both axes, so the light sits in the middle only
        // when Width and Height are equal.
        float radius = Width / 2;
        using var light = Paints.Radial(radius, radius, radius, Colour, Colour.Fade(0));
        canvas.DrawPath(Shapes.Rays(radius, radius, radius, 18, .17f), light);
        using var core = Paints.Radial(radius, radius, radius * .8f, Colour, Colour.Fade(0));
        canvas.DrawCircle(radius, radius, radius * .8f, core);
    }
}
