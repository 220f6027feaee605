namespace MorvellanLogic;

/// <summary>
/// The run's decks of enemy camps, from which each map takes what it needs. A deck holds pairs of
/// stage group and stage id, shuffled within each group, so that camps get stronger act by act.
/// </summary>
public sealed class CampData
{
    public List<int[]> campIndices = [];
    public List<int[]> campEliteIndices = [];
    public List<int[]> campBossIndices = [];
    public int offset;
    public int offsetElite;
    public int offsetBoss;

    /// <summary>A stage that replaces the next fight.</summary>
    public (EStageType StageType, int GroupId, int StageId) debugStage = (EStageType.None, -1, -1);

    public static CampData? Instance
    {
        get => RunState.Current.Camps;
        set => RunState.Current.Camps = value;
    }

    /// <summary>Deals the decks of a new run.</summary>
    public static void Init()
    {
        var normal = ShuffleCampGroup(StageManager.GetJourneyStageGroups());
        if (ClientData.IsFirstGameOfSeason)
            normal = [.. normal.OrderBy(camp => camp is not [0, 3])];
        Instance = new()
        {
            campIndices = normal,
            campEliteIndices = ShuffleCampGroup(StageManager.GetJourneyEliteStageGroups()),
            campBossIndices = ShuffleCampGroup(StageManager.GetJourneyBossStageGroups()),
        };
    }

    public static List<int[]> GetCampIndices(int count) =>
        Instance is { } decks ? Deal(0, decks.campIndices, ref decks.offset, count) : [];

    public static List<int[]> GetEliteCampIndices(int count) =>
        Instance is { } decks ? Deal(1, decks.campEliteIndices, ref decks.offsetElite, count) : [];

    public static List<int[]> GetBossCampIndices(int count) =>
        Instance is { } decks ? Deal(2, decks.campBossIndices, ref decks.offsetBoss, count) : [];

    static List<int[]> ShuffleCampGroup(StageGroup[]? list) =>
        [
            .. from stageGroup in list ?? []
            from stage in MorvellanCoreUtil.Shuffle(stageGroup.Stages.ToList())
            where !stage.IsDummyStage && stageGroup.StageGroupId >= 0
            select new[] { stageGroup.StageGroupId, stage.StageId },
        ];

    /// <summary>A deck that has run out starts again.</summary>
    static List<int[]> Deal(int kind, List<int[]> deck, ref int offset, int count)
    {
        List<int[]> camps = [];
        while (deck.Count > 0 && camps.Count < count)
            camps.Add([kind, .. deck[offset++ % deck.Count]]);
        return camps;
    }
}
