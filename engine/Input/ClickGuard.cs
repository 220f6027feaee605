namespace MorvellanEngine;

/// <summary>
/// Finds clicks that the player cannot have aimed, because what they hit has only just appeared or
/// moved under the pointer.
/// </summary>
sealed class ClickGuard
{
    /// <summary>How long something new under the pointer takes no click.</summary>
    public const float Seconds = .4f;

    /// <summary>Presses that follow each other within this time are one series.</summary>
    const float SeriesSeconds = .25f;

    /// <summary>How long the wheel may still move things under the pointer.</summary>
    const float WheelSeconds = .3f;

    /// <summary>A pointer that has moved further than this has been aimed anew.</summary>
    const float Reach = 40;

    const double Never = double.NegativeInfinity;

    Node? under;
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
            (replaced, changedAt) = ((under, changedAt), isBack ? replaced.Since : Clock.SeenNow);
            changePlace = position;
        }
        (under, place, isFollowing) = (clickable, position, true);
    }

    /// <summary>Called while the pointer is outside the window.</summary>
    public void Forget() => isFollowing = false;

    /// <summary>What the player scrolls under the pointer is not new.</summary>
    public void OnWheel() => scrolledAt = Clock.SeenNow;

    public void OnPress(Vec2 position)
    {
        if (!ContinuesSeries(position))
            seriesBegan = Clock.SeenNow;
        (pressedAt, pressPlace) = (Clock.SeenNow, position);
    }

    /// <summary>Whether a press that began now would come too early for a click.</summary>
    public bool IsTooEarly(Node? clickable, Vec2 position)
    {
        if (clickable == null)
            return false;
        bool isAimed = (position - changePlace).Length > Reach;
        double since = isAimed ? clickable.ActiveSince : changedAt;
        if (Clock.SeenNow - Math.Min(since, changedAt) < Seconds)
            return true;
        // A series that began before a button appeared was meant for something else.
        return !isAimed
            && changedAt > seriesBegan
            && ContinuesSeries(position)
            && !TakesSeries(clickable);
    }

    static bool TakesSeries(Node? node) =>
        node != null
        && (node.Get<IPointerClick>() is { TakesSeries: true } || TakesSeries(node.Parent));

    bool ContinuesSeries(Vec2 position) =>
        Clock.SeenNow - pressedAt < SeriesSeconds && (position - pressPlace).Length <= Reach;
}
