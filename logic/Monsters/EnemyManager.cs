using System.Text.Json;

namespace MorvellanLogic;

/// <summary>The catalogue of monsters, read from the JSON files under assets/monsters/.</summary>
public static class EnemyManager
{
    sealed class MonsterArray
    {
        public required JsonElement[] Monsters { get; init; }
    }

    static readonly JsonSerializerOptions options = new(MorvellanJson.Options)
    {
        RespectNullableAnnotations = true,
    };

    static Dictionary<string, Monster> monsters = [];

    static EnemyManager() => TryParseMonsters();

    /// <summary>
    /// The keys of all monsters that have a number in EnemyDef and can therefore be saved.
    /// </summary>
    public static IEnumerable<string> AllEnemies =>
        monsters.Keys.Where(key => EnemyDef.GetKey(key) != EnemyDef.KEY_UNKNOWN);

    public static Monster? GetMonster(string key) => monsters.GetValueOrDefault(key);

    /// <summary>
    /// Creates a monster's state for a new fight, or returns null for an unknown key.
    /// </summary>
    public static MonsterCombat? GetMonsterCombat(string key) =>
        GetMonster(key) is { } monster ? new(monster) : null;

    /// <summary>
    /// Reads the catalogue. If a file or an entry cannot be read, an entry has no key, or two have the
    /// same one, this is logged, the earlier catalogue stays and the result is false.
    /// </summary>
    public static bool TryParseMonsters(string? folder = null)
    {
        var read = new Dictionary<string, Monster>();
        bool isComplete = true;
        folder ??= Assets.Path("monsters");
        if (Directory.Exists(folder))
            foreach (string file in Directory.EnumerateFiles(folder, "*.json").Order())
                isComplete &= Read(file, read);
        foreach (var (key, monster) in read)
        foreach (string summoned in monster.SummonMonsterKeys.Distinct())
            if (!read.ContainsKey(summoned))
                MorvellanCoreUtil.LogError($"{key} summon an invalid monster ({summoned})!");
        if (isComplete && read.Count > 0)
        {
            monsters = read;
            return true;
        }
        MorvellanCoreUtil.LogError("Failed to load monsters");
        return false;
    }

    static bool Read(string file, Dictionary<string, Monster> monsters)
    {
        try
        {
            bool isComplete = true;
            string json = File.ReadAllText(file);
            if (JsonSerializer.Deserialize<MonsterArray>(json, options) is not { } catalogue)
            {
                MorvellanCoreUtil.LogError("?????123");
                return false;
            }
            foreach (var entry in catalogue.Monsters)
                isComplete &= Read(entry, monsters);
            return isComplete;
        }
        catch (Exception error) when (error is JsonException or IOException)
        {
            Assets.ReportBroken(file, error.Message);
            return false;
        }
    }

    static bool Read(JsonElement entry, Dictionary<string, Monster> monsters)
    {
        string fault = "There is another one!";
        try
        {
            var monster = entry.Deserialize<Monster>(options) ?? new();
            monster.InitAndValidation();
            if (monster.MonsterKey == "")
                fault = "It has no key!";
            else if (monsters.TryAdd(monster.MonsterKey, monster))
                return true;
        }
        catch (JsonException error)
        {
            fault = error.Message;
        }
        MorvellanCoreUtil.LogError($"Error from Monster('{KeyOf(entry)}'): {fault}");
        return false;
    }

    static string KeyOf(JsonElement entry) =>
        entry.ValueKind == JsonValueKind.Object && entry.TryGetProperty("MonsterKey", out var key)
            ? $"{key}"
            : "Unknown";
}
