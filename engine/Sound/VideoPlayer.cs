namespace MorvellanEngine;

/// <summary>plays a film and lets an audio source sound it</summary>
public abstract class VideoPlayer : Component
{
    public AudioSource? Sound { get; set; }
}
