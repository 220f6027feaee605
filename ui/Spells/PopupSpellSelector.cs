using MorvellanEngine;
using MorvellanEngine.Paper;
using MorvellanLogic;

namespace MorvellanUI.Spells;

/// Lets the player choose spells in the middle of what a card does.
public sealed class PopupSpellSelector : PopupBase
{
    readonly PopupSpellList spellPanel;
    readonly Dictionary<Spell, (string Id, int Cooltime)> original = [];
    readonly Dictionary<Spell, SpellCore> references = [];
    readonly List<Spell> selected = [];

    public PopupSpellSelector()
    {
        spellPanel = new() { popup = this, At = (516, 820) };
        Page = new PopupPage
        {
            Anchor = Vec2.Half,
            Size = (1032, 1640),
            Children = [spellPanel],
        };
        spellPanel.onConfirm += () =>
        {
            SelectCount += spellPanel.CheckedSpells.Count;
            selected.AddRange(spellPanel.CheckedSpells);
        };
    }

    /// It has gone: read the answer.
    public event Action? onConfirm;

    protected override Node Page { get; }

    /// what the player is asked, as a term
    public string Desc { set => ((PopupPage)Page).TitleTerm = value; }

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

    /// the chosen ones, in the order in which they were confirmed
    public IEnumerable<string> Spells => selected.Select(card => original[card].Id);

    public IEnumerable<SpellCore> References => selected.Select(card => references[card]);

    public Spell AddSpell(string spell, int cooltime)
    {
        var card = spellPanel.AddSpell(spell);
        card.Cooltime = cooltime;
        original[card] = (spell, cooltime);
        return card;
    }

    public void AddSpell(SpellCore spell) =>
        references[AddSpell(spell.Id, spell.Cooltime)] = spell;

    protected override void OnStart() => SelectCount = 0;

    protected override void OnDestroy() => onConfirm?.Invoke();

    // ---- asking

    public static async Task<IReadOnlyList<SpellCore>> Choose(
        string term,
        IReadOnlyList<SpellCore> cards,
        int min,
        int max
    ) =>
        await Ask(term, cards, static (popup, card) => popup.AddSpell(card), min, max) is { } popup
            ? [.. popup.References]
            : [];

    public static async Task<IReadOnlyList<string>> Choose(
        string term,
        IReadOnlyList<string> spells,
        int min,
        int max
    ) =>
        await Ask(term, spells, static (popup, spell) => popup.AddSpell(spell, 0), min, max)
            is { } popup
            ? [.. popup.Spells]
            : [];

    static async Task<PopupSpellSelector?> Ask<T>(
        string term,
        IReadOnlyList<T> candidates,
        Action<PopupSpellSelector, T> add,
        int min,
        int max
    )
    {
        if (ViewManager.Instance?.ShowPopup("SpellSelector", true) is not PopupSpellSelector popup)
            return null;
        popup.Desc = term;
        foreach (var candidate in candidates)
            add(popup, candidate);
        popup.SelectCountRange = (min, max);
        await Frames.Until(() => !popup.Exists());
        return popup;
    }
}
