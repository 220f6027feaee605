namespace MorvellanLogic;

/// <summary>One node of the tree as a record. "{user}" in the path stands for the user's node.</summary>
/// <param name="path">The node.</param>
/// <param name="useValueChanged">Whether the cache follows the node instead of reading it once.</param>
public sealed class DatabaseCache<T>(string path, bool useValueChanged) : IDisposable
{
    readonly Dictionary<string, IDisposable> callbacks = [];
    T? curr,
        prev;

    public bool initialized { get; private set; }

    public string GetReference() => path.Replace("{user}", FirebaseDatabase.GetUserPath());

    /// <summary>The cache stays uninitialised while the node is missing.</summary>
    public async Task Init()
    {
        if (
            initialized
            || await FirebaseDatabase.GetValue(GetReference()) is not { Exists: true } node
        )
            return;
        (prev, curr, initialized) = (default, node.As<T>(), true);
        if (useValueChanged)
            AddCallback("UpdateValue", changed => (prev, curr) = (curr, changed.As<T>()));
    }

    public T? GetValue(T? fallback) => initialized ? curr : fallback;

    public T? GetPrevValue(T? fallback) => initialized ? prev : fallback;

    public void AddCallback(string id, Action<Snapshot> changed)
    {
        RemoveCallback(id);
        callbacks[id] = FirebaseApp.GetAppInstance().Listen(GetReference(), changed);
    }

    public void RemoveCallback(string id)
    {
        if (callbacks.Remove(id, out var callback))
            callback.Dispose();
    }

    public void Dispose()
    {
        initialized = false;
        foreach (string id in callbacks.Keys.ToArray())
            RemoveCallback(id);
    }
}
