/*
 * Looks at the write time of the operator's file once a second, and has the server reload the file
 * when that time is no longer the one seen last.
 */
namespace MorvellanServer;

/// <summary>Applies changes to the operator's file while the server runs.</summary>
sealed class OperatorFileWatcher(
    AccountServer server,
    ServerOptions options,
    ILogger<OperatorFileWatcher> logger
) : BackgroundService
{
    DateTime applied = File.GetLastWriteTimeUtc(options.OperatorFile);

    protected override async Task ExecuteAsync(CancellationToken stop)
    {
        using var timer = new PeriodicTimer(TimeSpan.FromSeconds(1));
        while (await timer.WaitForNextTickAsync(stop))
        {
            var written = File.GetLastWriteTimeUtc(options.OperatorFile);
            if (written == applied)
                continue;
            // Noted before the reload, so a faulty file is reported once and tried again only
            // after its next change.
            applied = written;
            try
            {
                await server.ReloadOperatorFile();
            }
            catch (ServerException)
            {
                logger.LogError(
                    "{File} is faulty; its earlier contents hold.",
                    options.OperatorFile
                );
            }
        }
    }
}
