namespace MorvellanEngine;

/// <summary>The base of components that play a video, with its sound on an audio source.</summary>
public abstract class VideoPlayer : Component
{
    public AudioSource? Sound { get; set; }
}
