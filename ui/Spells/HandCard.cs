namespace MorvellanUI;

/// <summary>
/// A card of the fan. It is printed once for each place in which it can come to rest; on its way
/// from one to the next the nearest print is only made a little larger or smaller, which is what
/// lets the fan turn fast.
/// </summary>
sealed class HandCard : Node, ILongPress
{
    readonly Model model;
    readonly Node body = new();
    readonly CardGlow glow = new();
    readonly CardPocket pocket = new() { Active = false };
    readonly Dictionary<int, CardPrint> prints = [];
    CardPrint? shown;

    /// <summary>grows whenever the card looks different</summary>
    int edition;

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

    /// <summary>its place in the list, or where it is on the way there</summary>
    public float Spot { get; set; }

    /// <summary>Cards too far off the middle stay as they are, unseen.</summary>
    public bool IsSeen
    {
        get => Alpha > 0;
        set
        {
            Alpha = value ? 1 : 0;
            LetsTouchesThrough = !value;
        }
    }

    /// <summary>how large it looks</summary>
    public float Zoom { get; private set; } = 1;

    /// <summary>whether its numbers may have changed</summary>
    public bool IsStale { get; set; }

    /// <summary>Its place stays empty while it is out of the fan.</summary>
    public bool IsAway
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

    /// <summary>lies down at a place of the fan, or on the way there</summary>
    public void Lie(int place, float zoom, float light)
    {
        Zoom = zoom;
        glow.Place = place;
        pocket.Turn = CardPrint.TurnAt(place);
        pocket.Scale = (zoom, zoom);
        Show(NearestPrint(place));
        if (shown == null)
            return;
        shown.Scale = Vec2.One * (zoom / CardPrint.ScaleAt(shown.Spot));
        glow.Scale = Vec2.One * (zoom / CardPrint.ScaleAt(place));
        body.Alpha = IsAway ? 0 : MathF.Min(1, body.Alpha + Clock.RealDelta / .2f);
        glow.Alpha = Spell.State == ESpellState.Available && !IsAway ? light : 0;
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
    /// Only what is printed can be shown, so that no frame prints more than one card.
    /// </summary>
    CardPrint? NearestPrint(int place)
    {
        if (Print(place) is { IsReady: true } exact)
            return exact;
        return prints
            .Values.Where(static print => print.IsReady)
            .MinBy(print => Math.Abs(print.Spot - place));
    }

    /// <summary>
    /// Prints it for a place in which it lies or to which it may soon come. False when nothing was
    /// to do. Until then an older print is shown.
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
        print.Edition = edition;
        return print.Prepare();
    }

    public void OnLongPress(PointerEvent touch) => Spell.ShowTooltip();

    /// <summary>It cannot be cast now.</summary>
    public void Refuse() => body.Shake(14, .3f);

    CardPrint Print(int place)
    {
        if (!prints.TryGetValue(place, out var print))
            prints[place] = print = body.Add(
                new CardPrint(Spell, place) { Anchor = Vec2.Half, Active = false }
            );
        return print;
    }

    /// <summary>the card itself, which is printed but never shown</summary>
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

        /// <summary>something on it looks different</summary>
        protected override void Arrange() => card.edition++;
    }
}
