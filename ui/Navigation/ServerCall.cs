namespace MorvellanUI;

/// <summary>
/// Calls the server under the blocker. A failure lowers the blocker and shows the shared notice.
/// </summary>
public static class ServerCall
{
    /// <summary>A call has failed because the server does not know the account.</summary>
    public static event Action<ServerException>? AccountUnknown;

    /// <summary>Returns whether the server has answered. A quiet call only logs its failure.</summary>
    public static async Task<bool> Try(Func<Task> call, bool isQuiet = false)
    {
        using var _ = TopView.Block();
        string? user = FirebaseAuth.UserId;
        try
        {
            await call();
            return true;
        }
        catch (ServerException error)
        {
            Log.Warning($"A server call failed: {error.Message}");
            // Who was signed out meanwhile has been told why.
            if (isQuiet || user != FirebaseAuth.UserId)
                TellOfUnknownAccount(error);
            else
                ShowFailure(error);
            return false;
        }
    }

    /// <summary>Returns the answer, or <paramref name="whenFailed"/> if there is none.</summary>
    public static async Task<T> Get<T>(Func<Task<T>> call, T whenFailed, bool isQuiet = false)
    {
        var answer = whenFailed;
        await Try(async () => answer = await call(), isQuiet);
        return answer;
    }

    /// <summary>
    /// For a call that answers with a result code, as a number or an enumeration. Returns whether
    /// the code is 0, and shows any other as a refusal.
    /// </summary>
    public static async Task<bool> IsAccepted<TCode>(Func<Task<TCode>> call, bool isQuiet = false)
        where TCode : struct, IConvertible =>
        await Get<TCode?>(async () => await call(), null, isQuiet) is { } code && IsAccepted(code);

    /// <summary>Returns whether a result code is 0, and shows any other as a refusal.</summary>
    public static bool IsAccepted<TCode>(TCode code)
        where TCode : struct, IConvertible
    {
        if (code.ToInt32(null) == ResultCode.Success)
            return true;
        ViewManager.Show<PopupNoticeNo>().SetError("PopupNotice/#UI_Error", $"{code}");
        return false;
    }

    /// <summary>
    /// Repeats the call each time the player has closed the notice of its failure.
    /// </summary>
    public static async Task UntilAnswered(Func<Task> call, CancellationToken stop)
    {
        while (!await Try(call))
            await Frames.Until(() => ViewManager.Instance!.IsPopupQueueEmpty, stop);
        stop.ThrowIfCancellationRequested();
    }

    /// <summary>
    /// Says why a call has failed. Without an answer nobody knows whether it was carried out, so a player
    /// who has paid should look before paying again.
    /// </summary>
    public static PopupNoticeNo ShowFailure(Exception? error = null)
    {
        var notice = ViewManager.Show<PopupNoticeNo>();
        notice.SetError(
            (error as ServerException)?.Code switch
            {
                ServerError.DatabaseNotWritable => "ViewMain/#Trouble_DatabaseNotWritable",
                ServerError.Unauthenticated => "ViewMain/#Trouble_Unauthenticated",
                ServerError.ResourceExhausted => "ViewMain/#Trouble_AccountFull",
                _ => "Common/#FailedToServerCall",
            },
            ""
        );
        if (error is ServerException { Code: ServerError.Unavailable })
            notice.TitleTerm = "Common/#FailedToServerCall_Title";
        TellOfUnknownAccount(error);
        return notice;
    }

    static void TellOfUnknownAccount(Exception? error)
    {
        if (error is ServerException { Code: ServerError.Unauthenticated } refusal)
            AccountUnknown?.Invoke(refusal);
    }
}
