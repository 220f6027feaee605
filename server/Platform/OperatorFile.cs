using System.Text.Json;

namespace MorvellanServer;

/// <summary>
/// What the operator writes by hand: global nodes (maintenance, version gate, remote settings),
/// notices for everybody, and presents and coupons that each account gets once. A faulty notice,
/// present or coupon is reported and left out.
/// </summary>
sealed class OperatorFile(JsonNode content, Action<Exception> failed)
{
    readonly Dictionary<string, JsonObject> notices = Read(
        content,
        "notices",
        notice => notice,
        failed
    );

    public Dictionary<string, JsonObject> Presents { get; } =
        Read(content, "presents", PresentBox.Check, failed);

    /// <summary>Each code, with the amounts of the goods that it gives.</summary>
    public Dictionary<string, List<Goods>> Coupons { get; } =
        Read(content, "coupons", ReadCoupon, failed);

    public Version MinimumVersion =>
        Version.Parse(content["nodes"]?["LatestVersion"]?["AndroidMinimumVersion"].Text ?? "0.0");

    /// <summary>Throws if the file cannot be read.</summary>
    public static OperatorFile Read(string path, Action<Exception> failed) =>
        new(JsonNode.Parse(File.ReadAllText(path)) ?? new JsonObject(), failed);

    public bool IsClosedFor(string userId, DateTime now) =>
        Maintenance.EndFor(userId, content["nodes"]?["GlobalVariables/ServerMaintenance"], now)
        != null;

    public void Publish(Database database)
    {
        _ = MinimumVersion;
        var (nodes, published) = (content["nodes"], database.Tree["operator/nodes"]);
        // A node that the operator has deleted from the file must not stay in force.
        foreach (var (_, node) in published.Value.Members)
            if (nodes?[node.Text!] == null)
                database.Tree.Set(node.Text!, null);
        foreach (var (node, value) in nodes.Members)
            database.Tree.Set(node, value);
        published.Set(nodes.Members.Select(node => node.Key));
        database.DeleteBelow(Space.Documents, "Notices");
        foreach (var (id, notice) in notices)
            database.Documents[$"Notices/{id}"].Set(notice);
    }

    static Dictionary<string, T> Read<T>(
        JsonNode content,
        string list,
        Func<JsonObject, T> read,
        Action<Exception> failed
    )
    {
        Dictionary<string, T> entries = [];
        foreach (var (name, entry) in content[list].Members)
            try
            {
                if (!Paths.IsSegment(name))
                    throw new InvalidDataException("Its name has characters that are not allowed.");
                entries[name] = read(
                    entry as JsonObject ?? throw new InvalidDataException("It must stand in { }.")
                );
            }
            catch (Exception error) when (error is InvalidDataException or JsonException)
            {
                failed(
                    new InvalidDataException(
                        $"\"{name}\" is left out of the operator's {list}. {error.Message}"
                    )
                );
            }
        return entries;
    }

    static List<Goods> ReadCoupon(JsonObject coupon)
    {
        List<Goods> goods =
        [
            .. coupon.Select(entry => new Goods(entry.Key, entry.Value.Whole ?? -1)),
        ];
        goods.ForEach(Goods.RequireKnown);
        return goods;
    }
}
