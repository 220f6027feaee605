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
    /// What each document or file costs of the quota beside its bytes. Many small ones take long to
    /// remove.
    /// </summary>
    const int CostOfRow = 4 << 10;

    /// <summary>
    /// For what the client can read back at once, as a node or a collection. It listens to most of
    /// that, and hears of each change by getting the whole.
    /// </summary>
    const int ReadableQuota = 1 << 19;

    /// <summary>
    /// Problem reports are large and can come every minute, and a full account can save nothing more.
    /// </summary>
    const int MaxReports = 10;

    public static void SetNode(Account account, string path, JsonNode? value)
    {
        var tree = account.Database.Tree;
        // Found before the comparison below, which must not reveal hidden data.
        var mayWrite = AccessRules.RuleOfNode(account, path);
        Require(mayWrite != null, path);
        var before = tree.Get(path);
        if (AreEqual(before, value) || AccessRules.IsWorse(path, before, value))
            return;
        Require(mayWrite!(account, before, value), path);
        tree.Set(path, value);
        Charge(
            account,
            Space.Tree,
            path,
            before?.ToJsonString().Length,
            tree.Get(path)?.ToJsonString().Length
        );
    }

    public static void SetDocument(
        Account account,
        string path,
        JsonObject fields,
        WriteStyle style
    )
    {
        Require(!Documents.IsCollection(path) && IsOwn(account, path), path);
        // Measured first, as the fields take many times their length in memory.
        RequireDocumentSize(fields.ToJsonString());
        if (path == $"Users-Quest/{account.Key}")
        {
            new QuestLog(account).ReportProgress(fields["daily"]);
            return;
        }
        var document = account.Database.Documents[path];
        var before = document.Fields;
        if (before == null && style == WriteStyle.Update)
            throw new ServerException(ServerError.NotFound, path);
        var after = (style == WriteStyle.Create ? null : before?.DeepClone().AsObject()) ?? [];
        foreach (var (name, value) in fields)
            if (!AccessRules.IsWorse($"{path}/{name}", before?[name], value))
                Assign(after, style == WriteStyle.Update ? name.Split('.', 4) : [name], value);
        var changed = after
            .Concat(before ?? [])
            .Select(field => field.Key)
            .Where(name => !AreEqual(before?[name], after[name]))
            .ToHashSet();
        if (changed.Count == 0)
            return;
        string text = after.ToJsonString();
        RequireDocumentSize(text);
        Require(AccessRules.MayWriteFields(account, path, changed, before, after), path);
        Charge(account, Space.Documents, path, before?.ToJsonString().Length, text.Length);
        document.Set(after);
        BestRuns.Enter(account, path, after);
    }

    public static void PutFile(Account account, string path, string base64)
    {
        Require(AccessRules.MayWriteFile(account, path), path);
        if (!Base64.IsValid(base64, out int length) || length > MaxFile)
            throw new ServerException(
                ServerError.InvalidArgument,
                "the file is malformed or too large"
            );
        int? before = account.Database.Get(Space.Files, path)?.Length;
        if (
            before == null
            && !path.StartsWith("PlayRecords/", StringComparison.Ordinal)
            && account.Private["reports"].Remember(path, MaxReports) is { } oldest
            && account.Database.Get(Space.Files, oldest) is { } report
        )
            Delete(account, Space.Files, oldest, report.Length);
        Charge(account, Space.Files, path, before, base64.Length);
        account.Database.Put(Space.Files, path, base64);
    }

    /// <summary>Deletes a document or a file, and frees its part of the quota.</summary>
    public static void Delete(Account account, Space space, string path, int length)
    {
        account.Database.Put(space, path, null);
        Charge(account, space, path, length, null);
    }

    static void RequireDocumentSize(string text)
    {
        if (text.Length > MaxDocument)
            throw new ServerException(ServerError.InvalidArgument, "the document is too large");
    }

    /// <summary>JsonNode.DeepEquals throws for numbers such as 1e99999999999.</summary>
    static bool AreEqual(JsonNode? one, JsonNode? other) =>
        one?.ToJsonString() == other?.ToJsonString();

    static bool IsOwn(Account account, string path) => path.Split('/').Contains(account.Key);

    static void Assign(JsonObject parent, string[] names, JsonNode? value)
    {
        foreach (string name in names[..^1])
            parent = (JsonObject)(parent[name] as JsonObject ?? (parent[name] = new JsonObject()));
        parent[names[^1]] = value?.DeepClone();
    }

    /// <summary>Takes the lengths of the old and the new value; null is no value.</summary>
    static void Charge(Account account, Space space, string path, int? before, int? after)
    {
        int growth = (path.Length + after ?? 0) - (path.Length + before ?? 0);
        if (growth == 0)
            return;
        int rows = space == Space.Tree ? 0 : (after == null ? 0 : 1) - (before == null ? 0 : 1);
        bool isOverQuota = account.Private["bytesWritten"].Add(growth + rows * CostOfRow) > Quota;
        if (space != Space.Files && AccessRules.MayRead(space, path, account.Id))
            isOverQuota |= account.Private["bytesReadable"].Add(growth) > ReadableQuota;
        if (growth < 0)
            return;
        isOverQuota |= space == Space.Tree && account.Size > Limits.Values;
        if (isOverQuota)
            throw new ServerException(ServerError.ResourceExhausted, "the account is full");
        account.Server.Storage.Spend(account.Address, growth / (double)(1 << 20));
    }

    static void Require(bool isAllowed, string path)
    {
        if (!isAllowed)
            throw new ServerException(ServerError.PermissionDenied, path);
    }
}
