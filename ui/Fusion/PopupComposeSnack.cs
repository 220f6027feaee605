namespace MorvellanUI;

/// <summary>
/// Mixes pairs of snacks. A snack in a slot stays in the account until the server has mixed it;
/// only the list counts it as gone.
/// </summary>
[Popup("ComposeSnack")]
public sealed partial class PopupComposeSnack : PopupBase, ISnackListOwner
{
    const int MaxCopiesInDeck = 20;
    const float ComposePauseSeconds = 1;
    const float MixSeconds = 1.2f,
        MixStagger = .1f,
        ResultSeconds = .9f;

    static readonly (ESnack Type, int Grade) nothing = (ESnack.None, -1);

    /// <summary>
    /// A request without an answer. The server may have carried it out, so a second try uses the
    /// same key.
    /// </summary>
    sealed record Request(List<int> Snacks, bool IsGeneral, int OwnedBefore)
    {
        public string PaymentKey { get; } = $"{Guid.NewGuid():N}";
    }

    Request? unanswered;

    /// <summary>The seconds until the button that mixes works again.</summary>
    float composeCoolTime;
    bool isComposing,
        isSkipped;

    public LobbySnack? lobbySnack { get; set; }
    public (ESnack Type, int Grade) Selected { get; private set; } = nothing;
    public SnackHolder[] ComposeSlots => field ??= [.. pairs.SelectMany(pair => pair.Slots)];

    bool isGeneralCompose => modeTabs.Value == 0;
    Bookmark WithAsh => modeTabs.Tabs[1];

    ComposePair[] CompletePairs => [.. pairs.Where(pair => pair.IsComplete)];

    static IEnumerable<(ESnack Type, int Grade)> AllSnacks =>
        from grade in Enumerable.Range(0, Kinds.Grades)
        from type in Kinds.Snacks.At(grade)
        select ((ESnack)type, grade);

    static int OwnedTotal => AllSnacks.Sum(it => ClientData.GetSnackCount(it.Type, it.Grade));

    public int CountInSlots(ESnack type, int grade) =>
        ComposeSlots.Count(slot => slot.SnackIdAndGrade == (type, grade));

    public int GetRequireBossAshAmount() =>
        MixingTable.Shipped.AshesPerPair
        * CompletePairs.Count(pair => pair.Slots[0].Icon.Grade < MixingTable.MaxGrade);

    /// <summary>The second click on a snack puts it into the first slot that takes it.</summary>
    public void OnSnackClicked(SnackIcon snack)
    {
        if (Selected != (snack.Type, snack.Grade))
            Select((snack.Type, snack.Grade));
        else if (
            !RefusesGrade(snack.Grade)
            && Array.Find(ComposeSlots, slot => slot.Equipable) is { } slot
        )
            OnSlotClicked(slot);
    }

    public void OnMarksChanged(ESnack type) => lobbySnack?.AsyncApplyFilterAndSorting();

    public override void OnBack()
    {
        if (isComposing)
            isSkipped = true;
        else
            base.OnBack();
    }

    protected override void OnCreate()
    {
        foreach (var slot in ComposeSlots)
        {
            slot.Clicked += () => OnSlotClicked(slot);
            slot.ClearButton.Clicked += () => OnSlotClear(slot);
        }
        modeTabs.Changed += _ => Refresh();
        autoSelectButton.Clicked += OnClickAutoSelect;
        clearAllButton.Clicked += OnClickClearAllSlot;
        ComposeSnackBtn.Clicked += () => OnClickComposeSnack().Forget();
        closeButton.Clicked += OnBack;
        skipButton.Clicked += OnBack;
        Refresh();
    }

    /// <summary>
    /// If the snacks of an unanswered request have left the account, the server has mixed them, and
    /// repeating the request only fetches the result.
    /// </summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (composeCoolTime > 0 && (composeCoolTime -= Clock.Delta) <= 0)
            Refresh();
        if (
            unanswered is { } late
            && !isComposing
            && ViewManager.IsInFront(this)
            && OwnedTotal < late.OwnedBefore
        )
            Compose(late).Forget();
    }

    void Select((ESnack Type, int Grade) snack)
    {
        Selected = snack;
        if (snack != nothing)
            snackGradeDropdown.SetQuietly(snack.Grade);
        Refresh();
    }

    void OnSlotClicked(SnackHolder slot)
    {
        Log.Info($"OnSlotClicked: {slot.SnackIdAndGrade.Type}");
        if (!slot.IsEmpty)
            Select(slot.SnackIdAndGrade);
        else if (!RefusesGrade(Selected.Grade) && slot.Equipable)
        {
            slot.SetSnack(Selected.Type, Selected.Grade);
            slot.Icon.PlayEquip();
            Refresh();
        }
    }

    void OnSlotClear(SnackHolder slot)
    {
        slot.SetSnack(ESnack.None, -1);
        Refresh();
    }

    void OnClickClearAllSlot()
    {
        foreach (var slot in ComposeSlots)
            slot.SetSnack(ESnack.None, -1);
        Select(nothing);
    }

    void OnClickAutoSelect()
    {
        int grade = snackGradeDropdown.Value;
        if (RefusesGrade(grade))
            return;
        OnClickClearAllSlot();
        var owned = AllSnacks
            .Where(snack => snack.Grade == grade && !SnackManager.IsLockedSnack(snack.Type))
            .SelectMany(snack =>
                Enumerable.Repeat(
                    snack.Type,
                    Math.Min(MaxCopiesInDeck, ClientData.GetSnackCount(snack.Type, grade))
                )
            );
        var deck = MorvellanCoreUtil.Shuffle(owned.ToList());
        foreach (var (slot, type) in ComposeSlots.Zip(deck.Take(deck.Count / 2 * 2)))
            slot.SetSnack(type, grade);
        Refresh();
    }

    bool Accepts(int grade) => isGeneralCompose || grade < MixingTable.MaxGrade;

    /// <summary>Also tells the player why.</summary>
    bool RefusesGrade(int grade)
    {
        if (Accepts(grade))
            return false;
        ViewManager
            .Show<PopupNotice>(onTopLayer: true)
            .SetTitleAndMessage(
                "Snack_UI/#ComposeSnack_Title",
                "Snack_UI/#Snack_CannotAddMaxGradeSnack"
            );
        return true;
    }

    void Refresh()
    {
        UpdateSlots();
        scrollView.Refresh();
        odds.Term = isGeneralCompose
            ? "Snack_UI/#ComposeSnack_GeneralOdds"
            : "Snack_UI/#ComposeSnack_ReinforcedOdds";
        odds.Set("Percent", $"{MixingTable.Shipped.GradeUpPercent}");
        odds.Set("Ashes", $"{MixingTable.Shipped.AshesPerPair}");
        int price = isGeneralCompose ? 0 : GetRequireBossAshAmount();
        bool isTooDear = price > ClientData.BossAshes;
        RequireBossAshAmountText.Text = isGeneralCompose ? "" : $"<sprite name=bossAsh> {price}";
        RequireBossAshAmountText.Colour = isTooDear ? CoralHigh : Cream;
        ComposeSnackBtn.Interactable = composeCoolTime <= 0 && !isTooDear;
        clearAllButton.Interactable = ComposeSlots.Any(slot => !slot.IsEmpty);
    }

    void UpdateSlots()
    {
        var (type, grade) = Selected;
        bool hasSpare =
            ClientData.GetSnackCount(type, grade) > CountInSlots(type, grade)
            && Selected != nothing;
        var mixed = PairedSnacks();
        foreach (var (i, slot) in ComposeSlots.Index())
        {
            var partner = ComposeSlots[i ^ 1];
            slot.Selectable = hasSpare
                ? slot.IsEmpty && Accepts(grade) && (partner.IsEmpty || partner.Icon.Grade == grade)
                : !slot.IsEmpty && slot.SnackIdAndGrade == Selected;
            slot.Icon.IsPacked = LeavesPocket(slot.SnackIdAndGrade, mixed);
        }
        WithAsh.IsLocked = ComposeSlots.Any(slot => slot.Icon.Grade >= MixingTable.MaxGrade);
        WithAsh.Interactable = !WithAsh.IsLocked;
    }

    /// <summary>Whether mixing takes the last copy of a packed snack.</summary>
    static bool LeavesPocket((ESnack Type, int Grade) snack, List<int> mixed) =>
        SnackManager.GetSnackState(snack.Type, snack.Grade) == Snack.EState.Equipped
        && mixed.Count(SnackManager.TypeGradeToId(snack.Type, snack.Grade).Equals)
            == ClientData.GetSnackCount(snack.Type, snack.Grade);

    List<int> PairedSnacks() =>
        [
            .. CompletePairs
                .SelectMany(pair => pair.Slots)
                .Select(slot => SnackManager.TypeGradeToId(slot.Icon.Type, slot.Icon.Grade)),
        ];

    async Task OnClickComposeSnack()
    {
        var snacks = PairedSnacks();
        if (isComposing || snacks.Count == 0)
            return;
        if (unanswered?.IsGeneral != isGeneralCompose || !unanswered.Snacks.SequenceEqual(snacks))
            unanswered = new(snacks, isGeneralCompose, OwnedTotal);
        await Compose(unanswered);
    }

    async Task Compose(Request request)
    {
        bool wasCarriedOut = OwnedTotal < request.OwnedBefore;
        (isComposing, composeCoolTime) = (true, ComposePauseSeconds);
        Refresh();
        var results = await ServerCall.Get<List<int>?>(
            async () =>
                await FirebaseFunc.ComposeSnack(
                    request.Snacks,
                    request.IsGeneral,
                    request.PaymentKey
                ),
            null
        );
        if (results != null || wasCarriedOut)
            unanswered = null;
        UntilHidden.ThrowIfCancellationRequested();
        if (results is [_, ..])
            await Reveal(request, results);
        isComposing = false;
        if (unanswered == null)
            DropMissingSnacks();
    }

    async Task Reveal(Request request, List<int> results)
    {
        bool IsGradeUp(int i) =>
            SnackManager.snackIdToTypeGrade(results[i]).Grade
            > SnackManager.snackIdToTypeGrade(request.Snacks[2 * i]).Grade;

        // The player may have changed the slots while the answer was missing.
        if (PairedSnacks().SequenceEqual(request.Snacks))
            await PlayMixing([
                .. CompletePairs.Select(
                    (pair, i) => pair.Mix(results[i], IsGradeUp(i), MixSeconds + i * MixStagger)
                ),
            ]);
        var notice = ViewManager.Show<PopupNoticeBox>();
        notice.TitleTerm = "Snack_UI/#ComposeSnack_Result";
        notice.SetBoxType(PopupNoticeBoxType.SmallSnackType);
        foreach (var (i, (type, grade)) in results.Select(SnackManager.snackIdToTypeGrade).Index())
            notice.AddSnackBox((int)type, grade, IsGradeUp(i));
    }

    async Task PlayMixing(Tween[] mixes)
    {
        (isSkipped, skipButton.Active) = (false, true);
        foreach (var slot in ComposeSlots)
            slot.Selectable = false;
        SoundPlayer.Instance?.PlayUISound(Sounds.Mixing);
        await Frames.Until(() => isSkipped || mixes[0].IsOver, UntilHidden);
        SoundPlayer.Instance?.PlayUISound(Sounds.Star);
        Merging.Flash(this, .4f);
        double end = Clock.RealNow + mixes.Length * MixStagger + ResultSeconds;
        await Frames.Until(() => isSkipped || Clock.RealNow >= end, UntilHidden);
        foreach (var mix in mixes)
            mix.Kill();
        foreach (var pair in pairs)
            pair.EndMix();
        skipButton.Active = false;
    }

    /// <summary>Empties the slots whose snacks the account no longer holds.</summary>
    void DropMissingSnacks()
    {
        foreach (var slot in ComposeSlots.Where(slot => !slot.IsEmpty))
        {
            var (type, grade) = slot.SnackIdAndGrade;
            if (CountInSlots(type, grade) > ClientData.GetSnackCount(type, grade))
                slot.SetSnack(ESnack.None, -1);
        }
        scrollView.AsyncApplyFilterAndSorting();
        Refresh();
    }
}
