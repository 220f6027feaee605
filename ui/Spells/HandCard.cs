using MorvellanEngine;
using MorvellanLogic;

namespace MorvellanUI.Spells;

/// A card of the fan. It is printed once for each place in which it can come to rest; on its way from one to
/// the next the nearest print is only made a little larger or smaller, which is what lets the fan turn fast.
sealed class HandCard : Node, ILongPress
{
    readonly Model model;
    readonly Node body = new();
    readonly CardGlow glow = new();
    readonly CardPocket pocket = new() { Active = false };
    readonly Dictionary<int, CardPrint> prints = [];
    CardPrint? shown;
    bool isPrepared;

    /// grows whenever the card looks different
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

    /// its place in the list, or where it is on the way there
    public float Spot { get; set; }

    /// Cards too far off the middle stay as they are, unseen.
    public bool IsSeen
    {
        get => Alpha > 0;
        set
        {
            Alpha = value ? 1 : 0;
            LetsTouchesThrough = !value;
        }
    }

    /// how large it looks
    public float Zoom { get; private set; } = 1;

    /// whether its numbers may have changed
    public bool IsStale { get; set; }

    /// Its place stays empty while it is out of the fan.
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

    /// lies down at a place of the fan, or on the way there
    public void Lie(int place, float zoom, float light)
    {
        Zoom = zoom;
        var print = Print(place);
        if (shown != print)
        {
            shown?.Active = false;
            print.Active = true;
            shown = print;
            glow.Place = place;
            pocket.Turn = CardPrint.TurnAt(place);
        }
        float growth = zoom / CardPrint.ScaleAt(place);
        print.Scale = glow.Scale = (growth, growth);
        pocket.Scale = (zoom, zoom);
        body.Alpha = IsAway ? 0 : MathF.Min(1, body.Alpha + Clock.RealDelta / .2f);
        glow.Alpha = Spell.State == ESpellState.Available && !IsAway ? light : 0;
    }

    /// Does a part of the work for a place in which it lies or to which it may soon come. False when all is
    /// done. Until then an older print is shown.
    public bool Prepare(int place)
    {
        if (IsStale)
        {
            IsStale = false;
            Spell.UpdateTooltip();
            return true;
        }
        model.Settle();
        if (!isPrepared)
            foreach (var part in Spell.All<Cutout>())
                if (part.Prepare())
                    return true;
        isPrepared = true;
        var print = Print(place);
        print.Edition = edition;
        return print.Prepare();
    }

    public void OnLongPress(PointerEvent touch) => Spell.ShowTooltip();

    /// It cannot be cast now.
    public void Refuse() => body.Shake(14, .3f);

    CardPrint Print(int place)
    {
        if (!prints.TryGetValue(place, out var print))
            prints[place] = print = body.Add(
                new CardPrint(Spell, place) { Anchor = Vec2.Half, Active = false }
            );
        return print;
    }

    /// the card itself, which is printed but never shown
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

        /// something on it looks different
        protected override void Arrange() => card.edition++;
    }
}
