using static MorvellanUI.EventPapers;

namespace MorvellanUI;

/// <summary>Places the figures and props of an event's picture, which is 1080 units wide.</summary>
sealed class EventStage(SceneryPainter painter)
{
    public const float Bottom = 610;

    /// <summary>
    /// The line on which figures stand. The title's ribbon begins a little below.
    /// </summary>
    public const float Footing = 515;

    const float Border = 7;

    public SceneryPainter Painter => painter;

    public SKCanvas Canvas => painter.Canvas;

    public static SKPath Cloud(float x, float y, float scale) =>
        Box(-95, 0, 95, 34, 17)
            .Join(Disc(-42, 0, 32))
            .Join(Disc(8, -12, 44))
            .Join(Disc(54, 6, 26))
            .Moved(x, y, scale);

    /// <summary>
    /// Stands an icon on the stage, or on whatever has its top at <paramref name="on"/>.
    /// </summary>
    public Figure Stand(
        string icon,
        float x,
        float size,
        Tones tones,
        bool flipped = false,
        float on = Footing
    )
    {
        float foot = Icons.Icon(icon).TightBounds.Bottom / Figure.Grid;
        if (on >= Footing)
            Shadow(x, size * .4f, on);
        return Put(icon, x, on + size * (.5f - foot), size, tones, 0, flipped);
    }

    /// <summary>Puts an icon's centre at a point.</summary>
    public Figure Put(
        string icon,
        float x,
        float y,
        float size,
        Tones tones,
        float turn = 0,
        bool flipped = false
    )
    {
        Canvas.Save();
        Canvas.RotateDegrees(turn, x, y);
        Canvas.Scale(flipped ? -1 : 1, 1, x, y);
        float border = Math.Clamp(Border * Figure.Grid / size, 10, 26);
        Canvas.Lantern(icon, x - size / 2, y - size / 2, size, tones, border);
        Canvas.Restore();
        return new(this, x, y, size, flipped);
    }

    /// <summary>Draws a shape as bordered paper.</summary>
    public void Cut(SKPath shape, Tones tones) => Canvas.Lantern(shape, tones, Border - 1);

    public void Line(string points, float width = 5, uint colour = 0x2a1a22) =>
        painter.Trace(Lines(points), Rgb(colour), width);

    public void Glow(float x, float y, float radius) => painter.Glow(x, y, radius, strength: .85f);

    public void Shadow(float x, float half, float y = Footing)
    {
        using var shadow = Blur(Ink.Fade(.5f), 7);
        Canvas.DrawOval(x, y + 4, half, 13, shadow);
    }

    public void Wizard(float x = 200) => Travellers.Wizard(Canvas, x, Footing + 14, 235);

    public void Eye(float x, float y, float radius, float lid = 0, float look = 0) =>
        Canvas.OpenEye(new(x, y, radius, lid, 0, look), Rgb(0xffe9b0));

    /// <summary>
    /// Two eyes and a mouth that smiles with a positive mood and frowns otherwise.
    /// </summary>
    public void Face(float x, float y, float radius, float mood = 1, float lid = 0)
    {
        Eye(x - radius * 1.7f, y, radius, lid, -.2f);
        Eye(x + radius * 1.7f, y, radius, lid, -.2f);
        Canvas.Lips(x, y + radius * 2.1f, radius, mood * radius * .5f, radius * .36f);
    }

    public void SleepingFace(float x, float y, float radius)
    {
        Canvas.ClosedEye(x - radius * 1.7f, y, radius, 1);
        Canvas.ClosedEye(x + radius * 1.7f, y, radius, 1);
        Canvas.Blush(x, radius * 2.8f, y + radius * 1.5f, radius);
    }

    /// <summary>Draws four-pointed sparks from triples of x, y and radius.</summary>
    public void Sparks(string triples)
    {
        foreach (var (x, y, radius) in Triples(triples))
        {
            Glow(x, y, radius * 2.4f);
            painter.Tint(Star(x, y, radius, 4, .32f), Rgb(0xfffbe8));
        }
    }

    /// <summary>Draws coins from pairs of x and y.</summary>
    public void Coins(string pairs, float radius = 19)
    {
        foreach (var (x, y) in Pairs(pairs))
            Cut(Disc(x, y, radius).Without(Star(x, y, radius * .55f, 4, .45f)), Brass);
    }

    /// <summary>Draws written pages from triples of x, y and turn.</summary>
    public void Pages(string triples)
    {
        foreach (var (x, y, turn) in Triples(triples))
            Page(x, y, turn);
    }

    public void Page(float x, float y, float turn)
    {
        var writing = Box(-15, -20, 15, -15).Box(-15, -6, 15, -1).Box(-15, 8, 5, 13);
        Cut(Box(-25, -33, 25, 33, 3).Turned(turn).Moved(x, y), Linen);
        painter.Tint(writing.Turned(turn).Moved(x, y), Rgb(0x74543d));
    }

    /// <summary>Draws a wisp of steam or smoke that rises from a point.</summary>
    public void Steam(float x, float y, float scale = 1) =>
        painter.Tint(
            Strip("0 0 4  -16 -36 18  12 -78 22  -10 -120 14  6 -156 0").Moved(x, y, scale),
            SKColors.White.Fade(.7f)
        );

    /// <summary>Draws a table, with a cloth if it has tones for one.</summary>
    public void Table(float x, float half, float top, Tones? cloth = null)
    {
        Shadow(x, half);
        Cut(Box(x - half + 18, top, x - half + 42, Footing).Twin(x), MonsterPapers.Wood);
        var board = Box(x - half, top, x + half, top + 22, 6);
        if (cloth != null)
            for (int i = 0; i < 6; i++)
                board = board.Join(
                    Disc(x - half + (i + .5f) * half / 3, top + half / 6 + 2, half / 6)
                );
        Cut(board, cloth ?? MonsterPapers.Wood);
    }

    /// <summary>Draws a striped market awning on two poles.</summary>
    public void Awning(float x, float half, Tones stripe)
    {
        Cut(Box(x - half + 14, 110, x - half + 30, Footing).Twin(x), MonsterPapers.Wood);
        float width = half / 4;
        for (int i = 0; i < 8; i++)
        {
            float left = x - half + i * width;
            Cut(Arch(new(left, 50, left + width, 135), 4, width / 2), i % 2 == 0 ? stripe : Linen);
        }
    }

    /// <summary>Draws a pear-shaped body for a head that an icon supplies.</summary>
    public void Body(float x, float height, Tones tones)
    {
        Shadow(x, height * .5f);
        Cut(
            Hand("M-22 -100 Q-52 -60 -48 0 Q0 6 48 0 Q52 -60 22 -100 Z", x, Footing, height / 100),
            tones
        );
        Cut(
            Oval(x - height * .3f, Footing - height * .5f, height * .09f, height * .24f, -35)
                .Twin(x),
            tones
        );
    }

    /// <summary>Draws a mouse, facing left, with its feet on the stage.</summary>
    public void Mouse(float x, float scale, Tones dress)
    {
        Shadow(x, 60 * scale);
        Cut(Strip("30 -10 9  80 -16 8  96 -60 6  76 -92 3").Moved(x, Footing, scale), Pink);
        Cut(Hand("M-20 -104 Q-48 -50 -46 0 L46 0 Q48 -50 20 -104 Z", x, Footing, scale), dress);
        Cut(Disc(-44, -176, 34).Twin(0).Moved(x, Footing, scale), Pink);
        Cut(
            Blob("0 -176  44 -152  40 -112  -4 -90  -42 -112  -44 -152").Moved(x, Footing, scale),
            Grey
        );
        Eye(x - 19 * scale, Footing - 138 * scale, 10 * scale, look: -.2f);
        Eye(x + 15 * scale, Footing - 138 * scale, 10 * scale, look: -.2f);
        Cut(Disc(x - 4 * scale, Footing - 108 * scale, 6 * scale), Pink);
    }

    public void Doll(float x, float on) => RagDoll.Paint(Canvas, x, on, Border - 1);

    public void Spider(float x, float y, Tones tones)
    {
        painter.Trace(Lines((x, 0), (x, y)), Rgb(0xfff3dc), 4);
        var legs = Strip("50 -30 13  110 -80 11  150 -30 7")
            .Strip("60 -6 13  130 -26 11  164 34 7")
            .Strip("56 20 13  116 30 11  134 92 7")
            .Strip("40 44 13  80 70 11  84 122 7");
        Cut(legs.Twin(0).Moved(x, y), tones);
        Cut(Disc(x, y, 78), tones);
        Face(x, y - 6, 17);
    }
}

/// <summary>
/// A placed icon. Details are given on its own grid and follow its size and flip.
/// </summary>
readonly record struct Figure(EventStage Stage, float X, float Y, float Size, bool IsFlipped)
{
    public const float Grid = 512;

    float Scale => Size / Grid;

    public Figure Eye(float x, float y, float radius, float lid = 0)
    {
        Stage.Eye(Across(x), Down(y), radius * Scale, lid, -.25f);
        return this;
    }

    public Figure Eyes(float gap, float y, float radius, float lid = 0) =>
        Eye(Grid / 2 - gap, y, radius, lid).Eye(Grid / 2 + gap, y, radius, lid);

    public Figure With(string icon, float x, float y, float size, Tones tones, float turn = 0)
    {
        Stage.Put(icon, Across(x), Down(y), size * Scale, tones, turn);
        return this;
    }

    float Across(float x) => X + (x - Grid / 2) * (IsFlipped ? -Scale : Scale);

    float Down(float y) => Y + (y - Grid / 2) * Scale;
}

/// <summary>Paper colours of the events, besides those of <see cref="MonsterPapers"/>.</summary>
static class EventPapers
{
    public static readonly Tones Pink = new(0xffc0cc, 0xd9607e, 0xfff0e0),
        Grey = new(0xd4d0dc, 0x7a7490, 0xfff0c8),
        Blue = new(0x7cc4f0, 0x2462a8, 0xe0f8ff),
        Teal = new(0x7fe0c4, 0x1f7a80, 0xf0fff0),
        Plum = new(0xb98af0, 0x5a2f9c, 0xf4dcff),
        Soot = new(0x6a6496, 0x2a2350, 0xfff08a),
        Ginger = new(0xffa858, 0xc2501a, 0xfff3dc),
        Tan = new(0xe9b774, 0x8a5226, 0xfff0c0),
        Brass = MonsterPapers.Gold,
        Linen = MonsterPapers.Page;
}
