namespace MorvellanUI;

partial class GameEndView
{
    protected readonly Ribbon result = new() { At = (540, 272), TextSize = 66 };
    readonly Label title = new()
    {
        At = (540, 382),
        Size = (440, 60),
        Align = Vec2.Half,
        Wraps = false,
        Face = Fonts.Title,
        TextSize = 32,
        MinSize = Fonts.MinSize,
        Colour = Cream,
    };
    readonly Node tallyPlace = new() { At = (540, 1306) };
    readonly MorvellanButton expBoosterBtn = new()
    {
        At = (274, 1830),
        Size = (452, 120),
        Paper = ButtonPaper.Page,
        Icon =
        {
            Path = "Goods/expBoosterTicket",
            Size = (64, 64),
            Active = true,
        },
        Title = { Term = "PopupScore/#UI_ExpBooster", TextSize = 42 },
        Aux = { Active = false },
    };
    readonly PaperButton confirmBtn = new()
    {
        Size = (480, 120),
        Paper = ButtonPaper.Lamp,
        TextSize = 46,
        Term = "PopupScore/#UI_Confirm",
    };

    protected GameEndView() => (ShowTime, IsTouchable) = (1, true);

    protected abstract Node[] Background { get; }

    protected override Node[] Nodes =>
        [
            .. Background,
            result,
            new NightSheet
            {
                At = (540, 383),
                Size = (480, 72),
                Bite = 14,
            },
            title,
            tallyPlace,
            expBoosterBtn,
            confirmBtn,
        ];

    void ShowButtons(bool hasBooster)
    {
        expBoosterBtn.Active = hasBooster;
        confirmBtn.At = (hasBooster ? 792 : 540, expBoosterBtn.At.Y);
    }
}
