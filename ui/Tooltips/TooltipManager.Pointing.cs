namespace MorvellanUI;

/// <summary>
/// A mouse that rests on something opens the tooltip that a long press would open, but passively: it
/// darkens nothing, takes no input and closes when the mouse leaves.
/// </summary>
partial class TooltipManager
{
    const float RestSeconds = .3f;

    /// <summary>How long a tooltip outlasts the gap between two neighbours.</summary>
    const float LingerSeconds = .12f;

    /// <summary>How soon after a tooltip the next one opens without a rest.</summary>
    const float RowSeconds = .4f;

    /// <summary>How far an explained node may move by itself and keep its tooltip.</summary>
    const float Shake = 16;

    const float WindowEdge = 16;

    /// <summary>From this height on, a tooltip rather opens at the side of what it explains.</summary>
    const float Tall = 240;

    /// <summary>What is under the mouse, and its area on the screen when the mouse came.</summary>
    Node? pointed;
    SKRect pointedArea;
    Vec2 lastPosition;
    double leftAt,
        lastPassive = double.NegativeInfinity;

    /// <summary>When the mouse will have rested long enough; null if it has not moved there.</summary>
    double? dueAt;

    /// <summary>Whether the node has been pressed, or has nothing to explain.</summary>
    bool isDone;

    /// <summary>Whether a tooltip that opens now is passive, and whether the open one is.</summary>
    bool isPointing,
        isPassive;

    bool CanPoint =>
        !tutorialLayer.Active && (!isShowingTooltips || overlay is { Active: true, Darkness: 0 });

    void FollowPointer()
    {
        double now = Clock.RealNow;
        bool hasMoved = Pointer.Position != lastPosition;
        lastPosition = Pointer.Position;
        if (isPassive)
            lastPassive = now;
        var node = CanPoint ? ExplainedUnder(Pointer.Target) : null;
        var area = node?.ToScreen.MapRect(node.Bounds) ?? SKRect.Empty;
        bool isOther = node != pointed;
        if (isOther || HasShifted(area))
        {
            // What comes under a resting mouse by itself is explained only when the mouse moves.
            (pointed, pointedArea, dueAt, leftAt) = (node, area, null, now);
            isDone &= !isOther;
            if (node != null)
                CloseIfPassive();
        }
        if (Pointer.WentDown() || IsAnyButtonHeld)
        {
            isDone = true;
            CloseIfPassive();
        }
        if (isDone)
            return;
        if (hasMoved && node != null && !isPassive)
            dueAt = now + (now - lastPassive < RowSeconds ? 0 : RestSeconds);
        if (node == null && now - leftAt > LingerSeconds)
            CloseIfPassive();
        else if (dueAt <= now)
            ExplainPointed();
    }

    static bool IsAnyButtonHeld =>
        Pointer.IsHeld()
        || Pointer.IsHeld(PointerButton.Secondary)
        || Pointer.IsHeld(PointerButton.Middle);

    bool HasShifted(SKRect area) =>
        MathF.Abs(area.MidX - pointedArea.MidX) + MathF.Abs(area.MidY - pointedArea.MidY) > Shake;

    /// <summary>The nearest node that can have a tooltip of its own.</summary>
    static Node? ExplainedUnder(Node? hit)
    {
        if (hit is not { IsActive: true })
            return null;
        for (var node = hit; node != null; node = node.Parent)
            if (node is Widget || node.Get<ILongPress>() != null || node.Get<IExplained>() != null)
                return node;
        return null;
    }

    void CloseIfPassive()
    {
        if (isPassive)
            ClearTooltips();
    }

    /// <summary>Opens the tooltip of the node under the mouse, or else of what that lies on.</summary>
    void ExplainPointed()
    {
        (dueAt, isDone, isPointing) = (null, true, true);
        for (var node = pointed; node != null && !isPassive; node = node.Parent)
            if (node.Get<ILongPress>() is { } holder)
                Log.Guard(() => holder.OnLongPress(new(node, Pointer.Position)));
            else if (node.Get<IExplained>() != null || HasOneThing(node))
                ShowTooltipGameObject(node);
        isPointing = false;
        isDone = !isPassive;
    }

    /// <summary>Whether the node is the button of a single thing, such as a rune's cell.</summary>
    static bool HasOneThing(Node node) =>
        node is Widget && node.All<IExplained>().Take(2).Count() == 1;

    /// <summary>
    /// Puts the tooltip on the side of the focus where it fits best, so that it neither covers the
    /// focus nor reaches out of the window.
    /// </summary>
    void ShowPassively(Node focus)
    {
        if (tooltipGroups is not [.., var (strip, _)])
            return;
        (isPassive, strip.LetsTouchesThrough) = (true, true);
        strip.Settle();
        var window = SKRect.Inflate(Screen.Window, -WindowEdge, -WindowEdge);
        var kept = focus.ToScreen.MapRect(focus.Bounds);
        (SKRect Room, Vec2 Side)[] sides =
        [
            (new(window.Left, kept.Bottom, window.Right, window.Bottom), (0, 1)),
            (new(window.Left, window.Top, window.Right, kept.Top), (0, -1)),
            (new(kept.Right, window.Top, window.Right, window.Bottom), (1, 0)),
            (new(window.Left, window.Top, kept.Left, window.Bottom), (-1, 0)),
        ];
        var (room, side) = sides
            .OrderBy(it => kept.Height >= Tall && it.Side.X == 0)
            .MaxBy(it => ScaleIn(it.Room));
        float scale = ScaleIn(room);
        Vec2 size = strip.Size * scale;
        (strip.Pivot, strip.Scale, strip.IsAbove) = (Vec2.Zero, Vec2.One * scale, side.Y < 0);
        strip.At = (
            side.X < 0
                ? room.Right - size.X
                : Math.Clamp(kept.Left, room.Left, room.Right - size.X),
            side.Y < 0 ? room.Bottom - size.Y : Math.Clamp(kept.Top, room.Top, room.Bottom - size.Y)
        );
        strip.PointAt(kept);

        float ScaleIn(SKRect room) =>
            Math.Clamp(MathF.Min(room.Width / strip.Width, room.Height / strip.Height), .01f, 1);
    }

    /// <summary>A tooltip that was asked for takes the place of a passive one.</summary>
    void ReplacePassive()
    {
        if (isPassive && !isPointing)
            ClearTooltips();
    }
}
