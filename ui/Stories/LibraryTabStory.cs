namespace MorvellanUI;

/// <summary>The collection's tab that lists all stories, to be watched again.</summary>
public sealed class LibraryTabStory : Node
{
    readonly ListView<VideoAndCaption> list = new(() => new LibraryStoryItem())
    {
        At = (540, 1145),
        Size = (1016, 1250),
        Spacing = 12,
        PaddingStart = 12,
        PaddingEnd = 40,
        Children = [new ScrollThumb()],
    };

    public LibraryTabStory() => (Pivot, Size) = (Vec2.Zero, (Scenery.Width, Scenery.Height));

    protected override Node[] Nodes => [list];

    protected override void OnEnable()
    {
        // A season begins with a week, and locks the stories of the climbs again.
        Watch(typeof(ClientData), nameof(ClientData.OnWeeklyRankChanged), list.Refresh);
        if (StoryManager.Instance is { } stories)
            list.Items =
            [
                stories.Trailer,
                stories.Cutscene,
                .. stories.PrologueVideos,
                .. stories.ChallengeVideos,
                .. stories.VideoAndCaptions,
            ];
    }
}
