namespace MorvellanUI;

/// <summary>
/// A card in the fan. It caches one bitmap (a print) for each resting position. Between positions
/// the nearest print is only scaled slightly, which keeps scrolling fast.
/// </summary>
sealed class HandCard : Node, ILongPress
{
    readonly Model model;
    readonly Node body = new();
    readonly CardGlow glow = new();
    readonly CardPocket pocket = new() { Active = false };
    readonly Dictionary<int, CardPrint> prints = [];
    CardPrint? shown;

    /// <summary>Incremented whenever the card's appearance changes.</summary>
    int version;

    public HandCard(SpellCore core)
    {
        model = new(this);
        Size = pocket.Size = model.Spell.Size;
        IsTouchable = true;
        body.Fill();
        pocket.Anchor = glow.Anchor = Vec2.Half;
        model.Spell.SetCore(core);
        Add(Item);
    }

    public SpellBookScrollItem Item { get; } = new();

    public Spell Spell => model.Spell;

    public SpellCore Core => Spell.GetCore()!;

    /// <summary>The card's index in the list; fractional while it moves to a new index.</summary>
    public float ListPosition { get; set; }

    /// <summary>
    /// False for cards far from the middle, which are neither drawn nor laid out.
    /// </summary>
    public bool IsInView
    {
        get => Alpha > 0;
        set
        {
            Alpha = value ? 1 : 0;
            LetsTouchesThrough = !value;
        }
    }

    /// <summary>The scale at which the card is shown.</summary>
    public float Zoom { get; private set; } = 1;

    /// <summary>Whether the card's numbers may be out of date.</summary>
    public bool IsStale { get; set; }

    /// <summary>
    /// Whether the card is lifted out of the fan and a placeholder is shown instead.
    /// </summary>
    public bool IsLifted
    {
        get;
        set
        {
            field = value;
            pocket.Active = value;
        }
    }

    protected override Node[] Nodes => [model, glow, pocket, body];

    public override bool Covers(Vec2 point)
    {
        var (x, y) = point - Size / 2;
        return MathF.Abs(x) < Width * Zoom / 2 && MathF.Abs(y) < Height * Zoom / 2;
    }

    /// <summary>
    /// Shows the card with the print for a fan position, at the given scale and glow.
    /// </summary>
    public void ShowAt(int place, float zoom, float light)
    {
        Zoom = zoom;
        glow.Place = place;
        pocket.Turn = CardPrint.TurnAt(place);
        pocket.Scale = (zoom, zoom);
        Show(NearestPrint(place));
        if (shown == null)
            return;
        shown.Scale = Vec2.One * (zoom / CardPrint.ScaleAt(shown.FanPosition));
        glow.Scale = Vec2.One * (zoom / CardPrint.ScaleAt(place));
        body.Alpha = IsLifted ? 0 : MathF.Min(1, body.Alpha + Clock.RealDelta / .2f);
        glow.Alpha = Spell.State == ESpellState.Available && !IsLifted ? light : 0;
    }

    void Show(CardPrint? print)
    {
        if (shown == print)
            return;
        shown?.Active = false;
        print?.Active = true;
        shown = print;
    }

    /// <summary>
    /// The closest print that is already rendered. Nothing is rendered here, so that a frame
    /// renders at most one card.
    /// </summary>
    CardPrint? NearestPrint(int place)
    {
        if (Print(place) is { IsReady: true } exact)
            return exact;
        return prints
            .Values.Where(static print => print.IsReady)
            .MinBy(print => Math.Abs(print.FanPosition - place));
    }

    /// <summary>
    /// Does one step of the work of rendering the print for a fan position; an older print is shown
    /// meanwhile. Returns false if the print was up to date.
    /// </summary>
    public bool Prepare(int place)
    {
        if (IsStale)
        {
            IsStale = false;
            Spell.UpdateTooltip();
            return true;
        }
        model.Settle();
        var print = Print(place);
        print.Version = version;
        return print.Prepare();
    }

    public void OnLongPress(PointerEvent touch) => Spell.ShowTooltip();

    /// <summary>Shakes the card to show that it cannot be cast.</summary>
    public void Refuse() => body.Shake(14, .3f);

    CardPrint Print(int place)
    {
        if (!prints.TryGetValue(place, out var print))
            prints[place] = print = body.Add(
                new CardPrint(Spell, place) { Anchor = Vec2.Half, Active = false }
            );
        return print;
    }

    /// <summary>Holds the invisible card from which the prints are rendered.</summary>
    sealed class Model : Node
    {
        readonly HandCard card;

        public Model(HandCard card)
        {
            this.card = card;
            Alpha = 0;
            LetsTouchesThrough = true;
        }

        public Spell Spell { get; } = new() { forCombat = true, Pivot = Vec2.Zero };

        protected override Node[] Nodes => [Spell];

        /// <summary>Any layout change of the card invalidates its prints.</summary>
        protected override void Arrange() => card.version++;
    }
}
