namespace MorvellanUI;

partial class Spell
{
    readonly SpellCard face;
    readonly CardOutline outline = new() { Active = false };
    readonly RoundButton tooltipBtn = new()
    {
        Anchor = (1, 0),
        At = (-52, 128),
        Size = (48, 48),
        Text = "?",
        TextSize = 32,
        Active = false,
    };
    readonly CardTick tick = new()
    {
        At = (44, 128),
        Size = (80, 80),
        Active = false,
    };
    readonly Label copies = new()
    {
        At = (72, 206),
        Size = (110, 52),
        Face = Fonts.Title,
        TextSize = 44,
        Outline = 5,
        Align = Vec2.Half,
        Active = false,
    };

    public Spell(CardForm form = CardForm.Full)
    {
        face = new() { Anchor = Vec2.Half, Form = form };
        Size = face.Size;
        outline.Fill();
        IsTouchable = true;
        tooltipBtn.Clicked += ShowTooltip;
    }

    protected override Node[] Nodes => [face, outline, tooltipBtn, tick, copies];

    protected override void OnResize() => face.Size = Size;
}
