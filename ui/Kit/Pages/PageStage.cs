namespace MorvellanUI;

/// <summary>
/// The place at the top of a lobby page, which fades into the night below. It fills the screen and
/// is one still bitmap.
/// </summary>
public sealed class PageStage : Cutout
{
    readonly Scenery scenery;
    readonly float down;

    /// <summary>Shows the scenery moved down by a distance.</summary>
    public PageStage(Scenery scenery, float down = 0) =>
        (this.scenery, this.down, Pivot, Size) = (
            scenery,
            down,
            Vec2.Zero,
            (Scenery.Width, Scenery.Height)
        );

    float End => MathF.Min(scenery.Frame.Bottom + down, 1100);

    SKColor Night => scenery.Colours.Paper(5);

    protected override SKRect Area => Bounds with { Bottom = End };

    protected override object BitmapKey => (scenery, down);

    protected override Painting Painting => Painting.InBackground;

    protected override void Paint(SKCanvas canvas)
    {
        canvas.Clear(Night);
        canvas.Save();
        canvas.Translate(0, down);
        scenery.Draw(canvas);
        canvas.Restore();
        using var dusk = Vertical(End - 220, End - 10, Night.Fade(0), Night);
        canvas.DrawRect(0, End - 220, Width, 230, dusk);
    }

    protected override void Draw(Canvas canvas)
    {
        using var night = Paints.Fill(Night.Fade(canvas.Alpha));
        canvas.Live.DrawRect(Bounds with { Top = IsFullyDrawn ? End - 2 : 0 }, night);
        base.Draw(canvas);
    }
}

/// <summary>Calm sceneries without a landmark, to stand behind slots.</summary>
public static class Horizon
{
    /// <summary>
    /// Keep the result in a static field: views of one scenery share their bitmap.
    /// </summary>
    public static Scenery Of(SceneryPalette colours, float y, float sun = 250) =>
        new(
            colours,
            painter =>
            {
                painter.Sky(540, y - 90, 820);
                painter.Stars(70, 3, y - 160, (x, _) => MathF.Abs(x - 540) > sun + 40);
                painter.Sun(540, y - 70, sun);
                for (int depth = 0; depth < 3; depth++)
                    Hill(painter, y + depth * 54, depth);
            }
        );

    static void Hill(SceneryPainter painter, float y, int depth)
    {
        float swell = depth % 2 == 0 ? 34 : -26,
            top = y - swell;
        var pine = Poly(
            "0 -100  20 -66  10 -66  30 -34  18 -34  40 0  40 40  -40 40  -40 0  -18 -34  -30 -34  -10 -66  -20 -66"
        );
        for (int i = 2; i >= 0; i--)
            painter.Lay(
                pine.Moved(20 + i * 84 + depth * 36, top, 1.6f - i * .35f).Twin(),
                depth * 1.1f + .3f
            );
        var hill = Blob(
            (-120, top),
            (200, top),
            (540, y + swell / 2),
            (880, top),
            (1200, top),
            (1300, 2000),
            (-200, 2000)
        );
        painter.Lay(hill, depth * 1.1f, 2.5f);
    }
}

/// <summary>
/// The arched window at the head of a popup's page, with the top of a scenery in it.
/// </summary>
public sealed class PageWindow : Cutout
{
    readonly Scenery scenery;

    public PageWindow(Scenery scenery, float height) =>
        (this.scenery, Size) = (scenery, (936, height));

    protected override float Margin => 4;

    protected override object BitmapKey => scenery;

    protected override Painting Painting => Painting.InBackground;

    protected override void Paint(SKCanvas canvas)
    {
        canvas.Save();
        canvas.ClipPath(PictureWindow.ArchOf(Bounds), antialias: true);
        canvas.Translate((Width - Scenery.Width) / 2, 0);
        scenery.Draw(canvas);
        canvas.Restore();
        PictureWindow.PaintFrame(canvas, Bounds);
    }
}

/// <summary>The sheet that holds a lobby page's list. It runs on under the tab bar.</summary>
public sealed class PageLeaf : Sheet
{
    public PageLeaf(float top) =>
        (Pivot, At, Size, Pages) = ((.5f, 0), (540, top), (1048, Scenery.Height - top), 0);
}

/// <summary>A wooden board across the screen.</summary>
public sealed class Shelf : Cutout
{
    public Shelf(float top) => (At, Size) = ((540, top + 12), (1064, 26));

    protected override float Margin => 36;

    protected override object BitmapKey => true;

    protected override Painting Painting => Painting.WhenThereIsTime;

    protected override void Paint(SKCanvas canvas) =>
        canvas.Lay(Box(Bounds, 8), Rgb(0xd9985a), Rgb(0x7a4426), Rgb(0xffe3b0), 3, 10, 10, .6f);
}

/// <summary>The shop's striped roof, which hangs from the top bar.</summary>
public sealed class Awning : Cutout
{
    const float Stripe = 90;

    public Awning() => (At, Size) = ((540, 283), (1080, 206));

    protected override SKRect Area => Bounds with { Bottom = Height + 32 };

    protected override object BitmapKey => true;

    protected override Painting Painting => Painting.WhenThereIsTime;

    protected override void Paint(SKCanvas canvas)
    {
        for (int i = 0; i * Stripe < Width; i++)
        {
            var stripe = Arch(SKRect.Create(i * Stripe, 0, Stripe, Height), 0, Stripe / 2);
            var (high, low) = i % 2 == 0 ? (LampEdge, Rgb(0xf6a82c)) : (PageEdge, Page);
            canvas.Lay(stripe, high, low, high, 0, 8, 8, .4f);
        }
    }
}

/// <summary>
/// What an empty list shows: the cat at night, a title and one line of what to do. In a low list,
/// the picture is smaller.
/// </summary>
public sealed class EmptyState : Node
{
    const float TextHeight = 200;

    readonly Drawing cat = new(PaintCat, 4) { Size = (400, 340) };

    public EmptyState(string titleTerm, string hintTerm) =>
        (Size, Title.Term, Hint.Term) = ((880, 540), titleTerm, hintTerm);

    public Label Title { get; } = Labels.Title(Vec2.Zero, 880, 48, Colours.Text);
    public Label Hint { get; } =
        new()
        {
            Pivot = (.5f, 0),
            Size = (880, 100),
            Align = (.5f, 0),
            Face = Fonts.Label,
            TextSize = 31,
            MinSize = 28,
            Colour = TextQuiet,
        };

    protected override Node[] Nodes => [cat, Title, Hint];

    protected override void Arrange()
    {
        float room = Height - TextHeight;
        (cat.At, cat.Scale) = ((440, room / 2), Vec2.One * room / cat.Height);
        (Title.At, Hint.At) = ((440, room + 60), (440, room + 100));
    }

    static void PaintCat(SKCanvas canvas, SKRect box)
    {
        canvas.LitWindow(box, RewardWrapping.Violet, false);
        canvas.Tint(Disc(290, 96, 50).Without(Disc(268, 82, 46)), LampHigh);
        foreach (
            var (x, y, radius) in ((float, float, float)[])
                [(70, 110, 13), (130, 52, 9), (346, 190, 10)]
        )
            canvas.Tint(Star(x, y, radius, 4, .3f), Cream);
        canvas.MistBank(box);
        Travellers.Pet(canvas, 180, 316, 200);
    }
}
