using MorvellanEngine;
using MorvellanLogic;

namespace MorvellanUI.Spells;

/// which cards are shown and where they lie
partial class PopupSpellList
{
    /// the cards that pass the filter, in order; of equal ones perhaps only the first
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
        foreach (var card in Passing())
        {
            if (Collapse && shown.Count > 0 && Spell.comparer.Compare(shown[^1], card) == 0)
                shown[^1].Copies = ++copies;
            else
            {
                shown.Add(card);
                card.Copies = copies = 1;
            }
        }
        foreach (var card in spells)
            card.Active = false;
        int rows = (shown.Count + Columns - 1) / Columns;
        area.Content.Size = (area.Width, rows * cell.Y);
        Place();
        if (Selected == null || !shown.Contains(Selected))
            SelectFirst();
    }

    IEnumerable<Spell> Passing()
    {
        var passing = spells.Where(card => SpellManager.PassFilter(card.Info, filter));
        return Collapse && !Sorting ? passing.Order(Spell.comparer) : passing;
    }

    /// Only cards in view are there to be drawn.
    void Place()
    {
        for (int i = 0; i < shown.Count; i++)
        {
            Vec2 at = (i % Columns * cell.X, i / Columns * cell.Y);
            float top = at.Y - area.Offset.Y;
            shown[i].Active = top > -cell.Y && top < area.Height;
            shown[i].At = at + cell / 2;
        }
    }

    Spell Make(SpellCore core)
    {
        var card = new Spell
        {
            IsSmall = true,
            Scale = (SmallScale, SmallScale),
            Active = false,
        };
        card.SetCore(core);
        card.Add(new Click(() => Selected = card));
        return area.Content.Add(card);
    }

    sealed class Click(Action happened) : Component, IPointerClick
    {
        public void OnPointerClick(PointerEvent touch) => happened();
    }
}
