using System.Runtime.CompilerServices;
using System.Text.Json.Nodes;

namespace Morvellan.Tests;

/// <summary>Redirects the analytics events of a test to a temporary file.</summary>
sealed class KeptEvents : IDisposable
{
    readonly string before = Analytics.File;
    readonly string folder = Directory.CreateTempSubdirectory("morvellan").FullName;

    [ModuleInitializer]
    internal static void LeaveThePlayersFileAlone() =>
        Analytics.File = Path.Combine(AppContext.BaseDirectory, "events.jsonl");

    public KeptEvents() => Analytics.File = Path.Combine(folder, "new", "events.jsonl");

    public JsonObject Single(string name) =>
        File.ReadLines(Analytics.File)
            .Select(line => JsonNode.Parse(line)!)
            .Single(it => (string?)it["name"] == name)["parameters"]!.AsObject();

    public void Dispose()
    {
        Analytics.File = before;
        Directory.Delete(folder, recursive: true);
    }
}

public class MeasurementTests
{
    [Fact]
    public void Events_are_recorded_with_their_parameters()
    {
        using var log = new LogLines();
        using var events = new KeptEvents();

        MeasurementManager.TrackEventAll(ETrackingEvent.Playtime30);
        Assert.Empty(log.At(LogLevel.Info));
        MeasurementManager.TrackEventFirebase("c_EndGame");
        MeasurementManager.TrackRevenueEventAll(new(1.99m, "USD"));

        Assert.Equal(
            ["TrackEvent by name: c_EndGame", "TrackEvent Revenue"],
            log.At(LogLevel.Info)
        );
        Assert.Empty(events.Single("Playtime30"));
        Assert.Empty(events.Single("c_EndGame"));
        Assert.Equal(
            """{"amount":1.99,"currency":"USD"}""",
            events.Single("RevenueIAP").ToJsonString()
        );
    }

    [Fact]
    public void An_event_that_cannot_be_written_is_only_a_warning()
    {
        using var log = new LogLines();
        using var events = new KeptEvents();
        Analytics.File = "/dev/null/events.jsonl";
        Analytics.LogEvent("AppOpen");
        Assert.Single(log.At(LogLevel.Warning));
    }
}
