namespace MorvellanUI;

partial class PopupComposeSnack
{
    const float ToolsY = 790;

    static readonly Scenery horizon = Horizon.Of(KilnHills.Colours, 620);

    readonly InnerTabs modeTabs = new(
        220,
        new("cauldron", "Snack_UI/#ComposeSnack_General"),
        new("upgrade", "Snack_UI/#ComposeSnack_Reinforced")
    );
    readonly Label odds = new()
    {
        At = (280, 68),
        Size = (510, 116),
        Align = Vec2.Half,
        TextSize = 29,
        MinSize = Fonts.MinSize,
        LineHeight = 1.15f,
    };
    readonly ComposePair[] pairs =
    [
        .. Enumerable
            .Range(0, 6)
            .Select(i => new ComposePair { At = (194 + i % 3 * 346, 462 + i / 3 * 180) }),
    ];
    readonly FilterChoice snackGradeDropdown = new(
        Enumerable.Range(0, Kinds.Grades).Select(grade => $"Rune/#RuneRank_{grade}")
    );
    readonly PaperButton autoSelectButton =
            new()
            {
                Term = "Snack_UI/#ComposeSnack_Auto",
                Paper = ButtonPaper.Leaf,
                TextSize = 34,
            },
        clearAllButton =
            new()
            {
                Term = "Snack_UI/#ComposeSnack_Clear",
                Paper = ButtonPaper.Night,
                TextSize = 34,
            },
        closeButton =
            new()
            {
                Size = (240, 104),
                Term = "Common/#Close",
                Paper = ButtonPaper.Page,
            },
        ComposeSnackBtn =
            new()
            {
                Size = (420, 104),
                Term = "Snack_UI/#Compose",
                Paper = ButtonPaper.Lamp,
                Decides = true,
            };
    readonly Label RequireBossAshAmountText = Labels.Title(Vec2.Zero, 320, 38, Cream);
    readonly SkipButton skipButton = new() { Active = false };
    readonly SnackScrollView scrollView;

    public PopupComposeSnack()
    {
        scrollView = new(this, top: 850) { SearchesExactly = true };
        RequireBossAshAmountText.Size = (320, 104);
    }

    protected override Node[] Nodes => [.. base.Nodes, skipButton];

    protected override Node Page =>
        field ??= new FullPage(
            "Snack_UI/#ComposeSnack_Title",
            [Goods.BossAsh],
            [
                new PageStage(horizon),
                modeTabs,
                new NightSheet
                {
                    At = (780, 282),
                    Size = (560, 136),
                    Children = [odds],
                },
                scrollView,
                new Filters(ToolsY, snackGradeDropdown, autoSelectButton, clearAllButton),
                .. pairs,
            ],
            closeButton,
            RequireBossAshAmountText,
            ComposeSnackBtn
        );
}
