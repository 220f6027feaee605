namespace MorvellanUI;

/// <summary>
/// A card in the fan: open, or as a strip left or right of the open card. It caches one bitmap (a
/// print) for each of these, so that cards move quickly.
/// </summary>
[Allows(LayoutFault.Invisible, "Only one of its prints is shown at a time")]
[Allows(LayoutFault.Askew, "The hand is a fan")]
[Allows(LayoutFault.SameTip, "Several spells give the same buff")]
[Allows(
    LayoutFault.WrongTip,
    "The card itself is open to read, so only what it mentions is explained"
)]
sealed class HandCard : Node, IPointerDown, ILongPress
{
    /// <summary>How quickly a card follows its place, in parts per second.</summary>
    const float Pace = 20;

    /// <summary>Strips narrower than this have no room for a name.</summary>
    const float NameStrip = 172;

    /// <summary>The least width for which a strip's picture and orbs are drawn.</summary>
    const float NarrowestPrint = 32;

    readonly Node body = new();
    readonly CardLight glow = new();
    readonly CardPocket pocket = new() { Anchor = Vec2.Half, Active = false };
    readonly Dictionary<int, CardPrint> prints = [];
    CardPrint? shown;
    int stripSide;
    float openWidth;
    bool hasNameOnStrip,
        isPlaced;

    public HandCard(SpellCore core)
    {
        Core = core;
        Size = SpellCard.SizeOf(CardForm.Full);
        IsTouchable = true;
        body.Fill();
        glow.Fill();
        Add(Item);
    }

    public SpellBookScrollItem Item { get; } = new();

    /// <summary>The card in its full form.</summary>
    public Spell Spell => Print(0).Spell;

    public SpellCore Core { get; }

    /// <summary>Whether a crowded hand gives the card a wider strip.</summary>
    public bool IsWide { get; set; }

    /// <summary>From 0 for a strip to 1 for the open card.</summary>
    public float Openness { get; private set; }

    /// <summary>Whether the card was open when it was last pressed.</summary>
    public bool WasOpen { get; private set; }

    /// <summary>
    /// An x in the fan, beside the card, up to which it takes the pointer as well; or null.
    /// </summary>
    public float? ReachesTo { get; set; }

    /// <summary>The size of the card while it shows only a strip.</summary>
    public Vec2 StripSize { get; private set; }

    /// <summary>The card's height as a fraction of the full height.</summary>
    public float Zoom => float.Lerp(StripSize.Y / Height, 1, Openness);

    /// <summary>
    /// Whether the card is lifted out of the fan and a placeholder is shown instead.
    /// </summary>
    public bool IsLifted
    {
        get;
        set => pocket.Active = field = value;
    }

    /// <summary>Whether the card has left the book, and only keeps its place in the fan.</summary>
    public bool IsGone
    {
        get;
        set
        {
            field = value;
            foreach (var print in prints.Values)
                print.Spell.IsGone = value;
        }
    }

    protected override Node[] Nodes => [glow, pocket, body];

    /// <summary>
    /// Cards take the pointer over the whole height of the fan, so that none is lost on the way
    /// along it.
    /// </summary>
    public override bool Covers(Vec2 point)
    {
        float x = point.X - Width / 2,
            half = float.Lerp(StripSize.X, openWidth, Openness) / 2,
            reach = ReachesTo - At.X ?? 0;
        return x >= MathF.Min(reach, -half)
            && x <= MathF.Max(reach, half)
            && point.Y >= 0
            && point.Y <= Height;
    }

    /// <summary>Marks the card's numbers and its state as possibly out of date.</summary>
    public void MarkStale()
    {
        foreach (var print in prints.Values)
            print.IsStale = true;
    }

    /// <summary>
    /// Chooses what the card's strip shows, which is picture and cost or also the name, and takes the
    /// pointer in <paramref name="openWidth"/> once the card is open.
    /// </summary>
    public void Fit(float strip, float openWidth)
    {
        this.openWidth = openWidth;
        hasNameOnStrip = strip >= NameStrip;
        var (x, y) = SpellCard.SizeOf(hasNameOnStrip ? CardForm.Narrow : CardForm.LeftEdge);
        // In steps, so that a card more or less does not always mean new prints.
        Vec2 size = hasNameOnStrip
            ? (MathF.Min(x, strip + 8), y)
            : (MathF.Max(NarrowestPrint, MathF.Floor(strip / 8) * 8) + SpellCard.Overlap, y);
        if (StripSize == size)
            return;
        StripSize = size;
        foreach (int side in (int[])[-1, 1])
            if (prints.Remove(side, out var print) && print != shown)
                print.Destroy();
    }

    /// <summary>
    /// Moves towards a place in the fan: left (-1) or right (1) of the open card, or open (0).
    /// </summary>
    public void Approach(Vec2 place, int side)
    {
        float step = isPlaced ? 1 - MathF.Exp(-Pace * Clock.RealDelta) : 1,
            openness = side == 0 ? 1 : 0;
        isPlaced = true;
        if (side != 0)
            stripSide = side;
        At = (place - At).Length < .5f ? place : Vec2.Lerp(At, place, step);
        Openness =
            MathF.Abs(openness - Openness) < .01f ? openness : float.Lerp(Openness, openness, step);
        Show(Openness > .4f ? 0 : stripSide);
    }

    void Show(int side)
    {
        pocket.Size = side == 0 ? Size : StripSize;
        pocket.Turn = CardPrint.TurnAt(side);
        var nearest = NearestPrint(side);
        if (nearest != shown)
            Hide(shown);
        shown = nearest;
        if (shown == null)
            return;
        shown.Alpha = 1;
        shown.Scale = Vec2.One * (Zoom * Height / shown.Height);
        body.Alpha = pocket.Active ? 0 : MathF.Min(1, body.Alpha + Clock.RealDelta / .2f);
    }

    /// <summary>Hides a print, and destroys it if it no longer fits the strip.</summary>
    void Hide(CardPrint? print)
    {
        print?.Alpha = 0;
        if (print != null && !prints.ContainsValue(print))
            print.Destroy();
    }

    /// <summary>Sets the strength of the light behind the card.</summary>
    public void Light(float strength) =>
        glow.Alpha = Openness == 1 && !pocket.Active ? strength : 0;

    /// <summary>
    /// The closest print that is already rendered, which may be the shown one from before the strip
    /// changed its size. Nothing is rendered here, so that a frame renders at most one card.
    /// </summary>
    CardPrint? NearestPrint(int side) =>
        prints.GetValueOrDefault(side) is { IsReady: true } exact
            ? exact
            : prints
                .Values.Concat(shown == null ? [] : [shown])
                .Where(static print => print.IsPainted)
                .MinBy(print => (Math.Abs(print.Side - side), !print.IsReady));

    /// <inheritdoc cref="CardPrint.Advance"/>
    public bool Prepare(int side) => Print(side).Advance();

    public void OnPointerDown(PointerEvent touch) => WasOpen = Openness > .5f;

    public void OnLongPress(PointerEvent touch) => Spell.ShowTooltip();

    /// <summary>Shakes the card to show that it cannot be cast.</summary>
    public void Refuse() => body.Shake(14, .3f);

    CardPrint Print(int side) =>
        prints.TryGetValue(side, out var print)
            ? print
            : prints[side] = body.Add(
                new CardPrint(Core, side, FormOf(side), side == 0 ? Size : StripSize)
                {
                    Spell = { IsGone = IsGone },
                }
            );

    CardForm FormOf(int side) =>
        side == 0 ? CardForm.Full
        : hasNameOnStrip ? CardForm.Narrow
        : side < 0 ? CardForm.LeftEdge
        : CardForm.RightEdge;
}
