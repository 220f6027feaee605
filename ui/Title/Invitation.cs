/*
 * Lays a text over a blurred glow with a diamond beyond each end, and takes the size of both from
 * the text, so the glow follows the length of a translation.
 */
namespace MorvellanUI;

/// <summary>The pulsing "tap to start" prompt.</summary>
sealed class Invitation : Node
{
    readonly Light light = new();
    readonly Label text = new()
    {
        Face = Fonts.Title,
        TextSize = 56,
        Colour = LampHigh,
        Outline = 5,
        Wraps = false,
        Fit = Fit.Both,
        Term = "ViewMain/#ViewMain_TapToStart",
    };

    protected override Node[] Nodes => [light, text];

    /// <summary>
    /// When Breath.Now is 0 the glow is gone, but the text keeps half its opacity.
    /// </summary>
    protected override void OnUpdate() =>
        (light.Alpha, text.Alpha) = (Breath.Now, .5f + Breath.Now / 2);

    protected override void Arrange()
    {
        Size = light.Size = text.Size;
        light.At = text.At = Size * .5f;
    }

    sealed class Light : Cutout
    {
        protected override float Margin => 110;

        protected override object BitmapKey => true;

        protected override void Paint(SKCanvas canvas)
        {
            float middle = Height / 2;
            using (var glow = Paints.Blur(Lamp.Fade(.5f), 26))
                canvas.DrawOval(Width / 2, middle, Width / 2 + 20, 30, glow);
            // The diamonds are centred 40 outside the bounds, so Margin must leave room for them
            // as well as for the blurred oval.
            canvas.Tint(Diamond(-40).Add(Diamond(Width + 40)), Lamp);
        }

        SKPath Diamond(float x) => Shapes.Regular(x, Height / 2, 12, 4, .08f);
    }
}
