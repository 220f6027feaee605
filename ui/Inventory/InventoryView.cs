namespace MorvellanUI;

/// <summary>
/// The player's snacks, runes and relics below the top bar. The relics can be folded away.
/// </summary>
public sealed partial class InventoryView : View
{
    const int minSize = 60;
    const float ActivatedSeconds = .7f;

    object[] carried = [];
    int[] snacks = [];
    bool isInFight;

    public static InventoryView? Instance => Only<InventoryView>.Instance;

    /// <summary>How far more than one row lets the bar hang below its usual height.</summary>
    public static float Overhang =>
        Instance is { IsActive: true } bar ? MathF.Max(0, bar.paper.Height - OneRowHeight) : 0;

    /// <summary>The y at which the bar ends, with its scallops.</summary>
    public static float Edge =>
        Instance is { IsActive: true } bar ? bar.paper.Height + Valance.Drop : 0;

    /// <summary>The icon of a relic, or the button that unfolds the relics while it is hidden.</summary>
    public Node IconOf(Relic relic) =>
        Relics.FirstOrDefault(held => held.Relic == relic) is { Active: true } icon
            ? icon
            : openRelic;

    IEnumerable<HeldRelic> Relics => things.Children.OfType<HeldRelic>();

    /// <summary>Lets the relic's picture rise from its icon.</summary>
    public void ShowActivated(Relic relic)
    {
        if (!IsActive)
            return;
        // A relic that answers to the gain of another one acts before the new row is laid out.
        Settle();
        var icon = IconOf(relic);
        icon.Punch((.2f, .2f), .3f);
        var picture = Add(
            new Picture($"Relic/{relic.id}")
            {
                At = icon.PointIn(this, icon.Extent / 2),
                Size = icon.Size,
                Order = 1,
                LetsTouchesThrough = true,
            }
        );
        picture.ScaleTo(2.2f, ActivatedSeconds);
        picture.FadeTo(0, ActivatedSeconds, Ease.QuadIn).Then(picture.Destroy);
        SoundPlayer.Instance?.PlaySFX(Sounds.Tick);
    }

    public void Refresh()
    {
        snacks = [.. Slots];
        isInFight = CombatData.HasCurrentCombat;
        object[] now =
        [
            .. snacks.Where(id => id != SnackSlots.Locked).Cast<object>(),
            .. Player.Runes,
            .. Relic.Held(),
        ];
        if (!now.SequenceEqual(carried))
        {
            carried = now;
            Fill();
        }
        foreach (var relic in Relics)
            relic.Refresh();
    }

    /// <summary>The snack slots; none in the prologue, or while the first one is locked.</summary>
    static int[] Slots => PlayerJourney.JInstance?.snacks is [>= 0, ..] slots ? slots : [];

    void Fill()
    {
        things.Clear();
        (things.CellSize, things.Spacing) = ((CellSide, CellSide), (Gap, Gap));
        foreach (object thing in carried)
        {
            things.Add(Cell(thing));
            MorvellanCoreUtil.FitCells(things, minSize);
        }
        relicCount.Text = $"{Relics.Count()}";
        ShowRelics(closeRelic.Active);
    }

    static CarriedThing Cell(object thing)
    {
        CarriedThing cell = thing switch
        {
            Relic relic => new HeldRelic(relic),
            (int key, int rank, int) => new HeldRune(key, rank) { Order = -1 },
            _ => new UseSnackSlot((int)thing),
        };
        cell.ExplainBy(Explain);
        return cell;

        void Explain()
        {
            if (cell is UseSnackSlot slot)
                slot.ShowTooltip();
            else
                TooltipManager.Instance?.ShowTooltipGameObject(cell);
        }
    }

    public void OnClickOpenRelics()
    {
        ShowRelics(true);
        SoundPlayer.Instance?.PlayUISound(Sounds.Popup);
    }

    public void OnClickCloseRelics()
    {
        ShowRelics(false);
        SoundPlayer.Instance?.PlayUISound(Sounds.Close);
    }

    void ShowRelics(bool isOpen)
    {
        (openRelic.Active, closeRelic.Active) = (!isOpen, isOpen);
        foreach (var relic in Relics)
            relic.Active = isOpen;
        int shown = things.Children.Count(static thing => thing.Active),
            rows = (shown + things.PerRow - 1) / things.PerRow;
        float step = things.CellSize.Y + things.Spacing.Y;
        // Two rows end above the pages of the popups.
        paper.Size = (Screen.Width, MathF.Max(BarHeight, RowsTop + rows * step + Foot));
    }

    protected override void OnCreate()
    {
        if (!Only<InventoryView>.KeepFirst(this))
            return;
        openRelic.Clicked += OnClickOpenRelics;
        closeRelic.Clicked += OnClickCloseRelics;
        openRelic.ExplainAside("FoldRelics");
        closeRelic.ExplainAside("FoldRelics");
    }

    protected override void OnEnable()
    {
        Watch(typeof(Player), nameof(Player.OnRelicChanged), Refresh);
        Watch(typeof(Player), nameof(Player.OnRuneChanged), Refresh);
        ShowRelics(true);
        Refresh();
    }

    protected override void OnUpdate()
    {
        // The snack slots and the end of a fight have no event, so they are polled.
        if (!snacks.AsSpan().SequenceEqual(Slots) || isInFight != CombatData.HasCurrentCombat)
            Refresh();
    }
}
