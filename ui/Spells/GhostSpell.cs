using MorvellanEngine;
using MorvellanLogic;

namespace MorvellanUI.Spells;

/// A card that was lifted out of the fan. It hangs from the pointer, and arrows lead from it to whom it would
/// hit. Put it above everything that cards may be dragged over.
public sealed class GhostSpell : Node, IPointerUp
{
    const float FlyTime = .5f,
        ReturnTime = .22f;

    readonly SpellBookScrollView hand;
    readonly Spell card = new() { forCombat = true, Active = false, LetsTouchesThrough = true };
    HandCard? from;
    Vec2 grip;
    bool isCarried;

    internal GhostSpell(SpellBookScrollView hand)
    {
        this.hand = hand;
        Fill();
    }

    protected override Node[] Nodes => [arrows, card];

    readonly Node arrows = new();

    /// points of the screen to which arrows lead
    public IReadOnlyList<Vec2> Targets { get; set; } = [];

    /// its numbers, as they would be for these targets
    public void UpdateTooltip(Character[]? targets) => card.UpdateTooltip(targets);

    /// Flies to a point of the screen and stays there until it is told to vanish.
    public Tween FlyTo(Vec2 point)
    {
        Drop();
        return new Sequence()
            .Append(card.MoveTo(FromScreen(point), FlyTime))
            .Join(card.ScaleTo(1, FlyTime));
    }

    /// Goes back to its place in the fan.
    public Tween Return()
    {
        Drop();
        var home = from ?? (Node)card;
        return new Sequence()
            .Append(card.MoveTo(FromScreen(home.Place), ReturnTime))
            .Join(card.ScaleTo(home.Scale, ReturnTime))
            .Then(Vanish);
    }

    public void Vanish()
    {
        Drop();
        card.Active = false;
        from?.Alpha = 1;
        from = null;
    }

    internal void Take(HandCard lifted, bool isHeld)
    {
        Vanish();
        from = lifted;
        card.SetCore(lifted.Core);
        card.Active = true;
        card.Place = lifted.Place;
        grip = lifted.Place - Pointer.Position;
        lifted.Alpha = .25f;
        isCarried = true;
        IsTouchable = !isHeld;
    }

    /// the drag that held it has ended
    internal void LetGo(PointerEvent drag)
    {
        if (isCarried)
            hand.Release(drag.IsCancelled && from is { } home ? home.Place : drag.Position);
    }

    public void OnPointerUp(PointerEvent touch) => LetGo(touch);

    protected override void OnUpdate()
    {
        if (!isCarried)
            return;
        card.Place = Pointer.Position + grip;
        hand.Move(Pointer.Position);
    }

    void Drop()
    {
        isCarried = IsTouchable = false;
        Targets = [];
    }
}
