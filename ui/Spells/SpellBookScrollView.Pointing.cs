namespace MorvellanUI;

/// <summary>How the pointer turns from card to card.</summary>
partial class SpellBookScrollView
{
    /// <summary>
    /// A pointer faster than this, in units per second, is on its way to something that the player
    /// has seen. One that moves up or down shows that earlier.
    /// </summary>
    const float PassingSpeed = 450,
        UprightPassingSpeed = 300;

    /// <summary>
    /// How long a pointer that was on its way must be slow until it opens a card. Cards must not
    /// move sooner: who has gone too far turns back within this time.
    /// </summary>
    const double PassingSeconds = .13;

    /// <summary>How far a card reaches beyond the pointer that has opened it.</summary>
    const float Grip = 4;

    /// <summary>
    /// How far the pointer can turn away from a card that the wheel or a shortcut has opened beside
    /// it, before it opens others again.
    /// </summary>
    const float Slack = 40;

    /// <summary>
    /// The sideways distance that turns to the next card, and the upward one that lifts the card
    /// after all.
    /// </summary>
    const float TurnDistance = 160,
        LiftDistance = 40;

    Vec2 lastPoint;
    double passingUntil;
    bool isPointing;

    /// <summary>The card that was open when a sideways drag began.</summary>
    int? turnedFrom;

    /// <summary>A card that has just left the hand doesn't count.</summary>
    HandCard? PointedCard =>
        Pointer.Hits is [{ TakesInput: true } hit, ..]
        && hit.FindAbove<HandCard>() is { } card
        && data.Contains(card.Core)
            ? card
            : null;

    public bool IsPointedAt => PointedCard != null;

    /// <summary>
    /// Opens the card that the player points at. Cards that move under a resting pointer do not
    /// count.
    /// </summary>
    void FollowPointer()
    {
        var travel = (Pointer.Position - lastPoint) / Clock.RealDelta;
        lastPoint = Pointer.Position;
        isPointing |= travel != Vec2.Zero;
        if (travel.Length > PassingSpeed || MathF.Abs(travel.Y) > UprightPassingSpeed)
            passingUntil = Clock.RealNow + PassingSeconds;
        FitReach();
        if (IsExplaining)
            return;
        if (!isKept && CanScroll && !IsPointerHere)
            GoHome();
        if (!isPointing || Clock.RealNow < passingUntil || !CanScroll || Pointer.IsHeld())
            return;
        isPointing = false;
        if (!IsDragging && PointedCard is { } card)
            OpenUnderPointer(card);
    }

    /// <summary>Whether a tooltip lights the open card, which then stays where it is.</summary>
    bool IsExplaining => TooltipManager.Instance?.Lit?.FindAbove<SpellBookScrollView>() == this;

    bool IsPointerHere => Pointer.Target != null && Covers(FromScreen(Pointer.Position));

    /// <summary>Arranges the hand as it was when the turn began.</summary>
    void GoHome()
    {
        if (home == null || data[open] == home && heldAt == null)
            return;
        (open, heldAt, reach) = (data.IndexOf(home), null, null);
        if (!IsDragging && CanCast(Card(open)))
            book!.Selected = home;
    }

    /// <summary>Opens and selects a card at its usual place.</summary>
    void Open(int index)
    {
        if (IsExplaining && index != open)
            TooltipManager.ClearTooltips();
        (open, heldAt, reach, isKept) = (index, null, null, true);
        Select(Card(index));
    }

    void Select(HandCard card)
    {
        if (!card.IsGone)
            book!.Selected = card.Core;
    }

    /// <summary>Opens a card as near to its usual place as the pointer is still on it.</summary>
    void OpenUnderPointer(HandCard card)
    {
        if (card.Core == data[open])
        {
            if (card.Core != book!.Selected)
                Select(card);
            return;
        }
        Open(data.IndexOf(card.Core));
        isKept = false;
        float usual = OpenX,
            pointer = FromScreen(Pointer.Position).X,
            slack = OpenWidth / 2 - Grip,
            held = Math.Clamp(usual, pointer - slack, pointer + slack);
        heldAt = held == usual ? null : held;
    }

    /// <summary>
    /// Opens a card at its usual place, and lets it take a pointer that is beside it. So the card
    /// can be lifted at once, and stays open while the pointer comes to it.
    /// </summary>
    void OpenBesidePointer(int index)
    {
        Open(index);
        float pointer = FromScreen(Pointer.Position).X;
        reach = pointer + Slack * MathF.Sign(pointer - OpenX);
        FitReach();
    }

    /// <summary>
    /// Gives up what lies behind a pointer that comes nearer to the open card, and all once the
    /// pointer is on the card or has turned away.
    /// </summary>
    void FitReach()
    {
        if (reach is not { } end)
            return;
        float side = MathF.Sign(end - OpenX),
            most = (end - OpenX) * side,
            distance = (FromScreen(Pointer.Position).X - OpenX) * side;
        reach =
            distance > OpenWidth / 2 && distance <= most
                ? OpenX + side * MathF.Min(most, distance + Slack)
                : null;
        Card(open).ReachesTo = reach;
    }

    void TurnTo(int index) => OpenBesidePointer(Math.Clamp(index, 0, data.Count - 1));

    public void OnWheel(PointerEvent wheel)
    {
        if (!CanScroll || IsDragging || data.Count == 0)
            return;
        TurnTo(open - MathF.Sign(wheel.Travel.X != 0 ? wheel.Travel.X : wheel.Travel.Y));
    }

    public void OnDragBegin(PointerEvent drag)
    {
        if (drag.Target?.FindAbove<HandCard>() is not { } card)
            return;
        if (CanScroll)
            OpenUnderPointer(card);
        turnedFrom = open;
        OnDrag(drag);
    }

    /// <summary>
    /// Turns from card to card. A flat drag to a monster begins sideways too, and shows itself by
    /// rising.
    /// </summary>
    public void OnDrag(PointerEvent drag)
    {
        if (turnedFrom is not { } from)
            return;
        if (drag.Travel.Y < -LiftDistance)
        {
            turnedFrom = null;
            Lift(Card(from), isHeld: true);
        }
        else if (CanScroll)
            TurnTo(from - (int)(drag.Travel.X / TurnDistance));
    }

    public void OnDragEnd(PointerEvent drag)
    {
        turnedFrom = null;
        PutDown(drag);
    }

    void PutDown(PointerEvent drag)
    {
        waiting = null;
        Ghost.EndDrag(drag);
    }

    HandCard Card(int index)
    {
        var core = data[index];
        return cards.TryGetValue(core, out var card) ? card : cards[core] = CreateCard(core);
    }

    HandCard CreateCard(SpellCore core)
    {
        var card = Add(new HandCard(core));
        card.Item.OnClickUEvent += touch =>
        {
            if (card.WasOpen && card.Spell.IsOnTooltipButton(touch.Position))
                card.Spell.ShowTooltip();
            else
                Lift(card, isHeld: false);
        };
        card.Item.OnBeginDragEvent += _ => Lift(card, isHeld: true);
        card.Item.OnEndDragEvent += PutDown;
        return card;
    }
}
