/*
 * Holds the single selection of the rune page and runs the actions that start from it. A click on
 * a stone in the list arrives at SelectRune, which stores id and rank and has the scroll view show
 * them; the rows read them back through IsSelected. Edits of the page end in ApplyRunes, while
 * account events reach the list and the slots through the handlers set in OnCreate.
 */
namespace MorvellanUI;

/// <summary>The rune page: twelve slots above the list of all runes.</summary>
public sealed partial class LobbyRune : LoadoutPanel, ISelecting
{
    (string? Id, int Rank) selected = (null, -1);

    protected override UserPageData Pages => ClientData.globalUserData.userRuneData;

    /// <summary>(null, -1) while nothing is selected.</summary>
    public (string? Id, int Rank) GetSelected() => selected;

    /// <summary>
    /// A null id does not count as selected, even while (null, -1) is the stored value.
    /// </summary>
    public bool IsSelected(string? id, int rank) => id != null && selected == (id, rank);

    /// <summary>With force, the list scrolls to the rune even if it is selected already.</summary>
    public void SelectRune(string? id, int rank, bool force = false)
    {
        if (!force && selected == (id, rank))
            return;
        // Stored before the list is told, because its rows ask IsSelected when they show their
        // stones.
        selected = (id, rank);
        scrollView.ShowSelection();
    }

    public void UnselectRune() => SelectRune(null, -1);

    public bool Deselect()
    {
        bool isSelected = selected.Id != null;
        UnselectRune();
        return isSelected;
    }

    public void Refresh()
    {
        RefreshSlots();
        scrollView.Refresh();
    }

    /// <summary>Saves and shows a change of the page.</summary>
    public void ApplyRunes()
    {
        SaveToFirestore();
        Refresh();
    }

    /// <summary>
    /// Offers the selected rune for sale. A ticket of its grade replaces the keys.
    /// </summary>
    public async Task UnlockRune()
    {
        if (selected is not ({ } id, var rank))
            return;
        var dialog = PopupYesNo.Open("PopupCashshop/#Shop_Rune_YesNo");
        dialog.SetRune(id, rank, isForSale: true);
        (dialog.NoPay, dialog.OkTerm) = (true, "PopupYesNo/#Buy");
        // The ticket is found by adding the rank, so rank 2 gives runeTicket3; the ticket members
        // must follow one another in rank order.
        var first = ClientData.RuneTickets[rank] > 0 ? CostType.runeTicket1 + rank : CostType.key;
        foreach (var cost in (CostType[])[first, CostType.runePiece])
            dialog.SetButton(cost, RuneProduct(rank, cost).PriceIn($"{cost}"));
        var chosen = await dialog.WaitReturn(Gone);
        if (chosen == CostType.None)
            return;
        var request = new { runeId = RuneDef.GetKey(id) };
        // Forced, as the bought rune may still be the selected one. Its id and rank were read
        // before the waits, so selecting another meanwhile changes nothing here.
        if ((await FirebaseFunc.PurchaseItem(RuneProduct(rank, chosen).Id, request)).IsSuccess())
            SelectRune(id, rank, force: true);
    }

    public void OnClickFusion() =>
        ViewManager.Show<PopupRuneFusion>().Init(this, selected.Id!, selected.Rank);

    public void OnClickDecompose() =>
        ViewManager.Show<PopupRuneDecompose>().Init(selected.Id!, selected.Rank);

    protected override void OnCreate()
    {
        base.OnCreate();
        var account = typeof(ClientData);
        Watch(account, nameof(ClientData.OnRuneSlotUpgraded), (int _) => Refresh());
        Watch(
            account,
            nameof(ClientData.OnChangedRune),
            (int _, int _) => scrollView.AsyncApplyFilterAndSorting()
        );
        Watch(account, nameof(ClientData.OnRemovedRune), scrollView.AsyncApplyFilterAndSorting);
        scrollView.Applied += RefreshSlots;
    }

    /// <summary>
    /// Forced, so that the list is told even if nothing was selected.
    /// </summary>
    protected override void OnPageSelectionChanged() => SelectRune(null, -1, force: true);

    void RefreshSlots()
    {
        foreach (var (i, slot) in Slots.Index())
            slot.Init(i, ClientData.GetRuneSlotRank(i));
    }

    /// <summary>
    /// All tickets share one suffix, since the grade is in the key already: rank 2 with runeTicket3
    /// gives "runeT3_by_runeTicket" after the prefix.
    /// </summary>
    static Product RuneProduct(int rank, CostType cost)
    {
        string payment = cost is CostType.key or CostType.runePiece ? $"{cost}" : "runeTicket";
        return Products.All[$"{Product.Prefix}runeT{rank + 1}_by_{payment}"];
    }
}
