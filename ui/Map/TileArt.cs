/*
 * Builds the stamps for the map's hexagons and figures, each from a key, the area it may fill and
 * a callback that paints it. Tile joins two steps: PaintGround draws the hexagon in colours chosen
 * by face, act and light, then PaintContent puts grass, footprints or pictures on top. Hexagon
 * gives the shared outline to the tiles, the highlight and the danger line. Coordinates are
 * relative to a tile's centre, with y growing downwards, so a change of Radius or Lift must be
 * checked against the areas.
 */
namespace MorvellanUI;

/// <summary>The colours of a tile's top and sides.</summary>
public sealed record TileGround(uint Top, uint Side)
{
    public static readonly TileGround Lake = new(0x62c2ee, 0x1f5f94),
        Harbour = new(0x6fd0c8, 0x1f6a72),
        Shop = new(0xf2b65a, 0x9a561c),
        Treasure = new(0xf0d27a, 0x96681a),
        Event = new(0xc7a6f0, 0x5a3a92),
        Elite = new(0xc2504a, 0x5a1a2a),
        Boss = new(0x9c3b3a, 0x4a1524),
        Here = new(0xffe2a0, 0xb8742a),
        Visited = new(0xb9a98c, 0x6d5f4c);
}

/// <summary>What the player knows about a tile. Each has a picture and an explanation.</summary>
public enum TileFace
{
    /// <summary>
    /// Painted as a faint hollow by PaintGap, with neither ground nor contents, whatever the light.
    /// </summary>
    Gap,
    Start,
    /// <summary>
    /// Has the meadow's ground and nothing on it, because GroundOf and PictureOf both fall through
    /// to their defaults.
    /// </summary>
    Empty,
    Field,
    Battle,
    Event,
    Forest,
    Lake,
    Shop,
    Treasure,
    Canal,
    Elite,
    Boss,
    Visited,
}

public enum TileLight
{
    /// <summary>
    /// Neither occupied nor reachable. PaintGround fades such a tile unless it has the boss's
    /// ground.
    /// </summary>
    Far,

    /// <summary>The player stands on the tile.</summary>
    Here,

    /// <summary>The tile can be chosen. It is raised and glows.</summary>
    Reachable,
}

/// <summary>Paints the hexagons of the map and what stands on them, centred on (0, 0).</summary>
static class TileArt
{
    /// <summary>
    /// The distances between neighbouring centres, within a row and between rows.
    /// </summary>
    public const float Column = 123,
        RowHeight = 98;

    public const float Lift = 14,
        BossScale = 1.85f;

    /// <summary>
    /// A regular hexagon is √3 times its radius wide, so 123 / 1.732 = 71 would make neighbours in
    /// a row touch. Taking off 3 leaves a radius of about 68 and a gap of about 5.
    /// </summary>
    const float Radius = Column / 1.732f - 3,
        Squash = .88f,
        Thickness = 18;

    /// <summary>The variant changes the grass from tile to tile.</summary>
    public static MapStamp Tile(ActTextures act, TileFace face, TileLight light, int variant)
    {
        // Only fields look different from one variant to the next, and they have three kinds of
        // grass. Variant 7 becomes 1 on a field and 0 on a lake, so tiles that look alike share a
        // key.
        variant = face == TileFace.Field ? variant % 3 : 0;
        // The area has to hold the whole drawing. A reachable tile is lifted and glows on all
        // sides, while the others need more room below for their shadow.
        var area =
            light == TileLight.Reachable
                ? new SKRect(-100, -104, 100, 104)
                : new(-82, -76, 82, 112);
        // The key names each input that changes the picture; Paint captures the same four.
        return new((act.Name, face, light, variant), area, Paint);

        void Paint(SKCanvas canvas)
        {
            if (face == TileFace.Gap)
                PaintGap(canvas);
            else
            {
                // The player's tile takes the Here colours whatever its face, while its contents
                // still follow the face.
                PaintGround(
                    canvas,
                    light == TileLight.Here ? TileGround.Here : GroundOf(act, face),
                    light,
                    act
                );
                PaintContent(canvas, act, face, variant);
            }
        }
    }

    /// <summary>The rays behind the boss.</summary>
    public static MapStamp Sun { get; } = new(nameof(Sun), new(-330, -420, 330, 240), PaintSun);

    /// <summary>
    /// Without a monster an eagle stands in its place, and the key then holds null.
    /// </summary>
    public static MapStamp Boss(MonsterPicture? monster) =>
        new(
            (nameof(Boss), monster?.Key),
            new(-230, -340, 230, 110),
            canvas =>
            {
                if (monster == null)
                    Stand(canvas, "Map/Eagle", 0, 38, 270);
                else
                    monster.Draw(canvas, 0, 44, 300);
            }
        );

    public static MapStamp Wizard { get; } =
        new(
            nameof(Wizard),
            new(-70, -160, 134, 54),
            canvas => Travellers.Wizard(canvas, 0, 26, 108)
        );

    /// <summary>The wizard without his glow.</summary>
    public static SKPath WizardOutline => Box(-50, -98, 84, 40, 46);

    /// <summary>The outline of the tile under the pointer.</summary>
    public static MapStamp Highlight { get; } =
        new(
            nameof(Highlight),
            new(-70, -70, 70, 70),
            canvas =>
            {
                canvas.Tint(Hexagon(Radius), SKColors.White.Fade(.2f));
                using var line = Line(SKColors.White, 5);
                canvas.DrawPath(Hexagon(Radius), line);
            }
        );

    /// <summary>The badge on a tile where the next move would cost health.</summary>
    public static MapStamp Warning { get; } =
        new(
            nameof(Warning),
            new(4, -76, 72, -10),
            canvas => Stand(canvas, "Map/Hurt", 38, -20, 46)
        );

    /// <summary>The dashed outline around the tiles at these offsets.</summary>
    public static MapStamp DangerLine(Vec2[] tiles)
    {
        // The rectangle spans only the centres, so it is inflated below to take in the hexagons
        // and the line around them. The array must not be empty, as Min would throw.
        var area = new SKRect(
            tiles.Min(tile => tile.X),
            tiles.Min(tile => tile.Y),
            tiles.Max(tile => tile.X),
            tiles.Max(tile => tile.Y)
        );
        return new(
            string.Join(" ", tiles),
            SKRect.Inflate(area, 90, 94),
            canvas => PaintDanger(canvas, tiles)
        );
    }

    /// <summary>The dotted way from a tile of the top row up to the boss.</summary>
    public static MapStamp Trail(Vec2 from, Vec2 to) =>
        new(
            (from, to),
            SKRect.Inflate(new SKRect(from.X, from.Y, to.X, to.Y).Standardized, 20, 20),
            canvas =>
            {
                using var way = Cut(path =>
                {
                    // The control point shares the x of the start, so the way first runs straight
                    // up or down and bends sideways near its end.
                    path.MoveTo(from);
                    path.QuadTo((Vec2)(from.X, to.Y + 30), to);
                });
                // A dash of 1 and a gap of 27 make a dot every 28 units. Both passes use the same
                // dashes, so the dots 11 wide lie centred on those 17 wide and leave a rim of 3.
                using var dots = SKPathEffect.CreateDash([1, 27], 0);
                foreach (var (colour, width) in new[] { (Ink.Fade(.5f), 17), (LampHigh, 11) })
                {
                    using var line = Line(colour, width);
                    line.PathEffect = dots;
                    canvas.DrawPath(way, line);
                }
            }
        );

    /// <summary>Whether a point lies on the top of a tile.</summary>
    public static bool Covers(Vec2 point)
    {
        // x is 0 in the middle and 1 at the side, and the permitted height shrinks from 65.3 to
        // 32.7 along the slanted edges. At (30.75, 55), x is .5 and the limit 49, so the point is
        // outside. The limits come from the grid spacing, not from Radius, so the painted gaps
        // between tiles count as well.
        float x = MathF.Abs(point.X) / (Column / 2);
        return x <= 1 && MathF.Abs(point.Y) <= RowHeight * (2 - x) / 3;
    }

    static TileGround GroundOf(ActTextures act, TileFace face) =>
        face switch
        {
            TileFace.Forest => act.Forest,
            TileFace.Event => TileGround.Event,
            TileFace.Lake => TileGround.Lake,
            TileFace.Shop => TileGround.Shop,
            TileFace.Treasure => TileGround.Treasure,
            TileFace.Canal => TileGround.Harbour,
            TileFace.Elite => TileGround.Elite,
            TileFace.Boss => TileGround.Boss,
            TileFace.Start or TileFace.Visited => TileGround.Visited,
            _ => act.Meadow,
        };

    static void PaintGround(SKCanvas canvas, TileGround ground, TileLight light, ActTextures act)
    {
        var (top, side) = (Rgb(ground.Top), Rgb(ground.Side));
        // Records compare by value. A boss tile under the player arrives here with the Here
        // colours and so does not count as the boss.
        bool isBoss = ground == TileGround.Boss,
            isRaised = light == TileLight.Reachable;
        if (light == TileLight.Far && !isBoss)
        {
            var palette = act.Background.Colours;
            (top, side) = (Mix(top, palette.Paper(2.8f), .44f), Mix(side, palette.Paper(4), .4f));
        }
        if (isRaised)
        {
            // The shift stays on the canvas after this method returns, so PaintContent draws the
            // contents 14 units higher too.
            canvas.Translate(0, -Lift);
            canvas.Glow(Hexagon(Radius * 1.1f, Thickness / 2), Lamp.Fade(.9f), 12);
        }
        else
            canvas.Shadow(Hexagon(Radius, Thickness), 8, 9, .5f);
        // Paints the sides from the bottom up: hexagons shifted down by 18, 13.5, 9 and 4.5, each
        // covering all but a strip of the one before. The even steps take more Ink, which gives
        // the sides their bands.
        for (int i = 4; i > 0; i--)
            canvas.Tint(
                Hexagon(Radius, Thickness * i / 4),
                Mix(side, Ink, i % 2 == 1 ? .1f : .34f)
            );
        var face = Hexagon(Radius);
        using (
            var paper = Vertical(
                -Radius,
                Radius,
                Mix(top, SKColors.White, .18f),
                top,
                Mix(top, side, .35f)
            )
        )
            canvas.DrawPath(face, paper);
        canvas.LitEdge(face, SKColors.White.Fade(.65f), 2.4f);
        if (!isRaised && !isBoss)
            return;
        // The edge is 7.5 wide under a ring of 4.5, which leaves a rim of 1.5 on both sides. A
        // boss out of reach gets only the thin ring.
        using var edge = Line(LampLow, 7.5f);
        using var ring = Line(isRaised ? LampHigh : Rgb(0xffb05a), isRaised ? 4.5f : 2.2f);
        if (isRaised)
            canvas.DrawPath(Hexagon(Radius * .9f), edge);
        canvas.DrawPath(Hexagon(Radius * .9f), ring);
    }

    static void PaintContent(SKCanvas canvas, ActTextures act, TileFace face, int variant)
    {
        switch (face)
        {
            case TileFace.Field:
                PaintGrass(canvas, variant, Rgb(act.Meadow.Side, .8f));
                break;
            case TileFace.Forest:
                // The tree comes first, so that the fight picture, lower and further right,
                // overlaps it.
                Stand(canvas, act.Tree, -16, 18, 74);
                Stand(canvas, "Map/Fight", 17, 34, 56);
                break;
            case TileFace.Start or TileFace.Visited:
                canvas.Tint(Icons.Icon("boot-prints").Placed(-22, -22, 44), Rgb(0x54483a, .7f));
                break;
            default:
                // Empty and Boss have no picture here and stay bare; the boss's figure is a stamp
                // of its own.
                if (PictureOf(face) is { } path)
                    Stand(canvas, path, 0, 29, face == TileFace.Elite ? 88 : 78);
                break;
        }
    }

    /// <summary>
    /// Returns null for Gap, Start, Empty, Field, Forest, Boss and Visited. PaintContent draws
    /// footprints, grass or the forest's two pictures without asking here.
    /// </summary>
    public static string? PictureOf(TileFace face) =>
        face switch
        {
            TileFace.Battle => "Map/Fight",
            TileFace.Event => "Map/Event",
            TileFace.Lake => "Map/Lotus",
            TileFace.Shop => "Map/Shop",
            TileFace.Treasure => "Map/Chest",
            TileFace.Canal => "Map/Boat",
            TileFace.Elite => "Map/Elite",
            _ => null,
        };

    /// <summary>
    /// Sets a square picture on a flat shadow, with its foot at (middle, ground). The top lies 97%
    /// of the size above the ground, so the lowest 3% overlaps the shadow: size 78 on ground 29
    /// reaches from -46.7 to 31.3.
    /// </summary>
    static void Stand(SKCanvas canvas, string path, float middle, float ground, float size)
    {
        using (var shadow = Blur(Ink.Fade(.5f), 4))
            canvas.DrawOval(middle, ground + size * .02f, size * .42f, size * .1f, shadow);
        canvas.Save();
        canvas.Translate(middle - size / 2, ground - size * .97f);
        Textures.Get(path).Paint(canvas, (size, size));
        canvas.Restore();
    }

    static void PaintGap(SKCanvas canvas)
    {
        var hole = Hexagon(Radius - 4, 10);
        canvas.Tint(hole, Ink.Fade(.2f));
        using var edge = Line(Ink.Fade(.25f), 2);
        canvas.DrawPath(hole, edge);
    }

    static void PaintGrass(SKCanvas canvas, int variant, SKColor colour)
    {
        // A fixed seed (3, 10 or 17) gives a variant the same grass at each painting. The order of
        // the random calls matters too: one more in between would move the tufts.
        var random = new Random(variant * 7 + 3);
        for (int tuft = -1; tuft <= 1; tuft++)
        {
            float x = tuft * 24 + random.Between(-6, 6),
                y = random.Between(-14, 22);
            for (int blade = -1; blade <= 1; blade++)
            {
                float root = x + blade * 4;
                canvas.Tint(
                    Poly((root - 2.5f, y), (x + blade * 10, y - 15), (root + 2.5f, y)),
                    colour
                );
            }
        }
    }

    static void PaintSun(SKCanvas canvas)
    {
        // The glow's radius of 330 around this centre reaches from -420 to 240, exactly the area
        // given to Sun, so these numbers must change together.
        const float y = -90;
        using (var glow = Radial(0, y, 330, Rgb(0xff8a3a, .65f), Rgb(0xff8a3a, 0)))
            canvas.DrawCircle(0, y, 330, glow);
        // Forty corners, 9 degrees apart and alternately 212 and 170 from the centre, form a star
        // with twenty points.
        var rays = Poly([
            .. Enumerable
                .Range(0, 40)
                .Select(i =>
                    (Turn: MathF.SinCos(i * MathF.Tau / 40), Reach: i % 2 == 0 ? 212 : 170)
                )
                .Select(ray => (ray.Turn.Sin * ray.Reach, y + ray.Turn.Cos * ray.Reach)),
        ]);
        canvas.Shadow(rays, 5, 14, .35f);
        using (var paper = Radial(0, y, 250, Rgb(0xffe08a), Rgb(0xff9a4a), Rgb(0xd9583a)))
            canvas.DrawPath(rays, paper);
        canvas.LitEdge(rays, Rgb(0xfff3c8, .8f), 2.5f);
        canvas.Tint(Disc(0, y, 138), Rgb(0xfff0b8, .55f));
    }

    static void PaintDanger(SKCanvas canvas, Vec2[] tiles)
    {
        // A radius of 68 + 8 makes each hexagon about 132 wide, more than the 123 between centres.
        // Neighbours therefore overlap and merge into one outline with no lines between them.
        var area = Outline(tiles, 8);
        canvas.Tint(area, Rgb(0xff4a2a, .1f));
        using (var glow = Line(Rgb(0x8c1626, .6f), 10))
            canvas.DrawPath(area, glow);
        using var line = Line(Rgb(0xff9a7a), 5);
        using var dashes = SKPathEffect.CreateDash([15, 12], 0);
        line.PathEffect = dashes;
        canvas.DrawPath(area, line);
    }

    /// <summary>The common outline of neighbouring tiles, at a distance from them.</summary>
    public static SKPath Outline(Vec2[] tiles, float distance) =>
        tiles.Aggregate(
            new SKPath(),
            (area, tile) => area.Join(Hexagon(Radius + distance, 0, .02f).Moved(tile.X, tile.Y))
        );

    /// <summary>
    /// The matrix squashes the hexagon first and then moves it, so down is not squashed: a corner
    /// at y = 68 with down = 18 lands at 68 * .88 + 18 = 77.8.
    /// </summary>
    static SKPath Hexagon(float radius, float down = 0, float rounding = .12f) =>
        Regular(0, 0, radius, 6, rounding).Transformed(new(1, 0, 0, 0, Squash, down, 0, 0, 1));
}
