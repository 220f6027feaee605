namespace MorvellanUI;

partial class TopView
{
    readonly Valance paper = new() { At = (540, 91), Size = (Screen.Width, 182) };
    readonly IconCounter health = Count("hearts", Rgb(0xff6a52)),
        gold = Count("two-coins", Gold),
        act = Count("treasure-map", Rgb(0xe9cfa0)),
        battles = Count("boot-prints", Haze),
        difficulty = Count("horned-skull", Rgb(0xc9a0ff));
    readonly RoundButton menu = new() { At = (1028, 46), Icon = "Icon/hamburger-menu" };
    readonly SettingsPopup settings = new() { Active = false };

    public TopView()
    {
        settings.Fill();
        health.Number.TextSize = 38;
        act.Number.Term = "TopView/#Act";
    }

    protected override Node[] Nodes =>
        [
            paper,
            new Row
            {
                At = (24, 46),
                Pivot = (0, .5f),
                Size = (948, 64),
                Spacing = (36, 0),
                Children = [health, gold, act, battles, difficulty],
            },
            menu,
            settings,
        ];

    static IconCounter Count(string icon, SKColor colour) =>
        new() { Icon = { Path = $"Sticker/{icon}", Colour = colour } };
}
