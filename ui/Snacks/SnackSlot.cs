namespace MorvellanUI;

/// <summary>
/// One of the account's snack slots. A display-only slot has no buttons, and explains its snack
/// when it is clicked.
/// </summary>
public sealed class SnackSlot : Pocket
{
    readonly Drawing highlightImg = new Drawing(PaintHighlight, 44) { Active = false }.Filling();
    readonly bool isAutoDisplay;

    public SnackSlot(int slotIndex, bool isAutoDisplay = false)
    {
        (SlotIndex, this.isAutoDisplay) = (slotIndex, isAutoDisplay);
        Icon = new(104)
        {
            Anchor = Vec2.Half,
            IsTouchable = false,
            ShowAmount = !isAutoDisplay,
            Active = false,
        };
        Clicked += OnClick;
        PutButton.Clicked += OnClick;
        ClearButton.Clicked += () => onClear?.Invoke(this);
        ClearButton.Order = 1;
    }

    public event Action<SnackSlot>? onClick,
        onClear;

    public int SlotIndex { get; }
    public SnackIcon Icon { get; }
    public (ESnack Type, int Grade) SnackIdAndGrade => (Icon.Type, Icon.Grade);
    public bool IsEmpty => Icon.Type == ESnack.None;

    /// <summary>
    /// Lights the slot up, unless it is locked. An empty one then offers to be filled.
    /// </summary>
    public bool Selectable
    {
        set
        {
            highlightImg.Active = value && !IsLocked;
            PutButton.Active = highlightImg.Active && IsEmpty;
        }
    }

    protected override Node[] Nodes => [highlightImg, .. base.Nodes, Icon];

    public void SetSnack(ESnack type, int grade)
    {
        Icon.UpdateSnackInfo(type, grade, Snack.EState.Equipped);
        ClearButton.Active = !isAutoDisplay && !IsEmpty;
    }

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

    static void PaintHighlight(SKCanvas canvas, SKRect box) =>
        canvas.LampFrame(Box(SKRect.Inflate(box, 8, 8), 32));
}
