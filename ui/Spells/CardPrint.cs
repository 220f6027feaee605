using static MorvellanEngine.Colours;
using static MorvellanEngine.Scissors;

namespace MorvellanUI;

/// <summary>A card as it lies at a place of the fan: 0 is the middle, -1 left of it.</summary>
sealed class CardPrint : Cutout
{
    const float Shadow = 64;

    static readonly (float Scale, float Turn)[] places = [(1, 0), (.82f, 1.8f), (.74f, 3.4f)];
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.Nearest);

    readonly Spell card;

    public CardPrint(Spell card, int place)
    {
        (this.card, Spot) = (card, place);
        Size = card.Size * ScaleAt(place);
    }

    /// <summary>the place in which it lies unturned and unscaled</summary>
    public int Spot { get; }

    /// <summary>grows with every change of the card</summary>
    public int Edition
    {
        get;
        set => Change(ref field, value);
    }

    protected override float Margin => Shadow;

    public static float ScaleAt(int place) => places[Math.Abs(place)].Scale;

    public static float TurnAt(int place) => MathF.Sign(place) * places[Math.Abs(place)].Turn;

    protected override void Paint(SKCanvas canvas)
    {
        var photo = card.Photograph(SKRect.Inflate(card.Bounds, Shadow, Shadow));
        canvas.Lie(this, Spot, card.Size);
        canvas.DrawImage(photo.Image, photo.Bounds, smooth);
        photo.Image.Dispose();
    }
}

/// <summary>the light behind a card of the fan that can be cast</summary>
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
        canvas.Lie(this, Place, card);
        canvas.Glow(Bitten(new(0, 0, card.X, card.Y), 24), Lamp.Fade(.75f), 30);
    }
}

static class Lying
{
    /// <summary>turns and shrinks what is painted on a node as a card at this place</summary>
    public static void Lie(this SKCanvas canvas, Node node, int place, Vec2 card)
    {
        float scale = CardPrint.ScaleAt(place);
        canvas.Translate(node.Width / 2, node.Height / 2);
        canvas.RotateDegrees(CardPrint.TurnAt(place));
        canvas.Scale(scale);
        canvas.Translate(-card.X / 2, -card.Y / 2);
    }
}
