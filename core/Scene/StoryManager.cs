using SkiaSharp;

namespace MorvellanCore;

/// <summary>
/// A video, represented by a still picture and a duration. Sound is the path of its sound track, or
/// empty.
/// </summary>
public sealed record VideoClip(Texture Still, float Seconds, string Sound = "");

/// <summary>Video clips by language name.</summary>
public class LocalizedVideoClipMap : Dictionary<string, VideoClip>;

/// <summary>One story: its video, captions and music.</summary>
public record struct VideoAndCaption()
{
    public bool isPrologue;

    /// <summary>Whether the story shows timelineGO instead of a clip.</summary>
    public bool isTimeline;
    public Template? timelineGO;

    /// <summary>
    /// The difficulty that must be cleared before the collection plays the story. For a prologue,
    /// this is its group.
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
    /// The path of the music, "FROM_VIDEO" for the clip's own sound, or "" for none.
    /// </summary>
    public string bgmpath = "";
    public float playbackSpeed = 1;
    public bool autoHide;
    public ScreenOrientation orientation = ScreenOrientation.Portrait;
    public bool applyAutoRotation;
}

/// <summary>Holds the game's stories.</summary>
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
