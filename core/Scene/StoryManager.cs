using SkiaSharp;

namespace MorvellanCore;

/// <summary>
/// A video is a still picture that is shown for so many seconds. Its sound track is a path, or
/// none.
/// </summary>
public sealed record VideoClip(Texture Still, float Seconds, string Sound = "");

/// <summary>clips by the name of the language that they are for</summary>
public class LocalizedVideoClipMap : Dictionary<string, VideoClip>;

/// <summary>one story: what is shown, said and heard</summary>
public record struct VideoAndCaption()
{
    public bool isPrologue;

    /// <summary>whether it shows its timeline object instead of a clip</summary>
    public bool isTimeline;
    public Template? timelineGO;

    /// <summary>
    /// The difficulty that must have been cleared before the collection plays it; of a prologue,
    /// its group.
    /// </summary>
    public int difficultyCondition;
    public string clipTitle = "";
    public VideoClip? clip;
    public LocalizedVideoClipMap subClipMap = [];
    public SKColor captionColor = SKColors.White;
    public bool showCaptions;
    public string[] captions = [];
    public Texture? screenshotTex;

    /// <summary>
    /// "" for none, "FROM_VIDEO" for the sound of the clip, else the path of a piece of music
    /// </summary>
    public string bgmpath = "";
    public float playbackSpeed = 1;
    public bool autoHide;
    public ScreenOrientation orientation = ScreenOrientation.Portrait;
    public bool applyAutoRotation;
}

/// <summary>keeps the stories of the game</summary>
public class StoryManager : Component
{
    public static StoryManager? Instance => Only<StoryManager>.Instance;

    public VideoAndCaption[] ChallengeVideos = [],
        VideoAndCaptions = [],
        PrologueVideos = [];
    public VideoAndCaption Trailer = new(),
        Cutscene = new();

    protected override void OnCreate() => Only<StoryManager>.KeepNewest(this);
}
