using System.Diagnostics;

/// <summary>
/// Changes files that another program, such as a virus scanner, may hold for a moment. The libraries
/// that write the player's files compile this into themselves, since neither knows the other.
/// </summary>
static class HeldFiles
{
    /// <summary>How long a change waits for another program to release the file.</summary>
    static readonly TimeSpan patience = TimeSpan.FromSeconds(1);

    /// <summary>
    /// Replaces the file atomically, so that a failed or interrupted write leaves the old contents
    /// intact. The rights are those of the new file, on systems that have them.
    /// </summary>
    public static void Replace(string file, byte[] body, UnixFileMode? rights = null)
    {
        var options = new FileStreamOptions
        {
            Mode = FileMode.Create,
            Access = FileAccess.Write,
            Share = FileShare.None,
        };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = rights;
        WhenReleased(() =>
        {
            using var stream = new FileStream(file + ".new", options);
            stream.Write(body);
            stream.Flush(flushToDisk: true);
        });
        WhenReleased(() => File.Move(file + ".new", file, overwrite: true));
    }

    /// <summary>Repeats a change for as long as another program holds the file.</summary>
    public static void WhenReleased(Action change)
    {
        for (long begin = Stopwatch.GetTimestamp(); ; Thread.Sleep(20))
            try
            {
                change();
                return;
            }
            catch (Exception error)
                when (IsHeld(error) && Stopwatch.GetElapsedTime(begin) < patience) { }
    }

    /// <summary>
    /// Windows reports a sharing violation or, for a file that would be replaced, denies access.
    /// Elsewhere only programs that respect the locks of files hold each other up.
    /// </summary>
    static bool IsHeld(Exception error)
    {
        const int sharingViolation = unchecked((int)0x80070020),
            wouldBlock = 11;
        return OperatingSystem.IsWindows()
            ? error is UnauthorizedAccessException || error.HResult == sharingViolation
            : error.HResult == wouldBlock;
    }
}
