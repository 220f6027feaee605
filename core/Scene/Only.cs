namespace MorvellanCore;

/// <summary>
/// Holds the single live instance of a behaviour. When a second one is created, one of the two is
/// destroyed.
/// </summary>
public static class Only<T>
    where T : Behaviour
{
    public static T? Instance
    {
        get => field.Exists() ? field : null;
        private set;
    }

    public static void KeepNewest(T created)
    {
        if (Instance != created)
            Instance?.Owner.Destroy();
        Instance = created;
    }

    /// <summary>
    /// Keeps the existing instance. Returns false if the new one is destroyed as a duplicate.
    /// </summary>
    public static bool KeepFirst(T created)
    {
        Instance ??= created;
        if (Instance != created)
            created.Owner.Destroy();
        return Instance == created;
    }
}
