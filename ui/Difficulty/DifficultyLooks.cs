/*
 * Holds the icon, tones and landscape colours of each difficulty and draws with them. The
 * difficulty is the index into looks and into places, which is derived from it. Place returns
 * background nodes for a whole screen, Window draws a small framed view straight onto a canvas,
 * and both use the same Landscape routine, except that Place shows other sceneries for Gateway.
 */
using static MorvellanUI.SceneryProps;

namespace MorvellanUI;

/// <summary>
/// The picture of each difficulty: a light that grows smaller under a darker sky.
/// </summary>
static class DifficultyLooks
{
    public const int Gateway = PlayRecord.Gateway;

    /// <summary>
    /// The position in this table is the difficulty, from 0 to 6, so the order of the rows matters.
    /// An index outside it throws.
    /// </summary>
    static readonly (string Icon, Tones Tones, SceneryPalette Colours)[] looks =
    [
        Look("sun", new(0xffe070, 0xf09a1c, 0xfffbe0), [0xfffbe0, 0xbfe8e0, 0x6cb8d4], 0x4f9a78),
        Look(
            "sun-cloud",
            new(0xffa050, 0xd0482c, 0xfff0b0),
            [0xffe6b0, 0xff9f6a, 0xb5688a],
            0x6a5088
        ),
        Look(
            "old-lantern",
            new(0x5a8a9a, 0x24485c, 0xffd070),
            [0xffeeb4, 0xd0b070, 0x24626e],
            0x2b7480
        ),
        Look(
            "candle-light",
            new(0xfff0d0, 0xd8a068, 0xffc050),
            [0xfff0b0, 0xe8804a, 0x6a2838],
            0x8c3c3c
        ),
        Look(
            "match-head",
            new(0xff8a5a, 0xb0402c, 0xffe9a0),
            [0xf0d8ff, 0x9a78d0, 0x302a68],
            0x4a4a98
        ),
        Look("moon", new(0xf4f8ff, 0x9ab4d8, 0xffffff), [0x8ab0d8, 0x2f4f8c, 0x10183c], 0x24406c),
        Look(
            "star-gate",
            new(0x3fa8a0, 0x14505c, 0xe4fff2),
            [0xe4fff2, 0x7fe0c4, 0x2f8f94],
            0x1f7a80
        ),
    ];

    /// <summary>
    /// Static fields are initialised in the order they are written, so this one has to stay below
    /// looks, which it reads.
    /// </summary>
    static readonly Scenery[] places =
    [
        .. looks.Select(look => new Scenery(
            look.Colours,
            painter => Landscape(painter, new(0, 0, Scenery.Width, 860)),
            bottom: 860
        )),
    ];

    /// <summary>The background of the upper part of the screen, on a dark ground.</summary>
    public static Node[] Place(int difficulty) =>
        difficulty == Gateway
            ?
            [
                new NightGround(),
                new SceneryView(GreenDoor.Sceneries.Behind)
                {
                    At = (0, -170),
                    Painting = Painting.InBackground,
                },
                new SceneryView(GreenDoor.Sceneries.Before)
                {
                    At = (0, -170),
                    Painting = Painting.InBackground,
                },
            ]
            :
            [
                new NightGround(),
                new SceneryView(places[difficulty]) { Painting = Painting.InBackground },
            ];

    public static string IconOf(int difficulty) => looks[difficulty].Icon;

    public static void Emblem(SKCanvas canvas, int difficulty, float x, float y, float size) =>
        canvas.Lantern(
            looks[difficulty].Icon,
            x - size / 2,
            y - size / 2,
            size,
            looks[difficulty].Tones
        );

    /// <summary>Draws the difficulty's landscape and emblem into a window.</summary>
    public static void Window(SKCanvas canvas, int difficulty, SKRect box, float round)
    {
        // The clip and the scaling apply to the landscape alone. Restore ends both before the
        // emblem is drawn in the coordinates of the box.
        canvas.Save();
        canvas.ClipPath(Arch(box, round, 12), antialias: true);
        float scale = box.Width / Scenery.Width;
        canvas.Translate(box.Left, box.Top);
        canvas.Scale(scale);
        // The frame is measured in scenery units. A box half as wide as the scenery and 300 high
        // has a scale of .5, so its frame is 600 high and fills the box once scaled.
        var frame = new SKRect(0, 0, Scenery.Width, box.Height / scale);
        Landscape(new(canvas, looks[difficulty].Colours, 0, frame.Bottom), frame);
        canvas.Restore();
        // The emblem's size and its upward shift follow the height of the box: at 200 high it is
        // 128 wide and sits 8 above the middle.
        Emblem(canvas, difficulty, box.MidX, box.MidY - box.Height * .04f, box.Height * .64f);
    }

    static void Landscape(SceneryPainter painter, SKRect frame)
    {
        // Heights are fractions of the frame's bottom, so the scene adapts to tall and low
        // windows, while x positions stay fixed. With a bottom of 860 the sky's light is centred
        // at 387.
        float bottom = frame.Bottom;
        painter.Sky(540, bottom * .45f, 720);
        painter.Tint(Rays(540, bottom * .45f, 900, 14, 6), painter.Colours.Light.Fade(.16f));
        // The condition holds left of 300 and right of 780, away from the middle where the emblem
        // stands.
        painter.Stars(40, 3, bottom * .6f, (x, _) => MathF.Abs(x - 540) > 240);
        painter.Lay(Ground(bottom * .76f, 40, bottom + 20, 3), 1);
        var near = Ground(bottom * .88f, 24, bottom + 20, 9);
        // The pines join the near ground before it is laid, so they form one shape with it. With a
        // bottom of 860, a pine of size 290 gets y = 774 - 269.7 = 504.3.
        foreach (var (x, size) in Pairs("-70 290  90 200  800 210  890 300"))
            near = near.Add(Pine(x, bottom * .9f - size * .93f, size));
        painter.Lay(near, 3);
    }

    /// <summary>
    /// The sky needs at least two colours: the first also serves as the light, and the second as
    /// the first of the three ground colours.
    /// </summary>
    static (string, Tones, SceneryPalette) Look(string icon, Tones tones, uint[] sky, uint paper) =>
        (icon, tones, new(sky, [sky[1], paper, 0x0e2737], sky[0]));

    sealed class NightGround : Node
    {
        readonly SKPaint paint = new();

        protected override void Draw(Canvas canvas)
        {
            paint.Color = Night.Fade(canvas.Alpha);
            // Starts at 800, so it overlaps by 60 the landscapes that end at 860 and leaves no gap
            // below them.
            canvas.Live.DrawRect(0, 800, Scenery.Width, Scenery.Height - 800, paint);
        }
    }
}
