namespace MorvellanUI;

/// <summary>what the card shows</summary>
partial class Spell
{
    /// <summary>the parts of the cost that the orbs in hand do not pay, one bit each</summary>
    int missing;

    /// <summary>
    /// Draws it anew: all of it when it has become another spell, else only how it stands with it.
    /// </summary>
    public void UpdateUI(bool idChanged)
    {
        bool isSpell = core is { Id: not SSpellInfo.NoName };
        face.Active = isSpell;
        if (!isSpell)
            return;
        if (idChanged)
        {
            missing = 0;
            face.Show(core!);
            ShowSnack(Info.SnackId);
            UpdateTooltip();
            tooltipBtn.Active = !IsSmall && IsExplained;
        }
        var state = ShownState;
        face.State = state switch
        {
            ESpellState.Available => CardState.Ready,
            ESpellState.Cooling => CardState.Cooling,
            ESpellState.Denied => CardState.Denied,
            ESpellState.Destroied => CardState.Gone,
            _ => CardState.Short,
        };
        face.StateValue.Text = Cooltime > 0 ? $"{Cooltime}" : "";
        ShowMissing(state == ESpellState.NotEnough ? FindMissing() : 0);
    }

    /// <summary>
    /// Between the player's moves a card shows how it stands with it all the same.
    /// </summary>
    public ESpellState ShownState =>
        State == ESpellState.Unavailable && SpellBookCharacter.Instance is { } book
            ? book.IsAvailable(core)
            : State;

    /// <summary>its numbers, as they would be for these targets</summary>
    public void UpdateTooltip(Character[]? targets = null)
    {
        if (core != null)
            TextParameters.On(face).SetSpell(Reference.core ?? core, targets, forCombat);
    }

    /// <summary>whether it is among the chosen ones</summary>
    public bool IsTicked
    {
        get => tick.Active;
        set => tick.Active = value;
    }

    /// <summary>how many equal cards it stands for</summary>
    public int Copies
    {
        set
        {
            copies.Active = value > 1;
            copies.Text = $"x{value}";
        }
    }

    int FindMissing()
    {
        if (SpellBookCharacter.Instance is not { } book)
            return 0;
        var cost = Info.elements ?? [];
        int found = 0;
        for (int i = 0; i < cost.Length; i++)
        {
            var colour = cost[i].type;
            int before = cost.Take(i).Count(orb => orb.type == colour);
            if (before >= book.GetDrawedCategoryCount(colour, false))
                found |= 1 << i;
        }
        return found;
    }

    void ShowMissing(int orbs)
    {
        if (missing == orbs)
            return;
        missing = orbs;
        face.Cost = [.. face.Cost.Select((cost, i) => cost with { IsPaid = (orbs >> i & 1) == 0 })];
    }

    /// <summary>A snack has no cost but a number: how often it can still be eaten.</summary>
    void ShowSnack(ESnack snack)
    {
        var data = SpellBookCharacter.Instance?.GetSnackData(snack);
        quantity.Active = snack != ESnack.None && data is { snackGrade: >= 0 };
        if (!quantity.Active)
            return;
        quantity.Set("QUANTITY", $"{data!.snackInfo!.UseCountByGrade[data.snackGrade]}");
        quantity.Term = SSnack.GetLocalizedRankAndQuantityTerm(data.snackGrade);
    }
}
