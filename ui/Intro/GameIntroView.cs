namespace MorvellanUI;

/// <summary>
/// The screen through which every run is entered. The start's penalties, rewards and opening event
/// open above it.
/// </summary>
public sealed partial class GameIntroView : View
{
    readonly AshmereBGM music = new() { clippaths = ["RunIntro"] };
    bool isLoading;

    public static GameIntroView? Instance => Only<GameIntroView>.Instance;

    /// <summary>
    /// Whether a run is being entered, up to the last of its start penalties. The menu does not
    /// offer to leave meanwhile.
    /// </summary>
    public static bool WhileLoading => Instance is { isLoading: true };

    static bool IsNew =>
        SaveSlot.Current?.StartType is not (EStartType.Load or EStartType.CheckPoint);

    /// <summary>An account's first run begins with a story, which has music of its own.</summary>
    static bool BeginsWithStory => IsNew && !ClientData.IsIntroWatched;

    /// <summary>Shows the text or the story, then applies what the way of entering asks for.</summary>
    public async Task Begin(EStartType startType, CancellationToken stop)
    {
        isLoading = true;
        await Read(stop);
        await RunIntro.Begin(startType, stop);
        isLoading = false;
    }

    /// <summary>
    /// Waits until the text has been shown long enough to read, or the player clicks. Where the run
    /// begins with a story, waits for that instead.
    /// </summary>
    public async Task Read(CancellationToken stop)
    {
        if (BeginsWithStory && StoryManager.Instance is { } stories)
        {
            await PopupStory.Play(stories.Cutscene, stop);
            ClientData.SetIntroWatched();
            if (!ClientData.IsFirstUser)
                music.PlayBGM();
            return;
        }
        await Frames.Until(() => Visibility == EVisibility.Visible, stop);
        double end = Clock.RealNow + (IsNew ? 3.5 : 1.2);
        await Frames.Until(() => Clock.RealNow >= end || Pointer.WentUp(), stop);
    }

    protected override void OnCreate() => Only<GameIntroView>.KeepNewest(this);

    protected override void OnDisable() => isLoading = false;

    protected override void OnEnable()
    {
        // A climb that goes on is entered quickly, so its few words stand in full from the beginning.
        ShowTime = IsNew ? .6f : .2f;
        heading.Term = $"ViewIntro/#{(IsNew ? "New" : "Continue")}_Title";
        (heading.At, heading.TextSize) = IsNew ? ((540, 1180), 56) : ((540, 1360), 72);
        sheet.Active = text.Active = IsNew;
        if (!BeginsWithStory)
            music.PlayBGM();
    }
}
