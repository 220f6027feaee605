using System.Text;
using System.Text.Json;

namespace MorvellanLogic;

/// <summary>One finished run, as the history and the leaderboards show it.</summary>
public sealed partial class PlayRecord
{
    /// <summary>The difficulty of a gateway run, which is the highest.</summary>
    public const int Gateway = 6;

    public DateTimeOffset dateTime1;
    public string id = "";
    public int gameEndType;
    public int difficulty;
    public int gatewayLevel = -1;
    public int score;

    /// <summary>"/key:value" for each relic.</summary>
    public string relics = "/";

    /// <summary>"/key" for each spell.</summary>
    public string pages = "/";

    /// <summary>"/key:rank" for each rune. Null if the record does not tell.</summary>
    public string? runes = "/";

    /// <summary>
    /// "/id" for each snack that the run began with. Null if the record does not tell.
    /// </summary>
    public string? snacks = "/";
    public int playDurationMinutes;

    /// <summary>
    /// By the name of the <see cref="EScore"/>, so that an unknown kind spoils no record.
    /// </summary>
    public Dictionary<string, int> scoreDetail = [];
    public long gameId;
    public int seasonId;
    public int[] startSpellList = [];
    public int[] banSpellList = [];
    public int[] banRelicList = [];

    internal static int PlayedMinutes => (int)(PlayerJourney.Elapsed / 60000);

    /// <summary>Without the relics and spells that stand for snacks.</summary>
    internal static IEnumerable<(int key, int value)> RunRelics =>
        Player.Relics.Where(relic =>
            !RelicManager.GetInfo(RelicDef.GetKey(relic.key)).isSnackRelic
        );
    internal static IEnumerable<int> RunSpells =>
        Player.Spells.Where(spell => SpellManager.GetInfo(spell).SnackId == ESnack.None);

    public string GetEndTypeTerm() =>
        Enum.IsDefined((EGameEndType)gameEndType)
            ? $"Common/#EndGame_{(EGameEndType)gameEndType}"
            : "Common/#NULL";

    public string GetEndTypeString() => Terms.Translate(GetEndTypeTerm());

    /// <summary>Reads UTF-16, or else UTF-8. Null if the bytes hold no record.</summary>
    public static PlayRecord? FromBytes(byte[] bytes) =>
        Parse(Encoding.Unicode.GetString(bytes)) ?? Parse(Encoding.UTF8.GetString(bytes));

    /// <summary>
    /// Reads a run's log, which has points where a record has counts. Any member may be missing.
    /// </summary>
    internal static PlayRecord? FromLog(string? dateKST, Snapshot log)
    {
        if (log["difficulty"].Whole is < 0 or >= UserData.DIFFICULTY_COUNT)
            return null;
        var record = new PlayRecord
        {
            dateTime1 = TimeZoneInfo.ConvertTime(
                new DateTimeOffset(
                    MorvellanCoreUtil.KSTStringToUTCDateTime(dateKST).Ticks,
                    TimeSpan.Zero
                ),
                WallClock.Provider.LocalTimeZone
            ),
            gameId = log["gameId"].Whole ?? 0,
            seasonId = log["seasonId"].Int ?? 0,
            gameEndType = log["gameEndType"].Int ?? 0,
            difficulty = log["difficulty"].Int ?? 0,
            gatewayLevel = log["gatewayLevel"].Int ?? -1,
            score = log["score"].Int ?? 0,
            playDurationMinutes = log["playDurationMinutes"].Int ?? 0,
            relics = string.Concat(log["relics"].Ints.Select(relic => $"/{relic}")),
            pages = string.Concat(log["spells"].Ints.Select(spell => $"/{spell}")),
            snacks = log["snacks"].Exists
                ? string.Concat(log["snacks"].Ints.Select(snack => $"/{snack}"))
                : null,
            startSpellList = [.. log["startSpells"].Ints],
            banSpellList = [.. log["banSpells"].Ints],
            banRelicList = [.. log["banRelics"].Ints],
            runes = log["runes"].Exists
                ? string.Concat(
                    from rune in log["runes"].Children
                    where rune["rune"].Exists && rune["rank"].Exists
                    select $"/{rune["rune"].Int}:{rune["rank"].Int}"
                )
                : null,
        };
        foreach (var detail in log["scoreDetails"].Children)
            if (
                Enum.TryParse(detail["name"].Text, out EScore kind)
                && kind < EScore.LegacyStart
                && ScoreDef.ScoreValue.TryGetValue(kind, out int points)
                && detail["score"].Int is { } total
            )
                record.scoreDetail[$"{kind}"] = points == 0 ? 0 : total / points;
        return record;
    }

    internal byte[] ToBytes() => Encoding.Unicode.GetBytes(MorvellanJson.Write(this));

    internal static PlayRecord OfCurrentRun(EGameEndType endType) =>
        new()
        {
            dateTime1 = WallClock.Provider.GetLocalNow(),
            id = ClientData.MyUserData.id,
            gameEndType = (int)endType,
            difficulty = Player.GetDifficulty(),
            gatewayLevel = Player.GetGatewayLevel(),
            score = PlayerJourney.GetTotalScore(),
            relics = string.Concat(RunRelics.Select(relic => $"/{relic.key}:{relic.value}")),
            pages = string.Concat(RunSpells.Select(spell => $"/{spell}")),
            runes = string.Concat(Player.Runes.Select(rune => $"/{rune.Key}:{rune.Rank}")),
            snacks = string.Concat(PlayerJourney.FirstEquippedSnacks.Select(snack => $"/{snack}")),
            playDurationMinutes = PlayedMinutes,
            scoreDetail = (PlayerJourney.GetAchievedScores() ?? []).ToDictionary(
                score => $"{score.Item1}",
                score => score.Item2
            ),
            gameId = Player.GetGameId(),
            seasonId = Player.GetSeasonId(),
            startSpellList = [.. PlayerJourney.GetStartSpellList()],
            banSpellList = [.. PlayerJourney.GetBanSpellList()],
            banRelicList = [.. PlayerJourney.GetBanRelicList()],
        };

    static PlayRecord? Parse(string json)
    {
        try
        {
            var record = MorvellanJson.Read<PlayRecord>(json);
            return record.dateTime1 != default && record.difficulty is >= 0 and <= Gateway
                ? record
                : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
