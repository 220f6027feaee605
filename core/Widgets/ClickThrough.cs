/*
 * While active is set, a click searches the current pointer hits and calls the click handler of
 * the widget it finds.
 */
namespace MorvellanCore;

/// <summary>Forwards clicks on an overlay to the topmost widget beneath it.</summary>
public class ClickThrough : Component, IPointerClick
{
    public bool active,
        showDebugMessage;

    public bool InvitesClick => false;

    public void OnPointerClick(PointerEvent eventData)
    {
        if (!active)
            return;
        if (showDebugMessage)
            Log.Info("상위 버튼 클릭됨");
        // Skipping the owner keeps the click from coming straight back to this overlay.
        var hit = Pointer.Hits.Find(hit => hit != Owner && hit.FindAbove<Widget>() != null);
        if (hit == null)
            return;
        if (showDebugMessage)
            Log.Info($"ClickThrough: {hit.Name}");
        hit.FindAbove<Widget>()!.Get<IPointerClick>()?.OnPointerClick(new(hit, Pointer.Position));
    }
}
