/*
 * Builds the catalogue of stories from the scene arrays. CreateManager fills a new StoryManager on
 * each call; Prologue and Challenge go through Story, which derives titles, captions and the still
 * from an id and its scenes, and then replace the condition it set. PopupStory pairs captions with
 * scenes by index, so both lists must keep the same order.
 */
namespace MorvellanUI;

/// <summary>All stories. The caption of a story's scene N is the term "Story/#Id_N".</summary>
public static class Stories
{
    /// <summary>The condition of a story that is never locked.</summary>
    public const int NoCondition = -1;

    /// <summary>
    /// Here still is an index from 0 into the story's scenes, whereas the caption terms count from
    /// 1.
    /// </summary>
    public static StoryManager CreateManager() =>
        new()
        {
            Trailer = Story("Trailer", OpeningScenes.Inkwell, still: 3, "Title"),
            Cutscene = Story("Cutscene", OpeningScenes.SettingOut, still: 0, "MapDusk"),
            PrologueVideos =
            [
                Prologue(1, PrologueScenes.Pupil, still: 2),
                Prologue(2, PrologueScenes.RoomForTwo, still: 1),
                Prologue(3, PrologueScenes.Bedtime, still: 2),
                Prologue(4, PrologueScenes.LostProperty, still: 1),
                Prologue(5, PrologueScenes.LastLesson, still: 1),
            ],
            ChallengeVideos =
            [
                Challenge(0, ChallengeScenes.BlankPage, still: 1, "MapNight"),
                Challenge(1, ChallengeScenes.Puddle, still: 0, "Merchant"),
                Challenge(2, ChallengeScenes.Whale, still: 0, "MapDusk"),
                Challenge(3, ChallengeScenes.Paws, still: 1, "MapNight"),
                Challenge(4, ChallengeScenes.Question, still: 1, "Lake"),
                Challenge(5, ChallengeScenes.LastPage, still: 0, "Title"),
            ],
        };

    /// <summary>
    /// The group serves both as part of the id and as the condition, so renumbering a prologue also
    /// changes its terms and its still's name.
    /// </summary>
    static VideoAndCaption Prologue(int group, StoryScene[] scenes, int still) =>
        Story($"Prologue{group}", scenes, still, "Lake") with
        {
            isPrologue = true,
            difficultyCondition = group,
        };

    /// <summary>
    /// Difficulty 0 is a condition like the others, which is why NoCondition has to be a different
    /// number.
    /// </summary>
    static VideoAndCaption Challenge(
        int difficulty,
        StoryScene[] scenes,
        int still,
        string music
    ) =>
        Story($"Challenge{difficulty}", scenes, still, music) with
        {
            difficultyCondition = difficulty,
        };

    /// <summary>
    /// With the id "Prologue1", the first scene gets the caption "Story/#Prologue1_1". An index in
    /// still beyond the last scene throws here, while the manager is being created, and not when
    /// the story plays.
    /// </summary>
    static VideoAndCaption Story(string id, StoryScene[] scenes, int still, string music) =>
        new()
        {
            difficultyCondition = NoCondition,
            clipTitle = $"Story/#{id}_Title",
            clip = new([.. scenes.Select(scene => (Template)scene.Build)]),
            showCaptions = true,
            captions = [.. scenes.Select((_, index) => $"Story/#{id}_{index + 1}")],
            captionColor = Cream,
            screenshotTex = new($"Story/{id}", scenes[still].PaintStill),
            bgmpath = music,
        };
}
