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

    /// <summary>
    /// How long a pointer is on its way that sets off from where it has rested, however slow it is.
    /// </summary>
    const double HopSeconds = .5;

    /// <summary>
    /// Who sets off sooner than this after a card has opened, or after clicking it in vain as it did,
    /// aims at where the others lay before.
    /// </summary>
    const double NoticeSeconds = .25,
        VainSeconds = .5;

    /// <summary>How far a card reaches beyond the pointer that has opened it.</summary>
    const float Grip = 4;

    /// <summary>
    /// How far the pointer can move from where the wheel or a shortcut has opened a card beside it,
    /// before it takes others again.
    /// </summary>
    const float Slack = 40;

    /// <summary>
    /// The sideways distance that turns to the next card, and the upward one that lifts the card
    /// after all.
    /// </summary>
    const float TurnDistance = 160,
        LiftDistance = 40;

    Vec2 lastPoint;

    /// <summary>
    /// When the pointer last moved, when it last set off, when another card last opened, and from when
    /// the player can have seen that.
    /// </summary>
    double movedAt,
        setOffAt,
        openedAt,
        seenAt;

    /// <summary>
    /// From when the pointer can open the card under it, or null while it rests after it has done so.
    /// </summary>
    double? arrival;

    /// <summary>The index of the card that was open when a sideways drag began.</summary>
    int? turnedFrom;

    /// <summary>A card that has just left the hand doesn't count.</summary>
    HandCard? PointedCard =>
        Pointer.Hits is [{ TakesInput: true } hit, ..]
        && hit.FindAbove<HandCard>() is { } card
        && cards.Contains(card)
            ? card
            : null;

    public bool IsPointedAt => PointedCard != null;

    float PointerX => FromScreen(Pointer.Position).X;

    bool IsPointerHere => Pointer.Target != null && Covers(FromScreen(Pointer.Position));

    /// <summary>Whether the pointer has set off before the player can have seen the card open.</summary>
    bool HasSetOffAtOnce => setOffAt > openedAt && setOffAt < seenAt && !Pointer.IsHeld();

    /// <summary>Whether a tooltip lights the open card, which then stays where it is.</summary>
    bool IsExplaining => TooltipManager.Instance?.Lit?.FindAbove<SpellBookScrollView>() == this;

    /// <summary>
    /// Opens the card that the player points at. Cards that move under a resting pointer do not
    /// count.
    /// </summary>
    void FollowPointer()
    {
        double now = Clock.RealNow;
        var travel = (Pointer.Position - lastPoint) / Clock.RealDelta;
        lastPoint = Pointer.Position;
        bool isFast = travel.Length > PassingSpeed;
        if (travel != Vec2.Zero)
        {
            if (now - movedAt > PassingSeconds)
                setOffAt = now;
            movedAt = now;
            bool isPassing =
                isFast || MathF.Abs(travel.Y) > UprightPassingSpeed || now - setOffAt < HopSeconds;
            if (isPassing)
                arrival = now + PassingSeconds;
            else
                arrival ??= now;
        }
        FitReach();
        if (IsExplaining || !CanScroll)
            return;
        // Whoever has a card in hand takes another one from where it was seen before.
        if (!open!.IsKept && (!IsPointerHere || IsDragging || isFast && HasSetOffAtOnce))
            GoHome();
        if (!(now >= arrival) || Pointer.IsHeld())
            return;
        arrival = null;
        if (!IsDragging && PointedCard is { } card)
            OpenUnderPointer(card);
    }

    /// <summary>Who has held a card to read about it can go on by dragging it.</summary>
    void StopExplaining()
    {
        if (IsExplaining)
            TooltipManager.ClearTooltips();
    }

    /// <summary>Arranges the hand as it was when the turn began.</summary>
    void GoHome()
    {
        if (home == null || open == new OpenCard(home))
            return;
        open = new(home);
        if (!IsDragging && CanCast(home))
            book!.Selected = home.Core;
    }

    void Open(OpenCard next)
    {
        if (next.Card != open?.Card)
        {
            openedAt = Clock.RealNow;
            seenAt = openedAt + NoticeSeconds;
            if (IsExplaining)
                TooltipManager.ClearTooltips();
        }
        open = next;
        if (!next.Card.IsGone)
            book!.Selected = next.Card.Core;
    }

    /// <summary>Opens a card as near to its usual place as the pointer is still on it.</summary>
    void OpenUnderPointer(HandCard card)
    {
        int index = cards.IndexOf(card);
        float usual = row.Centre(index),
            slack = row.OpenWidth(index) / 2 - Grip,
            held = Math.Clamp(usual, PointerX - slack, PointerX + slack);
        Open(card == open!.Card ? open : new(card, HeldAt: held == usual ? null : held));
    }

    /// <summary>
    /// Opens a card at its usual place, and lets it take a pointer that is beside it. So the card
    /// can be lifted at once, and stays open while the pointer comes to it.
    /// </summary>
    void OpenBesidePointer(HandCard card)
    {
        bool isRight = PointerX > row.Centre(cards.IndexOf(card));
        Open(new(card, IsKept: true, Reach: PointerX + (isRight ? Slack : -Slack)));
        FitReach();
    }

    /// <summary>
    /// Gives up what lies beside the open card once the pointer is on the card or has moved away.
    /// </summary>
    void FitReach()
    {
        if (open is not { Reach: { } reach })
            return;
        float centre = row.Centre(OpenIndex, open.HeldAt),
            half = row.OpenWidth(OpenIndex) / 2;
        if (MathF.Abs(PointerX - centre) <= half || MathF.Abs(PointerX - reach) > 2 * Slack)
            open = open with { Reach = null };
        open.Card.ReachesTo = open.Reach;
    }

    void TurnTo(int index) => OpenBesidePointer(cards[Math.Clamp(index, 0, cards.Count - 1)]);

    public void OnWheel(PointerEvent wheel)
    {
        var (x, y) = wheel.Travel;
        if (CanScroll && !IsDragging && open != null)
            TurnTo(OpenIndex - MathF.Sign(x != 0 ? x : y));
    }

    public void OnDragBegin(PointerEvent drag)
    {
        StopExplaining();
        if (drag.Target?.FindAbove<HandCard>() is not { } card)
            return;
        if (CanScroll)
            OpenUnderPointer(card);
        turnedFrom = OpenIndex;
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
            Lift(cards[from], isHeld: true);
        }
        else if (CanScroll)
            TurnTo(from - (int)(drag.Travel.X / TurnDistance));
    }

    public void OnDragEnd(PointerEvent drag)
    {
        // Whoever leaves the hand by the drag has not meant to turn it.
        if (turnedFrom != null && open != null && !IsPointerHere)
            open = open with { IsKept = false };
        turnedFrom = null;
        PutDown(drag);
    }

    internal void PutDown(PointerEvent drag)
    {
        waiting = null;
        Ghost.EndDrag(drag);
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
        card.Item.OnBeginDragEvent += _ =>
        {
            StopExplaining();
            Lift(card, isHeld: true);
        };
        card.Item.OnEndDragEvent += PutDown;
        return card;
    }
}
