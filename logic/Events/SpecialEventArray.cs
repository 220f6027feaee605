using System.Text.Json;
using System.Text.Json.Nodes;

namespace MorvellanLogic;

/// <summary>The content of the event file.</summary>
public sealed class SpecialEventArray
{
    static readonly JsonSerializerOptions options = new(MorvellanJson.Options)
    {
        RespectNullableAnnotations = true,
    };

    public SpecialEventGroup[] Groups = [];

    public IEnumerable<SpecialEvent> AllEvents() => Groups.SelectMany(group => group.Events);

    public SpecialEvent? GetEvent(string? eventName) =>
        AllEvents().FirstOrDefault(found => found.EventName == eventName);

    /// <summary>Logs every fault. A file that cannot be read gives no events.</summary>
    public static SpecialEventArray Load(string path)
    {
        try
        {
            var array = Parse(File.ReadAllText(path));
            SpecialEventManager.CheckValidation(array);
            return array;
        }
        catch (Exception error)
        {
            Assets.ReportBroken(path, error.Message);
            return new();
        }
    }

    /// <summary>An event that cannot be read is logged and left out.</summary>
    public static SpecialEventArray Parse(string json)
    {
        var groups = JsonNode.Parse(json)?["Groups"]?.AsArray() ?? [];
        return new() { Groups = [.. groups.OfType<JsonObject>().Select(ReadGroup)] };
    }

    static SpecialEventGroup ReadGroup(JsonObject json)
    {
        var events = json["Events"]?.AsArray() ?? [];
        json.Remove("Events");
        var group = json.Deserialize<SpecialEventGroup>(options)!;
        group.Events = [.. events.OfType<JsonObject>().Select(ReadEvent).OfType<SpecialEvent>()];
        return group;
    }

    static SpecialEvent? ReadEvent(JsonObject json)
    {
        try
        {
            return HasNullElement(json)
                ? throw new JsonException("A list contains null.")
                : json.Deserialize<SpecialEvent>(options);
        }
        catch (JsonException error)
        {
            MorvellanCoreUtil.LogError(
                $"Invalid Event {json["EventName"]} at {error.Path} : {error.Message}"
            );
            return null;
        }
    }

    static bool HasNullElement(JsonNode? json) =>
        json switch
        {
            JsonArray list => list.Any(element => element == null || HasNullElement(element)),
            JsonObject members => members.Any(member => HasNullElement(member.Value)),
            _ => false,
        };
}
