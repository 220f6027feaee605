namespace MorvellanLogic;

public static class PetConfig
{
    public sealed record PetData(DateTimeOffset begin);

    /// <summary>Without names that this version doesn't know.</summary>
    public static readonly IReadOnlyDictionary<EPet, PetData> data = Tables
        .Load<Dictionary<string, PetData>>("JsonUI/pets_generated")
        .Where(pet => ClientData.PetNamed(pet.Key) != EPet.None)
        .ToDictionary(pet => ClientData.PetNamed(pet.Key), pet => pet.Value);

    /// <summary>Whether the pet has been released.</summary>
    public static bool IsAvailable(EPet petId) =>
        data.GetValueOrDefault(petId)?.begin.UtcDateTime <= WallClock.UtcNow;
}
