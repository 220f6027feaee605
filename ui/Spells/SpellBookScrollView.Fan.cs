namespace MorvellanUI;

/// <summary>
/// Layout and scrolling of the fan. The list is closed into a ring, so that the selected card stays
/// in the middle with the others shared out to both sides.
/// </summary>
partial class SpellBookScrollView
{
    /// <summary>The most cards that are visible on each side of the middle card.</summary>
    const int CardsPerSide = 5;

    /// <summary>A side with more cards has no room for a whole narrow one.</summary>
    const int RoomyCards = 3;

    /// <summary>The number of frames between prints that are rendered ahead of need.</summary>
    const int PrefetchInterval = 6;

    /// <summary>
    /// The y of the middle card, and how far the fan sinks while it cannot be used.
    /// </summary>
    const float MiddleY = 310,
        SinkDepth = 16;

    /// <summary>
    /// The width beside the middle card, the part of it that a narrow card takes, and the drag
    /// distance that scrolls by one card.
    /// </summary>
    const float SideRoom = 346,
        NarrowRoom = 212,
        DragStep = 240;

    static readonly Vec2 full = SpellCard.SizeOf(CardForm.Full),
        narrow = SpellCard.SizeOf(CardForm.Narrow);

    /// <summary>
    /// The fractional list index at the middle of the fan, and its change per second. It keeps
    /// counting when the fan scrolls round the ring.
    /// </summary>
    float middle,
        speed;
    int target;
    bool isScrolling;

    /// <summary>
    /// The strength of the glow behind the cards, which fades in once the fan is still.
    /// </summary>
    float glow;

    /// <summary>How far the fan has sunk while the player has to wait, from 0 to 1.</summary>
    float sunk;

    void ScrollTo(int index)
    {
        target += (int)OnRing(index - target);
        // A long scroll skips ahead and animates only its last cards.
        middle = Math.Clamp(middle, target - 2, target + 2);
    }

    public void OnDragBegin(PointerEvent drag) => isScrolling = CanScroll && data.Count > 1;

    public void OnDrag(PointerEvent drag)
    {
        if (!isScrolling)
            return;
        float delta = -drag.Delta.X / DragStep;
        middle += delta;
        if (Clock.RealDelta > 0)
            speed = float.Lerp(speed, delta / Clock.RealDelta, .5f);
        target = (int)MathF.Round(middle);
    }

    public void OnDragEnd(PointerEvent drag)
    {
        if (!isScrolling)
            return;
        isScrolling = false;
        target = (int)MathF.Round(middle + speed * .12f);
    }

    public void OnWheel(PointerEvent wheel)
    {
        if (CanScroll && !IsDragging && data.Count > 1)
            target -= MathF.Sign(wheel.Travel.X != 0 ? wheel.Travel.X : wheel.Travel.Y);
    }

    /// <summary>The list index nearest to a position on the ring.</summary>
    int Nearest(float place) =>
        data.Count == 0 ? 0 : ((int)MathF.Round(place) % data.Count + data.Count) % data.Count;

    /// <summary>The number of cards left (-1) or right (1) of the middle, visible or not.</summary>
    int CardsOn(int side) => Math.Max(0, side < 0 ? data.Count - 1 : data.Count) / 2;

    int VisibleOn(int side) => Math.Min(CardsOn(side), CardsPerSide);

    /// <summary>Turns a difference of list indices into a distance on the ring.</summary>
    float OnRing(float distance) =>
        distance - data.Count * MathF.Floor((distance + CardsOn(-1) + .5f) / data.Count);

    /// <summary>The place of the print for a card this many cards from the middle.</summary>
    int PlaceOf(int distance)
    {
        int side = Math.Sign(distance);
        return Math.Abs(distance) <= 1 && VisibleOn(side) <= RoomyCards ? side : 2 * side;
    }

    /// <summary>How far from the middle the centre of a side's card stands.</summary>
    float OffsetOf(int side, int away)
    {
        if (away == 0)
            return 0;
        int count = VisibleOn(side);
        float reach =
            count > RoomyCards
                ? SideRoom * away / count
                : NarrowRoom + (SideRoom - NarrowRoom) * (away - 1) / Math.Max(1, count - 1);
        return full.X / 2 + reach - narrow.X / 2;
    }

    protected override void OnUpdate()
    {
        if (!isScrolling)
            Approach(Clock.RealDelta);
        bool isStill = !isScrolling && middle == target;
        bool isUsable = book is { IsUsable: true };
        glow = Math.Clamp(glow + Clock.RealDelta / (isStill && isUsable ? .25f : -.08f), 0, 1);
        sunk = Math.Clamp(sunk + Clock.RealDelta / (isUsable ? -.2f : .5f), 0, 1);
        if (!isUsable)
            Ghost.CancelDrag();
        SelectMiddle();
        LayOutCards();
        LiftWaiting();
        note.Show(
            Clock.RealNow < tooEarlyUntil ? ESpellState.Unavailable
            : isStill && isUsable && !IsDragging ? book?.Selected?.State
            : null
        );
        PrepareNext();
    }

    /// <summary>Moves the fan towards its target as a critically damped spring.</summary>
    void Approach(float seconds)
    {
        const float stiffness = 15;
        float beyond = middle - target,
            push = speed + stiffness * beyond,
            rest = MathF.Exp(-stiffness * seconds);
        beyond = (beyond + push * seconds) * rest;
        speed = (speed - push * stiffness * seconds) * rest;
        if (MathF.Abs(beyond) < .002f && MathF.Abs(speed) < .05f)
            (beyond, speed) = (0, 0);
        middle = target + beyond;
    }

    void SelectMiddle()
    {
        if (book == null || IsDragging || data.Count == 0)
            return;
        var core = data[Nearest(isScrolling ? middle : target)];
        if (book.Selected != core)
            book.Selected = core;
    }

    void LayOutCards()
    {
        float step = 1 - MathF.Exp(-12 * Clock.RealDelta);
        for (int i = 0; i < data.Count; i++)
        {
            var card = Card(i);
            float delta = OnRing(i - card.ListPosition);
            card.ListPosition = MathF.Abs(delta) < .01f ? i : card.ListPosition + delta * step;
            LayOutCard(card, OnRing(card.ListPosition - middle));
        }
    }

    void LayOutCard(HandCard card, float distance)
    {
        float away = MathF.Abs(distance);
        int side = MathF.Sign(distance),
            near = (int)away,
            order = card.IsLifted && away < .5f ? -99 : -(int)(2 * away);
        card.Alpha = Math.Clamp(2 * (VisibleOn(side) - away) + 1, 0, 1);
        if (card.Alpha == 0)
            return;
        float x = float.Lerp(OffsetOf(side, near), OffsetOf(side, near + 1), away - near),
            aside = MathF.Min(1, away),
            y = MiddleY - 26 * aside + 9 * away + SinkDepth * Ease.QuadInOut.At(sunk);
        card.At = (Width / 2 + side * x, y);
        if (card.Order != order)
            card.Order = order;
        card.ShowAt(
            PlaceOf((int)MathF.Round(distance)),
            float.Lerp(1, narrow.Y / full.Y, aside),
            glow * Breath.Now
        );
    }

    /// <summary>
    /// Renders at most one print every other frame, from the middle outwards: first for the current
    /// positions, then, less often, for one scroll step either way.
    /// </summary>
    void PrepareNext()
    {
        if (
            Clock.Frame % 2 == 0
            && data.Count > 0
            && !PrepareNext(0)
            && Clock.Frame % PrefetchInterval == 0
            && !PrepareNext(-1)
        )
            PrepareNext(1);
    }

    /// <summary>
    /// Prepares one print for the fan as scrolled by the given steps. Returns false if all are up
    /// to date.
    /// </summary>
    bool PrepareNext(int steps)
    {
        for (int away = 0; away <= (steps == 0 ? CardsPerSide : 1); away++)
        for (int side = -1; side <= 1; side += 2)
            if (
                away <= VisibleOn(side)
                && Card(Nearest(target + steps + side * away)).Prepare(PlaceOf(side * away))
            )
                return true;
        return false;
    }

    HandCard Card(int index)
    {
        var core = data[index];
        return cards.TryGetValue(core, out var card) ? card : cards[core] = CreateCard(core);
    }

    HandCard CreateCard(SpellCore core)
    {
        var card = Add(new HandCard(core) { ListPosition = data.IndexOf(core) });
        card.Item.OnClickUEvent += touch =>
        {
            int index = data.IndexOf(core);
            if (Nearest(middle) != index)
                GotoSpell(index);
            else if (card.Spell.IsOnTooltipButton(touch.Position))
                card.Spell.ShowTooltip();
            else
                Lift(card, isHeld: false);
        };
        card.Item.OnBeginDragEvent += _ => Lift(card, isHeld: true);
        card.Item.OnEndDragEvent += drag =>
        {
            waiting = null;
            Ghost.EndDrag(drag);
        };
        return card;
    }
}
