namespace MorvellanServer;

/// <summary>Reads the global node with which the operator closes the server.</summary>
public static class Maintenance
{
    /// <summary>
    /// Returns when a maintenance ends, as the operator wrote it, or null if none holds for this
    /// user now.
    /// </summary>
    public static string? EndFor(string? userId, JsonNode? node, DateTime now) =>
        node?["IsUnderMaintenance"].Flag == true
        && !(Kst.Parse(node["Until"].Text) <= now)
        && (userId == null || node["Exception"].Text?.Contains(userId) != true)
            ? node["Until"].Text ?? ""
            : null;
}
