namespace MorvellanUI;

/// <summary>
/// A card in the fan. It caches one bitmap (a print) for each kind of place. Between places the
/// nearest print is only scaled slightly, which keeps scrolling fast.
/// </summary>
[Allows(LayoutFault.Invisible, "Only one of its prints is shown at a time")]
sealed class HandCard : Node, ILongPress
{
    readonly Node body = new();
    readonly CardLight glow = new();
    readonly CardPocket pocket = new() { Anchor = Vec2.Half, Active = false };
    readonly Dictionary<int, CardPrint> prints = [];
    CardPrint? shown;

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

    /// <summary>The card's index in the list; fractional while it moves to a new index.</summary>
    public float ListPosition { get; set; }

    /// <summary>The card's height as a fraction of the full height.</summary>
    public float Zoom { get; private set; } = 1;

    /// <summary>
    /// Whether the card is lifted out of the fan and a placeholder is shown instead.
    /// </summary>
    public bool IsLifted
    {
        get => pocket.Active;
        set => pocket.Active = value;
    }

    protected override Node[] Nodes => [glow, pocket, body];

    public override bool Covers(Vec2 point)
    {
        var (x, y) = point - Size / 2;
        return Alpha > 0 && MathF.Abs(x) < pocket.Width / 2 && MathF.Abs(y) < pocket.Height / 2;
    }

    /// <summary>Marks the card's numbers as possibly out of date.</summary>
    public void MarkStale()
    {
        foreach (var print in prints.Values)
            print.IsStale = true;
    }

    /// <summary>Shows the card with the print for a place, at the given zoom and glow.</summary>
    public void ShowAt(int place, float zoom, float light)
    {
        Zoom = zoom;
        pocket.Size = SpellCard.SizeOf(CardPrint.FormAt(place));
        pocket.Turn = CardPrint.TurnAt(place);
        shown?.Alpha = 0;
        shown = NearestPrint(place);
        glow.Alpha =
            shown != null && place == 0 && Core.State == ESpellState.Available && !IsLifted
                ? light
                : 0;
        if (shown == null)
            return;
        shown.Alpha = 1;
        shown.Scale = Vec2.One * (zoom * Height / shown.Height);
        body.Alpha = IsLifted ? 0 : MathF.Min(1, body.Alpha + Clock.RealDelta / .2f);
    }

    /// <summary>
    /// The closest print that is already rendered. Nothing is rendered here, so that a frame
    /// renders at most one card.
    /// </summary>
    CardPrint? NearestPrint(int place) =>
        prints.GetValueOrDefault(place) is { IsReady: true } exact
            ? exact
            : prints
                .Values.Where(static print => print.IsReady)
                .MinBy(print => Math.Abs(print.FanPosition - place));

    /// <inheritdoc cref="CardPrint.Advance"/>
    public bool Prepare(int place) => Print(place).Advance();

    public void OnLongPress(PointerEvent touch) => Spell.ShowTooltip();

    /// <summary>Shakes the card to show that it cannot be cast.</summary>
    public void Refuse() => body.Shake(14, .3f);

    CardPrint Print(int place) =>
        prints.TryGetValue(place, out var print)
            ? print
            : prints[place] = body.Add(new CardPrint(Core, place));
}
