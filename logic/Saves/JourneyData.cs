/*
 * Gathers a run's live state from static holders into two serializable parts and puts it back. In
 * each part, New fills the fields from those holders and Install hands them back, so a field added
 * to one method needs its counterpart in the other.
 */
using System.Text.Json.Serialization;

namespace MorvellanLogic;

/// <summary>The part of a saved run that changes during a fight.</summary>
public sealed class JourneyDataPart1
{
    /// <summary>
    /// When false, New leaves the other fields null. Install does not test it.
    /// </summary>
    public bool valid;
    public PlayerJourney? playerData;
    public CombatData? combatData;

    public static JourneyDataPart1 New(bool valid) =>
        valid
            ? new()
            {
                valid = true,
                playerData = PlayerJourney.JInstance,
                combatData = CombatData.Instance,
            }
            : new();

    public void Install()
    {
        // A null here replaces the current player, whereas null combatData skips the combat step.
        Player.Instance = playerData;
        combatData?.Install();
    }
}

/// <summary>The part of a saved run that changes between fights.</summary>
public sealed class JourneyDataPart2
{
    public bool valid;

    [JsonConverter(typeof(PoolData.Converter))]
    public PoolData? poolData;
    public SpecialEventDataRuntime? eventData;
    public CampData? campData;
    public MapData? mapData;

    public static JourneyDataPart2 New(bool valid) =>
        valid
            ? new()
            {
                valid = true,
                poolData = PoolManager.Serialize(),
                eventData = SpecialEventManager.GetRuntime(),
                campData = CampData.Instance,
                mapData = MapData.Current,
            }
            : new();

    public void Install()
    {
        // Camp and map are overwritten even with null; null events or pool leave the current ones.
        CampData.Instance = campData;
        MapData.Current = mapData;
        if (eventData != null)
            SpecialEventManager.Init(eventData);
        if (poolData != null)
            PoolManager.Deserialize(poolData);
    }
}
