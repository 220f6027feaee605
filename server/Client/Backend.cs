namespace MorvellanServer;

/// <summary>How a write changes a document.</summary>
public enum WriteStyle
{
    /// <summary>Replaces the whole document.</summary>
    Create,

    /// <summary>Changes named fields, which may be dotted paths. The document must exist.</summary>
    Update,

    /// <summary>Changes named fields and creates the document if it is missing.</summary>
    Merge,
}

/// <summary>
/// A client of one server. It connects when first used and again after a connection was lost.
/// Requests are carried out in the order of the calls, and listeners hear of a change before its
/// caller gets the answer. A failure is a <see cref="ServerException"/>.
/// </summary>
public sealed partial class Backend
{
    public Task<Snapshot> Get(string path) => Read(Space.Tree, path);

    /// <summary>Null, an empty object and an empty array remove the node.</summary>
    public Task Set(string path, object? value) =>
        Request("set", new { path, value = Json.From(value) });

    /// <summary>A document, or a collection with its documents as children.</summary>
    public Task<Snapshot> GetDocument(string path) => Read(Space.Documents, path);

    public Task SetDocument(string path, object fields, WriteStyle style) =>
        Request(
            "setDocument",
            new
            {
                path,
                value = Json.From(fields),
                style,
            }
        );

    public Task PutFile(string path, byte[] value) => Request("putFile", new { path, value });

    public async Task<byte[]> GetFile(string path) =>
        Convert.FromBase64String(
            (await Read(Space.Files, path)).Text ?? throw new ServerException(ServerError.NotFound)
        );

    /// <summary>
    /// Calls a server function. A refusal is an answer whose "resultCode" is not 0.
    /// </summary>
    public async Task<JsonObject> Call(string name, object? data = null) =>
        (await Request("call", new { name, data = Json.From(data) }))!.AsObject();

    /// <summary>
    /// Delivers the node once, also if it is missing, and again after each change.
    /// </summary>
    public IDisposable Listen(string path, Action<Snapshot> changed) =>
        Listen(Space.Tree, path, (_, now) => changed(now));

    /// <summary>Delivers each child that exists, is added or changes, and each that goes.</summary>
    public IDisposable ListenToChildren(
        string path,
        Action<Snapshot>? added = null,
        Action<Snapshot>? changed = null,
        Action<Snapshot>? removed = null
    ) =>
        Listen(
            Space.Tree,
            path,
            (before, now) =>
            {
                foreach (var child in before.Children.Where(child => !now[child.Key].Exists))
                    removed?.Invoke(child);
                foreach (var child in now.Children)
                    if (before[child.Key].Value is not { } old)
                        added?.Invoke(child);
                    else if (!JsonNode.DeepEquals(old, child.Value))
                        changed?.Invoke(child);
            }
        );

    /// <summary>
    /// Like <see cref="Listen(string, Action{Snapshot})"/>, for a document or collection.
    /// </summary>
    public IDisposable ListenToDocument(string path, Action<Snapshot> changed) =>
        Listen(Space.Documents, path, (_, now) => changed(now));

    async Task<Snapshot> Read(Space space, string path) =>
        new(Paths.Last(path), await Request("get", new { space, path }));
}
