/*
 * Paints a candlelit study in layers of cut paper: shelves and an arched window, a desk with an
 * open book, hanging stars, and piles of books in front. The palette and four callbacks go into
 * one ScenerySet, and within a callback later calls cover earlier ones. Candle and Quill draw
 * upwards from their own foot, so Put can reuse them on the desk and, smaller, on the board. Books
 * takes a seed, which makes a row come out the same on each repaint.
 */
using static MorvellanUI.BoardFrame;
using static MorvellanUI.LayerMotion;
using static MorvellanUI.SceneryProps;

namespace MorvellanUI;

/// <summary>The scenery of the prologue: a desk with a giant candle and quill.</summary>
public static class ReadingDesk
{
    /// <summary>
    /// Prop paints with these colours too, so a change here also affects still objects that aren't
    /// part of this scenery.
    /// </summary>
    public static readonly SceneryPalette Colours = new(
        sky: [0xfff2c8, 0xf2bf72, 0xa87850, 0x3c3048],
        papers: [0xc89a66, 0x74503f, 0x221a2a],
        light: 0xffe0a0
    );

    public static readonly ScenerySet Sceneries = new(Colours, Behind, Above, Before, Board);

    static void Behind(SceneryPainter painter)
    {
        painter.Sky(640, 420, 800);
        var window = Arch(370, 240, 710, 830);
        painter.Shine(window, 540, 560, 360, 0xffeec0, 0xe8cf9c, 0x7f9dac, 0x36587c);
        foreach (int y in (int[])[400, 580, 760])
        {
            Books(painter, -20, y, 10, .5f, y);
            Books(painter, 770, y, 10, .5f, y + 1);
            painter.Piece(
                Box(-40, y, 338, y + 15, 3).Box(758, y, 1120, y + 15, 3),
                painter.Paper(1.2f),
                painter.Paper(1.6f)
            );
        }
        // The clip keeps stars and hills inside the window. It must be undone before the frame is
        // laid, because the frame's arch lies outside the window and would be cut away.
        painter.Canvas.Save();
        painter.Canvas.ClipPath(window, antialias: true);
        painter.Stars(110, 3, 430);
        var hills = Blob("330 960  330 720  430 668  560 640  660 672  740 720  740 960");
        painter.Piece(hills, 0x8aa0a0, 0x5a6a78, .2f);
        painter.Canvas.Restore();
        var frame = Arch(356, 226, 724, 900).Without(window);
        painter.Lay(
            frame.Box(534, 240, 546, 830).Box(370, 470, 710, 482).Box(370, 640, 710, 652),
            1.6f,
            2.5f
        );
        painter.Haze(380, 860, .22f, Rgb(0xffcf88));
        // Quill and candle both stand lower than the desk's top edge at y 776, so the desk is laid
        // after them to hide their feet.
        painter.Put(Quill, 400, 800);
        painter.Put(Candle, 742, 850);
        painter.Lay(Box(-40, 776, 1120, ScenerySet.Bottom), 2.4f, 3);
        OpenBook(painter);
    }

    static void OpenBook(SceneryPainter painter)
    {
        var page = Hand(
            "M-60 812 C160 760 400 770 540 806 C680 770 920 760 1140 812 L1140 1020 L-60 1020 Z"
        );
        painter.Piece(page, 0xc89a6a, 0x6e4a3e, .45f, 3);
        var words = new SKPath();
        for (int y = 836; y < 980; y += 27)
            words = words.Add(Hand("M40 6 Q300 -26 500 4", 0, y));
        painter.Trace(words.Twin(), Rgb(0x4a2c28, .28f), 5, page);
        painter.Trace(Lines("540 806  540 1020"), Rgb(0x3a2024, .45f), 6);
    }

    public static void Above(SceneryPainter painter)
    {
        foreach (
            var (x, y, size) in Triples(
                "60 330 26  128 262 18  1016 350 24  948 268 18  300 246 14"
            )
        )
            painter.Moving(
                Sway(4, 3 + size / 20, x, 190),
                painter =>
                {
                    // The thread hangs from (x, 190), the same point that Sway is given, and ends
                    // at the star's upper tip: 330 - 26 = 304 for the first.
                    painter.Trace(Lines((x, 190), (x, y - size)), painter.Paper(4), 2.5f);
                    painter.Piece(Star(x, y, size, 5), 0xffe8b0, 0xd0904a, .4f);
                }
            );
    }

    static void Before(SceneryPainter painter)
    {
        SKColor[] covers = [Rgb(0x8a3a34), Rgb(0x2f5a68), Rgb(0x8a6230)];
        var dark = painter.Paper(5);
        for (int i = 2; i >= 0; i--)
        {
            // Books are 44 high and step by 46, and the pile narrows upwards: widths 124, 102 and
            // 80 with bottoms at 1004, 958 and 912.
            float width = 124 - i * 22,
                y = 1004 - i * 46;
            var cover = Mix(covers[i], dark, .35f);
            painter.Piece(
                Box(-40, y - 44, width, y, 10).Twin(),
                cover,
                Mix(cover, dark, .55f),
                .45f
            );
            var gold = Box(width - 30, y - 44, width - 24, y)
                .Box(width - 18, y - 44, width - 14, y);
            painter.Tint(gold.Twin(), Rgb(0xe0b060, .7f));
        }
    }

    static void Board(SceneryPainter painter)
    {
        Terraces(painter, terrace => Blob(Hollow(terrace, 4, 300, 2)), Rows, 3);
        painter.Put(Candle, 120, 1480, .72f);
        painter.Put(Quill, 950, 1440, .74f);
        Knolls(painter);
        Corners(painter, Above);

        void Rows(int terrace)
        {
            if (terrace is not (1 or 2 or 4))
                return;
            float depth = 1.3f + terrace * .6f;
            foreach (int y in (int[])[800, 900, 1010, 1120, 1230])
            {
                // The factors 7 and 9 give each of these rows a seed of its own, as the heights
                // lie at least 100 apart.
                Books(painter, Slope(terrace, y) - 74, y + 24, 3, depth, terrace * 7 + y);
                Books(painter, 1090 - Slope(terrace, y + 40), y + 64, 3, depth, terrace * 9 + y);
            }
        }
    }

    public static void Books(
        SceneryPainter painter,
        float x,
        float y,
        int count,
        float depth,
        int seed
    )
    {
        var random = new Random(seed);
        SKColor[] dyes =
        [
            Rgb(0xc8604a),
            Rgb(0x4a8a96),
            Rgb(0xd8a050),
            Rgb(0x7a6aa0),
            Rgb(0x6a9a6a),
        ];
        for (int i = 0; i < count; i++)
        {
            float width = random.Between(20, 44),
                height = random.Between(96, 150);
            var spine = Box(x, y - height, x + width - 2, y, 3);
            // Next is called before the position is checked, so each book uses up the same number
            // of random values. The last book never leans, having no neighbour to lean on.
            if (random.Next(8) == 0 && i < count - 1)
            {
                spine = spine.Turned(9, x, y);
                // Turning by 9 degrees about the lower left corner moves the top right by about
                // .156 of the height, so .16 makes room: 19.2 for a height of 120.
                x += height * .16f;
            }
            var cover = Mix(painter.Paper(depth), dyes[random.Next(5)], .36f);
            painter.Piece(spine, Mix(cover, Colours.Light, .12f), cover, .2f, 1.6f);
            float title = y - height * .8f;
            painter.Tint(Box(x + 4, title, x + width - 6, title + 4), Colours.Light.Fade(.35f));
            x += width;
        }
    }

    public static void Candle(SceneryPainter painter)
    {
        // Painted first so that the glow lies behind the wax.
        painter.Glow(0, -560, 420, strength: .8f);
        var wax = Hand(
            "M-46 -468 C-46 -486 -30 -490 -20 -480 C-6 -492 8 -490 18 -482 "
                + "C30 -492 48 -484 46 -466 L50 0 L-50 0 Z"
        );
        painter.Piece(wax, 0xfff8e4, 0xc98a58, .4f, 3);
        var drips = Hand(
            "M-50 -470 C-52 -490 -28 -496 -16 -482 C-10 -474 -14 -460 -16 -430 "
                + "C-18 -410 -32 -410 -34 -428 C-36 -448 -36 -450 -38 -390 C-40 -368 -54 -370 -54 -392 "
                + "Z"
        );
        painter.Piece(drips, 0xfffdf2, 0xf2cf9a, .25f);
        painter.Trace(Lines("0 -484  2 -516"), Rgb(0x3a2024), 6);
        painter.Put(Flame, 0, -508, 1.5f);
    }

    public static void Quill(SceneryPainter painter)
    {
        var feather = Hand(
            "M-8 -160 C-70 -240 -100 -380 -56 -574 C-28 -532 -8 -500 0 -448 L-12 -440 L8 -422 "
                + "C16 -370 14 -320 4 -280 L-12 -280 L2 -260 C0 -220 -2 -188 -8 -160 Z"
        );
        painter.Piece(feather, 0xfff4dc, 0xc08a6a, .4f, 2.5f);
        painter.Trace(Hand("M-50 -538 C-38 -380 -20 -240 0 -70"), Rgb(0x7a4a3c), 5);
        var barbs = new SKPath();
        // Nine chevrons, 34 apart, drift to the right on their way down, their middle points going
        // from x -40 to about -11, to follow the curve of the shaft.
        for (int i = 0; i < 9; i++)
            barbs = barbs.Lines(
                (i * 6 - 70, i * 34 - 504),
                (i * 3.6f - 40, i * 34 - 470),
                (i * 2 - 6, i * 34 - 500)
            );
        painter.Trace(barbs, Rgb(0x9a6a54, .35f), 2.5f, feather);
        // The pot comes last because the shaft runs down to y -70, below the pot's rim at -96, and
        // its end has to be hidden.
        painter.Lay(
            Hand("M-44 0 C-60 -40 -48 -72 -24 -78 L-24 -96 L24 -96 L24 -78 C48 -72 60 -40 44 0 Z"),
            2.8f,
            3
        );
    }
}
