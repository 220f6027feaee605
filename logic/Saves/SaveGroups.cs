using System.Globalization;
using static MorvellanLogic.ClientData;

namespace MorvellanLogic;

/// <summary>
/// One file of a saved run: its name without a postfix, and its JSON texts in UTF-8.
/// </summary>
public readonly record struct SaveFile(string Name, byte[][] Texts);

/// <summary>
/// The two groups of files that hold one slot's run. A full save replaces the older group, so one
/// complete group survives a crash at any moment. Files are written on a background thread, one
/// save at a time; requests that arrive meanwhile merge into one.
/// </summary>
sealed class SaveGroups
{
    sealed record Group(int PostFix, SaveFileData[] Files)
    {
        public double Stamp => Files.Max(file => file.stamp);
    }

    readonly Lock gate = new();

    // Guarded by the gate.
    readonly OrderedDictionary<string, byte[][]> latest = [];
    readonly HashSet<string> changed = [];
    bool needsFullSave;
    Task<string> lastWrite = Task.FromResult("");

    // Used by one write at a time, and by Load when no write is under way.
    int? currentPostFix;
    string key = "";
    double stamp;

    /// <summary>Returns the file key, once these texts or newer ones are on disk.</summary>
    public Task<string> Save(IEnumerable<SaveFile> files, bool isFull)
    {
        lock (gate)
        {
            bool isQueued = changed.Count > 0;
            needsFullSave |= isFull;
            foreach (var (name, texts) in files)
            {
                latest[name] = texts;
                changed.Add(name);
            }
            if (!isQueued)
                lastWrite = lastWrite.ContinueWith(_ => WriteLatest(), TaskScheduler.Default);
            return lastWrite;
        }
    }

    /// <summary>
    /// Blocks until every requested save has been written. One that has failed is tried once more.
    /// </summary>
    public void Finish()
    {
        Task.WaitAny(lastWrite);
        if (lastWrite.IsFaulted)
            Task.WaitAny(Save([], isFull: true));
    }

    /// <summary>
    /// Returns the newest group that is complete and passes the check, or null if there is none,
    /// and the names of the files in damaged groups.
    /// </summary>
    /// <param name="names">The files of a group.</param>
    /// <param name="check">Throws if the texts are not a saved run.</param>
    public (SaveFile[]? Files, string[] Damaged) Load(string[] names, Action<SaveFile[]> check)
    {
        Finish();
        List<string> damaged = [];
        List<Group> groups = [];
        foreach (var found in SaveManager.LoadFiles(names))
            if (Parse(found) is { } group)
                groups.Add(group);
            else
                damaged.AddRange(
                    names.Select(name => SaveManager.WithPostFix(name, found.PostFix))
                );
        if (groups.MaxBy(group => group.Stamp) is not { } newest)
            return (null, [.. damaged]);
        (currentPostFix, key, stamp) = (newest.PostFix, newest.Files[0].key, newest.Stamp);
        var files = Named(newest.Files);
        foreach (var (name, texts) in files)
            latest[name] = texts;
        return (files, [.. damaged]);

        SaveFile[] Named(SaveFileData[] envelopes) =>
            [.. names.Zip(envelopes, (name, file) => new SaveFile(name, file.data))];

        Group? Parse((string[]? Texts, int PostFix) group)
        {
            if (group.Texts == null)
                return null;
            try
            {
                var envelopes = Array.ConvertAll(group.Texts, MorvellanJson.Read<SaveFileData>);
                check(Named(envelopes));
                return new(group.PostFix, envelopes);
            }
            catch (Exception error)
            {
                Log.Error($"Invalid Save Data {error.Message}");
                return null;
            }
        }
    }

    string WriteLatest()
    {
        bool isFull;
        KeyValuePair<string, byte[][]>[] files;
        lock (gate)
        {
            isFull = needsFullSave || currentPostFix == null;
            files = [.. latest.Where(file => isFull || changed.Contains(file.Key))];
            needsFullSave = false;
            changed.Clear();
        }
        try
        {
            return Write(files, isFull);
        }
        catch
        {
            // The group on disk is now behind, and one newer file would not match the others.
            lock (gate)
                needsFullSave = true;
            throw;
        }
    }

    string Write(KeyValuePair<string, byte[][]>[] files, bool isFull)
    {
        int postfix = isFull ? (currentPostFix == 0 ? 1 : 0) : currentPostFix!.Value;
        if (isFull)
        {
            key = NextStamp().ToString(CultureInfo.InvariantCulture);
            // A half-written group must be incomplete, not a mix of two saves.
            foreach (var (name, _) in files)
                SaveManager.DeleteFile(name, postfix);
        }
        foreach (var (name, texts) in files)
        {
            byte[] envelope = MorvellanJson.WriteUtf8(new SaveFileData(key, NextStamp(), texts));
            SaveManager.SaveAsFileWithPostFix(name, envelope, postfix);
        }
        currentPostFix = postfix;
        return key;
    }

    /// <summary>Always rises, so that setting the clock back cannot revive an older save.</summary>
    double NextStamp() =>
        stamp = Math.Max(stamp + 1, WallClock.SinceUnixEpoch(WallClock.UtcNow).TotalMilliseconds);
}
