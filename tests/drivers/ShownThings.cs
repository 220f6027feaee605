namespace Morvellan.Drivers;

/// <summary>
/// Tells which thing of the game, such as a relic or a snack, a node shows or names. A thing is
/// known by the path of its picture, which its terms repeat.
/// </summary>
public static class ShownThings
{
    static readonly string[] families =
    [
        "Relic",
        "Buff",
        "Textures/Spells",
        "Rune",
        "Goods",
        "Quest",
        "Snack",
    ];

    static readonly string[] elements =
    [
        .. Enum.GetNames<EElement>().Where(name => name != nameof(EElement.None)),
    ];

    static readonly Dictionary<string, string?> ofTerm = [];

    /// <summary>The term that names each thing.</summary>
    static readonly Lazy<Dictionary<string, string>> names = new(() =>
        Terms
            .All(Terms.English)
            .Where(term => OfTerm(term) != null)
            .DistinctBy(OfTerm)
            .ToDictionary(term => OfTerm(term)!)
    );

    public static string? Of(Node node) =>
        node switch
        {
            Picture { Texture: { } texture } => families.Contains(FamilyOf(texture.Path))
                ? texture.Path
                : null,
            Label { Term: var term } => OfTerm(term),
            _ => null,
        };

    /// <summary>
    /// The grade, the difficulty or the colour that a node shows or names, such as "Grade/2".
    /// </summary>
    public static string? TraitOf(Node node) =>
        node switch
        {
            RuneHexagon rune => $"Grade/{rune.Rank}",
            GradeTab tab => $"Grade/{tab.Grade}",
            SnackIcon { Grade: >= 0 } snack => $"Grade/{snack.Grade}",
            DifficultyEmblem emblem => $"Difficulty/{emblem.Difficulty}",
            Orb orb => $"Element/{orb.Element}",
            Label { Term: var term } => TraitIn(term),
            _ => null,
        };

    static string? TraitIn(string term) =>
        term.StartsWith("Common/#Level") ? $"Difficulty/{term[^1]}"
        : term.StartsWith("Rune/#RuneRank_") ? $"Grade/{term[^1]}"
        : elements.FirstOrDefault(it => term.EndsWith($"#{it}") || term.EndsWith($"_{it}"))
            is { } element
            ? $"Element/{element}"
        : null;

    /// <summary>All things on and below a node.</summary>
    public static HashSet<string> On(Node node) =>
        [.. node.All<Node>().Select(Of).OfType<string>()];

    /// <summary>Null for a thing that no text names.</summary>
    public static string? NameOf(string thing) =>
        names.Value.TryGetValue(thing, out string? term) ? Terms.Translate(term) : null;

    public static string FamilyOf(string thing) => thing[..Math.Max(0, thing.LastIndexOf('/'))];

    static string? OfTerm(string term)
    {
        if (!ofTerm.TryGetValue(term, out string? thing))
            ofTerm[term] = thing = Find(term);
        return thing;
    }

    /// <summary>Finds "Relic/Aegis" for "Relic/#Relic_Aegis_Name".</summary>
    static string? Find(string term)
    {
        // Descriptions are shared by several things.
        if (term.EndsWith("_Desc") || term.Split('/') is not [var group, var name])
            return null;
        string family = group == "Spell" ? "Textures/Spells" : group;
        if (!families.Contains(family))
            return null;
        for (
            name = name.TrimStart('#');
            name != "";
            name = name[..Math.Max(0, name.LastIndexOf('_'))]
        )
            foreach (string start in (string[])["", group + "_"])
                if (
                    name.StartsWith(start)
                    && Textures.Find($"{family}/{name[start.Length..]}") is { } texture
                )
                    return texture.Path;
        return null;
    }
}
