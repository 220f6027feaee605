namespace MorvellanUI;

partial class SettingsPopup
{
    const float Wide = 888;

    readonly NoticePage page = new()
    {
        TitleTerm = "PopupMenu/#PopupMenu_Settings",
        Size = (1008, 480),
    };
    readonly PaperSlider masterVol = Volume(),
        BGMVol = Volume(),
        SFXVol = Volume(),
        UIVol = Volume(),
        gameSpeedSlider = new() { Size = (400, 60), Steps = HighestSpeed - 1 };
    readonly PaperToggle autoEndTurn = new(),
        autoDropOver = new(),
        showEnemyExplanation = new(),
        warnEndTurn = new(),
        rewardPassWarning = new(),
        spellRewardPassWarning = new(),
        fps30 = new(),
        noBGEffect = new(),
        autoLogin = new();
    readonly Label gameSpeedText;

    public SettingsPopup()
    {
        HidesOnOverlay = true;
        var speed = Row("GameSpeed1", gameSpeedSlider);
        gameSpeedText = speed.Label;
        page.Body.Spacing = (0, 4);
        Node[] rows =
        [
            Heading("Sound"),
            Row("MasterVolume", masterVol),
            Row("BGMVolume", BGMVol),
            Row("SFXVolume", SFXVol),
            Row("UIVolume", UIVol),
            Heading("Play"),
            speed,
            Row("AutoEndTurn", autoEndTurn),
            Row("AutoDropOver", autoDropOver),
            Row("ShowEnemyExplanation", showEnemyExplanation),
            Row("EndTurnWarning", warnEndTurn),
            Row("RewardPassWarning", rewardPassWarning),
            Row("SpellRewardPassWarning", spellRewardPassWarning),
            Heading("Device"),
            Row("Language", new LanguageDropdown { Size = (400, 80) }),
            Row("FPS30", fps30),
            Row("NoBGEffect", noBGEffect),
            new SettingRow("Account/#AutoLogin", autoLogin, Wide, "Menu/Link"),
        ];
        foreach (var row in rows)
            page.Body.Add(row);
        page.AddButton("Common/#Close", () => Hide(), isNext: false);
    }

    protected override Node Page => page;

    static PaperSlider Volume() => new() { Size = (400, 60), Steps = 20 };

    static SectionHeading Heading(string name) => new($"PopupMenu/#Section_{name}", Wide);

    static SettingRow Row(string name, Node control) =>
        new($"PopupMenu/#PopupMenu_{name}", control, Wide, $"Menu/{name}");
}
