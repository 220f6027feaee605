namespace MorvellanUI;

/// <summary>Keeps the card's face up to date.</summary>
partial class Spell
{
    /// <summary>One bit for each orb of the cost that the drawn orbs cannot pay.</summary>
    int missing;

    /// <summary>
    /// Refreshes the card: completely if its spell has changed, otherwise only its state.
    /// </summary>
    public void UpdateUI(bool idChanged)
    {
        bool isSpell = core is { Id: not SSpellInfo.NoName };
        face.Active = isSpell;
        if (!isSpell)
        {
            face.Title.Term = face.Text.Term = "Common/#NULL";
            tooltipBtn.Active = false;
            return;
        }
        if (idChanged)
        {
            missing = 0;
            face.Show(core!);
            UpdateTooltip();
            tooltipBtn.Active = HasHelp && face.Form == CardForm.Full && IsExplained;
        }
        var state = ShownState;
        face.State = state switch
        {
            _ when IsGone => CardState.Left,
            ESpellState.Available => CardState.Ready,
            ESpellState.Cooling => CardState.Cooling,
            ESpellState.Denied => CardState.Denied,
            ESpellState.Destroied => CardState.Gone,
            _ => CardState.Short,
        };
        face.StateValue.Text = Cooltime > 0 ? $"{Cooltime}" : "";
        ShowUses(Info.SnackId);
        ShowMissing(!IsGone && state == ESpellState.NotEnough ? FindMissing() : 0);
    }

    public ESpellState ShownState => core == null ? State : ShownStateOf(core);

    /// <summary>
    /// The state to display. During a cast the states in the book are not those of the orbs that
    /// have come since, or Unavailable, so the book is asked anew. A condition can be met any time,
    /// so a cooldown or a tear matters more.
    /// </summary>
    public static ESpellState ShownStateOf(SpellCore card)
    {
        var state =
            SpellBookCharacter.Instance is { } book
            && (card.State == ESpellState.Unavailable || book.GetSIdx(card) >= 0)
                ? book.IsAvailable(card)
                : card.State;
        return state != ESpellState.NotAllowed || card.Cooltime == 0 ? state
            : card.Cooltime > 0 ? ESpellState.Cooling
            : ESpellState.Destroied;
    }

    /// <summary>Shows the card's numbers as they would be against these targets.</summary>
    public void UpdateTooltip(Character[]? targets = null)
    {
        if (core != null)
            TextParameters.On(face).SetSpell(Reference.core ?? core, targets, forCombat);
    }

    public bool IsTicked
    {
        get => tick.Active;
        set => tick.Active = value;
    }

    /// <summary>How many equal cards this card represents.</summary>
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

    /// <summary>Shows a snack's number of uses, until it is eaten up.</summary>
    void ShowUses(ESnack snack)
    {
        var data = SpellBookCharacter.Instance?.GetSnackData(snack);
        face.Uses.Active =
            face.Form == CardForm.Full && snack != ESnack.None && data is { snackGrade: >= 0 };
        if (!face.Uses.Active)
            return;
        face.Uses.Set("QUANTITY", $"{data!.snackInfo!.UseCountByGrade[data.snackGrade]}");
        face.Uses.Term = SSnack.GetLocalizedRankAndQuantityTerm(data.snackGrade);
    }
}
