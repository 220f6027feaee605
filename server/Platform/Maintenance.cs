namespace MorvellanServer;

/// <summary>Reads the global node with which the operator closes the server.</summary>
public static class Maintenance
{
    /// <summary>
    /// Whether the operator has closed the server for this user and not opened it again, also when
    /// that was due.
    /// </summary>
    public static bool IsOnFor(string? userId, JsonNode? node) =>
        node?["IsUnderMaintenance"].Flag == true
        && (userId == null || node["Exception"].Text?.Contains(userId) != true);

    /// <summary>
    /// Returns when a maintenance ends, as the operator wrote it, or null if none holds for this
    /// user now. One whose end can't be read only keeps players from entering.
    /// </summary>
    public static string? EndFor(string? userId, JsonNode? node, DateTime now) =>
        IsOnFor(userId, node) && Kst.Parse(node!["Until"].Text) > now ? node["Until"].Text : null;
}
