namespace MorvellanUI;

partial class PopupRunMode
{
    protected const float InnerWidth = 920;

    readonly NoticePage page = new() { Size = (1008, 0) };
    readonly NightSheet continueGO = new() { Size = (InnerWidth, 220), Bite = 18 };
    readonly Node savedPicture = new();
    readonly Label loadInfoTxt = new()
    {
        At = (254, 110),
        Pivot = (0, .5f),
        Align = (0, .5f),
        Size = (330, 180),
        Face = Fonts.Label,
        TextSize = 32,
        LineHeight = 1.35f,
        Term = "ViewLobby/#SavedRun",
    };
    readonly PaperButton continueButton = new()
    {
        At = (742, 110),
        Size = (300, 116),
        Paper = ButtonPaper.Lamp,
        Term = "ViewLobby/#Continue",
    };
    readonly Label noSaveDataGO = NoticePage.Text(32, "ViewLobby/#NoSavedRun"),
        challengeCostText = NoticePage.Text(30);

    protected override Node Page => page;

    /// <summary>What the player starts a new run with.</summary>
    protected abstract Node[] NewRunNodes { get; }

    void FillPage()
    {
        page.TitleTerm = $"ViewLobby/#{mode}";
        noSaveDataGO.Colour = challengeCostText.Colour = TextQuiet;
        challengeCostText.Size = (InnerWidth, 0);
        foreach (var node in (Node[])[savedPicture, loadInfoTxt, continueButton])
            continueGO.Add(node);
        Node[] body =
        [
            continueGO,
            noSaveDataGO,
            new SectionHeading("ViewLobby/#NewRun", InnerWidth),
            .. NewRunNodes,
            challengeCostText,
        ];
        foreach (var node in body)
            page.Body.Add(node);
        page.AddButton("Common/#Close", () => Hide(), isNext: false);
    }

    void ShowSavedPicture(int difficulty)
    {
        savedPicture.Clear();
        savedPicture.Add(new DifficultyWindow(difficulty) { At = (130, 110), Size = (200, 164) });
    }
}

/// <summary>An arched window with the picture of a difficulty.</summary>
sealed class DifficultyWindow(int difficulty, bool isLocked = false) : Cutout
{
    protected override object BitmapKey => (difficulty, isLocked);

    protected override Painting Painting => Painting.InBackground;

    protected override void Paint(SKCanvas canvas)
    {
        float round = MathF.Min(150, Height * .42f);
        DifficultyLooks.Window(canvas, difficulty, Bounds, round);
        var arch = Arch(Bounds, round, 12);
        canvas.LitEdge(arch, Ink.Fade(.4f), 5);
        if (isLocked)
            canvas.Tint(arch, Rgb(0x322a4e, .84f));
    }
}
