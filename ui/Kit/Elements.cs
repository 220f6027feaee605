/*
 * Shows how many orbs of each colour the player or a combat pile holds. Elements takes the orbs
 * from OrbsOf and builds a row with one count per colour, from Red to Grey. PileElements asks
 * OrbsOf again at each update and replaces its whole Elements row when the orbs differ.
 * ElementButton is the card that Elements opens as a tooltip.
 */
namespace MorvellanUI;

public enum ElementsPanelMode
{
    PlayerElements,
    CombatUnused,
    CombatUsed,
}

/// <summary>Counts orbs by colour, once; it does not follow later changes.</summary>
public sealed class Elements : Row
{
    public Elements(ElementsPanelMode mode, bool showTooltip = true)
    {
        (Fit, Spacing) = (Fit.Both, (14, 0));
        SElement[] orbs = OrbsOf(mode);
        for (var colour = EElement.Red; colour <= EElement.Grey; colour++)
        {
            var button = Add(
                new OrbCount
                {
                    Name = $"{colour}",
                    Element = colour,
                    Interactable = showTooltip,
                }
            );
            int count = orbs.Count(orb => orb.type == colour);
            button.Number.Text = $"{count}";
            // The lambda reads button.Element, not colour, since a for loop shares one variable
            // among its lambdas, and that one has passed Grey when the loop ends.
            if (showTooltip)
                button.ExplainBy(() =>
                    TooltipManager.Instance?.ShowCustomTooltip(
                        new ElementButton(new(button.Element, false)),
                        button
                    )
                );
            else
                // Most piles lack some colours, and the others should stand out.
                button.Alpha = count > 0 ? 1 : .4f;
        }
    }

    public static SElement[] OrbsOf(ElementsPanelMode mode)
    {
        // Any link of this chain may be null; the combat piles then count as empty, and each
        // colour shows 0.
        var book = CombatData.CurrentStage?.playerCombat?.SpellBook;
        return mode switch
        {
            ElementsPanelMode.CombatUnused => [.. book?.unused ?? []],
            ElementsPanelMode.CombatUsed => [.. book?.used ?? []],
            _ => Player.Elements,
        };
    }
}

/// <summary>The orbs of a pile by colour, counted anew whenever they change.</summary>
public sealed class PileElements : Column
{
    readonly ElementsPanelMode pile;
    /// <summary>
    /// Null before the first count, so the constructor's call to OnUpdate builds the row even for
    /// an empty pile.
    /// </summary>
    SElement[]? counted;

    public PileElements(ElementsPanelMode pile)
    {
        (this.pile, Fit) = (pile, Fit.Both);
        OnUpdate();
    }

    protected override void OnUpdate()
    {
        SElement[] orbs = Elements.OrbsOf(pile);
        // The order matters too: the same orbs rearranged also rebuild the row.
        if (counted?.SequenceEqual(orbs) == true)
            return;
        counted = orbs;
        Clear();
        Add(new Elements(pile, showTooltip: false));
    }
}

/// <summary>An orb beside its name.</summary>
public sealed class ElementButton : TooltipCard
{
    readonly Orb orb = new() { At = (56, 48) };
    readonly Label name = new()
    {
        At = (280, 48),
        Size = (360, 88),
        TextSize = 31,
        Align = (0, .5f),
    };

    public ElementButton(SElement info) => (Size, Info) = ((480, 96), info);

    public SElement Info
    {
        get => new(orb.Element, orb.IsReinforced);
        set
        {
            (orb.Element, orb.IsReinforced) = (value.type, value.reinforced);
            // A reinforced red orb gives Element/#Element_RedReinforced_Name.
            name.Term =
                $"Element/#Element_{value.type}{(value.reinforced ? "Reinforced" : "")}_Name";
        }
    }

    protected override Node[] Nodes => [paper.Filling(), orb, name];
}
