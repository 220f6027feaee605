namespace MorvellanLogic;

/// The catalogue of relics.
public static class RelicManager
{
    public static SRelic GetInfo(string relic) => new("", EDropType.Start);
}
