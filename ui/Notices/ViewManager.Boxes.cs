namespace MorvellanUI;

/// <summary>
/// Opens the boxes that wait in the account, one kind at a time and after all other notices. Rune
/// boxes, and those that were there at sign-in, wait for the lobby.
/// </summary>
partial class ViewManager
{
    sealed class WaitingBoxes
    {
        /// <summary>
        /// The kinds to look at in the lobby. A kind whose opening has failed is not among them
        /// until its count changes or the player comes back to the lobby.
        /// </summary>
        public readonly List<string> InLobby = [.. BoxTable.Shipped.Keys];

        /// <summary>The kinds that have just arrived and open on any screen.</summary>
        public readonly List<string> Anywhere = [];
    }

    static WaitingBoxes Boxes => AccountState.Current.Get<WaitingBoxes>();

    static void OnChangedBoxes(string id, long old, long amount)
    {
        if (amount > 0 && BoxTable.Shipped.ContainsKey(id))
            (id.StartsWith("runeBox") ? Boxes.InLobby : Boxes.Anywhere).Add(id);
    }

    /// <summary>Gives the boxes whose opening has failed another try.</summary>
    public static void RecallWaitingBoxes() => Boxes.InLobby.AddRange(BoxTable.Shipped.Keys);

    void OpenWaitingBox()
    {
        if (!ClientData.IsInitalized || !IsPopupQueueEmpty || TopView.IsInteractionBlocked)
            return;
        var boxes = Boxes;
        bool isInLobby = LobbyView.Instance is { Visibility: EVisibility.Visible };
        var due = boxes.Anywhere.Count > 0 || !isInLobby ? boxes.Anywhere : boxes.InLobby;
        while (due is [var box, ..])
        {
            boxes.Anywhere.RemoveAll(box.Equals);
            boxes.InLobby.RemoveAll(box.Equals);
            if (ClientData.GetLongResource(box) is > 0 and var count)
            {
                OpenBoxes(box, (int)Math.Min(count, RandomBoxes.MaxPerCall)).Forget();
                return;
            }
        }
    }

    static Task OpenBoxes(string box, int count) =>
        box.Split("Box") switch
        {
            ["rune", var type] => Show<PopupRandomRune>().OpenRuneBox(type, count),
            ["snack", var type] => Show<PopupRandomSnack>().OpenSnackBox(type, count),
            _ => Show<PopupRandomBox>().OpenRandomBox(count, box),
        };
}
