namespace MorvellanUI;

partial class LobbySnack
{
    const float CardMiddle = 654;

    static readonly Scenery horizon = Horizon.Of(LanternMarsh.Colours, 620);

    readonly SnackSlot[] pockets =
    [
        .. Enumerable
            .Range(0, SnackSlots.Count)
            .Select(i => new SnackSlot(i) { At = (110 + i * 172, 446) }),
    ];
    readonly TooltipBox tooltip = new() { At = (404, CardMiddle), Size = (760, 120) };
    readonly PriceButton purchaseSnackButton = new()
    {
        At = (928, CardMiddle),
        Size = (256, 100),
        Decides = true,
        Title = { Term = "Snack_UI/#BuyFor" },
    };
    readonly NightSheet NoSelectedSnack = new()
    {
        At = (540, CardMiddle),
        Size = (800, 140),
        Children =
        [
            new Label
            {
                At = (400, 70),
                Size = (720, 110),
                Align = Vec2.Half,
                TextSize = 32,
                Term = "Snack_UI/#NoSelection",
            },
        ],
    };
    readonly PaperButton composeButton = new()
    {
        At = (810, 272),
        Size = (290, 88),
        Term = "Snack_UI/#Compose",
        Icon = "Icon/cauldron",
        Paper = ButtonPaper.Page,
        TextSize = 36,
    };
    readonly SlotButton helpButton = new("")
    {
        At = (1016, 272),
        Text = "?",
        Paper = ButtonPaper.Night,
    };
    readonly SnackScrollView scrollView;

    public LobbySnack()
    {
        Fill();
        scrollView = new(this, top: 780);
    }

    protected override Node[] Nodes =>
        [
            new PageStage(horizon),
            .. pockets,
            scrollView,
            tooltip,
            purchaseSnackButton,
            NoSelectedSnack,
            composeButton,
            helpButton,
        ];
}
