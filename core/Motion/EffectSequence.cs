namespace MorvellanCore;

/// <summary>One phase of an effect: its particles, its sound and its timing.</summary>
public sealed record SEffect
{
    public Spray? particleSystem { get; init; }
    public AudioClip? sound { get; init; }
    public float scale { get; init; } = 1;

    /// <summary>The seconds before the particles appear.</summary>
    public float delayTime { get; init; }

    /// <summary>The additional seconds before the sound plays.</summary>
    public float soundDelayTime { get; init; }

    /// <summary>The seconds that the effect takes from its source to its target.</summary>
    public float waitTime { get; init; }

    /// <summary>The shortest time, in seconds, that callers wait for the phase.</summary>
    public float minimumWaitTime { get; init; }
    public float speed { get; init; } = 1;

    /// <summary>Whether the effect scales with the amount that it shows.</summary>
    public bool useDynamicScale { get; init; }
}

/// <summary>
/// An effect in four phases: start and end play at the source, loop travels to the targets, and
/// explosion plays at the targets.
/// </summary>
public sealed record EffectSequence(string id)
{
    static readonly SEffect empty = new();

    public float overallSpeed { get; init; } = 1;
    public SEffect start { get; init; } = empty;
    public SEffect loop { get; init; } = empty;
    public SEffect end { get; init; } = empty;
    public SEffect explosion { get; init; } = empty;
}
