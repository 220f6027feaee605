using static MorvellanUI.EventPapers;

namespace MorvellanUI;

/// <summary>The fox's colleague, who is seen in events and comes along as a relic.</summary>
static class RagDoll
{
    public static readonly Texture Relic = new("Relic/DunningDoll", PaintRelic)
    {
        Paper = Blue.Top,
        Light = Blue.Light,
    };

    /// <summary>Draws the doll, 210 units high, with its feet at (x, y).</summary>
    public static void Paint(SKCanvas canvas, float x, float y, float border)
    {
        Cut(
            Strip("-18 -40 20  -26 -8 22").Strip("-20 -100 16  -66 -72 18").Twin(0),
            MonsterPapers.Bone
        );
        Cut(Poly("-20 -116  20 -116  50 -34  -50 -34"), Blue);
        Cut(Disc(-46, -168, 20).Twin(0).Join(Disc(0, -162, 46)), MonsterPapers.Coral);
        Cut(Oval(0, -148, 40, 34), MonsterPapers.Bone);
        canvas.Tint(Disc(x - 16, y - 152, 8).Twin(x), Ink);
        canvas.Lips(x, y - 134, 13, 4, 4);

        void Cut(SKPath shape, Tones tones) => canvas.Lantern(shape.Moved(x, y), tones, border);
    }

    /// <summary>Draws the doll with its bill in one hand.</summary>
    static void PaintRelic(SKCanvas canvas, Vec2 size)
    {
        const float grid = 236;
        float border = size.X > 140 ? 6 : 8;
        canvas.Save();
        canvas.Scale(size.X / grid);
        Paint(canvas, 108, 222, border);
        canvas.Lantern(Strip("176 128 44  186 166 44  172 206 44"), Linen, border);
        foreach (float y in (float[])[146, 164, 182])
            canvas.Tint(Box(168, y, 194, y + 6), Ink);
        canvas.Restore();
    }
}
