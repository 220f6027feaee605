namespace MorvellanUI;

/// <summary>The card of one choice in the reward popup. It is hidden once it is used.</summary>
sealed class Gift : RewardCard
{
    readonly Action<Gift> update;

    Gift(string kind, string picture, RewardWrapping wrapping, Action<Gift> update)
    {
        (Name, Wrapping, this.update) = (kind, wrapping, update);
        Picture.Path = $"Reward/{picture}";
        Title.Term = $"PopupReward/#{kind}";
    }

    /// <summary>The spells that the player has marked in the gift, but not taken yet.</summary>
    public List<string> Marks { get; } = [];

    /// <summary>The kind is "Spell" or "Relic".</summary>
    public static Gift ForChoice(string kind, RewardItem choice, Func<bool> isOpen)
    {
        string tier =
            !choice.appliedFilter.HasFlag(ESpellSelectFilter.ExceptLow) ? ""
            : choice.appliedFilter.HasFlag(ESpellSelectFilter.ExceptMid) ? "Boss"
            : "Elite";
        var wrapping =
            tier == "Boss" ? RewardWrapping.Boss
            : kind == "Spell" ? RewardWrapping.Spell
            : RewardWrapping.Relic;
        return new(
            kind + tier,
            kind + tier,
            wrapping,
            gift =>
            {
                gift.Active = isOpen();
                gift.ShowPicks(Math.Min(choice.count, choice.items.Count), choice.items.Count);
            }
        );
    }

    /// <summary>An empty chest, which looks like a relic choice until it is opened.</summary>
    public static Gift ForFakeRelic() =>
        new(
            "Relic",
            "Relic",
            RewardWrapping.Relic,
            gift => gift.ShowPicks(1, RewardItem.RelicCount)
        );

    public static Gift ForChange(ESpellChange change, Func<int> remaining) =>
        new(
            $"Spell{change}",
            change switch
            {
                ESpellChange.Reinforce => "Strengthen",
                ESpellChange.Decompose => "Dissolve",
                _ => "Remove",
            },
            change == ESpellChange.Reinforce ? RewardWrapping.Strengthen : RewardWrapping.Spell,
            gift =>
            {
                gift.Active = gift.Count.Active = remaining() > 0;
                gift.Count.Label.Text = $"{remaining()}";
                gift.Note.Term = "PopupReward/#Note_Book";
            }
        );

    public static Gift ForBossBox(Func<bool> isShut) =>
        new(
            "BossBox",
            "BossBox",
            RewardWrapping.Boss,
            gift =>
            {
                gift.Active = isShut();
                gift.Note.Term = "PopupReward/#Note_BossBox";
            }
        );

    /// <summary>Shows that the player has looked at the choice.</summary>
    public void Open() => Picture.Path = $"Reward/{Name}_Opened";

    public void Refresh() => update(this);

    void ShowPicks(int picks, int offered)
    {
        Note.Set("COUNT", $"{picks}");
        Note.Set("VALUE", $"{offered}");
        Note.Term = "PopupReward/#Note_Choose";
    }
}
