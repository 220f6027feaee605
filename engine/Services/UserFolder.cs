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

    /// <summary>
    /// Reserves the folder for this process until the result is disposed or the process ends.
    /// Returns false if another process has reserved it. A folder that cannot be written is not
    /// reserved by anyone, so the result is true and the claim is null.
    /// </summary>
    public static bool TryClaim(out IDisposable? claim)
    {
        string file = PathOf("Lock");
        claim = null;
        try
        {
            CreateForOwner();
            claim = new FileStream(file, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
            return true;
        }
        catch (IOException) when (File.Exists(file))
        {
            return false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return true;
        }
    }

    public static bool Exists(string name) => File.Exists(PathOf(name));

    /// <summary>Returns null if the file does not exist.</summary>
    public static byte[]? Read(string name) =>
        Exists(name) ? File.ReadAllBytes(PathOf(name)) : null;

    /// <summary>
    /// Replaces the file atomically, so that a failed or interrupted write leaves the old contents
    /// intact. The name may include folders. Blocks for up to a second while another program holds
    /// the file, as Move and Delete do.
    /// </summary>
    public static void Write(string name, byte[] body) =>
        HeldFiles.Replace(CreateFolderFor(name), body);

    public static void Move(string name, string newName)
    {
        string file = CreateFolderFor(newName);
        HeldFiles.WhenReleased(() => File.Move(PathOf(name), file, overwrite: true));
    }

    public static void Delete(string name)
    {
        if (Exists(name))
            HeldFiles.WhenReleased(() => File.Delete(PathOf(name)));
    }

    /// <summary>
    /// Creates the folder if it is missing. Other users of the machine may not enter it, since they
    /// could read its files or hold its lock.
    /// </summary>
    static void CreateForOwner()
    {
        var folder = Directory.CreateDirectory(Path);
        if (OperatingSystem.IsWindows())
            return;
        try
        {
            folder.UnixFileMode =
                UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Some disks know no rights, and the folder can belong to somebody else.
        }
    }

    static string PathOf(string name) => System.IO.Path.Combine(Path, name);

    static string CreateFolderFor(string name)
    {
        string file = PathOf(name);
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(file)!);
        return file;
    }
}
