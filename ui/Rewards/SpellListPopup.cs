using static MorvellanLogic.ConsumeStonesType;

namespace MorvellanUI;

/// <summary>
/// A popup in which the player chooses spells between fights. The answer is their ids, or none.
/// </summary>
public abstract class SpellListPopup : PopupBase<IReadOnlyList<string>>
{
    /// <param name="terms">The category of the title, the hint and the confirm button.</param>
    /// <param name="isLoss">Whether the chosen spells are lost.</param>
    protected SpellListPopup(string terms, bool isLoss = false)
        : base(whenDismissed: [])
    {
        ShowsBars = true;
        spellListPanel = new()
        {
            popup = this,
            ConfirmTerm = $"{terms}/#Confirm",
            HintTerm = $"{terms}/#Hint",
            IsLoss = isLoss,
        };
        spellListPanel.onConfirm += () =>
            Reply([.. spellListPanel.CheckedSpells.Select(card => card.Id)]);
        Page = spellListPanel.OnPage();
        Page.TitleTerm = $"{terms}/#Title";
    }

    public PopupSpellList spellListPanel { get; }

    protected override PopupPage Page { get; }

    /// <summary>
    /// Waits for the answer. If the popup is closed without one, <paramref name="marks"/> keeps what the
    /// player has marked, for when it opens again.
    /// </summary>
    public async Task<IReadOnlyList<string>> Answer(List<string> marks, CancellationToken owner)
    {
        spellListPanel.Mark(marks);
        var spells = await Answer(owner);
        marks.Clear();
        if (spells.Count == 0)
            marks.AddRange(spellListPanel.Marks);
        return spells;
    }

    public static SpellListPopup Open(
        ESpellChange change,
        IEnumerable<string> spells,
        int count = 1
    )
    {
        SpellListPopup popup = change switch
        {
            ESpellChange.Reinforce => ViewManager.Show<PopupSpellListReinforce>(),
            ESpellChange.Decompose => ViewManager.Show<PopupSpellListDecompose>(),
            _ => ViewManager.Show<PopupSpellListRemove>(),
        };
        var list = popup.spellListPanel;
        list.AddSpells(spells);
        list.Count = count;
        list.MinCount = 1;
        return popup;
    }
}

[Popup("SpellRemover")]
public sealed class PopupSpellListRemove() : SpellListPopup("PopupSpellRemover", isLoss: true);

[Popup("SpellDecomposer")]
public sealed class PopupSpellListDecompose : SpellListPopup
{
    public PopupSpellListDecompose()
        : base("PopupSpellDecomposer", isLoss: true)
    {
        if (PlayerJourney.EtherGained(1) == 0)
            spellListPanel.HintTerm = "PopupSpellDecomposer/#Hint_NoEther";
    }
}

/// <summary>Shows the selected spell beside its reinforced form.</summary>
[Popup("SpellReinforcer")]
public sealed class PopupSpellListReinforce : SpellListPopup
{
    readonly Slot hollow = new()
    {
        Anchor = Vec2.Half,
        Size = (1016, 548),
        Depth = .1f,
        Round = 22,
        // Below the hint.
        Order = -1,
    };
    readonly Spell from = new() { At = (-250, 0), Anchor = Vec2.Half },
        to = new() { At = (250, 0), Anchor = Vec2.Half };
    readonly Picture arrow = new("Sticker/plain-arrow")
    {
        Anchor = Vec2.Half,
        Size = (84, 84),
        Turn = -90,
        Colour = Lamp,
    };
    readonly Label changedOrbs = new()
    {
        Anchor = Vec2.Half,
        At = (0, 124),
        Size = (124, 150),
        TextSize = 28,
        Colour = TextQuiet,
        Align = (.5f, 0),
    };

    public PopupSpellListReinforce()
        : base("PopupSpellReinforcer")
    {
        (spellListPanel.GuideTerm, spellListPanel.HintTerm) = ("PopupSpellReinforcer/#Hint", "");
        spellListPanel.Header.Size = (960, 580);
        foreach (var node in (Node[])[hollow, from, arrow, to, changedOrbs])
            spellListPanel.Header.Add(node);
        spellListPanel.onSelect += Preview;
        spellListPanel.onDeselect += _ => Preview(null);
        Preview(null);
    }

    void Preview(Spell? card)
    {
        hollow.Active = card == null;
        from.Active = arrow.Active = to.Active = card != null;
        if (card != null)
            (from.Id, to.Id) = (card.Id, card.Info.reinforcedName);
        int more = card == null ? 0 : CostOf(to) - CostOf(from);
        changedOrbs.Active = more != 0;
        changedOrbs.Term = "PopupSpellReinforcer/#" + (more > 0 ? "MoreOrbs" : "FewerOrbs");
        changedOrbs.Set("N", $"{Math.Abs(more)}");

        static int CostOf(Spell spell) => spell.Info.elements?.Length ?? 0;
    }
}

/// <summary>Offers the spells of one choice of a reward.</summary>
[Popup("SpellReward")]
public sealed class PopupSpellListReward : SpellListPopup
{
    [Allows(LayoutFault.OverEdge, "It is pinned to the page's corner")]
    readonly RoundButton close = new()
    {
        Anchor = (1, 0),
        At = (-52, 22),
        Size = (76, 76),
        Text = "×",
        TextSize = 56,
        // Beside an open description, it looks like the cross of that.
        Decides = true,
    };
    readonly StoneButton adsRefreshBtn =
            new("Common/Refresh", REFRESH_SPELLS, AnalyticsRewardType.Spell, "Common/RefreshAll"),
        adsCountBtn =
            new(
                "Common/OneMore",
                GAIN_A_ADDITIONAL_SPELL_IN_REWARD,
                AnalyticsRewardType.Spell,
                "Common/OneMoreLeft"
            );
    RewardItem? rewardItem;

    public PopupSpellListReward()
        : base("PopupSpellReward")
    {
        spellListPanel.Sorting = false;
        spellListPanel.BackTerm = "PopupSpellReward/#Pass";
        spellListPanel.Back = Discard;
        Page.Add(close).Clicked += () => Hide();
        Page.Add(adsRefreshBtn.BelowPage());
        Page.Add(adsCountBtn.BelowPage(isLower: true)).Active = false;
        TextParameters.On(adsCountBtn).Set("N", $"{RewardOffer.ExtraPicksLeft}");
        adsRefreshBtn.onOK += AdsRefresh;
        adsCountBtn.onOK += AdsCount;
    }

    /// <summary>Raised when the player wants none of the spells.</summary>
    public event Action? OnDiscard;

    public void Discard() => OnDiscard?.Invoke();

    public void SetRewardItem(RewardItem item)
    {
        rewardItem = item;
        spellListPanel.ClearSpells();
        spellListPanel.AddSpells(item.items);
        int room = PlayerJourney.RoomInBook;
        (spellListPanel.Count, spellListPanel.MinCount) = (
            Math.Min(item.count, room),
            item.MinCount
        );
        adsRefreshBtn.OfferRefresh(item, REFRESH_SPELLS, REFRESH_SPELLS_IN_BOSS_REWARD);
        adsCountBtn.Active = item.bonusCount && room > item.count;
        adsCountBtn.Interactable = RewardOffer.ExtraPicksLeft > 0;
        if (room > 0)
            return;
        // The spells can only be read.
        Page.TitleTerm = "PopupNotice/#Notice_GetSpellFail_Title";
        adsRefreshBtn.Active = false;
    }

    protected override void OnStart()
    {
        if (
            TutorialGuide.ShowOnce(
                "rewardSpellTutorial",
                "Tutorial/#Reward_Spell",
                spellListPanel.Tray
            )
        )
            adsCountBtn.Active = false;
    }

    /// <summary>Adds the extra pick, once it has been paid for.</summary>
    public void AdsCount()
    {
        if (rewardItem == null || !RewardOffer.AddPick(rewardItem))
            return;
        spellListPanel.Count = rewardItem.count;
        adsCountBtn.Active = false;
    }

    /// <summary>Shows the second set of spells, once it has been paid for.</summary>
    public void AdsRefresh()
    {
        if (rewardItem != null && RewardOffer.Refresh(rewardItem))
            SetRewardItem(rewardItem);
    }
}
