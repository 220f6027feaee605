using static MorvellanUI.LayerMotion;
using static MorvellanUI.SceneryProps;

namespace MorvellanUI;

/// <summary>
/// The background of the shop: a snail that carries a stall. The main subject is above y 1000.
/// </summary>
public static class SnailShop
{
    static readonly SKColor edge = Rgb(0x3a1f34);

    public static readonly Scenery Picture = new(LanternMarsh.Colours, Lay);

    static void Lay(SceneryPainter painter)
    {
        FernWood.Wood(new(painter.Canvas, painter.Colours, 0, 1160), 9);
        painter.Glow(430, 620, 620, 0xffd890, .85f);
        var ground = Blob("-80 2000  -80 960  300 930  700 936  1160 966  1160 2000")
            .Grass(0, 1080, 940, 60, 70, 3);
        painter.Piece(ground, 0x54487e, 0x141a38, .45f, 3);
        EyeStalk(painter, 866, 846, 548, 8);
        EyeStalk(painter, 904, 952, 556, -8);
        painter.Cover();
        Body(painter);
        Shell(painter);
        ShopFront(painter);
        LightOnGround(painter);
        var near = Blob(
                "-80 2000  -80 1120  60 1100  260 1180  540 1210  820 1180  1020 1100  1160 1120  "
                    + "1160 2000"
            )
            .Reeds(-20, 170, 1130, 190, 22, 5)
            .Reeds(930, 1100, 1130, 170, 20, 6);
        painter.Piece(near, 0x33336a, 0x141a38, .45f, 2.5f);
        painter.Trace(Hand("M-20 250 C300 380 760 380 1100 230"), Rgb(0x24264e), 5);
        foreach (
            var (x, y) in Pairs("90 286  240 322  400 340  560 342  720 326  870 298  1010 260")
        )
            SwingingLantern(painter, x, y + 12, .9f, 4, 12);
    }

    static void EyeStalk(SceneryPainter painter, float foot, float x, float y, float lid) =>
        painter.Moving(
            Sway(2.5f, 3.8f + x / 1000, foot, 660),
            painter =>
            {
                var stalk = Strip((foot, 660, 30), ((foot + x) / 2, 610, 22), (x, y + 10, 20));
                painter.Tint(stalk.Grown(7), edge);
                painter.Piece(stalk, 0xf8d8ac, 0xe0a880, 0);
                painter.Canvas.OpenEye(new(x, y - 8, 27, .35f, lid), Rgb(0xffe08a));
            }
        );

    static void LayEdged(SceneryPainter painter, SKPath sheet, uint high, uint low)
    {
        painter.Canvas.Shadow(sheet, 9, 17, .5f);
        painter.Tint(sheet.Grown(7), edge);
        painter.Piece(sheet, high, low, 0, 4);
    }

    static void Body(SceneryPainter painter)
    {
        var body = Blob(
            "40 1004  180 950  420 900  660 900  776 850  806 740  820 660  884 624  950 656  "
                + "966 730  952 820  930 910  890 980  760 1012  400 1016  160 1016"
        );
        LayEdged(painter, body, 0xfbdcb0, 0xc08878);
        var sole = Cut(waves =>
        {
            for (int i = 0; i < 15; i++)
                waves.AddArc(new(80 + i * 54, 984, 134 + i * 54, 1030), 180, 180);
        });
        painter.Trace(sole, Rgb(0x8a5058, .45f), 4, body);
        painter.Glow(918, 742, 40, 0xff7a6a, .55f);
        painter.Trace(Hand("M886 756 Q914 790 946 752"), edge, 6);
    }

    static void Shell(SceneryPainter painter)
    {
        var shell = Blob(
            "112 700  150 500  290 372  470 340  640 420  740 590  740 780  650 920  440 950  "
                + "220 930"
        );
        LayEdged(painter, shell, 0xf4a870, 0x9a4a54);
        var whorls = Hand(
            "M736 560 C690 400 520 330 380 372 C220 420 150 560 176 760 C190 850 220 900 250 930 "
                + "M700 840 C740 640 640 440 470 426 C330 420 230 520 214 660"
        );
        painter.Trace(whorls, Rgb(0x6a2a3c, .45f), 12, shell);
        painter.Trace(whorls.Moved(0, 8), Rgb(0xffe0b0, .4f), 4, shell);
    }

    static void ShopFront(SceneryPainter painter)
    {
        var room = Arch(232, 470, 632, 900);
        painter.Tint(room.Grown(10), edge);
        painter.Shine(room, 432, 640, 300, 0xfffbe0, 0xffe09a, 0xf2a04a, 0xa8502e);
        painter.Piece(Box(236, 722, 628, 736, 3), 0xb87848, 0x7a4430);
        Ware("round-potion", 262, 640, 84, new(0xff8a9a, 0xb0305a, 0xffe0f0));
        Ware("crystal-ball", 350, 634, 90, new(0xa8c8ff, 0x4a58b8, 0xf0f6ff));
        Ware("gem-pendant", 440, 640, 84, new(0x8ae0b0, 0x1f7a5a, 0xe8fff0));
        Ware("candle-light", 522, 638, 86, new(0xffd070, 0xb8601a, 0xfff6d0));
        Ware("spell-book", 270, 766, 112, new(0x6cc6dc, 0x1f6a88, 0xfff0c8));
        Ware("cut-diamond", 388, 780, 92, new(0xbff0ff, 0x2f8fc8, 0xffffff));
        Ware("wrapped-sweet", 482, 772, 104, new(0xffb0c8, 0xc04a78, 0xffffff));
        painter.Piece(Box(196, 874, 668, 908, 8), 0xd8935a, 0x84482e, .5f, 3);
        for (int i = 0; i < 8; i++)
        {
            var awning = Hand("M0 0 L62 0 L62 96 C62 130 0 130 0 96 Z", 182 + i * 62.5f, 500);
            if (i % 2 == 0)
                painter.Piece(awning, 0xf0604a, 0xb42c26, .4f);
            else
                painter.Piece(awning, 0xfff3dc, 0xe0c4a0, .4f);
        }
        painter.Piece(Box(172, 486, 692, 510, 10), 0xd8935a, 0x84482e, .4f);
        SwingingLantern(painter, 200, 640, 1, 4, 40);
        SwingingLantern(painter, 664, 640, 1, 4, 40);

        void Ware(string icon, float x, float y, float size, Tones tones) =>
            painter.Canvas.Lantern(icon, x, y, size, tones, 20);
    }

    static void LightOnGround(SceneryPainter painter)
    {
        painter.Canvas.Save();
        painter.Canvas.Scale(1, .22f, 0, 1090);
        painter.Glow(430, 1090, 520, 0xffc070, .5f);
        painter.Canvas.Restore();
    }
}
