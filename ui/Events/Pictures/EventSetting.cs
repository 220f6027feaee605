using static MorvellanUI.EventStage;
using static MorvellanUI.SceneryProps;

namespace MorvellanUI;

/// <summary>The landscape or room behind and before the figures of an event's picture.</summary>
sealed record EventSetting(
    SceneryPalette Colours,
    Action<SceneryPainter, int> Behind,
    Action<SceneryPainter, int>? Before = null
)
{
    const float Horizon = 455;

    public static readonly EventSetting Forest = new(FernWood.Colours, Trees, Ferns),
        DuskForest = Forest with { Colours = LanternMarsh.Colours },
        NightForest = Forest with { Colours = GreenDoor.Colours },
        AutumnForest = Forest with { Colours = KilnHills.Colours },
        Meadow = new(FernWood.Colours, Hills, Tufts),
        Sunset = Meadow with { Colours = KilnHills.Colours },
        Rain = new(PaperSnow.Colours, Shower, Tufts),
        Starlight = new(MoonAttic.Colours, StarryHills, Tufts),
        Marsh = new(LanternMarsh.Colours, Water, Rushes),
        Shore = Marsh with { Colours = GreenDoor.Colours },
        Winter = new(PaperSnow.Colours, Drifts),
        Cave = new(MoonAttic.Colours, Vault),
        Burrow = Cave with { Colours = KilnHills.Colours },
        Room = new(ReadingDesk.Colours, Parlour),
        NightRoom = Room with { Colours = MoonAttic.Colours };

    static void Sky(SceneryPainter painter, int seed)
    {
        float x = 400 + seed * 37 % 280;
        painter.Sky(x, 310, 720);
        painter.Sun(x, 280, 170);
    }

    static void Floor(SceneryPainter painter, int seed)
    {
        painter.Haze(Horizon - 130, Horizon + 50, .35f);
        painter.Lay(Ground(Horizon + 8, 16, Bottom, seed + 2), 2.2f, 3);
        painter.Tint(Oval(540, Footing + 14, 470, 46), painter.Colours.Light.Fade(.16f));
    }

    static void Trees(SceneryPainter painter, int seed)
    {
        Sky(painter, seed);
        var far = Ground(420, 40, Bottom, seed);
        foreach (float x in Numbers("190 330 790 900"))
            far = far.Tree(x + seed % 50, 470, 560, 26, seed + (int)x, 34);
        painter.Lay(far, .2f);
        painter.Lay(
            new SKPath().Tree(50, 500, 620, 54, seed, 46).Tree(1030, 500, 620, 60, seed + 1, 46),
            1.9f
        );
        Floor(painter, seed);
    }

    static void Hills(SceneryPainter painter, int seed)
    {
        Sky(painter, seed);
        float shift = seed % 90;
        painter.Piece(
            Cloud(130 + shift, 130, 1.1f).Add(Cloud(950 - shift, 90, .9f)),
            painter.Colours.Sky[0],
            painter.Colours.Sky[1],
            .15f
        );
        RollingLand(painter, seed);
    }

    static void StarryHills(SceneryPainter painter, int seed)
    {
        painter.Sky(540, 440, 620);
        painter.Stars(70, seed, 360);
        RollingLand(painter, seed);
    }

    static void Shower(SceneryPainter painter, int seed)
    {
        painter.Sky(540, 380, 600);
        RollingLand(painter, seed);
        var random = new Random(seed);
        var drops = new SKPath();
        for (int i = 0; i < 70; i++)
        {
            float x = random.Between(0, 1100),
                y = random.Between(40, 500);
            drops = drops.Lines((x, y), (x - 10, y + 34));
        }
        painter.Trace(drops, SKColors.White.Fade(.55f), 4);
        painter.Lay(Cloud(110, 50, 1.9f).Add(Cloud(540, 20, 1.8f)).Add(Cloud(960, 50, 2)), 2);
    }

    static void RollingLand(SceneryPainter painter, int seed)
    {
        painter.Lay(Ground(370, 110, Bottom, seed, 3), 0);
        var near = Ground(425, 50, Bottom, seed + 1);
        foreach (var (x, size) in Pairs("-40 210  90 130  860 120  940 220"))
            near = near.Join(Pine(x + seed % 30, 450 - size, size));
        painter.Lay(near, 1.1f);
        Floor(painter, seed);
    }

    static void Water(SceneryPainter painter, int seed)
    {
        Sky(painter, seed);
        painter.Lay(Ground(370, 40, Bottom, seed), 0);
        painter.Lay(
            Box(0, 400, 1080, Bottom)
                .Reeds(0, 280, 410, 120, 22, seed)
                .Reeds(820, 1080, 410, 130, 22, seed + 1),
            1.2f
        );
        painter.Tint(Ripples(408, 470, 6, 80, 380, seed), painter.Colours.Sky[0].Fade(.7f));
        var willows = new SKPath();
        for (int i = 0; i < 5; i++)
            willows = willows
                .Willow(10 + i * 46, -10, 270 - i * 42, .05f, seed + i)
                .Willow(1070 - i * 46, -10, 250 - i * 40, -.05f, seed - i);
        painter.Lay(willows, 2.6f);
        painter.Lay(Ground(482, 12, Bottom, seed + 2), 2.4f, 3);
    }

    static void Drifts(SceneryPainter painter, int seed)
    {
        Hills(painter, seed);
        painter.Piece(Ground(Horizon, 22, Bottom, seed + 3), 0xffffff, 0x9cc4e0);
        painter.Stars(50, seed, Horizon);
    }

    static void Vault(SceneryPainter painter, int seed)
    {
        painter.Sky(540, 350, 560);
        var random = new Random(seed);
        for (int ring = 0; ring < 3; ring++)
        {
            var rim = new (float, float)[22];
            for (int i = 0; i < rim.Length; i++)
            {
                float angle = i * MathF.Tau / rim.Length,
                    reach = (.74f + ring * .15f) * random.Between(.92f, 1.06f);
                rim[i] = (
                    540 + MathF.Cos(angle) * 540 * reach,
                    380 + MathF.Sin(angle) * 380 * reach
                );
            }
            painter.Lay(Box(-20, -20, 1100, Bottom + 20).Without(Poly(rim)), .8f + ring * 1.2f, 3);
        }
        Floor(painter, seed);
    }

    static void Parlour(SceneryPainter painter, int seed)
    {
        painter.Sky(540, 320, 680);
        var stripes = new SKPath();
        for (int x = 20; x < Scenery.Width; x += 90)
            stripes = stripes.Box(x, 0, x + 36, Horizon);
        painter.Tint(stripes, painter.Paper(2).Fade(.14f));
        painter.Lay(Box(0, 380, 1080, Horizon), 1.2f);
        var window = Arch(110, 90, 270, 310);
        painter.Lay(window.Grown(14), 2.6f);
        painter.Piece(window, 0x1c2a5c, 0x3d7682, 0);
        painter.Lit(Disc(222, 160, 26).Without(Disc(208, 150, 24)));
        painter.Trace(Lines("190 90  190 310").Lines("110 220  270 220"), painter.Paper(2.6f), 8);
        Lantern(painter, 900 + seed % 60, 90, 1.7f, 3, 100);
        var floor = Box(0, Horizon, 1080, Bottom);
        painter.Lay(floor, 2.2f, 3);
        var gaps = new SKPath();
        for (int i = -7; i <= 7; i++)
            gaps = gaps.Lines((540 + i * 80, Horizon), (540 + i * 120, Bottom));
        painter.Trace(gaps, painter.Paper(4).Fade(.5f), 3.5f, floor);
    }

    static void Ferns(SceneryPainter painter, int seed)
    {
        Fireflies(painter, new(60, 80, 1020, 440), 9, seed, 0xffe7a6);
        painter.Lay(
            new SKPath()
                .Frond(-10, 640, -1.25f, 250, .6f, 9, 50, 13)
                .Frond(20, 650, -.7f, 210, .5f, 8, 44, 12)
                .Twin(),
            4.4f
        );
    }

    static void Tufts(SceneryPainter painter, int seed) =>
        painter.Lay(
            new SKPath()
                .Grass(-10, 210, 620, 100, 22, seed)
                .Grass(870, 1090, 620, 100, 22, seed + 1),
            4.2f
        );

    static void Rushes(SceneryPainter painter, int seed) =>
        painter.Lay(
            new SKPath().Reeds(-20, 110, 620, 170, 12, seed).Cattail(30, 620, 260, 4).Twin(),
            4.3f
        );
}
