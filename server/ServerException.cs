namespace MorvellanServer;

public enum ServerError
{
    /// <summary>
    /// The server cannot be reached. A request may or may not have been carried out.
    /// </summary>
    Unavailable,
    Internal,
    InvalidArgument,
    NotFound,
    Unauthenticated,
    AccountDeleted,

    /// <summary>Another game has logged in with the account, which this one therefore has lost.</summary>
    OpenedElsewhere,
    PermissionDenied,
    ResourceExhausted,
    Maintenance,
    OutdatedVersion,
    WrongPassword,
    WeakPassword,
    EmailInUse,
    DatabaseLocked,
    DatabaseDamaged,

    /// <summary>Only a copy of the database is there.</summary>
    DatabaseMissing,

    /// <summary>The disk is full, or the folder or the file cannot be written.</summary>
    DatabaseNotWritable,

    /// <summary>A later version of the server has written the database.</summary>
    DatabaseTooNew,
}

/// <summary>A request that failed and changed nothing.</summary>
public sealed class ServerException(
    ServerError code,
    string? detail = null,
    Exception? cause = null
) : Exception(detail == null ? $"{code}" : $"{code}: {detail}", cause)
{
    public ServerError Code => code;
    public string? Detail => detail;
}
