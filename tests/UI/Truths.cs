namespace Morvellan.Tests;

/// <summary>
/// Compares what a screen says with the rules, each time that the player has had a moment to look at
/// it.
/// </summary>
abstract class Truths
{
    const float LookSeconds = .45f;

    readonly HashSet<string> faults = [];
    double since;
    bool hasLooked;

    protected Truths(Headless game) => game.Stepped += Follow;

    /// <summary>What the screen has said although it was not so.</summary>
    public IEnumerable<string> Faults => faults;

    public int Looks { get; private set; }

    /// <summary>Whether the screen waits for the player.</summary>
    protected abstract bool IsWaiting { get; }

    protected abstract void Look();

    void Follow()
    {
        if (!IsWaiting)
            (since, hasLooked) = (Clock.RealNow, false);
        else if (!hasLooked && Clock.RealNow - since > LookSeconds)
        {
            hasLooked = true;
            Looks++;
            Look();
            if (Counters is [var health, var gold, ..])
                Expect(
                    "health and gold in the top bar",
                    (Player.Health, PlayerJourney.Gold),
                    (health, gold)
                );
        }
    }

    /// <summary>The numbers in the top bar, which may still be counting up to these.</summary>
    protected static int[] Counters => [.. Playing.OnScreen<IconCounter>().Select(it => it.Value)];

    protected void Expect<T>(string what, T truth, T shown)
    {
        if (!Equals(truth, shown))
            faults.Add($"{what}: shown is {shown}, but it is {truth}");
    }
}
