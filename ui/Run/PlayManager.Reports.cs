namespace MorvellanUI;

/// <summary>Reports the end of a run, and tells the player what could not be saved.</summary>
partial class PlayManager
{
    /// <summary>
    /// Reports the end of the current run, and tries again each time the player has closed the
    /// notice of a failure. Returns whether the run has been erased from its slot.
    /// </summary>
    public static async Task<bool> ProcessGameover(EGameEndType endType, CancellationToken stop)
    {
        // The ashes get a notice of their own, which lists the bosses.
        using var _ = new ViewManager.GainNoticeScope();
        ViewManager.ShowResourcePopup[Goods.BossAsh] = false;
        while (Player.Instance != null)
        {
            var (isErased, failure) = await TryToReport(endType);
            if (failure == null)
                return isErased;
            Log.Info("Report Failed");
            var notice = ServerCall.ShowFailure(failure);
            await notice.Closed(stop);
            KeepErrorLog(failure);
        }
        return false;
    }

    /// <summary>Announces the ashes of the runs that have ended since the last call.</summary>
    public static async Task ShowBossAshes(CancellationToken stop)
    {
        foreach (var history in ClientData.GetBossAshesReward())
        {
            var notice = ViewManager.Show<PopupNoticeGet>();
            notice.SetBossAshes(history);
            await notice.Closed(stop);
        }
    }

    /// <summary>
    /// Gives up the run in the current slot without entering it, and announces the ashes of its
    /// bosses. Returns false if it can still be continued, in which case no new run may replace it.
    /// </summary>
    public static async Task<bool> WithdrawSavedGame(CancellationToken stop)
    {
        // Gains of boss ashes are announced from its end on, even if there is no run to give up.
        using var _ = new ViewManager.GainNoticeScope();
        if (CurrentSlot is not { } slot || !slot.IsValid())
            return true;
        if (SaveSlot.CurrentSlotIdx == SaveSlot.Challenge)
            CustomAnalyticsManager.SetEndGameState(EGameEndType.Withdraw, beginNewGame: true);
        try
        {
            slot.LoadGame();
            if (!await ProcessGameover(EGameEndType.Withdraw, stop))
                slot.LoadData();
            await ShowBossAshes(stop);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Error($"Failed to withdraw the saved game : {error}");
        }
        finally
        {
            Player.Clear();
        }
        return !slot.CanContinue();
    }

    internal static PopupNotice ShowNotice(string name, params (string, string)[] parameters)
    {
        var notice = ViewManager.Show<PopupNotice>(onTopLayer: true);
        notice.SetTitle($"PopupNotice/#Notice_{name}_Title");
        notice.SetMessage($"PopupNotice/#Notice_{name}_Message", parameters);
        return notice;
    }

    static async Task<(bool IsErased, Exception? Failure)> TryToReport(EGameEndType endType)
    {
        try
        {
            using var _ = TopView.Block(alpha: .8f);
            return (await RunEnd.Report(endType), null);
        }
        catch (Exception error)
        {
            string failure = $"ProcessGameover: {error}";
            if (error is ServerException)
                Log.Warning(failure);
            else
                Log.Error(failure);
            Log.Info("Failed to report game results to server. It will try again.");
            return (false, error);
        }
    }

    void OnSaveFailed(Exception _)
    {
        ShowNotice("SaveFailed");
        TopView.OnSendBugReport("Save Error", "SaveBugs", showResultPopup: false).Forget();
    }

    static void KeepErrorLog(Exception error) =>
        FirebaseDatabase.Send(() =>
            FirebaseCloudStorage.UploadStringAsUnicode(
                $"{error}",
                FirebaseCloudStorage.ReportPath("EndGameErrorLog", "log")
            )
        );
}
