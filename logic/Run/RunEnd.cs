using static MorvellanLogic.EAchievement;

namespace MorvellanLogic;

/// <summary>
/// Ends the current run. The program may stop at any point and repeat the report at its next start,
/// so the run is first saved as ended, and every step after that is safe to repeat.
/// </summary>
public static class RunEnd
{
    const double Minute = 60_000;

    /// <summary>With an achievement's name, the flag that holds the progress due to it.</summary>
    const string DueFlag = "Due";

    const string DueDefeatsFlag = "DueDefeats";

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
        if (!Player.HasFlag("TimeStopped"))
            Settle(endType);
        if (slot != null)
            await slot.SaveEnd(endType);
        await GrantAchievements();
        if (slot != null && ClientData.IsInitalized)
            await Grant(slot, endType);
        return slot == null || await slot.Save(isValid: false, isCheckPoint: false, fullSave: true);
    }

    /// <summary>Acts count from 1 here. The server counts each boss of a run once.</summary>
    public static Task ReportBoss(int act) =>
        SaveSlot.Current is { } slot
            ? ClientData.SendKillBoss(
                slot.SaveKey,
                SaveSlot.CurrentSlotIdx,
                Player.GetDifficulty(),
                Player.GetGatewayLevel(),
                act
            )
            : Task.CompletedTask;

    /// <summary>Works out what the run has earned, and changes only the run.</summary>
    static void Settle(EGameEndType endType)
    {
        Player.SetFlag("TimeStopped", 1);
        PlayerJourney.UpdateTimeAndLastRec("0-0");
        PlayerJourney.SettleScore(endType, Player.GetDifficulty());
        Achieve(Enum.Parse<EAchievement>($"Rank{PlayerJourney.GetScoreRank()}"));
        if (endType == EGameEndType.Win)
            AchieveWin();
        else
            Achieve(GameOver);
        if (endType == EGameEndType.Defeat && !Player.IsGatewayRun && Player.HasFlag("MeetBoss"))
            Player.SetFlag(DueDefeatsFlag, UnlockManager.DefeatCount + 1);
    }

    static async Task GrantAchievements()
    {
        foreach (var achievement in Enum.GetValues<EAchievement>())
            if (Player.HasFlag(DueFlag + achievement))
                await AchievementManager.RaiseTo(
                    achievement,
                    Player.GetFlagValue(DueFlag + achievement)
                );
    }

    static Task Unlock(EGameEndType endType) =>
        endType switch
        {
            EGameEndType.Win when Player.IsGatewayRun => UnlockManager.Unlock(
                UnlockManager.WinGatewayLevel,
                Player.GetGatewayLevel()
            ),
            EGameEndType.Win => UnlockManager.Unlock(
                UnlockManager.WinDifficulty,
                Player.GetDifficulty()
            ),
            _ when UnlockManager.DefeatCount < Player.GetFlagValue(DueDefeatsFlag) =>
                UnlockManager.Unlock(UnlockManager.DefeatCountInChallengeAfterFirstBoss, 1),
            _ => Task.CompletedTask,
        };

    /// <summary>What the server gives for the run. It recognises the run by its save key.</summary>
    static async Task Grant(SaveSlot slot, EGameEndType endType)
    {
        int score = PlayerJourney.GetTotalScore(),
            difficulty = Player.GetDifficulty(),
            gatewayLevel = Player.GetGatewayLevel();
        await slot.SettlePayments();
        // The reports sent during the run were not waited for, and may have been lost.
        for (int act = 1; act <= Player.GetFlagValue("Count_BossBattle"); act++)
            await ReportBoss(act);
        Log.Info("Start Report");
        if (
            !await ClientData.EndGameProcess(
                slot.SaveKey,
                endType,
                score,
                difficulty,
                gatewayLevel,
                IsZeroExp
            )
        )
            throw new InvalidOperationException("The server has refused the run.");
        Log.Info($"Score Saved : {score}(Difficulty : {difficulty})");
        await ClientData.CheckHighScore(
            slot.EndTime,
            Player.GetSeasonId(),
            difficulty,
            gatewayLevel,
            score,
            endType,
            Player.HasFlag("WeeklyEnable")
        );
        PlayRecordManager.SaveRecord(slot.EndTime, endType);
        await ClientData.RequestBossAshesReward(slot.SaveKey, difficulty, SaveSlot.CurrentSlotIdx);
        await SnackManager.ReturnSnacksEndGame(slot.SaveKey);
        // Only what is opened now is announced, so nothing that can fail may follow.
        await Unlock(endType);
    }

    static void AchieveWin()
    {
        Achieve(GameClear);
        AddDue(ClearWithAllTile, Player.GetFlagValue("TileClose"));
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
        MeasurementManager.TrackEventFirebase($"DifficultyCleared{difficulty}");
    }

    static void Achieve(EAchievement achievement, bool isEarned = true)
    {
        if (isEarned)
            AddDue(achievement, 1);
    }

    /// <summary>Stores the total, which a repeated report cannot add twice.</summary>
    static void AddDue(EAchievement achievement, int amount) =>
        Player.SetFlag(
            DueFlag + achievement,
            AchievementManager.ProgressAfter(achievement, amount)
        );
}
