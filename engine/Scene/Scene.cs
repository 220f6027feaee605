namespace MorvellanEngine;

/// <summary>The root of a tree of nodes, as large as the screen.</summary>
public class Scene : Node
{
    public Scene(string name)
    {
        Name = name;
        Pivot = Vec2.Zero;
    }

    public bool IsOpen { get; private set; }

    public override bool IsActive => Active && IsOpen;

    internal void Open()
    {
        IsOpen = true;
        Size = Screen.Size;
        SyncActiveState();
    }

    internal override void DestroyNow()
    {
        base.DestroyNow();
        IsOpen = false;
    }
}
