using System.Text;

namespace MorvellanUI;

/// <summary>Reports the end of a run, and tells the player what could not be saved.</summary>
partial class PlayManager
{
    const float SecondsBetweenSaveNotices = 60;

    double nextSaveNotice;

    /// <summary>
    /// Reports the end of the current run, and tries again each time the player has closed the
    /// notice of a failure. Returns whether the run has been erased from its slot.
    /// </summary>
    public static async Task<bool> ProcessGameover(EGameEndType endType, CancellationToken stop)
    {
        while (Player.Instance != null)
        {
            try
            {
                using var _ = TopView.Block(alpha: 0);
                return await RunEnd.Report(endType);
            }
            catch (Exception error)
            {
                Log.Error($"ProcessGameover: {error}");
                KeepErrorLog("EndGameErrorLog", error);
            }
            Log.Info("Report Failed");
            var notice = ViewManager.Show<PopupNoticeNo>();
            notice.SetError("Common/#FailedToServerCall", "");
            notice.HidesOnClick = true;
            await notice.Closed(stop);
        }
        return false;
    }

    /// <summary>
    /// Gives up the run in the current slot without entering it. Returns false if it is still
    /// there, in which case no new run may replace it.
    /// </summary>
    public static async Task<bool> WithdrawSavedGame(CancellationToken stop)
    {
        if (CurrentSlot is not { } slot || !slot.IsValid())
            return true;
        try
        {
            slot.LoadGame();
            if (await ProcessGameover(EGameEndType.Withdraw, stop))
                return true;
            slot.LoadData();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Error($"Failed to withdraw the saved game : {error}");
        }
        finally
        {
            ExitGame(goToLobby: false);
        }
        return false;
    }

    internal static PopupNotice ShowNotice(string name, params (string, string)[] parameters)
    {
        var notice = ViewManager.Show<PopupNotice>(onTopLayer: true);
        notice.SetTitle($"PopupNotice/#Notice_{name}_Title");
        notice.SetMessage($"PopupNotice/#Notice_{name}_Message", parameters);
        return notice;
    }

    void OnSaveFailed(Exception _)
    {
        if (Clock.RealNow < nextSaveNotice)
            return;
        nextSaveNotice = Clock.RealNow + SecondsBetweenSaveNotices;
        ShowNotice("SaveFailed");
        TopView.OnSendBugReport("Save Error", "SaveBugs", showResultPopup: false).Forget();
    }

    static void KeepErrorLog(string folder, Exception error)
    {
        try
        {
            string file = Path.Combine(folder, $"{WallClock.Now:yyyy-MM-dd'T'HHmmss}.log");
            UserFolder.Write(file, Encoding.UTF8.GetBytes($"{error}"));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The error log is not kept: {failure.Message}");
        }
    }
}
