namespace MorvellanUI;

/// <summary>Lets the player choose spells while a card's effect is being resolved.</summary>
[Popup("SpellSelector")]
public sealed class PopupSpellSelector : PopupBase
{
    readonly PopupSpellList spellPanel;
    readonly Dictionary<Spell, SpellCore> references = [];
    readonly List<Spell> selected = [];

    public PopupSpellSelector()
    {
        spellPanel = new() { popup = this, forCombat = true };
        Page = spellPanel.OnPage();
        spellPanel.onConfirm += () =>
        {
            SelectCount += spellPanel.CheckedSpells.Count;
            selected.AddRange(spellPanel.CheckedSpells);
        };
    }

    /// <summary>
    /// Raised when the popup is destroyed; the answer is in <see cref="References"/>.
    /// </summary>
    public event Action? onConfirm;

    protected override PopupPage Page { get; }

    /// <summary>The term of the question shown as the title.</summary>
    public string Desc
    {
        set => Page.TitleTerm = value;
    }

    public (int Min, int Max) SelectCountRange
    {
        get;
        set
        {
            field = value;
            spellPanel.Count = value.Max;
        }
    }

    public int SelectCount
    {
        get;
        set
        {
            field = value;
            spellPanel.MinCount = SelectCountRange.Min;
        }
    }

    /// <summary>The chosen spells, in the order in which they were confirmed.</summary>
    public IEnumerable<SpellCore> References => selected.Select(card => references[card]);

    public IEnumerable<string> Spells => References.Select(static spell => spell.Id);

    public void AddSpell(string spell, int cooltime) =>
        AddSpell(new(spell) { Cooltime = cooltime });

    public void AddSpell(SpellCore spell) => AddSpells([spell]);

    /// <summary>
    /// Adds copies of the spells, so that the cards do not change while the player chooses.
    /// </summary>
    public void AddSpells(IReadOnlyList<SpellCore> spells)
    {
        var cards = spellPanel.AddSpells(spells.Select(Copy));
        foreach (var (card, spell) in cards.Zip(spells))
            references[card] = spell;
    }

    /// <summary>Only the book knows which of its cards are blotted.</summary>
    static SpellCore Copy(SpellCore spell)
    {
        var copy = new SpellCore(spell.Id) { Cooltime = spell.Cooltime };
        foreach (var (name, value) in spell.AllValues())
            copy.SetValue(name, value);
        if (spell.Cooltime >= 0 && SpellBookCharacter.Instance?.IsDenied(spell) == true)
            copy.State = ESpellState.Denied;
        return copy;
    }

    protected override void OnStart() => SelectCount = 0;

    protected override void OnDestroy() => onConfirm?.Invoke();

    public static async Task<IReadOnlyList<string>> Choose(
        string term,
        IReadOnlyList<string> spells,
        int min,
        int max,
        CancellationToken owner = default
    ) =>
        [
            .. (
                await Choose(
                    term,
                    [.. spells.Select(static id => new SpellCore(id))],
                    min,
                    max,
                    owner
                )
            ).Select(static spell => spell.Id),
        ];

    /// <summary>Returns the chosen cards, or none if the player cancels.</summary>
    public static async Task<IReadOnlyList<SpellCore>> Choose(
        string term,
        IReadOnlyList<SpellCore> cards,
        int min,
        int max,
        CancellationToken owner = default
    )
    {
        var popup = ViewManager.Show<PopupSpellSelector>();
        popup.Desc = term;
        popup.AddSpells(cards);
        popup.SelectCountRange = (min, max);
        await popup.Closed(owner);
        return [.. popup.References];
    }
}
