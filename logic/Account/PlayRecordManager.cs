namespace MorvellanLogic;

/// Remembers runs: where they are, and what happens in them.
public static class PlayRecordManager
{
    /// act and event on the map, such as "1-1"
    public static Func<string>? GetCurrentLocation;

    /// what is played on the map now
    public static EMapEvent mapEvent;

    /// Each event of a run that is counted over all players goes out here.
    public static event Action<string, (string Name, object Value)[]>? OnEvent;

    public static void Report(string name, params (string Name, object Value)[] parameters) =>
        OnEvent?.Invoke(name, [.. parameters, ("MapEvent", $"{mapEvent}")]);
}
