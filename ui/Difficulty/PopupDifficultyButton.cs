namespace MorvellanUI;

/// <summary>A hardship's row, whose description unfolds beneath it.</summary>
public sealed partial class PopupDifficultyButton(PopupDifficulty popup) : Cell<PenaltyRow>
{
    string TermPrefix => $"PopupDifficulty/#Difficulty_{Item.Option}";

    (EDifficultyUnlock Kind, string[]? Names) Unlock =>
        Item is { GatewayLevel: > 0, State: not PenaltyRow.EState.ShowOnly }
            ? UnlockManager.GetUnlockObjectOfLevel(Item.GatewayLevel)
            : (EDifficultyUnlock.None, null);

    protected override void OnCreate()
    {
        head.Clicked += () => popup.Open(Item);
        ToggleSelect.Changed += isOn => Change(() => Item.IsSelected = isOn);
        LevelGroup.Clicked += () => Change(() => Item.Level = LevelGroup.On);
        unlockButton.Clicked += ShowTooltip;
        tooltipButton.ExplainBy(ShowOptionTooltip);
    }

    protected override void Show()
    {
        var option = Item.Option;
        Label.Text = Terms.Translate(TermPrefix + "_Name").Split("Lv")[0].TrimEnd();
        int level = DifficultyManager.GetLevel(option);
        if (option <= EOption.GatewayBase)
            Level.Text = $"Lv {level + 1}";
        else
            Level.Term = level == 0 ? "PopupDifficulty/#Normal" : "PopupDifficulty/#Enhanced";
        ToggleSelect.Interactable = Item.IsOptional;
        ToggleSelect.IsForced = !Item.IsOptional && Item.State != PenaltyRow.EState.ShowOnly;
        ToggleSelect.SetQuietly(Item.IsSelected);
        LevelGroup.Init([.. Item.Options.Select(it => $"{DifficultyManager.GetScore(it)}")]);
        LevelGroup.IsOn(Item.Level);
        LevelGroup.Interactable = Item.Options.Length > 1;
        extend.Active = popup.Opened == Item;
        if (extend.Active)
            UpdateExtend();
        Paint(isStrong: Item.IsGateway && level > 0);
    }

    void UpdateExtend()
    {
        float least = Player.GetGatewayLevel() * .24f,
            most = Player.GetGatewayLevel() * 1.5f;
        description.Set("MinMonster", $"{least:0.##}");
        description.Set("MaxMonster", $"{most:0.##}");
        description.Set("MinEvent", $"{least / 2:0.##}");
        description.Set("MaxEvent", $"{most / 2:0.##}");
        description.Term = TermPrefix + "_Desc";
        tooltipButton.Active = OptionTooltips.GetOptionTooltip(Item.Option) != null;
    }

    void Change(Action change)
    {
        change();
        popup.RefreshScores();
    }

    void ShowOptionTooltip() =>
        TooltipManager.Instance?.ShowTooltipStruct(
            OptionTooltips.GetOptionTooltip(Item.Option)!,
            extend,
            replaceNegativeValue: true,
            hideIconValue: true
        );

    /// <summary>Shows what the row's gateway level adds to runs.</summary>
    void ShowTooltip()
    {
        switch (Unlock)
        {
            case (EDifficultyUnlock.Spell, { } spells):
                TooltipManager.Explain(OptionTooltips.Spell(spells), unlockButton);
                break;
            case (EDifficultyUnlock.Relic, { } relics):
                TooltipManager.Explain(OptionTooltips.Relic(relics), unlockButton);
                break;
            case (EDifficultyUnlock.Event, [var name, ..]):
                ViewManager
                    .Show<SpecialEventView>()
                    .SetReplica(
                        SpecialEventManager.AllEvents.FirstOrDefault(it => it.EventName == name)
                    );
                break;
        }
    }
}
