/*
 * Holds what the account has seen and cleared: tutorials, the intro, achievements, unlocks and
 * prologue stages. Reads go through Node, where a value in Written hides the one that the
 * listeners delivered; Write fills Written and sends the value on. Prologue results take another
 * way: ReportPrologue only asks the server, and the new record is read from the followed node.
 * ProloguesChanged compares two states of that node and raises the update events.
 */
namespace MorvellanLogic;

/// <summary>Tutorials, achievements and the prologue.</summary>
partial class ClientData
{
    /// <summary>
    /// A missing flag reads as false, so a fresh account counts as new only once ReadOnce has
    /// written true.
    /// </summary>
    public static bool IsFirstUser => Node("isNewUser").Flag == true;
    public static bool IsIntroWatched => Node("isIntroWatched").Flag == true;

    public static void SetIsNewUser(bool value) => Write("isNewUser", value);

    public static void SetIntroWatched() => Write("isIntroWatched", true);

    public static bool CheckTutorial(string? name) =>
        name is not (null or "" or "None") && Node("tutorials/" + name).Flag == true;

    public static void SaveTutorial(string? name, bool value)
    {
        // CheckTutorial reads these same names as not seen, so nothing is stored or tracked for
        // them.
        if (name is null or "" or "None")
            return;
        Write("tutorials/" + name, value);
        CustomAnalyticsManager.OnNoInteractionTutorial(name);
    }

    /// <summary>Lets all tutorials play again until the next sign-in.</summary>
    public static void ResetTutorial()
    {
        // Node looks in Written by full path, so the children of "tutorials" can lack what was
        // saved in this session; the union adds those paths. Only Written changes and nothing is
        // sent, so the server keeps its marks. ToArray collects the paths before the loop writes
        // to the dictionary they come from.
        var seen = Node("tutorials").Children.Select(tutorial => "tutorials/" + tutorial.Key);
        foreach (
            string path in seen.Union(
                    Current.Written.Keys.Where(path => path.StartsWith("tutorials/"))
                )
                .ToArray()
        )
            Current.Written[path] = Snapshot.Missing;
    }

    /// <summary>
    /// This bypasses Write, so Written does not hold the new value.
    /// </summary>
    public static void UpdateAchieveValue(int id, int value) =>
        FirebaseDatabase.SetUserValue($"achieves/{id}/value", value);

    public static Task<IBCurrentStatus> LoadUnlock() => MorvellanFirestore.LoadUnlock();

    /// <summary>Stores a value of the unlock status. Without an account nothing is stored.</summary>
    public static Task UpdateUnlock(string condition, int value) =>
        IsInitalized ? MorvellanFirestore.SaveUnlock(condition, value) : Task.CompletedTask;

    /// <inheritdoc cref="UpdateUnlock"/>
    public static Task UpdateUnlockItem(
        string itemType,
        string id,
        params (string Name, object Value)[] parameters
    ) =>
        IsInitalized
            ? MorvellanFirestore.SaveUnlockItem(itemType, id, parameters)
            : Task.CompletedTask;

    public static long AchievedStarCount =>
        PrologueStages(Node("Prologues")).Sum(stage => stage.Record["starCount"].Whole ?? 0);
    public static long ReceivedStarCount =>
        Node("Prologues/StarCounts/Received20240830").Whole ?? 0;
    public static long RequiredStarCount =>
        Node("GlobalVariables/Prologue/StarCountForReward").Whole ?? 1000;

    public static bool IsProloguePassed(int groupId, int stageId) =>
        Node($"Prologues/{groupId}/{stageId}/isCleared").Flag == true;

    public static int GetPrologueStarCount(int groupId, int stageId) =>
        Node($"Prologues/{groupId}/{stageId}/starCount").Int ?? 0;

    /// <summary>
    /// Groups and stages count from 1, so the number of stages is also the id of the last one, and
    /// only that one is checked. Group 2 with 10 stages reads "Prologues/2/10/isCleared". An id
    /// outside the list gives false.
    /// </summary>
    public static bool IsPrologueGroupCleared(int groupId) =>
        StageManager.PrologueGroups?.ElementAtOrDefault(groupId - 1) is { } group
        && IsProloguePassed(groupId, group.Stages.Count());

    /// <summary>(-1, -1) while no stage is cleared.</summary>
    public static (int GroupId, int StageId) GetLastClearedPrologueStage() =>
        PrologueStages(Node("Prologues"))
            .Where(stage => stage.Record["isCleared"].Flag == true)
            .Select(stage => (stage.Group, stage.Stage))
            .LastOrDefault((-1, -1));

    /// <summary>
    /// The experience is -1 if there was nothing to report, and -2 if the server has refused. The
    /// record changes only through the server, so a failed report can simply be repeated.
    /// </summary>
    public static async Task<(long NewStarCount, long GainExp)> ReportPrologue(
        int groupId,
        int stageId,
        bool passed,
        IReadOnlyCollection<int> achieves
    )
    {
        int starCount = Math.Min(achieves.Count, Economy.Prologue.StarsPerFight);
        // Only a first clear or a better one is reported. With 2 stars on record, 2 achieves
        // return (0, -1) and 3 go to the server.
        if (
            !passed
            || IsProloguePassed(groupId, stageId)
                && GetPrologueStarCount(groupId, stageId) >= achieves.Count
        )
            return (0, -1);
        MeasurementManager.TrackEventFirebase($"Prologue_{groupId}_{stageId}");
        var answer = await FirebaseDatabase.CallHttpsFunction(
            "ReportPrologue",
            new
            {
                groupId,
                stageId,
                isCleared = true,
                starCount,
            }
        );
        // An accepted answer that lacks the numbers gives (0, 0), distinct from -1 and -2.
        return answer.IsSuccess
            ? (answer["newStarCount"].Whole ?? 0, answer["gainExp"].Whole ?? 0)
            : (0, -2);
    }

    public static Task<int> ReqeustPrologueReward() =>
        FirebaseDatabase.CallForCode("RequestPrologueReward", new { NewPath = true });

    /// <summary>
    /// Keys that are not numbers, such as "StarCounts", are skipped, and the filter runs before
    /// int.Parse, which would throw on them. The order is that of Children, and
    /// GetLastClearedPrologueStage depends on it.
    /// </summary>
    static IEnumerable<(int Group, int Stage, Snapshot Record)> PrologueStages(
        Snapshot prologues
    ) =>
        from chapter in prologues.Children
        from stage in chapter.Children
        where int.TryParse(chapter.Key, out _) && int.TryParse(stage.Key, out _)
        select (int.Parse(chapter.Key), int.Parse(stage.Key), stage);

    static void ProloguesChanged(Snapshot before, Snapshot now)
    {
        foreach (var (group, stage, _) in PrologueStages(now))
            if (Differs(before, now, $"{group}/{stage}"))
                OnUpdatePrologue?.Invoke(group, stage);
        // The loop above passes over this child because its key is no number, so it needs its own
        // comparison.
        if (Differs(before, now, "StarCounts"))
            OnUpdatePrologueStarCount?.Invoke();
    }
}
