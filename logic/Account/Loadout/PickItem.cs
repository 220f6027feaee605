namespace MorvellanLogic;

public enum PickKind
{
    Spells,
    Relics,
}

/// <summary>
/// A spell or a relic as the loadout pages offer it. The name is a term, and the type is what the
/// main filter compares: the type of a spell + 1, or the drop type of a relic.
/// </summary>
public sealed record PickItem(PickKind kind, string id, int key, string name, int type, bool isTop)
{
    public static PickItem Of(SSpellInfo spell) =>
        new(
            PickKind.Spells,
            spell.name,
            SpellDef.GetKey(spell.name),
            spell.GetLocalizedNameTerm(),
            (int)spell.type + 1,
            spell.DropType == EDropType.Top
        );

    public static PickItem Of(SRelic relic) =>
        new(
            PickKind.Relics,
            relic.name,
            RelicDef.GetKey(relic.name),
            relic.GetLocalizedNameTerm(),
            (int)relic.dropType,
            relic.dropType == EDropType.Top
        );

    /// <summary>Null for the empty key and for any other that the catalogue lacks.</summary>
    public static PickItem? Find(PickKind kind, int key) =>
        kind switch
        {
            PickKind.Spells when SpellManager.TryGetInfo(key, out var spell) => Of(spell),
            PickKind.Relics when RelicManager.TryGetInfo(RelicDef.GetKey(key), out var relic) => Of(
                relic
            ),
            _ => null,
        };

    /// <summary>
    /// The spells by colour, then by the number of orbs, then in catalogue order.
    /// </summary>
    public static List<PickItem> Spells(Func<SSpellInfo, bool> isOffered) =>
        [
            .. SpellManager
                .AllSpells.Select(SpellManager.GetInfo)
                .Where(isOffered)
                .OrderBy(spell => spell.type)
                .ThenBy(spell => spell.elements?.Length ?? 0)
                .Select(Of),
        ];

    /// <summary>The relics in the order of their names as they are shown.</summary>
    public static List<PickItem> Relics(Func<SRelic, bool> isOffered) =>
        [
            .. Relic
                .infos.Where(isOffered)
                .Select(Of)
                .OrderBy(relic => Terms.Translate(relic.name), Terms.Alphabetical),
        ];
}
