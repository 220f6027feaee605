namespace MorvellanEngine;

/// The files that are packed beside the program.
public static class Assets
{
    public static string Path(string name) =>
        System.IO.Path.Combine(AppContext.BaseDirectory, "assets", name);
}
