using System.Diagnostics.CodeAnalysis;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace MorvellanLogic;

/// <summary>The catalogue of spells.</summary>
public static class SpellManager
{
    /// <summary>
    /// The entries before inheritance, each reinforced form after its base. Seeded draws depend on
    /// this order, so it does not follow the files: red, blue and yellow spells come first, then
    /// purple ones, then those of snacks, each group by key.
    /// </summary>
    public static readonly List<SSpellInfo> infos =
    [
        .. ByKey(RedSpells.All, BlueSpells.All, YellowSpells.All)
            .Concat(ByKey(PurpleSpells.All))
            .Concat(ByKey(SnackSpells.All))
            .SelectMany<SSpellInfo, SSpellInfo>(spell =>
                spell.reinforced == null ? [spell] : [spell, spell.reinforced]
            ),
    ];

    /// <summary>The entries by name, with inheritance applied.</summary>
    static readonly Dictionary<string, SSpellInfo> dictionary = [];

    static SpellManager() => Load(Resources.Load<JsonNode>("spells/spells.json"));

    static IEnumerable<SSpellInfo> ByKey(params IEnumerable<SSpellInfo>[] lists) =>
        lists.SelectMany(list => list).OrderBy(spell => SpellDef.GetKey(spell.name));

    public static IEnumerable<string> AllSpells => dictionary.Keys;

    public static IEnumerable<string> DrawableSpells =>
        dictionary
            .Values.Where(info => info.dropType is EDropType.Low or EDropType.Mid or EDropType.Top)
            .Select(info => info.name);

    /// <summary>
    /// The spells of a new run. The number of copies is random on every enumeration.
    /// </summary>
    public static IEnumerable<string> StartSpells =>
        dictionary
            .Values.Where(info => info.dropType == EDropType.Start)
            .SelectMany(info =>
                Enumerable.Repeat(info.name, MorvellanCoreUtil.RandomRange(info.min, info.max))
            );

    public static IEnumerable<string> SpelcialSpells =>
        infos.Where(info => info.dropType == EDropType.Special).Select(info => info.name);

    public static bool TryGetInfo(string? name, [NotNullWhen(true)] out SSpellInfo? info) =>
        dictionary.TryGetValue(name ?? "", out info);

    public static bool TryGetInfo(int id, [NotNullWhen(true)] out SSpellInfo? info) =>
        TryGetInfo(SpellDef.GetKey(id), out info);

    public static SSpellInfo GetInfo(string name) => dictionary[name];

    public static SSpellInfo GetInfo(int id) => GetInfo(SpellDef.GetKey(id));

    /// <summary>Finds an entry without inheritance applied.</summary>
    public static bool TryGetSpellInfo(string? name, [NotNullWhen(true)] out SSpellInfo? info) =>
        (info = infos.Find(spell => spell.name == name)) != null;

    public static string GetLocalizedNameTerm(string name) =>
        TryGetSpellInfo(name, out var info) ? info.GetLocalizedNameTerm() : "Common/#NULL";

    public static string GetLocalizedDescTerm(string name) =>
        TryGetSpellInfo(name, out var info) ? info.GetLocalizedDescTerm() : "Common/#NULL";

    public static bool PassFilter(string? name, ESpellSelectFilter filter) =>
        TryGetInfo(name, out var info) && PassFilter(info, filter);

    public static bool PassFilter(int id, ESpellSelectFilter filter) =>
        TryGetInfo(id, out var info) && PassFilter(info, filter);

    /// <summary>Whether a selection with this filter offers the spell.</summary>
    public static bool PassFilter(SSpellInfo info, ESpellSelectFilter filter)
    {
        var drop = info.DropType;
        return info.SnackId == ESnack.None
            && !(
                drop == EDropType.Low
                    ? Has(ESpellSelectFilter.ExceptLow)
                    : Has(ESpellSelectFilter.OnlyLow)
            )
            && !(
                drop == EDropType.Mid
                    ? Has(ESpellSelectFilter.ExceptMid)
                    : Has(ESpellSelectFilter.OnlyMid)
            )
            && !(
                drop == EDropType.Top
                    ? Has(ESpellSelectFilter.ExceptTop)
                    : Has(ESpellSelectFilter.OnlyTop)
            )
            && (!Has(colours) || Has(FilterOf(info.type)));

        bool Has(ESpellSelectFilter part) => (filter & part) != 0;
    }

    const ESpellSelectFilter colours =
        ESpellSelectFilter.Red
        | ESpellSelectFilter.Blue
        | ESpellSelectFilter.Yellow
        | ESpellSelectFilter.Passive;

    static ESpellSelectFilter FilterOf(ESpellType type) =>
        type switch
        {
            ESpellType.Red => ESpellSelectFilter.Red,
            ESpellType.Blue => ESpellSelectFilter.Blue,
            ESpellType.Yellow => ESpellSelectFilter.Yellow,
            ESpellType.Passive => ESpellSelectFilter.Passive,
            _ => 0,
        };

    /// <summary>
    /// Adds the authored spells of a document, then applies inheritance to the whole catalogue. A
    /// faulty spell is logged and skipped.
    /// </summary>
    public static void Load(JsonNode? document)
    {
        List<SpellData> read = [],
            added = [];
        foreach (var node in (document as JsonObject)?["Spells"] as JsonArray ?? [])
            try
            {
                if (node.Deserialize<SpellData>(MorvellanJson.Options) is not { } data)
                    continue;
                if (TryRegister(data))
                    added.Add(data);
                read.Add(data);
            }
            catch (Exception error) when (error is JsonException or InvalidDataException)
            {
                string name = $"{(node as JsonObject)?["Name"]}";
                MorvellanCoreUtil.LogError($"The spell {name} cannot be used: {error.Message}");
            }
        foreach (var data in added)
            if (data.Reference == null)
                infos.Add(data.ToSpellInfo());
            else if (read.Find(other => other.Name == data.Reference) is { } basis)
                infos.Add(data.ToSpellInfo(basis));
            else
                MorvellanCoreUtil.LogError(
                    $"The spell {data.Name} reinforces {data.Reference}, which does not exist"
                );
        dictionary.Clear();
        foreach (var info in infos)
            dictionary[info.name] = TryGetSpellInfo(info.reference, out var basis)
                ? info.InheritFrom(basis)
                : info;
    }

    /// <summary>
    /// Validates the spell and registers its key. Returns false if the name is already taken.
    /// </summary>
    static bool TryRegister(SpellData data)
    {
        if (SpellDef.Contains(data.Name ?? ""))
            return false;
        data.Check();
        SpellDef.AddKey(data.Name!, data.Key);
        return true;
    }
}
