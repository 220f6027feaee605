namespace MorvellanLogic;

/// <summary>
/// The player's spell book in a fight: the cards that the run has collected and the orbs that pay
/// for them. It works on the record of the fight; without one it answers with nothing and changes
/// nothing.
/// </summary>
public sealed partial class SpellBookCharacter
{
    SpellBookCombat? book;
    SpellCore[] cards = [];

    public SpellBookCharacter() => Instance = this;

    public static SpellBookCharacter? Instance { get; private set; }

    public event Action<SpellCore?>? OnSelectChanged;

    /// <summary>cards came or went</summary>
    public event Action? OnListUpdated;

    /// <summary>the states of all cards were looked at anew</summary>
    public event Action? OnListRefreshed;

    /// <summary>orbs moved, or the numbers of orbs drawn and kept changed</summary>
    public event Action? OnElementsChanged;

    /// <summary>goes on with the record of a fight</summary>
    public void Init(SpellBookCombat? _spellBookCombat)
    {
        book = _spellBookCombat;
        UpdateList();
        ShowElements();
    }

    /// <summary>the end of a fight</summary>
    public void ClearSpells()
    {
        reserved.Clear();
        ShowElements();
    }

    public void ShowElements() => OnElementsChanged?.Invoke();

    /// <summary>
    /// The cards in the order in which they came. The list is a copy that stays as it is.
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

    /// <summary>the number by which the fight knows the card, or -1</summary>
    public int GetSIdx(SpellCore? spell) => book?.GetSIdx(spell) ?? -1;

    public static int GetSpellSIdx(SpellCore? core) => Instance?.GetSIdx(core) ?? -1;

    /// <summary>looks at the state of every card anew</summary>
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

    /// <summary>the card that the player looks at</summary>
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

    /// <summary>whether the selected card waits for its target</summary>
    public bool IsReady
    {
        get;
        set => field = value && Selected != null && IsAvailable(Selected) == ESpellState.Available;
    }

    public void ToggleReady() => IsReady = !IsReady;

    /// <summary>whether the player may cast now</summary>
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
