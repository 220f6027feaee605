namespace MorvellanUI;

/// <summary>
/// A cached bitmap of a card, rotated and scaled for one position of the fan: 0 is the middle, -1
/// is left of it.
/// </summary>
sealed class CardPrint : Cutout
{
    const float ShadowMargin = 64;

    static readonly (float Scale, float Turn)[] places = [(1, 0), (.82f, 1.8f), (.74f, 3.4f)];
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.Nearest);

    readonly Spell card;

    public CardPrint(Spell card, int place)
    {
        (this.card, FanPosition) = (card, place);
        Size = card.Size * ScaleAt(place);
    }

    /// <summary>The fan position that this bitmap was rendered for.</summary>
    public int FanPosition { get; }

    /// <summary>The card's version. Changing it invalidates the bitmap.</summary>
    public int Version
    {
        get;
        set => Change(ref field, value);
    }

    protected override float Margin => ShadowMargin;

    public static float ScaleAt(int place) => places[Math.Abs(place)].Scale;

    public static float TurnAt(int place) => MathF.Sign(place) * places[Math.Abs(place)].Turn;

    protected override void Paint(SKCanvas canvas)
    {
        var photo = card.Photograph(SKRect.Inflate(card.Bounds, ShadowMargin, ShadowMargin));
        canvas.TransformToFan(this, FanPosition, card.Size);
        canvas.DrawImage(photo.Image, photo.Bounds, smooth);
        photo.Image.Dispose();
    }
}

/// <summary>The glow behind a castable card in the fan.</summary>
sealed class CardGlow : Cutout
{
    static readonly Vec2 card = (372, 540);

    public CardGlow() => Place = 0;

    public int Place
    {
        get;
        set
        {
            Change(ref field, value);
            Size = card * CardPrint.ScaleAt(value);
        }
    }

    protected override float Margin => 94;

    protected override object Look => Place;

    protected override void Paint(SKCanvas canvas)
    {
        canvas.TransformToFan(this, Place, card);
        canvas.Glow(Bitten(new(0, 0, card.X, card.Y), 24), Lamp.Fade(.75f), 30);
    }
}

static class FanCanvas
{
    /// <summary>Rotates and scales the canvas for painting a card at this fan position.</summary>
    public static void TransformToFan(this SKCanvas canvas, Node node, int place, Vec2 card)
    {
        float scale = CardPrint.ScaleAt(place);
        canvas.Translate(node.Width / 2, node.Height / 2);
        canvas.RotateDegrees(CardPrint.TurnAt(place));
        canvas.Scale(scale);
        canvas.Translate(-card.X / 2, -card.Y / 2);
    }
}
