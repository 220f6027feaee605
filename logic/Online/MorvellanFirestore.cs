using System.Text.Json.Nodes;

namespace MorvellanLogic;

public enum ESnackSaveType
{
    none,
    SAVE_EQUIPPED_SNACKS,
    SAVE_FAVORITE_SNACKS,
    SAVE_LOCKED_SNACKS,
}

/// <summary>
/// The player's documents. The server creates them with the account, so they always exist.
/// </summary>
public static partial class MorvellanFirestore
{
    static Backend db => FirebaseApp.GetAppInstance();
    static string UserKey => FirebaseDatabase.ID_PREFIX + FirebaseDatabase.userID;

    /// <summary>The path of the user's document in the collection "Users-" + kind.</summary>
    public static string PathOf(string kind) => $"Users-{kind}/{UserKey}";

    /// <summary>
    /// Delivers the collection of the operator's notices, now and after each change.
    /// </summary>
    public static IDisposable AddNoticeListener(Action<Snapshot> listener) =>
        db.ListenToDocument("Notices", listener);

    public static Task SaveUserRune(UserRuneData runes) => Update("Rune", runes.ToFields());

    public static Task SaveUserSpell(UserSpellData spells) => Update("Spell", spells.ToFields());

    public static Task SaveUserBan(UserBanData bans) => Update("Ban", bans.ToFields());

    /// <summary>Stores one of the lists. Returns false if the type names none.</summary>
    public static async Task<bool> UpdateUserSnacks(UserSnackData snacks, ESnackSaveType type)
    {
        object? list = type switch
        {
            ESnackSaveType.SAVE_EQUIPPED_SNACKS => new { snacks.equippedSnacks },
            ESnackSaveType.SAVE_FAVORITE_SNACKS => new { snacks.favoriteSnacks },
            ESnackSaveType.SAVE_LOCKED_SNACKS => new { snacks.lockedSnacks },
            _ => null,
        };
        if (list != null)
            await Update("Snack", list);
        return list != null;
    }

    /// <summary>
    /// Reports the progress of the daily quests. The server owns the lists themselves.
    /// </summary>
    public static Task SaveUserQuest(UserQuestData quests) =>
        Update(
            "Quest",
            new
            {
                daily = new
                {
                    itemTypes = quests.dailyQuests.Select(quest => quest.GetTypeAsInt()),
                    itemRemains = quests.dailyQuests.Select(quest => quest.remainCount),
                },
            }
        );

    public static Task SaveUnlock(string condition, int value) =>
        db.SetDocument(PathOf("Unlock"), new JsonObject { [condition] = value }, WriteStyle.Merge);

    public static Task SaveUnlockItem(
        string itemType,
        string id,
        params (string Name, object Value)[] parameters
    )
    {
        var fields = parameters.ToDictionary();
        fields["lastModified"] = WallClock.UtcNow;
        return db.SetDocument($"{PathOf("Unlock")}/{itemType}/{id}", fields, WriteStyle.Merge);
    }

    /// <summary>
    /// An account that has unlocked nothing gets the defaults. A failed read throws.
    /// </summary>
    public static async Task<IBCurrentStatus> LoadUnlock()
    {
        string[] parts = ["", "/Spells", "/Relics", "/Events", "/EventSelections", "/Monsters"];
        var read = await Task.WhenAll(
            parts.Select(part => db.GetDocument(PathOf("Unlock") + part))
        );
        return new()
        {
            MaxWinDifficulty = read[0]["MaxWinDifficulty"].Int ?? -1,
            MinWinDifficulty = read[0]["MinWinDifficulty"].Int ?? 10,
            MaxWinGatewayLevel = read[0]["MaxWinGatewayLevel"].Int ?? 0,
            DefeatCountInChallengeAfterFirstBoss =
                read[0]["DefeatCountInChallengeAfterFirstBoss"].Int ?? 0,
            Spells = [.. Ids(1)],
            Relics = [.. Ids(2)],
            Events = [.. Ids(3)],
            EventSelections = [.. Ids(4).Where(id => int.TryParse(id, out _)).Select(int.Parse)],
            Monsters = [.. Ids(5)],
            MonsterKilled = [.. Ids(5).Where(id => read[5][id]["killed"].Exists)],
        };

        IEnumerable<string> Ids(int part) => read[part].Children.Select(item => item.Key);
    }

    public static Task UpdatePlayTime(double playTime, int seasonId) =>
        db.SetDocument(
            $"{PathOf("Season")}/{seasonId}/PlayData",
            new { playTime },
            WriteStyle.Merge
        );

    /// <summary>
    /// Any player's season, or null if the player did not take part in it or its scores are damaged.
    /// </summary>
    public static async Task<SeasonData?> GetSeasonData(string id, int seasonId, string nation = "")
    {
        var project = FirebaseApp.GetAppInstance(FirebaseApp.GetProjectIdByNation(nation));
        string[] names = ["PlayData", "ScoreData", "ClearData"];
        var read = await Task.WhenAll(
            names.Select(name =>
                project.GetDocument(
                    $"Users-Season/{FirebaseDatabase.ID_PREFIX}{id}/{seasonId}/{name}"
                )
            )
        );
        return
            read.All(document => document.Exists)
            && read[1].Children.All(score => int.TryParse(score.Key, out _))
            ? new(read[0], read[1], read[2])
            : null;
    }

    static Task Update(string kind, object fields) =>
        db.SetDocument(PathOf(kind), fields, WriteStyle.Update);
}

/// <summary>
/// How far the account has come in unlocking the collection, and what it has met.
/// </summary>
public sealed record IBCurrentStatus
{
    public int MaxWinDifficulty = -1,
        MinWinDifficulty = 10,
        MaxWinGatewayLevel,
        DefeatCountInChallengeAfterFirstBoss;
    public HashSet<string> Spells = [],
        Relics = [],
        Events = [],
        Monsters = [],
        MonsterKilled = [];
    public HashSet<int> EventSelections = [];
}
