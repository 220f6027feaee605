using MorvellanEngine;
using MorvellanLogic;
using MorvellanUI.Kit;
using SkiaSharp;

namespace MorvellanUI.Spells;

/// A card of the fan. It is printed once for each place in which it can come to rest; on its way from one to
/// the next the nearest print is only made a little larger or smaller, which is what lets the fan turn fast.
sealed class HandCard : Node
{
    readonly Model model;
    readonly Node body = new();
    readonly CardGlow glow = new();
    readonly CardOutline outline = new() { Active = false };
    readonly Dictionary<int, CardPrint> prints = [];
    CardPrint? shown;

    public HandCard(SpellCore core)
    {
        model = new(this);
        Size = outline.Size = model.Spell.Size;
        IsTouchable = true;
        body.Fill();
        outline.Anchor = glow.Anchor = Vec2.Half;
        model.Spell.SetCore(core);
        Add(Item);
    }

    public SpellBookScrollItem Item { get; } = new();

    public Spell Spell => model.Spell;

    public SpellCore Core => Spell.GetCore()!;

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
            outline.Active = value;
            body.Active = !value;
        }
    }

    protected override Node[] Nodes => [model, glow, outline, body];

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
            outline.Turn = CardPrint.TurnAt(place);
        }
        float growth = zoom / CardPrint.ScaleAt(place);
        print.Scale = glow.Scale = (growth, growth);
        outline.Scale = (zoom, zoom);
        glow.Alpha = Spell.State == ESpellState.Available && !IsAway ? light : 0;
    }

    /// Does a part of the work for a place that it may soon come to. False when all is done.
    public bool Prepare(int place)
    {
        if (IsStale)
        {
            IsStale = false;
            Spell.UpdateTooltip();
            return true;
        }
        model.Settle();
        foreach (var part in Spell.All<Cutout>())
            if (part.Prepare())
                return true;
        return Print(place).Prepare();
    }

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

        public Spell Spell { get; } = new() { forCombat = true };

        protected override Node[] Nodes => [Spell];

        /// something on it looks different
        protected override void Arrange()
        {
            foreach (var print in card.prints.Values)
                print.Edition++;
        }
    }
}
