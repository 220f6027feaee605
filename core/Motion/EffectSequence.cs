
namespace MorvellanCore;

/// One phase of an effect: what flies, what is heard, and how long it is waited for.
public sealed record SEffect
{
    public Spray? particleSystem { get; init; }
    public AudioClip? sound { get; init; }
    public float scale { get; init; } = 1;

    /// seconds before anything is seen
    public float delayTime { get; init; }

    /// further seconds before the sound
    public float soundDelayTime { get; init; }

    /// how long it travels from its source to its target
    public float waitTime { get; init; }

    /// the least time that is waited for it
    public float minimumWaitTime { get; init; }
    public float speed { get; init; } = 1;

    /// whether it grows with what it shows
    public bool useDynamicScale { get; init; }
}

/// An effect from one to others: it begins and ends at its source, flies to its targets and bursts there.
public sealed record EffectSequence(string id)
{
    static readonly SEffect nothing = new();

    public float overallSpeed { get; init; } = 1;
    public SEffect start { get; init; } = nothing;
    public SEffect loop { get; init; } = nothing;
    public SEffect end { get; init; } = nothing;
    public SEffect explosion { get; init; } = nothing;
}
