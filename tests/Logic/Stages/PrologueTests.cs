namespace Morvellan.Tests;

public sealed class PrologueTests : RunTest
{
    /// <summary>
    /// One successful random attempt proves that a stage's goals can all be reached.
    /// </summary>
    [Fact]
    public void Every_stage_can_be_won_with_all_its_stars()
    {
        foreach (var group in StageManager.PrologueGroups!)
        foreach (var stage in group.Stages)
            Assert.Contains(
                Enumerable.Range(0, 300),
                seed => Play(group.StageGroupId, stage, seed) == stage.StageGoals.Length
            );
    }

    static int Play(int group, Stage stage, int seed)
    {
        NewRun.StartPrologue(stage);
        ICombatScreen.Current = new RandomPlayer(seed);
        var visit = StageRuntime.Init(EStageType.Prologue, group, stage.StageId, EMapTile.EMPTY);
        Fight(visit).Play().GetAwaiter().GetResult();
        return visit.AchievedGoals.Count;
    }
}
