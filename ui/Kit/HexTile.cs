namespace MorvellanUI;

/// <summary>The colours of a tile's top and sides.</summary>
public sealed record TileGround(SKColor Top, SKColor Side)
{
    public static readonly TileGround Meadow = new(Rgb(0xb7d988), Rgb(0x5a7a3a)),
        Forest = new(Rgb(0x5fae6a), Rgb(0x25583f)),
        Lake = new(Rgb(0x62c2ee), Rgb(0x1f5f94)),
        Harbour = new(Rgb(0x6fd0c8), Rgb(0x1f6a72)),
        Shop = new(Rgb(0xf2b65a), Rgb(0x9a561c)),
        Treasure = new(Rgb(0xf0d27a), Rgb(0x96681a)),
        Event = new(Rgb(0xc7a6f0), Rgb(0x5a3a92)),
        Elite = new(Rgb(0xc2504a), Rgb(0x5a1a2a)),
        Boss = new(Rgb(0x9c3b3a), Rgb(0x4a1524)),
        Here = new(Rgb(0xffe2a0), Rgb(0xb8742a)),
        Visited = new(Rgb(0xb9a98c), Rgb(0x6d5f4c));
}

public enum TileState
{
    /// <summary>The tile cannot be reached in the next step.</summary>
    Far,

    /// <summary>The tile can be reached in the next step.</summary>
    Reachable,

    /// <summary>The player's own tile, or a tile shown outside the map.</summary>
    Plain,

    /// <summary>The tile has been removed from the map.</summary>
    Gone,
}

/// <summary>
/// A hexagon of the map. Its content is a <see cref="StandingPicture"/> in a layer above all tiles,
/// because the picture overlaps the tile behind.
/// </summary>
public class HexTile : Cutout
{
    /// <summary>
    /// The distances between the centres of neighbouring tiles, within a row and between rows.
    /// </summary>
    public const float Column = 123,
        Line = 98;

    const float Gap = 3,
        Squash = .88f;

    public HexTile() => Size = (Column, Column * 2 / MathF.Sqrt(3) * Squash);

    public TileGround Ground
    {
        get;
        set => Change(ref field, value);
    } = TileGround.Meadow;
    public TileState State
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>The height of the tile's sides.</summary>
    public float Thickness
    {
        get;
        set => Change(ref field, value);
    } = 18;

    /// <summary>The random seed of the grass on the tile, or null for no grass.</summary>
    public int? Grass
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>
    /// The colour of an inner outline, such as the boss tile has, or null for none.
    /// </summary>
    public SKColor? Ring
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>How far a reachable tile is raised above the others.</summary>
    public float Lift => State == TileState.Reachable ? 14 : 0;

    protected override float Margin => 60;

    protected override object Look => (Ground, State, Thickness, Grass, Ring);

    protected override void Paint(SKCanvas canvas)
    {
        if (State == TileState.Gone)
        {
            PaintGap(canvas);
            return;
        }
        bool isFar = State == TileState.Far;
        var top = isFar ? Mix(Ground.Top, Rgb(0x2c6470), .34f) : Ground.Top;
        var side = isFar ? Mix(Ground.Side, Rgb(0x0e3040), .4f) : Ground.Side;
        float radius = Width / MathF.Sqrt(3) - Gap;
        canvas.Translate(Width / 2, Height / 2 - Lift);
        if (Lift > 0)
            canvas.Glow(Hexagon(radius * 1.1f, Thickness / 2), Lamp.Fade(.8f), 16);
        canvas.Shadow(Hexagon(radius, Thickness + Lift * .6f), 8, 9, .5f);
        for (int i = 4; i > 0; i--)
            canvas.Tint(
                Hexagon(radius, Thickness * i / 4),
                Mix(side, Ink, i % 2 == 1 ? .1f : .34f)
            );
        var face = Hexagon(radius);
        var light = Mix(top, SKColors.White, .18f);
        using (var paper = Vertical(-radius, radius, light, top, Mix(top, side, .35f)))
            canvas.DrawPath(face, paper);
        canvas.LitEdge(face, SKColors.White.Fade(.65f), 2.4f);
        if (Grass is { } seed)
            PaintGrass(canvas, seed);
        if (Lift > 0 || Ring != null)
        {
            using var ring = Paints.Line(Ring ?? LampHigh, 4.5f);
            canvas.DrawPath(Hexagon(radius * .9f), ring);
        }
    }

    void PaintGap(SKCanvas canvas)
    {
        canvas.Translate(Width / 2, Height / 2);
        var hole = Hexagon(Width / MathF.Sqrt(3) - 7, 10);
        canvas.Tint(hole, Ink.Fade(.2f));
        using var edge = Paints.Line(Ink.Fade(.25f), 2);
        canvas.DrawPath(hole, edge);
    }

    static void PaintGrass(SKCanvas canvas, int seed)
    {
        var random = new Random(seed);
        for (int tuft = 0; tuft < 3; tuft++)
        {
            float x = random.Between(-30, 30),
                y = random.Between(-14, 16);
            for (int blade = -1; blade <= 1; blade++)
            {
                var leaf = Blob(
                    (x + blade * 4 - 2, y),
                    (x + blade * 11, y - 14),
                    (x + blade * 4 + 2, y)
                );
                canvas.Tint(leaf, Rgb(0x4f8a44, .8f));
            }
        }
    }

    static SKPath Hexagon(float radius, float down = 0) =>
        Regular(0, 0, radius, 6, .12f).Transformed(new(1, 0, 0, 0, Squash, down, 0, 0, 1));
}

/// <summary>A picture with its pivot at the bottom edge and a shadow on the ground.</summary>
public class StandingPicture : Picture
{
    public StandingPicture(string path)
        : base(path) => Pivot = (.5f, .97f);

    protected override void Paint(SKCanvas canvas)
    {
        using (var shadow = Blur(Ink.Fade(.5f), 4))
            canvas.DrawOval(Width / 2, Height * .99f, Width * .42f, Width * .1f, shadow);
        base.Paint(canvas);
    }
}

/// <summary>
/// The dashed outline of the tiles that an elite watches. Centre this node on the elite's tile.
/// </summary>
public class DangerLine : Cutout
{
    /// <summary>The centres of the watched tiles, relative to the elite's tile.</summary>
    public IReadOnlyList<Vec2> Tiles
    {
        get;
        set => Change(ref field, value);
    } = [];

    protected override float Margin => 2.2f * HexTile.Column;

    protected override void Paint(SKCanvas canvas)
    {
        var area = new SKPath();
        foreach (var tile in Tiles)
        {
            var hexagon = Regular(0, 0, HexTile.Column / MathF.Sqrt(3) + 5, 6, .02f);
            area = area.Join(hexagon.Transformed(new(1, 0, tile.X, 0, .88f, tile.Y + 4, 0, 0, 1)));
        }
        canvas.Translate(Width / 2, Height / 2);
        using (var glow = Line(Rgb(0xff4a2a, .45f), 12))
        {
            using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 6);
            glow.MaskFilter = soft;
            canvas.DrawPath(area, glow);
        }
        using var line = Line(Rgb(0xff9a7a), 5);
        using var dashes = SKPathEffect.CreateDash([15, 12], 0);
        line.PathEffect = dashes;
        canvas.DrawPath(area, line);
    }
}
