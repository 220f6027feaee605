/*
 * Works through the stages that ClientData does not yet count as passed, in the order of the
 * groups and their stages. Play asks NextStage for the first open one, fights it unless it is a
 * dummy, and reports the pass, on which the next lookup depends. A fight that is not won sets
 * isStuck, which is not reset, so later calls on the same instance return at once.
 */
namespace Morvellan.Drivers;

/// <summary>
/// Plays the prologue in its order, for as long as the fighter solves its fights. A fight repeats
/// exactly, so a lost one is not tried again.
/// </summary>
public sealed class ProloguePlayer
{
    const int FightsPerDay = 3;

    bool isStuck;

    public async Task Play()
    {
        // Only real fights count towards the limit, so a call can pass three fights and several
        // dummy stages.
        for (int fights = 0; fights < FightsPerDay && !isStuck; )
        {
            if (NextStage() is not var (group, stage))
                return;
            var goals = new List<int>();
            if (!stage.IsDummyStage)
            {
                fights++;
                await AccountKeeper.Buy("play_prologue");
                isStuck = !await Fight(group, stage, goals);
            }
            if (!isStuck)
                await ClientData.ReportPrologue(group, stage.StageId, passed: true, goals);
        }
    }

    static (int Group, Stage Stage)? NextStage()
    {
        foreach (var group in StageManager.PrologueGroups ?? [])
        foreach (var stage in group.Stages)
            if (!ClientData.IsProloguePassed(group.StageGroupId, stage.StageId))
                return (group.StageGroupId, stage);
        return null;
    }

    static async Task<bool> Fight(int group, Stage stage, List<int> goals)
    {
        NewRun.StartPrologue(stage);
        var visit = StageRuntime.Init(EStageType.Prologue, group, stage.StageId, EMapTile.EMPTY);
        try
        {
            bool isWon = await Combat.Start(CombatData.Init(visit))!.Play();
            goals.AddRange(visit.AchievedGoals);
            return isWon;
        }
        catch (StalemateException)
        {
            // A stalemate counts as a loss.
            return false;
        }
        finally
        {
            Player.Clear();
        }
    }
}
