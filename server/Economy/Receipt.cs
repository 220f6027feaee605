namespace MorvellanServer;

/// <summary>
/// The proof of a simulated purchase. It is not signed, so anybody can make one: a server honours
/// it only if <see cref="ServerOptions.HonoursSimulatedReceipts"/> is set.
/// </summary>
public sealed record Receipt(string UserId, string ProductId, Guid Transaction)
{
    public const string Platform = "simulated";

    public string Text => $"{Platform}|{UserId}|{ProductId}|{Transaction:N}";

    /// <summary>Null for any other text.</summary>
    public static Receipt? Parse(string? text) =>
        text?.Split('|') is [Platform, var user, var product, var id]
        && Guid.TryParse(id, out var transaction)
            ? new(user, product, transaction)
            : null;
}
