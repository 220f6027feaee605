namespace MorvellanUI;

/// <summary>
/// An asynchronous activity of a screen that runs at most once at a time, such as a fight. A run is
/// cancelled by <see cref="Stop"/>, by the next run, and when the owner starts to hide.
/// </summary>
public sealed class Flow(Showable owner)
{
    CancellationTokenSource? running;

    public bool IsRunning => running is { IsCancellationRequested: false };

    /// <summary>The token of the latest run. Pass it to every wait.</summary>
    public CancellationToken Token { get; private set; }

    public async Task<T> Run<T>(Func<Task<T>> body)
    {
        Stop();
        var run = new CancellationTokenSource();
        (running, Token) = (run, run.Token);
        using var link = owner.UntilHidden.Register(run.Cancel);
        try
        {
            run.Token.ThrowIfCancellationRequested();
            var result = await body();
            run.Token.ThrowIfCancellationRequested();
            return result;
        }
        finally
        {
            // A cancelled run unwinds a frame later, when its successor may already be running.
            if (running == run)
                running = null;
            // Ends the side tasks that were started with the run's token.
            run.Cancel();
        }
    }

    public void Stop() => running?.Cancel();
}
