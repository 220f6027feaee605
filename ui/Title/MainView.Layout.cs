namespace MorvellanUI;

partial class MainView
{
    readonly BookCover cover = new();
    readonly BookLight light = new();
    readonly Button start = new();
    readonly Invitation invitation = new() { At = (600, 1828) };
    readonly RoundButton languageButton =
            new()
            {
                At = (930, 66),
                Size = (72, 72),
                Icon = "Icon/world",
            },
        settingsButton =
            new()
            {
                At = (1020, 66),
                Size = (72, 72),
                Icon = "Icon/cog",
            };
    readonly SettingsPopup settings = new() { Active = false };

    public MainView()
    {
        Add(AshmereBGM.ForView("Title"));
        start.Fill();
        settings.Fill();
    }

    protected override Node[] Nodes =>
        [
            new SceneryView(OpenCover.Behind) { FillsWindow = true },
            cover,
            new SceneryView(OpenCover.Before),
            new Cat { At = (170, 1800) },
            start,
            invitation,
            languageButton,
            settingsButton,
            light,
            settings,
        ];
}
