namespace MorvellanUI;

public enum TooltipArrange
{
    /// <summary>In a row below the focus, or above it if there is no room.</summary>
    VerticalAuto,

    /// <summary>In a row beside the focus, on the side that has room.</summary>
    HorizontalAuto,

    /// <summary>At the alignment point of the focus, moved by the offset.</summary>
    Custom,
}

/// <summary>
/// The placement of tooltips. The alignment is a point of the focus, from (0, 0) at its top left to
/// (1, 1).
/// </summary>
public readonly record struct STooltipArrange(
    TooltipArrange tooltipArrange,
    Vec2 alignment,
    Vec2 tooltipOffset
);

partial class TooltipManager
{
    const float tooltipSpacingX = 20,
        MinHeight = 300;

    void Arrange(STooltipArrange arrange)
    {
        if (tooltipGroups.Count == 0)
            return;
        foreach (var (strip, _) in tooltipGroups)
            strip.Settle();
        var focus = overlay.Focus;
        float height = MathF.Max(MinHeight, tooltipGroups.Max(group => group.strip.Height)),
            width = tooltipGroups.Sum(group => group.strip.Width);
        bool fitsAboveOrBelow = focus.Top - height >= MinY || focus.Bottom + height <= MaxY,
            fitsBeside = focus.Left - width >= MinX || focus.Right + width <= MaxX;
        if (arrange == default && !fitsAboveOrBelow && fitsBeside)
            arrange = new() { tooltipArrange = TooltipArrange.HorizontalAuto };
        bool isAbove =
            arrange.tooltipArrange == TooltipArrange.VerticalAuto
            && height <= MaxY - MinY
            && (
                focus.Bottom + height > MaxY
                || focus.Top - height >= MinY && Covered(focus.Top - height) < Covered(focus.Bottom)
            );
        foreach (var (strip, _) in tooltipGroups)
            strip.IsAbove = isAbove;
        switch (arrange.tooltipArrange)
        {
            case TooltipArrange.VerticalAuto when !isAbove:
                PutInRow((focus.Left, focus.Bottom), Vec2.Zero);
                break;
            case TooltipArrange.VerticalAuto:
                PutInRow((focus.Left, focus.Top) + arrange.tooltipOffset, (0, 1));
                break;
            case TooltipArrange.HorizontalAuto:
                bool isLeft = focus.Right + width > MaxX,
                    isUp = focus.Top + height > MaxY;
                PutInRow(
                    (isLeft ? focus.Left : focus.Right, isUp ? focus.Bottom : focus.Top),
                    (isLeft ? 1 : 0, isUp ? 1 : 0)
                );
                break;
            default:
                var side = arrange.alignment;
                Vec2 corner = (focus.Left, focus.Top),
                    size = (focus.Width, focus.Height);
                foreach (var (strip, _) in tooltipGroups)
                    (strip.At, strip.Pivot) = (
                        corner + size * side + arrange.tooltipOffset,
                        Vec2.One - side
                    );
                break;
        }
        PostArrange();
        tooltipGroups[0].strip.PointAt(focus);
        FitScroll();

        float Covered(float top) =>
            CoveredBy(SKRect.Create(focus.Left, top, width, height), compared);
    }

    /// <summary>
    /// Lines the strips up, leftwards if the pivot is on their right edge, else rightwards.
    /// </summary>
    void PutInRow(Vec2 at, Vec2 pivot)
    {
        foreach (var (strip, _) in tooltipGroups)
        {
            (strip.At, strip.Pivot) = (at, pivot);
            float step = strip.Width + tooltipSpacingX;
            at += (pivot.X > 0 ? -step : step, 0);
        }
    }

    /// <summary>
    /// Shifts all strips together back inside the bounds. Of one that is too tall, the top is shown.
    /// </summary>
    void PostArrange()
    {
        var (first, last) = (Box(tooltipGroups[0].strip), Box(tooltipGroups[^1].strip));
        float right = first.Left < MinX ? MinX - first.Left : MathF.Min(0, MaxX - last.Right),
            down = MathF.Max(MinY - first.Top, MathF.Min(0, MaxY - first.Bottom));
        foreach (var (strip, _) in tooltipGroups)
            strip.At += (right, down);
    }

    /// <summary>
    /// Makes room to scroll to strips that reach beyond the screen, and shows the newest one.
    /// </summary>
    void FitScroll()
    {
        const float edge = 24;
        var all = new SKRect(edge, 0, Width - edge, MaxY);
        foreach (var (strip, _) in tooltipGroups)
            all.Union(Box(strip));
        float left = edge - all.Left,
            right = all.Right - (Width - edge),
            below = all.Bottom - MaxY;
        foreach (var (strip, _) in tooltipGroups)
            strip.At += (left, 0);
        tooltipContainer.Size = (Width + left + right, Height + below);
        scroll.CanScroll = left + right + below > 0;
        scroll.Stop();
        scroll.Offset = (left + right, 0);
    }

    static SKRect Box(Node strip) => strip.ToParent.MapRect(strip.Bounds);
}
