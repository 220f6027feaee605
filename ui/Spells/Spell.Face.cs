using MorvellanEngine;
using MorvellanEngine.Paper;
using MorvellanLogic;
using MorvellanUI.Kit;

namespace MorvellanUI.Spells;

/// what the card shows
partial class Spell
{
    readonly SpellCard face = new() { Anchor = Vec2.Half };
    readonly CardOutline outline = new() { Active = false };
    readonly Picture tick = new("Icon/check-mark")
    {
        At = (60, 60),
        Size = (90, 90),
        Active = false,
    };
    readonly Label copies = new()
    {
        Anchor = Vec2.One,
        At = (-50, -40),
        Size = (90, 60),
        Face = Fonts.Title,
        TextSize = 44,
        Outline = 6,
        Align = Vec2.Half,
        Active = false,
    };

    public Spell()
    {
        Size = face.Size;
        outline.Fill();
        IsTouchable = true;
    }

    protected override Node[] Nodes => [face, outline, tick, copies];

    /// whether it is among the chosen ones
    public bool IsTicked { get => tick.Active; set => tick.Active = value; }

    /// how many equal cards it stands for
    public int Copies
    {
        set
        {
            copies.Active = value > 1;
            copies.Text = $"x{value}";
        }
    }

    /// Draws it anew. A changed spell changes everything, else only how it stands with it.
    public void UpdateUI(bool idChanged)
    {
        bool isSpell = core is { Id: not SSpellInfo.NoName };
        face.Active = isSpell;
        if (!isSpell)
            return;
        if (idChanged)
        {
            face.Show(core!);
            UpdateTooltip();
        }
        ShowState();
    }

    /// its numbers, as they would be for these targets
    public void UpdateTooltip(Character[]? targets = null)
    {
        if (core != null)
            TextParameters.On(face).SetSpell(Reference.core ?? core, targets, forCombat);
    }

    void ShowState()
    {
        var state = core!.State switch
        {
            ESpellState.Available => CardState.Ready,
            ESpellState.Cooling => CardState.Cooling,
            ESpellState.Denied => CardState.Denied,
            ESpellState.Destroied => CardState.Gone,
            _ => CardState.Short,
        };
        if (face.State != state)
            face.State = state;
        face.StateValue.Text = core.Cooltime > 0 ? $"{core.Cooltime}" : "";
    }
}
