namespace MorvellanServer;

/// <summary>One client's waiting jobs, which are done in their order.</summary>
sealed class Line
{
    internal Queue<Job> Jobs { get; } = [];
    internal TimeSpan TimeTaken { get; set; }
}

/// <param name="Line">Where the job waits.</param>
/// <param name="Run">Changes the database and posts its answers.</param>
/// <param name="Fail">Tells the caller that the work was undone.</param>
sealed record Job(Line Line, Action Run, Action<ServerException> Fail);

/// <summary>
/// The jobs that wait for the server's thread. The client that has taken the least of its time is
/// next, so those who ask for much delay nobody but themselves.
/// </summary>
sealed class JobQueue
{
    readonly object gate = new();

    /// <summary>Lines that have taken equally much come in the order of their numbers.</summary>
    readonly PriorityQueue<Line, (TimeSpan TimeTaken, long Number)> lines = new();
    TimeSpan least;
    long lastNumber;
    bool isClosed;

    /// <summary>Returns false once the queue is closed.</summary>
    public bool Add(Job job)
    {
        var line = job.Line;
        lock (gate)
        {
            if (isClosed)
                return false;
            line.Jobs.Enqueue(job);
            if (line.Jobs.Count > 1)
                return true;
            // Nobody saves up time by asking for nothing.
            line.TimeTaken = line.TimeTaken > least ? line.TimeTaken : least;
            Join(line);
            Monitor.Pulse(gate);
            return true;
        }
    }

    /// <summary>
    /// Returns null if nothing waits or, to a caller who can wait, once the queue is closed and empty.
    /// </summary>
    public Job? Take(bool canWait)
    {
        lock (gate)
            while (true)
                if (lines.TryDequeue(out var line, out var place))
                {
                    // The line may have been charged since it joined.
                    if (line.TimeTaken > place.TimeTaken)
                    {
                        Join(line);
                        continue;
                    }
                    least = line.TimeTaken;
                    var job = line.Jobs.Dequeue();
                    if (line.Jobs.Count > 0)
                        Join(line);
                    return job;
                }
                else if (canWait && !isClosed)
                    Monitor.Wait(gate);
                else
                    return null;
    }

    public void Charge(Line line, TimeSpan time)
    {
        lock (gate)
            line.TimeTaken += time;
    }

    public void Close()
    {
        lock (gate)
        {
            isClosed = true;
            Monitor.PulseAll(gate);
        }
    }

    void Join(Line line) => lines.Enqueue(line, (line.TimeTaken, ++lastNumber));
}
