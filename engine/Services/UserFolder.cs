namespace MorvellanEngine;

/// <summary>Where this player's files lie on this computer.</summary>
public static class UserFolder
{
    public static string Path { get; set; } =
        System.IO.Path.Combine(
            Environment.GetFolderPath(
                Environment.SpecialFolder.LocalApplicationData,
                Environment.SpecialFolderOption.DoNotVerify
            ),
            AppDomain.CurrentDomain.FriendlyName
        );

    /// <summary>null when there is none</summary>
    public static byte[]? Read(string name)
    {
        string file = System.IO.Path.Combine(Path, name);
        return File.Exists(file) ? File.ReadAllBytes(file) : null;
    }

    /// <summary>The old file stays whole until the new one is.</summary>
    public static void Write(string name, byte[] body)
    {
        Directory.CreateDirectory(Path);
        string file = System.IO.Path.Combine(Path, name);
        File.WriteAllBytes(file + ".new", body);
        File.Move(file + ".new", file, overwrite: true);
    }
}
