using System.Globalization;
using System.Text;

namespace MorvellanLogic;

/// <summary>
/// Files on the player's server, of at most 1 MiB each. Only a signed-in user can store any.
/// </summary>
public static class FirebaseCloudStorage
{
    public const int MaxBytes = 1 << 20;

    /// <summary>
    /// The path of a new report: the folder, the local time, the user and the ending.
    /// </summary>
    public static string ReportPath(string folder, string ending) =>
        $"{folder}/{WallClock.Now.ToString("yyyy'-'MM'-'dd'T'HHmmss", CultureInfo.InvariantCulture)}-{FirebaseAuth.UserId ?? "Anonymous"}.{ending}";

    /// <summary>Stores the text as UTF-8. Of one that is too long, the end is kept.</summary>
    public static Task UploadStringAsUnicode(string logText, string path) =>
        SaveBytesToFile(path, [.. Encoding.UTF8.GetBytes(logText).TakeLast(MaxBytes)]);

    public static async Task SaveBytesToFile(string path, byte[] bytes)
    {
        await FirebaseApp.GetAppInstance().PutFile(path, bytes);
        Analytics.LogEvent("SaveBytesEnd", ("TotalByteCount", bytes.Length));
    }

    public static Task<byte[]> LoadBytesToFile(string path, string nation) =>
        FirebaseApp.GetAppInstance(FirebaseApp.GetProjectIdByNation(nation)).GetFile(path);
}
