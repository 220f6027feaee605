/*
 * Draws the orbs of the elements, as an element of the interface and as a canvas extension that
 * other drawings can call. Orb holds the state, and its Paint passes that state on to
 * OrbPaint.Orb. There the layers go from back to front: glow, gold ring or shadow, border, then
 * either Fill or a hollow outline. Outline and Mark choose shape and icon by element in units of
 * the radius, so the picture scales with the orb.
 */
namespace MorvellanUI;

/// <summary>An element orb. Its colour, shape and icon each identify the element.</summary>
public class Orb : Cutout
{
    public Orb() => Size = (48, 48);

    public EElement Element
    {
        get;
        set => Change(ref field, value);
    }
    public bool IsReinforced
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>False draws the orb hollow, for a part of a cost that cannot be paid.</summary>
    public bool IsPaid
    {
        get;
        set => Change(ref field, value);
    } = true;

    /// <summary>The strength of the glow, from 0 to 1.</summary>
    public float Glow
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>
    /// The glow reaches 2.1 radii from the centre, .55 of the width beyond the edge. At width 48
    /// that is 26.4, inside the margin of 28.8.
    /// </summary>
    protected override float Margin => Width * .6f;

    /// <summary>
    /// Holds the properties that Paint reads. A new one that alters the picture must join them, or
    /// orbs that look different would have equal keys.
    /// </summary>
    protected override object BitmapKey => (Element, IsReinforced, IsPaid, Glow);

    protected override void Paint(SKCanvas canvas) =>
        canvas.Orb(Element, Width / 2, Height / 2, Width / 2, IsReinforced, IsPaid, Glow);
}

public static class OrbPaint
{
    /// <summary>Ether looks like the orb that it puts into the bag.</summary>
    public static readonly Texture Ether = new(
        "Choice/Ether",
        (canvas, size) =>
            canvas.Orb(EElement.Rainbow, size.X / 2, size.Y / 2, size.X * .38f, isReinforced: true)
    );

    /// <summary>
    /// The first and last colours are equal, so the sweep closes without a seam.
    /// </summary>
    static readonly SKColor[] rainbow =
    [
        Rgb(0xff6a52),
        Rgb(0xffb93a),
        Rgb(0xffe24a),
        Rgb(0x63d68a),
        Rgb(0x45b4f5),
        Rgb(0xa46af2),
        Rgb(0xff6ab0),
        Rgb(0xff6a52),
    ];

    public static void Orb(
        this SKCanvas canvas,
        EElement element,
        float x,
        float y,
        float radius,
        bool isReinforced = false,
        bool isPaid = true,
        float glow = 0
    )
    {
        var (main, deep, _) = element.Tones;
        if (glow > 0 && isPaid && element != EElement.Grey)
        {
            using var light = Radial(x, y, radius * 2.1f, main.Fade(.55f * glow), main.Fade(0));
            canvas.DrawCircle(x, y, radius * 2.1f, light);
        }
        var orb = Outline(element, x, y, radius);
        var border = orb.Grown(radius * .17f);
        // The border covers the middle of the larger ring, leaving a gold band outside it. A plain
        // orb casts its shadow from the border, and only above radius 16: one 34 wide has it, one
        // 30 wide does not.
        if (isReinforced)
        {
            var ring = orb.Grown(radius * .34f);
            canvas.Shadow(ring, radius * .1f, radius * .14f, .5f);
            float reach = radius * 1.3f;
            using var gold = Vertical(y - reach, y + reach, Rgb(0xfff0b4), Gold, Rgb(0xa8650a));
            canvas.DrawPath(ring, gold);
        }
        else if (radius > 16)
            canvas.Shadow(border, radius * .12f, radius * .16f, .45f);
        canvas.Tint(border, Mix(deep, Ink, .45f));
        if (isPaid)
            Fill(canvas, element, orb, x, y, radius);
        else
        {
            canvas.Tint(orb, Mix(deep, Ink, .25f));
            // The smaller outline keeps the line within the dark shape. Its width stops shrinking
            // at 1.6, so radius 15 gets 1.6, not 1.5.
            using var line = Line(main.Fade(.75f), MathF.Max(1.6f, radius * .1f));
            canvas.DrawPath(Outline(element, x, y, radius * .86f), line);
        }
    }

    static void Fill(SKCanvas canvas, EElement element, SKPath orb, float x, float y, float radius)
    {
        var (main, deep, light) = element.Tones;
        using var paper = element switch
        {
            EElement.Rainbow => Sweep(x, y, rainbow),
            EElement.Grey => Vertical(y - radius, y + radius, Rgb(0xa3aeb4), Rgb(0x5b6870)),
            _ => Radial(
                x,
                y - radius * .12f,
                radius * 1.25f,
                Mix(light, SKColors.White, .25f),
                main,
                Mix(main, deep, .6f)
            ),
        };
        canvas.DrawPath(orb, paper);
        if (element == EElement.Rainbow)
        {
            // Whitens the centre, where the colours of the sweep meet, and fades out towards the
            // rim.
            var white = SKColors.White;
            using var shine = Radial(x, y, radius * .9f, white.Fade(.75f), white.Fade(0));
            canvas.DrawPath(orb, shine);
        }
        // Orbs less than 26 wide go without an icon and rely on colour and shape.
        if (radius >= 13)
        {
            var (mark, size, down) = Mark(element);
            // Half the side is taken off to centre the icon. For red at radius 24 the side is
            // 26.88 and the icon sits 3.36 lower.
            float side = radius * size;
            canvas.Sticker(
                mark,
                x - side / 2,
                y - side / 2 + radius * down,
                side,
                element == EElement.Grey ? Rgb(0x333e45) : Mix(deep, Ink, .12f).Fade(.92f)
            );
        }
        canvas.LitEdge(
            orb,
            SKColors.White.Fade(element == EElement.Grey ? .25f : .6f),
            MathF.Max(1.2f, radius * .085f)
        );
    }

    /// <summary>
    /// Shapes may reach past the nominal radius: at 24, red is built with 29.76 and blue with
    /// 23.04. Grey falls to the rounded box.
    /// </summary>
    static SKPath Outline(EElement element, float x, float y, float radius) =>
        element switch
        {
            EElement.Red => Regular(x, y + radius * .14f, radius * 1.24f, 3, .3f),
            EElement.Blue => Disc(x, y, radius * .96f),
            EElement.Yellow => Regular(x, y + radius * .04f, radius * 1.18f, 5, .34f, .66f),
            EElement.Purple => Regular(x, y, radius * 1.14f, 4, .22f),
            EElement.Rainbow => Regular(x, y, radius * 1.06f, 6, .18f),
            _ => Box(SKRect.Inflate(new(x, y, x, y), radius * .84f, radius * .84f), radius * .26f),
        };

    /// <summary>An element's icon, with its size and downward offset in orb radii.</summary>
    static (string Icon, float Size, float Down) Mark(EElement element) =>
        element switch
        {
            EElement.Red => ("fire", 1.12f, .14f),
            EElement.Blue => ("drop", 1.22f, 0),
            EElement.Yellow => ("sun", 1.12f, .03f),
            EElement.Purple => ("moon", 1, 0),
            EElement.Rainbow => ("polar-star", 1.1f, 0),
            _ => ("cross-mark", 1.1f, 0),
        };
}
