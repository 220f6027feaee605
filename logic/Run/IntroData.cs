namespace MorvellanLogic;

/// <summary>The opening event and reward that a new run has not given yet.</summary>
public sealed class IntroData
{
    public bool ShowSpecialEvent;
    public Reward? Reward;
}
