namespace MorvellanUI;

/// <summary>Filtering, sorting and positioning of the cards.</summary>
partial class PopupSpellList
{
    /// <summary>
    /// The cards that pass the filter, in order. With Collapse, only the first of equal cards is
    /// included.
    /// </summary>
    readonly List<Spell> shown = [];

    public void Refresh()
    {
        if (Sorting)
        {
            Spell[] sorted = [.. spells.Order(Spell.comparer)];
            spells.Clear();
            spells.AddRange(sorted);
        }
        shown.Clear();
        int copies = 0;
        foreach (var card in Filtered())
        {
            if (Collapse && shown.Count > 0 && Spell.comparer.Compare(shown[^1], card) == 0)
                shown[^1].Copies = ++copies;
            else
            {
                shown.Add(card);
                card.Copies = copies = 1;
            }
        }
        foreach (var card in spells.Except(shown))
            card.Active = false;
        int rows = (shown.Count + Columns - 1) / Columns;
        area.Content.Size = (area.Width, rows * cell.Y);
        Place();
        Unsettle();
        if (Selected == null || !shown.Contains(Selected))
            SelectFirst();
    }

    IEnumerable<Spell> Filtered()
    {
        var filtered = spells.Where(card => SpellManager.PassFilter(card.Info, filter));
        return Collapse && !Sorting ? filtered.Order(Spell.comparer) : filtered;
    }

    void Place()
    {
        float left = (area.Width - Columns * cell.X) / 2;
        for (int i = 0; i < shown.Count; i++)
        {
            var (column, row) = (i % Columns + .5f, i / Columns + .5f);
            shown[i].At = (left + column * cell.X, row * cell.Y);
            shown[i].Active &= IsNear(shown[i]);
        }
    }

    /// <summary>Whether the card is in view or within one row of it.</summary>
    bool IsNear(Spell card) =>
        MathF.Abs(card.At.Y - area.Offset.Y - area.Height / 2) < area.Height / 2 + cell.Y * 1.5f;

    /// <summary>Activates one card per frame, because a card's first render is slow.</summary>
    protected override void OnUpdate()
    {
        if (popup is { Visibility: EVisibility.Showing })
            return;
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
            forCombat = true,
            IsSmall = true,
            Scale = (CardScale, CardScale),
            Active = false,
        };
        card.SetCore(core);
        card.Add(new Click(() => Selected = card));
        return area.Content.Add(card);
    }

    sealed class Click(Action clicked) : Component, IPointerClick
    {
        public void OnPointerClick(PointerEvent touch) => clicked();
    }
}
