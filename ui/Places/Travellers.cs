using static MorvellanEngine.Icons;

namespace MorvellanUI;

/// <summary>Draws the player's wizard and pet, each with its feet at (middle, ground).</summary>
public static class Travellers
{
    public static void Wizard(SKCanvas canvas, float middle, float ground, float size)
    {
        float x = middle + size * .3f,
            y = ground - size * .7f;
        using (var glow = Radial(x, y, size * .9f, Lamp.Fade(.75f), Lamp.Fade(0)))
            canvas.DrawCircle(x, y, size * .9f, glow);
        Staff(canvas, middle, ground, size);
        RobedFigure(canvas, middle, ground, size);
    }

    public static void Staff(SKCanvas canvas, float middle, float ground, float size) =>
        canvas.Lantern(
            "wizard-staff",
            middle + size * .1f,
            ground - size * .98f,
            size * .62f,
            new(Rgb(0xd9a05a), Rgb(0x7a4416), LampHigh),
            20
        );

    /// <summary>The wizard without his staff, in blue unless another cloth is given.</summary>
    public static void RobedFigure(
        SKCanvas canvas,
        float middle,
        float ground,
        float size,
        Tones? cloth = null
    )
    {
        Shadow(canvas, middle, ground, size * .32f, 4);
        var robe = Hand(
            "M-.12 -.52 Q-.2 -.2 -.32 0 Q0 .08 .32 0 Q.2 -.2 .12 -.52 Z",
            middle,
            ground,
            size
        );
        canvas.Tint(robe.Grown(size * .035f), Ink);
        canvas.Lay(
            robe,
            cloth?.Top ?? Rgb(0x5ab4cc),
            cloth?.Bottom ?? Rgb(0x1c5a78),
            SKColors.White.Fade(.5f),
            edgeWidth: 2,
            strength: 0
        );
        float left = middle - size * .33f,
            top = ground - size,
            head = size * .66f;
        canvas.Lantern(
            "wizard-face",
            left,
            top,
            head,
            cloth ?? new(0x6cc6dc, 0x1f6a88, 0xffd9a8),
            20,
            borderColour: Ink
        );
        canvas.Repaint(
            Icon("wizard-face").Placed(left, top, head),
            Box(left, top + head * .425f, left + head, top + head),
            new(0xfffaf0, 0xdcc8ac, 0xffd9a8)
        );
    }

    public static void Pet(SKCanvas canvas, float middle, float ground, float size)
    {
        Shadow(canvas, middle, ground, size * .5f, 7);
        canvas.Lantern(
            "cat",
            middle - size / 2,
            ground - size * .92f,
            size,
            new(0x5a4a86, 0x2a2350, 0xfff08a),
            18
        );
    }

    static void Shadow(SKCanvas canvas, float middle, float ground, float half, float blur)
    {
        using var shadow = Blur(Ink.Fade(.6f), blur);
        canvas.DrawOval(middle, ground, half, half * .2f, shadow);
    }
}
