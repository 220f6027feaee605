using System.Text.Json.Nodes;

namespace Morvellan.Tests;

/// <summary>Keeps the analytics events of a test, which are dropped otherwise.</summary>
sealed class KeptEvents : IDisposable
{
    public KeptEvents() => Analytics.enable = true;

    public JsonObject Single(string name) =>
        File.ReadLines(Analytics.File)
            .Select(line => JsonNode.Parse(line)!)
            .Single(it => (string?)it["name"] == name)["parameters"]!.AsObject();

    public void Dispose() => Analytics.enable = false;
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
        Directory.CreateDirectory(Analytics.File);
        Analytics.LogEvent("AppOpen");
        Assert.Single(log.At(LogLevel.Warning));
    }
}
