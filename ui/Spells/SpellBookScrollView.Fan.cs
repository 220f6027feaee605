namespace MorvellanUI;

/// <summary>Layout and scrolling of the fan.</summary>
partial class SpellBookScrollView
{
    /// <summary>The number of cards visible on each side of the middle card.</summary>
    const int CardsPerSide = 2;

    /// <summary>The number of frames between prints that are rendered ahead of need.</summary>
    const int PrefetchInterval = 6;

    /// <summary>
    /// The y of the middle card, and how far the fan sinks while it cannot be used.
    /// </summary>
    const float MiddleY = 310,
        SinkDepth = 44;

    /// <summary>
    /// Card offsets by distance from the middle. The last offset is off the screen.
    /// </summary>
    static readonly Vec2[] places = [(0, 0), (286, -24), (487, -14), (690, 4)];

    /// <summary>
    /// The fractional list index at the middle of the fan, and its change per second.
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
        target = index;
        // A long scroll skips ahead and animates only its last cards.
        middle = Math.Clamp(middle, index - CardsPerSide, index + CardsPerSide);
    }

    public void OnDragBegin(PointerEvent drag) => isScrolling = CanScroll;

    public void OnDrag(PointerEvent drag)
    {
        if (!isScrolling)
            return;
        float delta = -drag.Delta.X / places[1].X,
            beyond = middle - Math.Clamp(middle, 0, Last);
        if (beyond * delta > 0)
            delta *= .35f;
        middle += delta;
        if (Clock.RealDelta > 0)
            speed = float.Lerp(speed, delta / Clock.RealDelta, .5f);
        target = Nearest(middle);
    }

    public void OnDragEnd(PointerEvent drag)
    {
        if (!isScrolling)
            return;
        isScrolling = false;
        target = Nearest(middle + speed * .12f);
    }

    public void OnWheel(PointerEvent wheel)
    {
        if (!CanScroll || IsDragging)
            return;
        float turn = wheel.Travel.X != 0 ? wheel.Travel.X : wheel.Travel.Y;
        target = Nearest(target - MathF.Sign(turn));
    }

    int Last => Math.Max(0, data.Count - 1);

    int Nearest(float place) => Math.Clamp((int)MathF.Round(place), 0, Last);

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
        note.Show(isStill && isUsable && !IsDragging ? book?.Selected?.State : null);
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
            bool isNear = MathF.Abs(i - middle) <= CardsPerSide + .9f;
            if (!cards.TryGetValue(data[i], out var card) && !isNear)
                continue;
            card ??= Card(i);
            float delta = i - card.ListPosition;
            card.ListPosition = MathF.Abs(delta) < .01f ? i : card.ListPosition + delta * step;
            float distance = card.ListPosition - middle;
            card.IsInView = MathF.Abs(distance) <= CardsPerSide + .9f;
            if (card.IsInView)
                LayOutCard(card, distance);
        }
    }

    void LayOutCard(HandCard card, float distance)
    {
        float away = MathF.Abs(distance),
            side = MathF.Sign(distance);
        int near = (int)away,
            order = card.IsLifted ? -9 : -(int)(2 * away),
            place = (int)MathF.Min(MathF.Round(away), CardsPerSide);
        float part = away - near;
        var (x, y) = Vec2.Lerp(places[near], places[near + 1], part);
        float zoom = float.Lerp(
            CardPrint.ScaleAt(Math.Min(near, CardsPerSide)),
            CardPrint.ScaleAt(Math.Min(near + 1, CardsPerSide)),
            part
        );
        card.At = (Width / 2 + side * x, MiddleY + y + SinkDepth * Ease.QuadInOut.At(sunk));
        if (card.Order != order)
            card.Order = order;
        card.ShowAt((int)side * place, zoom, glow * Breath.Now);
    }

    /// <summary>
    /// Renders at most one print every third frame, from the middle outwards: first for the current
    /// positions, then, less often, for one scroll step either way.
    /// </summary>
    void PrepareNext()
    {
        if (
            Clock.Frame % 3 == 0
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
        for (int away = 0; away <= CardsPerSide + 3; away++)
        for (int side = -1; side <= 1; side += 2)
        {
            int index = Nearest(middle) + side * away,
                place = side * away + steps;
            if (
                index >= 0
                && index <= Last
                && Math.Abs(place) <= CardsPerSide
                && Card(index).Prepare(place)
            )
                return true;
        }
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
        card.Item.OnEndDragEvent += Ghost.EndDrag;
        return card;
    }
}
