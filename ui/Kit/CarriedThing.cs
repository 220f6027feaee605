/*
 * Builds the inventory's cells in layers: an optional background, the picture, then the count. The
 * base class places picture and count from the cell's size, and subclasses supply the picture's
 * share of it and add nodes of their own. Their Arrange must call the base first or lose that
 * placing. A rune passes its colour, rank and fading on to a stone that paints itself, and holds
 * its added options as smaller cells of the same class.
 */
namespace MorvellanUI;

/// <summary>An inventory cell: the picture of an item and its count.</summary>
public abstract class CarriedThing : Button
{
    protected CarriedThing() => Size = (66, 66);

    public Picture Picture { get; } = new();
    public Label Value { get; } =
        new()
        {
            Face = Fonts.Title,
            TextSize = 28,
            Colour = SKColors.White,
            Outline = 4,
            Align = (1, 1),
            Wraps = false,
        };

    protected override Node[] Nodes => [Picture, Value];

    /// <summary>The picture's size as a fraction of the cell's.</summary>
    protected abstract float PictureSize { get; }

    /// <summary>
    /// Only the picture shrinks while pressed; the cell keeps its size, so its neighbours do not
    /// move.
    /// </summary>
    protected override void OnStateChange() => Picture.Scale = IsPressed ? (.9f, .9f) : Vec2.One;

    protected override void Arrange()
    {
        Picture.Size = Extent * PictureSize;
        Picture.At = Extent / 2;
        // Small cells stand so close that the number must not hang over.
        var (right, bottom) = Width < 66 ? (2, 0) : (-3, -10);
        // The box begins a whole width to the left, so long numbers grow that way. In a cell of 66
        // it ends at x 69 and y 76, over the corner; in one of 60 it ends inside, at x 58 and y
        // 60.
        Value.Fill(-Width, 0, right, bottom);
    }
}

/// <summary>A relic's cell, which has no background.</summary>
public class RelicCell : CarriedThing
{
    protected override float PictureSize => .91f;
}

/// <summary>A snack's cell: a stitched pocket, which may be empty.</summary>
public class SnackPocket : CarriedThing
{
    readonly PocketPaper pocket = new();

    public SnackPocket() => Picture.Halo = .35f;

    protected override float PictureSize => .73f;

    /// <summary>
    /// Adds the pocket to the base's nodes as their background, so picture and count must stay
    /// after it.
    /// </summary>
    protected override Node[] Nodes => [pocket, .. base.Nodes];

    protected override void Arrange()
    {
        base.Arrange();
        pocket.Fill();
    }

    sealed class PocketPaper : Cutout
    {
        /// <summary>
        /// A constant is enough, since Paint depends on nothing but the bounds.
        /// </summary>
        protected override object BitmapKey => true;

        protected override void Paint(SKCanvas canvas)
        {
            canvas.Hollow(Bounds, 18, .75f);
            using var seam = Line(Haze.Fade(.6f), 2.4f);
            // Dashes of 7 with gaps of 5. The butt caps keep these lengths: round ones would add
            // 1.2 at each end and narrow the gaps to 2.6.
            using var stitches = SKPathEffect.CreateDash([7, 5], 0);
            (seam.PathEffect, seam.StrokeCap) = (stitches, SKStrokeCap.Butt);
            canvas.DrawPath(Box(SKRect.Inflate(Bounds, -4, -4), 15), seam);
        }
    }
}

/// <summary>
/// A rune on a stone that glows in the rune's colour. The rim and studs show the rank; added
/// options are small stones at the bottom. A lit stone is bright, and shows the rune in full
/// colour.
/// </summary>
public class RuneHexagon(bool isLit = false) : CarriedThing
{
    const float AddedSize = .42f;

    readonly Stone stone = new(isLit);
    readonly Node added = new() { LetsTouchesThrough = true };

    /// <summary>The rune's id, including its added options.</summary>
    public string Rune
    {
        // The first live option is the rune itself and the rest are its added ones. Old added
        // stones go first, so setting a rune again does not pile them up. If there are no live
        // options, the picture and colour stay as they were.
        set
        {
            added.Clear();
            if (RuneDef.GetLiveOptions(value) is not [var rune, .. var options])
                return;
            var texture = Textures.Get($"Rune/{rune}");
            Picture.Texture = texture;
            // A lit stone takes its light from its rank and keeps the texture's own colours. An
            // unlit one prefers the sticker, tinted halfway to white, and passes the paper's
            // colour to the stone.
            if (!isLit)
            {
                if (texture.Icon is { } icon)
                    Picture.Path = $"Sticker/{icon}";
                Picture.Colour = Mix(texture.Paper, SKColors.White, .5f);
                stone.Colour = texture.Paper;
            }
            // Each option becomes a cell through this same setter. Rank 1 gives it a single stud
            // at the top.
            foreach (string option in options)
                added.Add(new RuneHexagon(isLit) { Rune = option, Rank = 1 });
        }
    }

    public int Rank
    {
        get => stone.Rank;
        set => stone.Rank = value;
    }

    /// <summary>Shows the rune in the colours of old paper.</summary>
    public bool IsFaded
    {
        get => stone.IsFaded;
        // The three flags change together, so that stone and picture do not differ in their
        // fading.
        set => (stone.IsFaded, Picture.Lit, Picture.IsOnPage) = (value, !value, value);
    }

    protected override float PictureSize => isLit ? .66f : .62f;

    /// <summary>
    /// Lists all nodes anew instead of extending the base's, because the added stones belong
    /// between the picture and the count.
    /// </summary>
    protected override Node[] Nodes => [stone, Picture, added, Value];

    protected override void Arrange()
    {
        base.Arrange();
        stone.Fill();
        added.Fill();
        // The stones stand at .14, .5 and .86 of the width, so three fill the lower edge; a fourth
        // would be at 1.22, outside the cell. In a cell of 66 each is about 28 wide.
        foreach (var (i, option) in added.Children.Index())
        {
            option.Size = Extent * AddedSize;
            option.At = (Width * (.14f + .36f * i), Height * .92f);
        }
    }

    sealed class Stone(bool isLit) : Cutout
    {
        /// <summary>
        /// For each rank, the corners that have a stud, counted clockwise from the top.
        /// </summary>
        static readonly int[][] studs =
        [
            [],
            [0],
            [1, 5],
            [0, 2, 4],
            [1, 2, 4, 5],
        ];

        public SKColor Colour
        {
            get;
            set => Change(ref field, value);
        } = Haze;
        public int Rank
        {
            get;
            set => Change(ref field, value);
        }

        public bool IsFaded
        {
            get;
            set => Change(ref field, value);
        }

        /// <summary>
        /// The corners and studs reach beyond the bounds. The least margin of 18 holds up to a
        /// width of 112.5, after which it grows with the stone.
        /// </summary>
        protected override float Margin => MathF.Max(18, Width * .16f);

        protected override object BitmapKey => (Colour, Rank, isLit, IsFaded);

        protected override Painting Painting => Painting.WhenThereIsTime;

        protected override void Paint(SKCanvas canvas)
        {
            // The filter acts on the finished layer at Restore, so PaintStone needs to know
            // nothing of fading. Without a filter the layer is drawn with its colours unchanged.
            using var sepia = IsFaded ? CutPaper.Faded() : null;
            using var layer = new SKPaint { ColorFilter = sepia };
            canvas.SaveLayer(layer);
            PaintStone(canvas);
            canvas.Restore();
        }

        /// <summary>
        /// The caller disposes of the paint. The unlit glow fades to nothing at half the width,
        /// while the lit one runs from white to the grade's darker paper.
        /// </summary>
        SKPaint Light(float middle)
        {
            if (!isLit)
                return Radial(middle, middle, middle, Colour.Fade(.5f), Colour.Fade(0));
            var (paper, dark, light) = RewardWrapping.OfGrade(Rank);
            return Radial(
                middle,
                middle,
                middle,
                SKColors.White,
                Mix(light, SKColors.White, .6f),
                light,
                Mix(light, paper, .6f),
                Mix(paper, dark, .3f)
            );
        }

        void PaintStone(SKCanvas canvas)
        {
            if (isLit)
                canvas.Tint(
                    PagePaper.Hexagon(Bounds, Width * .595f),
                    Mix(RewardWrapping.OfGrade(Rank).Dark, Ink, .5f)
                );
            // The radius exceeds half the width: at 66 it is 36.3 around a middle of 33, so
            // corners stand 3.3 outside.
            float middle = Width / 2,
                radius = Width * .55f;
            var stone = Regular(middle, middle, radius, 6, .12f);
            canvas.Lay(
                stone,
                Rgb(0x5f7a86),
                Rgb(0x2c4350),
                SKColors.White.Fade(.45f),
                2,
                3,
                4,
                .5f
            );
            using var glow = Light(middle);
            canvas.DrawPath(isLit ? PagePaper.Hexagon(Bounds, Width * .44f) : stone, glow);
            var grade = GradeTab.ColourOf(Rank);
            using var rim = Line(grade, Width * .05f);
            canvas.DrawPath(Regular(middle, middle, radius * .9f, 6, .12f), rim);
            // Clamping keeps the index in the table: a negative rank has no studs, and one above 4
            // has the four of the last row.
            foreach (int corner in studs[Math.Clamp(Rank, 0, studs.Length - 1)])
            {
                // Sine for x and minus cosine for y make the angle start at the top and run
                // clockwise. Corner 2 is at 120 degrees, so at width 66 its stud stands at about
                // (62, 50), on the lower right.
                var (sin, cos) = MathF.SinCos(corner * MathF.Tau / 6);
                canvas.Lay(
                    Regular(
                        middle + sin * radius * .93f,
                        middle - cos * radius * .93f,
                        Width * .12f,
                        4,
                        .1f
                    ),
                    Mix(grade, SKColors.White, .5f),
                    grade,
                    SKColors.White.Fade(.6f),
                    1,
                    1,
                    2,
                    .6f
                );
            }
        }
    }
}
