namespace MorvellanUI;

/// <summary>A small round button that is as easy to hit as a large one.</summary>
public class SlotButton : RoundButton
{
    const float TouchRadius = 44;

    /// <summary>Puts the chosen thing into an empty slot.</summary>
    public const string Put = "Icon/health-normal";

    /// <summary>Replaces a slot's content with the chosen thing.</summary>
    public const string Swap = "Icon/cycle";

    public SlotButton(string icon, float side = 76) =>
        (Paper, Icon, Size) = (ButtonPaper.Leaf, icon, (side, side));

    public override bool Covers(Vec2 point) =>
        (point - Size / 2).Length <= MathF.Max(TouchRadius, Width / 2);
}

/// <summary>The cross that empties a slot or a field.</summary>
[Allows(LayoutFault.Overlap, "It is pinned to the corner of what it clears")]
public sealed class ClearButton : SlotButton
{
    public ClearButton()
        : base("", 46)
    {
        Paper = ButtonPaper.Night;
        Face.Add(
            new Picture(Put)
            {
                Anchor = Vec2.Half,
                Size = (24, 24),
                Turn = 45,
                Colour = Cream,
            }
        );
    }
}

/// <summary>
/// The face of a square slot. Its buttons are inactive until the owner activates them.
/// </summary>
public class Pocket : Button
{
    readonly Drawing<(bool IsLocked, bool IsBoss)> hollow = new Drawing<(bool, bool)>(
        Paint,
        default
    ).Filling();
    readonly Picture padlock = new("Goods/lock") { Anchor = Vec2.Half, Size = (56, 56) };
    readonly TierBadge crown = new()
    {
        At = (14, 12),
        Tier = CardTier.Top,
        Active = false,
    };

    public Pocket() => Size = (132, 132);

    /// <summary>Its children lie under the content.</summary>
    protected Node Hollow => hollow;

    /// <summary>The content. An empty path leaves the pocket empty.</summary>
    public Picture Picture { get; } =
        new()
        {
            Anchor = Vec2.Half,
            Size = (92, 92),
            Halo = .4f,
        };

    /// <summary>A plus in an empty pocket, and a small swap on the corner of a full one.</summary>
    public SlotButton PutButton { get; } =
        new(SlotButton.Put) { Anchor = Vec2.Half, Active = false };
    public ClearButton ClearButton { get; } =
        new()
        {
            Anchor = (1, 0),
            At = (-14, 12),
            Active = false,
        };

    /// <summary>Replaces the padlock of a pocket that can be bought.</summary>
    public SlotButton BuyButton { get; } =
        new("Goods/ethericKey", 64)
        {
            Anchor = Vec2.Half,
            Paper = ButtonPaper.Page,
            Active = false,
        };
    public GatewayBadge Gateway { get; } =
        new()
        {
            Anchor = Vec2.Half,
            At = (0, 34),
            Active = false,
        };

    public bool IsLocked
    {
        get => hollow.Value.IsLocked;
        set => hollow.Value = (value, IsBoss);
    }

    public bool IsBoss
    {
        get => crown.Active;
        set => (crown.Active, hollow.Value) = (value, (IsLocked, value));
    }

    protected override Node[] Nodes =>
        [hollow, Picture, padlock, Gateway, crown, BuyButton, PutButton, ClearButton];

    protected override void Arrange()
    {
        padlock.Active = IsLocked && !BuyButton.Active;
        padlock.At = BuyButton.At = (0, Gateway.Active ? -25 : 0);
        bool isEmpty = Picture.Path == "";
        PutButton.Icon = isEmpty ? SlotButton.Put : SlotButton.Swap;
        PutButton.At = isEmpty ? Vec2.Zero : Size / 2 - (22, 20);
        PutButton.Size = Vec2.One * (isEmpty ? 76 : 52);
    }

    static void Paint(SKCanvas canvas, SKRect box, (bool IsLocked, bool IsBoss) look)
    {
        canvas.Socket(Box(box, 26), look.IsLocked);
        if (!look.IsLocked || look.IsBoss)
            canvas.Stitch(Box(SKRect.Inflate(box, -9, -9), 19), look.IsBoss ? Gold : Haze);
    }
}
