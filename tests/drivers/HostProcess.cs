using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using MorvellanServer;

namespace Morvellan.Drivers;

/// <summary>The real host program on loopback, with a database in a temporary folder.</summary>
public sealed class HostProcess : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("morvellan-host-");
    Process? process;
    int errorLines;

    public Uri Address { get; } = new($"http://127.0.0.1:{FreePort()}");

    /// <summary>Whether the host limits its clients as usual.</summary>
    public bool HasLimits { get; init; }

    /// <summary>How many files the host may open, if not as many as this process.</summary>
    public int? FileLimit { get; init; }

    public string DatabaseFile => Path.Combine(folder.FullName, "accounts.db");
    public HostLink Link => new(Address);
    public bool IsRunning => process is { HasExited: false };

    /// <summary>How many failures the host has logged.</summary>
    public int ErrorLines => errorLines;

    /// <summary>The most memory that the host has used, in bytes.</summary>
    public long PeakMemory
    {
        get
        {
            process!.Refresh();
            return process.PeakWorkingSet64;
        }
    }

    public long DatabaseSize =>
        folder.EnumerateFiles(Path.GetFileName(DatabaseFile) + "*").Sum(file => file.Length);

    /// <summary>Returns once the host listens.</summary>
    public HostProcess Start()
    {
        var output = new DirectoryInfo(AppContext.BaseDirectory);
        var root = output;
        while (!File.Exists(Path.Combine(root.FullName, "Morvellan.slnx")))
            root = root.Parent ?? throw new FileNotFoundException("The host has not been built.");
        // The benchmarks run from a published folder, which is not named after the framework.
        string program =
            $"{root}/server/host/bin/{output.Parent!.Name}/net{Environment.Version.ToString(2)}/morvellan-server.dll";
        string[] arguments =
        [
            program,
            $"--Urls={Address}",
            $"--Database={DatabaseFile}",
            .. HasLimits
                ? (string[])[]
                :
                [
                    "--PlayersPerAddress=1000000",
                    "--ConnectionsPerMinute=1000000",
                    "--RequestsPerSecond=1000000",
                    "--KilobytesPerSecond=1000000",
                ],
        ];
        var listening = new TaskCompletionSource();
        var start = FileLimit is { } limit
            ? new ProcessStartInfo(
                "sh",
                ["-c", $"ulimit -n {limit} && exec dotnet \"$@\"", "sh", .. arguments]
            )
            : new ProcessStartInfo("dotnet", arguments);
        start.RedirectStandardOutput = true;
        process = Process.Start(start)!;
        process.OutputDataReceived += (_, line) =>
        {
            if (line.Data?.Contains("Application started") == true)
                listening.TrySetResult();
            if (line.Data?.StartsWith("fail:") == true)
                Interlocked.Increment(ref errorLines);
            if (errorLines is > 0 and < 4)
                Console.Error.WriteLine(line.Data);
        };
        process.BeginOutputReadLine();
        if (!listening.Task.Wait(TimeSpan.FromSeconds(60)))
            throw new TimeoutException("The host did not start.");
        return this;
    }

    /// <summary>
    /// Asks the host to end, and returns how long that takes. After half a minute the host is killed.
    /// </summary>
    public TimeSpan Stop()
    {
        long start = Stopwatch.GetTimestamp();
        Process.Start("kill", $"{process!.Id}").Dispose();
        process.WaitForExit(TimeSpan.FromSeconds(30));
        var time = Stopwatch.GetElapsedTime(start);
        Kill();
        return time;
    }

    public void Kill()
    {
        process?.Kill();
        process?.WaitForExit();
        process?.Dispose();
        process = null;
    }

    public void Dispose()
    {
        Kill();
        folder.Delete(recursive: true);
    }

    static int FreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }
}
