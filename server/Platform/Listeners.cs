namespace MorvellanServer;

/// <summary>Who listens to which path.</summary>
sealed class Listeners
{
    public sealed record Listener(Session Session, long Id, Space Space, string Path)
    {
        public string Key => KeyOf(Space, Path);
    }

    readonly Dictionary<string, HashSet<Listener>> byKey = [];

    public void Add(Listener listener)
    {
        if (!byKey.TryGetValue(listener.Key, out var listeners))
            byKey[listener.Key] = listeners = [];
        listeners.Add(listener);
    }

    public void Remove(Listener listener)
    {
        if (byKey[listener.Key].Remove(listener) && byKey[listener.Key].Count == 0)
            byKey.Remove(listener.Key);
    }

    /// <summary>
    /// One delivery for each listener that the database's changes concern. Changes name single
    /// rows, so a listener stands at a changed path or above it.
    /// </summary>
    public IEnumerable<Action> Deliveries(Database database)
    {
        var keys = database
            .Changes.Select(change => KeyOf(change.Space, change.Path))
            .SelectMany(key => Paths.Ancestors(key).Append(key))
            .Distinct();
        foreach (string key in keys)
        {
            if (!byKey.TryGetValue(key, out var listeners))
                continue;
            byte[]? value = database.Read(listeners.First().Space, listeners.First().Path);
            foreach (var listener in listeners)
                yield return () => listener.Session.Deliver(new(listener.Id, value));
        }
    }

    static string KeyOf(Space space, string path) => $"{space}:{path}";
}
