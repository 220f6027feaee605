namespace MorvellanUI;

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
        At = (320, 214),
        Size = (48, 48),
        Text = "?",
        TextSize = 32,
        Active = false,
    };
    readonly CardTick tick = new() { At = (46, 46), Active = false };
    readonly Label copies = new()
    {
        Anchor = (.5f, 1),
        At = (0, -32),
        Size = (200, 44),
        Face = Fonts.Title,
        TextSize = 34,
        Colour = Colours.Text,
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
