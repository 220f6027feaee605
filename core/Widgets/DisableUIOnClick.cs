namespace MorvellanCore;

/// <summary>Hides its node when the player presses something else on the screen.</summary>
public class DisableUIOnClick : Component
{
    /// <summary>If false, an outside press shows the node instead of hiding it.</summary>
    public bool ClickAnywhere { get; init; } = true;

    /// <summary>A node whose presses are ignored.</summary>
    public Node? CheckGameObject { get; init; }

    /// <summary>Buttons whose presses are ignored.</summary>
    public Button[] CheckButtons { get; init; } = [];

    protected override void OnUpdate()
    {
        if (!Pointer.WentDown() || Pointer.Hits is not [var hit, ..])
            return;
        var pressed = Pointer.Selected ?? hit;
        if (pressed != CheckGameObject && !CheckButtons.Contains(pressed))
            Owner.Active = !ClickAnywhere;
    }
}
