/*
 * Ties a behaviour's life to its node: attaching it or switching Enabled brings its running state
 * into line with IsActive.
 */
namespace MorvellanEngine;

/// <summary>A behaviour that is attached to a node.</summary>
public abstract class Component : Behaviour
{
    Node? node;

    public override Node Owner =>
        node ?? throw new InvalidOperationException($"{GetType().Name} sits on no object yet");

    public bool Enabled
    {
        get;
        set
        {
            field = value;
            // Without a node the value is only stored, and AttachTo applies it.
            if (node != null)
                SyncActiveState();
        }
    } = true;

    public override bool IsActive => Enabled && node is { IsActive: true };

    internal void AttachTo(Node owner)
    {
        node = owner;
        SyncActiveState();
    }

    void SyncActiveState()
    {
        // Create comes first so that OnCreate runs before OnEnable; later calls to it do nothing.
        if (IsActive)
            Create();
        SetRunning(IsActive);
    }

    internal override void DestroyNow()
    {
        base.DestroyNow();
        node?.RemoveComponent(this);
    }
}
