using MorvellanEngine;

namespace MorvellanCore;

/// one phase of an effect, which plays at its source or flies to a target
public record struct SEffect()
{
    public Spray? particleSystem;
    public AudioClip? sound;
    public float scale = 1;

    /// seconds before the phase begins, and from there to its sound
    public float delayTime,
        soundDelayTime;

    /// seconds on the way to the target; the phase lasts as long, but never less than the minimum
    public float waitTime,
        minimumWaitTime;
    public float speed = 1;

    /// whether it grows with the size that its caller asks for
    public bool useDynamicScale;
}

public record EffectSequence(string id)
{
    public float overallSpeed { get; init; } = 1;
    public SEffect start { get; init; } = new();
    public SEffect loop { get; init; } = new();
    public SEffect end { get; init; } = new();
    public SEffect explosion { get; init; } = new();
}
