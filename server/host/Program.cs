/*
 * Sets up and runs the host: it reads the settings, builds the one AccountServer, and serves
 * GameHub over WebSockets beside a health check. What a client sends passes several limits on its
 * way in: connections and bytes a second at the socket, then requests a minute and at once for an
 * address, then messages a second before SignalR reads them. The middleware runs in the order in
 * which it is added, so moving a step changes what is counted or refused first. The process
 * returns 1 if the server cannot be built.
 */
using System.Net;
using System.Threading.RateLimiting;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Http.Connections;
using Microsoft.AspNetCore.SignalR;
using MorvellanServer;

var builder = WebApplication.CreateBuilder(
    new WebApplicationOptions { Args = args, ContentRootPath = AppContext.BaseDirectory }
);
var settings = builder.Configuration;
int playersPerAddress = settings.GetValue<int>("PlayersPerAddress");

// Bytes that PacedConnection holds back pile up here. Past about 64 KB the socket is no longer
// read, so the client has to wait.
builder.WebHost.UseSockets(sockets => sockets.MaxReadBufferSize = 64 << 10);

// Behind a proxy, all connections come from its address.
bool isBehindProxy = settings.GetValue<bool>("ForwardedHeaders_Enabled");

// All endpoints share it, though each is set up on its own.
var connections = new OpenConnections(2 * playersPerAddress);
builder.WebHost.ConfigureKestrel(kestrel =>
{
    // Nothing here takes a body, and the rest of one would be read before its connection is closed.
    kestrel.Limits.MaxRequestBodySize = 0;
    kestrel.ConfigureEndpointDefaults(endpoint =>
    {
        if (!isBehindProxy)
            endpoint.Use(connections.Serve);
        endpoint.Use(
            (connection, next) =>
            {
                connection.Transport = new PacedConnection(
                    connection.Transport,
                    settings.GetValue<double>("KilobytesPerSecond") * 1024
                );
                return next();
            }
        );
    });
});
builder.Services.AddSingleton(services =>
{
    var logger = services.GetRequiredService<ILogger<AccountServer>>();
    var options = new ServerOptions
    {
        File =
            settings["Database"]
            ?? Path.Combine(
                Environment.GetFolderPath(
                    Environment.SpecialFolder.LocalApplicationData,
                    Environment.SpecialFolderOption.DoNotVerify
                ),
                "morvellan-server",
                "accounts.db"
            ),
        Location = settings["Location"]!,
        Nation = settings["Nation"]!,
        HonoursSimulatedReceipts = settings.GetValue<bool>("HonoursSimulatedReceipts"),
        PlayersPerAddress = playersPerAddress,
        Failed = error => logger.LogError(error, "{Fault}", error.Message),
    };
    return settings["OperatorFile"] is { } file ? options with { OperatorFile = file } : options;
});
builder.Services.AddSingleton<AccountServer>();
builder.Services.AddHostedService<OperatorFileWatcher>();
builder.Services.AddHealthChecks();
builder
    .Services.AddSignalR(options =>
    {
        options.MaximumReceiveMessageSize = 2 << 20;
        options.KeepAliveInterval = TimeSpan.FromSeconds(5);
        // Just one request is kept ready for GameHub. While OpenRequests.Add waits, the stream
        // fills up and reading from the connection stalls.
        options.StreamBufferCapacity = 1;
    })
    .AddJsonProtocol(options =>
    {
        options.PayloadSerializerOptions.Converters.Add(new RequestConverter());
        options.PayloadSerializerOptions.Converters.Add(new ReplyConverter());
    });
// A request needs a permit from both limiters. They are asked in turn, and a permit of the minute
// is not handed back, so a request that fails at the second still counts for the minute.
builder.Services.AddRateLimiter(options =>
    options.GlobalLimiter = PartitionedRateLimiter.CreateChained(
        PartitionedRateLimiter.Create<HttpContext, string>(context =>
            RateLimitPartition.GetFixedWindowLimiter(
                AddressOf(context),
                _ =>
                    new()
                    {
                        PermitLimit = settings.GetValue<int>("ConnectionsPerMinute"),
                        Window = TimeSpan.FromMinutes(1),
                    }
            )
        ),
        // A request lasts as long as its connection.
        PartitionedRateLimiter.Create<HttpContext, string>(context =>
            RateLimitPartition.GetConcurrencyLimiter(
                AddressOf(context),
                _ => new() { PermitLimit = playersPerAddress }
            )
        )
    )
);

var app = builder.Build();
try
{
    // Asked for only to build it, and the options it takes, before anything listens. Otherwise a
    // fault would surface within Run, without this message and exit code.
    app.Services.GetRequiredService<AccountServer>();
}
catch (Exception error)
{
    Console.Error.WriteLine($"The server cannot start. {error.Message}");
    return 1;
}
// Stands before the rate limiter, so that its refusals carry the header too.
app.Use(
    (context, next) =>
    {
        // Refused requests could follow each other without end. A game's connection is upgraded.
        context.Response.Headers.Connection = "close";
        return next(context);
    }
);
// Counts before the origin is looked at, so a refused browser uses up permits of its address as
// well.
app.UseRateLimiter();
app.Use(
    (context, next) =>
    {
        // Only browsers name an origin, and no page has any business here.
        if (context.Request.Headers.Origin.Count > 0)
        {
            context.Response.StatusCode = StatusCodes.Status403Forbidden;
            return Task.CompletedTask;
        }
        return next(context);
    }
);
app.MapHealthChecks("/health");
app.MapConnections(
    HostLink.HubPath,
    new() { Transports = HttpTransportType.WebSockets },
    connections =>
        connections
            .Use(
                (connection, next) =>
                {
                    // PacedConnection counts raw bytes. Here the WebSocket frames are gone, so
                    // messages can be told apart by their separator.
                    connection.Transport = new PacedTransport(
                        connection.Transport,
                        AddressOf(connection.GetHttpContext()!),
                        settings.GetValue<double>("RequestsPerSecond")
                    );
                    return next();
                }
            )
            .UseHub<GameHub>()
);
app.Lifetime.ApplicationStopping.Register(() =>
{
    // Whatever still runs then is cut off. Its transaction is undone, and nobody has got an answer.
    var end = new Thread(() =>
    {
        Thread.Sleep(TimeSpan.FromSeconds(5));
        Environment.Exit(0);
    });
    // A background thread keeps no process alive, so a shutdown that takes less than five seconds
    // is not drawn out.
    end.IsBackground = true;
    end.Start();
});
app.Lifetime.ApplicationStarted.Register(() =>
{
    foreach (string url in app.Urls.Where(IsOpenToAll))
        app.Logger.LogWarning(
            "{Address} is not encrypted. Others on the way can read passwords and take over accounts. Use https, or listen on 127.0.0.1 behind a proxy that does.",
            url
        );
});
app.Run();
return 0;

static string AddressOf(HttpContext context) => FairShare.KeyOf(context.Connection.RemoteIpAddress);

static bool IsOpenToAll(string url) =>
    BindingAddress.Parse(url) is { Scheme: "http", Host: not "localhost" } address
    && !(IPAddress.TryParse(address.Host.Trim('[', ']'), out var ip) && IPAddress.IsLoopback(ip));
