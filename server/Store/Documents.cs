namespace MorvellanServer;

/// <summary>JSON documents. Paths alternate between collections and documents.</summary>
readonly struct Documents(Database database)
{
    public Document this[string path] => new(database, path);

    public static bool IsCollection(string path) => path.Count('/') % 2 == 0;
}

/// <summary>A document's place. Every read and write goes to the database.</summary>
readonly struct Document(Database database, string path)
{
    public JsonObject? Fields =>
        database.Get(Space.Documents, path) is { } text ? JsonNode.Parse(text)!.AsObject() : null;

    public JsonNode? this[string name] => Fields?[name];

    /// <summary>Null deletes the document.</summary>
    public void Set(object? fields) =>
        database.Put(Space.Documents, path, Json.From(fields)?.ToJsonString());

    public void CreateIfMissing(object fields)
    {
        if (Fields == null)
            Set(fields);
    }

    public void Merge(string name, object? value)
    {
        var fields = Fields ?? [];
        fields[name] = Json.From(value);
        Set(fields);
    }
}
