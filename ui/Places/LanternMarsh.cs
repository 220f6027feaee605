/*
 * Paints a sunset marsh with a windmill, lamp posts and willows, for a backdrop and for a board.
 * Sceneries passes the palette and the callbacks Behind, Above, Before and Board to ScenerySet,
 * and each draws on the painter it is given. Drawing order gives the depth, so the far things come
 * first. Windmill draws around its own foot and is put in place by its callers, while LampPost
 * takes a position. Clouds and Sails return paths and draw nothing.
 */
using static MorvellanUI.BoardFrame;
using static MorvellanUI.LayerMotion;
using static MorvellanUI.SceneryProps;

namespace MorvellanUI;

/// <summary>The scenery of act 2: a marsh with a windmill at sunset.</summary>
public static class LanternMarsh
{
    /// <summary>
    /// LanternMorning draws with this palette too, so a change here also reaches that picture.
    /// </summary>
    public static readonly SceneryPalette Colours = new(
        sky: [0xffe6b0, 0xff9f6a, 0xb5688a, 0x3d3a6e],
        papers: [0xb97a92, 0x544a80, 0x161a38],
        light: 0xffc88a
    );

    public static readonly ScenerySet Sceneries = new(Colours, Behind, Above, Before, Board);

    static void Behind(SceneryPainter painter)
    {
        painter.Sky(540, 600, 760);
        painter.Sun(540, 560, 222);
        painter.Tint(Clouds(), Mix(Colours.Sky[2], Colours.Sky[1], .5f).Fade(.8f));
        var moor = Ground(690, 40, ScenerySet.Bottom, 5);
        // Each pair is a tree on the moor: a trunk and three discs whose sizes follow its height.
        // A height of 44 gives a middle disc of radius 11.4 and side discs of 8.8.
        foreach (var (x, height) in Pairs("120 60  250 44  330 38  470 30  890 50  990 64"))
            moor = moor.Strip((x, 700, 7), (x + 2, 700 - height, 4))
                .Disc(x, 694 - height, height * .26f)
                .Disc(x - height * .2f, 702 - height, height * .2f)
                .Disc(x + height * .24f, 700 - height, height * .2f);
        painter.Lay(moor, 0);
        // This mound peaks at x 720, where the windmill stands.
        painter.Lay(Blob("560 760  640 716  720 706  800 716  880 760"), .8f);
        painter.Put(Windmill, 720, 730);
        painter.Haze(560, 780, .30f);
        var bank = Ground(728, 10, ScenerySet.Bottom, 8)
            .Reeds(0, 330, 744, 110, 34, 3)
            .Reeds(800, 1080, 744, 130, 30, 4);
        // The remainders vary the plants without chance: on the left the heights run 150, 187,
        // 164, 201, 178 and the last argument -5, 0, 5, -5, 0.
        for (int i = 0; i < 5; i++)
            bank = bank.Cattail(30 + i * 62, 744, 150 + i * 37 % 60, (i % 3 - 1) * 5)
                .Cattail(830 + i * 58, 744, 140 + i * 47 % 80, (i % 3 - 1) * 5);
        painter.Lay(bank, 1.7f);
        painter.Moving(
            Breathe(.6f, 5),
            painter => painter.Tint(Ripples(742, 800, 5.2f, 90, 280, 4), Colours.Sky[1].Fade(.75f))
        );
        painter.Cover();
        foreach (var (x, y, side) in Triples("372 470 1  1004 520 -1  66 540 1"))
            LampPost(painter, x, y, side);
        // Must follow the lamp posts. Their feet are at y + 360, so 830 to 900, and the stage,
        // which starts at 786, hides them.
        LandingStage(painter);
    }

    /// <summary>Long, thin clouds in front of the sun.</summary>
    static SKPath Clouds()
    {
        var clouds = new SKPath();
        foreach (
            var (x, y, half) in Triples(
                "400 628 150  660 590 120  160 470 130  930 430 150  500 470 95"
            )
        )
            clouds = clouds.Strip(
                (x - half, y, 0),
                (x - half / 2, y - 2, 11),
                (x + half / 2, y + 2, 13),
                (x + half, y + 3, 0)
            );
        return clouds;
    }

    static void LandingStage(SceneryPainter painter)
    {
        var floor = Box(-40, 786, 1120, ScenerySet.Bottom);
        painter.Lay(floor, 2.3f, 3);
        SKPath gaps = new(),
            edges = new();
        for (int i = -9; i <= 9; i++)
        {
            gaps = gaps.Lines((540 + i * 66, 786), (540 + i * 104, ScenerySet.Bottom));
            edges = edges.Lines((543 + i * 66, 786), (543 + i * 104, ScenerySet.Bottom));
        }
        painter.Trace(gaps, painter.Paper(4).Fade(.55f), 3.5f, floor);
        painter.Trace(edges, Mix(painter.Paper(2), Colours.Light, .4f).Fade(.35f), 1.5f, floor);
    }

    /// <summary>
    /// Draws willows in the upper corners. <see cref="LotusLake"/> uses them too.
    /// </summary>
    public static void Above(SceneryPainter painter)
    {
        var willow = Strip("-40 190 70  120 232 44  300 214 20  420 236 4")
            .Strip("1120 190 60  980 226 36  820 212 14  740 226 4");
        // Nine strands hang from the left branch, shorter towards the middle but uneven: the first
        // three are 250, 283 and 256 long, the last 94.
        for (int i = 0; i < 9; i++)
            willow = willow.Willow(
                6 + i * 44,
                214 + i % 3 * 8,
                250 - i * 20 + i * 53 % 60,
                .05f,
                i
            );
        // The last argument runs from 20 to 26 here and from 0 to 8 on the left, so no two strands
        // share it.
        for (int i = 0; i < 7; i++)
            willow = willow.Willow(
                1076 - i * 44,
                210 + i % 3 * 8,
                210 - i * 20 + i * 53 % 60,
                -.05f,
                i + 20
            );
        painter.Lay(willow, 3);
    }

    static void Before(SceneryPainter painter)
    {
        // The pivot lies at the foot of the clump, so the tips move most. The second argument
        // differs from that of the right clump, which keeps the two out of step.
        painter.Moving(
            Sway(1.2f, 4.2f, 40, 1020),
            painter =>
                painter.Lay(
                    new SKPath()
                        .Reeds(-30, 150, 1020, 260, 16, 5)
                        .Cattail(20, 1020, 330, 3)
                        .Cattail(74, 1020, 250, 8),
                    4.3f
                )
        );
        painter.Moving(
            Sway(1.2f, 4.8f, 1040, 1020),
            painter =>
                painter.Lay(
                    new SKPath()
                        .Reeds(930, 1110, 1020, 260, 16, 6)
                        .Cattail(1050, 1020, 340, -3)
                        .Cattail(1000, 1020, 240, -9),
                    4.3f
                )
        );
    }

    static void Board(SceneryPainter painter)
    {
        Terraces(painter, terrace => Blob(Hollow(terrace, 20, 190, 4)), Shore);
        painter.Put(Windmill, 132, 1400, .76f);
        foreach (var (x, y) in Pairs("992 1060  910 1200  820 1350"))
            LampPost(painter, x, y, -1, 150);
        // These are not laid here but handed to Knolls.
        var plants = new SKPath()
            .Reeds(-20, 300, 1440, 120, 22, 5)
            .Reeds(780, 1100, 1440, 120, 22, 6);
        foreach (
            var (x, y, height) in Triples("30 1420 190  250 1470 150  860 1450 170  1040 1420 210")
        )
            plants = plants.Cattail(x, y, height, (x - 540) * .01f);
        Knolls(painter, plants);
        Corners(painter, Above);

        void Shore(int terrace)
        {
            var reeds = new SKPath();
            foreach (int row in (int[])[820, 960, 1110, 1260])
            {
                // Each terrace shifts its rows down by 17, so the clumps of neighbouring terraces
                // do not line up: row 820 is at 854 on terrace 2.
                float y = row + terrace * 17,
                    x = Slope(terrace, y);
                // The second clump mirrors the first across a width of 1080: 1080 - (x + 10) is
                // 1070 - x. Its last argument is one higher, so it does not repeat the first. The
                // cattail stands left on even terraces with a lean of 4, and right on odd ones
                // with -4.
                reeds = reeds
                    .Reeds(x - 90, x + 10, y + 20, 80, 9, terrace + row)
                    .Reeds(1070 - x, 1170 - x, y + 20, 80, 9, terrace + row + 1)
                    .Cattail(
                        terrace % 2 == 0 ? x - 30 : 1110 - x,
                        y + 20,
                        120,
                        4 - terrace % 2 * 8
                    );
            }
            painter.Lay(reeds, 1 + terrace * .65f);
        }
    }

    public static void Windmill(SceneryPainter painter)
    {
        var tower = Poly("-42 -370  42 -370  66 0  -66 0")
            .Blob("-56 -364  -30 -412  0 -430  30 -412  56 -364  0 -354")
            .Box(-70, -232, 70, -220, 4)
            .Box(-70, -256, 70, -250, 3);
        // Seven railing posts, from -252 to -230, overlap the rail above and the deck below by 2
        // each.
        for (int x = -68; x < 70; x += 22)
            tower = tower.Box(x, -252, x + 4, -230);
        painter.Lay(tower, 1.15f);
        painter.Lit(Arch(-14, -330, 14, -286));
        painter.Lit(Arch(-30, -170, -8, -134));
        painter.Lit(Arch(4, -86, 38, -18));
        // The turning point and the shift of the sails must be the same spot, or the sails would
        // swing around the hub instead of spinning on it.
        painter.Moving(Turn(28, 0, -388), painter => painter.Lay(Sails().Moved(0, -388), 2));
    }

    static SKPath Sails()
    {
        // One sail pointing up, from which ten windows in five rows of two are cut.
        var sail = Poly("4 -42  50 -46  46 -190  3 -188");
        for (int row = 0; row < 5; row++)
        for (int column = 0; column < 2; column++)
        {
            float x = 9 + column * 22,
                y = -73 - row * 27;
            sail = sail.Without(Box(x, y, x + 16, y + 18));
        }
        // The spar starts at the centre and joins the sail, which begins 42 out, to the hub of
        // radius 13.
        sail = sail.Join(Poly("-4 0  4 0  3 -190  -3 -190"));
        var sails = Disc(0, 0, 13);
        for (int i = 0; i < 4; i++)
            sails = sails.Join(sail.Turned(24 + i * 90));
        return sails;
    }

    public static void LampPost(
        SceneryPainter painter,
        float x,
        float y,
        float side,
        float height = 360
    )
    {
        // The foot is at y + height, and side, 1 or -1, mirrors the hook. Height moves just the
        // two lowest points, so a post of 150 keeps the same hook as one of 360, and the lantern
        // still fits at 42 of the hook's 46.
        var post = Strip(
            (x, y + height, 15),
            (x + 5 * side, y + height * .45f, 12),
            (x - 4 * side, y - 20, 11),
            (x + 20 * side, y - 44, 9),
            (x + 46 * side, y - 34, 6)
        );
        painter.Lay(post, 2.6f);
        Lantern(painter, x + 42 * side, y, 1, 3, 36);
    }
}
