/*
 * Checks the stage data and the rules around it, from the parser's handling of broken JSON to the
 * goals of a single visit. The parser tests build small files around the Fight fragment and read
 * the reports from the log that the fixture captures. The other tests inspect the real journey and
 * prologue data through StageManager, or drive a StageRuntime directly. They guard what other code
 * relies on, such as ids that equal indexes, distinct monster slots and fixed group sizes.
 */
namespace Morvellan.Tests;

public sealed class StageTests : IDisposable
{
    /// <summary>
    /// A property without braces around it, so that it can be spliced into the stage objects below.
    /// </summary>
    const string Fight = """ "Enemies": [{ "MonsterKey": "Nono" }] """;

    /// <summary>
    /// xUnit creates a new instance for each case, so a case sees its own capture, which Dispose
    /// ends.
    /// </summary>
    readonly LogLines log = new();

    public void Dispose() => log.Dispose();

    [Theory]
    [InlineData("""{ "StageId": 5 }""", "Error from Stage('5') : 'Enemies' is missing!")]
    [InlineData(
        """{ "StageId": 5, "ForceDrawElements": ["R", "EX"], """ + Fight + "}",
        "Error from Stage('5') : Invalid Element Keyward ('EX')"
    )]
    [InlineData(
        """{ "StageId": 5, "Enemies": [{ "MonsterKey": "Nono", "MonsterHP": [3] }] }""",
        "Error from StageMonster('Nono') : 'MonsterHP' is missing!"
    )]
    [InlineData(
        """{ "StageId": 1, """ + Fight + "}",
        "Same stage id('1') is detected in StageGruop('0')"
    )]
    [InlineData("""{ "StageId": 5, "Enemies": null }""", "Stage 1: ")]
    [InlineData("""{ "StageId": "x", """ + Fight + "}", "Stage 1: ")]
    public void A_broken_stage_is_reported_and_the_others_stay(string broken, string message)
    {
        // The broken stage stands between two good ones, so the test shows that parsing goes on
        // after it. The last stage has no enemies, which a dummy may lack. With $$ only double
        // braces interpolate, and the single ones stay JSON.
        var groups = StageManager.Parse(
            $$"""
            { "StageGroups": [{ "StageGroupId": 0, "Stages": [
                { "StageId": 1, {{Fight}} }, {{broken}}, { "StageId": 2, "IsDummyStage": true }
            ] }] }
            """,
            false
        );

        // One stage with id 1 must also remain in the case where the broken entry repeats that id.
        Assert.Equal([1, 2], groups!.Single().Stages.Select(stage => stage.StageId));
        // Only the start of the first error is compared, so the text after "Stage 1: " may vary.
        Assert.StartsWith(message, log.Errors.First());
    }

    [Fact]
    public void Two_groups_with_one_id_make_a_file_useless()
    {
        string twin = $$"""{ "StageGroupId": 3, "Stages": [{ "StageId": 0, {{Fight}} }] }""";

        // A repeated group id costs the whole file, unlike a broken stage, which costs only
        // itself.
        Assert.Null(StageManager.Parse($$"""{ "StageGroups": [{{twin}}, {{twin}}] }""", false));
        Assert.Contains("Same stage group id('3') is detected", log.Errors);
    }

    /// <summary>Runs store stages by index, and every monster needs its own slot.</summary>
    [Fact]
    public void The_stages_of_a_run_can_all_be_fought()
    {
        foreach (
            var groups in new[]
            {
                StageManager.GetJourneyStageGroups(),
                StageManager.GetJourneyEliteStageGroups(),
                StageManager.GetJourneyBossStageGroups(),
            }
        )
        {
            // Ids must run 0, 1, 2 and so on in array order, for groups and for the stages within
            // each. A gap or a swap would make an index lead to a different stage than its id.
            Assert.Equal(Enumerable.Range(0, groups!.Length), groups.Select(g => g.StageGroupId));
            foreach (var group in groups)
                Assert.Equal(
                    Enumerable.Range(0, group.Stages.Length),
                    group.Stages.Select(stage => stage.StageId)
                );
        }
        foreach (
            var stage in StageManager
                .GetAllJourneyStages()
                .Select(found => StageManager.GetStage(found.Item1, found.Item2, found.Item3)!)
                .Concat(StageManager.PrologueGroups!.SelectMany(group => group.Stages))
        )
        {
            var slots = stage.Enemies.Select(enemy => enemy.Position).ToArray();
            // Distinct drops repeats, so the two sequences are equal only if no slot occurs twice:
            // [0, 1, 1] would shrink to [0, 1] and fail.
            Assert.Equal(slots.Distinct(), slots);
            Assert.All(stage.Enemies, e => Assert.NotNull(EnemyManager.GetMonster(e.MonsterKey)));
        }
    }

    /// <summary>
    /// Camps are dealt group by group, so a group of another size would shift camps between acts.
    /// </summary>
    [Fact]
    public void Each_act_finds_its_own_camps()
    {
        // Position in the list is the group's index and the number its count of stages. Adding or
        // removing a camp therefore means changing these numbers along with the code that deals
        // the camps.
        Assert.Equal([5, 7, 9, 11, 16], Sizes(StageManager.GetJourneyStageGroups()));
        Assert.Equal([1, 1, 1, 2, 2], Sizes(StageManager.GetJourneyEliteStageGroups()));
        Assert.Equal([2, 2, 2], Sizes(StageManager.GetJourneyBossStageGroups()));

        static IEnumerable<int> Sizes(StageGroup[]? groups) =>
            groups!.Select(group => group.Stages.Length);
    }

    /// <summary>Beating an elite counts for quests, so none may hide in an ordinary fight.</summary>
    [Fact]
    public void Ordinary_camps_hold_no_elite() =>
        Assert.All(
            StageManager
                .GetJourneyStageGroups()!
                .SelectMany(group => group.Stages)
                .SelectMany(stage => stage.Enemies),
            enemy =>
                Assert.Equal(EEnemyType.Normal, EnemyManager.GetMonster(enemy.MonsterKey)!.Type)
        );

    /// <summary>
    /// Within a group the stage number rises by one, and after the last stage the next group starts
    /// at 1. The end of the prologue yields group 6, while an unknown stage leads back to the
    /// beginning.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 1, 2)]
    [InlineData(1, 9, 2, 1)]
    [InlineData(5, 5, 6, 1)] // This is the last stage.
    [InlineData(7, 1, 1, 1)] // This stage does not exist.
    public void The_prologue_has_an_order(int stageGroup, int stage, int nextGroup, int next) =>
        Assert.Equal((nextGroup, next), StageManager.GetNextPrologueStageId(stageGroup, stage));

    [Fact]
    public void A_visit_counts_the_goals_it_reaches()
    {
        var visit = new StageRuntime
        {
            StageType = EStageType.Prologue,
            StageGroupId = 1,
            StageId = 1,
        };
        int notified = 0;
        void Count() => notified++;
        // The event is static and outlives this visit, so the handler has to be removed again, or
        // achievements in later tests would still call it.
        StageRuntime.OnAchieved += Count;

        visit.AchieveGoal(StageGoal.EType.WinWithinNTurn, 3);
        visit.AchieveGoal(StageGoal.EType.WinWithinNTurn, 2);
        visit.AchieveGoal(StageGoal.EType.CombatWin, 0);
        visit.AchieveGoal(StageGoal.EType.CombatWin, 0);
        visit.AchieveGoal(StageGoal.EType.UseWound, 0);
        StageRuntime.OnAchieved -= Count;

        // Five calls leave two entries, in the order in which the goals were reached and without a
        // repeat for the second CombatWin. The event fires three times, so it can't be used to
        // count distinct goals.
        Assert.Equal([1, 0], visit.AchievedGoals);
        Assert.Equal(3, notified);
    }

    [Fact]
    public void A_visit_to_no_stage_is_empty()
    {
        // Group 99 does not exist. Init answers with an empty visit of stage -1 instead of
        // throwing.
        var visit = StageRuntime.Init(EStageType.Journey, 99, 0, default);

        Assert.Equal((-1, null), (visit.StageId, visit.playerCombat));
        Assert.Empty(visit.Enemies);
    }
}
