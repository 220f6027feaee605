using System.Text.Json.Serialization;

namespace MorvellanLogic;

/// <summary>The files of the account's saved runs.</summary>
partial class ClientData
{
    /// <summary>The whole text of one file. The stamp is in milliseconds since 1970.</summary>
    public sealed record SaveFileData(
        string key,
        double stamp,
        [property: JsonConverter(typeof(Utf8TextsConverter))] byte[][] data
    );

    sealed class SavedRuns : IDisposable
    {
        public readonly SaveGroups[] Slots = [new(), new()];

        /// <summary>
        /// The file keys that the server has been told of. Saves that are written together share one.
        /// </summary>
        public readonly string[] SentKeys = ["", ""];
        public string MinSaveVersion = "1.1.1";

        /// <summary>The answers so far, since the lobby asks every second.</summary>
        public readonly Dictionary<(string Version, string Minimum), bool> Accepted = [];

        public void Dispose() => Array.ForEach(Slots, slot => slot.Finish());
    }

    static SavedRuns Saves => AccountState.Current.Get<SavedRuns>();

    /// <summary>Runs that were saved by an older version cannot be continued.</summary>
    public static string MinSaveVersion
    {
        get => Saves.MinSaveVersion;
        set => Saves.MinSaveVersion = value;
    }

    /// <summary>Writes all files of a slot as a new group, and returns its file key.</summary>
    public static async Task<string> SaveAll(int slot, SaveFile[] files)
    {
        var (account, saves) = (Current, Saves);
        string key = await saves.Slots[slot].Save(files, isFull: true);
        if (account != Current || !IsInitalized || saves.SentKeys[slot] == key)
            return key;
        saves.SentKeys[slot] = key;
        FirebaseDatabase.Send(() =>
            FirebaseDatabase.Write(
                $"saves/{MyUserData.dbKey}/{FirebaseDatabase.DeviceId}/SaveKey/{slot}",
                key
            )
        );
        return key;
    }

    /// <summary>Rewrites one file of the slot's current group.</summary>
    public static Task<string> SaveLocal(int slot, SaveFile file) =>
        Saves.Slots[slot].Save([file], isFull: false);

    /// <inheritdoc cref="SaveGroups.Load"/>
    public static (SaveFile[]? Files, string[] Damaged) LoadAll(
        int slot,
        string[] names,
        Action<SaveFile[]> check
    ) => Saves.Slots[slot].Load(names, check);

    /// <summary>
    /// Blocks until every requested save and record is on disk. Call it before the program ends.
    /// </summary>
    public static void FinishSaving()
    {
        Saves.Dispose();
        SaveManager.FinishRecords();
    }

    /// <summary>
    /// Compares the numbers of the version with the minimum, as far as it has any.
    /// </summary>
    public static bool CheckSaveDataVersion(string? version)
    {
        if (string.IsNullOrEmpty(version))
            return false;
        var versions = (version, MinSaveVersion);
        if (!Saves.Accepted.TryGetValue(versions, out bool isAccepted))
            Saves.Accepted[versions] = isAccepted = IsAtLeast(version, MinSaveVersion);
        return isAccepted;
    }

    static bool IsAtLeast(string version, string minimumVersion)
    {
        Log.Info($"{version} {minimumVersion}");
        try
        {
            int[] saved = Numbers(version),
                minimum = Numbers(minimumVersion);
            return saved
                    .Select((number, i) => number.CompareTo(minimum[i]))
                    .FirstOrDefault(order => order != 0) >= 0;
        }
        catch (Exception error)
            when (error is FormatException or OverflowException or IndexOutOfRangeException)
        {
            Log.Error($"Invalid Save Version (Curr: {version}, Min: {minimumVersion})");
            return false;
        }

        static int[] Numbers(string version) => Array.ConvertAll(version.Split('.'), int.Parse);
    }
}
