namespace MorvellanCore;

/// <summary>
/// Destroys its node on creation. It marks nodes that only help in building a scene.
/// </summary>
public class DestroyThisInLive : Component
{
    protected override void OnCreate() => Owner.Destroy();
}

/// <summary>
/// Gives every Burst on and below its node one material, and sets the node's drawing order.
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

// These components are markers without behaviour.

public class DelayedAction : Component;

public class AppTrackingTransparency : Component;

public class DefaultCellView : Component;

public class ScrollerData : Component;

public class PopupDebug : Component;

public class TestAnim : Component;
