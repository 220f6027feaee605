/*
 * Builds the title screen and stacks its nodes from the night sky up to the light. The clicks of
 * its buttons are connected in OnCreate. Logging in and opening the book then work on the nodes
 * held in fields here.
 */
namespace MorvellanUI;

partial class MainView
{
    readonly BookCover cover = new();
    readonly BookLight light = new();
    readonly Button start = new();
    readonly Invitation invitation = new() { At = (600, 1828) };
    readonly SceneryView pageLight = new(OpenCover.Before);
    readonly SkinSlot skin = new("Title");
    readonly Label version = new()
    {
        At = (24, 24),
        Pivot = Vec2.Zero,
        Size = (760, 40),
        Face = Fonts.Label,
        TextSize = 28,
        Colour = CreamQuiet,
        Outline = 3,
        Text = Desktop.Version,
    };
    readonly RoundButton accountButton =
            new()
            {
                At = (840, 66),
                Size = (72, 72),
                Icon = "Icon/wizard-face",
            },
        languageButton =
            new()
            {
                At = (930, 66),
                Size = (72, 72),
                Icon = "Icon/world",
            },
        menuButton =
            new()
            {
                At = (1020, 66),
                Size = (72, 72),
                Icon = "Icon/hamburger-menu",
            };

    public MainView()
    {
        Add(AshmereBGM.ForView("Title"));
        Add(loading);
        // UseSimple switches these two off together with the rain.
        mainBGManager.additionalObjects.AddRange(pageLight, skin);
        // The start button covers the whole title, so a click beside the other controls also
        // begins the login.
        start.Fill();
    }

    public MainBGManager mainBGManager { get; } = new();

    /// <summary>
    /// Later nodes lie over earlier ones. The small buttons must follow start, which would
    /// otherwise cover them, and light comes last to spread over everything.
    /// </summary>
    protected override Node[] Nodes =>
        [
            mainBGManager,
            cover,
            pageLight,
            skin,
            new Cat { At = (170, 1800) },
            new PetSwitch { At = (990, 1820), Size = (130, 130) },
            start,
            invitation,
            version,
            accountButton,
            languageButton,
            menuButton,
            light,
        ];
}
