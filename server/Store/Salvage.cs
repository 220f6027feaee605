using Microsoft.Data.Sqlite;

namespace MorvellanServer;

/// <summary>Copies what can still be read from a damaged database into a new one.</summary>
static class Salvage
{
    /// <summary>Returns whether every row could be read.</summary>
    /// <param name="damaged">Stays as it is, with its write-ahead log.</param>
    /// <param name="target">A file that does not exist yet.</param>
    public static bool Copy(string damaged, string target)
    {
        // Opening a database may change it.
        string source = target + ".source";
        try
        {
            foreach (string ending in Database.FileEndings)
                if (File.Exists(damaged + ending))
                    File.Copy(damaged + ending, source + ending, overwrite: true);
            using var database = new Database(target);
            bool isWhole = false;
            database.Transact(() =>
            {
                isWhole = CopyRows(source, database, "ASC");
                // Reading stops at the first damaged page, so the rest is read from the end.
                if (!isWhole)
                    CopyRows(source, database, "DESC");
            });
            return isWhole;
        }
        finally
        {
            foreach (string ending in Database.FileEndings)
                File.Delete(source + ending);
        }
    }

    static bool CopyRows(string source, Database target, string order)
    {
        bool isWhole = true;
        try
        {
            using var connection = Database.Connect(source);
            connection.Open();
            string sql =
                $"SELECT space, path, value, {Database.IsSound} FROM rows ORDER BY space {order}, path {order}";
            using var command = new SqliteCommand(sql, connection);
            using var reader = command.ExecuteReader();
            while (reader.Read())
            {
                bool isSound = reader.GetBoolean(3);
                if (isSound)
                    target.Put((Space)reader.GetInt64(0), reader.GetString(1), reader.GetString(2));
                isWhole &= isSound;
            }
            return isWhole;
        }
        catch (Exception error) when (error is SqliteException or InvalidCastException)
        {
            return false;
        }
    }
}
