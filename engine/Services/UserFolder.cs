namespace MorvellanEngine;

/// <summary>The folder that holds this user's files.</summary>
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

    /// <summary>Returns null if the file does not exist.</summary>
    public static byte[]? Read(string name)
    {
        string file = System.IO.Path.Combine(Path, name);
        return File.Exists(file) ? File.ReadAllBytes(file) : null;
    }

    /// <summary>
    /// Replaces the file atomically, so that a failed write leaves the old contents intact.
    /// </summary>
    public static void Write(string name, byte[] body)
    {
        Directory.CreateDirectory(Path);
        string file = System.IO.Path.Combine(Path, name);
        File.WriteAllBytes(file + ".new", body);
        File.Move(file + ".new", file, overwrite: true);
    }
}
