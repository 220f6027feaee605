namespace MorvellanUI;

partial class PopupUnlockSnackSlot
{
    readonly NoticePage page = new() { Size = (1008, 480), TitleTerm = "Snack_UI/#Unlock_Title" };
    readonly SimpleSnackSlotPanel pockets = new();
    readonly Progress totalCharge = new(820),
        dailyCharge = new(820);
    readonly PaperButton ChargeSlot10Btn = OfferButton("Snack_UI/#Unlock_Charge", ButtonPaper.Page),
        ChargeSlotMaxBtn = OfferButton("Snack_UI/#Unlock_MaxCharge", ButtonPaper.Lamp),
        UnlockSlotBtn = OfferButton("Snack_UI/#Unlock_Now", ButtonPaper.Page);

    public PopupUnlockSnackSlot()
    {
        HidesOnOverlay = true;
        Node[] body =
        [
            pockets,
            NoticePage.Text(term: "Snack_UI/#Unlock_Help"),
            Caption("Snack_UI/#Unlock_Total"),
            totalCharge,
            Caption("Snack_UI/#Unlock_Daily"),
            dailyCharge,
            new Balances([Goods.BossAsh, Goods.Key]),
            new Row
            {
                Fit = Fit.Both,
                Spacing = (20, 0),
                Children = [ChargeSlot10Btn, ChargeSlotMaxBtn],
            },
            UnlockSlotBtn,
        ];
        foreach (var node in body)
            page.Body.Add(node);
        page.AddButton("Common/#Close", () => Hide(), isNext: false);
    }

    protected override Node Page => page;

    static Label Caption(string term) =>
        Labels.Title(Vec2.Zero, 820, 32, Colours.Text, 0).Saying(term);

    static PaperButton OfferButton(string term, ButtonPaper paper) =>
        new()
        {
            Size = (440, 96),
            Term = term,
            Paper = paper,
            TextSize = 36,
            // Its text names the price.
            Decides = true,
        };
}
