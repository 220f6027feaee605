namespace MorvellanLogic;

public static class PetConfig
{
    /// <param name="id">The pet.</param>
    /// <param name="beginDate">When the pet is released, in UTC.</param>
    public sealed record PetData(EPet id, DateTime beginDate);

    sealed record Entry(DateTimeOffset begin);

    /// <summary>Without names that this version doesn't know.</summary>
    public static readonly IReadOnlyDictionary<EPet, PetData> data = Tables
        .Load<Dictionary<string, Entry>>("JsonUI/pets_generated")
        .Select(pet => new PetData(ClientData.PetNamed(pet.Key), pet.Value.begin.UtcDateTime))
        .Where(pet => pet.id != EPet.None)
        .ToDictionary(pet => pet.id);

    /// <summary>Whether the pet has been released.</summary>
    public static bool IsAvailable(EPet petId) =>
        data.GetValueOrDefault(petId)?.beginDate <= WallClock.UtcNow;
}
