namespace MorvellanUI;

/// <summary>
/// The spell book in a fight, as a fan of cards with the selected card in the middle. Horizontal
/// drags and the wheel scroll the fan; a vertical drag, or a click on the middle card, lifts a
/// card. The owner adds <see cref="Ghost"/> above the other nodes and decides what happens to a
/// released card.
/// </summary>
public sealed partial class SpellBookScrollView : Node, IDragHandler, IWheelHandler
{
    /// <summary>The cards in display order.</summary>
    readonly List<SpellCore> data = [];
    readonly Dictionary<SpellCore, HandCard> cards = [];

    readonly CardNote note = new() { At = (540, 62), Order = 1 };
    readonly CardNote more = new() { At = (970, 548), Order = 1 };

    SpellBookCharacter? book;
    SpellCore? prevSelected;

    /// <summary>
    /// A card that was dragged too early. It is lifted as soon as that is allowed.
    /// </summary>
    HandCard? waiting;
    double tooEarlyUntil;

    public SpellBookScrollView()
    {
        Size = (1080, 620);
        IsTouchable = true;
        Ghost = new(this);
    }

    protected override Node[] Nodes => [note, more];

    /// <summary>
    /// Raised when a card is lifted out of the fan and starts to follow the pointer.
    /// </summary>
    public event Action<SpellCore>? CardLifted;

    /// <summary>
    /// Raised every frame while a card is lifted, with the pointer's screen position.
    /// </summary>
    public event Action<Vec2>? CardMoved;

    /// <summary>
    /// Raised when the card is released at a screen point. The handler must call Ghost.FlyTo or
    /// Ghost.Return. A cancelled drag reports a point in the fan.
    /// </summary>
    public event Action<SpellCore, Vec2>? CardReleased;

    /// <summary>Shows the lifted card and its arrows.</summary>
    public GhostSpell Ghost { get; }

    /// <summary>The spell of the lifted card, or null.</summary>
    public SpellCore? DraggedSpell => Ghost.CarriedSpell;
    public bool IsDragging => DraggedSpell != null;

    /// <summary>Whether drags and the wheel scroll the fan.</summary>
    public bool CanScroll { get; private set; } = true;

    public void SetScrollEnable(bool enabled) => CanScroll = enabled;

    protected override void OnEnable()
    {
        book = SpellBookCharacter.Instance;
        Watch(book, nameof(book.OnListUpdated), UpdateList);
        Watch(book, nameof(book.OnListRefreshed), RefreshList);
        UpdateList();
    }

    public void UpdateList()
    {
        middle += Nearest(target) - target;
        target = Nearest(target);
        data.Clear();
        data.AddRange((book?.Spells ?? []).Order(SpellCore.comparer));
        foreach (var gone in cards.Keys.Except(data).ToArray())
        {
            cards[gone].Destroy();
            cards.Remove(gone);
        }
        target = Math.Min(target, Math.Max(0, data.Count - 1));
        more.ShowHidden(data.Count - 1 - 2 * CardsPerSide);
    }

    /// <summary>
    /// Marks all cards stale and scrolls to the castable card nearest to the selected one.
    /// </summary>
    public void RefreshList()
    {
        foreach (var card in cards.Values)
            card.MarkStale();
        if (IsDragging || isScrolling)
            return;
        int from = data.IndexOf(book!.Selected!);
        var castable = Enumerable
            .Range(0, data.Count)
            .Where(i => data[i].State == ESpellState.Available);
        GotoSpell(from < 0 ? 0 : castable.OrderBy(i => Priority(from, i)).FirstOrDefault());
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
            ScrollTo(idx);
    }

    public void GotoSpell(Node spellObject)
    {
        if (spellObject.Get<Spell>()?.GetCore() is { } core)
            GotoSpell(data.IndexOf(core));
    }

    /// <summary>Scrolls a card to the middle and returns its node.</summary>
    public Node Present(SpellCore card)
    {
        GotoSpell(data.IndexOf(card));
        return Card(data.IndexOf(card));
    }

    /// <summary>
    /// Scrolls to the next card that fits, right of the selected one. After the last comes the first.
    /// </summary>
    public void GotoNext(Predicate<SpellCore> wanted)
    {
        var following = Enumerable.Range(1, data.Count).Select(step => Nearest(target + step));
        GotoSpell(following.FirstOrDefault(i => wanted(data[i]), -1));
    }

    void Goto(Predicate<SSpellInfo> wanted) => GotoSpell(data.FindIndex(card => wanted(card.Info)));

    /// <summary>
    /// Lifts a card out of the fan. A card that cannot be cast scrolls to the middle instead, where
    /// the reason is shown.
    /// </summary>
    void Lift(HandCard card, bool isHeld)
    {
        if (IsDragging)
            return;
        if (!CanLift)
        {
            waiting = isHeld ? card : null;
            tooEarlyUntil = Clock.RealNow + .8;
            card.Refuse();
            return;
        }
        tooEarlyUntil = 0;
        if (card.Core.State != ESpellState.Available)
        {
            card.Refuse();
            GotoSpell(data.IndexOf(card.Core));
            return;
        }
        prevSelected = book!.Selected;
        book.Selected = card.Core;
        (card.Spell.IsDragging, card.Spell.IsDropped) = (true, false);
        Ghost.PickUp(card, isHeld);
        SoundPlayer.Instance?.PlayUISound(Sounds.Press);
        CardLifted?.Invoke(card.Core);
    }

    bool CanLift => book is { IsUsable: true } && !Ghost.IsCast;

    void LiftWaiting()
    {
        if (waiting is not { } card)
            return;
        tooEarlyUntil = Math.Max(tooEarlyUntil, Clock.RealNow + .2);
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
        book?.Selected = prevSelected;
        CardReleased?.Invoke(card.Core, point);
    }
}
