using SkiaSharp;

namespace MorvellanCore;

/// A video is a still picture that is shown for so many seconds. Its sound track is a path, or none.
public sealed record VideoClip(Texture Still, float Seconds, string Sound = "");

/// clips by the name of the language that they are for
public class LocalizedVideoClipMap : Dictionary<string, VideoClip>;

/// one story: what is shown, said and heard
public record struct VideoAndCaption()
{
    public bool isPrologue;

    /// whether it shows its timeline object instead of a clip
    public bool isTimeline;
    public Template? timelineGO;

    /// The difficulty that must have been cleared before the collection plays it; of a prologue, its group.
    public int difficultyCondition;
    public string clipTitle = "";
    public VideoClip? clip;
    public LocalizedVideoClipMap subClipMap = [];
    public SKColor captionColor = SKColors.White;
    public bool showCaptions;
    public string[] captions = [];
    public Texture? screenshotTex;

    /// "" for none, "FROM_VIDEO" for the sound of the clip, else the path of a piece of music
    public string bgmpath = "";
    public float playbackSpeed = 1;
    public bool autoHide;
    public ScreenOrientation orientation = ScreenOrientation.Portrait;
    public bool applyAutoRotation;
}

/// keeps the stories of the game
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
