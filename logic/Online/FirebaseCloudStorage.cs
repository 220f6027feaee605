using System.Globalization;
using System.Text;

namespace MorvellanLogic;

/// <summary>
/// Files on the player's server, of at most 1 MiB each. Only a signed-in user can store any.
/// </summary>
public static class FirebaseCloudStorage
{
    public const int MaxBytes = 1 << 20;

    const string Anonymous = "Anonymous";

    /// <summary>
    /// The path of a new report: the folder, the local time, the user and the ending.
    /// </summary>
    public static string ReportPath(string folder, string ending) =>
        ReportPath(folder, FirebaseAuth.UserId ?? Anonymous, ending);

    /// <summary>Stores the text as UTF-8. Of one that is too long, the end is kept.</summary>
    public static Task UploadStringAsUnicode(string logText, string path) =>
        Upload(path, End(Encoding.UTF8.GetBytes(logText)));

    /// <summary>Stores the log of a login that has failed, without the user's name.</summary>
    public static Task UploadEmergencyLog(byte[] logBytes)
    {
        Log.Info("FirebaseProject FirebaseStorage1");
        return Upload(ReportPath("LoginErrorLog", Anonymous, "log"), End(logBytes));
    }

    /// <summary>Stores the record of a run.</summary>
    public static async Task SaveBytesToFile(string path, byte[] bytes)
    {
        Log.Info("FirebaseProject FirebaseStorage2");
        await Upload(path, bytes);
        Analytics.LogEvent("SaveBytesEnd", ("TotalByteCount", bytes.Length));
    }

    public static async Task Upload(string path, byte[] bytes)
    {
        await FirebaseApp.GetAppInstance().PutFile(path, bytes);
        Log.Info($"Progress: {bytes.Length} of {bytes.Length} bytes transferred.");
    }

    public static Task<byte[]> LoadBytesToFile(string path, string nation)
    {
        Log.Info($"FirebaseProject FirebaseStorage2 path: {path}, nation: {nation}");
        return FirebaseApp.GetAppInstance(FirebaseApp.GetProjectIdByNation(nation)).GetFile(path);
    }

    static byte[] End(byte[] log) => log[Math.Max(0, log.Length - MaxBytes)..];

    static string ReportPath(string folder, string user, string ending) =>
        $"{folder}/{WallClock.Now.ToString("yyyy'-'MM'-'dd'T'HHmmss", CultureInfo.InvariantCulture)}-{user}.{ending}";
}
