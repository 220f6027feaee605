/*
 * Describes the scenery behind a story's cast as a palette and three drawing callbacks, which
 * StoryScene lays as sky, far and near before the book and the figures. Each property or method
 * builds a new record, and nothing is drawn until a sheet is painted. Wood, Marsh and Room
 * variants share their drawing and differ in palette, stars or the view outside. Within a callback
 * the order of calls is the depth: what stands behind is laid first, and ground laid later hides
 * its foot. Shapes that look random come from fixed seeds, so a repaint gives the same picture.
 */
using static MorvellanUI.LayerMotion;
using static MorvellanUI.SceneryProps;

namespace MorvellanUI;

/// <summary>
/// The upright background of a story's scene, in three sheets. Where a setting takes an x, its
/// landmark stands there; 0 leaves the landmark out.
/// </summary>
sealed record StorySetting(
    SceneryPalette Colours,
    Action<SceneryPainter> Sky,
    Action<SceneryPainter> Far,
    Action<SceneryPainter> Near
)
{
    /// <summary>
    /// Lower end of the ground shapes. The book's table is painted later, from 1400 down, and hides
    /// their cut edge with 40 to spare; a value above the table's top would leave a gap.
    /// </summary>
    const float Base = 1440;

    /// <summary>
    /// Heaven and Marsh read Sky[0] and Sky[1], so a sky needs at least two colours; beyond that
    /// the number is free, as the fours and fives here show.
    /// </summary>
    static readonly SceneryPalette evening =
            new(
                sky: [0xfff4cc, 0xffbc7a, 0xc8688c, 0x54438e, 0x1c2050],
                papers: [0xf4a078, 0x8a5a94, 0x143f54],
                light: 0xffe0b0
            ),
        night =
            new(
                sky: [0xd8f0e0, 0x6aaab8, 0x2f5c8c, 0x141c48],
                papers: [0x5a94a8, 0x24547a, 0x0a1c34],
                light: 0xc8f0e8
            ),
        morning =
            new(
                sky: [0xfffbe4, 0xffd890, 0xf59a80, 0xa066a0, 0x4a468c],
                papers: [0xe89a8a, 0x8a5c88, 0x1c4a5c],
                light: 0xffe8b8
            ),
        rainy =
            new(
                sky: [0xdce8e4, 0x9ab4c4, 0x5a6c9c, 0x2a2c5c],
                papers: [0x8494b4, 0x48507e, 0x161a38],
                light: 0xdcecf0
            ),
        darkStudy =
            new(
                sky: [0xb8b0e8, 0x6a62b0, 0x38346e, 0x181a3c],
                papers: [0x5a5494, 0x342e60, 0x14122a],
                light: 0xc8c0f4
            );

    /// <summary>The whole book at sunset, with landmarks of the acts.</summary>
    public static StorySetting Panorama =>
        new(
            evening,
            painter =>
            {
                // Any stars at all keep Heaven from drawing clouds. The moon must follow, or the
                // sky would paint it out.
                Heaven(painter, 700, 940, 215, stars: 70);
                HangingMoon(painter, 820, 330, .82f);
            },
            painter =>
            {
                // The ship brings its own palette in place of the evening one, as do the windmill
                // and the tree house. These landmarks grow as they come nearer: .5 at 1046, .62 at
                // 1180 and 1 at 1290.
                painter.Put(PaperSnow.Ship, 930, 1046, .5f, PaperSnow.Colours);
                painter.Cover();
                painter.Lay(Ground(1030, 70, Base, 2), 0, 2.5f);
                painter.Put(LanternMarsh.Windmill, 430, 1180, .62f, LanternMarsh.Colours);
            },
            painter =>
            {
                painter.Lay(Ground(1150, 50, Base, 5, 3).Reeds(820, 1090, 1160, 110, 18, 3), 1.8f);
                painter.Put(FernWood.TreeHouse, 150, 1290, 1, FernWood.Colours);
                painter.Cover();
                Meadow(painter);
            }
        );

    /// <summary>Sky lanterns over the castle.</summary>
    public static StorySetting Morning =>
        new(
            morning,
            painter =>
            {
                // Sky, rays and sun share the centre 540, 860 and must move together. The sun
                // comes last and covers the point where the rays meet.
                painter.Sky(540, 860, 1150);
                painter.Tint(Rays(540, 860, 1400, 14, .11f), Rgb(0xfff6d0, .22f));
                painter.Sun(540, 860, 270);
            },
            painter =>
            {
                Hills(painter, 7);
                painter.Put(LanternMorning.Castle, 540, 1040, 1.25f);
                // Each lantern is drawn by the painter that Moving hands to the inner callback,
                // which hides the outer one of the same name. Drift's second number grows with the
                // size: .6 gives 12 and 1.2 gives 15, so large and small lanterns do not move
                // alike.
                foreach (
                    var (x, y, scale) in Triples(
                        "150 330 1.1  400 220 .6  700 300 .8  930 470 1.2  260 640 .7  830 720 .6  90 800 .8"
                    )
                )
                    painter.Moving(
                        Drift(16, 9 + scale * 5),
                        painter => LanternMorning.SkyLantern(painter, x, y, scale)
                    );
            },
            painter =>
            {
                painter.Lay(Pines(1130, 190), 1.8f);
                Meadow(painter);
            }
        );

    public static StorySetting Door =>
        new(
            GreenDoor.Colours,
            painter =>
            {
                painter.Sky(540, 740, 1050);
                painter.Stars(90, 4, 1100, twinkling: true);
                Overhead(painter, GreenDoor.Above);
            },
            painter =>
            {
                // Tunnel and ring share place and scale, and the sky is centred there too. The
                // ring goes last so that it frames the tunnel.
                painter.Put(GreenDoor.Tunnel, 540, 740, 1.45f);
                painter.Cover();
                painter.Put(GreenDoor.Ring, 540, 740, 1.45f);
            },
            painter =>
            {
                // Stairs from back to front: the first spans 300 to 780 from 1130 down, the fifth
                // -60 to 1140 from 1330 down. Each covers the lower part of the one before, so the
                // loop must run this way.
                for (int step = 0; step < 5; step++)
                    painter.Lay(
                        Box(300 - step * 90, 1130 + step * 50, 780 + step * 90, Base, 6),
                        1.4f + step * .4f,
                        3
                    );
            }
        );

    /// <summary>
    /// Without stars, Heaven fills the sky with clouds.
    /// </summary>
    public static StorySetting Wood(float x = 0) => Forest(FernWood.Colours, x, stars: 0);

    public static StorySetting NightWood(float x = 0) => Forest(night, x, stars: 90);

    /// <summary>
    /// Swapping the palette is enough, because the sheets read painter.Colours when painted and
    /// StoryScene makes the painter from this record's Colours. Colours written out in the drawing,
    /// such as the fireflies', stay as they are.
    /// </summary>
    public static StorySetting RainyMarsh(float x = 0) => Marsh(x) with { Colours = rainy };

    public static StorySetting Marsh(float x = 0) =>
        new(
            LanternMarsh.Colours,
            painter =>
            {
                Heaven(painter, Opposite(x), 860, 280);
                Overhead(painter, LanternMarsh.Above);
            },
            painter =>
            {
                // The windmill's foot at 1090 lies below the ground's top near 1060, so the ground
                // must come second to hide it.
                Landmark(painter, LanternMarsh.Windmill, x, 1090, 1.35f);
                painter.Lay(Ground(1060, 30, Base, 4), .5f);
                // Water from 1120 down covers the lower ground and leaves a strip of far bank
                // above it. Its fill is Sky[1], so it follows the palette in the rain as well.
                painter.Piece(
                    Box(-20, 1120, 1100, Base),
                    painter.Colours.Sky[1],
                    painter.Paper(1.4f),
                    .1f
                );
                painter.Tint(Ripples(1140, 1300, 22, 110, 320, 3), Rgb(0xfff0c8, .6f));
            },
            painter =>
            {
                // Reeds grow at both edges and leave 240 to 860 open for the cast.
                painter.Lay(
                    new SKPath()
                        .Reeds(-20, 240, 1330, 380, 14, 2)
                        .Reeds(860, 1100, 1330, 340, 14, 5),
                    2.4f
                );
                painter.Lay(Ground(1310, 24, Base, 8).Grass(0, 1080, 1320, 60, 70, 2), 3);
                Fireflies(painter, new(60, 500, 1020, 1100), 8, 2, 0xffe08a);
            }
        );

    public static StorySetting Snow(float x = 0) =>
        new(
            PaperSnow.Colours,
            painter =>
            {
                Heaven(painter, Opposite(x), 620, 190);
                // The halo repeats the sun's centre and must move with it; its radius of 330
                // leaves 140 between it and the sun's edge.
                painter.Trace(Disc(Opposite(x), 620, 330), SKColors.White.Fade(.35f), 9);
                Overhead(painter, PaperSnow.Above);
            },
            painter =>
            {
                // Mountains end at 1200 and the ship stands at 1150, so both go down before the
                // snow from 1130 that buries their feet.
                Peaks(painter, "60 760 300  330 900 260  760 860 300  1030 720 300", 0);
                Landmark(painter, PaperSnow.Ship, x, 1150, 1.15f);
                painter.Piece(Ground(1130, 50, Base, 6), 0xe8f8fc, 0x8ab8d4, .25f);
            },
            painter =>
            {
                // Pairs of x and height keep the pines to the sides. They stand at 1300, just
                // under the top of the snow that is laid next.
                foreach (var (at, height) in Pairs("30 520  140 330  960 350  1060 560"))
                    PaperSnow.SnowPine(painter, at, 1300, height, 2.6f);
                painter.Piece(Ground(1280, 44, Base, 3, 3), 0xffffff, 0x7aa8cc, .3f);
                PaperSnow.Snowfall(painter);
            }
        );

    public static StorySetting Kiln =>
        new(
            KilnHills.Colours,
            painter =>
            {
                Heaven(painter, 600, 760, 380);
                Overhead(painter, KilnHills.Above);
            },
            painter =>
            {
                // The skull is painted before the hills so that they rise in front of it.
                painter.Put(KilnHills.Skull, 170, 1060, .8f);
                painter.Cover();
                Hills(painter, 4);
            },
            painter =>
            {
                painter.Lay(Ground(1200, 80, Base, 9, 5), 2);
                // The lit arches lie between two grounds: over the farther one, which would hide
                // them, and under the nearer one from 1320.
                painter.Lit(Arch(60, 1220, 100, 1280).Arch(960, 1230, 1004, 1296), 24, 0xff9a40);
                painter.Lay(Ground(1320, 30, Base, 2), 3.2f);
                Fireflies(painter, new(40, 300, 1040, 1100), 14, 6, 0xffc060);
            }
        );

    /// <summary>The attic, whose landmark is the stairway. The moon hangs opposite.</summary>
    public static StorySetting Attic(float x = 0) =>
        new(
            MoonAttic.Colours,
            painter =>
            {
                painter.Sky(540, 820, 1050);
                painter.Stars(110, 8, 1100, twinkling: true);
                // There is no sun here, so Opposite is not used: a stairway right of 540 sends the
                // moon to 290, and any other x, 0 included, leaves it at 790.
                HangingMoon(painter, x > 540 ? 290 : 790, 330, .8f);
                painter.Put(MoonAttic.Above, 0, -70);
            },
            painter =>
            {
                // The stairway goes down before the bank of clouds, so that its foot at 1130 sinks
                // into the puffs.
                Landmark(painter, MoonAttic.Stairway, x, 1130, 1.9f);
                painter.Lay(CloudBank(1130, 110, 3), .3f, 3);
            },
            painter =>
            {
                painter.Lay(CloudBank(1250, 90, 5), 1.4f, 3);
                painter.Lay(CloudBank(1350, 70, 9), 2.4f, 3);
            }
        );

    /// <summary>The Archmage's study, whose landmark is a tall candle.</summary>
    public static StorySetting Study(float x = 0) => Room(ReadingDesk.Colours, x, evening);

    public static StorySetting DarkStudy(float x = 0) => Room(darkStudy, x, night);

    /// <summary>A row of round puffs as wide as the screen.</summary>
    public static SKPath CloudBank(float y, float radius, int seed)
    {
        // The seed gives the same puffs at each painting. The two Between calls draw from it in
        // turn, height and then radius, so swapping them changes the shape.
        var random = new Random(seed);
        var bank = Box(-60, y, 1140, Base);
        // The radius must be above 0, since the loop steps by it. A step of 1.35 radii is less
        // than two of the smallest puffs, 1.6 radii, so neighbours overlap even at different
        // heights.
        for (float x = -30; x < 1140; x += radius * 1.35f)
            bank = bank.Join(
                Disc(x, y + random.Between(0, radius * .5f), radius * random.Between(.8f, 1.15f))
            );
        // Cuts off puffs that hang below the base: with y 1350 and radius 70 one can reach 1350 +
        // 35 + 80.5 = 1465.5.
        return bank.Without(Box(-300, Base, 1400, Scenery.Height));
    }

    static StorySetting Forest(SceneryPalette colours, float x, int stars) =>
        new(
            colours,
            painter => Heaven(painter, Opposite(x), 760, 250, stars),
            painter =>
            {
                painter.Lay(Pines(1040, 200), .2f);
                painter.Lay(Ground(1140, 60, Base, 3), .9f);
                // Unlike the windmill and the ship, the tree house is laid after the ground, so it
                // stands on it at 1240 with its foot in view.
                Landmark(painter, FernWood.TreeHouse, x, 1240, 1.6f);
            },
            painter =>
            {
                painter.Lay(
                    Strip("-10 1440 230  10 1100 130  -6 600 110  20 -20 100").Twin(),
                    2.4f
                );
                var vines = new SKPath();
                // Pairs of x and length: long vines at the sides and short ones between leave the
                // middle open. Each passes its own x as the last number, so no two share it.
                // Vine's result must be kept, as the loop builds one path.
                foreach (
                    var (at, length) in Pairs(
                        "80 520  150 300  470 150  560 240  660 130  930 330  1000 560"
                    )
                )
                    vines = vines.Vine(at, 0, length, 0, (int)at);
                painter.Lay(vines, 1.8f);
                Overhead(painter, FernWood.Above);
                painter.Lay(Ground(1280, 36, Base, 7).Grass(0, 1080, 1290, 70, 80, 4), 2.2f);
                var ferns = new SKPath()
                    .Frond(40, 1420, -1.3f, 380, .6f, 11, 80, 17, 7)
                    .Frond(20, 1420, -.8f, 300, .6f, 9, 66, 15, 6);
                painter.Piece(ferns.Twin(), 0x6cc49a, 0x1f6a6a, .45f);
                Fireflies(painter, new(120, 380, 960, 1000), 9, 4, 0xffe08a);
            }
        );

    static StorySetting Room(SceneryPalette colours, float x, SceneryPalette outside) =>
        new(
            colours,
            painter =>
            {
                // This sky is the light on the room's wall; the one outside is painted over it,
                // within the window.
                painter.Sky(540, 760, 1100);
                var window = Arch(290, 230, 790, 1130);
                // The clip holds the view inside the arch. Restore must come before the frame is
                // laid, because the frame lies wholly outside that arch and would be cut away.
                painter.Canvas.Save();
                painter.Canvas.ClipPath(window, antialias: true);
                // A second painter on the same canvas gives the view outside its own palette,
                // evening or night, while the room keeps its own.
                var view = new SceneryPainter(painter.Canvas, outside);
                Heaven(view, 560, 900, 150, stars: 140);
                view.Lay(Pines(1060, 130), 1);
                painter.Canvas.Restore();
                // The larger arch minus the window leaves a border 24 wide at the sides and top.
                // The bars cross inside it, the upright one centred on 540.
                var frame = Arch(266, 206, 814, 1150).Without(window);
                painter.Lay(frame.Box(532, 230, 548, 1130).Box(290, 560, 790, 576), 1.8f, 3);
                Overhead(painter, ReadingDesk.Above);
            },
            painter =>
            {
                foreach (int y in (int[])[480, 700, 920, 1140])
                {
                    // Each row is seeded with y + left, from 480 - 24 = 456 to 1140 + 836 = 1976.
                    // The eight sums differ, so the rows do too, yet each stays the same when
                    // repainted.
                    foreach (int left in (int[])[-24, 836])
                        painter.Put(
                            shelf => ReadingDesk.Books(shelf, 0, 0, 6, .9f, y + left),
                            left,
                            y,
                            1.2f
                        );
                    // The board follows its books so that it covers their lower edge.
                    painter.Lay(Box(-40, y, 250, y + 20, 4).Twin(), 1.8f, 2.5f);
                }
            },
            painter =>
            {
                // The desk starts at 1140 and hides the lowest board. Its front edge and then the
                // candle are laid over it.
                painter.Lay(Box(-40, 1140, 1120, Base), 2, 3);
                painter.Lay(Box(-40, 1140, 1120, 1176), 1.2f, 3);
                Landmark(painter, ReadingDesk.Candle, x, 1400, 1.25f);
            }
        );

    /// <summary>
    /// Moves the sun away from the landmark by .6 of its distance from the middle: 800 gives 384
    /// and 250 gives 714. With no landmark the sun stays at 540; without that case 0 would give
    /// 864.
    /// </summary>
    static float Opposite(float x) => x == 0 ? 540 : 540 - (x - 540) * .6f;

    static void Heaven(SceneryPainter painter, float x, float y, float sun, int stars = 0)
    {
        painter.Sky(x, y, 1100);
        // y - sun is the top of the sun's disc, so the stars keep above it.
        painter.Stars(stars, 5, y - sun, twinkling: true);
        painter.Sun(x, y, sun);
        if (stars > 0)
            return;
        var paper = Mix(painter.Colours.Sky[0], painter.Colours.Sky[1], .25f);
        // The paper colour is worked out once from the outer painter, while each cloud is drawn by
        // the one that Moving hands in. Larger clouds get a larger second number: 1.5 gives 20 and
        // .9 gives 17.6.
        foreach (var (across, down, scale) in Triples("250 420 1.5  840 290 1.1  900 590 .9"))
            painter.Moving(
                Drift(22, 14 + scale * 4),
                sky =>
                    sky.Piece(
                        EventStage.Cloud(across, down, scale),
                        paper,
                        sky.Colours.Sky[1],
                        .16f
                    )
            );
    }

    static void HangingMoon(SceneryPainter painter, float x, float y, float scale)
    {
        // Two threads run from the top edge to the moon, which is painted over their ends. The
        // offsets 62, 120 and 90 do not grow with scale; they go with the .8 and .82 that the
        // callers pass.
        painter.Trace(
            Lines((x, 0), (x, y - 120)).Lines((x + 62, 0), (x + 62, y - 90)),
            Cream.Fade(.7f),
            2.5f
        );
        painter.Put(MoonAttic.Moon, x, y, scale);
    }

    /// <summary>Hangs a fight's overhead decoration from the top of the screen.</summary>
    static void Overhead(SceneryPainter painter, Action<SceneryPainter> above) =>
        painter.Put(above, 0, -192);

    static void Landmark(
        SceneryPainter painter,
        Action<SceneryPainter> thing,
        float x,
        float y,
        float scale
    )
    {
        // 0 means no landmark, so one cannot be placed at x = 0 itself; a value close to it can.
        if (x == 0)
            return;
        painter.Put(thing, x, y, scale);
        painter.Cover();
    }

    static void Hills(SceneryPainter painter, int seed) =>
        painter.Lay(Ground(1040, 90, Base, seed), .3f, 2.5f);

    /// <summary>
    /// Uses fixed colours, so the grass looks the same whatever the palette. Both callers lay it
    /// last in their near sheet, in front of everything there.
    /// </summary>
    static void Meadow(SceneryPainter painter) =>
        painter.Piece(
            Ground(1260, 36, Base, 7, 3).Grass(0, 1080, 1270, 56, 80, 4),
            0x3a8a84,
            0x143f54
        );

    static SKPath Pines(float y, float size)
    {
        var pines = Ground(y, 30, Base, 9);
        // Trees whose x falls from 240 to 680 are skipped, which keeps the middle clear. The
        // remainder shifts heights without a Random: x = -100 gives -20, as the sign follows x,
        // and x = 10 gives 10.
        for (float x = -size / 2; x < Scenery.Width; x += size * .55f)
            if (x is < 240 or > 680)
                pines = pines.Add(Pine(x, y - size * .85f + x * 37 % 40, size));
        return pines;
    }

    /// <summary>Draws snowy mountains from triples of x, top and half width.</summary>
    static void Peaks(SceneryPainter painter, string peaks, float depth)
    {
        foreach (var (x, top, half) in Triples(peaks))
        {
            // Mountain and cap are painted together, so a later mountain also covers the cap of an
            // earlier one where they overlap.
            painter.Lay(Poly((x - half, 1200), (x, top), (x + half, 1200)), depth);
            // Half the mountain's width 110 below its top, by similar triangles, so that the cap's
            // outer corners lie on the slopes: top 760 and half 300 give 300 * 110 / 440 = 75. The
            // top must stay well above 1200, where the divisor reaches 0.
            float side = half * 110 / (1200 - top);
            painter.Tint(
                Poly(
                    (x, top),
                    (x + side, top + 110),
                    (x + side * .3f, top + 84),
                    (x - side * .2f, top + 124),
                    (x - side * .5f, top + 90),
                    (x - side, top + 110)
                ),
                SKColors.White.Fade(.9f)
            );
        }
    }
}
