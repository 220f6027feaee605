using System.Text.Json;

namespace MorvellanUI;

/// <summary>
/// The operator's notices that the signed-in user has seen, kept in a local file.
/// </summary>
public sealed class UserNoticeCheckSaveClass
{
    public List<string> noticeCheckData = [];

    /// <summary>Empty until <see cref="Load"/>, and again after a sign-out.</summary>
    public static UserNoticeCheckSaveClass Instance =>
        AccountState.Current.Get<UserNoticeCheckSaveClass>();

    static string FileName => SaveManager.GetNoticeCheckFileName();

    /// <summary>
    /// Returns true if the list begins anew, because its file is missing or damaged.
    /// </summary>
    public static bool Load()
    {
        List<string>? seen = null;
        try
        {
            if (SaveManager.LoadFile(FileName) is { Length: > 0 } text)
                seen = JsonSerializer
                    .Deserialize<UserNoticeCheckSaveClass>(text, MorvellanJson.Options)
                    ?.noticeCheckData;
        }
        catch (Exception error)
        {
            Log.Info($"UserNoticeCheckSaveClass Load Fail with Exception:{error.Message}");
        }
        Instance.noticeCheckData = seen ?? [];
        return seen == null;
    }

    public static void Add(string id)
    {
        if (!Contains(id))
            Instance.noticeCheckData.Add(id);
    }

    public static bool Contains(string id) => Instance.noticeCheckData.Contains(id);

    public static void Save() => SettingSaveClass.Write(FileName, Instance);

    public static void Remove() => SaveManager.DeleteFile(FileName);
}
