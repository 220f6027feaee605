namespace MorvellanUI;

/// <summary>
/// The card that was lifted out of the fan. It hangs from the pointer, and arrows lead from it to
/// whom it would hit. Put it above everything that cards may be dragged over.
/// </summary>
public sealed class GhostSpell : Node, IPointerUp
{
    const float ghostMoveDuration = .5f,
        ReturnTime = .22f;

    /// <summary>how far below its upper edge the card is held</summary>
    const float Hold = 46;

    readonly SpellBookScrollView hand;
    readonly Spell card = new()
    {
        forCombat = true,
        Active = false,
        LetsTouchesThrough = true,
    };
    readonly List<PositionArrow> arrows = [];

    HandCard? from;
    Tween? flight;

    /// <summary>how far the card still is from where it will hang</summary>
    Vec2 grip;
    bool isCarried;

    /// <summary>the card itself, where effects may begin</summary>
    public Spell Card => card;

    /// <summary>whether it is being cast; no other card can be lifted meanwhile</summary>
    public bool IsCast { get; private set; }

    internal GhostSpell(SpellBookScrollView hand)
    {
        this.hand = hand;
        Fill();
    }

    protected override Node[] Nodes => [card];

    /// <summary>
    /// The card's upper edge hardly rises above this height, so that it hides nobody who might be
    /// hit.
    /// </summary>
    public float Ceiling { get; set; } = 980;

    /// <summary>points of the screen to which arrows lead</summary>
    public IReadOnlyList<Vec2> Targets
    {
        get;
        set
        {
            field = value;
            while (arrows.Count < value.Count)
                arrows.Add(Add(new PositionArrow(), 0));
            for (int i = 0; i < arrows.Count; i++)
                arrows[i].Active = i < value.Count;
        }
    } = [];

    /// <summary>its numbers, as they would be for these targets</summary>
    public void UpdateTooltip(Character[]? targets) => card.UpdateTooltip(targets);

    /// <summary>
    /// Flies to a point of the screen and stays there until it is told to vanish.
    /// </summary>
    public Tween FlyTo(Vec2 point)
    {
        IsCast = true;
        return Glide(point, 1, ghostMoveDuration);
    }

    /// <summary>Goes back to its place in the fan.</summary>
    public Tween Return() =>
        Glide((from ?? (Node)card).Place, from?.Zoom ?? 1, ReturnTime).Then(Vanish);

    public void Vanish()
    {
        Drop();
        card.Active = IsCast = false;
        from?.IsAway = false;
        from = null;
    }

    Tween Glide(Vec2 to, float zoom, float seconds)
    {
        Drop();
        seconds /= EffectManager.UIEffectSpeed;
        flight = new Sequence()
            .Append(card.MoveTo(FromScreen(to), seconds, Ease.CubicOut))
            .Join(card.ScaleTo(zoom, seconds, Ease.CubicOut))
            .OwnedBy(this);
        return flight;
    }

    void Drop()
    {
        flight?.Kill();
        isCarried = IsTouchable = false;
        Targets = [];
    }

    /// <summary>Held by a drag, or without one until the next click.</summary>
    internal void Take(HandCard lifted, bool isHeld)
    {
        Vanish();
        from = lifted;
        card.SetCore(lifted.Core);
        card.Active = isCarried = true;
        card.Scale = (lifted.Zoom, lifted.Zoom);
        grip = lifted.Place - Hanging;
        lifted.IsAway = true;
        IsTouchable = !isHeld;
        Follow();
    }

    /// <summary>ends a drag as if the card had been let go of over the fan</summary>
    internal void CallOff()
    {
        if (isCarried)
            Release(from!.Place);
    }

    /// <summary>the drag that held it has ended</summary>
    internal void LetGo(PointerEvent drag)
    {
        if (drag.IsCancelled)
            CallOff();
        else if (isCarried)
            Release(drag.Position);
    }

    void Release(Vec2 point)
    {
        isCarried = false;
        hand.Release(from!, point);
    }

    public void OnPointerUp(PointerEvent touch) => LetGo(touch);

    protected override void OnUpdate()
    {
        if (!isCarried)
            return;
        float left = MathF.Exp(-14 * Clock.RealDelta),
            smaller = (1 - card.Scale.X) * left;
        card.Scale = Vec2.One * (smaller < .004f ? 1 : 1 - smaller);
        grip *= left;
        Follow();
        hand.Move(Pointer.Position);
        if (Pointer.WentDown(PointerButton.Secondary) || Keys.WentDown(Key.Escape))
            CallOff();
    }

    void Follow()
    {
        card.Place = Hanging + grip;
        Vec2 edge = card.Place - (0, card.Height / 2);
        for (int i = 0; i < Targets.Count; i++)
            arrows[i].Set(edge, Targets[i]);
    }

    Vec2 Hanging
    {
        get
        {
            var (x, y) = Pointer.Position;
            float top = y - Hold,
                above = MathF.Max(0, Ceiling - top);
            return (x, top + above * .85f + card.Height / 2);
        }
    }

    protected override void OnDisable() => Vanish();
}
