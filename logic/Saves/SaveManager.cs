using System.Text.Json;

namespace MorvellanLogic;

/// <summary>
/// Names, writes and reads the compressed texts in the user's folder. Personal files carry the
/// user's code in their names. Read and write errors reach the caller.
/// </summary>
public static class SaveManager
{
    public const string SettingFileName = "Settings";

    /// <summary>The two groups in which saved runs alternate.</summary>
    public static readonly IReadOnlyList<string> PostFix = ["A", "B"];

    /// <summary>
    /// Raised when a record could not be read, with the folder in which it is kept.
    /// </summary>
    public static event Action<string>? RecordDamaged;

    /// <summary>Raised on a background thread when a record could not be written.</summary>
    public static event Action? RecordNotKept;

    sealed class State : IDisposable
    {
        public long UserCode;

        /// <summary>Completes when every requested record has been written or refused.</summary>
        public Task Records = Task.CompletedTask;

        public void Dispose() => Records.Wait();
    }

    /// <summary>Set when the user's record has been read. 0 means that there is no user.</summary>
    public static long UserCode
    {
        get => AccountState.Current.Get<State>().UserCode;
        set => AccountState.Current.Get<State>().UserCode = value;
    }

    public static bool SettingFileExist => UserFolder.Exists(SettingFileName);

    public static string GetPersonalSettingFileName() => Personal("PersonalSettings");

    public static string GetDrawnOptionsFileName(int difficulty) =>
        $"{Personal("DrawnOptions")}-{difficulty}";

    public static string GetNoticeCheckFileName() => Personal("NoticeCheck");

    public static string GetUnseenPrizesFileName() => Personal("UnseenPrizes");

    public static string GetDataFileName(int index) => $"{Personal("SaveData")}-{index:000}";

    public static void SaveAsFile(string name, string? text) =>
        UserFolder.Write(name, MorvellanCoreUtil.ZipStr(text));

    /// <summary>
    /// Reads a small record, without which the game goes on. Returns null if the file is missing or
    /// damaged.
    /// </summary>
    public static T? LoadRecord<T>(string name)
        where T : class
    {
        FinishRecords();
        try
        {
            return LoadFile(name) is { Length: > 0 } text
                ? JsonSerializer.Deserialize<T>(text, MorvellanJson.Options)
                    ?? throw new JsonException("The file holds no record.")
                : null;
        }
        catch (Exception error)
        {
            ReportDamage(name, error.Message);
            return null;
        }
    }

    /// <summary>
    /// Writes a small record in the background, because a virus scanner can hold its file for a
    /// moment. The game goes on if the disk refuses it.
    /// </summary>
    public static void SaveRecord<T>(string name, T record)
    {
        string text = JsonSerializer.Serialize(record, MorvellanJson.Options);
        var state = AccountState.Current.Get<State>();
        state.Records = state.Records.ContinueWith(_ => Write(), TaskScheduler.Default);

        void Write()
        {
            try
            {
                SaveAsFile(name, text);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Log.Warning($"The file {name} is not kept: {error.Message}");
                RecordNotKept?.Invoke();
            }
        }
    }

    /// <summary>Blocks until the requested records are on disk.</summary>
    public static void FinishRecords() => AccountState.Current.Get<State>().Dispose();

    /// <summary>Keeps a damaged record aside and tells the player.</summary>
    public static void ReportDamage(string name, string fault)
    {
        Log.Warning($"The file {name} cannot be read: {fault}");
        RecordDamaged?.Invoke(KeepAside([name]));
    }

    /// <summary>
    /// Blocks until the file is on disk, so call it off the frame loop. Returns false for a group
    /// that doesn't exist.
    /// </summary>
    public static bool SaveAsFileWithPostFix(string name, ReadOnlySpan<byte> utf8, int postfix)
    {
        if (!IsGroup(postfix))
            return false;
        UserFolder.Write(WithPostFix(name, postfix), MorvellanCoreUtil.ZipUtf8(utf8));
        return true;
    }

    /// <summary>Tries the plain name, then each postfix. Returns null if no file exists.</summary>
    public static string? LoadFile(string name) =>
        Read(name) ?? LoadFile(name, 0) ?? LoadFile(name, 1);

    public static string? LoadFile(string name, int postfix) =>
        IsGroup(postfix) ? Read(WithPostFix(name, postfix)) : null;

    /// <summary>
    /// Yields each group in which all the named files exist. Its texts are null if one of them
    /// cannot be read.
    /// </summary>
    public static IEnumerable<(string[]? Texts, int PostFix)> LoadFiles(IReadOnlyList<string> names)
    {
        for (int postfix = 0; postfix < PostFix.Count; postfix++)
            if (names.All(name => UserFolder.Exists(WithPostFix(name, postfix))))
                yield return (ReadGroup(names, postfix), postfix);
    }

    /// <summary>Deletes every file that carries the signed-in user's code.</summary>
    public static void DeletePersonalFiles()
    {
        if (UserCode == 0 || !Directory.Exists(UserFolder.Path))
            return;
        foreach (
            string file in Directory.GetFiles(
                UserFolder.Path,
                Personal("*") + "*",
                SearchOption.AllDirectories
            )
        )
            File.Delete(file);
    }

    public static void DeleteFile(string name)
    {
        FinishRecords();
        UserFolder.Delete(name);
    }

    public static void DeleteFile(string name, int postfix)
    {
        if (IsGroup(postfix))
            UserFolder.Delete(WithPostFix(name, postfix));
    }

    /// <summary>
    /// Moves files into a new folder, where no save overwrites them, and returns its path.
    /// </summary>
    public static string KeepAside(IEnumerable<string> files, string parent = "Damaged")
    {
        string folder = Path.Combine(parent, $"{WallClock.Now:yyyy-MM-dd'T'HHmmss}");
        foreach (string file in files.Where(UserFolder.Exists))
            Log.Guard(() => UserFolder.Move(file, Path.Combine(folder, file)));
        return Path.Combine(UserFolder.Path, folder);
    }

    static string[]? ReadGroup(IEnumerable<string> names, int postfix)
    {
        try
        {
            return [.. names.Select(name => LoadFile(name, postfix)!)];
        }
        catch (Exception)
        {
            Log.Warning("Crashed File Found!");
            return null;
        }
    }

    static string? Read(string name) =>
        UserFolder.Read(name) is { } body ? MorvellanCoreUtil.UnZipStr(body) : null;

    static bool IsGroup(int postfix) => postfix >= 0 && postfix < PostFix.Count;

    static string Personal(string name) => UserCode == 0 ? name : $"{name}-{UserCode}";

    internal static string WithPostFix(string name, int postfix) => $"{name}-{PostFix[postfix]}";
}
