using static MorvellanLogic.EAchievement;

namespace MorvellanLogic;

/// <summary>
/// Ends the current run. The program may stop at any point and repeat the report at its next start,
/// so the run is first saved as ended, and each step leaves a mark in it.
/// </summary>
public static class RunEnd
{
    const double Minute = 60_000;

    static readonly EAchievement[] clears =
    [
        ClearIron,
        ClearBronze,
        ClearSliver,
        ClearGold,
        ClearPlatinum,
        ClearDiamond,
    ];

    static readonly (string Flag, EAchievement Achievement)[] untakenColours =
    [
        ("TakeAttackSpellCount", ClearWithoutRedPage),
        ("TakeDefenseSpellCount", ClearWithoutBluePage),
        ("TakeAssistSpellCount", ClearWithoutYellowPage),
        ("TakePassiveSpellCount", ClearWithoutPurplePage),
    ];

    /// <summary>A run earns experience only once it has finished a fight.</summary>
    public static bool IsZeroExp => !Player.HasFlag("IsValidEXP");

    /// <summary>
    /// Settles the score, grants what the run has earned and erases the run from its slot. The
    /// player stays in memory for the tally. After a failure, call it again. Returns false if the
    /// slot's files could not be erased.
    /// </summary>
    public static async Task<bool> Report(EGameEndType endType)
    {
        var slot = SaveSlot.Current;
        // A run that has already ended keeps its result, even if it is withdrawn later.
        endType = slot?.PendingEnd ?? endType;
        Once("TimeStopped", () => PlayerJourney.UpdateTimeAndLastRec("0-0"));
        PlayerJourney.SettleScore(endType, Player.GetDifficulty());
        if (slot != null)
            await slot.SaveEnd(endType);
        Grant(endType);
        return slot == null || await slot.Save(isValid: false, isCheckPoint: false, fullSave: true);
    }

    /// <summary>
    /// Everything that the account gets from the run, between its ending and its erasure.
    /// </summary>
    static void Grant(EGameEndType endType)
    {
        Once(
            "RankGranted",
            () => Achieve(Enum.Parse<EAchievement>($"Rank{PlayerJourney.GetScoreRank()}"))
        );
        Once("EndGranted", endType == EGameEndType.Win ? AchieveWin : () => Achieve(GameOver));
    }

    /// <summary>The mark comes first, so that a step that fails halfway is not repeated.</summary>
    static void Once(string flag, Action step)
    {
        if (Player.HasFlag(flag))
            return;
        Player.SetFlag(flag, 1);
        step();
    }

    static void AchieveWin()
    {
        Achieve(GameClear);
        AchievementManager.SetAchievement(ClearWithAllTile, Player.GetFlagValue("TileClose"));
        Achieve(ClearIn25, PlayerJourney.Elapsed < 25 * Minute);
        Achieve(ClearIn40, PlayerJourney.Elapsed < 40 * Minute);
        Achieve(ClearWithoutSave, Player.GetFlagValue("LoadCount") <= 1);
        Achieve(ClearWithoutLakeHeal, Player.GetFlagValue("LakeHealCount") < 1);
        foreach (var (flag, achievement) in untakenColours)
            Achieve(achievement, !Player.HasFlag(flag));
        int difficulty = Player.GetDifficulty();
        if (difficulty < 0 || difficulty >= clears.Length)
            return;
        Achieve(clears[difficulty]);
        Analytics.LogEvent($"DifficultyCleared{difficulty}");
    }

    static void Achieve(EAchievement achievement, bool isEarned = true)
    {
        if (isEarned)
            AchievementManager.SetAchievement(achievement, 1);
    }
}
