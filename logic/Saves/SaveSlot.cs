using System.Text.Json.Nodes;

namespace MorvellanLogic;

/// <summary>
/// One saved run, with a copy from the last closed tile to which a revive returns. A save is a
/// snapshot of the moment of its request; the files follow in the background.
/// </summary>
public sealed partial class SaveSlot(int slot)
{
    /// <summary>The folder for runs of later versions that had to make room.</summary>
    public const string NewerFolder = "Newer";

    const int SaveKeyLength = 10;

    /// <summary>The two parts of a run as JSON.</summary>
    sealed record Snapshot(byte[] Part1, byte[] Part2);

    SaveSlotData? slotInfo;
    Snapshot? saved,
        checkPoint;
    bool isValid,
        isFailing;

    /// <summary>
    /// Raised on the frame loop when a save could not be made or written, and again only after one
    /// has succeeded.
    /// </summary>
    public static event Action<Exception>? Failed;

    public string SaveKey => slotInfo?.saveKey ?? "";
    public string SaveVersion => slotInfo?.saveVersion ?? "";
    public EStartType StartType => slotInfo?.startType ?? EStartType.First;
    public EStartType ClearType => slotInfo?.clearType ?? EStartType.Low;
    public bool HasCheckPoint => checkPoint != null;

    /// <summary>How the run ended, for as long as that has not been reported.</summary>
    public EGameEndType? PendingEnd => isValid ? slotInfo?.endType : null;

    /// <inheritdoc cref="SaveSlotData.endTime"/>
    public long EndTime => slotInfo?.endTime ?? 0;

    /// <summary>Where the last load put files that it could not read, or null.</summary>
    public string? DamagedFolder { get; private set; }

    /// <summary>
    /// The later version of the game that has written the slot's files, or null. This version would
    /// lose a part of that run, so the slot counts as empty, and the files wait for the other version.
    /// </summary>
    public string? NewerVersion { get; private set; }

    /// <summary>
    /// Whether the slot holds a run that is being played or waits for its report.
    /// </summary>
    public bool IsValid() => isValid;

    /// <summary>Whether the run has come as far as its first map, or to its end.</summary>
    public bool HasBegun => isValid && (PendingEnd != null || GetMapData() != null);

    public bool CanContinue() => isValid && ClientData.CheckSaveDataVersion(SaveVersion);

    public void SetStartType(EStartType type) => slotInfo?.startType = type;

    public void SetNextType(EStartType type) => slotInfo?.clearType = type;

    /// <summary>The saved player, read without touching the current run.</summary>
    public JsonObject? GetPlayerData() => Member(saved?.Part1, "playerData");

    public JsonObject? GetMapData() => Member(saved?.Part2, "mapData");

    /// <summary>Whether the saved run still has this snack, not used since it was packed.</summary>
    public bool Lends(int snackId) =>
        IsValid()
        && snackId > 0
        && GetPlayerData()?["snacks"] is JsonArray snacks
        && snacks.Any(it => (int?)it == snackId);

    public string GetFileName(string part)
    {
        if (part is "Part1" or "Part2")
            return SaveManager.GetDataFileName(slot * 2 + (part == "Part1" ? 1 : 2));
        Log.Error("Invalid File Name");
        return "Default";
    }

    /// <summary>
    /// Begins a new run in memory. The old files stay until its first save, and those of a later
    /// version for good.
    /// </summary>
    public void NewSave(bool isFirst)
    {
        if (NewerVersion != null)
            SaveManager.KeepAside(
                from postfix in SaveManager.PostFix
                from part in (string[])["Part1", "Part2"]
                select $"{GetFileName(part)}-{postfix}",
                NewerFolder
            );
        NewerVersion = null;
        MakeEmpty();
        slotInfo = new()
        {
            saveKey = MorvellanCoreUtil.GetRandomString(SaveKeyLength),
            startType = isFirst ? EStartType.First : EStartType.Low,
        };
    }

    /// <summary>
    /// Forgets the run in memory. Saves that were already requested are still written.
    /// </summary>
    public void MakeEmpty() => (slotInfo, saved, checkPoint, isValid) = (null, null, null, false);

    /// <summary>
    /// Reads the newest good copy from disk. Damaged copies are kept aside.
    /// </summary>
    public void LoadData()
    {
        MakeEmpty();
        isPaymentInDoubt = true;
        string[] names = [GetFileName("Part1"), GetFileName("Part2")];
        var (files, damaged) = ClientData.LoadAll(slot, names, files => Parse(files));
        if (files != null)
            (slotInfo, saved, checkPoint, isValid) = Parse(files);
        NewerVersion =
            isValid
            && Version.TryParse(SaveVersion, out var version)
            && version > Version.Parse(Desktop.Version)
                ? SaveVersion
                : null;
        if (NewerVersion != null)
            MakeEmpty();
        DamagedFolder = damaged.Length == 0 ? null : SaveManager.KeepAside(damaged);
    }

    /// <summary>Replaces the current run with the saved one.</summary>
    public void LoadGame()
    {
        if (saved == null)
            return;
        var (part1, part2) = Read(saved);
        Player.Clear();
        part1.Install();
        part2.Install();
        Player.Instance?.InvokeAll();
    }

    /// <summary>Returns to the checkpoint and uses it up.</summary>
    public void LoadCheckPointGame()
    {
        if (checkPoint == null)
            return;
        SetStartType(EStartType.CheckPoint);
        (saved, checkPoint) = (checkPoint, null);
        LoadGame();
    }

    /// <summary>
    /// Saves the run as ended, so that it can still be reported but not played again.
    /// </summary>
    public Task<bool> SaveEnd(EGameEndType endType)
    {
        if (slotInfo is { endType: null })
            (slotInfo.endType, slotInfo.endTime) = (
                endType,
                MorvellanCoreUtil.GetCurrentJavaTimeStampUTC()
            );
        checkPoint = null;
        return Save(isValid: true, isCheckPoint: false, fullSave: true);
    }

    /// <summary>
    /// Takes a snapshot at once and returns whether it reached the disk. Once a run has been saved
    /// as not valid, nothing is saved until <see cref="NewSave"/>.
    /// </summary>
    /// <param name="isValid">False erases the run.</param>
    /// <param name="isCheckPoint">Makes a full save the one to which a revive returns.</param>
    /// <param name="fullSave">False saves only the player and the fight.</param>
    public async Task<bool> Save(bool isValid, bool isCheckPoint, bool fullSave)
    {
        bool isErased = saved != null && !this.isValid;
        // Without a player the run has been left, and a late request must not overwrite it.
        if (slotInfo == null || isErased || isValid && PlayerJourney.JInstance == null)
            return false;
        long start = WallClock.Provider.GetTimestamp();
        try
        {
            await (
                fullSave || !isValid || saved == null
                    ? SaveAll(slotInfo, isValid, isCheckPoint)
                    : SavePart1(saved)
            );
            Log.Info($"Game Save Success: {WallClock.Provider.GetElapsedTime(start).TotalSeconds}");
            isFailing = false;
            return true;
        }
        catch (Exception error)
        {
            Log.Error($"Game Save Fail: {error}");
            if (!isFailing)
                Failed?.Invoke(error);
            isFailing = true;
            return false;
        }
    }

    Task SaveAll(SaveSlotData info, bool valid, bool isCheckPoint)
    {
        info.saveVersion = Desktop.Version;
        saved = new(
            MorvellanJson.WriteUtf8(JourneyDataPart1.New(valid)),
            MorvellanJson.WriteUtf8(JourneyDataPart2.New(valid))
        );
        isValid = valid;
        if (isCheckPoint || !valid)
            checkPoint = valid ? saved : null;
        byte[][] copies = checkPoint == null ? [] : [checkPoint.Part1, checkPoint.Part2];
        return ClientData.SaveAll(
            slot,
            [
                new(GetFileName("Part1"), [saved.Part1]),
                new(GetFileName("Part2"), [MorvellanJson.WriteUtf8(info), saved.Part2, .. copies]),
            ]
        );
    }

    Task SavePart1(Snapshot last)
    {
        saved = last with { Part1 = MorvellanJson.WriteUtf8(JourneyDataPart1.New(valid: true)) };
        return ClientData.SaveLocal(slot, new(GetFileName("Part1"), [saved.Part1]));
    }

    /// <summary>Throws unless every text can be read as what it should be.</summary>
    static (SaveSlotData Info, Snapshot Run, Snapshot? CheckPoint, bool IsValid) Parse(
        SaveFile[] files
    )
    {
        byte[][] rest = files[1].Texts;
        var run = new Snapshot(files[0].Texts[0], rest[1]);
        var checkPoint = rest.Length > 2 ? new Snapshot(rest[2], rest[3]) : null;
        if (checkPoint != null)
            Read(checkPoint);
        var (part1, part2) = Read(run);
        return (
            MorvellanJson.Read<SaveSlotData>(rest[0]),
            run,
            checkPoint,
            part1.valid && part2.valid
        );
    }

    static (JourneyDataPart1, JourneyDataPart2) Read(Snapshot run)
    {
        var part1 = MorvellanJson.Read<JourneyDataPart1>(run.Part1);
        return part1 is { valid: true, playerData: null }
            ? throw new InvalidDataException("The run has no player.")
            : (part1, MorvellanJson.Read<JourneyDataPart2>(run.Part2));
    }

    static JsonObject? Member(byte[]? json, string name) =>
        json == null ? null : JsonNode.Parse(json)?[name] as JsonObject;
}
