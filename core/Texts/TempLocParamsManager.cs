using MorvellanEngine;

namespace MorvellanCore;

/// Its object holds the parameters of one translation at a time.
public sealed class TempLocParamsManager : Component
{
    public static TempLocParamsManager? Instance { get; private set; }

    protected override void OnCreate()
    {
        if (Instance.Exists())
            Instance.Owner.Destroy();
        Instance = this;
    }
}
