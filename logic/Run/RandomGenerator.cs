using System.Diagnostics.CodeAnalysis;
using System.Text.Json.Serialization;

namespace MorvellanLogic;

/// <summary>
/// The run's stream of random numbers. A save holds its seed and how far it has come, so that a
/// loaded run goes on with the numbers it would have drawn.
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

    /// <summary>a new stream that nobody can foretell</summary>
    public void Reset() => Restart(MorvellanCoreUtil.RandomRange(1, int.MaxValue));

    /// <summary>stands where it stood when it was saved</summary>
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

    /// <summary>draws the same numbers from here on</summary>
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

/// <summary>A value that an authored stage gives to the draw of that number.</summary>
public readonly record struct Rnd(int step, float value);
