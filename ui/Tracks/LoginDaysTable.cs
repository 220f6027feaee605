namespace MorvellanUI;

/// <summary>
/// The log-in calendar. Each day on which the player signs in opens one more reward.
/// </summary>
[Popup("LoginDays")]
public sealed partial class LoginDaysTable : PopupBase
{
    const int AlreadyReceived = 2,
        NotEnoughLogin = 3;

    public void Refresh()
    {
        receiveAllButton.Interactable = ClientData.IsLoginDaysReceivable;
        foreach (var cell in cells)
            cell.Show(StateOf(cell.Day));
        ShowProgress((int)Math.Min(ClientData.LoginDaysCount + 1, cells.Length));
    }

    public Task ReceiveAll() =>
        RequestReward([
            .. Enumerable
                .Range(0, cells.Length)
                .Where(static day => StateOf(day) == RewardState.Ready),
        ]);

    protected override void OnCreate()
    {
        Watch(typeof(ClientData), nameof(ClientData.OnLoginDaysReceivedChanged), Refresh);
        Refresh();
    }

    protected override void OnStart()
    {
        if (!ClientData.IsInitalized)
            Hide();
    }

    static RewardState StateOf(int day) =>
        day > ClientData.LoginDaysCount ? RewardState.Ahead
        : ClientData.IsReceivedLoginDays(day) ? RewardState.Taken
        : RewardState.Ready;

    static async Task OnClickDay(LoginDaysItem cell)
    {
        if (StateOf(cell.Day) is not RewardState.Ready and var state)
            NoteTooltip.Show(
                cell,
                cell.Title,
                cell.Reward.Line,
                Terms.Translate($"PopupLoginDays/#State_{state}")
            );
        else
            await ClaimDay(cell.Day);
    }

    /// <summary>Shows a rune or shards as a card, beside the notices of all gains.</summary>
    static async Task ClaimDay(int day)
    {
        var answer = await RequestReward([day]) ?? Snapshot.Missing;
        int? key = answer["legendRuneId"].Int ?? answer["bestRuneId"].Int;
        if (key != null && TrackTable.LoginReward(day).RuneRank is { } rank)
            ViewManager.Show<PopupNoticeBox>().AddBox(new(key.Value, rank));
        else if (answer["pieceAmount"].Int is > 0 and int pieces)
            ViewManager.Show<PopupNoticeBox>().AddBox(new(runePiece: pieces));
    }

    /// <summary>Returns the answer, or null if nothing was granted.</summary>
    static async Task<Snapshot?> RequestReward(int[] days)
    {
        var answer = await ServerCall.Get<Snapshot?>(
            async () => await FirebaseFunc.RequestLoginDaysReward(days),
            null
        );
        int? code = answer?.ResultCode;
        if (code is AlreadyReceived or NotEnoughLogin)
            ViewManager
                .Show<PopupNoticeNo>()
                .SetError(
                    $"ViewLobby/#LoginDays_{(code == AlreadyReceived ? "AlreadyReceived" : "NotEnoughLogin")}",
                    ""
                );
        return code == ResultCode.Success ? answer : null;
    }
}
