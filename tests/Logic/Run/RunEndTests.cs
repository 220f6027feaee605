/*
 * Checks how RunEnd.Report closes a run: it settles the score, stores the end and grants the
 * rewards, in an order that lets an interrupted end be taken up again. The tests start a run of
 * their own with NewRun and read the outcome from the achievements, the score and the save slot.
 */
using static MorvellanLogic.AchievementManager;

namespace Morvellan.Tests;

public sealed class RunEndTests
{
    [Fact]
    public async Task A_repeated_report_settles_and_grants_once()
    {
        NewRun.Start(2, -1);
        await RunEnd.Report(EGameEndType.Win);
        // Read after the first report, because the rank achievement to look for depends on the
        // settled score.
        int score = PlayerJourney.GetTotalScore();
        var rank = Enum.Parse<EAchievement>($"Rank{PlayerJourney.GetScoreRank()}");

        await RunEnd.Report(EGameEndType.Win);

        Assert.Equal(score, PlayerJourney.GetTotalScore());
        Assert.All(
            [rank, EAchievement.GameClear, EAchievement.ClearSliver],
            it => Assert.Equal(1, GetAchievement(it))
        );
    }

    [Fact]
    public async Task A_run_is_stored_as_ended_before_anything_is_granted()
    {
        SaveSlot.LoadSlots();
        SaveSlot.Current!.NewSave(isFirst: false);
        NewRun.Start(1, -1);
        // Puts a valid run with a checkpoint on disk first, so that the end has something to
        // replace and the lost checkpoint can be seen.
        await SaveSlot.Current.Save(isValid: true, isCheckPoint: true, fullSave: true);

        Assert.True(await RunEnd.Report(EGameEndType.Defeat));

        // Without the group that erased the run, the files are those of the moment before.
        SaveManager.DeleteFile("SaveData-001", 0);
        SaveSlot.Current.LoadData();
        // The older files already carry the defeat and no longer offer the checkpoint, so a
        // restart at that moment could not play on.
        Assert.Equal(
            (EGameEndType.Defeat, false),
            (SaveSlot.Current.PendingEnd, SaveSlot.Current.HasCheckPoint)
        );
        // The mark for granted rewards is still missing there, which shows that the end was
        // written before the granting.
        Assert.Null(SaveSlot.Current.GetPlayerData()!["flags"]!["EndGranted"]);
    }

    [Theory]
    [InlineData(1000, 4, -1, 2500)]
    [InlineData(2000, 6, 10, 6400)]
    [InlineData(5, 0, -1, 2)]
    public void Experience_is_the_score_with_both_bonuses(
        int score,
        int difficulty,
        int gateway,
        int exp
    ) => Assert.Equal(exp, ClientData.GetRunExp(score, difficulty, gateway));
}
