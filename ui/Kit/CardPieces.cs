namespace MorvellanUI;

/// <summary>The rarity shown on a card.</summary>
public enum CardTier
{
    Common,
    Middle,
    Top,
}

/// <summary>The badge of the two higher tiers: a blue hexagon or a gold star.</summary>
[Allows(LayoutFault.Invisible, "Common things have none")]
public sealed class TierBadge : Cutout
{
    public TierBadge() => Size = (54, 54);

    public CardTier Tier
    {
        get;
        set => Change(ref field, value);
    }

    protected override float Margin => 16;

    protected override object BitmapKey => Tier;

    protected override void Paint(SKCanvas canvas)
    {
        if (Tier == CardTier.Common)
            return;
        bool isTop = Tier == CardTier.Top;
        float radius = Width / 2;
        var badge = isTop
            ? Regular(radius, radius, radius, 8, .1f, .78f)
            : Regular(radius, radius, radius, 6, .1f);
        canvas.Lay(
            badge,
            isTop ? Rgb(0xfff0b4) : Rgb(0xbfe9ff),
            isTop ? Gold : Middle,
            SKColors.White,
            2,
            3,
            4,
            .5f
        );
        canvas.Sticker(
            isTop ? "crown" : "fleur-de-lys",
            radius * .45f,
            radius * .45f,
            radius * 1.1f,
            isTop ? Rgb(0x6a3604) : Rgb(0x0c3a66)
        );
    }
}

/// <summary>
/// A ribbon over a card's top edge, with an icon and a number or with one word. It fits its text
/// and is hidden when the text is empty.
/// </summary>
public sealed class CardRibbon : Node
{
    readonly Strip paper = new();

    public CardRibbon() => Pivot = (1, 0);

    public Picture Icon { get; } = new("Icon/hourglass") { Size = (24, 24), Colour = Lamp };
    public Label Label { get; } =
        new()
        {
            Face = Fonts.Title,
            TextSize = 36,
            Align = Vec2.Half,
        };

    protected override Node[] Nodes => [paper, Icon, Label];

    protected override void Arrange()
    {
        paper.Active = Label.Text != "";
        Icon.Active = paper.Active && Icon.Texture != null;
        Size = (MathF.Max(56, Label.Preferred.X + 28), Icon.Active ? 92 : 66);
        paper.Fill();
        Icon.At = (Width / 2, 18);
        Label.Size = (Width, 44);
        Label.At = (Width / 2, Height - 37);
    }

    sealed class Strip : Cutout
    {
        protected override float Margin => 20;

        protected override object BitmapKey => true;

        protected override void Paint(SKCanvas canvas)
        {
            var ribbon = Poly(
                (0, 0),
                (Width, 0),
                (Width, Height),
                (Width / 2, Height - 16),
                (0, Height)
            );
            canvas.Lay(ribbon, Rgb(0x2a5a6b), Night, Haze.Fade(.7f), 2, 4, 5);
        }
    }
}

/// <summary>The pulsing glow behind a castable card.</summary>
sealed class CardLight : Cutout
{
    protected override float Margin => 94;

    protected override object BitmapKey => true;

    protected override void Paint(SKCanvas canvas) =>
        canvas.Glow(Bitten(Bounds, 24), Lamp.Fade(.75f), 30);
}

/// <summary>The ink stain on a denied card.</summary>
sealed class InkBlot : Cutout
{
    protected override float Margin => 40;

    protected override object BitmapKey => true;

    protected override void Paint(SKCanvas canvas)
    {
        var random = new Random(4);
        float x = Width / 2,
            y = Height / 2;
        if (Height > 2 * Width)
        {
            PaintRun(canvas, random);
            return;
        }
        var blot = Disc(x, y, y * .74f);
        for (int i = 0; i < 11; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 11);
            float reach = random.Between(.62f, .86f);
            blot = blot.Disc(x + cos * x * reach, y + sin * y * reach, random.Between(13, 30));
        }
        blot = blot.Disc(2, 30, 11)
            .Disc(Width + 4, Height - 46, 9)
            .Disc(36, Height + 2, 7)
            .Filled();
        Lay(canvas, blot);
    }

    /// <summary>Ink that runs down a strip.</summary>
    void PaintRun(SKCanvas canvas, Random random)
    {
        float radius = Width / 2;
        var run = Disc(radius, radius, radius);
        for (float y = radius; y < Height - radius; y += radius / 2)
            run = run.Disc(radius + random.Between(-4, 4), y, radius * random.Between(.85f, 1.1f));
        Lay(canvas, run.Disc(radius - 4, Height - radius * .6f, radius * .6f).Filled());
    }

    static void Lay(SKCanvas canvas, SKPath ink) =>
        canvas.Lay(ink, Rgb(0x54307a), Rgb(0x1c0d33), Rgb(0xb79ad8), 3, 4, 6, .5f);
}

/// <summary>
/// Erases a jagged gap across the parent collage, so that the card looks torn.
/// </summary>
sealed class CardTear : Node
{
    /// <summary>Whether the lower half is gone, which is seen even on a strip.</summary>
    public bool TakesHalf { get; set; }

    protected override void Draw(Canvas canvas)
    {
        // Through a gap one would see the next strip, which looks like this card's paper.
        using var gap = Paints.Fill(Ink);
        gap.BlendMode = TakesHalf ? SKBlendMode.SrcATop : SKBlendMode.Clear;
        float step = Width / 9;
        var edge = Enumerable
            .Range(0, 10)
            .Select(i => (X: i * step, Y: Height * .49f - i * 16 + i % 2 * 26));
        var upper = edge.Select(point => (point.X, point.Y));
        var lower = edge.Select(point => (point.X, point.Y + (TakesHalf ? Height : 20))).Reverse();
        canvas.Live.DrawPath(Poly([.. upper, .. lower]), gap);
    }
}
