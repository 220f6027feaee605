/*
 * Holds the table that gives each score its saved key, its points and its limit. The static
 * constructor fills the three dictionaries through Add before other code can read them. ScoreData
 * then goes from a score to its key when it counts, and from the saved key back to the score when
 * it adds up points. A new score needs its own row here, with a key that no other row has.
 */
using static MorvellanLogic.EScore;

namespace MorvellanLogic;

/// <summary>The points and the limit of each score.</summary>
public static class ScoreDef
{
    /// <summary>The keys of the scores in saves. They must never change.</summary>
    public static readonly BiDictionary<EScore, int> keys = [];
    /// <summary>
    /// Points for each single count. A negative value lowers the total.
    /// </summary>
    public static readonly Dictionary<EScore, int> ScoreValue = [];
    /// <summary>
    /// The highest count, not the highest points: Win stops at 42 counts, which are worth 42 * 5 =
    /// 210 points.
    /// </summary>
    public static readonly Dictionary<EScore, int> AchieveLimit = [];

    static ScoreDef()
    {
        // The arguments are the saved key, the points and the limit.
        Add(Win, 0, 5, 42);
        Add(NoDamage, 1, 5, 42);
        Add(EliteWin, 2, 40, 5);
        Add(EliteNoDamage, 3, 40, 5);
        Add(BossWin, 4, 100, 5);
        Add(BossNoDamage, 5, 100, 5);
        Add(GuardDamageOver50, 6, 50, 1);
        Add(TripleKill, 7, 50, 1);
        Add(ElementOneTurnDropOver10, 8, 50, 1);
        Add(ElementOneTurnUseOver20, 9, 50, 1);
        Add(TileUnder40, 10, 50, 1);
        Add(LakeOver10, 11, 50, 1);
        Add(TreasureOver5, 12, 50, 1);
        Add(ShopOver5, 13, 50, 1);
        Add(ShopUsedGoldOver500, 14, 50, 1);
        Add(EventFieldOver40, 15, 50, 1);
        Add(EventDamageOver50, 16, 50, 1);
        Add(EventDamageOver100, 17, 50, 1);
        Add(RewardDropSpellOver15, 18, 50, 1);
        Add(BattleKillAllElites, 19, 50, 1);
        Add(BattleForestOver20, 20, 50, 1);
        // With 1 point per count and a limit of 100, each of these five rows adds at most 100
        // points.
        Add(RemainHealthAct0, 21, 1, 100);
        Add(RemainHealthAct1, 22, 1, 100);
        Add(RemainHealthAct2, 23, 1, 100);
        Add(RemainHealthAct3, 24, 1, 100);
        Add(RemainHealthAct4, 25, 1, 100);
        Add(SafeTile, 26, 5, 120);
        Add(GameClear, 27, 100, 1);
        Add(RemainGold, 28, 1, 100);
        Add(Time60, 29, 10, 1);
        Add(Time50, 30, 20, 1);
        Add(Time40, 31, 40, 1);
        Add(Time30, 32, 80, 1);
        Add(Time20, 33, 120, 1);
        Add(MaxHealthOver120, 34, 50, 1);
        Add(MaxHealthOver100, 35, 20, 1);
        Add(MaxHealthUnder60, 36, 20, 1);
        Add(MaxHealthUnder40, 37, 50, 1);
        Add(SpellOver30, 38, 50, 1);
        Add(SpellUnder5, 39, 50, 1);
        Add(SpellRank1, 40, 10, 20);
        Add(SpellSetCount, 41, 10, 20);
        Add(EScore.Relic, 42, 10, 30);
        Add(RelicOver25, 43, 50, 1);
        Add(RelicUnder5, 44, 100, 1);
        Add(PlusElement, 45, 10, 20);
        Add(PlusOverElements, 46, 50, 1);
        Add(LakeNoHeal, 47, 50, 1);
        Add(LakeNoTrain, 48, 50, 1);
        // The limit works on the count, so revives cost at most 3 * 100 = 300 points.
        Add(Revive, 49, -100, 3);
        Add(NoRevive, 50, 500, 1);
        // Key 51 is passed over here, and 64 to 71 further down, so a key cannot be derived from a
        // row's position.
        Add(Damage0, 52, 5, 160);
        Add(Damage1, 53, 5, 400);
        Add(Damage2, 54, 5, 400);
        Add(Damage3, 55, 5, 400);
        Add(Damage4, 56, 5, 400);
        Add(Damage5, 57, 5, 400);
        Add(Damage6, 58, 5, 400);
        Add(RuneEmpty, 59, 50, 30);
        Add(RuneLow, 60, 40, 30);
        Add(RuneMid, 61, 30, 30);
        Add(RuneTop, 62, 20, 30);
        Add(RuneBest, 63, 10, 30);
        Add(TurnBattleAvgN, 72, 50, 10);
        Add(TurnEliteBattleAvgN, 73, 75, 10);
        Add(TurnBossBattleAvgN, 74, 100, 10);
    }

    /// <summary>
    /// Keeps the three dictionaries on the same set of scores. Dictionary.Add throws on a score
    /// that is listed twice, which would fail the static constructor and with it every use of
    /// ScoreDef.
    /// </summary>
    static void Add(EScore score, int key, int points, int limit)
    {
        keys.Add(score, key);
        ScoreValue.Add(score, points);
        AchieveLimit.Add(score, limit);
    }
}
