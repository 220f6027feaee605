namespace MorvellanLogic;

/// <summary>
/// The player's spell book in a fight: the run's cards and the orbs that pay for them. The state
/// lives in a SpellBookCombat; without one, queries return empty results and commands do nothing.
/// </summary>
public sealed partial class SpellBookCharacter
{
    SpellBookCombat? book;
    SpellCore[] cards = [];

    public SpellBookCharacter() => FightState.Current.Book = this;

    public static SpellBookCharacter? Instance => FightState.Current.Book;

    public event Action<SpellCore?>? OnSelectChanged;

    /// <summary>Raised when cards are added or removed.</summary>
    public event Action? OnListUpdated;

    /// <summary>Raised after the states of all cards have been recomputed.</summary>
    public event Action? OnListRefreshed;

    /// <summary>Raised when orbs move, or when the draw count or the capacity changes.</summary>
    public event Action? OnElementsChanged;

    /// <summary>Attaches the book to the state of a fight, new or loaded.</summary>
    public void Init(SpellBookCombat? _spellBookCombat)
    {
        book = _spellBookCombat;
        UpdateList();
        ShowElements();
    }

    /// <summary>Forgets the reserved orbs at the end of a fight.</summary>
    public void ClearSpells()
    {
        reserved.Clear();
        ShowElements();
    }

    public void ShowElements() => OnElementsChanged?.Invoke();

    /// <summary>
    /// The cards in the order in which they were added. The array is a snapshot, so the book may
    /// change while a caller iterates over it.
    /// </summary>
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

    /// <summary>The card's index in this fight, or -1 if the card is not in the book.</summary>
    public int GetSIdx(SpellCore? spell) => book?.GetSIdx(spell) ?? -1;

    public static int GetSpellSIdx(SpellCore? core) => Instance?.GetSIdx(core) ?? -1;

    /// <summary>Recomputes the state of every card.</summary>
    public void RefreshSpells()
    {
        Span<int> drawn = stackalloc int[ElementKinds];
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

    /// <summary>The card that the player has selected.</summary>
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

    /// <summary>Whether the selected card is waiting for a target.</summary>
    public bool IsReady
    {
        get;
        set => field = value && Selected != null && IsAvailable(Selected) == ESpellState.Available;
    }

    public void ToggleReady() => IsReady = !IsReady;

    /// <summary>Whether the player may cast now.</summary>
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
