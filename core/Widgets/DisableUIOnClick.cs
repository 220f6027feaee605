namespace MorvellanCore;

/// <summary>Hides its object when the player presses something else on the screen.</summary>
public class DisableUIOnClick : Component
{
    /// <summary>false shows the object instead</summary>
    public bool ClickAnywhere { get; init; } = true;

    /// <summary>counts as inside</summary>
    public Node? CheckGameObject { get; init; }

    /// <summary>count as inside, too</summary>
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
