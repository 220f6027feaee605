namespace MorvellanLogic;

/// <summary>Tracks where the run is and reports its events for analytics.</summary>
public static class PlayRecordManager
{
    /// <summary>The event of the tile that is being played.</summary>
    public static EMapEvent mapEvent
    {
        get => RunState.Current.MapEvent;
        set => RunState.Current.MapEvent = value;
    }

    static string Folder => $"PlayRecords/{FirebaseDatabase.userID}";
    static string LocalFolder => Path.Combine(UserFolder.Path, Folder);

    /// <summary>
    /// Logs an analytics event of the run, with the kind of tile that the player is on.
    /// </summary>
    public static void Report(string name, params (string Name, object Value)[] parameters)
    {
        if (Analytics.enable)
            Analytics.LogEvent(name, [.. parameters, ("MapEvent", $"{mapEvent}")]);
    }

    /// <summary>
    /// Records the run that has ended, here and on the server, which is not waited for. The same time
    /// replaces the same record.
    /// </summary>
    public static void SaveRecord(long timestamp, EGameEndType endType)
    {
        var record = PlayRecord.OfCurrentRun(endType);
        var (path, bytes) = ($"{Folder}/{timestamp}.json", record.ToBytes());
        // The copy on the server matters more, so a full disk must not keep it from being sent.
        Log.Guard(() => UserFolder.Write(path, bytes));
        FirebaseDatabase.Send(() => FirebaseCloudStorage.SaveBytesToFile(path, bytes));
        MorvellanFirestore.SendEndGameLog(record);
        if (ClientData.CombatCount == 1)
            MeasurementManager.TrackEventFirebase("c_firstEndGame");
        MeasurementManager.TrackEventFirebase("c_EndGame");
    }

    /// <summary>
    /// The signed-in user's records on this device. Damaged files are passed over.
    /// </summary>
    public static List<PlayRecord> LoadRecord() =>
        Directory.Exists(LocalFolder)
            ? [.. Directory.GetFiles(LocalFolder, "*.json").Select(Load).OfType<PlayRecord>()]
            : [];

    /// <summary>Deletes the signed-in user's records on this device, and nobody else's.</summary>
    public static void ClearRecords()
    {
        if (Directory.Exists(LocalFolder))
            Directory.Delete(LocalFolder, recursive: true);
    }

    static PlayRecord? Load(string file)
    {
        try
        {
            return PlayRecord.FromBytes(File.ReadAllBytes(file));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
