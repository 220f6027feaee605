namespace MorvellanUI;

/// <summary>
/// An exclusion slot for a spell or a relic. A click explains its item, or what the slot takes, or
/// what opens it.
/// </summary>
public sealed class BanSlot : Pocket
{
    readonly Exclusions exclusions;
    PickItem? item;

    public BanSlot(PickKind kind)
    {
        exclusions = new(kind);
        Clicked += Explain;
    }

    public int index { get; private set; }

    /// <summary>Shows an item without any button.</summary>
    public void Show(int index, int key, int openCount)
    {
        (this.index, item) = (index, PickItem.Find(exclusions.Kind, key));
        (IsLocked, IsBoss) = (index >= openCount, Exclusions.IsBossSlot(index));
        Gateway.Level = IsLocked ? Exclusions.RequiredGateway(index) : null;
        Picture.Path = item == null || IsLocked ? "" : item.PicturePath;
        Unsettle();
    }

    /// <summary>
    /// Shows a slot of the current page, with the buttons that the selection allows.
    /// </summary>
    public BanSlot Init(int index, PickItem? selected = null)
    {
        Show(index, exclusions.Slots[index].itemId, exclusions.OpenCount);
        PutButton.Active = selected != null && exclusions.CanPut(index, selected);
        ClearButton.Active = !IsLocked && item != null && (selected == null || selected == item);
        BuyButton.Active = index == exclusions.OpenCount;
        if (BuyButton.Active)
            (BuyButton.Icon, BuyButton.Paper) =
                Exclusions.Price(index) > 0
                    ? ("Goods/ethericKey", ButtonPaper.Page)
                    : ("Icon/padlock-open", ButtonPaper.Leaf);
        return this;
    }

    void Explain()
    {
        if (item != null && !IsLocked)
        {
            TooltipManager.Explain(item.Tooltip, this);
            return;
        }
        var box = new TooltipBox();
        string state =
            !IsLocked ? (IsBoss ? "Boss" : "Open")
            : Exclusions.Price(index) > 0 ? "Locked"
            : "Earned";
        TextParameters.On(box).Set("LEVEL", $"{Exclusions.RequiredGateway(index)}");
        box.SetTerms($"Goods/{exclusions.GoodsId}", $"Loadout/#BanSlot_{state}");
        TooltipManager.Instance?.ShowCustomTooltip(box, this);
    }
}
