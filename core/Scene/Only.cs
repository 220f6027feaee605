namespace MorvellanCore;

/// <summary>
/// The one living object of its kind. When a second one is created, one of the two is destroyed.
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

    /// <summary>false when there is one already and the new one goes</summary>
    public static bool KeepFirst(T created)
    {
        Instance ??= created;
        if (Instance != created)
            created.Owner.Destroy();
        return Instance == created;
    }
}
