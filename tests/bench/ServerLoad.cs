/*
 * Measures three things against real host processes, one after the other: throughput and delay
 * under many players, the cost of a call as accounts grow, and whether answered calls survive a
 * killed host. The measurements share no state, since each starts its own hosts and connects its
 * own clients. The clients' EndRun call is the unit of work throughout, and Aims judges the
 * results.
 */
using System.Diagnostics;
using MorvellanServer;

namespace Morvellan.Bench;

/// <summary>
/// A host under the load of a thousand players, each of whom listens to the own account.
/// </summary>
static class ServerLoad
{
    const int Players = 1000,
        WantedRate = 500,
        Kills = 50;

    [Benchmark("server", "")]
    static void Run() => Measure().GetAwaiter().GetResult();

    static async Task Measure()
    {
        await MeasureLoad();
        await MeasureGrowth();
        await MeasureKills();
    }

    static async Task MeasureLoad()
    {
        using var host = new HostProcess().Start();
        var players = await Connect(host, Players);
        foreach (var player in players)
            player.Backend.Listen($"{player.Me}/exp", _ => { });

        // The burst finds the peak rate: each player sends ten calls, one after the other, while
        // the players run side by side. That makes 10,000 calls, so the aim of 500 a second is met
        // within 20 seconds.
        var watch = Stopwatch.StartNew();
        await Task.WhenAll(
            players.Select(async player =>
            {
                for (int i = 0; i < 10; i++)
                    await player.EndRun($"burst{i}");
            })
        );
        Aims.AtLeast("calls a second", 10 * Players / watch.Elapsed.TotalSeconds, "", WantedRate);

        // The steady load runs at half the wanted rate. Call number n starts n / 250 seconds in,
        // whether or not earlier calls are answered, so a slow host faces a growing queue. The
        // 2,500 calls spread over ten seconds, and a player's calls start four seconds apart.
        const int steadyRate = WantedRate / 2;
        var times = await Task.WhenAll(
            Enumerable
                .Range(0, 10 * steadyRate)
                .Select(async call =>
                {
                    await Task.Delay(TimeSpan.FromSeconds(call / (double)steadyRate));
                    return await Time(() => players[call % Players].EndRun($"steady{call}"));
                })
        );
        // Of 2,500 sorted times this takes index 2,475, which leaves 24 slower ones out of the
        // judgement.
        Aims.AtMost(
            "99 of 100 within",
            times.Order().ElementAt(times.Length * 99 / 100),
            "ms",
            100
        );
        Array.ForEach(players, player => player.Dispose());
    }

    /// <summary>
    /// The two hosts are called in turn, so that the machine's noise hits both alike.
    /// </summary>
    static async Task MeasureGrowth()
    {
        using HostProcess small = new(),
            large = new();
        // Filling writes to the database file from this process, so it has to be finished before
        // the host is started on that file.
        await Fill(small, 100);
        await Fill(large, 100_000);
        using RawClient few = await RawClient.LogIn(small.Start().Link),
            many = await RawClient.LogIn(large.Start().Link);
        List<(double Few, double Many)> times = [];
        for (int i = 0; i < 2000; i++)
            times.Add(
                (await Time(() => few.EndRun($"{i}")), await Time(() => many.EndRun($"{i}")))
            );
        double Median(Func<(double Few, double Many), double> of) =>
            times.Select(of).Order().ElementAt(times.Count / 2);
        Console.WriteLine(
            $"a call takes {Median(t => t.Few):0.00} ms with 100 accounts and {Median(t => t.Many):0.00} ms with 100,000"
        );
        // The ratio of the medians is judged, not the times themselves, so the speed of the
        // machine matters little: 2.0 ms against 2.4 ms gives 120 %, which passes.
        Aims.AtMost("the larger takes", 100 * Median(t => t.Many) / Median(t => t.Few), "%", 125);
    }

    static async Task MeasureKills()
    {
        using var host = new HostProcess().Start();
        var players = await Connect(host, 20);
        long lost = 0;
        for (int kill = 0; kill < Kills; kill++)
        {
            // Each player calls without pause until the kill breaks a call, then returns the exp
            // of its last answer, or 0 if none came. The kill and call numbers together keep the
            // run names of one player distinct across rounds.
            var answered = players
                .Select(async player =>
                {
                    long exp = 0;
                    try
                    {
                        for (int call = 0; ; call++)
                            exp = (await player.EndRun($"{kill}-{call}", exp: 1))["exp"]
                                .Whole!
                                .Value;
                    }
                    catch (ServerException)
                    {
                        return exp;
                    }
                })
                .ToArray();
            await Task.Delay(Random.Shared.Next(300, 700));
            host.Kill();
            await Task.WhenAll(answered);
            host.Start();
            // The host may have stored a call whose answer the kill cut off, so a stored exp above
            // the answered one is no loss and must not offset another player's. As a call grants 1
            // exp, the difference counts calls.
            foreach (var (player, exp) in players.Zip(answered))
                lost += Math.Max(
                    0,
                    await exp - (await player.Backend.Get($"{player.Me}/exp")).Whole!.Value
                );
        }
        Aims.AtMost($"lost in {Kills} kills", lost, "calls", 0);
    }

    static async Task<RawClient[]> Connect(HostProcess host, int count)
    {
        List<RawClient> players = [];
        // At most 50 logins are under way at a time.
        foreach (var group in Enumerable.Range(0, count).Chunk(50))
            players.AddRange(await Task.WhenAll(group.Select(_ => RawClient.LogIn(host.Link))));
        return [.. players];
    }

    static async Task Fill(HostProcess host, int accounts)
    {
        using var server = new AccountServer(new() { File = host.DatabaseFile });
        foreach (var group in Enumerable.Range(0, accounts).Chunk(500))
            await Task.WhenAll(group.Select(async _ => (await RawClient.LogIn(server)).Dispose()));
    }

    static async Task<double> Time(Func<Task> call)
    {
        long start = Stopwatch.GetTimestamp();
        await call();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
