using System.Net;
using Microsoft.AspNetCore.Connections;

namespace MorvellanServer;

/// <summary>
/// Turns a network address away that holds too many connections, before anything is read from the new
/// one. Also an idle one takes memory, and one of the files that the process may open.
/// </summary>
sealed class OpenConnections(int mostPerAddress)
{
    /// <summary>What the process opens beside connections, such as its libraries and the database.</summary>
    const int OtherFiles = 500;

    readonly FairShare connections = new(MaxFiles() - OtherFiles, mostPerAddress);

    public async Task Serve(ConnectionContext connection, Func<Task> next)
    {
        string address = FairShare.KeyOf((connection.RemoteEndPoint as IPEndPoint)?.Address);
        if (!connections.TryTake(address, 1))
        {
            connection.Abort();
            return;
        }
        try
        {
            await next();
        }
        finally
        {
            connections.GiveBack(address, 1);
        }
    }

    /// <summary>Only Linux tells, where a process that opens too many files ends.</summary>
    static long MaxFiles()
    {
        const string file = "/proc/self/limits",
            name = "Max open files";
        string[] lines = File.Exists(file) ? File.ReadAllLines(file) : [];
        string? limit = lines.FirstOrDefault(line => line.StartsWith(name))?[name.Length..];
        return long.TryParse(limit?.Trim().Split(' ')[0], out long most) ? most : int.MaxValue;
    }
}
