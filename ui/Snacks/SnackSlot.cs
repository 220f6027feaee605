namespace MorvellanUI;

/// <summary>
/// One of the account's snack slots. A display-only slot has no buttons, and explains its snack
/// when it is clicked.
/// </summary>
public sealed class SnackSlot : SnackHolder
{
    readonly bool isAutoDisplay;

    public SnackSlot(int slotIndex, bool isAutoDisplay = false)
    {
        (SlotIndex, this.isAutoDisplay, IsClearable) = (slotIndex, isAutoDisplay, !isAutoDisplay);
        Clicked += OnClick;
        ClearButton.Clicked += () => onClear?.Invoke(this);
    }

    public event Action<SnackSlot>? onClick,
        onClear;

    public int SlotIndex { get; }

    /// <summary>Shows what the account has packed into this slot.</summary>
    public void Refresh()
    {
        IsLocked = SlotIndex >= SnackManager.GetUnlockedSlotCount();
        var (type, grade) = SnackManager.GetPackedSnack(SlotIndex);
        SetSnack(type, grade);
    }

    void OnClick()
    {
        if (isAutoDisplay && !IsEmpty)
            Icon.ShowTooltip();
        else if (IsLocked && !isAutoDisplay)
            ViewManager.Show<PopupUnlockSnackSlot>();
        else
            onClick?.Invoke(this);
    }
}
