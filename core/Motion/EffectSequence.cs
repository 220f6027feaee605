namespace MorvellanCore;

/// <summary>
/// One phase of an effect: what flies, what is heard, and how long it is waited for.
/// </summary>
public sealed record SEffect
{
    public Spray? particleSystem { get; init; }
    public AudioClip? sound { get; init; }
    public float scale { get; init; } = 1;

    /// <summary>seconds before anything is seen</summary>
    public float delayTime { get; init; }

    /// <summary>further seconds before the sound</summary>
    public float soundDelayTime { get; init; }

    /// <summary>how long it travels from its source to its target</summary>
    public float waitTime { get; init; }

    /// <summary>the least time that is waited for it</summary>
    public float minimumWaitTime { get; init; }
    public float speed { get; init; } = 1;

    /// <summary>whether it grows with what it shows</summary>
    public bool useDynamicScale { get; init; }
}

/// <summary>
/// An effect from one to others: it begins and ends at its source, flies to its targets and bursts
/// there.
/// </summary>
public sealed record EffectSequence(string id)
{
    static readonly SEffect nothing = new();

    public float overallSpeed { get; init; } = 1;
    public SEffect start { get; init; } = nothing;
    public SEffect loop { get; init; } = nothing;
    public SEffect end { get; init; } = nothing;
    public SEffect explosion { get; init; } = nothing;
}
