using System.Collections.Concurrent;

namespace MorvellanEngine;

/// <summary>The files that are shipped beside the program.</summary>
public static class Assets
{
    static readonly string folder = Path("") + System.IO.Path.DirectorySeparatorChar;

    static readonly ConcurrentDictionary<string, bool> broken = [];

    public static string Path(string name) =>
        System.IO.Path.Combine(AppContext.BaseDirectory, "assets", name);

    /// <summary>Logs that a file cannot be read, and remembers it for the player.</summary>
    public static void ReportBroken(string file, string fault)
    {
        Log.Error($"{file} cannot be read: {fault}");
        broken[System.IO.Path.GetFileName(file)] = true;
    }

    /// <summary>The files that were reported since the last call.</summary>
    public static string[] TakeBroken() =>
        [.. broken.Keys.Where(file => broken.TryRemove(file, out _)).Order()];

    /// <summary>
    /// Resolves a path that may come from data. Returns null if the file is missing or lies outside
    /// the assets folder.
    /// </summary>
    public static string? Find(string path)
    {
        if (path.Contains('\0'))
            return null;
        var file = System.IO.Path.GetFullPath(path, folder);
        return file.StartsWith(folder, StringComparison.Ordinal) && File.Exists(file) ? file : null;
    }
}
