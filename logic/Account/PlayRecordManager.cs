namespace MorvellanLogic;

/// <summary>Remembers runs: where they are, and what happens in them.</summary>
public static class PlayRecordManager
{
    /// <summary>act and event on the map, such as "1-1"</summary>
    public static Func<string>? GetCurrentLocation;

    /// <summary>what is played on the map now</summary>
    public static EMapEvent mapEvent;

    /// <summary>Each event of a run that is counted over all players goes out here.</summary>
    public static event Action<string, (string Name, object Value)[]>? OnEvent;

    public static void Report(string name, params (string Name, object Value)[] parameters) =>
        OnEvent?.Invoke(name, [.. parameters, ("MapEvent", $"{mapEvent}")]);
}
