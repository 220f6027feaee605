/*
 * Carries the pools between PoolManager and the save. Serialize there compares a fresh instance
 * with the last snapshot through Matches and hands the old one out again if nothing differs, so
 * that its cached text can be reused. Deserialize rebuilds the pools from the two unit lists.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace MorvellanLogic;

/// <summary>The saved form of the pools.</summary>
public sealed class PoolData
{
    public int priorityFilter;
    public int fromAuxParameter;
    public List<PoolUnit> spellUnits = [];
    public List<PoolUnit> relicUnits = [];

    /// <summary>
    /// Filled by the first write and not cleared afterwards, so a snapshot altered after that would
    /// still save its old content. Copy leaves it null.
    /// </summary>
    byte[]? text;

    public PoolData Copy() =>
        new()
        {
            priorityFilter = priorityFilter,
            fromAuxParameter = fromAuxParameter,
            spellUnits = spellUnits.ConvertAll(unit => unit.Copy()),
            relicUnits = relicUnits.ConvertAll(unit => unit.Copy()),
        };

    public bool Matches(PoolData other) =>
        priorityFilter == other.priorityFilter
        && fromAuxParameter == other.fromAuxParameter
        && AreEqual(spellUnits, other.spellUnits)
        && AreEqual(relicUnits, other.relicUnits);

    /// <summary>
    /// Order counts, because units within a location are drawn in list order: the same units
    /// rearranged are a different state.
    /// </summary>
    static bool AreEqual(List<PoolUnit> units, List<PoolUnit> others)
    {
        if (units.Count != others.Count)
            return false;
        for (int i = 0; i < units.Count; i++)
            if (!units[i].Matches(others[i]))
                return false;
        return true;
    }

    /// <summary>
    /// Writes the text once for each snapshot. The pools are most of a save, and rarely change.
    /// </summary>
    internal sealed class Converter : JsonConverter<PoolData>
    {
        public override PoolData? Read(
            ref Utf8JsonReader reader,
            Type type,
            JsonSerializerOptions options
        ) => JsonSerializer.Deserialize<PoolData>(ref reader, options);

        /// <summary>
        /// The final true skips validation of the raw text, which MorvellanJson has itself produced
        /// as JSON.
        /// </summary>
        public override void Write(
            Utf8JsonWriter writer,
            PoolData pools,
            JsonSerializerOptions options
        ) => writer.WriteRawValue(pools.text ??= MorvellanJson.WriteUtf8(pools), true);
    }
}
