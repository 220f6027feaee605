namespace MorvellanUI;

/// <summary>Filtering, sorting and positioning of the cards.</summary>
partial class PopupSpellList
{
    /// <summary>
    /// The cards that pass the filter, in order. With Collapse, only the first of equal cards is
    /// included.
    /// </summary>
    readonly List<Spell> shown = [];

    /// <summary>The card that the player has marked, also while a filter hides it.</summary>
    public Spell? Picked { get; private set; }

    /// <summary>The spells that the player has marked, also while a filter hides them.</summary>
    public IEnumerable<string> Marks =>
        from card in spells
        where CanMultiSel ? card.IsTicked : card == Picked
        select card.Id;

    /// <summary>Marks a card of each spell as if the player had clicked it.</summary>
    public void Mark(IEnumerable<string> ids)
    {
        foreach (string id in ids)
            if (spells.Find(card => card.Id == id && !card.IsTicked) is { } card)
                Pick(card);
    }

    public void Refresh()
    {
        if (Sorting)
        {
            Spell[] sorted = [.. spells.Order(Spell.comparer)];
            spells.Clear();
            spells.AddRange(sorted);
        }
        shown.Clear();
        var filtered = spells.Where(card => SpellManager.PassFilter(card.Info, filter)).ToArray();
        foreach (var card in filtered)
        {
            Spell[] stack = [.. filtered.Where(other => AreStacked(card, other))];
            card.Copies = stack.Length;
            if (stack[0] == card)
                shown.Add(card);
        }
        foreach (var card in spells.Except(shown))
            card.Active = false;
        area.Content.Size = (area.Width, HeightOf(shown.Count));
        Place();
        Unsettle();
        // In multiple selection, selecting would tick a card that the player has not chosen.
        if (CanMultiSel)
            return;
        // The player marks one of several. A card that only lights up under the pointer would be taken
        // for the one that the list has marked.
        var marked = filter == 0 && shown is [var only] ? only : shown.Find(IsPicked);
        if (marked != Selected)
            Selected = marked;
    }

    bool AreStacked(Spell card, Spell other) =>
        card == other
        || Collapse
            && Spell.comparer.Compare(card, other) == 0
            // Among several ticked cards, a stack would hide one.
            && !(CanMultiSel && (card.IsTicked || other.IsTicked));

    void Place()
    {
        float left = (area.Width - Math.Min(Columns, shown.Count) * cell.X) / 2;
        for (int i = 0; i < shown.Count; i++)
        {
            var (column, row) = (i % Columns + .5f, i / Columns + .5f);
            shown[i].At = (left + column * cell.X, TrayPadding + row * cell.Y);
            shown[i].Active &= IsNear(shown[i]);
        }
    }

    /// <summary>Whether the card is in view or within one row of it.</summary>
    bool IsNear(Spell card) =>
        MathF.Abs(card.At.Y - area.Offset.Y - area.Height / 2) < area.Height / 2 + cell.Y;

    /// <summary>Activates one card per frame, because a card's first render is slow.</summary>
    protected override void OnUpdate()
    {
        foreach (var card in shown)
            if (!card.Active && IsNear(card))
            {
                card.Active = true;
                return;
            }
    }

    Spell CreateCard(SpellCore core)
    {
        var card = new Spell
        {
            forCombat = forCombat,
            Size = cardSize,
            Active = false,
        };
        card.SetCore(core);
        card.Add(new CardClick(() => Pick(card), () => CanMultiSel && card.IsTicked));
        return area.Content.Add(card);
    }

    /// <summary>Whether this card stands for the one that the player has marked.</summary>
    bool IsPicked(Spell card) =>
        Collapse ? Spell.comparer.Compare(card, Picked) == 0 : card == Picked;

    void Pick(Spell card)
    {
        Picked = card;
        Selected = card;
    }
}
