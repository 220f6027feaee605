namespace MorvellanUI;

/// <summary>A relic with its counter, dimmed and crossed out while disabled.</summary>
sealed class HeldRelic : RelicCell, IExplained
{
    readonly Picture cross = new("Sticker/cross-mark") { Colour = Colours.HealthHigh };

    public HeldRelic(Relic relic)
    {
        Relic = relic;
        Picture.Path = $"Relic/{relic.id}";
        Refresh();
    }

    public Relic Relic { get; }

    protected override Node[] Nodes => [.. base.Nodes, cross];

    public void Refresh()
    {
        Picture.Lit = !Relic.isDisabled;
        cross.Active = Relic.isDisabled;
        Value.Text = Relic.Info.showType switch
        {
            SRelic.EShowType.Always => $"{Relic.value}",
            SRelic.EShowType.Combat when CombatData.HasCurrentCombat => $"{Relic.value}",
            _ => "",
        };
    }

    public void Explain(STooltip info) => info.relics[Relic.id] = (Relic.value, Relic.isDisabled);

    protected override void Arrange()
    {
        base.Arrange();
        (cross.Size, cross.At) = (Size * .5f, Size * .72f);
    }
}

sealed class HeldRune : RuneHexagon, IExplained
{
    readonly string id;
    readonly int rank;

    public HeldRune(int key, int rank)
    {
        (id, this.rank) = (RuneDef.GetId(key), rank);
        (Rune, Rank) = (id, rank);
    }

    public void Explain(STooltip info) => info.runes.Add((id, rank));
}

/// <summary>A snack slot, with the remaining uses if it holds a snack.</summary>
sealed class HeldSnack : SnackPocket, IExplained
{
    readonly ESnack type;
    readonly int grade;

    public HeldSnack((ESnack, int) snack)
    {
        (type, grade) = snack;
        Picture.Path = type == ESnack.None ? "" : $"Snack/{type}";
        if (SnackManager.GetSnackUseCount(type, grade) is > 1 and var uses)
            Value.Text = $"{uses}";
        Interactable = type != ESnack.None;
    }

    public void Explain(STooltip info) => info.snacks.Add((type, grade));

    /// <summary>In a fight, a click scrolls the hand to the snack's card.</summary>
    public override void Click()
    {
        if (Combat.Current?.Book.GetSnackData(type) != null)
            CombatView.Instance?.Find<SpellBookScrollView>()?.GotoSnackSpell(type);
        else
            base.Click();
    }
}
