using MorvellanEngine;
using MorvellanLogic;

namespace MorvellanUI.Spells;

/// how the cards lie and move
partial class SpellBookScrollView
{
    /// how many cards can be seen to each side of the middle one
    const int Reach = 3;

    /// where cards lie by their distance from the middle
    static readonly (Vec2 At, float Scale, float Turn)[] places =
    [
        ((0, 0), 1, 0),
        ((286, -24), .82f, 1.8f),
        ((487, -14), .74f, 3.4f),
        ((690, 4), .68f, 5),
    ];

    /// the place in the list that lies in the middle, and the one that is on its way there
    float middle,
        speed;
    int target;
    bool isTurned;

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
        float way = -drag.Delta.X / places[1].At.X,
            beyond = middle - Math.Clamp(middle, 0, data.Count - 1);
        if (beyond * way > 0)
            way *= .35f;
        middle += way;
        speed = Clock.RealDelta > 0 ? float.Lerp(speed, way / Clock.RealDelta, .5f) : speed;
        target = Nearest(middle);
        SelectMiddle();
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

    int Nearest(float place) => Math.Clamp((int)MathF.Round(place), 0, Math.Max(0, data.Count - 1));

    protected override void OnUpdate()
    {
        if (!isTurned)
            Settle(Clock.RealDelta);
        SelectMiddle();
        Spread();
    }

    /// a spring that does not swing over
    void Settle(float seconds)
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
            bool isSeen = MathF.Abs(distance) < Reach;
            if (isSeen && !cards.ContainsKey(data[i]))
                cards[data[i]] = Make(data[i]);
            if (!cards.TryGetValue(data[i], out var card))
                continue;
            card.Active = isSeen;
            if (isSeen)
                Lay(card, distance);
        }
    }

    HandCard Make(SpellCore core)
    {
        var card = Add(new HandCard(core));
        card.Item.OnClickUEvent += _ =>
        {
            if (Nearest(middle) == data.IndexOf(core))
                Lift(card, null);
            else
                GotoSpell(card);
        };
        card.Item.OnBeginDragEvent += drag => Lift(card, drag);
        card.Item.OnEndDragEvent += drag => Ghost.LetGo(drag);
        return card;
    }

    void Lay(HandCard card, float distance)
    {
        float away = MathF.Abs(distance),
            side = MathF.Sign(distance);
        int near = (int)away;
        var (from, to) = (places[near], places[near + 1]);
        float part = away - near;
        var at = Vec2.Lerp(from.At, to.At, part);
        float scale = float.Lerp(from.Scale, to.Scale, part);
        card.At = (Width / 2 + side * at.X, 290 + at.Y);
        card.Scale = (scale, scale);
        card.Turn = side * float.Lerp(from.Turn, to.Turn, part);
        card.Show(isMiddle: away < .5f, -near);
    }
}
