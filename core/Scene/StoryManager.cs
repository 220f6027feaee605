using SkiaSharp;

namespace MorvellanCore;

/// <summary>The pictures of a story: one full-screen scene for each caption.</summary>
public sealed record VideoClip(params Template[] Scenes);

/// <summary>Video clips by language name.</summary>
public class LocalizedVideoClipMap : Dictionary<string, VideoClip>;

/// <summary>One story: its scenes, captions and music.</summary>
public record struct VideoAndCaption()
{
    public bool isPrologue;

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

    /// <summary>The path of the music, or "" to leave the current music playing.</summary>
    public string bgmpath = "";
    public float playbackSpeed = 1;

    /// <summary>Whether a story without captions closes after its last scene.</summary>
    public bool autoHide;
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
