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
    readonly Label noExpNote = new()
    {
        At = (274, 1830),
        Size = (452, 120),
        Align = Vec2.Half,
        Face = Fonts.Label,
        TextSize = 30,
        Colour = Cream,
        Outline = 6,
        Term = "PopupScore/#UI_Exp_None",
    };
    readonly PaperButton confirmBtn = new()
    {
        At = (792, 1830),
        Size = (480, 120),
        Paper = ButtonPaper.Lamp,
        TextSize = 46,
        Decides = true,
        Term = "PopupScore/#UI_Confirm",
    };

    /// <summary>All but the scenery. It appears together with the tally.</summary>
    readonly Node canvas;

    protected GameEndView()
    {
        IsTouchable = true;
        canvas = new Node
        {
            Children =
            [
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
                noExpNote,
                confirmBtn,
            ],
        };
        canvas.Fill();
    }

    protected abstract Node[] Background { get; }

    protected override Node[] Nodes => [.. Background, canvas];

    /// <summary>Shows the buttons. Where there is nothing to boost, a note says why.</summary>
    void ShowButtons(bool areShown)
    {
        confirmBtn.Active = areShown;
        expBoosterBtn.Active = areShown && !RunEnd.IsZeroExp;
        noExpNote.Active = areShown && RunEnd.IsZeroExp;
    }
}
