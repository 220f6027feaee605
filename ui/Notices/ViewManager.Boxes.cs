namespace MorvellanUI;

/// <summary>
/// Opens the boxes that arrive in the account. Rune boxes, and those that were there at sign-in, wait
/// for the lobby and for all other notices.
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

        /// <summary>Whether the lobby has looked for prizes that the last session did not show.</summary>
        public bool HasShownUnseen;
    }

    static WaitingBoxes Boxes => AccountState.Current.Get<WaitingBoxes>();

    static void OnChangedBoxes(string id, long old, long amount)
    {
        if (amount > 0 && BoxTable.Shipped.ContainsKey(id))
            (IsRuneBox(id) ? Boxes.InLobby : Boxes.Anywhere).Add(id);
    }

    static bool IsRuneBox(string id) => id.StartsWith("runeBox");

    static bool IsLobbyShown => LobbyView.Instance is { Visibility: EVisibility.Visible };

    /// <summary>Whether goods that arrive now are boxes that stay closed until the lobby is shown.</summary>
    public static bool WaitsForLobby(string id) => IsRuneBox(id) && !IsLobbyShown;

    /// <summary>Gives the boxes whose opening has failed another try.</summary>
    public static void RecallWaitingBoxes() => Boxes.InLobby.AddRange(BoxTable.Shipped.Keys);

    /// <summary>
    /// Queues the popups of new boxes behind the notices of what has come with them, which an opening
    /// box would keep silent.
    /// </summary>
    void OpenWaitingBoxes()
    {
        if (!ClientData.IsInitalized)
            return;
        var boxes = Boxes;
        foreach (string box in boxes.Anywhere.Distinct().Where(box => !IsOpening(box)).ToArray())
            TryOpen(box);
        if (IsPopupQueueEmpty && !TopView.IsInteractionBlocked && IsLobbyShown)
        {
            if (!boxes.HasShownUnseen)
            {
                boxes.HasShownUnseen = true;
                if (UnseenPrizes.Take() is { } unseen)
                {
                    Open(unseen.Box, unseen.Count, unseen);
                    return;
                }
            }
            while (boxes.InLobby is [var box, ..] && !TryOpen(box)) { }
        }

        bool IsOpening(string box) => Popups.Any(it => it is BoxPopup open && open.Opens(box));
    }

    /// <summary>Returns false if there are no boxes of this kind.</summary>
    static bool TryOpen(string box)
    {
        Boxes.Anywhere.RemoveAll(box.Equals);
        Boxes.InLobby.RemoveAll(box.Equals);
        int count = (int)Math.Min(ClientData.GetLongResource(box), RandomBoxes.MaxPerCall);
        if (count <= 0)
            return false;
        Open(box, count, unseen: null);
        return true;
    }

    static void Open(string box, int count, UnseenPrizes? unseen)
    {
        var opening = box.Split("Box") switch
        {
            ["rune", var type] => Popup<PopupRandomRune>().OpenRuneBox(type, count),
            ["snack", var type] => Popup<PopupRandomSnack>().OpenSnackBox(type, count),
            _ => Popup<PopupRandomBox>().OpenRandomBox(count, box),
        };
        opening.Forget();

        T Popup<T>()
            where T : BoxPopup
        {
            var popup = Show<T>();
            popup.Unseen = unseen;
            return popup;
        }
    }
}
