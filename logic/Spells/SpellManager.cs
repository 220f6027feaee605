using System.Diagnostics.CodeAnalysis;

namespace MorvellanLogic;

/// The catalogue of spells.
public static class SpellManager
{
    /// the entries as they are written down, each reinforced form behind its base
    public static readonly List<SSpellInfo> infos =
    [
        .. new[] { ClassicSpells.All, LaterSpells.All }.SelectMany(family => family)
            .SelectMany<SSpellInfo, SSpellInfo>(spell =>
                spell.reinforced == null ? [spell] : [spell, spell.reinforced]
            ),
    ];

    /// the same with what each inherits
    static readonly Dictionary<string, SSpellInfo> dictionary = [];

    public static bool TryGetInfo(string? name, [NotNullWhen(true)] out SSpellInfo? info) =>
        dictionary.TryGetValue(name ?? "", out info);

    public static bool TryGetInfo(int id, [NotNullWhen(true)] out SSpellInfo? info) =>
        TryGetInfo(SpellDef.GetKey(id), out info);

    public static SSpellInfo GetInfo(string name) => dictionary[name];

    public static SSpellInfo GetInfo(int id) => GetInfo(SpellDef.GetKey(id));

    /// an entry before it has inherited anything
    public static bool TryGetSpellInfo(string name, [NotNullWhen(true)] out SSpellInfo? info) =>
        (info = infos.Find(spell => spell.name == name)) != null;
}
