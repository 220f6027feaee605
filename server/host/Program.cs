using System.Threading.RateLimiting;
using MorvellanServer;

var builder = WebApplication.CreateBuilder(
    new WebApplicationOptions { Args = args, ContentRootPath = AppContext.BaseDirectory }
);
var settings = builder.Configuration;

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
        Failed = error => logger.LogError(error, "{Fault}", error.Message),
    };
    return settings["OperatorFile"] is { } file ? options with { OperatorFile = file } : options;
});
builder.Services.AddSingleton<AccountServer>();
builder.Services.AddHostedService<OperatorFileWatcher>();
builder.Services.AddHealthChecks();
builder.Services.AddSignalR(options =>
{
    options.MaximumReceiveMessageSize = 2 << 20;
    options.KeepAliveInterval = TimeSpan.FromSeconds(5);
});
builder.Services.AddRateLimiter(options =>
    options.GlobalLimiter = PartitionedRateLimiter.Create<HttpContext, string>(context =>
        RateLimitPartition.GetFixedWindowLimiter(
            $"{context.Connection.RemoteIpAddress}",
            _ =>
                new()
                {
                    PermitLimit = settings.GetValue<int>("ConnectionsPerMinute"),
                    Window = TimeSpan.FromMinutes(1),
                }
        )
    )
);

var app = builder.Build();
try
{
    app.Services.GetRequiredService<AccountServer>();
}
catch (Exception error)
{
    Console.Error.WriteLine($"The server cannot start. {error.Message}");
    return 1;
}
app.UseRateLimiter();
app.MapHealthChecks("/health");
app.MapHub<GameHub>(HostLink.HubPath);
app.Run();
return 0;
