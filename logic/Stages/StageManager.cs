/*
 * Loads the four stage files when the class is first used and finds stages by type, group id and
 * stage id. Load reads a file, Parse deserializes and validates it, and the result stays in a
 * static field. A file that fails leaves null there, which lookups treat as having no stages. The
 * prologue methods work out progress from the ids, not from the order in the file.
 */
using System.Text.Json;

namespace MorvellanLogic;

/// <summary>The stages of all fights, loaded from assets/stages.</summary>
public static class StageManager
{
    /// <summary>
    /// Must stay above the stage fields: static initializers run in textual order, and Load needs
    /// these options. An explicit null for a non-nullable member throws here, so validation can
    /// read array lengths without null checks.
    /// </summary>
    static readonly JsonSerializerOptions options = new(MorvellanJson.Options)
    {
        RespectNullableAnnotations = true,
    };

    static readonly StageGroup[]? prologueStages = Load("prologue", true),
        journeyStages = Load("normal"),
        journeyEliteStages = Load("elite"),
        journeyBossStages = Load("boss");

    /// <summary>
    /// A copy of the array, though its groups are shared. The journey getters return the stored
    /// array itself.
    /// </summary>
    public static StageGroup[]? PrologueGroups => prologueStages?.ToArray();

    public static StageGroup[]? GetJourneyStageGroups() => journeyStages;

    public static StageGroup[]? GetJourneyEliteStageGroups() => journeyEliteStages;

    public static StageGroup[]? GetJourneyBossStageGroups() => journeyBossStages;

    public static Stage? GetStage(EStageType type, int StageGroupId, int StageId) =>
        Array.Find(Groups(type) ?? [], group => group.StageGroupId == StageGroupId) is { } found
            ? Array.Find(found.Stages, stage => stage.StageId == StageId)
            : null;

    public static IEnumerable<(EStageType Type, int Group, int Stage)> GetAllJourneyStages() =>
        from type in new[] { EStageType.Journey, EStageType.JourneyElite, EStageType.JourneyBoss }
        from stageGroup in Groups(type) ?? []
        from stage in stageGroup.Stages
        select (type, stageGroup.StageGroupId, stage.StageId);

    /// <summary>
    /// A group id beyond the last one also counts as last. With groups 1 to 3, (4, 1) gives true
    /// and any stage of group 2 gives false.
    /// </summary>
    public static bool IsLastPrologueStage(int StageGroupId, int StageId) =>
        !Prologue.Any(group => group.StageGroupId > StageGroupId)
        && (
            PrologueGroup(StageGroupId) == null || IsLastPrologueStageOfGroup(StageGroupId, StageId)
        );

    /// <summary>
    /// An unknown group yields null, which is not equal to false, so the answer is false.
    /// </summary>
    public static bool IsLastPrologueStageOfGroup(int StageGroupId, int StageId) =>
        PrologueGroup(StageGroupId)?.Stages.Any(stage => stage.StageId > StageId) == false;

    public static int GetPrologueStageCount(int StageGroupId) =>
        PrologueGroup(StageGroupId)?.Stages.Length ?? 0;

    /// <summary>
    /// The next stage. After the last one, returns stage 1 of a group that does not exist.
    /// </summary>
    public static (int StageGroupId, int StageId) GetNextPrologueStageId(
        int StageGroupId,
        int StageId
    )
    {
        var first = (1, 1);
        // The id returned after the last stage names no stage, so passing it back in starts again
        // at (1, 1).
        if (GetStage(EStageType.Prologue, StageGroupId, StageId) == null)
            return first;
        if (IsLastPrologueStage(StageGroupId, StageId))
            return (StageGroupId + 1, 1);
        // Tuples compare by group first and then by stage, so (1, 3) comes before (2, 1) wherever
        // the file puts them. Stages with id 0 are passed over.
        var following =
            from stageGroup in Prologue
            from stage in stageGroup.Stages
            let place = (stageGroup.StageGroupId, stage.StageId)
            where stage.StageId > 0 && place.CompareTo((StageGroupId, StageId)) > 0
            orderby place
            select place;
        // The fallback applies when the later groups hold only stages with id 0.
        return following.FirstOrDefault(first);
    }

    static StageGroup[] Prologue => prologueStages ?? [];

    static StageGroup? PrologueGroup(int id) =>
        Array.Find(Prologue, group => group.StageGroupId == id);

    static StageGroup[]? Groups(EStageType type) =>
        type switch
        {
            EStageType.Journey => journeyStages,
            EStageType.JourneyElite => journeyEliteStages,
            EStageType.JourneyBoss => journeyBossStages,
            EStageType.Prologue => prologueStages,
            _ => null,
        };

    /// <summary>Logs an error and returns null if the file is missing or invalid.</summary>
    static StageGroup[]? Load(string file, bool isPrologue = false)
    {
        string path = Assets.Path($"stages/{file}.json");
        // An exception that escaped from here would fail the static initializer and make the whole
        // class unusable, so one broken file costs only its own stages.
        try
        {
            return Parse(File.ReadAllText(path), isPrologue);
        }
        catch (Exception error)
        {
            Assets.ReportBroken(path, error.Message);
            return null;
        }
    }

    /// <summary>
    /// Malformed JSON throws to the caller, while a failed validation logs and returns null.
    /// </summary>
    public static StageGroup[]? Parse(string json, bool isPrologue)
    {
        if (isPrologue)
            MorvellanCoreUtil.Log($"Prologue Json: \n{json}");
        var stages = JsonSerializer.Deserialize<StageArray>(json, options);
        if (stages == null)
            MorvellanCoreUtil.LogError("?????");
        // Comparing with true covers both a document that is the JSON literal null and one that
        // fails its check.
        if (stages?.IsValid(isPrologue) != true)
        {
            MorvellanCoreUtil.LogError("Failed to load stages");
            return null;
        }
        MorvellanCoreUtil.Log($"Successfully load stages : {stages.StageGroups.Length}");
        return stages.StageGroups;
    }
}
