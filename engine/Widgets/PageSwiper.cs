namespace MorvellanEngine;

/// Pages side by side, one in view. The player swipes them, code goes to them.
public class PageSwiper : Node, IDragHandler
{
    const float TurnSeconds = .3f;

    /// the part of its width that a swipe has to cover
    const float Swipe = .12f;

    float place;
    Node? page;
    Tween? transition;

    public PageSwiper() => Clips = IsTouchable = true;

    /// the previous and the current screen, as soon as it is on its way there
    public event Action<int, int>? Changed;

    /// The previous and the current screen, once that stands still. Also when it was there before.
    public event Action<int, int>? TransitionEnded;

    /// The pages in order; others may wait among its children. Call Refresh after a change.
    public List<Node> Screens { get; init; } = [];

    /// in view until it first goes to another one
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

    /// Lays the screens out anew. The one in view stays there as long as it is among them.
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

    /// A number without a screen is logged and changes nothing.
    public void GoToScreen(int screen)
    {
        if (screen < 0 || screen >= Screens.Count)
        {
            Log.Warning($"{Name} has no screen {screen}");
            return;
        }
        int previous = Current;
        (Current, page) = (screen, Screens[screen]);
        float from = place;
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
        float next = place - drag.Delta.X / Width;
        bool isBeyond = next < 0 || next > Screens.Count - 1;
        MoveTo(isBeyond ? place - drag.Delta.X / Width * .3f : next);
    }

    public void OnDragEnd(PointerEvent drag)
    {
        if (!CanSwipe || Screens.Count == 0)
            return;
        float way = place - Current;
        int turn = MathF.Abs(way) > Swipe ? MathF.Sign(way) : 0;
        GoToScreen(Math.Clamp(Current + turn, 0, Screens.Count - 1));
    }

    protected override void OnCreate() => Refresh();

    protected override void OnResize() => MoveTo(place);

    void MoveTo(float place)
    {
        this.place = place;
        for (int i = 0; i < Screens.Count; i++)
        {
            Screens[i].Fill();
            Screens[i].At = ((i - place) * Width, 0);
        }
    }
}
