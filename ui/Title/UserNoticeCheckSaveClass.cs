namespace MorvellanUI;

/// <summary>
/// The operator's notices that the signed-in user has seen, kept in a local file.
/// </summary>
public sealed class UserNoticeCheckSaveClass
{
    sealed class State
    {
        public UserNoticeCheckSaveClass? Seen;
    }

    public List<string> noticeCheckData = [];

    /// <summary>Null until <see cref="Load"/>, and again after a sign-out.</summary>
    public static UserNoticeCheckSaveClass? Instance
    {
        get => AccountState.Current.Get<State>().Seen;
        private set => AccountState.Current.Get<State>().Seen = value;
    }

    static string FileName => SaveManager.GetNoticeCheckFileName();

    /// <summary>
    /// Returns true if the list begins anew, because its file is missing or damaged.
    /// </summary>
    public static bool Load()
    {
        Instance = SaveManager.LoadRecord<UserNoticeCheckSaveClass>(FileName);
        if (Instance is { noticeCheckData: not null })
            return false;
        Instance = new();
        Save();
        return true;
    }

    public static void Add(string id)
    {
        if (!Contains(id))
            Instance?.noticeCheckData.Add(id);
    }

    public static bool Contains(string id) => Instance?.noticeCheckData.Contains(id) == true;

    public static void Save()
    {
        if (Instance != null)
            SaveManager.SaveRecord(FileName, Instance);
    }

    public static void Remove() => SaveManager.DeleteFile(FileName);
}
