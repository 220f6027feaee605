namespace MorvellanUI;

/// <summary>
/// A list of cards to browse or choose from. A click selects a card and ticks it; in multiple
/// selection a second click unticks it. Fill and configure the list before its first frame.
/// </summary>
public sealed partial class PopupSpellList : Node
{
    readonly List<Spell> spells = [],
        checkedSpells = [];
    int count = 1,
        minCount = 9999;
    ESpellSelectFilter filter;

    public event Action<Spell>? onSelect,
        onDeselect;

    /// <summary>
    /// Raised when the player confirms; the choice is in <see cref="CheckedSpells"/>.
    /// </summary>
    public event Action? onConfirm;

    /// <summary>The popup to close after the last choice.</summary>
    public PopupBase? popup { get; init; }

    /// <summary>Whether the chosen spells are lost, so that the list asks before it confirms.</summary>
    public bool IsLoss { get; init; }

    /// <summary>Whether the cards show their numbers and states in the current fight.</summary>
    public bool forCombat { get; init; }

    /// <summary>What the list says above its cards while none is marked.</summary>
    public string GuideTerm { get; set; } = "PopupSelectSpell/#Guide";

    /// <summary>What the list says in the same place once a card is marked, or "".</summary>
    public string HintTerm { get; set; } = "PopupSelectSpell/#Guide";

    public IReadOnlyList<Spell> Spells => spells;

    /// <summary>The ticked cards, in the order in which they were ticked.</summary>
    public IReadOnlyList<Spell> CheckedSpells => checkedSpells;

    /// <summary>The cards whose spell id differs from that of every ticked card.</summary>
    public IEnumerable<Spell> UncheckedSpells() =>
        spells.Where(card => !checkedSpells.Exists(ticked => ticked.Id == card.Id));

    public Spell AddSpell(string id) => AddSpells([new SpellCore(id)])[0];

    public IReadOnlyList<Spell> AddSpells(IEnumerable<string> ids) =>
        AddSpells(ids.Select(static id => new SpellCore(id)));

    public IReadOnlyList<Spell> AddSpells(IEnumerable<SpellCore> cores)
    {
        Spell[] added = [.. cores.Select(CreateCard)];
        spells.AddRange(added);
        Refresh();
        return added;
    }

    public void DelSpells(IEnumerable<string> ids)
    {
        foreach (string id in ids)
            if (spells.Find(card => card.Id == id) is { } card)
                Remove(card);
        Refresh();
    }

    public void ClearSpells()
    {
        foreach (var card in spells.ToArray())
            Remove(card);
        Refresh();
    }

    void Remove(Spell card)
    {
        if (Selected == card)
            Selected = null;
        if (Picked == card)
            Picked = null;
        spells.Remove(card);
        checkedSpells.Remove(card);
        card.Destroy();
        card.Detach();
    }

    /// <summary>
    /// How many cards may still be chosen. Two or more turns on multiple selection; 0 makes the
    /// list read-only.
    /// </summary>
    public int Count
    {
        get => count;
        set
        {
            value = Math.Min(value, spells.Count);
            if (value > 1 && count <= 1)
            {
                Selected = null;
                CanMultiSel = true;
            }
            count = value;
            MinCount = Math.Min(minCount, value);
        }
    }

    /// <summary>
    /// How many cards must be ticked to confirm. Ticking all cards is always enough.
    /// </summary>
    public int MinCount
    {
        get => minCount;
        set
        {
            minCount = value;
            ShowCount();
        }
    }

    public bool CanMultiSel
    {
        get;
        set
        {
            field = value;
            Collapse = !value;
        }
    }

    /// <summary>Whether equal cards are shown as one card with a count.</summary>
    public bool Collapse
    {
        get;
        set
        {
            field = value;
            collapseTgl.SetQuietly(value);
            Refresh();
        }
    }

    /// <summary>Whether the cards are sorted, rather than kept in the order added.</summary>
    public bool Sorting { get; set; } = true;

    /// <summary>Filters by tab index: 0 red, 1 blue, 2 yellow, 3 purple, 4 all.</summary>
    public void SetColorFilter(int index)
    {
        filter = index switch
        {
            0 => ESpellSelectFilter.Red,
            1 => ESpellSelectFilter.Blue,
            2 => ESpellSelectFilter.Yellow,
            3 => ESpellSelectFilter.Passive,
            4 => 0,
            _ => filter,
        };
        Refresh();
    }

    /// <summary>
    /// The gold that confirming costs. The list only checks it; the rule that the opener calls
    /// takes the gold together with the purchase.
    /// </summary>
    public int Price
    {
        get;
        set
        {
            field = value;
            confirmBtn.Aux.Active = value > 0;
            confirmBtn.SetAux($"<sprite name=gold> {value}");
        }
    }

    /// <summary>Whether a long list offers its colour tabs.</summary>
    public bool HasTabs { get; set; } = true;

    public bool IsClosable
    {
        get;
        set
        {
            field = value;
            popup?.HidesOnBack = value;
            backBtn.Active = value;
        }
    } = true;

    public bool IsConfirmable
    {
        get => confirmBtn.Interactable;
        set => confirmBtn.Interactable = value;
    }

    /// <summary>The card that was clicked last.</summary>
    public Spell? Selected
    {
        get;
        set
        {
            if (field is { } before)
            {
                before.ShowOutline(false);
                if (!CanMultiSel)
                    foreach (var ticked in checkedSpells.ToArray())
                        ToggleSpell(ticked);
                onDeselect?.Invoke(before);
            }
            if (value != null)
                ToggleSpell(value);
            // What is not ticked must not look chosen.
            if (CanMultiSel && value is { IsTicked: false })
                value = checkedSpells.LastOrDefault();
            field = value;
            if (value == null)
                return;
            value.ShowOutline(OutlinesSelected);
            onSelect?.Invoke(value);
        }
    }

    /// <summary>
    /// In multiple selection the ticks show the choice. The outline is left to lists with a preview,
    /// where it marks the card that is previewed.
    /// </summary>
    bool OutlinesSelected => !CanMultiSel || onSelect != null;

    public void ToggleSpell(Spell card)
    {
        if (checkedSpells.Remove(card))
            card.IsTicked = false;
        else if (checkedSpells.Count < count)
        {
            checkedSpells.Add(card);
            card.IsTicked = true;
        }
        else
        {
            counter.Punch((.15f, .15f), .3f, 2);
            return;
        }
        SoundPlayer.Instance?.PlayUISound(Sounds.Press);
        ShowCount();
    }

    void ShowCount()
    {
        int ticked = checkedSpells.Count;
        hint.Term = ticked == 0 ? GuideTerm : HintTerm;
        hint.Active = hint.Term != "";
        IsConfirmable = ticked >= minCount || ticked == spells.Count;
        counter.Active = count > 1;
        counter.Set("REMAIN", $"{Math.Max(count - ticked, 0)}");
        counter.Set("COUNT", $"{count}");
    }

    async Task AskAndConfirm()
    {
        if (!IsLoss || popup == null || await IsLossMeant(popup.UntilHidden))
            Confirm();
    }

    Task<bool> IsLossMeant(CancellationToken owner)
    {
        var names = checkedSpells.GroupBy(card => card.Id).Select(NameAndCount);
        var question = PopupYesNo.Open("PopupYesNo/#LoseSpell");
        question.manager.Set("Spells", string.Join(", ", names));
        (question.OkTerm, question.CancelTerm) = (ConfirmTerm, "PopupYesNo/#LookAgain");
        question.OkPaper = ButtonPaper.Hurt;
        return question.IsConfirmed(owner);
    }

    /// <summary>The name of equal spells, and how many are ticked if there are more than one.</summary>
    string NameAndCount(IGrouping<string, Spell> ticked)
    {
        string name = $"{{[{ticked.First().Info.GetLocalizedNameTerm()}]}}";
        return spells.Count(card => card.Id == ticked.Key) > 1 ? $"{name} x{ticked.Count()}" : name;
    }

    public void Confirm()
    {
        if (!IsConfirmable || popup is { Visibility: EVisibility.Hiding })
            return;
        if (PlayerJourney.Gold < Price)
        {
            ViewManager.Show<PopupNoticeNo>().SetGold();
            return;
        }
        Count -= checkedSpells.Count;
        onConfirm?.Invoke();
        if (CanMultiSel || count < 1)
        {
            popup?.Hide();
            IsConfirmable = false;
            return;
        }
        foreach (var card in checkedSpells.ToArray())
            Remove(card);
        Refresh();
    }

    protected override void OnStart()
    {
        Count = count;
        Collapse = !CanMultiSel;
        Arrange();
        if (spells.Count > 0)
            return;
        ViewManager.Show<PopupNoticeNo>().SetSpellSelect();
        popup?.Hide(instant: true);
    }
}
