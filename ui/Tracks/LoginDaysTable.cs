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
        else if (await RequestReward([cell.Day]) is { } answer)
            AnnounceRune(cell.Day, answer["legendRuneId"].Int ?? answer["bestRuneId"].Int);
    }

    /// <summary>Keys and shards need no call here: every gain of them is announced.</summary>
    static void AnnounceRune(int day, int? key)
    {
        if (key != null && TrackTable.LoginReward(day).RuneRank is { } rank)
            ViewManager.Show<PopupNoticeGet>().SetRune(RuneDef.GetId(key.Value), rank);
    }

    /// <summary>Returns the answer, or null if nothing was granted.</summary>
    static async Task<Snapshot?> RequestReward(int[] days)
    {
        var answer = await ServerCall.Get<Snapshot?>(
            async () =>
                await FirebaseDatabase.CallHttpsFunction("RequestLoginDaysReward", new { days }),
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
