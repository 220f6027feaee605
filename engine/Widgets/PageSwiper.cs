namespace MorvellanEngine;

/// <summary>
/// Pages side by side, of which one is in view. They are changed by swiping or by GoToScreen.
/// </summary>
public class PageSwiper : Node, IDragHandler
{
    const float TurnSeconds = .3f;

    /// <summary>The fraction of the width that a swipe must cover to change the page.</summary>
    const float SwipeThreshold = .12f;

    float position;
    Node? page;
    Tween? transition;

    public PageSwiper() => Clips = IsTouchable = true;

    /// <summary>
    /// Raised with the previous and the new index when a transition to another page starts.
    /// </summary>
    public event Action<int, int>? Changed;

    /// <summary>
    /// Raised with the previous and the new index when a transition ends, even if they are equal.
    /// </summary>
    public event Action<int, int>? TransitionEnded;

    /// <summary>
    /// The pages in order. Other children are ignored. Call Refresh after changing the list.
    /// </summary>
    public List<Node> Screens { get; init; } = [];

    /// <summary>The page that is shown until the first call of GoToScreen.</summary>
    public int StartingScreen
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    }

    public int Current { get; private set; }

    public bool CanSwipe { get; set; } = true;

    /// <summary>
    /// Lays out the pages again. The current page stays in view if it is still in Screens.
    /// </summary>
    public void Refresh()
    {
        transition?.Kill(complete: true);
        foreach (var screen in Screens)
            if (screen.Parent != this)
                Add(screen);
        int kept = page == null ? -1 : Screens.IndexOf(page);
        Current = Math.Clamp(kept >= 0 ? kept : StartingScreen, 0, Math.Max(0, Screens.Count - 1));
        MoveTo(Current);
    }

    /// <summary>An index out of range is logged and ignored.</summary>
    public void GoToScreen(int screen)
    {
        if (screen < 0 || screen >= Screens.Count)
        {
            Log.Warning($"{Name} has no screen {screen}");
            return;
        }
        int previous = Current;
        (Current, page) = (screen, Screens[screen]);
        float from = position;
        transition?.Kill();
        transition = Tween
            .Run(from == screen ? 0 : TurnSeconds, t => MoveTo(from + (screen - from) * t))
            .OwnedBy(this)
            .InRealTime()
            .Then(() => TransitionEnded?.Invoke(previous, screen));
        if (previous != screen)
            Changed?.Invoke(previous, screen);
    }

    public bool Takes(PointerEvent gesture) =>
        MathF.Abs(gesture.Travel.X) >= MathF.Abs(gesture.Travel.Y);

    public void OnDragBegin(PointerEvent drag)
    {
        if (CanSwipe)
            transition?.Kill();
    }

    public void OnDrag(PointerEvent drag)
    {
        if (!CanSwipe)
            return;
        float next = position - drag.Delta.X / Width;
        bool isBeyond = next < 0 || next > Screens.Count - 1;
        MoveTo(isBeyond ? position - drag.Delta.X / Width * .3f : next);
    }

    public void OnDragEnd(PointerEvent drag)
    {
        if (!CanSwipe || Screens.Count == 0)
            return;
        float distance = position - Current;
        int turn = MathF.Abs(distance) > SwipeThreshold ? MathF.Sign(distance) : 0;
        GoToScreen(Math.Clamp(Current + turn, 0, Screens.Count - 1));
    }

    protected override void OnCreate() => Refresh();

    protected override void OnResize() => MoveTo(position);

    void MoveTo(float position)
    {
        this.position = position;
        for (int i = 0; i < Screens.Count; i++)
        {
            Screens[i].Fill();
            Screens[i].At = ((i - position) * Width, 0);
        }
    }
}
