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
            if (node != null)
                Awaken();
        }
    } = true;

    public override bool IsActive => Enabled && node is { IsActive: true };

    internal void SitOn(Node owner)
    {
        node = owner;
        Awaken();
    }

    void Awaken()
    {
        if (IsActive)
            Create();
        SetLive(IsActive);
    }

    internal override void Perish()
    {
        base.Perish();
        node?.Forget(this);
    }
}
