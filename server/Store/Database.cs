using System.Buffers.Binary;
using Microsoft.Data.Sqlite;

namespace MorvellanServer;

/// <summary>
/// One SQLite file: rows of a space, a path and a JSON text. Used by one thread at a time.
/// </summary>
sealed class Database : IDisposable
{
    const int SchemaVersion = 1;

    /// <summary>
    /// The SQL condition that a row's value can be read. Files, the space 2, are no JSON.
    /// </summary>
    public const string IsSound = "(space = 2 OR json_valid(value))";

    /// <summary>A database is a file and its write-ahead log.</summary>
    public static readonly string[] FileEndings = ["", "-wal"];

    readonly SqliteConnection connection;
    readonly Dictionary<string, SqliteCommand> statements = [];

    /// <summary>
    /// What this transaction has read since its last change. Many who ask for the same share it.
    /// </summary>
    readonly Dictionary<(Space, string), byte[]?> unchanged = [];

    /// <summary>
    /// The documents that this transaction has read or changed. However often it does so, each is
    /// parsed and written once.
    /// </summary>
    readonly Dictionary<string, JsonObject?> documents = [];

    /// <summary>Those of the documents that must still be written.</summary>
    readonly HashSet<string> unwritten = [];

    /// <summary>
    /// The tree's scalars that this transaction has read or written. One call can pay a thousand times.
    /// </summary>
    readonly Dictionary<string, string?> scalars = [];

    readonly List<(Space Space, string Path)> changes = [];

    /// <param name="file">Null keeps the database in memory.</param>
    public Database(string? file)
    {
        connection = Connect(file ?? ":memory:");
        try
        {
            if (file != null)
            {
                Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
                CheckLog(file + "-wal");
                HideFromOthers(file);
            }
            connection.Open();
            Prepare();
        }
        catch (Exception error)
        {
            Dispose();
            throw Translate(error);
        }
    }

    public Tree Tree => new(this);
    public Documents Documents => new(this);

    /// <summary>The paths written since the list was last cleared.</summary>
    public List<(Space Space, string Path)> Changes
    {
        get
        {
            WriteDocuments();
            return changes;
        }
    }

    public static ServerException Translate(Exception error) =>
        error as ServerException
        ?? new(
            (error as SqliteException)?.SqliteErrorCode switch
            {
                SQLitePCL.raw.SQLITE_BUSY or SQLitePCL.raw.SQLITE_LOCKED =>
                    ServerError.DatabaseLocked,
                SQLitePCL.raw.SQLITE_CORRUPT or SQLitePCL.raw.SQLITE_NOTADB =>
                    ServerError.DatabaseDamaged,
                SQLitePCL.raw.SQLITE_FULL
                or SQLitePCL.raw.SQLITE_READONLY
                or SQLitePCL.raw.SQLITE_CANTOPEN
                or SQLitePCL.raw.SQLITE_IOERR => ServerError.DatabaseNotWritable,
                _ when error is IOException or UnauthorizedAccessException =>
                    ServerError.DatabaseNotWritable,
                _ => ServerError.Internal,
            },
            error is SqliteException or IOException or UnauthorizedAccessException
                ? error.Message
                : null,
            error
        );

    /// <summary>
    /// A tree node, a document, a collection's documents by their ids, or a file as Base64 text: all as
    /// JSON in UTF-8. SQLite puts together what can be large, so that only the result is copied.
    /// </summary>
    public byte[]? Read(Space space, string path)
    {
        if (!unchanged.TryGetValue((space, path), out byte[]? json))
            unchanged[(space, path)] = json = ReadAnew(space, path);
        return json;
    }

    public string? Get(Space space, string path)
    {
        if (space == Space.Tree && scalars.TryGetValue(path, out string? value))
            return value;
        value = (string?)Run("SELECT value FROM rows WHERE space = $1 AND path = $2", space, path);
        if (space == Space.Tree)
            scalars[path] = value;
        return value;
    }

    /// <summary>To be changed only by passing it to <see cref="SetDocument"/> afterwards.</summary>
    public JsonObject? GetDocument(string path)
    {
        if (!documents.TryGetValue(path, out var fields))
            documents[path] = fields = JsonNode
                .Parse(Get(Space.Documents, path) ?? "null")
                ?.AsObject();
        return fields;
    }

    /// <summary>Null deletes the document.</summary>
    public void SetDocument(string path, JsonObject? fields)
    {
        unchanged.Clear();
        documents[path] = fields;
        unwritten.Add(path);
    }

    /// <summary>The rows below a path, in the order of their paths, or the first ones.</summary>
    public List<(string Path, string Value)> GetBelow(Space space, string path, int most = -1)
    {
        var (from, to) = Paths.Below(path);
        // SQLite would prepare a statement anew for each value of its limit.
        string rows = $"space = $1 AND path > $2 AND path < $3 ORDER BY path LIMIT {most}";
        return Select(rows, space, from, to);
    }

    /// <summary>The rows for which some SQL holds, with the values as $1, $2 and so on.</summary>
    public List<(string Path, string Value)> Select(
        string condition,
        params ReadOnlySpan<object> values
    )
    {
        using var reader = Statement($"SELECT path, value FROM rows WHERE {condition}", values)
            .ExecuteReader();
        List<(string, string)> rows = [];
        while (reader.Read())
            rows.Add((reader.GetString(0), reader.GetString(1)));
        return rows;
    }

    /// <summary>Adds rows that some SQL selects from the others. For upgrades at the start.</summary>
    public void Derive(string rows, params ReadOnlySpan<object> values) =>
        Run($"INSERT OR REPLACE INTO rows {rows}", values);

    public long CountBelow(Space space, string path)
    {
        var (from, to) = Paths.Below(path);
        const string sql = "SELECT count(*) FROM rows WHERE space = $1 AND path > $2 AND path < $3";
        return (long)Run(sql, space, from, to)!;
    }

    /// <summary>The first rows below a path, or after one of them, and how many bytes each holds.</summary>
    public List<(string Path, int Length)> MeasureBelow(
        Space space,
        string path,
        string? after,
        int most
    )
    {
        var (from, to) = Paths.Below(path);
        string sql = $"""
            SELECT path, octet_length(value) FROM rows
            WHERE space = $1 AND path > $2 AND path < $3 ORDER BY path LIMIT {most}
            """;
        using var reader = Statement(sql, [space, after ?? from, to]).ExecuteReader();
        List<(string, int)> rows = [];
        while (reader.Read())
            rows.Add((reader.GetString(0), reader.GetInt32(1)));
        return rows;
    }

    /// <summary>The bytes of every row: its space, its path and how much it holds.</summary>
    public List<(Space Space, string Path, long Bytes)> Measure()
    {
        const string sql = "SELECT space, path, length(path) + length(value) FROM rows";
        using var reader = Statement(sql, []).ExecuteReader();
        List<(Space, string, long)> rows = [];
        while (reader.Read())
            rows.Add(((Space)reader.GetInt32(0), reader.GetString(1), reader.GetInt64(2)));
        return rows;
    }

    public void DeleteBelow(Space space, string path)
    {
        var (from, to) = Paths.Below(path);
        const string sql =
            "DELETE FROM rows WHERE space = $1 AND path > $2 AND path < $3 RETURNING path";
        unchanged.Clear();
        using var reader = Statement(sql, [space, from, to]).ExecuteReader();
        if (space == Space.Documents)
            documents.Clear();
        scalars.Clear();
        while (reader.Read())
            changes.Add((space, reader.GetString(0)));
    }

    /// <summary>Null deletes the row.</summary>
    public void Put(Space space, string path, string? value)
    {
        unchanged.Clear();
        if (value == null)
            Run("DELETE FROM rows WHERE space = $1 AND path = $2", space, path);
        else
            Run("INSERT OR REPLACE INTO rows VALUES ($1, $2, $3)", space, path, value);
        if (space == Space.Documents)
            documents.Remove(path);
        else if (space == Space.Tree)
            scalars[path] = value;
        changes.Add((space, path));
    }

    /// <summary>
    /// Does the work wholly or not at all. Calls may nest; the outermost one commits.
    /// </summary>
    public void Transact(Action work)
    {
        int earlier = Changes.Count;
        Run("SAVEPOINT work");
        try
        {
            work();
            Run("RELEASE work");
            documents.Clear();
            scalars.Clear();
            if (!IsInTransaction)
                unchanged.Clear();
        }
        catch
        {
            unchanged.Clear();
            documents.Clear();
            scalars.Clear();
            unwritten.Clear();
            if (changes.Count > earlier)
                changes.RemoveRange(earlier, changes.Count - earlier);
            if (IsInTransaction)
            {
                Run("ROLLBACK TO work");
                Run("RELEASE work");
            }
            throw;
        }
    }

    /// <summary>
    /// After some errors, such as a full disk, SQLite rolls everything back by itself.
    /// </summary>
    public bool IsInTransaction => SQLitePCL.raw.sqlite3_get_autocommit(connection.Handle) == 0;

    /// <summary>
    /// Writes a copy, which replaces the file only once it is whole. Fails if a row is damaged.
    /// </summary>
    public void CopyTo(string backup)
    {
        if (Run($"SELECT path FROM rows WHERE NOT {IsSound} LIMIT 1") is string path)
            throw new ServerException(ServerError.DatabaseDamaged, path);
        string copy = backup + ".new";
        try
        {
            File.Delete(copy);
            HideFromOthers(copy);
            Run("VACUUM INTO $1", copy);
            File.Move(copy, backup, overwrite: true);
        }
        catch
        {
            File.Delete(copy);
            throw;
        }
    }

    public void Dispose()
    {
        foreach (var statement in statements.Values)
            statement.Dispose();
        connection.Dispose();
    }

    internal static SqliteConnection Connect(string file)
    {
        var settings = new SqliteConnectionStringBuilder
        {
            DataSource = file,
            Pooling = false,
            DefaultTimeout = 1,
        };
        return new(settings.ConnectionString);
    }

    /// <summary>
    /// Creates the file if it is missing. SQLite gives its log the same rights.
    /// </summary>
    static void HideFromOthers(string file)
    {
        const UnixFileMode owner = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        if (OperatingSystem.IsWindows())
            return;
        if (!File.Exists(file))
        {
            new FileStream(
                file,
                new FileStreamOptions
                {
                    Mode = FileMode.CreateNew,
                    Access = FileAccess.Write,
                    UnixCreateMode = owner,
                }
            ).Dispose();
            return;
        }
        try
        {
            foreach (string part in FileEndings.Select(ending => file + ending).Where(File.Exists))
                if (File.GetUnixFileMode(part).HasFlag(UnixFileMode.OtherRead))
                    File.SetUnixFileMode(part, owner);
        }
        catch (UnauthorizedAccessException)
        {
            // The file belongs to another user, who decides on its rights.
        }
    }

    /// <summary>
    /// SQLite drops a log that does not begin with its mark, and with it the newest changes.
    /// </summary>
    static void CheckLog(string log)
    {
        const uint mark = 0x377f0682;
        if (!File.Exists(log))
            return;
        Span<byte> start = stackalloc byte[4];
        using (
            var stream = new FileStream(log, FileMode.Open, FileAccess.Read, FileShare.ReadWrite)
        )
            if (stream.ReadAtLeast(start, start.Length, throwOnEndOfStream: false) < start.Length)
                return;
        // The lowest bit tells the byte order. A log that was never synced can be all zeros.
        if ((BinaryPrimitives.ReadUInt32BigEndian(start) & ~1u) is not (mark or 0))
            throw new ServerException(
                ServerError.DatabaseDamaged,
                "the write-ahead log is damaged"
            );
    }

    void Prepare()
    {
        Run("PRAGMA locking_mode = EXCLUSIVE");
        Run("PRAGMA journal_mode = WAL");
        Run("PRAGMA synchronous = FULL");
        Run("PRAGMA cache_size = -65536");
        if (Run("PRAGMA quick_check(1)") is not "ok")
            throw new ServerException(ServerError.DatabaseDamaged);
        if ((long)Run("PRAGMA user_version")! > SchemaVersion)
            throw new ServerException(ServerError.DatabaseTooNew);
        Run(
            """
            CREATE TABLE IF NOT EXISTS rows (
                space INTEGER NOT NULL, path TEXT NOT NULL, value TEXT NOT NULL,
                PRIMARY KEY (space, path)
            ) WITHOUT ROWID
            """
        );
        Run($"PRAGMA user_version = {SchemaVersion}");
    }

    byte[]? ReadAnew(Space space, string path)
    {
        const string file =
                "SELECT CAST(json_quote(value) AS BLOB) FROM rows WHERE space = $1 AND path = $2",
            document = "SELECT CAST(json(value) AS BLOB) FROM rows WHERE space = $1 AND path = $2",
            collection =
                """
                    SELECT CAST(json_group_object(id, json(value)) AS BLOB) FROM (
                        SELECT substr(path, length($2) + 1) AS id, value FROM rows
                        WHERE space = $1 AND path > $2 AND path < $3
                    ) WHERE instr(id, '/') = 0
                    """;
        if (space == Space.Tree)
            return Tree.Read(path);
        var (from, to) = Paths.Below(path);
        return (byte[]?)(
            space == Space.Files ? Run(file, space, path)
            : Documents.IsCollection(path) ? Run(collection, space, from, to)
            : Run(document, space, path)
        );
    }

    void WriteDocuments()
    {
        if (unwritten.Count == 0)
            return;
        var texts = unwritten.ToDictionary(path => path, path => documents[path]?.ToJsonString());
        unwritten.Clear();
        foreach (var (path, text) in texts)
            Put(Space.Documents, path, text);
    }

    object? Run(string sql, params ReadOnlySpan<object> values) =>
        Statement(sql, values).ExecuteScalar();

    SqliteCommand Statement(string sql, ReadOnlySpan<object> values)
    {
        // Other spaces know nothing of documents.
        if (values is not [Space.Tree or Space.Files, ..])
            WriteDocuments();
        if (!statements.TryGetValue(sql, out var statement))
        {
            statements[sql] = statement = new(sql, connection);
            for (int i = 0; i < values.Length; i++)
                statement.Parameters.Add(new SqliteParameter { ParameterName = $"${i + 1}" });
        }
        for (int i = 0; i < values.Length; i++)
            statement.Parameters[i].Value = values[i];
        return statement;
    }
}
