namespace MorvellanUI;

partial class TopView
{
    const int ScreenshotQuality = 70;

    /// <summary>The region, the user's code and the version, or the version alone.</summary>
    public static string CodeAndVersionText =>
        ClientData.MyUserData.code is > 0 and var code
            ? $"{FirebaseApp.serverCountry}-01   {code}   {Desktop.Version}"
            : Desktop.Version;

    /// <summary>
    /// Stores the message, the log and a screenshot in a folder on the player's server. Never
    /// throws.
    /// </summary>
    public static async Task OnSendBugReport(string message, string folder, bool showResultPopup)
    {
        string code = ClientData.MyUserData.code is > 0 and var known ? $"{known}\n" : "";
        // Of a report that is too long the upload keeps the end, so the log is shortened here.
        string log = GlobalManager.Instance?.GetLogsInString() ?? "";
        log = log[Math.Max(0, log.Length - FirebaseCloudStorage.MaxBytes / 4)..];
        // Both files bear the time of the call, however late the picture is taken.
        var (logPath, picturePath) = (
            FirebaseCloudStorage.ReportPath(folder, "log"),
            FirebaseCloudStorage.ReportPath(folder, "jpg")
        );
        try
        {
            // The picture shows what the player saw, so the game must not go on before it is taken.
            using (showResultPopup ? Block() : null)
                await FirebaseCloudStorage.UploadStringAsUnicode(
                    $"{Desktop.Version}\n{FirebaseApp.serverCountry}\n{code}{message}\n\n{log}",
                    logPath
                );
            await Frames.Next();
            await Frames.End();
            FirebaseDatabase.Send(() => UploadScreenShot(picturePath));
            if (showResultPopup)
                ViewManager
                    .Show<PopupNotice>(onTopLayer: true)
                    .SetTitleAndMessage(
                        "PopupNotice/#Notice_BugReport_Title",
                        "PopupNotice/#Notice_BugReport_Msg"
                    );
        }
        catch (Exception error)
        {
            Log.Error($"The problem report is not sent: {error.Message}");
        }
    }

    static async Task UploadScreenShot(string path)
    {
        using var picture = Loop.Screenshot();
        using var encoded = picture.Encode(SKEncodedImageFormat.Jpeg, ScreenshotQuality);
        await FirebaseCloudStorage.Upload(path, encoded.ToArray());
    }
}
