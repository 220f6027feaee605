using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// Finds clicks that the player cannot have aimed, because what they hit has only just appeared or
/// moved under the pointer.
/// </summary>
sealed class ClickGuard
{
    /// <summary>How long something new under the pointer takes no click.</summary>
    public const float Seconds = .4f;

    /// <summary>
    /// How long after a cover has gone the click that has closed it can be repeated without costing
    /// anything.
    /// </summary>
    const float RepeatSeconds = .5f;

    /// <summary>A cover that goes later than this after a press on it goes by itself.</summary>
    const float ClosingSeconds = 1;

    /// <summary>Presses that follow each other within this time are one series.</summary>
    const float SeriesSeconds = .25f;

    /// <summary>How long the wheel may still move things under the pointer.</summary>
    const float WheelSeconds = .3f;

    /// <summary>A pointer that has moved further than this has been aimed anew.</summary>
    const float Reach = 40;

    /// <summary>A pointer that has moved less than this between two clicks has rested.</summary>
    const float Jitter = 12;

    const double Never = double.NegativeInfinity;

    Node? under;

    /// <summary>What was last under the pointer and took clicks.</summary>
    Node? last;

    Vec2 place,
        changePlace,
        pressPlace;
    bool isFollowing;
    double changedAt = Never,
        pressedAt = Never,
        seriesBegan = Never,
        scrolledAt = Never;

    /// <summary>What the last change has replaced, and how long that had been there.</summary>
    (Node? Node, double Since) replaced = (null, Never);

    /// <summary>
    /// The outermost node under the pointer that takes presses, such as a popup, since when it has
    /// been there, where it is, and when the player has last pressed anything on it.
    /// </summary>
    (Node? Node, double Since, SKRect Area, double PressedAt) cover = (null, Never, default, Never);

    /// <summary>Where a cover has last gone by itself, when, and which one.</summary>
    (SKRect Area, double At, Node? Cover) uncovered = (default, Never, null);

    /// <summary>The place of the last press that had an effect.</summary>
    Vec2 effective;

    /// <summary>The place of the last press that has closed a cover, and when that was gone.</summary>
    (Vec2 Place, double At) closing = (default, Never);

    /// <summary>Takes note of the node that a click would now go to.</summary>
    public void Follow(Node? clickable, Vec2 position)
    {
        bool hasChanged =
            isFollowing
            && clickable != under
            && Clock.SeenNow - scrolledAt > WheelSeconds
            // If the old place still shows the same, only the pointer has moved.
            && (position == place || Pointer.ClickableAt(place) != under);
        if (hasChanged)
        {
            // What was only covered for a moment, as by a short wait for the server, is not new.
            bool isBack =
                clickable != null
                && clickable == replaced.Node
                && Clock.SeenNow - changedAt < Seconds;
            double since =
                isBack ? replaced.Since
                : WasReachable(clickable, last) ? Never
                : Clock.SeenNow;
            (replaced, changedAt) = ((under, changedAt), since);
            changePlace = position;
        }
        // While it closes, a cover takes no clicks any more.
        last = clickable ?? last;
        (under, place, isFollowing) = (clickable, position, true);
    }

    /// <summary>
    /// Takes note of what covers the place under the pointer. If that goes without the player's
    /// doing, whatever it has covered is new to the player, also away from the pointer.
    /// </summary>
    public void FollowCover(IReadOnlyList<Node> hits)
    {
        if (cover.Node is { IsActive: false })
        {
            // What a cover leaves often goes right after it, as an event does after its last notice.
            bool wasUncovered = cover.Since == uncovered.At;
            if (Clock.SeenNow - cover.PressedAt < ClosingSeconds)
                closing = (effective, Clock.SeenNow);
            else if (wasUncovered || Clock.SeenNow - cover.Since >= Seconds)
                uncovered = (cover.Area, Clock.SeenNow, cover.Node);
            cover.Node = null;
        }
        var top = hits is [var first, ..] ? Outermost(first) : null;
        if (top != cover.Node)
            cover = (top, Clock.SeenNow, default, Never);
        if (top == null)
            return;
        cover.Area = SKRect.Empty;
        foreach (var hit in hits)
            if (Outermost(hit) == top)
                cover.Area.Union(hit.ToScreen.MapRect(hit.Bounds));
    }

    static Node? Outermost(Node hit)
    {
        Node? outermost = null;
        for (var node = hit; node != null; node = node.Parent)
            if (Pointer.TakesPress(node))
                outermost = node;
        return outermost;
    }

    /// <summary>Called while the pointer is outside the window.</summary>
    public void Forget() => isFollowing = false;

    /// <summary>What goes after a key was pressed does not go by itself.</summary>
    public void OnKey() => cover.PressedAt = Clock.SeenNow;

    /// <summary>What the player scrolls under the pointer is not new.</summary>
    public void OnWheel() => scrolledAt = Clock.SeenNow;

    /// <summary>
    /// Takes note of a press. It has no effect if it comes too early, or on something that closes.
    /// </summary>
    public void OnPress(Vec2 position, bool hasEffect)
    {
        if (hasEffect)
            (cover.PressedAt, effective) = (Clock.SeenNow, position);
        if (!ContinuesSeries(position))
            seriesBegan = Clock.SeenNow;
        (pressedAt, pressPlace) = (Clock.SeenNow, position);
    }

    /// <summary>Whether a press that began now would come too early for a click.</summary>
    public bool IsTooEarly(Node? clickable, Vec2 position)
    {
        if (clickable == null)
            return false;
        if (
            Clock.SeenNow - uncovered.At < Seconds
            && uncovered.Area.Contains(position)
            && !WasReachable(clickable, uncovered.Cover)
        )
            return true;
        bool isRepeated =
            Clock.SeenNow - closing.At < RepeatSeconds
            && (position - closing.Place).Length <= Jitter;
        if (isRepeated && IsCostly(clickable))
            return true;
        bool isAimed = (position - changePlace).Length > Reach;
        double since = isAimed ? clickable.ActiveSince : changedAt;
        if (Clock.SeenNow - Math.Min(since, changedAt) < GuardOf(clickable))
            return true;
        // A series that began before a button appeared was meant for something else.
        return !isAimed
            && changedAt > seriesBegan
            && ContinuesSeries(position)
            && !TakesSeries(clickable);
    }

    /// <summary>Whether clicks had passed to this node through a cover that has gone.</summary>
    static bool WasReachable(Node? node, Node? cover) =>
        PassesClicks(cover) && node?.ActiveSince < cover!.ActiveSince && !IsCostly(node);

    static bool IsCostly(Node? node) => node?.Get<IPointerClick>() is { IsCostly: true };

    static bool PassesClicks(Node? node) => node?.Get<IPointerClick>() is { PassesClicks: true };

    static bool TakesSeries(Node? node) =>
        node != null
        && (node.Get<IPointerClick>() is { TakesSeries: true } || TakesSeries(node.Parent));

    static float GuardOf(Node? node) =>
        node == null
            ? Seconds
            : MathF.Min(node.Get<IPointerClick>()?.GuardSeconds ?? Seconds, GuardOf(node.Parent));

    bool ContinuesSeries(Vec2 position) =>
        Clock.SeenNow - pressedAt < SeriesSeconds && (position - pressPlace).Length <= Reach;
}
