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

    /// <summary>From this height on, a tooltip rather opens at the side of what it explains.</summary>
    const float Tall = 240;

    /// <summary>
    /// What a place costs, in covered square units: each unit of its distance, lying above or below
    /// something tall, and the square of how much smaller the tooltip must be.
    /// </summary>
    const float FarCost = 250,
        TallCost = 10_000,
        ShrinkCost = 1_500_000;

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
        var node = CanPoint
            ? ExplainedUnder(Pointer.Target)
            : Pointer.Target?.FindAbove<TooltipBox>();
        var area = node == null ? SKRect.Empty : AreaOf(node);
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
        AddMentions(strip, info);
        strip.Settle();
        var kept = AreaOf(focus);
        compared = ComparedWith(focus);
        var (place, side) = Places(kept, compared, strip.Extent)
            .MinBy(it => Cost(it.Place, it.Side));
        float scale = place.Width / strip.Width;
        (strip.Pivot, strip.Scale, strip.IsAbove) = (Vec2.Zero, Vec2.One * scale, side.Y < 0);
        strip.At = (place.Left, place.Top);
        if (side.X == 0)
            strip.PointAt(kept);

        float Cost(SKRect place, Vec2 side)
        {
            float far = MathF.Max(
                    MathF.Max(place.Left - kept.Right, kept.Left - place.Right),
                    MathF.Max(place.Top - kept.Bottom, kept.Top - place.Bottom)
                ),
                shrunk = 1 - place.Width / strip.Width;
            return CoveredBy(place, compared)
                + shrunk * shrunk * ShrinkCost
                + far * FarCost
                + (kept.Height >= Tall && side.X == 0 ? TallCost : 0);
        }
    }

    static SKRect AreaOf(Node node) => node.ToScreen.MapRect(node.Bounds);

    static SKRect[] ComparedWith(Node focus) =>
        [
            .. (focus.FindAbove<IComparing>()?.Compared ?? [])
                .Where(node => !node.All<Node>().Contains(focus))
                .Select(AreaOf),
        ];

    /// <summary>How many square units of these areas a place covers.</summary>
    static float CoveredBy(SKRect place, SKRect[] areas) =>
        areas.Select(area => SKRect.Intersect(area, place)).Sum(static it => it.Width * it.Height);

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

    /// <summary>
    /// The places on each side of the focus: in the whole window, only level with what is free
    /// above and below the focus, and beside all that is compared.
    /// </summary>
    static IEnumerable<(SKRect Place, Vec2 Side)> Places(SKRect kept, SKRect[] compared, Vec2 size)
    {
        SKRect window = SKRect.Inflate(Screen.Window, -WindowEdge, -WindowEdge),
            level = window,
            all = kept;
        foreach (var area in compared)
        {
            all.Union(area);
            if (area.Top >= kept.Bottom)
                level.Bottom = MathF.Min(level.Bottom, area.Top);
            if (area.Bottom <= kept.Top)
                level.Top = MathF.Max(level.Top, area.Bottom);
        }
        return [.. Beside(kept, window), .. Beside(kept, level), .. Beside(all, window)];

        (SKRect, Vec2)[] Beside(SKRect middle, SKRect room) =>
            [
                Fit(new(room.Left, middle.Bottom, room.Right, room.Bottom), (0, 1)),
                Fit(new(room.Left, room.Top, room.Right, middle.Top), (0, -1)),
                Fit(new(middle.Right, room.Top, room.Right, room.Bottom), (1, 0)),
                Fit(new(room.Left, room.Top, middle.Left, room.Bottom), (-1, 0)),
            ];

        (SKRect, Vec2) Fit(SKRect room, Vec2 side)
        {
            float scale = MathF.Min(room.Width / size.X, room.Height / size.Y);
            var (width, height) = size * Math.Clamp(scale, .01f, 1);
            float x = side.X < 0
                    ? room.Right - width
                    : Within(kept.Left, room.Left, room.Right - width),
                y = side.Y < 0
                    ? room.Bottom - height
                    : Within(kept.Top, room.Top, room.Bottom - height);
            return (SKRect.Create(x, y, width, height), side);
        }

        static float Within(float value, float least, float most) =>
            MathF.Max(least, MathF.Min(value, most));
    }

    /// <summary>A tooltip that was asked for takes the place of a passive one.</summary>
    void ReplacePassive()
    {
        if (isPassive && !isPointing)
            ClearTooltips();
    }
}
