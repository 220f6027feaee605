using System.Diagnostics.CodeAnalysis;

namespace MorvellanLogic;

/// <summary>The catalogue of relics.</summary>
public static class RelicManager
{
    /// <summary>
    /// The names under which some relics find their texts during a seasonal event.
    /// </summary>
    public static readonly Dictionary<string, string> aliases = [];

    static readonly SRelic none = new("", EDropType.Start) { initValue = 0 };
    static readonly Dictionary<string, SRelic> entries = Relic.infos.ToDictionary(r => r.name);

    /// <summary>The relics that the default costume starts with.</summary>
    public static string[] StartRelics => NamesOf(EDropType.Start);
    public static string[] SpecialRelics => NamesOf(EDropType.Special);

    public static bool TryGetInfo(string relic, [NotNullWhen(true)] out SRelic? info) =>
        entries.TryGetValue(relic, out info);

    /// <summary>
    /// Returns the entry of a relic, or an entry with an empty name if the relic is unknown.
    /// </summary>
    public static SRelic GetInfo(string relic) => entries.GetValueOrDefault(relic, none);

    public static SRelic GetInfo(int relicKey) => GetInfo(RelicDef.GetKey(relicKey));

    public static string GetLocalizedNameTerm(string relic) =>
        TryGetInfo(relic, out var info) ? info.GetLocalizedNameTerm() : "Common/#NULL";

    public static string GetLocalizedDescTerm(string relic) =>
        TryGetInfo(relic, out var info) ? info.GetLocalizedDescTerm() : "Common/#NULL";

    static string[] NamesOf(EDropType dropType) =>
        [.. Relic.infos.Where(relic => relic.dropType == dropType).Select(relic => relic.name)];
}
