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
        var seen = SaveManager.LoadRecord<UserNoticeCheckSaveClass>(FileName)?.noticeCheckData;
        Instance.noticeCheckData = seen ?? [];
        return seen == null;
    }

    public static void Add(string id)
    {
        if (!Contains(id))
            Instance.noticeCheckData.Add(id);
    }

    public static bool Contains(string id) => Instance.noticeCheckData.Contains(id);

    public static void Save() => SaveManager.SaveRecord(FileName, Instance);

    public static void Remove() => SaveManager.DeleteFile(FileName);
}
