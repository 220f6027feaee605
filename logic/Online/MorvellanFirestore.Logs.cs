/*
 * Turns the state of the run into records that are stored under the user's "log" path. Each sender
 * builds an anonymous object, whose property names become the field names, and passes it to
 * SendLog, which drops it or writes it in the background. The values come from the live run, so a
 * sender must be called while that state still describes the run being reported.
 */
namespace MorvellanLogic;

/// <summary>
/// Records of the current run, for the operator. Nothing waits for them or reads them back.
/// </summary>
partial class MorvellanFirestore
{
    static string LastLocation => TileLoop.GetCurrentLocation();
    static long LogTime => MorvellanCoreUtil.GetCurrentJavaTimeStampUTC();
    /// <summary>
    /// The query is lazy: the runes are read when the sequence is enumerated, not when this
    /// property is.
    /// </summary>
    static object RuneList =>
        Player.Runes.Select(rune => new { runeId = rune.Key, runeGrade = rune.Rank });

    public static void SendNewGameLog() =>
        SendLog(
            "NewGameLog",
            new
            {
                gameId = Player.GetGameId(),
                seasonId = Player.GetSeasonId(),
                difficulty = Player.GetDifficulty(),
                gatewayLevel = Player.GetGatewayLevel(),
                difficultyOptions = Player
                    .GetAllOptions()
                    .Select(option => DifficultyDef.keys[option]),
                equippedRuneList = RuneList,
                logTime = LogTime,
            }
        );

    /// <summary>
    /// Numbers are sent as text here, unlike in the other two records, and there is no logTime
    /// field, so only the document's path tells the time.
    /// </summary>
    public static void SendPlayerDiedLog() =>
        SendLog(
            "PlayerDiedLog",
            new
            {
                difficulty = $"{Player.GetDifficulty()}",
                gatewayLevel = $"{Player.GetGatewayLevel()}",
                reviveCount = $"{Player.GetFlagValue("ReviveCount")}",
                lastLocation = LastLocation,
                lastEvent = $"{PlayRecordManager.mapEvent}",
                playDurationMinutes = $"{PlayRecord.PlayedMinutes}",
            }
        );

    /// <summary>
    /// Mixes the finished record with live values of the player and the map; without a current map
    /// the location is "0-0". A score detail is its entry times the worth of its kind: 3 of a kind
    /// worth 50 give 150. A name that is no EScore, or a kind without a worth, gives 0 rather than
    /// an error.
    /// </summary>
    internal static void SendEndGameLog(PlayRecord record) =>
        SendLog(
            "EndGameLog",
            new
            {
                record.gameId,
                record.seasonId,
                record.gameEndType,
                record.difficulty,
                record.gatewayLevel,
                record.score,
                maxHealth = Player.HealthMax,
                gold = PlayerJourney.Gold,
                etherAmount = Player.EtherCount,
                elementAmount = Player.Elements.Length,
                reviveCount = Player.GetFlagValue("ReviveCount"),
                reinforcedSpellCount = Player.ReinforcedSpells.Length,
                lakeCount_Heal = Player.GetFlagValue("LakeHealCount"),
                lakeCount_MaxHealth = Player.GetFlagValue("LakeMaxHealthCount"),
                paidToMerchant = Player.GetFlagValue("PaidGold"),
                record.playDurationMinutes,
                lastLocation = MapData.Current == null ? "0-0" : LastLocation,
                lastEvent = $"{PlayRecordManager.mapEvent}",
                relics = PlayRecord.RunRelics.Select(relic => relic.key),
                spells = PlayRecord.RunSpells,
                banRelics = record.banRelicList,
                banSpells = record.banSpellList,
                startSpells = record.startSpellList,
                snacks = PlayerJourney.FirstEquippedSnacks,
                snacksRemained = PlayerJourney.EquipSnacks,
                runes = RuneList,
                scoreDetails = record.scoreDetail.Select(entry => new
                {
                    name = entry.Key,
                    score = entry.Value
                        * (
                            Enum.TryParse(entry.Key, out EScore kind)
                                ? ScoreDef.ScoreValue.GetValueOrDefault(kind)
                                : 0
                        ),
                }),
                logTime = LogTime,
            }
        );

    /// <summary>
    /// The caller has built the fields before this runs, so an error in a directly read value
    /// reaches the caller, while a ServerException from the write becomes a warning in Send.
    /// </summary>
    static void SendLog(string kind, object fields)
    {
        // Until the client's data is ready the record is dropped, not queued.
        if (ClientData.IsInitalized)
            FirebaseDatabase.Send(() =>
                db.SetDocument(
                    $"log/{UserKey}/{kind}/{MorvellanCoreUtil.GetCurrentTimeKSTString()}",
                    fields,
                    WriteStyle.Create
                )
            );
    }
}
