/*
 * Awards score entries to the run's ScoreData and turns the total into a rank. AchieveScore is the
 * way in for single entries and creates the data on first use. SettleScore adds the closing
 * entries once per run: first those for any outcome, then those for a win. It reads the run's
 * current gold, health, spells, relics and flags, so it must be called while that run is still the
 * current one.
 */
using static MorvellanLogic.EScore;

namespace MorvellanLogic;

/// <summary>Scoring during a run and at its end.</summary>
partial class PlayerJourney
{
    /// <summary>Time limits in minutes, shortest first.</summary>
    static readonly (int Below, EScore Score)[] times =
    [
        (20, Time20),
        (30, Time30),
        (40, Time40),
        (50, Time50),
        (60, Time60),
    ];

    /// <summary>
    /// Must stay sorted from high to low: ScoreToRank takes the first entry that the score reaches,
    /// and NextRank the last one it does not. A score of 4500 is "S", with "SS" next at 5000.
    /// </summary>
    static readonly (int From, string Rank)[] ranks =
    [
        (15000, "WSS"),
        (14000, "WS"),
        (13000, "W"),
        (12000, "VSS"),
        (11000, "VS"),
        (10000, "V"),
        (9000, "RSS"),
        (8000, "RS"),
        (7000, "R"),
        (6000, "SSS"),
        (5000, "SS"),
        (4000, "S"),
        (3000, "A"),
        (2000, "B"),
        (1000, "C"),
        (500, "D"),
    ];

    /// <summary>
    /// Returns false only without a run, even if the score has reached its limit.
    /// </summary>
    public static bool AchieveScore(EScore score, int count = 1)
    {
        if (WritableJourney is not { } journey)
            return false;
        (journey.score ??= new()).Achieve(score, count);
        return true;
    }

    /// <summary>
    /// Null without a run, and also until the first score of the run creates the data.
    /// </summary>
    public static (EScore, int)[]? GetAchievedScores() => JInstance?.score?.GetAllAchieveCount();

    public static int GetTotalScore() => JInstance?.score?.GetTotalScore() ?? 0;

    public static string GetScoreRank() => ScoreToRank(GetTotalScore());

    public static string ScoreToRank(int score)
    {
        foreach (var (from, rank) in ranks)
            if (score >= from)
                return rank;
        return "E";
    }

    /// <summary>The rank above that of a score, and where it begins. Null at the top.</summary>
    public static (int From, string Rank)? NextRank(int score) =>
        Array.FindLast(ranks, rank => rank.From > score) is { Rank: not null } next ? next : null;

    /// <summary>Adds the end-of-run scores. Later calls do nothing.</summary>
    public static void SettleScore(EGameEndType endType, int difficulty)
    {
        if (HasFlag("ScoreSettled"))
            return;
        // The flag belongs to the run, so a new run can be settled again.
        SetFlag("ScoreSettled", 1);
        SettleAnyEnd(difficulty);
        if (endType == EGameEndType.Win)
            SettleWin();
        CustomAnalyticsManager.SetEndGameState(endType);
    }

    static void AchieveIf(bool condition, EScore score)
    {
        if (condition)
            AchieveScore(score);
    }

    static void AchieveFrom(string flag, int value, EScore score) =>
        AchieveIf(GetFlagValue(flag) >= value, score);

    /// <summary>How much damage counts once towards the score of a difficulty.</summary>
    public static int DamagePerScore(int difficulty) => Math.Min(2 * difficulty + 2, 12);

    static void SettleAnyEnd(int difficulty)
    {
        // The cap bounds the entry, and the division drops the remainder. At difficulty 3, 8
        // damage make one count, so 100 damage gives 12 and the cap gives 600. From difficulty 5
        // on, one count takes 12 damage.
        int damage = Math.Clamp(GetFlagValue("Damage"), 0, 4800);
        // The sum picks the entry, so the seven damage scores must stay consecutive in EScore.
        // Other difficulties get no damage entry.
        if (difficulty is >= 0 and <= 6)
            AchieveScore(Damage0 + difficulty, damage / DamagePerScore(difficulty));
        AchieveScore(SpellRank1, ReinforcedSpells.Length);
        AchieveScore(PlusElement, EtherCount);
        AchieveScore(EScore.Relic, RelicCount);

        // The values passed here decide, not the numbers in the score names: EventFieldOver40
        // needs 30. The two "EventDamage" steps add up, so 100 earns both.
        AchieveFrom("Lake", 10, LakeOver10);
        AchieveFrom("Treasure", 5, TreasureOver5);
        AchieveFrom("Merchant", 5, ShopOver5);
        AchieveFrom("Count_BattleAtForest", 20, BattleForestOver20);
        int elites = HasOption(EOption.MemoryConfusion_Lv2) ? 8 : 5;
        AchieveFrom("Count_EliteBattle", elites, BattleKillAllElites);
        AchieveFrom("Count_EventAtField", 30, EventFieldOver40);
        AchieveFrom("EventDamage", 50, EventDamageOver50);
        AchieveFrom("EventDamage", 100, EventDamageOver100);
        AchieveFrom("DropSpell", 15, RewardDropSpellOver15);
    }

    static void SettleWin()
    {
        AchieveScore(GameClear);
        AchieveScore(RemainGold, Gold / 10);
        // Finds the first limit not yet reached, so only one time score is given: 25 minutes earns
        // Time30 alone. From 60 minutes on the index is -1 and nothing is added.
        int time = Array.FindIndex(times, time => Elapsed < time.Below * 60_000);
        if (time >= 0)
            AchieveScore(times[time].Score);

        // These bands exclude each other, so 120 does not also earn MaxHealthOver100. From 61 to
        // 99 there is no entry.
        AchieveIf(HealthMax >= 120, MaxHealthOver120);
        AchieveIf(HealthMax is >= 100 and < 120, MaxHealthOver100);
        AchieveIf(HealthMax is > 40 and <= 60, MaxHealthUnder60);
        AchieveIf(HealthMax <= 40, MaxHealthUnder40);
        AchieveIf(Spells.Length >= 30, SpellOver30);
        AchieveIf(Spells.Length <= 10, SpellUnder5);
        AchieveIf(EtherCount >= Elements.Length / 2, PlusOverElements);
        AchieveIf(RelicCount >= 25, RelicOver25);
        AchieveIf(RelicCount <= 10, RelicUnder5);

        AchieveIf(GetFlagValue("TileClose") <= 30, TileUnder40);
        AchieveIf(GetFlagValue("LakeHealCount") < 1, LakeNoHeal);
        AchieveIf(GetFlagValue("LakeMaxHealthCount") < 1, LakeNoTrain);
        AchieveIf(GetFlagValue("ReviveCount") < 1, NoRevive);
        // Counts full sets with one spell of each of the four colours, which the rarest colour
        // limits: 5, 3, 4 and 7 spells make 3 sets.
        AchieveScore(
            SpellSetCount,
            Enumerable.Range(0, 4).Min(type => CountSpells((ESpellType)type))
        );

        AchieveSpeed("Battle", TurnBattleAvgN);
        AchieveSpeed("EliteBattle", TurnEliteBattleAvgN);
        AchieveSpeed("BossBattle", TurnBossBattleAvgN);
    }

    /// <summary>Fewer turns per fight on average give more points.</summary>
    static void AchieveSpeed(string battle, EScore score)
    {
        // Without such a fight there is no average, and the pattern also prevents a division by
        // zero. For example, 15 turns in 4 fights average 3 after rounding down and give 8; an
        // average of 1 or less gives the top value, 10.
        if (GetFlagValue($"Count_{battle}") is > 0 and var count)
            AchieveScore(score, 11 - Math.Max(1, GetFlagValue($"Turn_{battle}") / count));
    }
}
