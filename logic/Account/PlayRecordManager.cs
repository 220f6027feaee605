namespace MorvellanLogic;

/// Remembers finished runs.
public static class PlayRecordManager
{
    /// act and event on the map, such as "1-1"
    public static Func<string>? GetCurrentLocation;
}
