namespace MorvellanEngine;

/// <summary>The files that are shipped beside the program.</summary>
public static class Assets
{
    static readonly string folder = Path("") + System.IO.Path.DirectorySeparatorChar;

    public static string Path(string name) =>
        System.IO.Path.Combine(AppContext.BaseDirectory, "assets", name);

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
