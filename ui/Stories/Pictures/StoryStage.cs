using static MorvellanUI.EventPapers;
using static MorvellanUI.LayerMotion;

namespace MorvellanUI;

/// <summary>Places the figures and props of a story's scene, from back to front.</summary>
sealed partial class StoryStage(SceneryPainter painter)
{
    /// <summary>The line on the open book on which figures stand.</summary>
    public const float Footing = 1425;

    /// <summary>A figure above this line is in the air and casts no shadow.</summary>
    const float Horizon = 1100;

    public SceneryPainter Painter => painter;

    /// <summary>Draws the props of events, at the coordinates of the screen.</summary>
    public EventStage Props => new(painter);

    public void Wizard(float x, float size, bool flipped = false, float on = Footing) =>
        Figure(
            x,
            on,
            flipped,
            figure =>
            {
                Travellers.Staff(figure.Canvas, 0, 0, size);
                Travellers.RobedFigure(figure.Canvas, 0, 0, size);
            }
        );

    /// <summary>A wizard without a staff, who holds out a hand at the point.</summary>
    public void Reaching(float x, float size, float handX, float handY, Tones? cloth = null) =>
        Figure(
            x,
            Footing,
            false,
            figure =>
            {
                var (right, down) = (handX - x, handY - Footing);
                var sleeve = Strip(
                    (0, -size * .34f, size * .12f),
                    (right - size * .05f, down + size * .02f, size * .15f)
                );
                figure.Canvas.Lantern(
                    sleeve,
                    cloth ?? new(0x5ab4cc, 0x1c5a78, 0xffffff),
                    size * .03f
                );
                figure.Canvas.Lantern(
                    Disc(right, down, size * .06f),
                    MonsterPapers.Bone,
                    size * .022f
                );
                Travellers.RobedFigure(figure.Canvas, 0, 0, size, cloth);
            },
            degrees: .4f
        );

    /// <summary>The Archmage, who looks to the right unless he is flipped.</summary>
    public void Cat(
        float x,
        float size,
        bool flipped = false,
        float on = Footing,
        bool isAsleep = false
    ) =>
        Figure(
            x,
            // On a seat his tail hangs over the edge.
            on < Footing
                ? on + size * .13f
                : on,
            flipped,
            figure =>
            {
                if (isAsleep)
                    MorvellanUI.Cat.DrawAsleep(figure.Canvas, size);
                else
                    Travellers.Pet(figure.Canvas, 0, 0, size);
                new EventStage(figure).Put(
                    "pointy-hat",
                    size * .25f,
                    -size * .89f,
                    size * .43f,
                    Plum,
                    8
                );
            }
        );

    public void Monster(
        string key,
        float x,
        float size,
        bool flipped = false,
        float on = Footing
    ) =>
        Figure(
            x,
            on,
            flipped,
            figure =>
                MonsterPicture.All[key].Draw(figure.Canvas, 0, 0, size, hasGround: on > Horizon)
        );

    /// <summary>Stands an icon on the book.</summary>
    public void Thing(string icon, float x, float size, Tones tones, float on = Footing) =>
        Props.Stand(icon, x, size, tones, on: on);

    /// <summary>Draws a pile of books, and returns the height of its top.</summary>
    public float Books(float x, int count, float half = 190)
    {
        Tones[] covers = [MonsterPapers.Coral, Teal, Brass, Plum, Blue];
        const float thick = 78;
        for (int i = 0; i < count; i++)
        {
            float middle = x + (i % 3 - 1) * 16,
                reach = half - i * 8,
                bottom = Footing - i * thick;
            Props.Cut(
                Box(middle - reach, bottom - thick + 6, middle + reach, bottom, 16),
                covers[i % 5]
            );
            painter.Piece(
                Box(middle - reach + 44, bottom - thick + 22, middle + reach, bottom - 16, 8),
                0xfff6e0,
                0xd8b080,
                .2f,
                0
            );
        }
        return Footing - count * thick + 8;
    }

    /// <summary>A quill with its nib at the point.</summary>
    public void Quill(float x, float y, float scale, float turn) =>
        Figure(
            x,
            y,
            false,
            figure =>
            {
                figure.Canvas.RotateDegrees(turn);
                figure.Canvas.Scale(scale);
                var vane = Hand(
                    "M0 -110 C-80 -170 -96 -260 -84 -330 L-50 -310 L-78 -370 C-60 -460 -20 -540 30 -590 "
                        + "C70 -500 90 -420 84 -340 L48 -310 L80 -296 C70 -210 40 -150 0 -110 Z"
                );
                figure.Canvas.Lantern(vane, new(0xffb08a, 0xcf3d28, 0xffffff), 8);
                figure.Canvas.Lantern(Strip("0 -60 15  -2 -300 10  22 -520 2"), Linen, 3);
                figure.Canvas.Lantern(Poly("0 0  -17 -52  -10 -84  10 -84  17 -52"), Brass, 5);
            }
        );

    /// <summary>
    /// The last page of the book, standing upright, with the words of a term on it.
    /// </summary>
    public void LastPage(float x, float half, float top, string? term = null)
    {
        float middle = (top + Footing) / 2;
        painter.Glow(x, middle, half * 2.1f, 0xfff4cc, .9f);
        var sheet = new SKRect(x - half, top, x + half, Footing - 36);
        var corner = Poly(
            (sheet.Right - 110, top),
            (sheet.Right, top + 110),
            (sheet.Right - 104, top + 104)
        );
        var cut = Poly(
            (sheet.Right - 111, top - 1),
            (sheet.Right + 1, top - 1),
            (sheet.Right + 1, top + 111)
        );
        painter.Piece(Box(sheet, 10).Without(cut), 0xfffef6, 0xf6e0b8, .55f, 3);
        painter.Trace(
            Bitten(new(sheet.Left + 36, top + 36, sheet.Right - 36, sheet.Bottom - 36), 30)
                .Without(cut),
            Gold.Fade(.6f),
            4
        );
        painter.Piece(corner, 0xf2dcb0, 0xd8b080, .4f);
        if (term == null)
            return;
        var style = new TextStyle
        {
            Face = Fonts.Title,
            Size = 118,
            Colour = Rgb(0x322a6e),
            Align = Vec2.Half,
        };
        painter.Put(
            page =>
                new Typeset(MorvellanCoreUtil.loc(term), style, (half * 2, 360)).Paint(page.Canvas),
            sheet.Left,
            top + 130
        );
        painter.Tint(
            Strip("-250 10 2  -120 -14 16  40 14 20  190 -10 12  260 -30 2").Moved(x, top + 430),
            style.Colour
        );
    }

    /// <summary>Draws floating pages from triples of x, y and turn.</summary>
    public void Pages(string triples, float scale = 1.7f)
    {
        foreach (var (x, y, turn) in Triples(triples))
            Floating(
                x,
                y,
                page => page.Put(it => new EventStage(it).Page(0, 0, turn), x, y, scale)
            );
    }

    /// <summary>Draws floating orbs from pairs of x and y, taking the elements in turn.</summary>
    public void Orbs(string pairs, float radius, params EElement[] elements)
    {
        foreach (var (index, (x, y)) in Pairs(pairs).Index())
            Floating(
                x,
                y,
                orb => orb.Canvas.Orb(elements[index % elements.Length], x, y, radius, glow: 1)
            );
    }

    /// <summary>Draws twinkling sparks from triples of x, y and radius.</summary>
    public void Sparks(string triples) =>
        painter.Moving(Breathe(.5f, 2.6f), sparks => new EventStage(sparks).Sparks(triples));

    /// <summary>Draws rain over the whole picture.</summary>
    public void Rain()
    {
        var random = new Random(3);
        var drop = Hand("M0 -26 C6 -10 13 -2 13 8 C13 24 -13 24 -13 8 C-13 -2 -6 -10 0 -26 Z");
        for (int i = 0; i < 26; i++)
        {
            var placed = drop.Moved(
                30 + i * 40,
                random.Between(420, 1130),
                random.Between(.7f, 1.3f)
            );
            painter.Moving(
                Fall(420, 1.3f + i % 5 * .17f),
                rain => rain.Piece(placed, 0xd8f4ff, 0x6ab8f0, .2f)
            );
        }
        painter.Cover();
    }

    /// <summary>A dome of light that stands on the book.</summary>
    public void Dome(float x, float half, float top)
    {
        var dome = Arch(x - half, top, x + half, Footing + 10);
        painter.Shine(dome, x, Footing - 200, 700, 0xfff4cc, 0xb8e8f8, 0x5aa8e0);
        painter.Canvas.Shadow(dome.Grown(10).Without(dome), 4, 8, .4f);
        painter.Trace(dome, Rgb(0xe8fbff), 14);
        painter.Trace(
            Hand("M-.78 .75 Q-.66 .28 -.25 .16", x, top, half),
            SKColors.White.Fade(.8f),
            18
        );
    }

    public void Puddle(float x, float half)
    {
        Props.Cut(Oval(x, Footing - 10, half, half * .17f), Blue);
        painter.Trace(
            Hand("M-.7 0 q.1 -.06 .2 0 t.2 0 M.2 .03 q.1 -.06 .2 0 t.2 0", x, Footing - 20, half),
            SKColors.White,
            7
        );
        painter.Trace(
            Hand("M-.74 .07 L-.26 .08 M.16 .1 L.64 .09", x, Footing - 20, half),
            Rgb(0x322a6e),
            8
        );
    }

    /// <summary>A garland of pennants across the picture.</summary>
    public void Bunting(float y)
    {
        Tones[] papers = [MonsterPapers.Coral, Brass, Teal, Plum];
        painter.Trace(Hand("M0 0 Q540 260 1080 0", 0, y), Cream, 5);
        for (int i = 0; i < 9; i++)
        {
            float along = (i + .5f) / 9;
            var pennant = Poly("-44 0  44 0  0 110").Turned(26 - 52 * along);
            Props.Cut(pennant.Moved(1080 * along, y + 520 * along * (1 - along)), papers[i % 4]);
        }
    }

    /// <summary>A speech bubble with one sign in it and its tail to the lower left.</summary>
    public void Bubble(float x, float y, string sign)
    {
        Props.Cut(Oval(x, y, 130, 110).Join(Poly("-80 60  -10 90  -120 170").Moved(x, y)), Linen);
        var style = new TextStyle
        {
            Face = Fonts.Title,
            Size = 150,
            Colour = Rgb(0x322a6e),
            Align = Vec2.Half,
        };
        painter.Put(
            bubble => new Typeset(sign, style, (240, 240)).Paint(bubble.Canvas),
            x - 120,
            y - 120
        );
    }

    /// <summary>Draws something that sways in stop-motion around its foot at the origin.</summary>
    void Figure(float x, float y, bool flipped, Action<SceneryPainter> lay, float degrees = 1.2f)
    {
        painter.Moving(
            Sway(degrees, 2.2f + x / 1500, x, y) with
            {
                IsStopMotion = true,
            },
            figure =>
            {
                figure.Canvas.Translate(x, y);
                figure.Canvas.Scale(flipped ? -1 : 1, 1);
                lay(figure);
            }
        );
        painter.Cover();
    }

    void Floating(float x, float y, Action<SceneryPainter> lay)
    {
        painter.Moving(Drift(12, 4 + (x + y) % 7 * .4f), lay);
        painter.Cover();
    }
}
