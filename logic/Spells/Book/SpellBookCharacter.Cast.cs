namespace MorvellanLogic;

public sealed partial class SpellBookCharacter
{
    /// <summary>An orb taken from the drawn orbs, with the colour that it counted as.</summary>
    public readonly record struct SElementCat(SElement element, EElement category);

    /// <summary>The orbs set aside to pay for the cast in progress.</summary>
    List<SElementCat> reserved = [];

    /// <summary>
    /// Returns whether the card can be cast, or why not. The flags skip the checks of cost, of
    /// cooldown, and of the card's condition and denial.
    /// </summary>
    public ESpellState IsAvailable(
        SpellCore? spell,
        bool freeCost = false,
        bool freeCooling = false,
        bool freeLimits = false
    )
    {
        Span<int> drawn = stackalloc int[ElementKinds];
        if (!freeCost)
            CountDrawn(drawn);
        return StateOf(spell, drawn, freeCost, freeCooling, freeLimits);
    }

    ESpellState StateOf(
        SpellCore? spell,
        ReadOnlySpan<int> drawn,
        bool freeCost = false,
        bool freeCooling = false,
        bool freeLimits = false
    )
    {
        if (book == null || !IsKnown(spell) || spell.State == ESpellState.Invalid)
            return ESpellState.Invalid;
        var info = spell.Info;
        if (info.SnackId != ESnack.None)
            return SnackManager.IsUseConditionSnackSpell(info.SnackId)
                ? ESpellState.Available
                : ESpellState.NotAllowed;
        if (!freeLimits)
        {
            if (info.conditionFunc?.Invoke(new(info, CharacterPlayer.Instance, spell)) == false)
                return ESpellState.NotAllowed;
            if (spell.Cooltime >= 0 && IsDenied(spell))
                return ESpellState.Denied;
        }
        if (!freeCooling && spell.Cooltime != 0)
            return spell.Cooltime > 0 ? ESpellState.Cooling : ESpellState.Destroied;
        return freeCost || info.IsEnough(drawn) ? ESpellState.Available : ESpellState.NotEnough;
    }

    /// <summary>Whether the drawn orbs pay for all these cards together.</summary>
    public bool IsEnoughFor(IEnumerable<SpellCore> cards)
    {
        Span<int> left = stackalloc int[ElementKinds];
        CountDrawn(left);
        foreach (var card in cards)
        foreach (var cost in card.Info.elements ?? [])
            if (left[(int)cost.type]-- < 1)
                return false;
        return true;
    }

    /// <summary>
    /// Reserves the orbs that will pay for the card. Returns false if the card cannot be cast.
    /// </summary>
    public bool LockSpellCost(SpellCore? spell, bool freeCost, bool freeCooling, bool freeLimits)
    {
        if (book == null || !IsKnown(spell))
            return false;
        if (freeCost)
            return true;
        if (IsAvailable(spell, false, freeCooling, freeLimits) != ESpellState.Available)
            return false;
        Reserve(spell.Info.elements!.Select(cost => cost.type));
        return true;
    }

    /// <summary>Reserves one drawn orb for each colour, preferring rainbow orbs.</summary>
    public void Reserve(IEnumerable<EElement> types)
    {
        if (book == null)
            return;
        foreach (var type in types)
        {
            int place = FindDrawn(type, EElement.Rainbow);
            if (place < 0)
                place = FindDrawn(type, type);
            if (place < 0)
                continue;
            var (orb, category) = book.drawed[place];
            book.drawed.RemoveAt(place);
            reserved.Add(new(orb, category));
        }
    }

    public void UnlockSpellCost()
    {
        foreach (var (orb, category) in reserved)
            book?.drawed.Add((orb, category));
        reserved.Clear();
    }

    /// <summary>
    /// Pays for the card and starts its cooldown. The orbs paid are appended to used.
    /// </summary>
    public bool UseSpell(
        SpellCore? spell,
        List<SElement>? used,
        bool freeCost,
        bool freeCooling,
        bool freeLimits
    )
    {
        if (
            spell == null
            || IsAvailable(spell, freeCost, freeCooling, freeLimits) != ESpellState.Available
        )
            return false;
        var info = spell.Info;
        if (!freeCost)
            foreach (var cost in info.elements ?? [])
            {
                var paid = Drop(cost.type, false);
                used?.Add(paid);
            }
        if (!freeCooling)
        {
            if (info.cooltime < 0)
                DestroySpell(spell, false);
            else
                spell.Cooltime = info.cooltime;
        }
        ShowElements();
        if (info.type == ESpellType.Passive)
            return DelSpell(spell);
        RefreshSpells();
        return true;
    }
}
