using MorvellanEngine;
using MorvellanLogic;

namespace MorvellanUI.Spells;

/// The spell book in a fight: its cards fan out to both sides of the one in the middle, which is the selected
/// one. Sideways drags and the wheel turn the fan, an upright drag or a click on the middle card lifts it.
/// Whoever shows the fight puts the Ghost above everything that cards may be dragged over, decides where a
/// card may land, and lets the ghost fly off or return.
public sealed partial class SpellBookScrollView : Node, IDragHandler, IWheelHandler
{
    /// the cards in the order in which they lie
    readonly List<SpellCore> data = [];
    readonly Dictionary<SpellCore, HandCard> cards = [];

    readonly CardNote note = new() { At = (540, 24), Order = 1 };

    SpellCore? selected;
    SpellCore? prevSelected;

    public SpellBookScrollView()
    {
        Size = (1080, 620);
        IsTouchable = true;
        Ghost = new(this);
    }

    protected override Node[] Nodes => [note];

    static SpellBookCharacter? Book => SpellBookCharacter.Instance;

    /// A card was taken out of the fan, and from now on follows the pointer.
    public event Action<SpellCore>? CardLifted;

    /// in every frame in which the pointer has moved; the point is one of the screen
    public event Action<Vec2>? CardMoved;

    /// The card was let go of here. Answer with Ghost.FlyTo or Ghost.Return. A drag that is called off ends in
    /// the fan.
    public event Action<SpellCore, Vec2>? CardReleased;

    /// the card that is lifted, with its arrows
    public GhostSpell Ghost { get; }

    /// the card that the player has lifted
    public SpellCore? DraggedSpell { get; private set; }
    public bool IsDragging => DraggedSpell != null;

    /// whether drags and the wheel turn the fan
    public bool CanScroll { get; private set; } = true;

    public void SetScrollEnable(bool enabled) => CanScroll = enabled;

    protected override void OnEnable()
    {
        if (Book is not { } book)
            return;
        UpdateList();
        book.OnListUpdated += UpdateList;
        book.OnListRefreshed += RefreshList;
        book.OnSelectChanged += OnSelectChanged;
        listened = book;
    }

    protected override void OnDisable()
    {
        if (listened is not { } book)
            return;
        book.OnListUpdated -= UpdateList;
        book.OnListRefreshed -= RefreshList;
        book.OnSelectChanged -= OnSelectChanged;
        listened = null;
    }

    SpellBookCharacter? listened;

    // ---- the list

    public void UpdateList()
    {
        data.Clear();
        data.AddRange((Book?.Spells ?? []).OrderBy(static card => card, SpellCore.comparer));
        foreach (var gone in cards.Keys.Except(data).ToArray())
        {
            cards[gone].Destroy();
            cards.Remove(gone);
        }
        target = Math.Clamp(target, 0, Math.Max(0, data.Count - 1));
    }

    /// Turns to the nearest card that can be cast, first to the right.
    public void RefreshList()
    {
        foreach (var card in cards.Values)
            card.IsStale = true;
        if (IsDragging || isTurned)
            return;
        int from = data.IndexOf(selected!);
        if (selected != null)
        {
            var next = data.Index()
                .Where(static it => it.Item.State == ESpellState.Available)
                .OrderBy(it => Priority(from, it.Index))
                .Select(static it => it.Item)
                .FirstOrDefault();
            OnSelectChanged(next);
        }
        GotoSpell(Math.Max(0, data.IndexOf(selected!)));
    }

    /// how soon a card is chosen when another one no longer can be: the nearer the sooner
    static int Priority(int from, int index) =>
        index <= from ? 2 * (from - index) : 2 * (index - from) - 1;

    public void OnSelectChanged(SpellCore? core) => selected = core;

    // ---- going to a card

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

    // ---- lifting cards

    /// Takes a card out of the fan, if the player may cast now and the card can be cast.
    void Lift(HandCard card, PointerEvent? drag)
    {
        if (Book is not { IsUsable: true } book || IsDragging || card.Core.State != ESpellState.Available)
        {
            card.Refuse();
            return;
        }
        prevSelected = book.Selected;
        book.Selected = DraggedSpell = card.Core;
        Ghost.Take(card, isHeld: drag != null);
        CardLifted?.Invoke(card.Core);
    }

    internal void Move(Vec2 point) => CardMoved?.Invoke(point);

    internal void Release(Vec2 point)
    {
        if (DraggedSpell is not { } core)
            return;
        DraggedSpell = null;
        Book?.Selected = prevSelected;
        CardReleased?.Invoke(core, point);
    }
}
