namespace MorvellanUI;

/// <summary>Shows a map, which the wheel zooms and a drag scrolls.</summary>
public sealed class MapCamera : Node, IDragHandler, IWheelHandler
{
    public const float zoomLimits = 2;

    /// <summary>The zoom per unit of wheel travel; one notch adds 0.05.</summary>
    const float WheelRate = .05f / 160;

    /// <summary>How far a drag may pull the map past its edge, as a fraction of its size.</summary>
    const float Overshoot = .05f;

    Tween? settling;

    public MapCamera()
    {
        (Pivot, Size) = (Vec2.Zero, (Scenery.Width, Scenery.Height));
        IsTouchable = Clips = true;
    }

    public MapWorld? World
    {
        get;
        set
        {
            Clear();
            field = value == null ? null : Add(value);
            Apply();
        }
    }

    public bool ScrollEnabled { get; set; } = true;

    public float Zoom
    {
        get;
        set
        {
            if (field <= 1)
                Scroll = Vec2.Half;
            field = Math.Clamp(value, 1, zoomLimits);
            Scroll = Clamp(Scroll, 0);
        }
    } = 1;

    /// <summary>
    /// The scroll position, from 0 at the map's upper left to 1 at its lower right.
    /// </summary>
    public Vec2 Scroll
    {
        get;
        set
        {
            field = value;
            Apply();
        }
    }

    /// <summary>The scroll position that puts a point of the map nearest to the centre.</summary>
    public Vec2 ScrollFor(Vec2 point, float zoom) =>
        zoom <= 1 ? Vec2.Half : Clamp(ShareOf(point * zoom - Size / 2, zoom), 0);

    public Tween ScrollTo(Vec2 to, float seconds, Ease ease = Ease.QuadOut) =>
        Tween.To(() => Scroll, scroll => Scroll = scroll, to, seconds, ease).OwnedBy(this);

    public void OnWheel(PointerEvent wheel)
    {
        if (ScrollEnabled)
            Zoom += wheel.Delta.Y * WheelRate;
    }

    bool IDragHandler.Takes(PointerEvent gesture) => ScrollEnabled && Zoom > 1;

    public void OnDragBegin(PointerEvent drag) => settling?.Kill();

    public void OnDrag(PointerEvent drag)
    {
        if (Zoom > 1)
            Scroll = Clamp(Scroll - ShareOf(drag.Delta, Zoom), Overshoot / (1 - 1 / Zoom));
    }

    public void OnDragEnd(PointerEvent drag) => settling = ScrollTo(Clamp(Scroll, 0), .2f);

    Vec2 ShareOf(Vec2 distance, float zoom) =>
        new Vec2(distance.X / Width, distance.Y / Height) / (zoom - 1);

    static Vec2 Clamp(Vec2 scroll, float margin) =>
        (Math.Clamp(scroll.X, -margin, 1 + margin), Math.Clamp(scroll.Y, -margin, 1 + margin));

    void Apply()
    {
        World?.Scale = (Zoom, Zoom);
        World?.At = Scroll * Size * (1 - Zoom);
    }
}
