using static MorvellanLogic.ConsumeStonesType;

namespace MorvellanUI;

/// <summary>A popup in which the player picks one of a few things and reads what it does.</summary>
public abstract partial class Picker<T> : PopupBase<T?>, IComparing
{
    readonly List<PickerNiche> niches = [];
    T? selected;

    /// <summary>Whether the player cannot leave without picking.</summary>
    public bool forceToSelect
    {
        get => !HidesOnBack;
        set => HidesOnBack = backButton.Active = !value;
    }

    public IEnumerable<Node> Compared => [.. niches, confirm];

    protected Node Candidates => container;

    protected abstract void Explain(T item, TooltipBox tooltip);

    protected void AddCandidate(
        T item,
        Node icon,
        string nameTerm,
        RewardWrapping wrapping,
        STooltip explanation
    )
    {
        var niche = container.Add(new PickerNiche(icon, nameTerm, wrapping));
        niche.Clicked += () => Select(niche, item);
        niche.Add(new LongPress(() => TooltipManager.Explain(explanation, niche)));
        niches.Add(niche);
    }

    protected void ClearCandidates()
    {
        Select(null, default);
        niches.Clear();
        container.Clear();
    }

    void Select(PickerNiche? niche, T? item)
    {
        selected = item;
        foreach (var other in niches)
            other.IsSelected = other == niche;
        confirm.Interactable = Explanation.Active = niche != null;
        noSelectGuide.Active = niche == null;
        if (niche == null)
            return;
        SoundPlayer.Instance?.PlayUISound(Sounds.Press);
        Explain(item!, tooltip);
    }
}

/// <summary>The answer is the id of the chosen relic, or null.</summary>
[Popup("ReilcSelector")]
public sealed class RelicSelector() : Picker<string>("PopupRelicSelector")
{
    readonly StoneButton refreshBtn = new(
        "Common/Refresh",
        REFRESH_RELICS,
        AnalyticsRewardType.Relic,
        "Common/RefreshAll"
    );
    readonly Label warning = new()
    {
        Size = (860, 44),
        Face = Fonts.Label,
        TextSize = 28,
        Colour = ChoiceButton.WarningColour,
        Align = Vec2.Half,
        Term = "SpecialEvent/#Deadly",
    };

    protected override void OnCreate() => Explanation.Add(warning);

    /// <summary>Offers the relics of a reward's choice, and its second set for stones.</summary>
    public void SetRewardItem(RewardItem item)
    {
        Page.Add(refreshBtn.BelowPage());
        refreshBtn.onOK += () =>
        {
            RewardOffer.Refresh(item);
            ShowItem();
        };
        ShowItem();

        void ShowItem()
        {
            ClearRelics();
            AddRelics(item.items);
            refreshBtn.OfferRefresh(item, REFRESH_RELICS, REFRESH_RELICS_IN_BOSS_REWARD);
        }
    }

    protected override void OnStart() =>
        TutorialGuide.ShowOnce("rewardRelicTutorial", "Tutorial/#Reward_Relic", Candidates);

    /// <summary>Leaves out ids that are not in the catalogue.</summary>
    public void AddRelics(IEnumerable<string> ids)
    {
        foreach (string id in ids)
            if (RelicManager.TryGetInfo(id, out var relic))
                AddCandidate(
                    id,
                    new Picture($"Relic/{id}"),
                    relic.GetLocalizedNameTerm(),
                    RewardWrapping.OfRelic(relic.dropType),
                    new() { relics = { [id] = (-1, false) } }
                );
    }

    public void ClearRelics() => ClearCandidates();

    protected override void Explain(string item, TooltipBox tooltip)
    {
        tooltip.SetRelic(item, showDropType: true);
        warning.Active = PlayerJourney.CanKill(item);
        warning.Set("HELD", $"{Player.Health}");
    }
}

/// <summary>The answer is the chosen rune, or null.</summary>
[Popup("RuneSelector")]
public sealed class RuneSelector() : Picker<(string Id, int Rank)?>("PopupRuneSelector")
{
    /// <summary>A rune that the account owns at this rank gets a mark.</summary>
    public void AddRune(string id, int rank)
    {
        var icon = new RuneHexagon { Rune = id, Rank = rank };
        if (ClientData.HasRune(id, rank))
            icon.Add(
                new Picture("Sticker/knapsack")
                {
                    Name = "Owned",
                    Anchor = (1, 0),
                    At = (-16, 16),
                    Size = (56, 56),
                }
            );
        AddCandidate(
            (id, rank),
            icon,
            RuneManager.GetNameTerm(rank, id),
            RewardWrapping.OfGrade(rank),
            new() { runes = { (id, rank) } }
        );
    }

    protected override void Explain((string Id, int Rank)? item, TooltipBox tooltip) =>
        tooltip.SetRune(item!.Value.Id, item.Value.Rank);
}
