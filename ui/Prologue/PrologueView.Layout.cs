namespace MorvellanUI;

partial class PrologueView
{
    const float BarY = 1850;

    readonly PrologueBackScrollView bookcase = new();
    readonly PrologueStageScrollView stages;
    readonly PaperButton backButton = new()
    {
        At = (124, BarY),
        Size = (200, 96),
        Paper = ButtonPaper.Night,
        Term = "Prologue/#Back",
    };
    readonly Bar starProgressimg = new()
    {
        At = (508, BarY - 2),
        Size = (372, 40),
        High = LampHigh,
        Low = Gold,
    };
    readonly Label starProgressTxt = new()
    {
        At = (786, BarY - 4),
        Size = (160, 64),
        Face = Fonts.Title,
        TextSize = 46,
        Align = Vec2.Half,
        Wraps = false,
    };
    readonly PaperButton starProgressButton = new()
    {
        At = (966, BarY),
        Size = (180, 96),
        Paper = ButtonPaper.Lamp,
        Term = "Prologue/#Take",
    };
    readonly Dot starProgressIndicator = new() { At = (1048, BarY - 44) };

    public PrologueView()
    {
        stages = new(bookcase);
        Add(AshmereBGM.ForView("Title"));
        starProgressimg.ExplainAs("PrologueStars");
    }

    protected override Node[] Nodes =>
        [
            new SceneryView(ReadingDesk.Sceneries.Behind)
            {
                FillsWindow = true,
                ShowsLayers = false,
            },
            bookcase,
            stages,
            new Ribbon
            {
                At = (540, 256),
                TextSize = 52,
                Term = "Prologue/#Title",
            },
            new Valance
            {
                At = (540, BarY),
                Size = (Screen.Width, 140),
                StandsUp = true,
                IsTouchable = true,
            },
            backButton,
            starProgressimg,
            new GoalStar
            {
                At = (308, BarY - 4),
                Size = (100, 100),
                IsLit = true,
            },
            starProgressTxt,
            starProgressButton,
            starProgressIndicator,
        ];
}
