namespace MorvellanServer;

/// <summary>
/// What the operator writes by hand: global nodes (maintenance, version gate, remote settings),
/// notices for everybody, and presents and coupons that each account gets once.
/// </summary>
sealed class OperatorFile(JsonNode content)
{
    /// <summary>Throws if the file cannot be read.</summary>
    public static OperatorFile Read(string path) =>
        new(JsonNode.Parse(File.ReadAllText(path)) ?? new JsonObject());

    public IEnumerable<(string Key, JsonNode? Value)> Presents => content["presents"].Members;

    /// <summary>Each code, with the amounts of the goods that it gives.</summary>
    public IEnumerable<(string Code, List<Goods> Goods)> Coupons =>
        from coupon in content["coupons"].Members
        select (
            coupon.Key,
            coupon
                .Value.Members.Select(goods => new Goods(goods.Key, goods.Value.Whole ?? -1))
                .ToList()
        );

    public Version MinimumVersion =>
        Version.Parse(content["nodes"]?["LatestVersion"]?["AndroidMinimumVersion"].Text ?? "0.0");

    public bool IsClosedFor(string userId, DateTime now) =>
        Maintenance.EndFor(userId, content["nodes"]?["GlobalVariables/ServerMaintenance"], now)
        != null;

    public void Publish(Database database)
    {
        _ = MinimumVersion;
        foreach (var (_, present) in Presents)
            PresentBox.GoodsOf(present).ForEach(Goods.RequireKnown);
        foreach (var (code, goods) in Coupons)
        {
            if (!Paths.IsSegment(code))
                throw new InvalidDataException(
                    "A coupon code has characters that are not allowed."
                );
            goods.ForEach(Goods.RequireKnown);
        }
        foreach (var (node, value) in content["nodes"].Members)
            database.Tree.Set(node, value);
        foreach (var (id, _) in database.Documents.Get("Notices").Members)
            database.Documents[$"Notices/{id}"].Set(null);
        foreach (var (id, notice) in content["notices"].Members)
            database.Documents[$"Notices/{id}"].Set(notice!.AsObject());
    }
}
