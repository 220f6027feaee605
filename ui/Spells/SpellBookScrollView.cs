namespace MorvellanUI;

/// <summary>
/// The spell book in a fight, as a fan of cards. The selected card lies open, and pointing at
/// another one opens that instead. An upward drag, or a click on the open card, lifts a card;
/// sideways drags and the wheel turn from card to card. The owner adds <see cref="LiftedCards"/>
/// above the other nodes and decides what happens to a released card.
/// <para>During a turn the hand stands still: whenever the pointer has left it, each card that can be
/// cast is found where it was when the turn began.</para>
/// </summary>
public sealed partial class SpellBookScrollView : Node, IDragHandler, IWheelHandler
{
    /// <summary>The cards in display order, which they keep during a turn.</summary>
    readonly List<SpellCore> data = [];
    readonly Dictionary<SpellCore, HandCard> cards = [];
    readonly CardNote note = new() { Order = 2 };
    readonly PrintQueue prints;

    /// <summary>Cards that have a target but are not paid yet.</summary>
    readonly List<SpellCore> dropped = [];

    SpellBookCharacter? book;

    /// <summary>
    /// A card that was dragged too early. It is lifted as soon as that is allowed.
    /// </summary>
    HandCard? waiting;

    /// <summary>The card that was last dragged in vain, and until when the note says why.</summary>
    HandCard? refused;
    double refusedUntil;

    public SpellBookScrollView()
    {
        Size = (1080, 620);
        IsTouchable = true;
        LiftedCards.Fill();
        Ghost = LiftedCards.Add(new GhostSpell(this));
        prints = new(Card);
    }

    protected override Node[] Nodes => [note];

    /// <summary>
    /// Raised when a card is lifted out of the fan and starts to follow the pointer.
    /// </summary>
    public event Action<SpellCore>? CardLifted;

    /// <summary>
    /// Raised every frame while a card is lifted, with the pointer's screen position.
    /// </summary>
    public event Action<Vec2>? CardMoved;

    /// <summary>
    /// Raised when the card is released at a screen point. The handler must call Ghost.FlyTo,
    /// Ghost.WaitAt or Ghost.Return. A cancelled drag reports a point in the fan.
    /// </summary>
    public event Action<SpellCore, Vec2>? CardReleased;

    /// <summary>All cards that are out of the fan: carried, being cast or on their way back.</summary>
    public Node LiftedCards { get; } = new() { Name = "LiftedCards" };

    /// <summary>Shows the card that was lifted last, and its arrows.</summary>
    public GhostSpell Ghost { get; private set; }

    /// <summary>The spell of the card that follows the pointer, or null.</summary>
    public SpellCore? DraggedSpell => Ghost.CarriedSpell;
    public bool IsDragging => DraggedSpell != null;

    /// <summary>Whether the player can turn to another card.</summary>
    public bool CanScroll { get; private set; } = true;

    /// <summary>
    /// Whether the player's turn is under way. Cards can then be lifted although the rules do not
    /// ask for a move, as during a cast, and all cards keep their places.
    /// </summary>
    public bool TakesMovesAhead
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            UpdateList();
            home = value ? data.ElementAtOrDefault(open) : null;
            isKept = false;
            if (!value)
                return;
            foreach (var card in cards.Values)
                card.IsWide = CanCast(card);
            MeasureStrips();
        }
    }

    bool CanLift => TakesMovesAhead || book is { IsUsable: true };

    public void SetScrollEnable(bool enabled) => CanScroll = enabled;

    protected override void OnEnable()
    {
        book = SpellBookCharacter.Instance;
        Watch(book, nameof(book.OnListUpdated), UpdateList);
        Watch(book, nameof(book.OnListRefreshed), RefreshList);
        // A snack gives buffs, and the book's cards stay as they are.
        var player = CharacterPlayer.Instance;
        Watch(player, nameof(player.Changed), MarkStale);
        UpdateList();
        GotoSpell(open);
    }

    protected override void OnDisable()
    {
        foreach (var ghost in LiftedCards.All<GhostSpell>())
            ghost.Vanish();
    }

    /// <summary>Puts the cards first that can be cast soonest. Call this between turns.</summary>
    public void Sort()
    {
        var opened = data.ElementAtOrDefault(open);
        SpellCore[] sorted = [.. data.Order(SpellCore.waitingcomparer)];
        data.Clear();
        data.AddRange(sorted);
        (open, heldAt, reach) = (Math.Max(0, Array.IndexOf(sorted, opened)), null, null);
    }

    public void UpdateList()
    {
        var held = book?.Spells ?? [];
        var opened = data.ElementAtOrDefault(open);
        if (!TakesMovesAhead)
            data.RemoveAll(card => !held.Contains(card));
        foreach (var card in held.Except(data).ToArray())
        {
            int next = data.FindIndex(other => SpellCore.comparer.Compare(card, other) < 0);
            if (next < 0)
                next = data.Count;
            if (TakesMovesAhead)
                next = AmongStrips(next);
            data.Insert(next, card);
            if (TakesMovesAhead)
                MakeRoom(next);
        }
        foreach (var gone in cards.Keys.Except(data).ToArray())
        {
            cards[gone].Destroy();
            cards.Remove(gone);
        }
        for (int i = 0; i < data.Count; i++)
            Card(i).IsGone = !held.Contains(data[i]);
        open =
            opened != null && data.IndexOf(opened) is var index and >= 0
                ? index
                : Math.Clamp(open, 0, Math.Max(0, data.Count - 1));
    }

    /// <summary>
    /// Marks all cards stale and turns to the castable card nearest to the selected one, unless
    /// the player points at a card.
    /// </summary>
    public void RefreshList()
    {
        MarkStale();
        if (data.Count > 0 && PointedCard != null)
            heldAt = OpenX;
        else if (!IsDragging && turnedFrom == null)
            TurnToCastable();
    }

    /// <summary>
    /// Brings the cards up to date. Call it when something has changed that they depend on, but that
    /// the book doesn't report.
    /// </summary>
    public void MarkStale()
    {
        foreach (var card in cards.Values)
            card.MarkStale();
    }

    /// <summary>
    /// Selects the castable card nearest to the selected one. Between turns it also opens.
    /// </summary>
    void TurnToCastable()
    {
        FindDropped();
        int from = data.IndexOf(book!.Selected!);
        var castable = Enumerable
            .Range(0, data.Count)
            .Where(i => CanCast(Card(i)) && !Card(i).IsLifted)
            // The cast in progress may also bring the orbs that are missing after it.
            .OrderByDescending(i => StaysCastable(Card(i)))
            .ThenBy(i => Priority(from, i));
        if (!TakesMovesAhead)
            GotoSpell(from < 0 ? 0 : castable.FirstOrDefault());
        else if (castable.FirstOrDefault(-1) is var next and >= 0)
            book.Selected = data[next];
    }

    static bool CanCast(HandCard card) =>
        !card.IsGone && Spell.ShownStateOf(card.Core) == ESpellState.Available;

    /// <summary>Whether the card can still be cast once the dropped ones are paid.</summary>
    bool StaysCastable(HandCard card) =>
        CanCast(card) && (dropped.Count == 0 || book!.IsEnoughFor([.. dropped, card.Core]));

    /// <summary>
    /// Whether a dropped card can be cast once more in this turn, as a snack with uses left.
    /// </summary>
    bool CanRepeat(HandCard card) =>
        card.Core.Info is { cooltime: 0, type: not ESpellType.Passive, SnackId: var snack }
        && (snack == ESnack.None || book!.GetSnackData(snack) is { snackGrade: > 0 })
        && StaysCastable(card);

    /// <summary>Finds the cards that are being cast or wait for that.</summary>
    void FindDropped()
    {
        dropped.Clear();
        foreach (var node in LiftedCards.Children)
            if (node is GhostSpell { IsCast: true, Source: { } source })
                dropped.Add(source.Core);
    }

    /// <summary>
    /// Ranks an index by its distance from the selected one; right comes before left.
    /// </summary>
    static int Priority(int from, int index) =>
        index <= from ? 2 * (from - index) : 2 * (index - from) - 1;

    public void GotoSnackSpell() => Goto(static info => info.SnackId != ESnack.None);

    public void GotoSnackSpell(ESnack id) => Goto(info => info.SnackId == id);

    public void GoToSpell(string type)
    {
        if (Enum.TryParse(type, out ESpellType parsed))
            GotoSpell(parsed);
    }

    public void GotoSpell(ESpellType type) =>
        Goto(info => info.type == type && info.SnackId == ESnack.None);

    public void GotoSpell(int idx)
    {
        if (idx >= 0 && idx < data.Count)
            Open(idx);
    }

    public void GotoSpell(Node spellObject)
    {
        if (spellObject.Get<Spell>()?.GetCore() is { } core && data.IndexOf(core) is var i and >= 0)
            OpenBesidePointer(i);
    }

    /// <summary>Opens a card and returns its node.</summary>
    public Node Present(SpellCore card)
    {
        GotoSpell(data.IndexOf(card));
        return Card(data.IndexOf(card));
    }

    /// <summary>The node of the selected card, or null if the book is empty.</summary>
    public Node? GetSelectedViewHolder() =>
        book?.Selected is { } card ? cards.GetValueOrDefault(card) : null;

    /// <summary>
    /// Opens the next card that fits, right of the open one. After the last comes the first.
    /// </summary>
    public void GotoNext(Predicate<SpellCore> wanted)
    {
        for (int step = 1; step <= data.Count; step++)
            if ((open + step) % data.Count is var index && wanted(data[index]))
            {
                OpenBesidePointer(index);
                return;
            }
    }

    void Goto(Predicate<SSpellInfo> wanted) => GotoSpell(data.FindIndex(card => wanted(card.Info)));

    /// <summary>
    /// Lifts a card out of the fan. A card that cannot be cast is opened instead, and a note says
    /// why.
    /// </summary>
    void Lift(HandCard card, bool isHeld)
    {
        if (IsDragging)
            return;
        var ghost = GhostOf(card);
        if (!CanLift || ghost.IsCast)
        {
            waiting = isHeld && !ghost.IsCast ? card : null;
            Refuse(card);
            return;
        }
        if (!CanCast(card))
        {
            OpenUnderPointer(card);
            Refuse(card);
            return;
        }
        refusedUntil = 0;
        isKept = false;
        book!.Selected = card.Core;
        (card.Spell.IsDragging, card.Spell.IsDropped) = (true, false);
        Ghost = ghost;
        Ghost.SiblingIndex = LiftedCards.Children.Count;
        Ghost.PickUp(card, isHeld);
        SoundPlayer.Instance?.PlayUISound(Sounds.Press);
        CardLifted?.Invoke(card.Core);
    }

    void Refuse(HandCard card)
    {
        card.Refuse();
        (refused, refusedUntil) = (card, Clock.RealNow + RefusalSeconds);
    }

    /// <summary>The ghost that shows this card already, or else a free one.</summary>
    GhostSpell GhostOf(HandCard card)
    {
        GhostSpell[] ghosts = [.. LiftedCards.All<GhostSpell>()];
        return Array.Find(ghosts, ghost => ghost.Source == card)
            ?? Array.Find(ghosts, ghost => ghost.Source == null)
            ?? LiftedCards.Add(new GhostSpell(this));
    }

    void LiftWaiting()
    {
        if (waiting is not { } card)
            return;
        refusedUntil = Math.Max(refusedUntil, Clock.RealNow + .2);
        if (!CanLift)
            return;
        waiting = null;
        if (card.Exists())
            Lift(card, isHeld: true);
    }

    internal void Move(Vec2 point) => CardMoved?.Invoke(point);

    internal void Release(HandCard card, Vec2 point)
    {
        (card.Spell.IsDragging, card.Spell.IsDropped) = (false, true);
        CardReleased?.Invoke(card.Core, point);
        if (!card.IsLifted || !Ghost.IsCast)
            return;
        TurnToCastable();
        if (card.Core == home && !CanRepeat(card))
            LeaveHome();
    }

    /// <summary>
    /// Once the card that lay open is cast for the last time, a neighbour that can be cast lies open
    /// instead. That one still covers the strip where it was seen, and nothing else moves.
    /// </summary>
    void LeaveHome()
    {
        int cast = data.IndexOf(home!);
        foreach (int next in (int[])[cast + 1, cast - 1])
            if (next >= 0 && next < data.Count && StaysCastable(Card(next)))
            {
                home = data[next];
                return;
            }
    }
}
