namespace MorvellanUI;

/// <summary>
/// The player's snacks, runes and relics in a row below the top bar. If they overflow, a button
/// expands the bar to show all rows.
/// </summary>
public sealed partial class InventoryView : View
{
    const int minSize = 60,
        EmptyPocket = 0;

    const float ActivatedSeconds = .7f;

    object[] carried = [];
    int[] snacks = [];
    bool isInFight;

    public static InventoryView? Instance => Only<InventoryView>.Instance;

    /// <summary>Whether the bar is expanded.</summary>
    public bool IsOpen { get; private set; }

    int PerRow => (int)((things.Width + things.Spacing.X) / (things.CellSize.X + things.Spacing.X));

    /// <summary>The icon of a relic, or the expand button while the icon is hidden.</summary>
    public Node IconOf(Relic relic) =>
        things.Children.FirstOrDefault(thing => thing is HeldRelic held && held.Relic == relic)
            is { Active: true } icon
            ? icon
            : openRelics;

    /// <summary>Lets the relic's picture rise from its icon.</summary>
    public void ShowActivated(Relic relic)
    {
        if (!IsActive)
            return;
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
            FillRows();
        }
        foreach (var relic in things.Children.OfType<HeldRelic>())
            relic.Refresh();
    }

    /// <summary>The snack slots; empty in the prologue.</summary>
    static int[] Slots => PlayerJourney.JInstance?.snacks ?? [];

    void FillRows()
    {
        things.Clear();
        (things.CellSize, things.Spacing) = (new(CellSide, CellSide), new(Gap, Gap));
        // Some of the empty pockets would look like all, so they are left out together.
        bool fit = carried.Length <= PerRow;
        foreach (object thing in carried)
            if (thing is not EmptyPocket || fit)
                things.Add(Cell(thing));
        MorvellanCoreUtil.FitCells(things, minSize);
        int hidden = things.Children.Count - PerRow;
        relicCount.Text = $"{hidden}";
        openRelics.Active = relicCount.Active = hidden > 0;
        SetOpen(IsOpen && openRelics.Active);
    }

    static CarriedThing Cell(object thing)
    {
        CarriedThing cell = thing switch
        {
            Relic relic => new HeldRelic(relic),
            (int key, int rank, int) => new HeldRune(key, rank),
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

    void SetOpen(bool open)
    {
        IsOpen = open;
        for (int i = PerRow; i < things.Children.Count; i++)
            things.Children[i].Active = open;
        int rows = open ? (things.Children.Count - 1) / PerRow : 0;
        paper.Size = (Screen.Width, BarHeight + rows * (things.CellSize.Y + things.Spacing.Y));
    }

    void Toggle()
    {
        SetOpen(!IsOpen);
        SoundPlayer.Instance?.PlayUISound(IsOpen ? Sounds.Popup : Sounds.Close);
        if (!IsOpen)
            return;
        paper.At -= (0, paper.Height - BarHeight);
        paper.MoveTo((Screen.Width / 2, 0), .2f);
        foreach (var thing in things.Children.Skip(PerRow))
        {
            thing.Alpha = 0;
            thing.FadeTo(1, .15f).Delay = .1f;
        }
    }

    public override bool OnBack()
    {
        bool wasOpen = IsOpen;
        SetOpen(false);
        return wasOpen;
    }

    protected override void OnCreate()
    {
        if (Only<InventoryView>.KeepFirst(this))
            openRelics.Clicked += Toggle;
    }

    protected override void OnEnable()
    {
        Watch(typeof(Player), nameof(Player.OnRelicChanged), Refresh);
        Watch(typeof(Player), nameof(Player.OnRuneChanged), Refresh);
        Refresh();
    }

    protected override void OnUpdate()
    {
        // The snack slots and the end of a fight have no event, so they are polled.
        if (!snacks.AsSpan().SequenceEqual(Slots) || isInFight != CombatData.HasCurrentCombat)
            Refresh();
        if (IsOpen && IsPressedOutside)
            SetOpen(false);
    }

    /// <summary>
    /// Whether a press began outside the bar. A press that closes a tooltip does not count.
    /// </summary>
    bool IsPressedOutside =>
        TakesInput
        && Pointer.WentDown()
        && TooltipManager.Instance is not { isShowingTooltips: true }
        && !paper.Covers(paper.FromScreen(Pointer.Position));

    protected override void OnDisable() => SetOpen(false);
}
