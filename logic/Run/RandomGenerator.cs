using System.Diagnostics.CodeAnalysis;
using System.Text.Json.Serialization;

namespace MorvellanLogic;

/// <summary>
/// The run's random numbers. A save holds the seed and the step count, so a loaded run continues
/// the same sequence.
/// </summary>
public sealed class RandomGenerator
{
    public int Seed;
    public int Step;

    [JsonIgnore]
    public Rnd[]? OverrideRnds;

    SeededRandom? random;

    public void Reset(int seed, Rnd[]? overrideRnds)
    {
        OverrideRnds = overrideRnds;
        Restart(seed);
    }

    /// <summary>Restarts with a random seed.</summary>
    public void Reset() => Restart(MorvellanCoreUtil.RandomRange(1, int.MaxValue));

    /// <summary>Replays the sequence up to the saved step.</summary>
    public void Load()
    {
        if (Seed < 1 && Step < 1)
        {
            Reset();
            return;
        }
        random = new(Seed);
        for (int i = 0; i < Step; i++)
            random.Next();
    }

    [SuppressMessage(
        "Style",
        "IDE0060",
        Justification = "The comment labels the draw at the call site."
    )]
    public double NextDouble(string comment)
    {
        if (random == null)
            Load();
        Step++;
        double drawn = random!.NextDouble();
        foreach (var (step, value) in OverrideRnds ?? [])
            if (step == Step)
                drawn = Math.Clamp(value, 0, 1);
        return drawn;
    }

    /// <summary>An independent generator that continues with the same numbers.</summary>
    public RandomGenerator Copy() =>
        new()
        {
            Seed = Seed,
            Step = Step,
            OverrideRnds = OverrideRnds,
            random = random == null ? null : new(random.State),
        };

    void Restart(int seed)
    {
        Seed = seed;
        Step = 0;
        random = new(seed);
    }
}

/// <summary>Overrides the result of one draw in an authored stage.</summary>
public readonly record struct Rnd(int step, float value);
