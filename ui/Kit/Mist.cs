/*
 * Paints a bank of mist from three cloud sheets, each lower and darker than the one before.
 * Mist.Arrange sizes the sheets, and Mist.OnUpdate sways them sideways. MistSheet builds its
 * outline from its seed, then paints the shadow, the clouds, their lit tops and the eyes, in that
 * order.
 */
namespace MorvellanUI;

/// <summary>
/// The black mist: three drifting layers of cloud with eyes. The node's top edge is at the first
/// layer.
/// </summary>
public class Mist : Node
{
    const float Step = 84;

    readonly MistSheet[] sheets =
    [
        new()
        {
            Colour = Rgb(0x4a3f66),
            Seed = 40,
            Eyes = [(190, -8, 14), (930, -6, 12)],
        },
        new()
        {
            Colour = Rgb(0x322a4e),
            Seed = 41,
            Eyes = [(420, 6, 11), (770, 0, 15)],
        },
        new()
        {
            Colour = Rgb(0x1c1834),
            Seed = 42,
            Eyes = [(236, 34, 12), (600, 42, 16), (935, 30, 11)],
        },
    ];

    public Mist()
    {
        Pivot = Vec2.Zero;
        Size = (Screen.Width, 420);
    }

    protected override Node[] Nodes => sheets;

    protected override void OnUpdate()
    {
        for (int i = 0; i < sheets.Length; i++)
        {
            // A sheet moves by at most 16 to either side, less than the 40 that MistSheet paints
            // beyond its edges, so it still covers the full width. The added i * 2 puts the sheets
            // out of step.
            float sway = MathF.Sin((float)(Clock.Now % 60) * MathF.Tau / (12 + 3 * i) + i * 2);
            sheets[i].At = (MathF.Round(sway * 16), i * Step);
        }
    }

    protected override void Arrange()
    {
        for (int i = 0; i < sheets.Length; i++)
        {
            sheets[i].Pivot = Vec2.Zero;
            // Each sheet starts 84 lower and is 84 shorter, so all end at the same bottom edge:
            // the third at 168 + 252 = 420.
            sheets[i].Size = (Width, Height - i * Step);
        }
    }
}

[Allows(LayoutFault.Outside, "It drifts")]
sealed class MistSheet : Cutout
{
    const float Above = 220,
        Beside = 40;

    public SKColor Colour { get; init; }
    public int Seed { get; init; }
    public (float X, float Y, float Size)[] Eyes { get; init; } = [];

    protected override SKRect Area => new(-Beside, -Above, Width + Beside, Height);

    /// <summary>
    /// Colour and Eyes are not in the key, so sheets that differ in them need different seeds.
    /// </summary>
    protected override object BitmapKey => Seed;

    protected override void Paint(SKCanvas canvas)
    {
        var random = new Random(Seed);
        var clouds = Box(-Beside - 40, 46, Width + Beside + 40, Height + 60);
        for (float x = -60; x < Width + 100; )
        {
            // The random numbers must be drawn in this order, or the clouds of a seed change
            // shape. The dip raises clouds away from the middle: 300 to the side means 30 higher.
            float radius = random.Between(52, 110),
                dip = MathF.Abs(x - Width / 2) * .1f;
            clouds = clouds.Disc(x, 30 - dip + random.Between(0, 26), radius);
            x += radius * 1.05f;
        }
        clouds = clouds.Filled();
        canvas.Shadow(clouds, -8, 18, .5f);
        using (var paper = Vertical(-80, 330, Mix(Colour, Rgb(0xb8a0e0), .16f), Colour))
            canvas.DrawPath(clouds, paper);
        canvas.Save();
        // Lights only the cloud tops, since the box below starts at 46. The clip must end before
        // the eyes, which may reach lower.
        canvas.ClipRect(new(-Beside, -Above, Width + Beside, 44));
        canvas.LitEdge(clouds, Rgb(0xcbb6f2, .5f), 2.6f);
        canvas.Restore();
        foreach (var (x, y, size) in Eyes)
        {
            PaintEye(canvas, x, y, size, -1);
            PaintEye(canvas, x, y, size, 1);
        }
    }

    public static void PaintEye(SKCanvas canvas, float middle, float y, float size, int side)
    {
        // The side is -1 or 1 and mirrors the eye. With size 14 the eye's centre is 21 from the
        // middle and its inner corner 7.
        float x = middle + side * size * 1.5f;
        using (var glow = Radial(x, y, size * 2.6f, Rgb(0xd8b4ff, .6f), Rgb(0xd8b4ff, 0)))
            canvas.DrawCircle(x, y, size * 2.6f, glow);
        var eye = Cut(path =>
        {
            path.MoveTo(x - side * size, y + size * .3f);
            path.QuadTo(
                x - side * size * .2f,
                y - size * .5f,
                x + side * size * .9f,
                y - size * .62f
            );
            path.QuadTo(x + side * size * .7f, y + size * .7f, x - side * size, y + size * .3f);
            path.Close();
        });
        canvas.Tint(eye, Rgb(0xfbeaff));
    }
}
