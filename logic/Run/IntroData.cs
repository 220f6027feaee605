namespace MorvellanLogic;

/// <summary>What a new run still has to give.</summary>
public sealed class IntroData
{
    public bool ShowSpecialEvent;
    public Reward? Reward;
}
