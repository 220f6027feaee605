namespace MorvellanUI;

/// <summary>The snacks that the account has packed for its next run.</summary>
sealed class SimpleSnackSlotPanel() : SimpleSlotPanel((132, 132), SnackSlots.Count, gap: 18)
{
    protected override IEnumerable<Node> MakeSlots()
    {
        for (int i = 0; i < SnackSlots.Count; i++)
        {
            var slot = new SnackSlot(i, isAutoDisplay: true);
            slot.Refresh();
            slot.Interactable = !slot.IsEmpty;
            yield return slot;
        }
    }
}
