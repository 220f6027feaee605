using System.Buffers;
using System.Text.Json;

namespace MorvellanServer;

/// <summary>
/// The JSON tree, stored as one row for each scalar. A node exists while it holds a scalar or a
/// child. An array is stored, and read back, as the children "0", "1", ...
/// </summary>
readonly struct Tree(Database database)
{
    public TreeNode this[string path] => new(this, path);

    public JsonNode? Get(string path)
    {
        if (database.Get(Space.Tree, path) is { } scalar)
            return JsonNode.Parse(scalar);
        JsonObject? root = null;
        foreach (var (leaf, value) in database.GetBelow(Space.Tree, path))
        {
            string[] keys = leaf[(path.Length + 1)..].Split('/');
            JsonNode parent = root ??= [];
            foreach (string key in keys[..^1])
                parent = parent[key] ??= new JsonObject();
            parent[keys[^1]] = JsonNode.Parse(value);
        }
        return root;
    }

    public bool Exists(string path) => database.Get(Space.Tree, path) != null || Keys(path).Any();

    public IEnumerable<string> Keys(string path)
    {
        const string next = "space = $1 AND path >= $2 AND path < $3 ORDER BY path LIMIT 1";
        var (from, to) = Paths.Below(path);
        while (database.Select(next, Space.Tree, from, to) is [var (leaf, _)])
        {
            string key = leaf[(path.Length + 1)..].Split('/')[0],
                child = $"{path}/{key}";
            yield return key;
            // No key holds a control character, so nothing lies between a scalar and this.
            from = leaf == child ? leaf + '\u0001' : Paths.Below(child).To;
        }
    }

    /// <summary>The nodes, however far below, that have such a child.</summary>
    public IEnumerable<TreeNode> ParentsOf(string path, string key, string text)
    {
        const string rows = "space = $1 AND path > $2 AND path < $3 AND value = $4";
        var (tree, (from, to)) = (this, Paths.Below(path));
        return database
            .Select(rows, Space.Tree, from, to, Json.From(text)!.ToJsonString())
            .Where(row => Paths.Last(row.Path) == key)
            .Select(row => tree[row.Path[..^(key.Length + 1)]]);
    }

    /// <summary>
    /// The node as JSON in UTF-8. Rows that belong to one parent follow each other, so each is written
    /// as it is read.
    /// </summary>
    public byte[]? Read(string path)
    {
        if (database.Get(Space.Tree, path) is { } scalar)
            return Json.ToUtf8(JsonNode.Parse(scalar));
        var leaves = database.GetBelow(Space.Tree, path);
        if (leaves.Count == 0)
            return null;
        var json = new ArrayBufferWriter<byte>();
        using var writer = new Utf8JsonWriter(json, new() { SkipValidation = true });
        writer.WriteStartObject();
        // The end of each open object's path, with its slash.
        Stack<int> open = new([path.Length + 1]);
        string last = path + '/';
        foreach (var (leaf, value) in leaves)
        {
            while (string.CompareOrdinal(leaf, 0, last, 0, open.Peek()) != 0)
            {
                writer.WriteEndObject();
                open.Pop();
            }
            for (int end; (end = leaf.IndexOf('/', open.Peek())) >= 0; open.Push(end + 1))
                writer.WriteStartObject(leaf.AsSpan(open.Peek()..end));
            writer.WritePropertyName(leaf.AsSpan(open.Peek()));
            writer.WriteRawValue(value);
            last = leaf;
        }
        foreach (int _ in open)
            writer.WriteEndObject();
        writer.Flush();
        return json.WrittenSpan.ToArray();
    }

    /// <summary>Writes only the scalars that differ.</summary>
    public void Set(string path, JsonNode? value)
    {
        var leaves = Leaves(path, value).ToDictionary();
        var held = database.Get(Space.Tree, path) is { } scalar
            ? [(path, scalar)]
            : database.GetBelow(Space.Tree, path);
        if (held.Count == 0 && leaves.Count > 0)
            foreach (string ancestor in Paths.Ancestors(path))
                if (database.Get(Space.Tree, ancestor) != null)
                    database.Put(Space.Tree, ancestor, null);
        foreach (var (leaf, old) in held)
            if (!leaves.TryGetValue(leaf, out string? now))
                database.Put(Space.Tree, leaf, null);
            else if (now == old)
                leaves.Remove(leaf);
        foreach (var (leaf, now) in leaves)
            database.Put(Space.Tree, leaf, now);
    }

    static IEnumerable<(string, string)> Leaves(string path, JsonNode? value) =>
        value is JsonValue
            ? [(path, value.ToJsonString())]
            : value.Members.SelectMany(child =>
                Paths.IsSegment(child.Key)
                    ? Leaves($"{path}/{child.Key}", child.Value)
                    : throw new ServerException(ServerError.InvalidArgument, "a malformed key")
            );
}

/// <summary>A place in the tree. Every read and write goes to the database.</summary>
readonly struct TreeNode(Tree tree, string path)
{
    public TreeNode this[string child] => new(tree, $"{path}/{child}");
    public TreeNode this[long child] => this[$"{child}"];

    public string Path => path;
    public JsonNode? Value => tree.Get(path);
    public bool Exists => tree.Exists(path);

    /// <summary>
    /// The keys of the children in the database's order, found without reading what lies below them.
    /// </summary>
    public IEnumerable<string> Keys => tree.Keys(path);

    /// <summary>Null without children.</summary>
    public string? FirstKey => Keys.FirstOrDefault();

    /// <summary>0 if the node is missing.</summary>
    public long Whole => Value.Whole ?? 0;
    public bool Flag => Value.Flag ?? false;
    public string? Text => Value.Text;

    public void Set(object? value) => tree.Set(path, Json.From(value));

    /// <inheritdoc cref="Tree.ParentsOf"/>
    public IEnumerable<TreeNode> ParentsOf(string key, string text) =>
        tree.ParentsOf(path, key, text);

    /// <summary>Returns the new value.</summary>
    public long Add(long amount)
    {
        long sum = checked(Whole + amount);
        Set(sum);
        return sum;
    }

    /// <summary>
    /// Stores the value if it is above the stored one, and returns whether it was.
    /// </summary>
    public bool Raise(long value)
    {
        if (Value.Whole >= value)
            return false;
        Set(value);
        return true;
    }

    /// <summary>Notes a key, and returns the one that was noted so many keys earlier.</summary>
    public string? Remember(string key, int kept) => Remember(key, kept, static _ => true);

    /// <summary>
    /// Notes a key, and returns the one that is no longer kept: the oldest that may go, or the oldest
    /// of all if none may.
    /// </summary>
    public string? Remember(string key, int kept, Predicate<string> mayGo)
    {
        var keys = this["keys"];
        long count = this["count"].Add(1);
        int gone = Enumerable
            .Range(0, kept)
            .FirstOrDefault(age => Place(age).Text is not { } old || mayGo(old));
        string? result = Place(gone).Text;
        for (int age = gone; age > 0; age--)
            Place(age).Set(Place(age - 1).Text);
        Place(0).Set(key);
        return result;

        // The places form a ring. The oldest key's is the next to be used.
        TreeNode Place(int age) => keys[(count + age) % kept];
    }

    /// <summary>Sets a flag, and returns true only the first time.</summary>
    public bool MarkOnce()
    {
        if (Flag)
            return false;
        Set(true);
        return true;
    }
}
