/*
 * Holds the audio sources of one piece under a node of their own and moves them as one: volume and
 * time are written to all sources, while time, name and isPlaying are read from the first. A
 * public Init must come before Play and Stop. Both overloads end in the private one, which adds
 * the node that owns the fades. Play and Stop each end the other's tween, kept in fadePlay and
 * fadeStop, before they start their own.
 */
namespace MorvellanCore;

/// <summary>
/// One piece of music: either looping layers that start together, or the sound of a video.
/// </summary>
public sealed class MorvellanBGM
{
    public bool ignorePlayByStack;
    public Node? gameObject;
    public AudioSource[]? audioSources;
    public Tween? fadePlay,
        fadeStop;

    /// <summary>
    /// Kept apart from the sources, so that a fade has a value to read and write even when there
    /// are none.
    /// </summary>
    float _volume;

    public string name =>
        audioSources is [var first, ..] ? first.Clip?.Name ?? "" : "noaudiosource";

    public float volume
    {
        get => _volume;
        set
        {
            _volume = value;
            foreach (var source in audioSources ?? [])
                source.Volume = value;
        }
    }

    /// <summary>The playback position in seconds.</summary>
    public float time
    {
        get => audioSources is [var first, ..] ? first.Time : 0;
        set
        {
            foreach (var source in audioSources ?? [])
                source.Time = value;
        }
    }

    public bool isPlaying => audioSources is [{ IsPlaying: true }, ..];

    public void Init(AudioClip[] clips, MixerGroup mixer, Node parent, bool _ignorePlayByStack) =>
        Init(
            "BGM",
            [
                .. clips.Select(clip => new AudioSource
                {
                    Clip = clip,
                    Loop = true,
                    Output = mixer,
                    Volume = 0,
                }),
            ],
            parent,
            _ignorePlayByStack
        );

    /// <summary>
    /// Without a player the list of sources is empty rather than null, so Play and Stop still run
    /// their fades, only without sound.
    /// </summary>
    public void Init(
        VideoPlayer? videoPlayer,
        MixerGroup mixer,
        Node parent,
        bool _ignorePlayByStack
    )
    {
        var source = new AudioSource { Output = mixer, Volume = 0 };
        Init("BGMVideoAudio", videoPlayer == null ? [] : [source], parent, _ignorePlayByStack);
        videoPlayer?.Sound = source;
    }

    public void Play(float fade)
    {
        // A fade-out that still runs must end before the sources restart, or it would go on
        // lowering the volume and stop them later.
        fadeStop?.Complete();
        fadePlay?.Kill();
        if (audioSources == null)
            return;
        foreach (var source in audioSources)
        {
            source.Volume = 0;
            source.Time = 0;
            source.Play();
            Log.Info($"Sound Play : {NameOf(source)}");
        }
        fadePlay = FadeTo(1, fade);
    }

    public void Stop(float fade)
    {
        fadePlay?.Complete();
        fadeStop = FadeTo(0, fade)
            .Then(() =>
            {
                // The sources stop only when the fade is over; stopping them at once would cut the
                // music off.
                foreach (var source in audioSources ?? [])
                {
                    source.Stop();
                    Log.Info($"Sound Stop : {NameOf(source)}");
                }
            });
    }

    /// <summary>
    /// A piece that ignores the stack stays silent when PlayPreviousBGM returns to it, although it
    /// becomes the current one.
    /// </summary>
    public void PlayByStack(float fade)
    {
        if (!ignorePlayByStack)
            Play(fade);
    }

    void Init(string name, AudioSource[] sources, Node parent, bool ignoresStack)
    {
        ignorePlayByStack = ignoresStack;
        audioSources = sources;
        gameObject = parent.Add(new Node { Name = name, Components = sources });
    }

    /// <summary>Fades the volume. The tween ends when this music's node is destroyed.</summary>
    Tween FadeTo(float goal, float fade) =>
        Tween.To(() => volume, value => volume = value, goal, fade).OwnedBy(gameObject!);

    static string NameOf(AudioSource source) =>
        source.Clip is { Name: not "" } clip ? clip.Name : "Video Audio";
}
