namespace MorvellanCore;

/// <summary>Provides the node that holds the parameters of one translation at a time.</summary>
public sealed class TempLocParamsManager : Component
{
    public static TempLocParamsManager? Instance => Only<TempLocParamsManager>.Instance;

    protected override void OnCreate() => Only<TempLocParamsManager>.KeepNewest(this);
}
