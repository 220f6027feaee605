namespace MorvellanUI;

/// <summary>
/// The snacks that the account has packed for its next run, or on the page of a run under way those
/// that it began with.
/// </summary>
sealed class SimpleSnackSlotPanel() : SimpleSlotPanel((132, 132), SnackSlots.Count, gap: 18)
{
    protected override IEnumerable<Node> MakeSlots()
    {
        bool isUnderWay = FindAbove<PopupDifficulty>() is { isStart: false };
        for (int i = 0; i < SnackSlots.Count; i++)
        {
            var slot = new SnackSlot(i, isAutoDisplay: true);
            slot.Refresh();
            if (isUnderWay)
            {
                int id = PlayerJourney.FirstEquippedSnacks.ElementAtOrDefault(i);
                var (type, grade) = SnackManager.snackIdToTypeGrade(Math.Max(0, id));
                slot.SetSnack(type, grade);
            }
            slot.Interactable = !slot.IsEmpty;
            yield return slot;
        }
    }
}
