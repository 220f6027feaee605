namespace MorvellanLogic;

/// What a new run still has to give.
public sealed class IntroData
{
    public bool ShowSpecialEvent;
    public Reward? Reward;
}
