namespace MorvellanServer;

static class Removal
{
    /// <summary>
    /// Erases all that is stored of the account except its sign-in, which the client deletes last.
    /// Can be repeated.
    /// </summary>
    [Function]
    public static void RemoveUser(Account account)
    {
        if (!account.Exists)
            return;
        var database = account.Database;
        Leaderboards.Remove(account);
        database.Tree["codes"][account.Node["Code"].Whole].Set(null);
        foreach (
            var node in (TreeNode[])
                [account.Node, account.Private, database.Tree["saves"][account.Key]]
        )
            node.Set(null);
        // Ids are hexadecimal and of one length, so the patterns match no other account.
        database.DeleteMatching(Space.Documents, $"*/{account.Key}*");
        database.DeleteMatching(Space.Files, $"*{account.Id}*");
    }
}
