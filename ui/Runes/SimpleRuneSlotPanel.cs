namespace MorvellanUI;

/// <summary>The runes of the current run in their slots.</summary>
sealed class SimpleRuneSlotPanel() : SimpleSlotPanel((152, 172), columns: 6, gap: 6)
{
    protected override IEnumerable<Node> MakeSlots()
    {
        foreach (var (key, rank, position) in Player.RunesWithEmpty)
        {
            var slot = new RuneSlot();
            slot.Init(position, ClientData.GetRuneSlotRank(position), disableUpgrade: true);
            slot.SetRune(RuneDef.GetId(key), rank);
            slot.Interactable = !slot.IsEmpty;
            yield return slot;
        }
    }
}
