/*
 * Paints a sunrise with floating lanterns above a castle as a single picture. Picture holds the
 * palette of LanternMarsh and the callback Lay, which draws from back to front: sky, rays, sun,
 * hills, castle, pines, meadow, lanterns, monsters and fireflies. Castle draws around its own foot
 * and is put in place by Lay, while SkyLantern takes a position and scale.
 */
using static MorvellanUI.LayerMotion;
using static MorvellanUI.SceneryProps;

namespace MorvellanUI;

/// <summary>
/// The background of the game-clear screen: sky lanterns over a castle. The lower half is plain, to
/// leave room for scores and buttons.
/// </summary>
public static class LanternMorning
{
    /// <summary>
    /// Lay reads Picture.Frame, so it must not run before this field has been set.
    /// </summary>
    public static readonly Scenery Picture = new(LanternMarsh.Colours, Lay);

    static void Lay(SceneryPainter painter)
    {
        painter.Shine(
            Box(Picture.Frame),
            540,
            800,
            1080,
            0xfffbe4,
            0xffd890,
            0xf59a80,
            0xa066a0,
            0x4a468c
        );
        var rays = new SKPath();
        // Thirteen rays, 15 degrees apart, cover the half circle above the sun from 180 to 360
        // degrees. Each is about 7 degrees wide, which leaves gaps, and the sun drawn next hides
        // their shared tip.
        for (int i = 0; i < 13; i++)
            rays = rays.Add(Poly("0 0  1300 -78  1300 78").Turned(180 + i * 15).Moved(540, 820));
        painter.Tint(rays, Rgb(0xfff6d0, .28f));
        painter.Sun(540, 800, 230);
        painter.Piece(Ground(900, 50, 1500, 3), 0xe89a8a, 0xb0708c, .2f, 2.5f);
        painter.Put(Castle, 540, 900, .86f);
        var pines = Ground(960, 36, 1500, 9);
        for (int i = 0; i < 12; i++)
            if (i is < 4 or > 7)
                pines = pines.Add(Pine(i * 96 - 50, 830 + i * 37 % 30, 130));
        painter.Piece(pines, 0xa0688c, 0x5c4a80, .3f, 2.5f);
        var meadow = Blob("-80 2000  -80 1030  200 990  540 960  880 990  1160 1030  1160 2000")
            .Grass(0, 1080, 986, 56, 90, 4);
        painter.Piece(meadow, 0x3a8088, 0x0c2438, .45f, 3);
        foreach (
            var (x, y, scale) in Triples(
                "540 330 .5  420 420 .42  660 440 .4  330 300 .62  760 330 .6  250 520 .5  "
                    + "840 540 .55  480 540 .3  610 560 .3  150 370 .85  930 400 .9  90 640 1.05  "
                    + "980 690 1.15  210 790 .7  870 820 .7  400 230 .4  690 220 .42"
            )
        )
            painter.Moving(
                Fall(-280, 40 - scale * 16),
                painter => SkyLantern(painter, x, y, scale)
            );
        Monster("Pyogo", 220, 1016, 190);
        Monster("Gaegul", 860, 1020, 210);
        Fireflies(painter, new(40, 1190, 1040, 1420), 16, 3, 0xffe08a);

        // The name must be a key of MonsterPicture.All. The sway pivots on the ground under the
        // monster, so its feet stay put.
        void Monster(string monster, float x, float ground, float size) =>
            painter.Moving(
                Sway(1.5f, 2.4f + x / 2000, x, ground),
                painter => MonsterPicture.All[monster].Draw(painter.Canvas, x, ground, size)
            );
    }

    public static void SkyLantern(SceneryPainter painter, float x, float y, float scale)
    {
        painter.Glow(x, y, 170 * scale, 0xffb84a, .7f);
        var body = Hand(
            "M-44 58 C-64 10 -66 -50 -34 -72 C-14 -84 14 -84 34 -72 C66 -50 64 10 44 58 "
                + "C20 68 -20 68 -44 58 Z",
            x,
            y,
            scale
        );
        // This larger dark shape goes first, and the body then covers all but a rim of 5 * scale.
        painter.Tint(body.Grown(5 * scale), Rgb(0x8a3a1c));
        painter.Shine(body, x, y + 44 * scale, 120 * scale, 0xffffff, 0xffe9a0, 0xffb04a, 0xe8702e);
        painter.Trace(
            Hand("M-20 62 C-34 10 -30 -60 -14 -78 M20 62 C34 10 30 -60 14 -78", x, y, scale),
            Rgb(0xa84a1c, .35f),
            3 * scale
        );
        painter.Canvas.LitEdge(body, Rgb(0xffffff, .8f), 3 * scale);
    }

    public static void Castle(SceneryPainter painter)
    {
        var cone = Hand(
            "M0 -150 C10 -80 40 -30 66 0 C30 12 -30 12 -66 0 C-40 -30 -10 -80 0 -150 Z"
        );
        // Sized for a tower of width 1, then scaled by the real width: a tower 84 wide gets
        // windows about 22 wide and 35 high.
        var window = Arch(-.13f, 0, .13f, .42f);
        // The outer towers come first and the middle one last, because neighbours overlap.
        Tower(-150, 46, 120, 0x5a9ab8, 0x54708e);
        Tower(150, 46, 150, 0x5a9ab8, 0x54708e);
        Tower(-86, 56, 190, 0xf0a050, 0xae7e50);
        Tower(92, 52, 170, 0xf0a050, 0xae7e50);
        Tower(0, 84, 260, 0xe8604a, 0xa94a4c);

        void Tower(float x, float width, float height, uint high, uint low)
        {
            painter.Piece(Box(x - width / 2, -height, x + width / 2, 20), 0xf8d0b0, 0xc08a90, .3f);
            // The cone is 132 wide, so a scale of width / 100 makes the roof overhang the wall by
            // 16% on each side.
            painter.Piece(cone.Moved(x, -height, width / 100), high, low, .3f);
            painter.Lit(
                window.Moved(x, -height * .75f, width).Add(window.Moved(x, -height * .35f, width)),
                16
            );
        }
    }
}
