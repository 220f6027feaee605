/*
 * Paints a moonlit wood of folded trees, with loose pages drifting and a wizard's belongings
 * around a burning candle. Picture holds the palette of MoonAttic and the callback Lay, which
 * draws from back to front: sky, moon, two rows of trees, pages, ground and belongings. FoldedWood
 * returns a path for Lay to colour, while LoosePages and Belongings draw directly.
 */
using static MorvellanUI.LayerMotion;
using static MorvellanUI.SceneryProps;

namespace MorvellanUI;

/// <summary>
/// The background of the game-over screen: a hat, a staff and a burning candle. The lower half is
/// plain, to leave room for scores and buttons; <see cref="Mist"/> covers it from y 1200 down.
/// </summary>
public static class LastCandle
{
    public static readonly Scenery Picture = new(MoonAttic.Colours, Lay);

    static void Lay(SceneryPainter painter)
    {
        painter.Shine(Box(Picture.Frame), 540, 560, 1000, 0xcdbfe0, 0x8576a8, 0x463c6c, 0x1a1632);
        painter.Glow(540, 520, 420, 0xf4ecff, .5f);
        painter.Piece(Disc(540, 500, 200), 0xf6f0ff, 0xc4b4dc, .2f, 0);
        // The farther row, on higher ground and paler, must come before the nearer one.
        painter.Piece(FoldedWood(900, "70 290 770 960"), 0x8a7cb0, 0x5f5488);
        painter.Piece(FoldedWood(1000, "-10 176 880 1060"), 0x5f5488, 0x3a3260);
        LoosePages(painter);
        painter.Piece(
            Blob("-80 1500  -60 1130  240 1090  540 1040  840 1090  1140 1130  1160 1500"),
            0x4a4074,
            0x221c40,
            .5f,
            3
        );
        Belongings(painter);
    }

    /// <summary>A row of trees with their tops folded over.</summary>
    static SKPath FoldedWood(int ground, string trunks)
    {
        // The ground height is also the last argument, so the two rows do not get the same one.
        var wood = Ground(ground, 26, 1400, ground);
        foreach (float x in Numbers(trunks))
        {
            // The remainder varies the heights: x 70 gives 340 + 490 % 130 = 440. For a negative x
            // it is negative too, so x -10 gives 340 - 70 = 270. Side folds each top towards the
            // middle of the picture.
            float height = 340 + x * 7 % 130,
                top = ground - height,
                side = x < 540 ? 1 : -1;
            wood = wood.Strip(
                    (x, ground + 20, 36),
                    (x + 4 * side, ground - height / 2, 24),
                    (x, top, 15)
                )
                .Strip((x, top, 17), (x + 56 * side, top + 66, 12), (x + 104 * side, top + 190, 4));
            // Four fronds hang along the fold, each 20 further out and 38 lower, tilted in turn to
            // either side of straight down.
            for (int i = 0; i < 4; i++)
                wood = wood.Frond(
                    x + (30 + i * 20) * side,
                    top + 30 + i * 38,
                    MathF.PI / 2 + side * (i % 2 == 0 ? .7f : -.5f),
                    84,
                    0,
                    5,
                    32,
                    8,
                    3
                );
        }
        return wood;
    }

    static void LoosePages(SceneryPainter painter)
    {
        var page = Hand("M-40 -52 C-10 -60 14 -44 40 -52 L40 52 C14 60 -10 44 -40 52 Z");
        var words = Hand("M-26 -28 L26 -30 M-26 -8 L26 -10 M-26 12 L26 10 M-26 32 L8 31");
        foreach (
            var (x, y, turn) in Triples(
                "250 330 -18  800 290 24  650 420 -36  140 500 30  930 470 -12  430 250 12"
            )
        )
            painter.Moving(
                Drift(16, 7 + x % 4),
                painter =>
                {
                    // Pages shrink further down: the one at y 250 is drawn at .92, the one at y
                    // 500 at .64.
                    float scale = 1.2f - y / 900;
                    // Turning comes before moving, so the page spins on its own centre. The words
                    // take the same steps and so stay on the paper.
                    painter.Piece(page.Turned(turn).Moved(x, y, scale), 0xfff6e4, 0xcdb8c8);
                    painter.Trace(
                        words.Turned(turn).Moved(x, y, scale),
                        Rgb(0x9a8098, .6f),
                        4 * scale
                    );
                }
            );
    }

    /// <summary>Draws the wizard's staff, hat and book, and the candle.</summary>
    static void Belongings(SceneryPainter painter)
    {
        var canvas = painter.Canvas;
        painter.Glow(660, 1010, 300, strength: .55f);
        canvas.Lantern("wizard-staff", 420, 668, 370, new(0x9a8070, 0x4a3444, 0x8a7a8a));
        canvas.Lantern("pointy-hat", 330, 800, 270, new(0x5a98b4, 0x234a6c, 0x9ac4d4));
        // The book is built from the bottom up: lower cover, pages, upper cover. The pages start
        // 10 further right but end at the same right edge, and stop 8 short of the lower cover's
        // bottom, which leaves its rim visible.
        painter.Piece(Box(556, 1066, 790, 1106, 8), 0xb83a30, 0x6a1a20, .5f);
        painter.Piece(Box(566, 1072, 790, 1098, 3), 0xf3e0bc, 0xc8a880, 0);
        painter.Piece(Box(550, 1050, 786, 1068, 8), 0xd8492f, 0x9a2a26, .3f);
        // The candle's foot is at y 1052, just inside the upper cover, which starts at 1050.
        painter.Piece(
            Hand("M-26 0 L-24 -46 C-16 -54 -6 -44 4 -50 C14 -56 22 -48 24 -40 L26 0 Z", 676, 1052),
            0xfff6dc,
            0xd8a878,
            .3f
        );
        // Drawn last, just above the candle's top at about y 1002. Move it along with the candle.
        painter.Put(Flame, 677, 996, .62f);
    }
}
