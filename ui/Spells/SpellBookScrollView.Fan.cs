namespace MorvellanUI;

/// <summary>
/// Layout of the fan. One card is open, and each of the others shows a strip beside it. Where a
/// strip lies depends only on its side, so that no strip moves away from a pointer that comes
/// nearer. During a turn the strips keep their widths.
/// </summary>
partial class SpellBookScrollView
{
    const float SideMargin = 8,
        WidestStrip = 212;

    /// <summary>A strip of this width shows the card's picture and cost.</summary>
    const float ClearStrip = 76;

    /// <summary>
    /// In a crowded hand, the width of the strips that could not be cast when the turn began, as a
    /// part of the average.
    /// </summary>
    const float SlimPart = .84f;

    /// <summary>
    /// The y of the open card and of the strips in the middle, how far castable strips stand out,
    /// how much further the selected one does, and how far the fan sinks while it cannot be used.
    /// </summary>
    const float OpenY = 310,
        StripY = 322,
        CastableRise = 26,
        SelectedRise = 16,
        SinkDepth = 16;

    /// <summary>The y of the note beside the open card, and how far it lies on that.</summary>
    const float NoteY = 52,
        NoteOverlap = 14;

    /// <summary>How long the note says why a card was not lifted.</summary>
    const double RefusalSeconds = 1;

    /// <summary>
    /// A card that comes during a turn takes its room from at least so many strips, and from more if
    /// these would get narrower than this part of the average.
    /// </summary>
    const int Givers = 4;
    const float LeastPart = .75f;

    static readonly Vec2 full = SpellCard.SizeOf(CardForm.Full);

    /// <summary>The index of the open card.</summary>
    int open;

    /// <summary>
    /// The card that is open whenever the pointer has left the hand: that of the turn's beginning,
    /// until it is cast. Null between turns.
    /// </summary>
    SpellCore? home;

    /// <summary>
    /// Whether the wheel or a shortcut has opened the card. It then stays open without the pointer,
    /// until it is cast or the player points at another one.
    /// </summary>
    bool isKept;

    /// <summary>
    /// The x at which the open card is held because the pointer is there, or null for its usual
    /// place.
    /// </summary>
    float? heldAt;

    /// <summary>
    /// The x up to which the open card takes the pointer, while that is still where it was when the
    /// wheel or a shortcut opened the card.
    /// </summary>
    float? reach;

    /// <summary>The strength of the glow behind the open card.</summary>
    float glow;

    /// <summary>How far the fan has sunk while the player has to wait, from 0 to 1.</summary>
    float sunk;

    /// <summary>The width of an average strip, and of one that the open card leaves out.</summary>
    float average,
        slim;

    float Left => (Width - full.X + slim - StripsBetween(0, data.Count)) / 2;

    float Right => Width - Left;

    float StripsBetween(int from, int to)
    {
        float sum = 0;
        for (int i = from; i < to; i++)
            sum += Card(i).Strip;
        return sum;
    }

    /// <summary>The width that the open card takes, whichever it is.</summary>
    float OpenWidth => full.X - slim + Card(open).Strip;

    /// <summary>The x of the open card's centre.</summary>
    float OpenX =>
        heldAt is { } x && open > 0 && open < data.Count - 1
            ? Math.Clamp(x, Left + OpenWidth / 2, Right - OpenWidth / 2)
            : Left + StripsBetween(0, open) + OpenWidth / 2;

    /// <summary>Shares out the room beside the open card.</summary>
    void MeasureStrips()
    {
        int ready = Enumerable.Range(0, data.Count).Count(i => Card(i).IsWide),
            others = data.Count - ready - 1;
        float room = Width - 2 * SideMargin - full.X;
        average = MathF.Min(WidestStrip, room / Math.Max(1, data.Count - 1));
        float wide = slim = average;
        if (average < ClearStrip && ready > 0 && others > 0)
        {
            wide = MathF.Min(ClearStrip, (room - others * SlimPart * average) / ready);
            slim = (room - ready * wide) / others;
        }
        foreach (var card in cards.Values)
            card.Strip = card.IsWide ? wide : slim;
    }

    /// <summary>
    /// The index nearest to this one that has strips on both sides, from which a new card can take
    /// its room.
    /// </summary>
    int AmongStrips(int index)
    {
        int middle = home == null ? -1 : data.IndexOf(home);
        bool isRight = middle == 0 || index > middle && middle < data.Count - 1;
        var (first, end) = isRight ? (middle + 1, data.Count) : (0, middle);
        int margin = Math.Min(Givers, end - first) / 2;
        return Math.Clamp(index, first + margin, end - margin);
    }

    /// <summary>
    /// Gives a new card the room of a strip, which those beside it share out, so that all others
    /// keep their places.
    /// </summary>
    void MakeRoom(int index)
    {
        int first = index,
            last = index;
        float room = 0;
        while (last - first < Givers || room < LeastPart * average * (last - first + 1))
        {
            bool hasLeft = first > 0 && data[first - 1] != home,
                hasRight = last < data.Count - 1 && data[last + 1] != home;
            if (hasLeft && (!hasRight || index - first <= last - index))
                room += Card(--first).Strip;
            else if (hasRight)
                room += Card(++last).Strip;
            else
                break;
        }
        if (first == last)
        {
            MeasureStrips();
            return;
        }
        float givers = last - first;
        Card(index).Strip = room / givers;
        for (int i = first; i <= last; i++)
            Card(i).Strip *= givers / (givers + 1);
    }

    void LayOutCards()
    {
        if (!TakesMovesAhead)
            MeasureStrips();
        FindDropped();
        float middle = OpenX,
            start = middle - OpenWidth / 2,
            end = middle + OpenWidth / 2,
            // The strips fill the row, also beside a card that is held elsewhere.
            stretchLeft = (start - Left) / StripsBetween(0, open),
            stretchRight = (Right - end) / StripsBetween(open + 1, data.Count);
        Card(open).OpenWidth = OpenWidth;
        Place(Card(open), 0, middle);
        for (int i = open - 1; i >= 0; i--)
        {
            start -= Card(i).Strip * stretchLeft;
            Place(Card(i), i - open, start);
        }
        for (int i = open + 1; i < data.Count; i++)
        {
            end += Card(i).Strip * stretchRight;
            Place(Card(i), i - open, end);
        }
    }

    /// <summary>
    /// Moves a card towards its place: that of its centre if it is open, else of its outer edge.
    /// </summary>
    void Place(HandCard card, int distance, float x)
    {
        float y = OpenY;
        card.FitStrip(card.Strip);
        bool isCastable = StaysCastable(card);
        if (distance != 0)
        {
            x -= Math.Sign(distance) * card.StripSize.X / 2;
            float aside = 2 * x / Width - 1;
            y = StripY + 24 * aside * aside;
            if (isCastable)
                y -= CastableRise + (card.Core == book!.Selected ? SelectedRise : 0);
        }
        card.ReachesTo = distance == 0 ? reach : null;
        int order = distance == 0 ? 1 : -Math.Abs(distance);
        if (card.Order != order)
            card.Order = order;
        card.Approach((x, y + SinkDepth * Ease.QuadInOut.At(sunk)), Math.Sign(distance));
        card.Light(isCastable ? glow * Breath.Now : 0);
    }

    protected override void OnUpdate()
    {
        sunk = Math.Clamp(sunk + Clock.RealDelta / (CanLift ? -.2f : .5f), 0, 1);
        glow = Math.Clamp(glow + Clock.RealDelta / (CanLift ? .25f : -.08f), 0, 1);
        if (!CanLift)
            Ghost.CancelDrag();
        if (data.Count > 0)
        {
            FollowPointer();
            LayOutCards();
            prints.Advance(open, data.Count);
        }
        LiftWaiting();
        ShowNote();
    }

    /// <summary>
    /// Says why a card was not lifted, or else why the open one cannot be cast or would hurt nobody:
    /// beside its top, or above its strip.
    /// </summary>
    void ShowNote()
    {
        bool isRefusal = Clock.RealNow < refusedUntil && refused.Exists();
        if (data.Count == 0 || !isRefusal && (!CanLift || IsDragging))
        {
            note.Show(null);
            return;
        }
        var card = isRefusal ? refused! : Card(open);
        float aside = card.Openness * ((full.X + note.Width) / 2 - NoteOverlap);
        bool isRight = card.At.X + aside + note.Width / 2 <= Width;
        float x = card.At.X + (isRight ? aside : -aside);
        note.At = (Math.Clamp(x, note.Width / 2, Width - note.Width / 2), NoteY);
        if (CanLift && !card.IsLifted && CanCast(card))
        {
            note.ShowProtection(
                ActionManager.ProtectionFrom(card.Core, Combat.Current?.EnemyCamp.Characters ?? [])
            );
            return;
        }
        note.Show(
            !CanLift ? "SpellState/#Unavailable"
            : !card.IsLifted ? ReasonOf(card)
            : isRefusal ? "SpellState/#Unavailable"
            : null
        );
    }

    /// <summary>The term that says why a card cannot be cast, or null if it can.</summary>
    static string? ReasonOf(HandCard card)
    {
        if (card.IsGone)
            return card.Core.Info.SnackId == ESnack.None
                ? "SpellSummary/#Passive"
                : "SpellState/#Eaten";
        var info = card.Core.Info;
        return Spell.ShownStateOf(card.Core) switch
        {
            ESpellState.Available or ESpellState.Invalid => null,
            // Each spell that has a condition of its own has a text that names it.
            ESpellState.NotAllowed =>
                $"SpellState/#NotAllowed_{(info.SnackId == ESnack.None ? info.BaseName : info.SnackId)}",
            var state => $"SpellState/#{state}",
        };
    }
}
