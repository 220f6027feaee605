namespace MorvellanUI;

/// <summary>A pocket that holds a snack.</summary>
public class SnackHolder : Pocket
{
    readonly Drawing highlightImg = new Drawing(PaintHighlight, 44) { Active = false }.Filling();

    public SnackHolder()
    {
        Icon = new(104)
        {
            Anchor = Vec2.Half,
            IsTouchable = false,
            ShowAmount = false,
            Active = false,
        };
        PutButton.Clicked += Click;
        ClearButton.Order = 1;
    }

    public SnackIcon Icon { get; }
    public (ESnack Type, int Grade) SnackIdAndGrade => (Icon.Type, Icon.Grade);
    public bool IsEmpty => Icon.Type == ESnack.None;

    /// <summary>Whether the clear button shows while the pocket is filled.</summary>
    public bool IsClearable { get; init; } = true;

    /// <summary>Whether the pocket offers to be filled.</summary>
    public bool Equipable => PutButton.Active;

    /// <summary>
    /// Lights the pocket up, unless it is locked. An empty one then offers to be filled.
    /// </summary>
    public bool Selectable
    {
        set
        {
            highlightImg.Active = value && !IsLocked;
            PutButton.Active = highlightImg.Active && IsEmpty;
            Interactable = IsLocked || !IsEmpty || Equipable;
        }
    }

    protected override Node[] Nodes => [highlightImg, .. base.Nodes, Icon];

    public void SetSnack(ESnack type, int grade)
    {
        Icon.UpdateSnackInfo(type, grade, Snack.EState.Equipped);
        ClearButton.Active = IsClearable && !IsEmpty;
    }

    static void PaintHighlight(SKCanvas canvas, SKRect box) =>
        canvas.LampFrame(Box(SKRect.Inflate(box, 8, 8), 32));
}
