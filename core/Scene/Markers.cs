namespace MorvellanCore;

/// <summary>What carries it is only there for whoever builds the scene.</summary>
public class DestroyThisInLive : Component
{
    protected override void OnCreate() => Owner.Destroy();
}

/// <summary>
/// Gives all that is drawn on its object and below it one material and one order.
/// </summary>
public class ToSpriteRenderer : Component
{
    public Material? material;
    public int orderInLayer;

    protected override void OnStart()
    {
        foreach (var burst in Owner.All<Burst>())
            burst.Material = material ?? burst.Material;
        Owner.Order = orderInLayer;
    }
}

// They do nothing by themselves; scenes carry them.

public class DelayedAction : Component;

public class AppTrackingTransparency : Component;

public class DefaultCellView : Component;

public class ScrollerData : Component;

public class PopupDebug : Component;

public class TestAnim : Component;
