/*
 * Converts between experience and levels, and counts the stat bonuses from received level rewards.
 * StatOfLevel alone decides which stat a level pays; the three bonus methods pass their stat to
 * CountReceived, which asks it for each level.
 */
using System.Collections;

namespace MorvellanCore;

public enum LUPRewardType
{
    Key,
    Box,
    Power,
    Resist,
    Health,
}

public static partial class MorvellanGameUtil
{
    /// <summary>
    /// Inclusive: level 101 still pays, and its stat is health.
    /// </summary>
    public static readonly int MAX_LEVEL_FOR_BONUS = 101;

    /// <summary>
    /// Uses single precision on purpose: from level 257 on, levels come a few points early.
    /// </summary>
    public static int ExpToLevel(long exp) =>
        (int)((MathF.Sqrt(Math.Max(0, 100 * exp + 202500)) - 450) / 100 + 1);

    public static long LevelToExp(long level)
    {
        var root = 100 * level + 350;
        return (root * root - 202500) / 100;
    }

    /// <summary>
    /// The cost grows by 200 points per level: 1000 from level 1 to 2, then 1200 from level 2 to 3.
    /// </summary>
    public static long RequiredExpToNextLevel(long level) =>
        LevelToExp(level + 1) - LevelToExp(level);

    public static int GetBonusHealth(int Level, IDictionary? lupReceived2) =>
        CountReceived(Level, lupReceived2, LUPRewardType.Health);

    public static int GetBonusPower(int Level, IDictionary? lupReceived2) =>
        CountReceived(Level, lupReceived2, LUPRewardType.Power);

    public static int GetBonusResist(int Level, IDictionary? lupReceived2) =>
        CountReceived(Level, lupReceived2, LUPRewardType.Resist);

    /// <summary>The stat that a level pays on the free track, if any.</summary>
    public static LUPRewardType? StatOfLevel(int level) =>
        level < 2 || level > MAX_LEVEL_FOR_BONUS ? null
        : level % 10 == 0 ? LUPRewardType.Resist
        : level % 5 == 0 ? LUPRewardType.Power
        : LUPRewardType.Health;

    /// <summary>
    /// Levels 0 and 1 pay no stat and so never match. The keys of received are level numbers as
    /// text, and null counts as nothing received. With top 10 and all rewards received, health
    /// counts 7, power 1 and resist 1.
    /// </summary>
    static int CountReceived(int top, IDictionary? received, LUPRewardType stat) =>
        Enumerable
            .Range(0, MAX_LEVEL_FOR_BONUS + 1)
            .Count(level =>
                level <= top && StatOfLevel(level) == stat && received?.Contains($"{level}") == true
            );
}
