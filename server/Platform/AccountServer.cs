using System.Diagnostics;

namespace MorvellanServer;

/// <summary>
/// The server. One thread does all work. Each request is a transaction; the requests that are
/// waiting share one commit, and nothing is sent before that commit is on disk. A server in memory
/// works on the caller's thread instead, so that tests are repeatable.
/// </summary>
public sealed class AccountServer : IServerLink, IDisposable
{
    /// <summary>
    /// A batch then takes no more requests, so that quick answers do not wait for slow ones and large
    /// ones do not pile up.
    /// </summary>
    static readonly TimeSpan MaxBatchTime = TimeSpan.FromMilliseconds(50);

    /// <summary>Beyond this, further faults count as one.</summary>
    const int MaxFaults = 1000;

    readonly JobQueue jobs = new();

    /// <summary>The line of the server's own jobs.</summary>
    readonly Line line = new(address: null);
    readonly Lock gate = new();
    readonly long start;
    readonly Thread? worker;
    readonly List<Action> outbox = [];

    /// <summary>How often a request has failed unexpectedly, by the trace of the failure.</summary>
    readonly Dictionary<string, int> faults = [];

    public AccountServer(ServerOptions options)
    {
        Options = options;
        start = options.Clock.GetTimestamp();
        (Storage, Coupons) = (new(this), new(this));
        Calendar = new(options.Location);
        Operator = options.HasOperator
            ? OperatorFile.Read(options.OperatorFile, options.Failed)
            : new(Tables.Load<JsonObject>("server/operator", options.OperatorFile), options.Failed);
        Database = new(options.File);
        SignIns = new(this);
        try
        {
            if (options.Backup != null)
                KeepCopy(options.Backup);
            Database.Transact(() =>
            {
                Operator.Publish(Database);
                Database.Tree.Set(GameCalendar.LocationNode, options.Location);
                if (Database.Tree["upgrades/boards"].MarkOnce())
                    Leaderboards.Upgrade(this);
            });
        }
        catch
        {
            Database.Dispose();
            throw;
        }
        if (options.File != null)
            (worker = new(Work) { IsBackground = true, Name = "Account server" }).Start();
    }

    internal ServerOptions Options { get; }
    internal GameCalendar Calendar { get; }
    internal Database Database { get; }
    internal Listeners Listeners { get; } = new();
    internal SignIns SignIns { get; }

    /// <summary>The megabytes that clients store.</summary>
    internal Allowance Storage { get; }

    /// <summary>The wrong coupons that clients try.</summary>
    internal Allowance Coupons { get; }
    internal OperatorFile Operator { get; private set; }

    /// <summary>The time of the current batch of requests.</summary>
    internal DateTime Now { get; private set; }

    /// <summary>How long the server has been running, whatever happens to its clock.</summary>
    internal TimeSpan Uptime => Options.Clock.GetElapsedTime(start);

    public Task<IConnection> Open(Action<string> receive, Action lost) =>
        Task.FromResult<IConnection>(
            Open(
                reply =>
                {
                    receive(reply.Text);
                    return true;
                },
                address: null
            )
        );

    /// <param name="send">Returns false if the client takes no more messages.</param>
    /// <param name="address">
    /// The network address that the client's <see cref="Allowance"/> belongs to.
    /// </param>
    public Session Open(Func<Reply, bool> send, string? address) => new(this, send, address);

    /// <summary>
    /// Reads the operator's file again. A file that cannot be read fails the task and changes nothing.
    /// </summary>
    public Task ReloadOperatorFile() =>
        Run(() =>
        {
            var file = OperatorFile.Read(Options.OperatorFile, Options.Failed);
            file.Publish(Database);
            Operator = file;
        });

    /// <summary>
    /// Changes an account as a function would. For tests, benchmarks and debug builds.
    /// </summary>
    public Task Edit(string userId, Action<Account> edit) => Run(() => edit(new(this, userId)));

    /// <summary>
    /// What the database holds, in bytes, by the first parts of the paths without users' names. For
    /// benchmarks.
    /// </summary>
    public async Task<Dictionary<string, long>> Measure(int depth = 2)
    {
        Dictionary<string, long> sizes = [];
        await Run(() =>
            sizes = Database
                .Measure()
                .GroupBy(row => Heading(row.Space, row.Path), row => row.Bytes)
                .ToDictionary(rows => rows.Key, rows => rows.Sum())
        );
        return sizes;

        string Heading(Space space, string path) =>
            $"{space}: "
            + string.Join(
                '/',
                path.Split('/').Where(part => !part.StartsWith("user:")).Take(depth)
            );
    }

    /// <summary>Finishes the waiting requests and closes the database.</summary>
    public void Dispose()
    {
        jobs.Close();
        worker?.Join();
        Database.Dispose();
    }

    internal void Enqueue(Job job)
    {
        if (!jobs.Add(job))
            job.Fail(new(ServerError.Unavailable, "the server has stopped"));
        else if (worker == null)
            lock (gate)
                if (jobs.Take(canWait: false) is { } first)
                    RunBatch(first);
    }

    /// <summary>Does some work in its turn, and completes once it is committed.</summary>
    internal Task Run(Line line, Action work)
    {
        var done = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        Enqueue(
            new(
                line,
                () =>
                {
                    work();
                    PostChanges();
                    Post(done.SetResult);
                },
                done.SetException
            )
        );
        return done.Task;
    }

    /// <summary>
    /// Does slow work that needs no database on another thread, or in memory on the caller's.
    /// </summary>
    internal Task RunAside(Action work)
    {
        if (worker != null)
            return Task.Run(work);
        work();
        return Task.CompletedTask;
    }

    /// <summary>Sends something once the work done so far is committed.</summary>
    internal void Post(Action send) => outbox.Add(send);

    /// <summary>
    /// Tells the listeners of all changes so far, ahead of whatever is posted next.
    /// </summary>
    internal void PostChanges()
    {
        foreach (var send in Listeners.Deliveries(Database))
            Post(send);
        Database.Changes.Clear();
    }

    /// <summary>The account is more important than its copy, so the server starts without one.</summary>
    void KeepCopy(string backup)
    {
        try
        {
            Database.CopyTo(backup);
        }
        catch (Exception error)
            when (Database.Translate(error).Code == ServerError.DatabaseNotWritable)
        {
            Options.Failed(error);
        }
    }

    Task Run(Action work) => Run(line, work);

    void Work()
    {
        while (jobs.Take(canWait: true) is { } first)
            RunBatch(first);
    }

    void RunBatch(Job first)
    {
        List<Job> batch = [first];
        long start = Stopwatch.GetTimestamp();
        Now = Options.Clock.GetUtcNow().UtcDateTime;
        try
        {
            Database.Transact(() =>
            {
                Periods.Publish(this);
                PostChanges();
                RunJob(first);
                while (
                    Stopwatch.GetElapsedTime(start) < MaxBatchTime
                    && jobs.Take(canWait: false) is { } job
                )
                {
                    batch.Add(job);
                    RunJob(job);
                }
            });
        }
        catch (Exception error)
        {
            Report(error);
            outbox.Clear();
            outbox.AddRange(batch.Select(job => Failure(job, error)));
        }
        var sends = outbox.ToArray();
        outbox.Clear();
        foreach (var send in sends)
            send();
    }

    void RunJob(Job job)
    {
        int posted = outbox.Count;
        long start = Stopwatch.GetTimestamp();
        try
        {
            Database.Transact(job.Run);
        }
        catch (Exception error)
        {
            if (!Database.IsInTransaction)
                throw;
            if (error is not ServerException)
                Report(error);
            outbox.RemoveRange(posted, outbox.Count - posted);
            Post(Failure(job, error));
        }
        finally
        {
            jobs.Charge(job.Line, Stopwatch.GetElapsedTime(start));
        }
    }

    /// <summary>
    /// Reports a fault when it comes the first, second, fourth, eighth time and so on. Clients can repeat
    /// one at will, and must not fill the disk with its traces.
    /// </summary>
    void Report(Exception error)
    {
        string trace = faults.Count < MaxFaults ? $"{error.GetType()} {error.StackTrace}" : "";
        int times = faults[trace] = faults.GetValueOrDefault(trace) + 1;
        if (int.IsPow2(times))
            Options.Failed(error);
    }

    static Action Failure(Job job, Exception error) => () => job.Fail(Database.Translate(error));
}
