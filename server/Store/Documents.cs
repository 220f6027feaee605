namespace MorvellanServer;

/// <summary>JSON documents. Paths alternate between collections and documents.</summary>
readonly struct Documents(Database database)
{
    public Document this[string path] => new(database, path);

    public static bool IsCollection(string path) => path.Count('/') % 2 == 0;
}

/// <summary>A document's place.</summary>
readonly struct Document(Database database, string path)
{
    /// <summary>To be read only.</summary>
    public JsonObject? Fields => database.GetDocument(path);

    public JsonNode? this[string name] => Fields?[name];

    /// <summary>Null deletes the document.</summary>
    public void Set(object? fields) => database.SetDocument(path, Json.From(fields)?.AsObject());

    public void CreateIfMissing(object fields)
    {
        if (Fields == null)
            Set(fields);
    }

    public void Merge(string name, object? value) =>
        Change(fields => fields[name] = Json.From(value));

    /// <summary>Creates the document if it is missing.</summary>
    public void Change(Action<JsonObject> change)
    {
        var fields = Fields ?? [];
        change(fields);
        database.SetDocument(path, fields);
    }
}
