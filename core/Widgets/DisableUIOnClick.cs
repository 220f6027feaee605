
namespace MorvellanCore;

/// Hides its object when the player presses something else on the screen.
public class DisableUIOnClick : Component
{
    /// false shows the object instead
    public bool ClickAnywhere { get; init; } = true;

    /// counts as inside
    public Node? CheckGameObject { get; init; }

    /// count as inside, too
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
