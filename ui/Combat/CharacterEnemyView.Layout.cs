namespace MorvellanUI;

partial class CharacterEnemyView
{
    const float BarWidth = 220,
        TagHeight = 100;

    readonly LightRays demonizedModeEffect = new() { Colour = IntentionTag.Debuff, Active = false };
    readonly MonsterPuppet puppet;
    readonly Picture flash = new("Icon/explosion-rays") { Alpha = 0 };
    readonly Picture aim = new("Sticker/targeting")
    {
        Size = (84, 84),
        Colour = Colours.Lamp,
        Active = false,
    };
    readonly Bar bar = new() { At = (0, 39), Size = (BarWidth, 26) };
    readonly ShieldValue shield = new() { At = (-BarWidth / 2 - 18, 38) };
    readonly BuffRow buffs = new(6, 2, 44) { At = (0, 66), Pivot = (.5f, 0) };
    readonly Row intentions = new()
    {
        Pivot = (.5f, 0),
        Fit = Fit.Both,
        Spacing = (8, 0),
    };
    readonly Label title = new()
    {
        At = (0, 102),
        Size = (320, 50),
        Face = Fonts.Title,
        TextSize = 34,
        MinSize = 28,
        Outline = 5,
        Align = (.5f, 0),
        Active = false,
    };
    readonly Label description = new()
    {
        At = (0, 230),
        Size = (310, 200),
        TextSize = 28,
        LineHeight = 1.3f,
        MinSize = 28,
        Colour = Colours.CreamQuiet,
        Align = (.5f, 0),
        Active = false,
    };

    /// <summary>
    /// The view's origin is at the monster's feet: bar and buffs are below, intentions above.
    /// </summary>
    protected override Node[] Nodes =>
        [
            demonizedModeEffect,
            puppet,
            flash,
            aim,
            bar,
            shield,
            buffs,
            intentions,
            title,
            description,
        ];
}
