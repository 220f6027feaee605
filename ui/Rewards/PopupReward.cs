namespace MorvellanUI;

/// <summary>
/// Shows one gift for each choice of a reward. It closes when all are used or the player leaves.
/// </summary>
[Popup("Reward")]
public sealed partial class PopupReward : PopupBase
{
    readonly List<Gift> gifts = [];
    RewardOffer offer = new(new(), false);
    bool isCombatReward;

    /// <summary>Set until the offer is open, and while a choice or its notices are shown.</summary>
    bool isBusy = true;

    /// <summary>Whether opening leaves the save alone.</summary>
    public bool dontSave { get; set; }

    /// <summary>Whether the player has dealt with the reward, rather than left the run.</summary>
    public bool isDone { get; private set; }

    public override bool IsBusy => isBusy;

    public void SetRewards(Reward reward, bool isCombatReward)
    {
        offer = new(reward, isCombatReward);
        this.isCombatReward = isCombatReward;
        nest.Active = MapData.Current?.CurrentTresure?.Reward == reward;
        rays.Active = !nest.Active;
        page.TitleTerm = isCombatReward ? "PopupReward/#Title_Victory" : "PopupReward/#Title";
        foreach (var change in Enum.GetValues<ESpellChange>())
            if (offer.Remaining(change) > 0)
                Add(Gift.ForChange(change, () => offer.Remaining(change)), _ => Change(change));
        foreach (var choice in offer.SpellChoices)
            Add(
                Gift.ForChoice("Spell", choice, () => offer.SpellChoices.Contains(choice)),
                gift => ChooseSpells(gift, choice)
            );
        foreach (var choice in offer.RelicChoices)
            Add(
                Gift.ForChoice("Relic", choice, () => offer.RelicChoices.Contains(choice)),
                gift => ChooseRelic(gift, choice)
            );
        for (int i = 0; i < reward.FakeRelic; i++)
            Add(Gift.ForFakeRelic(), OpenFakeRelic);
        if (offer.HasBossBox)
            Add(
                Gift.ForBossBox(() => offer.HasBossBox),
                _ => ViewManager.Show<PopupBossBox>().Closed(UntilHidden)
            );
        PlaceGifts();
        Refresh();
    }

    public override void OnBack() => Run(Leave);

    protected override void OnCreate() => backButton.Clicked += OnBack;

    /// <summary>The notices wait until now, so that the unfolded page stands behind them.</summary>
    protected override void OnShown()
    {
        base.OnShown();
        isBusy = false;
        Run(Open);
    }

    async Task Open()
    {
        await CloseIfDoneAfter(offer.Open(save: !dontSave));
        // Outside a fight the player has asked for this change, so its list opens without a click.
        if (!isDone && !isCombatReward && gifts is [{ Change: { } change }])
            await Unwrap(() => Change(change));
        else if (!isDone)
            ShowTutorial();
    }

    void ShowTutorial() =>
        TutorialFlow
            .AddTo(
                this,
                "rewardTutorial",
                TutorialState.Click("Tutorial/#Reward", SetTutorialFocus)
            )
            .Play();

    void SetTutorialFocus(TutorialState state)
    {
        state.focus = gifts.Find(static gift => gift.Interactable);
        (state.handOffset, state.speakerPos) = ((70, 30), TutorialState.ESpeakerPos.Top);
    }

    void Add(Gift gift, Func<Gift, Task> unwrap)
    {
        gifts.Add(gift);
        gift.Clicked += () => Run(() => Unwrap(() => unwrap(gift)));
    }

    /// <summary>Hides the button below the page, which would show below what is opened.</summary>
    async Task Unwrap(Func<Task> open)
    {
        backButton.Active = false;
        try
        {
            await CloseIfDoneAfter(open());
        }
        finally
        {
            backButton.Active = true;
        }
    }

    async Task CloseIfDoneAfter(Task step)
    {
        await Show(step);
        Refresh();
        if (Wrapped == 0)
            await Close();
    }

    int Wrapped => gifts.Count(gift => gift.Interactable);

    void Run(Func<Task> step)
    {
        if (!isBusy)
            RunAlone().Forget();

        async Task RunAlone()
        {
            isBusy = true;
            try
            {
                await step();
            }
            finally
            {
                isBusy = false;
            }
        }
    }

    async Task ChooseSpells(Gift gift, RewardItem choice)
    {
        if (choice.items.Count == 0)
        {
            offer.DropEmpty(choice);
            await Refuse(PopupNoticeNo.EType.Spell);
            return;
        }
        gift.Open();
        bool isPassed = false;
        var popup = ViewManager.Show<PopupSpellListReward>();
        popup.SetRewardItem(choice);
        popup.OnDiscard += () => Pass().Forget();
        var spells = await popup.Answer(UntilHidden);
        await Show(isPassed ? offer.PassSpells(choice) : offer.TakeSpells(choice, spells));

        async Task Pass()
        {
            bool mustAsk = SettingSaveClass.Instance?.spellRewardPassWarning != false;
            isPassed = !mustAsk || await Warn("Reward_PassSpell_YesNo", popup);
            if (isPassed)
                popup.Hide();
        }
    }

    async Task ChooseRelic(Gift gift, RewardItem choice)
    {
        if (choice.items.Count == 0)
        {
            offer.DropEmpty(choice);
            await Refuse(PopupNoticeNo.EType.Relic);
            return;
        }
        gift.Open();
        var picker = ViewManager.Show<RelicSelector>();
        picker.SetRewardItem(choice);
        if (await picker.Answer(UntilHidden) is { } relic)
            await Show(offer.TakeRelic(choice, relic));
    }

    async Task Change(ESpellChange change)
    {
        var candidates = offer.Candidates(change);
        if (candidates.Count == 0)
        {
            offer.Drop(change);
            await Refuse(
                change == ESpellChange.Reinforce
                    ? PopupNoticeNo.EType.Reinforce
                    : PopupNoticeNo.EType.Spell
            );
            return;
        }
        var popup = SpellListPopup.Open(change, candidates, offer.Remaining(change));
        popup.spellListPanel.BackTerm = "PopupReward/#Rewrap";
        await Show(offer.Change(change, await popup.Answer(UntilHidden)));
    }

    Task OpenFakeRelic(Gift gift)
    {
        offer.OpenFakeRelic();
        gift.Interactable = false;
        var notice = ViewManager.Show<PopupNoticeGet>();
        notice.SetEmpty();
        notice.SetTitle("PopupNotice/#Notice_GetNothing_Title");
        return notice.Closed(UntilHidden);
    }

    async Task Leave()
    {
        bool mustAsk = Wrapped > 0 && SettingSaveClass.Instance?.rewardPassWarning != false;
        if (!mustAsk || await Warn("Reward_YesNo", this))
            await Close();
    }

    async Task Close()
    {
        isDone = true;
        await Show(offer.Close());
        Hide();
    }

    /// <summary>Shows what a decision has changed, and waits for its notices.</summary>
    async Task Show(Task notices)
    {
        Refresh();
        await notices;
        UntilHidden.ThrowIfCancellationRequested();
    }

    Task Refuse(PopupNoticeNo.EType reason)
    {
        var notice = ViewManager.Show<PopupNoticeNo>();
        notice.SetOnly(reason);
        return notice.Closed(UntilHidden);
    }

    static Task<bool> Warn(string question, PopupBase owner)
    {
        var dialog = PopupYesNo.Open($"PopupYesNo/#{question}");
        (dialog.OkTerm, dialog.CancelTerm) = ("PopupYesNo/#Leave", "PopupYesNo/#LookAgain");
        (dialog.OkPaper, dialog.CancelPaper) = (ButtonPaper.Page, ButtonPaper.Lamp);
        return dialog.IsConfirmed(owner.UntilHidden);
    }

    void Refresh()
    {
        gifts.ForEach(gift => gift.Refresh());
        hint.Term = Wrapped > 0 ? "PopupReward/#Hint" : "PopupReward/#Hint_Empty";
        backButton.Term = Wrapped > 0 ? "PopupReward/#Leave" : "PopupMerchant/#Leave";
        wrapped.Active = Wrapped > 1;
        wrapped.Set("VALUE", $"{Wrapped}");
    }
}

partial class RunScreen
{
    public async Task OfferReward(Reward reward, bool isCombatReward)
    {
        await MenuClosed();
        await ViewManager.GetRewardSelection(reward, isCombatReward).Closed(default);
    }
}

partial class ViewManager
{
    public static PopupReward GetRewardSelection(Reward reward, bool isCombatReward)
    {
        var popup = Show<PopupReward>();
        popup.SetRewards(reward, isCombatReward);
        return popup;
    }
}
