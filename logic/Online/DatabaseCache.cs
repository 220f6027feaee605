namespace MorvellanLogic;

/// <summary>One node of the tree as a record. "{user}" in the path stands for the user's node.</summary>
/// <param name="path">The node.</param>
/// <param name="useValueChanged">Whether the cache follows the node instead of reading it once.</param>
public class DatabaseCache<T>(string path, bool useValueChanged) : IDisposable
{
    const string Following = "UpdateValue";

    readonly Dictionary<string, IDisposable> valueCallbacks = [],
        childCallbacks = [];
    T? curr,
        prev;

    public bool initialized { get; private set; }

    public string GetReference() => path.Replace("{user}", FirebaseDatabase.GetUserPath());

    /// <summary>The cache stays uninitialised while nobody is signed in or the node is missing.</summary>
    public async Task Init()
    {
        if (
            initialized
            || path == ""
            || FirebaseAuth.UserId == null
            || await FirebaseDatabase.GetValue(GetReference()) is not { Exists: true } node
        )
            return;
        (prev, curr) = (default, default);
        if (useValueChanged)
        {
            AddCallback(Following, OnValueChanged);
            try
            {
                // Its answer comes after the first delivery to the callback.
                await FirebaseDatabase.GetValue(GetReference());
            }
            catch
            {
                RemoveCallback(Following);
                throw;
            }
            if (!valueCallbacks.ContainsKey(Following))
                return;
        }
        else
            curr = Deserialize(node);
        initialized = true;
    }

    public T? GetValue(T? fallback) => initialized ? curr : fallback;

    public T? GetPrevValue(T? fallback) => initialized ? prev : fallback;

    /// <summary>Throws if the id is in use.</summary>
    public void AddCallback(string id, Action<Snapshot> changed) =>
        Add(valueCallbacks, id, node => Backend.Listen(node, changed));

    /// <summary>
    /// Reports the key and the value of each child that is added or changes. Throws if the id is in
    /// use.
    /// </summary>
    public void AddCallback(string id, Action<string, Snapshot> childChanged)
    {
        Add(childCallbacks, id, node => Backend.ListenToChildren(node, Report, Report));

        void Report(Snapshot child) => childChanged(child.Key, child);
    }

    public void RemoveCallback(string id)
    {
        foreach (
            var callbacks in (Dictionary<string, IDisposable>[])[childCallbacks, valueCallbacks]
        )
            if (callbacks.Remove(id, out var callback))
                callback.Dispose();
    }

    public void Dispose()
    {
        initialized = false;
        foreach (string id in childCallbacks.Keys.Concat(valueCallbacks.Keys).ToArray())
            RemoveCallback(id);
        GC.SuppressFinalize(this);
    }

    protected virtual T? Deserialize(Snapshot node) => node.As<T>();

    static Backend Backend => FirebaseApp.GetAppInstance();

    void OnValueChanged(Snapshot node)
    {
        prev = curr;
        curr = Deserialize(node);
    }

    void Add(Dictionary<string, IDisposable> callbacks, string id, Func<string, IDisposable> listen)
    {
        if (path == "")
            return;
        if (callbacks.ContainsKey(id))
            throw new ArgumentException($"The callback {id} is there already.");
        callbacks.Add(id, listen(GetReference()));
    }
}
