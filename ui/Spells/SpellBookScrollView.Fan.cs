namespace MorvellanUI;

/// <summary>how the cards lie and move</summary>
partial class SpellBookScrollView
{
    /// <summary>how many cards can be seen to each side of the middle one</summary>
    const int Reach = 2;

    /// <summary>in how many frames one card is printed ahead</summary>
    const int Pause = 6;

    /// <summary>the height of the middle card, and how far the fan sinks</summary>
    const float Middle = 310,
        Depth = 44;

    /// <summary>
    /// where cards lie by their distance from the middle; the last one lies off the screen
    /// </summary>
    static readonly Vec2[] places = [(0, 0), (286, -24), (487, -14), (690, 4)];

    /// <summary>
    /// what lies in the middle, by its place in the list, and what is on its way there
    /// </summary>
    float middle,
        speed;
    int target;
    bool isTurned;

    /// <summary>how much light lies behind the cards: it comes when they lie still</summary>
    float light;

    /// <summary>how far the fan has sunk because the player has to wait</summary>
    float sunk;

    void TurnTo(int index)
    {
        target = index;
        // far ways are cut short
        middle = Math.Clamp(middle, index - Reach, index + Reach);
    }

    public void OnDragBegin(PointerEvent drag) => isTurned = CanScroll;

    public void OnDrag(PointerEvent drag)
    {
        if (!isTurned)
            return;
        float way = -drag.Delta.X / places[1].X,
            beyond = middle - Math.Clamp(middle, 0, Last);
        if (beyond * way > 0)
            way *= .35f;
        middle += way;
        if (Clock.RealDelta > 0)
            speed = float.Lerp(speed, way / Clock.RealDelta, .5f);
        target = Nearest(middle);
    }

    public void OnDragEnd(PointerEvent drag)
    {
        if (!isTurned)
            return;
        isTurned = false;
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
        if (!isTurned)
            Approach(Clock.RealDelta);
        bool isStill = !isTurned && middle == target;
        bool isUsable = book is { IsUsable: true };
        light = Math.Clamp(light + Clock.RealDelta / (isStill && isUsable ? .25f : -.08f), 0, 1);
        sunk = Math.Clamp(sunk + Clock.RealDelta / (isUsable ? -.2f : .5f), 0, 1);
        if (!isUsable)
            Ghost.CallOff();
        SelectMiddle();
        Spread();
        note.Show(isStill && isUsable && !IsDragging ? book?.Selected?.State : null);
        PrepareNext();
    }

    /// <summary>a spring that does not swing over</summary>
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

    /// <summary>the card in the middle is the selected one</summary>
    void SelectMiddle()
    {
        if (book == null || IsDragging || data.Count == 0)
            return;
        var core = data[Nearest(isTurned ? middle : target)];
        if (book.Selected != core)
            book.Selected = core;
    }

    void Spread()
    {
        float step = 1 - MathF.Exp(-12 * Clock.RealDelta);
        for (int i = 0; i < data.Count; i++)
        {
            bool isNear = MathF.Abs(i - middle) <= Reach + .9f;
            if (!cards.TryGetValue(data[i], out var card) && !isNear)
                continue;
            card ??= Card(i);
            float way = i - card.Spot;
            card.Spot = MathF.Abs(way) < .01f ? i : card.Spot + way * step;
            float distance = card.Spot - middle;
            card.IsSeen = MathF.Abs(distance) <= Reach + .9f;
            if (card.IsSeen)
                Lay(card, distance);
        }
    }

    void Lay(HandCard card, float distance)
    {
        float away = MathF.Abs(distance),
            side = MathF.Sign(distance);
        int near = (int)away,
            order = card.IsAway ? -9 : -(int)(2 * away),
            place = (int)MathF.Min(MathF.Round(away), Reach);
        float part = away - near;
        var (x, y) = Vec2.Lerp(places[near], places[near + 1], part);
        float zoom = float.Lerp(
            CardPrint.ScaleAt(Math.Min(near, Reach)),
            CardPrint.ScaleAt(Math.Min(near + 1, Reach)),
            part
        );
        card.At = (Width / 2 + side * x, Middle + y + Depth * Ease.QuadInOut.At(sunk));
        if (card.Order != order)
            card.Order = order;
        card.Lie((int)side * place, zoom, light * Breath.Now);
    }

    /// <summary>
    /// Prints at most one card in every third frame, from the middle outwards: first all as they
    /// lie now, and then, with longer pauses, ahead of the next turn of the fan.
    /// </summary>
    void PrepareNext()
    {
        if (Clock.Frame % 3 == 0 && !PrepareNext(0) && Clock.Frame % Pause == 0 && !PrepareNext(-1))
            PrepareNext(1);
    }

    /// <summary>
    /// whether something was to do for the cards as they lie when the fan has turned by some steps
    /// </summary>
    bool PrepareNext(int steps)
    {
        for (int away = 0; away <= Reach + 3; away++)
        for (int side = -1; side <= 1; side += 2)
        {
            int index = Nearest(middle) + side * away,
                place = side * away + steps;
            if (
                index >= 0
                && index <= Last
                && Math.Abs(place) <= Reach
                && Card(index).Prepare(place)
            )
                return true;
        }
        return false;
    }

    HandCard Card(int index)
    {
        var core = data[index];
        return cards.TryGetValue(core, out var card) ? card : cards[core] = Make(core);
    }

    HandCard Make(SpellCore core)
    {
        var card = Add(new HandCard(core) { Spot = data.IndexOf(core) });
        card.Item.OnClickUEvent += touch =>
        {
            int index = data.IndexOf(core);
            if (Nearest(middle) != index)
                GotoSpell(index);
            else if (card.Spell.IsQuestion(touch.Position))
                card.Spell.ShowTooltip();
            else
                Lift(card, isHeld: false);
        };
        card.Item.OnBeginDragEvent += _ => Lift(card, isHeld: true);
        card.Item.OnEndDragEvent += Ghost.LetGo;
        return card;
    }
}
