namespace MorvellanLogic;

/// <summary>A visit to a treasure, saved with the map.</summary>
public sealed class Tresure
{
    /// <summary>Whether the treasure is an ambush.</summary>
    public bool IsBattle;

    /// <summary>What is still in the chest.</summary>
    public Reward? Reward;
}
