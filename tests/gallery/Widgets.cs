namespace Morvellan.Gallery;

public static class Widgets
{
    public static Node Sheets() =>
        new Board
        {
            Children =
            [
                new Sheet { At = (540, 420), Size = (900, 600) },
                new Sheet
                {
                    At = (300, 920),
                    Size = (420, 240),
                    Pages = 1,
                    Bite = 24,
                },
                new NightSheet { At = (780, 920), Size = (420, 240) },
                new Slot { At = (300, 1150), Size = (420, 90) },
                new Slot
                {
                    At = (780, 1150),
                    Size = (420, 90),
                    Round = 24,
                    Rim = Colours.HealthHigh,
                },
                new Picture("Relic/Potato") { At = (200, 1400), Size = (200, 200) },
                new Picture("Relic/Potato")
                {
                    At = (450, 1400),
                    Size = (200, 200),
                    Lit = false,
                },
                new Picture("Relic/MissingOnPurpose") { At = (700, 1400), Size = (200, 200) },
                new Picture("Relic/Potato")
                {
                    At = (900, 1400),
                    Size = (60, 60),
                    Halo = .4f,
                },
                new Picture("Icon/hamburger-menu")
                {
                    At = (900, 1500),
                    Size = (60, 60),
                    Colour = Colours.Lamp,
                },
                new Picture("Sticker/hearts")
                {
                    At = (980, 1500),
                    Size = (60, 60),
                    Colour = Colours.HealthHigh,
                },
            ],
        };

    public static Node Buttons() =>
        new Board
        {
            Children =
            [
                new Valance { At = (540, 91), Size = (1080, 182) },
                new Valance
                {
                    At = (540, 1844),
                    Size = (1080, 152),
                    StandsUp = true,
                },
                new PaperButton
                {
                    At = (540, 360),
                    Size = (700, 148),
                    Paper = ButtonPaper.Lamp,
                    Text = "Challenge",
                    TextSize = 66,
                    Icon = "Icon/spell-book",
                    Note = "Difficulty 4 is open",
                },
                new PaperButton
                {
                    At = (300, 560),
                    Size = (420, 116),
                    Text = "Leave the rest",
                },
                new PaperButton
                {
                    At = (780, 560),
                    Size = (420, 116),
                    Text = "남은 것은 두고 가기",
                    Paper = ButtonPaper.Night,
                },
                new PaperButton
                {
                    At = (300, 720),
                    Size = (420, 116),
                    Text = "Remove",
                    Paper = ButtonPaper.Hurt,
                },
                new PaperButton
                {
                    At = (780, 720),
                    Size = (420, 116),
                    Text = "Strengthen everything in the whole spell book",
                    Interactable = false,
                },
                new Ribbon
                {
                    At = (540, 900),
                    Text = "Victory!",
                    TextSize = 72,
                },
                new Ribbon { At = (540, 1050), Text = "등불 늪의 통행료 징수원" },
                new Bar
                {
                    At = (300, 1200),
                    Size = (430, 38),
                    Value = .7f,
                },
                new Bar
                {
                    At = (780, 1200),
                    Size = (220, 26),
                    Value = .4f,
                },
                new RoundButton { At = (1028, 46), Icon = "Icon/hamburger-menu" },
                new RoundButton
                {
                    At = (948, 46),
                    Icon = "Icon/envelope",
                    Paper = ButtonPaper.Lamp,
                },
            ],
        };

    [IntendedFault("A language with a very long name")]
    public static Node Controls()
    {
        var area = new ScrollArea
        {
            At = (780, 760),
            Size = (420, 360),
            Content = new Label
            {
                Size = (420, 0),
                Fit = Fit.Height,
                Text = string.Join(
                    "<br>",
                    Enumerable.Range(1, 20).Select(i => $"Line {i} of a long story")
                ),
            },
        };
        area.Add(new ScrollThumb());
        area.ScrollTo((0, 200), .9f);
        var languages = new PaperDropDown
        {
            At = (300, 620),
            Options =
            [
                new("") { Text = "English" },
                new("") { Text = "한국어" },
                new("") { Text = "A language with a very long name" },
            ],
            Value = 1,
        };
        Frames
            .Next()
            .ContinueWith(_ => languages.Open(), TaskScheduler.FromCurrentSynchronizationContext());
        return new Board
        {
            Children =
            [
                new PaperToggle { At = (200, 200) },
                new PaperToggle { At = (400, 200), IsOn = true },
                new PaperToggle
                {
                    At = (600, 200),
                    IsOn = true,
                    Interactable = false,
                },
                new PaperSlider { At = (300, 320), Value = .7f },
                new PaperSlider
                {
                    At = (800, 320),
                    Value = .2f,
                    Interactable = false,
                },
                new PaperField { At = (300, 460), Text = "Moonquill" },
                new PaperField { At = (800, 460), Hint = { Text = "Write a name" } },
                languages,
                area,
            ],
        };
    }
}
