namespace MorvellanUI;

/// <summary>
/// A screen with things that its player compares with a tooltip, such as the choices of an event. A
/// tooltip covers them only if there is no other room.
/// </summary>
public interface IComparing
{
    IEnumerable<Node> Compared { get; }
}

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

    /// <summary>
    /// A passive tooltip may rather be tall than stand in two columns, as it finds room at the side of
    /// what it explains.
    /// </summary>
    const float PassiveHeight = 1200;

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

    /// <summary>
    /// Whether the resting mouse is opening or closing a tooltip, and whether the open one is passive.
    /// </summary>
    bool isPointing,
        isPassive;

    /// <summary>Whether a tooltip that opens now is for a resting mouse, and takes no input.</summary>
    public static bool IsPointing => Instance is { isPointing: true };

    bool CanPoint =>
        !tutorialLayer.Active
        && (!IsOpen || Guide != null || overlay is { Active: true, Darkness: 0 });

    void FollowPointer()
    {
        double now = Clock.RealNow;
        bool hasMoved = Pointer.Position != lastPosition;
        lastPosition = Pointer.Position;
        if (isPassive)
            lastPassive = now;
        var node = CanPoint
            ? ExplainedUnder(Pointer.Target)
            : Pointer.Target?.FindAbove<TooltipBox>();
        var area = node == null ? SKRect.Empty : TooltipGeometry.AreaOf(node);
        bool isOther = node != pointed;
        if (isOther || HasShifted(area))
        {
            // What comes under a resting mouse by itself is explained only when the mouse moves. A
            // card that the mouse has just opened is explained once it lies still.
            dueAt = isOther || dueAt == null ? null : now + RestSeconds;
            (pointed, pointedArea, leftAt) = (node, area, now);
            isDone &= !isOther;
            if (node != null)
                CloseIfPassive();
        }
        if (Pointer.WentDown() || Pointer.AnyButton(Pointer.IsHeld))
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
        if (!isPassive)
            return;
        isPointing = true;
        ClearTooltips();
        isPointing = false;
    }

    /// <summary>Opens the tooltip of the node under the mouse, or else of what that lies on.</summary>
    void ExplainPointed()
    {
        (dueAt, isDone) = (null, true);
        if (!CanPoint)
        {
            (pointed as TooltipBox)?.OnLongPress(new(pointed, Pointer.Position));
            return;
        }
        isPointing = true;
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
    /// Puts the tooltip into the window and beside the focus, where it covers least of what the
    /// player compares it with.
    /// </summary>
    void ShowPassively(Node focus)
    {
        if (tooltipGroups is not [.., var (strip, info)])
            return;
        (isPassive, strip.LetsTouchesThrough) = (true, true);
        int own = strip.Children.Count;
        AddMentions(strip, info);
        var kept = TooltipGeometry.AreaOf(focus);
        var window = SKRect.Inflate(
            Screen.Window,
            -WindowEdge,
            TooltipStrip.PointerRoom - WindowEdge
        );
        var geometry = new TooltipGeometry(kept, TooltipGeometry.ComparedWith(focus), window);
        var place = geometry.Best(strip);
        // What is only mentioned makes way for what is explained.
        for (; place.CoversFocus && strip.Children.Count > own; place = geometry.Best(strip))
        {
            var last = strip.Children[^1];
            last.Destroy();
            last.Detach();
        }
        strip.Split(place.IsSplit, place.Parting);
        (strip.Pivot, strip.IsAbove) = (place.Pivot, place.IsAbove);
        // Many buffs are rather shown smaller than cut off, as a resting mouse cannot scroll.
        float room = Screen.Window.Height - 2 * WindowEdge;
        float scale = MathF.Min(1, room / strip.Height),
            top = Screen.Window.Top + WindowEdge - TooltipStrip.PointerRoom * scale;
        (strip.Scale, strip.At) = (Vec2.One * scale, (place.At.X, MathF.Max(top, place.At.Y)));
        if (!place.IsBeside)
            strip.PointAt(kept);
    }

    /// <summary>
    /// A passive tooltip cannot be asked about what it mentions. One of a single card explains that
    /// too.
    /// </summary>
    static void AddMentions(TooltipStrip strip, STooltip info)
    {
        if (strip.Children is [TooltipBox only])
        {
            var mentioned = GetSubTooltips(only);
            mentioned.Exclude(info);
            foreach (var card in TooltipBox.For(mentioned, false, false))
                strip.Add(card);
        }
        foreach (var card in strip.Children.OfType<TooltipBox>())
            card.HideHelp();
    }

    /// <summary>A tooltip that was asked for takes the place of a passive one.</summary>
    void ReplacePassive()
    {
        if (isPassive && !isPointing)
            ClearTooltips();
    }
}
