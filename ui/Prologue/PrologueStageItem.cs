namespace MorvellanUI;

/// <summary>An entry of the prologue: a fight, or the story that ends its group.</summary>
public sealed record PrologueStageItem(int StageGroupId, Stage Stage)
{
    public static IEnumerable<PrologueStageItem> All =>
        from chapter in StageManager.PrologueGroups ?? []
        from stage in chapter.Stages
        select new PrologueStageItem(chapter.StageGroupId, stage);

    public (int Group, int Stage) Id => (StageGroupId, Stage.StageId);

    public string TitleTerm => TermOf("Title");

    /// <summary>The term of the idea that the fight teaches.</summary>
    public string HintTerm => TermOf("Hint");

    public string TutorialName => TutorialNameOf(StageGroupId, Stage.StageId);

    public static string TutorialNameOf(int group, int stage) => $"PrologueG{group}S{stage}";

    public int StarCount => ClientData.GetPrologueStarCount(StageGroupId, Stage.StageId);

    public bool IsLast => StageManager.IsLastPrologueStage(StageGroupId, Stage.StageId);

    /// <summary>The story that the entry plays, or null for a fight.</summary>
    public VideoAndCaption? Story =>
        StoryManager
            .Instance?.PrologueVideos.Cast<VideoAndCaption?>()
            .FirstOrDefault(story =>
                Stage.IsDummyStage && story?.difficultyCondition == StageGroupId
            );

    public static PrologueStageItem? Find((int Group, int Stage) id) =>
        All.FirstOrDefault(item => item.Id == id);

    public static PrologueStageItem? Of(StageRuntime visit) =>
        Find((visit.StageGroupId, visit.StageId));

    string TermOf(string part) => $"Prologue/#PrologueStage_{StageGroupId}_{Stage.StageId}_{part}";
}
