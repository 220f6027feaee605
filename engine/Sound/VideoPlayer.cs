namespace MorvellanEngine;

/// plays a film and lets an audio source sound it
public abstract class VideoPlayer : Component
{
    public AudioSource? Sound { get; set; }
}
