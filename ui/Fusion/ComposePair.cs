namespace MorvellanUI;

/// <summary>Two slots on one tray, and the snack that they become.</summary>
public sealed class ComposePair : Node
{
    const float Reach = 80;

    public ComposePair() => Size = (324, 160);

    public SnackHolder[] Slots { get; } =
    [new() { At = (162 - Reach, 80) }, new() { At = (162 + Reach, 80) }];

    public bool IsComplete => !Slots[0].IsEmpty && Slots[0].Icon.Grade == Slots[1].Icon.Grade;

    protected override Node[] Nodes => [new Drawing(PaintTray).Filling(), .. Slots];

    /// <summary>
    /// Empties the slots and draws their snacks together, until the result flips up.
    /// </summary>
    public Tween Mix(int snackId, bool isGradeUp, float seconds)
    {
        var icons = Array.ConvertAll(Slots, slot => AddIcon(slot.SnackIdAndGrade, slot.At, 104));
        var (type, grade) = SnackManager.snackIdToTypeGrade(snackId);
        var colour = GradeTab.ColourOf(grade);
        foreach (var slot in Slots)
        {
            slot.SetSnack(ESnack.None, -1);
            slot.Alpha = .25f;
        }
        return Merging
            .DrawTogether(icons[0], icons[1], seconds, Lamp)
            .Then(() =>
            {
                RemoveIcons();
                Merging.FlipUp(AddIcon((type, grade), Size / 2, 132, isGradeUp), colour, isGradeUp);
            });
    }

    public void EndMix()
    {
        RemoveIcons();
        foreach (var slot in Slots)
            slot.Alpha = 1;
    }

    void RemoveIcons()
    {
        foreach (var icon in Children.OfType<SnackIcon>().ToArray())
            icon.Destroy();
    }

    SnackIcon AddIcon((ESnack Type, int Grade) snack, Vec2 at, float side, bool isGradeUp = false)
    {
        var icon = Add(new SnackIcon(side) { At = at, ShowAmount = false });
        icon.LetsTouchesThrough = true;
        icon.UpdateSnackInfo(snack.Type, snack.Grade, isGradeUp: isGradeUp);
        return icon;
    }

    static void PaintTray(SKCanvas canvas, SKRect box)
    {
        canvas.Lay(Box(box, 36), Colours.Page, PageLow, Cream, 2, 3, 5, .5f);
        canvas.Tint(Star(box.MidX, box.MidY, 13, 4), PageEdge);
    }
}
