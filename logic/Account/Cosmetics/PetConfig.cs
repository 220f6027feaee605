namespace MorvellanLogic;

public static class PetConfig
{
    public sealed record PetData(DateTimeOffset begin);

    public static readonly IReadOnlyDictionary<EPet, PetData> data = Tables.Load<
        Dictionary<EPet, PetData>
    >("JsonUI/pets_generated");

    /// <summary>Whether the pet has been released.</summary>
    public static bool IsAvailable(EPet petId) =>
        data.GetValueOrDefault(petId)?.begin.UtcDateTime <= WallClock.UtcNow;
}
