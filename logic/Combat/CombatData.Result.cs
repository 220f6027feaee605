namespace MorvellanLogic;

/// <summary>
/// Credits the result of a fight to scores, quests, achievements and stage goals.
/// </summary>
public sealed partial class CombatData
{
    const int Acts = 5;

    public static void EndCombat(bool win)
    {
        if (CurrentStage is not { } stage)
            return;
        Achieve(EAchievement.Battle);
        if (TileType == EMapTile.FOREST)
            Player.AddFlag("Count_BattleAtForest", 1);
        if (!win)
            return;
        switch (stage.BattleType)
        {
            case EStageType.Journey:
                Player.AddFlag("Count_Battle", 1);
                ScoreWin(EScore.Win, EScore.NoDamage);
                break;
            case EStageType.JourneyElite:
                Player.AddFlag("Count_EliteBattle", 1);
                ScoreWin(EScore.EliteWin, EScore.EliteNoDamage);
                Achieve(EAchievement.EliteWin);
                if (RoundCounter <= 1)
                    Achieve(EAchievement.EliteWinOneTurn);
                return;
            case EStageType.JourneyBoss:
                Player.AddFlag("Count_BossBattle", 1);
                ScoreWin(EScore.BossWin, EScore.BossNoDamage);
                WinBoss(PlayerJourney.Act);
                ClientData.ClearQuest(QuestType.WinCombat, 1);
                return;
            case EStageType.Prologue:
                stage.AchieveGoal(StageGoal.EType.CombatWin, 0);
                stage.AchieveGoal(StageGoal.EType.WinWithinNTurn, RoundCounter);
                stage.AchieveGoal(StageGoal.EType.WinWithNOrMoreRemainingHP, Player.Health);
                if (LostHealth < 1)
                    stage.AchieveGoal(StageGoal.EType.WinWithoutLosingHealth, 0);
                break;
            default:
                return;
        }
        Achieve(EAchievement.BattleWin);
        if (RoundCounter <= 1)
            Achieve(EAchievement.EnemyWinOneTurn);
        ClientData.ClearQuest(QuestType.WinCombat, 1);
    }

    static void Achieve(EAchievement achievement) =>
        AchievementManager.SetAchievement(achievement, 1);

    static void ScoreWin(EScore win, EScore noDamage)
    {
        PlayerJourney.AchieveScore(win, 1);
        if (LostHealth < 1)
            PlayerJourney.AchieveScore(noDamage, 1);
    }

    static void WinBoss(int act)
    {
        int actIndex = act is > 0 and < Acts ? act : 0;
        var runes = Player.RunesWithEmpty;
        int Count(int rank) =>
            runes.Count(rune => rune.Key != RuneDef.KEY_EMPTY && rune.Rank == rank);

        for (int rank = 0; rank < 4; rank++)
            PlayerJourney.AchieveScore(EScore.RuneLow + rank, Count(rank));
        PlayerJourney.AchieveScore(
            EScore.RuneEmpty,
            runes.Count(rune => rune.Key == RuneDef.KEY_EMPTY)
        );
        PlayerJourney.AchieveScore(
            EScore.RemainHealthAct0 + actIndex,
            (int)(Player.Health / (float)Math.Max(1, Player.HealthMax) * 100)
        );
        Achieve(EAchievement.BossWin);
        if (Player.Health == Player.HealthMax)
            Achieve(EAchievement.Boss1WinMaxHP + actIndex);
        if (RoundCounter <= 1)
            Achieve(EAchievement.Boss1WinOneTurn + actIndex);
        if (act > 1)
            Player.SetFlag("WeeklyEnable", 0);
    }
}
