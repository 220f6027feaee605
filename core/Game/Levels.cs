/*
 * Converts between experience and levels, and counts the stat bonuses from the level rewards a
 * player has received. The bonus methods share CountReceived and differ only in the rule that
 * tells which levels pay their stat.
 */
using System.Collections;

namespace MorvellanCore;

public static partial class MorvellanGameUtil
{
    public static readonly int MAX_LEVEL_FOR_BONUS = 101;

    /// <summary>
    /// Uses single precision on purpose: from level 257 on, levels come a few points early.
    /// </summary>
    public static int ExpToLevel(long exp) =>
        (int)((MathF.Sqrt(100 * exp + 202500) - 450) / 100 + 1);

    /// <summary>
    /// Solves the formula of ExpToLevel for the points: level 2 gives a root of 550, and (302500 -
    /// 202500) / 100 = 1000. Level 1 gives 0.
    /// </summary>
    public static long LevelToExp(long level)
    {
        var root = 100 * level + 350;
        return (root * root - 202500) / 100;
    }

    public static long RequiredExpToNextLevel(long level) =>
        LevelToExp(level + 1) - LevelToExp(level);

    /// <summary>
    /// The three rules do not overlap: 5, 15 and 25 give power, 10, 20 and 30 resist, and the
    /// levels between them health.
    /// </summary>
    public static int GetBonusHealth(int Level, IDictionary? lupReceived2) =>
        CountReceived(Level, lupReceived2, level => level % 5 != 0);

    public static int GetBonusPower(int Level, IDictionary? lupReceived2) =>
        CountReceived(Level, lupReceived2, level => level % 10 == 5);

    public static int GetBonusResist(int Level, IDictionary? lupReceived2) =>
        CountReceived(Level, lupReceived2, level => level % 10 == 0);

    /// <summary>The first level has no reward.</summary>
    static int CountReceived(int top, IDictionary? received, Predicate<int> gives)
    {
        var count = 0;
        for (var level = 2; level <= Math.Min(top, MAX_LEVEL_FOR_BONUS); level++)
            if (gives(level) && received?.Contains(level.ToString()) == true)
                count++;
        return count;
    }
}
