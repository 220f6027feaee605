namespace MorvellanLogic;

/// <summary>Tracks where the run is and reports its events for analytics.</summary>
public static class PlayRecordManager
{
    /// <summary>The event of the tile that is being played.</summary>
    public static EMapEvent mapEvent
    {
        get => RunState.Current.MapEvent;
        set => RunState.Current.MapEvent = value;
    }

    /// <summary>Raised with the name and parameters of each analytics event of a run.</summary>
    public static event Action<string, (string Name, object Value)[]>? OnEvent;

    public static void Report(string name, params (string Name, object Value)[] parameters) =>
        OnEvent?.Invoke(name, [.. parameters, ("MapEvent", $"{mapEvent}")]);
}
