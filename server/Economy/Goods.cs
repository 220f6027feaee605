namespace MorvellanServer;

/// <summary>
/// An amount of something that an account can hold, such as "key" or "runeBoxT5".
/// </summary>
public readonly record struct Goods(string Id, long Amount)
{
    public const string Key = "key",
        Stone = "stone",
        EthericKey = "ethericKey",
        BossAsh = "bossAsh",
        RunePiece = "runePiece",
        PassToken = "passToken",
        PetPrefix = "pet";

    const string PathPrefix = "rdb:users/{userUid}/";

    sealed record Resource(string Path);

    static readonly Dictionary<string, Resource> resources = Tables.Load<
        Dictionary<string, Resource>
    >("JsonUI/resources_generated");

    /// <summary>The pets' names, in the order in which the passes award them.</summary>
    public static readonly string[] Pets =
    [
        .. Tables.Load<JsonObject>("JsonUI/pets_generated").Select(pet => pet.Key),
    ];

    /// <summary>Every id whose amount stands in the user's node.</summary>
    public static IEnumerable<string> Ids =>
        resources.Keys.SelectMany(id =>
            id == PetPrefix ? Pets.Select(pet => PetPrefix + pet) : [id]
        );

    /// <summary>Where the amount stands below the user's node, or null for an unknown id.</summary>
    public static string? PathOf(string id) =>
        id != PetPrefix
        && PetOf(id) is var pet
        && resources.TryGetValue(pet == null ? id : PetPrefix, out var resource)
            ? resource.Path[PathPrefix.Length..].Replace("{petId}", pet)
            : null;

    public static bool IsKnown(string id) => id == PassToken || PathOf(id) != null;

    public static string? PetOf(string id) => Pets.FirstOrDefault(pet => id == PetPrefix + pet);

    public static List<Goods> From(IReadOnlyDictionary<string, long> amounts) =>
        [.. amounts.Select(entry => new Goods(entry.Key, entry.Value))];

    internal static void RequireKnown(Goods goods)
    {
        if (!IsKnown(goods.Id))
            throw new InvalidDataException(
                $"There are no goods \"{goods.Id}\", only {string.Join(", ", Ids.Append(PassToken))}."
            );
        if (goods.Amount < 0)
            throw new InvalidDataException($"The amount of \"{goods.Id}\" must be 0 or more.");
    }
}
