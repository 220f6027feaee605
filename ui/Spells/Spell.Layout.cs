using MorvellanEngine;
using MorvellanEngine.Paper;
using MorvellanUI.Kit;

namespace MorvellanUI.Spells;

partial class Spell
{
    readonly SpellCard face = new() { Anchor = Vec2.Half };
    readonly CardOutline outline = new() { Active = false };
    readonly Label quantity = new()
    {
        At = (186, 272),
        Size = (300, 50),
        Face = Fonts.Title,
        TextSize = 34,
        Outline = 5,
        Align = Vec2.Half,
        Active = false,
    };
    readonly RoundButton tooltipBtn = new()
    {
        At = (318, 236),
        Size = (48, 48),
        Text = "?",
        TextSize = 32,
        Active = false,
    };
    readonly CardTick tick = new() { At = (46, 46), Active = false };
    readonly Label copies = new()
    {
        Anchor = Vec2.One,
        At = (-64, -52),
        Size = (100, 70),
        Face = Fonts.Title,
        TextSize = 54,
        Outline = 7,
        Align = Vec2.Half,
        Active = false,
    };

    public Spell()
    {
        Size = face.Size;
        outline.Fill();
        IsTouchable = true;
        tooltipBtn.Clicked += ShowTooltip;
    }

    protected override Node[] Nodes => [face, outline, quantity, tooltipBtn, tick, copies];
}
