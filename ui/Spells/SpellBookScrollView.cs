namespace MorvellanUI;

/// <summary>
/// The spell book in a fight: its cards fan out to both sides of the one in the middle, which is
/// the selected one. Sideways drags and the wheel turn the fan, an upright drag or a click on the
/// middle card lifts it. Whoever shows the fight puts the Ghost above everything that cards may be
/// dragged over, decides where a card may land, and lets the ghost fly off or return.
/// </summary>
public sealed partial class SpellBookScrollView : Node, IDragHandler, IWheelHandler
{
    /// <summary>the cards in the order in which they lie</summary>
    readonly List<SpellCore> data = [];
    readonly Dictionary<SpellCore, HandCard> cards = [];

    readonly CardNote note = new() { At = (540, 574), Order = 1 };

    SpellBookCharacter? book;
    SpellCore? prevSelected;

    public SpellBookScrollView()
    {
        Size = (1080, 620);
        IsTouchable = true;
        Ghost = new(this);
    }

    protected override Node[] Nodes => [note];

    /// <summary>A card was taken out of the fan, and from now on follows the pointer.</summary>
    public event Action<SpellCore>? CardLifted;

    /// <summary>
    /// in every frame in which the pointer has moved; the point is one of the screen
    /// </summary>
    public event Action<Vec2>? CardMoved;

    /// <summary>
    /// The card was let go of here. Answer with Ghost.FlyTo or Ghost.Return. A drag that is called
    /// off ends in the fan.
    /// </summary>
    public event Action<SpellCore, Vec2>? CardReleased;

    /// <summary>the card that is lifted, with its arrows</summary>
    public GhostSpell Ghost { get; }

    /// <summary>the card that the player has lifted</summary>
    public SpellCore? DraggedSpell { get; private set; }
    public bool IsDragging => DraggedSpell != null;

    /// <summary>whether drags and the wheel turn the fan</summary>
    public bool CanScroll { get; private set; } = true;

    public void SetScrollEnable(bool enabled) => CanScroll = enabled;

    protected override void OnEnable()
    {
        book = SpellBookCharacter.Instance;
        book?.OnListUpdated += UpdateList;
        book?.OnListRefreshed += RefreshList;
        UpdateList();
    }

    protected override void OnDisable()
    {
        book?.OnListUpdated -= UpdateList;
        book?.OnListRefreshed -= RefreshList;
    }

    public void UpdateList()
    {
        data.Clear();
        data.AddRange((book?.Spells ?? []).Order(SpellCore.comparer));
        foreach (var gone in cards.Keys.Except(data).ToArray())
        {
            cards[gone].Destroy();
            cards.Remove(gone);
        }
        target = Nearest(target);
    }

    /// <summary>Turns to the card nearest to the selected one that can be cast.</summary>
    public void RefreshList()
    {
        foreach (var card in cards.Values)
            card.IsStale = true;
        if (IsDragging || isTurned)
            return;
        int from = data.IndexOf(book!.Selected!);
        var castable = Enumerable
            .Range(0, data.Count)
            .Where(i => data[i].State == ESpellState.Available);
        GotoSpell(from < 0 ? 0 : castable.OrderBy(i => Priority(from, i)).FirstOrDefault());
    }

    /// <summary>
    /// the card itself, the next one to its right, the next to its left and so on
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
            TurnTo(idx);
    }

    public void GotoSpell(Node spellObject)
    {
        if (spellObject.Get<Spell>()?.GetCore() is { } core)
            GotoSpell(data.IndexOf(core));
    }

    void Goto(Predicate<SSpellInfo> wanted) => GotoSpell(data.FindIndex(card => wanted(card.Info)));

    /// <summary>
    /// Takes a card out of the fan. One that cannot be cast now comes to the middle instead and
    /// tells why.
    /// </summary>
    void Lift(HandCard card, bool isHeld)
    {
        if (IsDragging || Ghost.IsCast)
            return;
        if (book is not { IsUsable: true } || card.Core.State != ESpellState.Available)
        {
            card.Refuse();
            GotoSpell(data.IndexOf(card.Core));
            return;
        }
        prevSelected = book.Selected;
        book.Selected = DraggedSpell = card.Core;
        (card.Spell.IsDragging, card.Spell.IsDropped) = (true, false);
        Ghost.Take(card, isHeld);
        SoundPlayer.Instance?.PlayUISound(Sounds.Press);
        CardLifted?.Invoke(card.Core);
    }

    internal void Move(Vec2 point) => CardMoved?.Invoke(point);

    internal void Release(HandCard card, Vec2 point)
    {
        DraggedSpell = null;
        (card.Spell.IsDragging, card.Spell.IsDropped) = (false, true);
        book?.Selected = prevSelected;
        CardReleased?.Invoke(card.Core, point);
    }
}
