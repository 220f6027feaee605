namespace Morvellan.Tests;

/// <summary>Adds up what the player loses, whatever they gain meanwhile, until it is disposed.</summary>
sealed class Losses : IDisposable
{
    Dictionary<string, int> held = Held();

    public Losses()
    {
        Player.OnHealth += Compare;
        Player.OnElementChanged += Compare;
        Player.OnSpellChanged += Compare;
        Player.OnRelicChanged += Compare;
        PlayerJourney.OnGold += Compare;
    }

    public Dictionary<string, int> Amounts { get; } = Held().ToDictionary(it => it.Key, _ => 0);

    public void Dispose()
    {
        Player.OnHealth -= Compare;
        Player.OnElementChanged -= Compare;
        Player.OnSpellChanged -= Compare;
        Player.OnRelicChanged -= Compare;
        PlayerJourney.OnGold -= Compare;
    }

    void Compare()
    {
        var now = Held();
        foreach (var (thing, before) in held)
            Amounts[thing] += Math.Max(0, before - now[thing]);
        held = now;
    }

    static Dictionary<string, int> Held() =>
        new()
        {
            ["gold"] = PlayerJourney.Gold,
            ["health"] = Player.Health,
            ["maximum health"] = Player.HealthMax,
            ["ether"] = Player.EtherCount,
            ["spell"] = Player.Spells.Length,
            ["relic"] = Player.RelicCount,
        };
}
