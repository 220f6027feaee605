using System.Buffers.Text;

namespace MorvellanServer;

/// <summary>
/// Carries out the writes that <see cref="AccessRules"/> allow, within the user's quota.
/// </summary>
static class ClientWrites
{
    const int MaxFile = 1 << 20,
        MaxDocument = 64 << 10,
        Quota = 64 << 20;

    /// <summary>
    /// Problem reports are large and can come every minute, and a full account can save nothing more.
    /// </summary>
    const int MaxReports = 10;

    public static void SetNode(Account account, string path, JsonNode? value)
    {
        var tree = account.Database.Tree;
        // Checked before the comparison below, which must not reveal hidden data.
        Require(AccessRules.MayRead(Space.Tree, path, account.Id) && IsOwn(account, path), path);
        var before = tree.Get(path);
        if (JsonNode.DeepEquals(before, value))
            return;
        Require(AccessRules.MayWriteNode(account, path, before, value), path);
        tree.Set(path, value);
        Charge(account, path, before?.ToJsonString(), tree.Get(path)?.ToJsonString());
    }

    public static void SetDocument(
        Account account,
        string path,
        JsonObject fields,
        WriteStyle style
    )
    {
        Require(!Documents.IsCollection(path) && IsOwn(account, path), path);
        if (path == $"Users-Quest/{account.Key}")
        {
            new QuestLog(account).ReportProgress(fields["daily"]);
            return;
        }
        var document = account.Database.Documents[path];
        var before = document.Fields;
        if (before == null && style == WriteStyle.Update)
            throw new ServerException(ServerError.NotFound, path);
        var after = style == WriteStyle.Create ? [] : document.Fields ?? [];
        foreach (var (name, value) in fields)
            Assign(after, style == WriteStyle.Update ? name.Split('.', 4) : [name], value);
        var changed = after
            .Concat(before ?? [])
            .Select(field => field.Key)
            .Where(name => !JsonNode.DeepEquals(before?[name], after[name]))
            .ToHashSet();
        if (changed.Count == 0)
            return;
        string text = after.ToJsonString();
        if (text.Length > MaxDocument)
            throw new ServerException(ServerError.InvalidArgument, "the document is too large");
        foreach (string name in changed)
            Require(
                AccessRules.MayWriteField(account, path, name, before?[name], after[name]),
                path
            );
        Charge(account, path, before?.ToJsonString(), text);
        document.Set(after);
    }

    public static void PutFile(Account account, string path, string base64)
    {
        Require(AccessRules.MayWriteFile(account, path), path);
        if (!Base64.IsValid(base64, out int length) || length > MaxFile)
            throw new ServerException(
                ServerError.InvalidArgument,
                "the file is malformed or too large"
            );
        string? before = account.Database.Get(Space.Files, path);
        if (
            before == null
            && !path.StartsWith("PlayRecords/", StringComparison.Ordinal)
            && account.Private["reports"].Remember(path, MaxReports) is { } oldest
            && account.Database.Get(Space.Files, oldest) is { } report
        )
            Delete(account, Space.Files, oldest, report);
        Charge(account, path, before, base64);
        account.Database.Put(Space.Files, path, base64);
    }

    /// <summary>Deletes a document or a file, and frees its part of the quota.</summary>
    public static void Delete(Account account, Space space, string path, string value)
    {
        account.Database.Put(space, path, null);
        Charge(account, path, value, null);
    }

    static bool IsOwn(Account account, string path) => path.Split('/').Contains(account.Key);

    static void Assign(JsonObject parent, string[] names, JsonNode? value)
    {
        foreach (string name in names[..^1])
            parent = (JsonObject)(parent[name] as JsonObject ?? (parent[name] = new JsonObject()));
        parent[names[^1]] = value?.DeepClone();
    }

    static void Charge(Account account, string path, string? before, string? after)
    {
        int growth = Size(after) - Size(before);
        if (growth != 0 && account.Private["bytesWritten"].Add(growth) > Quota && growth > 0)
            throw new ServerException(ServerError.ResourceExhausted, "the account is full");

        int Size(string? text) => text == null ? 0 : path.Length + text.Length;
    }

    static void Require(bool isAllowed, string path)
    {
        if (!isAllowed)
            throw new ServerException(ServerError.PermissionDenied, path);
    }
}
