namespace MorvellanEngine;

/// <summary>Plays sounds. They stop when the node is deactivated or destroyed.</summary>
public sealed class AudioSource : Component
{
    readonly List<Voice> oneShots = [];
    Voice? voice;
    float start;

    public AudioClip? Clip { get; set; }

    /// <summary>The mixer group whose volume is multiplied with this source's.</summary>
    public MixerGroup? Output { get; set; }

    public bool Loop { get; set; }

    /// <summary>The volume, from 0 to 1.</summary>
    public float Volume
    {
        get;
        set
        {
            field = value;
            voice?.Volume = value;
            foreach (var other in oneShots)
                other.Volume = value;
        }
    } = 1;

    public bool IsPlaying => voice is { IsOver: false };

    /// <summary>The playback position in seconds.</summary>
    public float Time
    {
        get => IsPlaying ? voice!.Time : start;
        set
        {
            start = value;
            if (IsPlaying)
                Play();
        }
    }

    /// <summary>Plays the clip, starting at Time.</summary>
    public void Play()
    {
        float from = start;
        Stop();
        if (Clip != null && IsActive)
            voice = StartVoice(Clip, Loop, from);
    }

    /// <summary>Plays a clip to its end without interrupting other sounds.</summary>
    public void PlayOnce(AudioClip? clip)
    {
        if (clip == null || !IsActive)
            return;
        oneShots.RemoveAll(static voice => voice.IsOver);
        oneShots.Add(StartVoice(clip, false, 0));
    }

    /// <summary>Stops the clip and rewinds it.</summary>
    public void Stop()
    {
        voice?.Stop();
        voice = null;
        start = 0;
    }

    protected override void OnDisable()
    {
        Stop();
        foreach (var other in oneShots)
            other.Stop();
        oneShots.Clear();
    }

    Voice StartVoice(AudioClip clip, bool loops, float from)
    {
        var started = new Voice(clip, Output, loops, from) { Volume = Volume };
        Speaker.Add(started);
        return started;
    }
}
