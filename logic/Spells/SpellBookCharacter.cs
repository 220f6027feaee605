namespace MorvellanLogic;

/// The player's spell book in a fight: the cards that the run has collected and the orbs that pay for them.
/// It works on the record of the fight; without one it answers with nothing and changes nothing.
public sealed partial class SpellBookCharacter
{
    SpellBookCombat? book;
    SpellCore[] cards = [];

    public SpellBookCharacter() => Instance = this;

    public static SpellBookCharacter? Instance { get; private set; }

    public event Action<SpellCore?>? OnSelectChanged;

    /// cards came or went
    public event Action? OnListUpdated;

    /// the states of all cards were looked at anew
    public event Action? OnListRefreshed;

    /// orbs moved, or the numbers of orbs drawn and kept changed
    public event Action? OnElementsChanged;

    /// goes on with the record of a fight
    public void Init(SpellBookCombat? _spellBookCombat)
    {
        book = _spellBookCombat;
        UpdateList();
        ShowElements();
    }

    /// the end of a fight
    public void ClearSpells()
    {
        reserved.Clear();
        ShowElements();
    }

    public void ShowElements() => OnElementsChanged?.Invoke();

    // ---- cards

    /// The cards in the order in which they came. The list is a copy that stays as it is.
    public SpellCore[] Spells
    {
        get
        {
            if (book == null)
                return [];
            if (cards.Length != book.spells.Count)
                cards =
                [
                    .. book
                        .spells.Select(spell => spell.Card)
                        .Where(card => card.Id != SSpellInfo.NoName),
                ];
            return cards;
        }
    }

    public IEnumerable<SpellCore> Available =>
        Spells.Where(card => IsAvailable(card) == ESpellState.Available);

    public IEnumerable<SpellCore> Denied =>
        book?.denyIdList.Select(book.GetSpell).OfType<SpellCore>() ?? [];

    public IEnumerable<SpellCore> Allowed => Spells.Where(card => !IsDenied(card));

    public bool IsDenied(SpellCore? spell) =>
        book is { denyIdList.Count: > 0 }
        && GetSIdx(spell) is var index and >= 0
        && book.denyIdList.Contains(index);

    /// the number by which the fight knows the card, or -1
    public int GetSIdx(SpellCore? spell) => book?.GetSIdx(spell) ?? -1;

    public static int GetSpellSIdx(SpellCore? core) => Instance?.GetSIdx(core) ?? -1;

    /// looks at the state of every card anew
    public void RefreshSpells()
    {
        Span<int> drawn = stackalloc int[Kinds];
        CountDrawn(drawn);
        foreach (var card in Spells)
            card.State = StateOf(card, drawn);
        OnListRefreshed?.Invoke();
        if (Selected != null)
            Selected = Selected;
    }

    void UpdateList()
    {
        cards = [];
        OnListUpdated?.Invoke();
        RefreshSpells();
    }

    // ---- selection

    /// the card that the player looks at
    public SpellCore? Selected
    {
        get;
        set
        {
            field = value;
            IsReady = IsUsable;
            OnSelectChanged?.Invoke(value);
        }
    }

    /// whether the selected card waits for its target
    public bool IsReady
    {
        get;
        set => field = value && Selected != null && IsAvailable(Selected) == ESpellState.Available;
    }

    public void ToggleReady() => IsReady = !IsReady;

    /// whether the player may cast now
    public bool IsUsable
    {
        get;
        set
        {
            field = value;
            IsReady = value;
            foreach (var card in Spells)
                card.State = value ? IsAvailable(card) : ESpellState.Unavailable;
        }
    }
}
