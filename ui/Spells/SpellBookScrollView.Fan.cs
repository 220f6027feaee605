using MorvellanEngine;
using MorvellanEngine.Paper;
using MorvellanLogic;

namespace MorvellanUI.Spells;

/// how the cards lie and move
partial class SpellBookScrollView
{
    /// how many cards can be seen to each side of the middle one
    const int Reach = 2;

    /// where cards lie by their distance from the middle; the last one lies off the screen
    static readonly Vec2[] places = [(0, 0), (286, -24), (487, -14), (690, 4)];

    /// what lies in the middle, by its place in the list, and what is on its way there
    float middle,
        speed;
    int target;
    bool isTurned;
    float light;

    void TurnTo(int index)
    {
        target = index;
        // far ways are cut short
        middle = Math.Clamp(middle, index - Reach, index + Reach);
    }

    // ---- what turns the fan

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
        target = Nearest(middle + speed * .18f);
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

    // ---- what each frame does

    protected override void OnUpdate()
    {
        if (!isTurned)
            Approach(Clock.RealDelta);
        bool isStill = !isTurned && middle == target;
        light = Math.Clamp(light + Clock.RealDelta / (isStill ? .25f : -.08f), 0, 1);
        SelectMiddle();
        Spread();
        PrepareNext();
    }

    /// a spring that does not swing over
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

    /// the card in the middle is the selected one
    void SelectMiddle()
    {
        if (Book is not { } book || IsDragging || data.Count == 0)
            return;
        var core = data[Nearest(isTurned ? middle : target)];
        if (book.Selected != core)
            book.Selected = core;
    }

    void Spread()
    {
        for (int i = 0; i < data.Count; i++)
        {
            float distance = i - middle;
            bool isSeen = MathF.Abs(distance) <= Reach + .9f;
            if (isSeen)
                Lay(Card(i), distance);
            else if (cards.TryGetValue(data[i], out var card))
                card.Active = false;
        }
    }

    void Lay(HandCard card, float distance)
    {
        float away = MathF.Abs(distance),
            side = MathF.Sign(distance);
        int near = (int)away,
            place = (int)MathF.Min(MathF.Round(away), Reach);
        float part = away - near;
        var (x, y) = Vec2.Lerp(places[near], places[near + 1], part);
        float zoom = float.Lerp(
            CardPrint.ScaleAt(Math.Min(near, Reach)),
            CardPrint.ScaleAt(Math.Min(near + 1, Reach)),
            part
        );
        card.Active = true;
        card.At = (Width / 2 + side * x, 290 + y);
        if (card.Order != -near)
            card.Order = -near;
        card.Lie((int)side * place, zoom, light * Breath.Now);
    }

    /// Prints a little ahead in every frame, so that turning the fan has to wait for nothing.
    void PrepareNext()
    {
        for (int away = 0; away <= Reach + 3; away++)
        for (int side = -1; side <= 1; side += 2)
        {
            int index = Nearest(middle) + side * away;
            if (index < 0 || index > Last)
                continue;
            for (int step = -1; step <= 1; step++)
            {
                int place = side * away + step;
                if (Math.Abs(place) <= Reach && Card(index).Prepare(place))
                    return;
            }
        }
    }

    HandCard Card(int index)
    {
        var core = data[index];
        return cards.TryGetValue(core, out var card) ? card : cards[core] = Make(core);
    }

    HandCard Make(SpellCore core)
    {
        var card = Add(new HandCard(core));
        card.Item.OnClickUEvent += _ =>
        {
            if (Nearest(middle) == data.IndexOf(core))
                Lift(card, null);
            else
                GotoSpell(data.IndexOf(core));
        };
        card.Item.OnBeginDragEvent += drag => Lift(card, drag);
        card.Item.OnEndDragEvent += drag => Ghost.LetGo(drag);
        return card;
    }
}
