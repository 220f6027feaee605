namespace MorvellanEngine;

/// Where this player's files lie on this computer.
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

    /// null when there is none
    public static byte[]? Read(string name)
    {
        string file = System.IO.Path.Combine(Path, name);
        return File.Exists(file) ? File.ReadAllBytes(file) : null;
    }

    /// The old file stays whole until the new one is.
    public static void Write(string name, byte[] body)
    {
        Directory.CreateDirectory(Path);
        string file = System.IO.Path.Combine(Path, name);
        File.WriteAllBytes(file + ".new", body);
        File.Move(file + ".new", file, overwrite: true);
    }
}
