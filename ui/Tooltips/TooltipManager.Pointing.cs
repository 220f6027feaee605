namespace MorvellanUI;

/// <summary>
/// A screen with things that its player compares with a tooltip, such as the choices of an event. A
/// tooltip covers them only if there is no other room.
/// </summary>
public interface IComparing
{
    IEnumerable<Node> Compared { get; }
}

/// <summary>
/// A mouse that rests on something opens the tooltip that a long press would open, but passively: it
/// darkens nothing, takes no input and closes when the mouse leaves.
/// </summary>
partial class TooltipManager
{
    const float RestSeconds = .3f;

    /// <summary>How long a tooltip outlasts the gap between two neighbours.</summary>
    const float LingerSeconds = .12f;

    /// <summary>How soon after a tooltip the next one opens without a rest.</summary>
    const float RowSeconds = .4f;

    /// <summary>How far an explained node may move by itself and keep its tooltip.</summary>
    const float Shake = 16;

    const float WindowEdge = 16;

    /// <summary>
    /// A passive tooltip may rather be tall than stand in two columns, as it finds room at the side of
    /// what it explains.
    /// </summary>
    const float PassiveHeight = 1200;

    /// <summary>From this height on, a tooltip rather opens at the side of what it explains.</summary>
    const float Tall = 240;

    /// <summary>
    /// What a place costs, in covered square units: each unit of its distance, lying above or below
    /// something tall, and each square unit that it covers of the focus itself.
    /// </summary>
    const float FarCost = 50,
        TallCost = 10_000,
        FocusCost = 3;

    /// <summary>What is under the mouse, and its area on the screen when the mouse came.</summary>
    Node? pointed;
    SKRect pointedArea;
    Vec2 lastPosition;
    double leftAt,
        lastPassive = double.NegativeInfinity;

    /// <summary>When the mouse will have rested long enough; null if it has not moved there.</summary>
    double? dueAt;

    /// <summary>Whether the node has been pressed, or has nothing to explain.</summary>
    bool isDone;

    /// <summary>
    /// Whether the resting mouse is opening or closing a tooltip, and whether the open one is passive.
    /// </summary>
    bool isPointing,
        isPassive;

    /// <summary>Whether a tooltip that opens now is for a resting mouse, and takes no input.</summary>
    public static bool IsPointing => Instance is { isPointing: true };

    bool CanPoint =>
        !tutorialLayer.Active
        && (!IsOpen || Guide != null || overlay is { Active: true, Darkness: 0 });

    void FollowPointer()
    {
        double now = Clock.RealNow;
        bool hasMoved = Pointer.Position != lastPosition;
        lastPosition = Pointer.Position;
        if (isPassive)
            lastPassive = now;
        var node = CanPoint
            ? ExplainedUnder(Pointer.Target)
            : Pointer.Target?.FindAbove<TooltipBox>();
        var area = node == null ? SKRect.Empty : AreaOf(node);
        bool isOther = node != pointed;
        if (isOther || HasShifted(area))
        {
            // What comes under a resting mouse by itself is explained only when the mouse moves. A
            // card that the mouse has just opened is explained once it lies still.
            dueAt = isOther || dueAt == null ? null : now + RestSeconds;
            (pointed, pointedArea, leftAt) = (node, area, now);
            isDone &= !isOther;
            if (node != null)
                CloseIfPassive();
        }
        if (Pointer.WentDown() || IsAnyButtonHeld)
        {
            isDone = true;
            CloseIfPassive();
        }
        if (isDone)
            return;
        if (hasMoved && node != null && !isPassive)
            dueAt = now + (now - lastPassive < RowSeconds ? 0 : RestSeconds);
        if (node == null && now - leftAt > LingerSeconds)
            CloseIfPassive();
        else if (dueAt <= now)
            ExplainPointed();
    }

    static bool IsAnyButtonHeld =>
        Pointer.IsHeld()
        || Pointer.IsHeld(PointerButton.Secondary)
        || Pointer.IsHeld(PointerButton.Middle);

    bool HasShifted(SKRect area) =>
        MathF.Abs(area.MidX - pointedArea.MidX) + MathF.Abs(area.MidY - pointedArea.MidY) > Shake;

    /// <summary>The nearest node that can have a tooltip of its own.</summary>
    static Node? ExplainedUnder(Node? hit)
    {
        if (hit is not { IsActive: true })
            return null;
        for (var node = hit; node != null; node = node.Parent)
            if (node is Widget || node.Get<ILongPress>() != null || node.Get<IExplained>() != null)
                return node;
        return null;
    }

    void CloseIfPassive()
    {
        if (!isPassive)
            return;
        isPointing = true;
        ClearTooltips();
        isPointing = false;
    }

    /// <summary>Opens the tooltip of the node under the mouse, or else of what that lies on.</summary>
    void ExplainPointed()
    {
        (dueAt, isDone) = (null, true);
        if (!CanPoint)
        {
            (pointed as TooltipBox)?.OnLongPress(new(pointed, Pointer.Position));
            return;
        }
        isPointing = true;
        for (var node = pointed; node != null && !isPassive; node = node.Parent)
            if (node.Get<ILongPress>() is { } holder)
                Log.Guard(() => holder.OnLongPress(new(node, Pointer.Position)));
            else if (node.Get<IExplained>() != null || HasOneThing(node))
                ShowTooltipGameObject(node);
        isPointing = false;
        isDone = !isPassive;
    }

    /// <summary>Whether the node is the button of a single thing, such as a rune's cell.</summary>
    static bool HasOneThing(Node node) =>
        node is Widget && node.All<IExplained>().Take(2).Count() == 1;

    /// <summary>
    /// Puts the tooltip into the window and beside the focus, where it covers least of what the
    /// player compares it with.
    /// </summary>
    void ShowPassively(Node focus)
    {
        if (tooltipGroups is not [.., var (strip, info)])
            return;
        (isPassive, strip.LetsTouchesThrough) = (true, true);
        int own = strip.Children.Count;
        AddMentions(strip, info);
        var kept = AreaOf(focus);
        compared = ComparedWith(focus);
        var place = BestPlace(strip, kept);
        // What is only mentioned makes way for what is explained.
        for (; place.CoversFocus && strip.Children.Count > own; place = BestPlace(strip, kept))
        {
            var last = strip.Children[^1];
            last.Destroy();
            last.Detach();
        }
        strip.Split(place.IsSplit, place.Parting);
        (strip.Pivot, strip.IsAbove) = (Vec2.Zero, place.Side.Y < 0);
        // Many buffs are rather shown smaller than cut off, as a resting mouse cannot scroll.
        float room = Screen.Window.Height - 2 * WindowEdge;
        float scale = MathF.Min(1, room / strip.Height),
            top = Screen.Window.Top + WindowEdge - TooltipStrip.PointerRoom * scale;
        (strip.Scale, strip.At) = (
            Vec2.One * scale,
            (place.Corner.X, MathF.Max(top, place.Corner.Y))
        );
        if (place.Side.X == 0 && place.Parting == 0)
            strip.PointAt(kept);
    }

    /// <summary>
    /// A place for a strip: its upper left corner, the side of the focus, and the room between its
    /// columns if the focus stands there.
    /// </summary>
    readonly record struct Place(Vec2 Corner, Vec2 Side, float Parting = 0)
    {
        public bool IsSplit { get; init; }
        public bool CoversAny { get; init; }
        public bool CoversFocus { get; init; }
    }

    Place BestPlace(TooltipStrip strip, SKRect kept)
    {
        var window = SKRect.Inflate(
            Screen.Window,
            -WindowEdge,
            TooltipStrip.PointerRoom - WindowEdge
        );
        var best = new Place();
        float least = float.PositiveInfinity;
        strip.Split(false);
        Try(Places(kept, compared, strip.Extent, window), false);
        if (strip.Children.Count == 1 || !best.CoversAny)
            return best;
        strip.Split(true);
        Try(Places(kept, compared, strip.Extent, window), true);
        float parting = MathF.Min(kept.Width, window.Width - strip.Width),
            x = kept.MidX - (strip.Width + parting) / 2;
        strip.Split(true, parting);
        Try(
            Tops(kept, compared, strip.Height, window)
                .Select(y => new Place(Inside((x, y), strip.Extent, window), (1, 0), parting)),
            true
        );
        return best;

        void Try(IEnumerable<Place> places, bool isSplit)
        {
            SKRect[] cards = [.. strip.Children.Select(Box)];
            foreach (var place in places)
            {
                float far = float.PositiveInfinity,
                    covered = 0,
                    hidden = 0;
                bool isOver = false;
                foreach (var card in cards)
                {
                    var box = card;
                    box.Offset(place.Corner.X, place.Corner.Y);
                    far = MathF.Min(far, DistanceOf(box, kept));
                    isOver |= box.Left < kept.Right && kept.Left < box.Right;
                    covered += CoveredBy(box, compared);
                    hidden += CoveredBy(box, [kept]);
                }
                float cost =
                    covered
                    + hidden * FocusCost
                    + MathF.Max(0, far) * FarCost
                    + (kept.Height >= Tall && isOver ? TallCost : 0);
                if (cost < least)
                    (least, best) = (
                        cost,
                        place with
                        {
                            IsSplit = isSplit,
                            CoversAny = covered + hidden > 0,
                            CoversFocus = hidden > 0,
                        }
                    );
            }
        }
    }

    static float DistanceOf(SKRect a, SKRect b) =>
        MathF.Max(
            MathF.Max(a.Left - b.Right, b.Left - a.Right),
            MathF.Max(a.Top - b.Bottom, b.Top - a.Bottom)
        );

    static SKRect AreaOf(Node node) => node.ToScreen.MapRect(node.Bounds);

    /// <summary>
    /// The areas that a tooltip of the focus should not cover. Of what holds the focus itself, as the
    /// hand does with a card, these are the parts on both sides. Something small that stands by itself,
    /// such as a counter, is explained right beside it.
    /// </summary>
    static SKRect[] ComparedWith(Node focus)
    {
        var kept = AreaOf(focus);
        Node[] compared = [.. focus.FindAbove<IComparing>()?.Compared ?? []];
        return kept.Height >= Tall || compared.Any(Holds)
            ? [.. compared.SelectMany(node => Holds(node) ? Beside(AreaOf(node)) : [AreaOf(node)])]
            : [];

        bool Holds(Node node) => node.All<Node>().Contains(focus);

        SKRect[] Beside(SKRect area) =>
            [
                area with
                {
                    Right = MathF.Max(area.Left, MathF.Min(area.Right, kept.Left)),
                },
                area with
                {
                    Left = MathF.Min(area.Right, MathF.Max(area.Left, kept.Right)),
                },
            ];
    }

    /// <summary>How many square units of these areas a place covers.</summary>
    static float CoveredBy(SKRect place, SKRect[] areas) =>
        areas.Select(area => SKRect.Intersect(area, place)).Sum(static it => it.Width * it.Height);

    /// <summary>
    /// A passive tooltip cannot be asked about what it mentions. One of a single card explains that
    /// too.
    /// </summary>
    static void AddMentions(TooltipStrip strip, STooltip info)
    {
        if (strip.Children is [TooltipBox only])
        {
            var mentioned = GetSubTooltips(only);
            mentioned.Exclude(info);
            foreach (var card in TooltipBox.For(mentioned, false, false))
                strip.Add(card);
        }
        foreach (var card in strip.Children.OfType<TooltipBox>())
            card.HideHelp();
    }

    /// <summary>
    /// The places on each side of the focus, at its own edges and at those of all that is compared.
    /// </summary>
    static IEnumerable<Place> Places(SKRect kept, SKRect[] compared, Vec2 size, SKRect window)
    {
        float[] lefts =

            [
                kept.Left,
                window.Left,
                window.Right,
                // Either column of a split strip can stand beside an area, too.
                .. compared.SelectMany(area =>
                    new[]
                    {
                        area.Right,
                        area.Right - size.X / 2,
                        area.Left - size.X / 2,
                        area.Left - size.X,
                    }
                ),
            ],
            tops = Tops(kept, compared, size.Y, window);
        foreach (var area in (SKRect[])[kept, .. compared])
        {
            foreach (float x in lefts)
            {
                if (area.Top <= kept.Top)
                    yield return At((x, area.Top - size.Y), (0, -1));
                if (area.Bottom >= kept.Bottom)
                    yield return At((x, area.Bottom), (0, 1));
            }
            foreach (float y in tops)
            {
                if (area.Right >= kept.Right)
                    yield return At((area.Right, y), (1, 0));
                if (area.Left <= kept.Left)
                    yield return At((area.Left - size.X, y), (-1, 0));
            }
        }

        Place At(Vec2 corner, Vec2 side) => new(Inside(corner, size, window), side);
    }

    static float[] Tops(SKRect kept, SKRect[] compared, float height, SKRect window) =>
        [
            kept.Top,
            window.Top,
            window.Bottom,
            .. compared.SelectMany(area => new[] { area.Bottom, area.Top - height }),
        ];

    /// <summary>Moves a corner so that what begins there lies in the window.</summary>
    static Vec2 Inside(Vec2 corner, Vec2 size, SKRect window) =>
        (
            MathF.Max(window.Left, MathF.Min(corner.X, window.Right - size.X)),
            MathF.Max(window.Top, MathF.Min(corner.Y, window.Bottom - size.Y))
        );

    /// <summary>A tooltip that was asked for takes the place of a passive one.</summary>
    void ReplacePassive()
    {
        if (isPassive && !isPointing)
            ClearTooltips();
    }
}
