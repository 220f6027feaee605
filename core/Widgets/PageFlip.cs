/*
 * Polls the pointer each frame and tracks a press from the page where it began. The down flags
 * record that starting page, and the enter flags record whether the pointer is now over the
 * opposite one. A press that starts outside both pages raises nothing.
 */
namespace MorvellanCore;

/// <summary>
/// Detects drags from one page to the other. Each event is raised once per crossing.
/// </summary>
public class PageFlip : Component
{
    bool prevPageDown,
        nextPageDown,
        prevPageEnter,
        nextPageEnter;

    public event Action? onPrevEnter;
    public event Action? onPrevExit;
    public event Action? onNextEnter;
    public event Action? onNextExit;

    public required Node prevPageArea { get; init; }
    public required Node nextPageArea { get; init; }

    public void OnPointDown()
    {
        OnPointUp();
        prevPageDown = IsOver(prevPageArea);
        // The previous page wins where the areas overlap, so only one down flag is set.
        nextPageDown = !prevPageDown && IsOver(nextPageArea);
    }

    public void OnPointMove()
    {
        // Events are named after the page where the drag began, not the page entered.
        if (prevPageDown)
            Cross(nextPageArea, ref nextPageEnter, onPrevEnter, onPrevExit);
        else if (nextPageDown)
            Cross(prevPageArea, ref prevPageEnter, onNextEnter, onNextExit);
    }

    /// <summary>
    /// Releasing over the opposite page resets the flags without raising an exit event.
    /// </summary>
    public void OnPointUp() => prevPageDown = nextPageDown = prevPageEnter = nextPageEnter = false;

    protected override void OnUpdate()
    {
        if (!prevPageDown && !nextPageDown)
        {
            if (Pointer.WentDown())
                OnPointDown();
        }
        else if (Pointer.WentUp())
            OnPointUp();
        else
            OnPointMove();
    }

    static void Cross(Node area, ref bool isInside, Action? enter, Action? exit)
    {
        // Only a change passes, so enter and exit alternate within a press, starting with enter.
        if (IsOver(area) == isInside)
            return;
        isInside = !isInside;
        (isInside ? enter : exit)?.Invoke();
    }

    static bool IsOver(Node area) =>
        ScreenManager.Instance?.IsScreenContainsPoint(area, Pointer.Pixels) == true;
}
