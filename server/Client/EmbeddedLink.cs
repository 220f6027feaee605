namespace MorvellanServer;

/// <summary>
/// The link to a server inside the game's process. The server starts with the first connection, on
/// another thread, and keeps a copy of its database from each clean start.
/// </summary>
public sealed class EmbeddedLink(ServerOptions options) : IServerLink, IDisposable
{
    readonly Lock gate = new();
    readonly string file = options.File ?? throw new ArgumentException("A file is needed.");
    AccountServer? server;

    /// <summary>
    /// A connection asked for before a disposal must not start the server after it.
    /// </summary>
    int disposals;

    string Backup => file + ".backup";

    /// <summary>
    /// When the copy that <see cref="Restore"/> brings back was made, if there is one.
    /// </summary>
    public DateTime? BackupTimeUtc => File.Exists(Backup) ? File.GetLastWriteTimeUtc(Backup) : null;

    public Task<IConnection> Open(Action<string> receive, Action lost)
    {
        int disposalsBefore = disposals;
        return Task.Run(() => Start(disposalsBefore).Open(receive, lost));
    }

    /// <summary>
    /// Moves a damaged database aside. What takes its place is all of its content, if that can still
    /// be read, or else the last copy, or else the part that can be read.
    /// </summary>
    public void Restore()
    {
        // A client that connects meanwhile waits for the restored file.
        using var _ = gate.EnterScope();
        Dispose();
        string aside = $"{file}.damaged-{options.Clock.GetUtcNow().ToUnixTimeMilliseconds()}",
            salvaged = file + ".salvaged";
        File.Delete(salvaged);
        bool isWhole = File.Exists(file) && Salvage.Copy(file, salvaged);
        // A folder may stand in the place of a file. This moves both.
        foreach (string ending in Database.FileEndings)
            if (Path.Exists(file + ending))
                Directory.Move(file + ending, aside + ending);
        if (!isWhole && File.Exists(Backup))
            File.Move(Backup, file);
        else if (File.Exists(salvaged))
            File.Move(salvaged, file);
        File.Delete(salvaged);
    }

    public void Dispose()
    {
        lock (gate)
        {
            disposals++;
            server?.Dispose();
            server = null;
        }
    }

    AccountServer Start(int disposalsBefore)
    {
        lock (gate)
        {
            if (disposals != disposalsBefore)
                throw new ServerException(ServerError.Unavailable, "the link was closed");
            if (server != null)
                return server;
            // A new, empty database must not take the place of the last good copy.
            if (File.Exists(Backup) && new FileInfo(file) is not { Exists: true, Length: > 0 })
                throw new ServerException(
                    File.Exists(file) ? ServerError.DatabaseDamaged : ServerError.DatabaseMissing
                );
            return server = new(options with { Backup = Backup, HasOperator = false });
        }
    }
}
