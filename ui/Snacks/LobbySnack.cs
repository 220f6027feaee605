namespace MorvellanUI;

/// <summary>The snack page: six pockets and the selected snack's card above the list.</summary>
public sealed partial class LobbySnack : Node, ISnackListOwner, ISelecting
{
    public (ESnack Type, int Grade) Selected { get; private set; } = (ESnack.None, -1);

    Snack.EState SelectedState => SnackManager.GetSnackState(Selected.Type, Selected.Grade);

    Product SelectedProduct => Products.All[$"{Product.Prefix}snackT{Selected.Grade + 1}"];

    public void OnSnackClicked(SnackIcon snack) => Select((snack.Type, snack.Grade));

    public void AsyncApplyFilterAndSorting() => scrollView.AsyncApplyFilterAndSorting();

    protected override void OnCreate()
    {
        var account = typeof(ClientData);
        scrollView.Applied += Refresh;
        Watch(account, nameof(ClientData.OnDocumentChanged), (string _) => Refresh());
        Watch(
            account,
            nameof(ClientData.OnChangedSnackList),
            (Dictionary<int, int> _) => AsyncApplyFilterAndSorting()
        );
        foreach (var slot in pockets)
        {
            slot.onClick += OnSlotClicked;
            slot.onClear += OnSlotClear;
        }
        purchaseSnackButton.Clicked += () => PurchaseSnack().Forget();
        composeButton.Clicked += () => ViewManager.Show<PopupComposeSnack>().lobbySnack = this;
        helpButton.Clicked += OnClickSnackHelp;
    }

    protected override void OnEnable() => Deselect();

    public bool Deselect()
    {
        bool isSelected = Selected.Type != ESnack.None;
        Select((ESnack.None, -1));
        return isSelected;
    }

    void Select((ESnack, int) snack)
    {
        Selected = snack;
        Refresh();
    }

    public void Refresh()
    {
        tooltip.Active = purchaseSnackButton.Active = Selected.Type != ESnack.None;
        NoSelectedSnack.Active = !tooltip.Active;
        if (tooltip.Active)
        {
            tooltip.SetSnack(Selected.Type, Selected.Grade, SelectedState);
            int price = SelectedProduct.PriceIn(Goods.Key);
            purchaseSnackButton.SetPrice(price, Goods.Key, price > ClientData.KeysTotalAmount);
        }
        UpdateSlots();
        scrollView.Refresh();
    }

    public void UpdateSlots()
    {
        var state = SelectedState;
        foreach (var slot in pockets)
        {
            slot.Refresh();
            slot.Selectable = slot.IsEmpty
                ? state == Snack.EState.Normal
                : slot.SnackIdAndGrade == Selected;
        }
    }

    void OnSlotClicked(SnackSlot slot)
    {
        Log.Info($"OnSlotClicked: {slot.SnackIdAndGrade.Type}");
        if (!slot.IsEmpty)
            Select(slot.SnackIdAndGrade);
        else if (SelectedState == Snack.EState.Normal)
        {
            SnackManager.PackSnack(slot.SlotIndex, Selected.Type, Selected.Grade);
            Refresh();
            slot.Icon.PlayEquip();
        }
    }

    void OnSlotClear(SnackSlot slot)
    {
        SnackManager.EquipSnack(slot.SlotIndex, isEquip: false, ESnack.None, -1, isLobby: true);
        Refresh();
    }

    async Task PurchaseSnack()
    {
        var ((type, grade), product) = (Selected, SelectedProduct);
        var dialog = ViewManager.Show<PopupYesNo>();
        dialog.TitleTerm = "Snack_UI/#PurchaseSnack";
        dialog.MessageTerm = "Snack_UI/#Query_PurchaseSnack";
        dialog.OkTerm = "PopupYesNo/#Buy";
        dialog.SetSnack((int)type, grade);
        (dialog.NoPay, dialog.Heart) = (true, product.PriceIn(Goods.Key));
        if (!await dialog.IsConfirmed(Gone))
            return;
        if ((await FirebaseFunc.PurchaseItem(product.Id, new { snackId = (int)type })).IsSuccess())
            ViewManager.Show<PopupNoticeGet>().SetSnack((int)type, grade);
    }

    static void OnClickSnackHelp()
    {
        var notice = ViewManager.Show<PopupNotice>();
        notice.SetTitleAndMessage("Snack_UI/#Snack", "Snack_UI/#Snack_Help");
        notice.SetMessageAlignment(Vec2.Zero);
    }
}
