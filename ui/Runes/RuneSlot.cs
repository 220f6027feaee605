namespace MorvellanUI;

/// <summary>
/// One slot of the rune page, with its level and the buttons that fill, empty and raise it. Without
/// a panel the slot only displays what it is given.
/// </summary>
public sealed partial class RuneSlot : Button
{
    /// <summary>Cleared levels above this one are gateway levels.</summary>
    const int LastDifficulty = 5;

    const string OpenTerm = "PopupYesNo/#UpgradeRuneSlot_Lv0",
        SucceededTerm = "PopupNotice/#UpgradeRuneSlot_Succeeded";

    readonly LobbyRune? lobbyRune;
    int slotId = -1;

    public RuneSlot(LobbyRune? lobbyRune = null)
    {
        this.lobbyRune = lobbyRune;
        Size = (152, 172);
        SetRune(null, -1);
        Clicked += OnClick;
        if (lobbyRune != null)
            Add(new LongPress(Explain));
        equipButton.Clicked += OnClickEquip;
        changeButton.Clicked += OnClickEquip;
        clearButton.Clicked += OnClickClear;
        SlotUpgradeBtn.Clicked += () => OnUpgrade().Forget();
        SlotUnlockBtn.Clicked += () => OnUpgrade().Forget();
    }

    public string? Id => rune.Id;
    public int Rank => rune.Rank;
    public bool IsEmpty => Id == null;

    /// <summary>The highest rank that the slot takes, or -1 while it is locked.</summary>
    public int SlotRank { get; private set; } = RuneSlots.Locked;

    bool IsLocked => SlotRank == RuneSlots.Locked;

    /// <summary>The clear that a locked slot waits for, if it waits for one.</summary>
    int? RequiredClear => IsLocked ? RuneSlots.RequiredClear(slotId) : null;

    /// <summary>A win of any season makes a locked slot free.</summary>
    bool IsFree => IsLocked && Prices.ContainsKey(RuneSlotPayment.Free);

    Dictionary<RuneSlotPayment, int> Prices =>
        RuneSlots.Prices(slotId, SlotRank + 1, ClientData.GetLastClearedLevelSinceSeason2(true));

    public void Init(int id, int rank, bool disableUpgrade = false)
    {
        (slotId, SlotRank) = (id, rank);
        hollow.Value = (IsLocked, null);
        SlotUnlockBtn.Active = lobbyRune != null && IsUnlockable();
        SlotLockImage.Active = IsLocked;
        ShowCondition(disableUpgrade ? null : RequiredClear);
        pips.Active = !disableUpgrade && RequiredClear == null;
        SlotUpgradeBtn.Active = lobbyRune != null && pips.Active && rank < RuneSlots.MaxLevel;
        pips.Value = (rank, SlotUpgradeBtn.Active);
        Refresh();
    }

    public void SetRune(string? id, int rank)
    {
        if (id != null && RuneManager.IsValidId(id))
            rune.Init(id, rank);
        else
            rune.SetEmpty();
    }

    /// <summary>Whether the slot is locked and this season has the win that it waits for.</summary>
    public bool IsUnlockable() =>
        RequiredClear is { } required
        && (
            required > LastDifficulty
                ? ClientData.IsGatewayCleared(required - LastDifficulty)
                : ClientData.IsDifficultyCleared(required)
        );

    /// <summary>Puts the panel's selection into this slot, if the slot takes it.</summary>
    public void OnClickEquip()
    {
        if (lobbyRune?.GetSelected() is not var (id, rank) || !RuneLoadout.Equip(slotId, id, rank))
            return;
        lobbyRune.ApplyRunes();
        rune.PlayEquip();
    }

    void OnClickClear()
    {
        RuneLoadout.Clear(slotId);
        lobbyRune!.ApplyRunes();
    }

    void Refresh()
    {
        if (lobbyRune == null)
            return;
        var (id, rank) = RuneLoadout.RuneIn(slotId);
        SetRune(id, rank);
        var (chosen, chosenRank) = lobbyRune.GetSelected();
        bool takesSelection = RuneLoadout.IsRuneEquipable(slotId, chosen, chosenRank);
        equipButton.Active = takesSelection && IsEmpty;
        changeButton.Active = takesSelection && !IsEmpty;
        clearButton.Active = !takesSelection && !IsEmpty;
        hollow.Value = (
            IsLocked,
            takesSelection ? equipButton.Paper
            : !IsEmpty && ClientData.HasRune(chosen, chosenRank) ? clearButton.Paper
            : null
        );
    }

    void OnClick()
    {
        if (!IsEmpty)
        {
            lobbyRune?.SelectRune(Id, Rank, force: true);
            Explain();
        }
        else if (equipButton.Active)
            OnClickEquip();
        else if (lobbyRune == null)
            return;
        else if (IsLocked)
            OnUpgrade().Forget();
        else
            Explain();
    }

    void Explain()
    {
        if (!IsEmpty)
        {
            rune.ShowTooltip();
            return;
        }
        if (lobbyRune == null)
            return;
        var box = new TooltipBox();
        var texts = TextParameters.On(box);
        texts.Set("Grade", GradeName(Math.Max(SlotRank, 0)));
        if (IsLocked)
            box.SetTerms(OpenTerm + "_Title", ConditionTerm(texts) ?? OpenTerm + "_Message");
        else
            box.SetTerms("Rune_UI/#Slot_Title", RefusalTerm(texts) ?? "Rune_UI/#Slot_Empty");
        TooltipManager.Instance?.ShowCustomTooltip(box, this);
    }

    /// <summary>The text about the panel's selection, if only its grade keeps it out.</summary>
    string? RefusalTerm(TextParameters texts)
    {
        var (id, rank) = lobbyRune!.GetSelected();
        if (rank <= SlotRank || !ClientData.HasRune(id, rank))
            return null;
        texts.Set("Chosen", GradeName(rank));
        return "Rune_UI/#Slot_TooLow";
    }

    async Task OnUpgrade()
    {
        int level = SlotRank + 1;
        var prices = Prices;
        var dialog = PopupYesNo.Open(level == 0 ? OpenTerm : "PopupYesNo/#UpgradeRuneSlot_LvN");
        dialog.manager.Set("Rank", $"{level}");
        dialog.manager.Set("Grade", GradeName(level));
        dialog.SetCustomContent(Preview());
        (dialog.NoPay, dialog.OkTerm) = (true, level == 0 ? "Rune_UI/#Open" : "Rune_UI/#Raise");
        foreach (var (payment, price) in prices)
            dialog.SetButton(CostOf(payment), price);
        var chosen = await dialog.WaitReturn(Gone);
        if (chosen == CostType.None)
            return;
        var paid = prices.Keys.First(payment => CostOf(payment) == chosen);
        if (!await ServerCall.IsAccepted(() => FirebaseFunc.UpgradeRuneSlot(slotId, level, paid)))
            return;
        var notice = ViewManager.Show<PopupNoticeGet>();
        notice.SetTitle(SucceededTerm + "_Title");
        notice.SetNotice(SucceededTerm, ("Rank", $"{level}"), ("Grade", GradeName(level)));
    }

    static string GradeName(int rank) => $"{{[Rune/#RuneRank_{rank}]}}";

    static CostType CostOf(RuneSlotPayment payment) =>
        Enum.Parse<CostType>(RuneSlots.GoodsOf(payment));
}
