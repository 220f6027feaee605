using System.Diagnostics;

namespace MorvellanServer;

/// <summary>Somebody who takes the time of the server's thread.</summary>
abstract class Taker
{
    public TimeSpan TimeTaken { get; set; }
}

/// <summary>One client's waiting jobs, which are done in their order.</summary>
/// <param name="address">The client's network address, or null on the player's own machine.</param>
sealed class Line(string? address) : Taker
{
    internal string Address { get; } = address ?? "";
    internal Queue<Job> Jobs { get; } = [];
}

/// <param name="Line">Where the job waits.</param>
/// <param name="Run">Changes the database and posts its answers.</param>
/// <param name="Fail">Tells the caller that the work was undone.</param>
sealed record Job(Line Line, Action Run, Action<ServerException> Fail);

/// <summary>Those who wait. Whoever has taken the least time is next.</summary>
sealed class Turns<T>
    where T : Taker
{
    /// <summary>Those who have taken equally much come in the order of their numbers.</summary>
    readonly PriorityQueue<T, (TimeSpan TimeTaken, long Number)> waiting = new();
    TimeSpan least;
    long lastNumber;

    public int Count => waiting.Count;

    public void Join(T taker)
    {
        // Nobody saves up time by asking for nothing.
        taker.TimeTaken = taker.TimeTaken > least ? taker.TimeTaken : least;
        waiting.Enqueue(taker, (taker.TimeTaken, ++lastNumber));
    }

    /// <summary>Somebody must be waiting.</summary>
    public T Next()
    {
        while (true)
        {
            waiting.TryPeek(out _, out var place);
            var taker = waiting.Dequeue();
            if (taker.TimeTaken == place.TimeTaken)
            {
                least = taker.TimeTaken;
                return taker;
            }
            // The taker has been charged since joining.
            Join(taker);
        }
    }
}

/// <summary>
/// The jobs that wait for a thread. The network address that has taken the least time is next, and
/// there the client that has. So nobody gets more time by coming as many guests.
/// </summary>
sealed class JobQueue
{
    /// <summary>Beyond this, what the idle ones have taken is forgotten.</summary>
    const int MaxAddresses = 10_000;

    sealed class Address : Taker
    {
        public Turns<Line> Lines { get; } = new();
    }

    readonly object gate = new();
    readonly Dictionary<string, Address> addresses = [];
    readonly Turns<Address> waiting = new();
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
            var address = AddressOf(line);
            address.Lines.Join(line);
            if (address.Lines.Count == 1)
                waiting.Join(address);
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
        {
            while (waiting.Count == 0)
                if (canWait && !isClosed)
                    Monitor.Wait(gate);
                else
                    return null;
            var address = waiting.Next();
            var line = address.Lines.Next();
            var job = line.Jobs.Dequeue();
            if (line.Jobs.Count > 0)
                address.Lines.Join(line);
            if (address.Lines.Count > 0)
                waiting.Join(address);
            return job;
        }
    }

    /// <summary>Does the next job on the caller's thread. One must be waiting.</summary>
    public void RunNext()
    {
        var job = Take(canWait: false)!;
        long start = Stopwatch.GetTimestamp();
        try
        {
            job.Run();
        }
        catch (Exception error)
        {
            job.Fail(Database.Translate(error));
        }
        Charge(job.Line, Stopwatch.GetElapsedTime(start));
    }

    public void Charge(Line line, TimeSpan time)
    {
        lock (gate)
        {
            line.TimeTaken += time;
            AddressOf(line).TimeTaken += time;
        }
    }

    public void Close()
    {
        lock (gate)
        {
            isClosed = true;
            Monitor.PulseAll(gate);
        }
    }

    Address AddressOf(Line line)
    {
        if (addresses.TryGetValue(line.Address, out var address))
            return address;
        if (addresses.Count >= MaxAddresses)
            foreach (var (idle, _) in addresses.Where(it => it.Value.Lines.Count == 0).ToArray())
                addresses.Remove(idle);
        return addresses[line.Address] = new();
    }
}
