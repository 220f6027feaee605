namespace MorvellanUI;

/// <summary>The daily quests, and the milestones that they count towards in a week.</summary>
[Popup("Quest")]
public sealed partial class PopupQuest : PeriodPopup
{
    /// <summary>The pass tokens at the last reload.</summary>
    int passToken = ClientData.GetPlayPassToken();

    static UserQuestData Quests => ClientData.globalUserData.userQuestData;

    static int WeeklyGoal => UserQuestItemData.QuestInfo[QuestType.ClearQuests50];

    protected override DateTime PeriodEnd => ClientData.NextMondayUtc;

    public void OnAddQuest() =>
        RequestForEthericKeys(Economy.Quests.ExtraPrice, ClientData.RequestAddQuest);

    public void ReceiveReward(UserQuestItemData? item)
    {
        if (item != null)
            Request(() => ClientData.RequestQuestReward(item.type)).Forget();
    }

    protected override void Reload()
    {
        AnnouncePassTokens();
        passTokenText.Text = $"{passToken}";
        var quests = Quests.dailyQuests;
        foreach (var (index, slot) in slots.Index())
            slot.Show(quests.ElementAtOrDefault(index), offersToAdd: index == quests.Count);
        foreach (var (type, marker) in markers)
            marker.State = StateOf(type);
        int done = WeeklyGoal - (MilestoneOf(QuestType.ClearQuests50)?.remainCount ?? 0);
        slider.Value = (float)done / WeeklyGoal;
        weeklyAchieveText.Label.Set("COUNT", $"{done}");
    }

    /// <summary>In the lobby, the account's own notice does it.</summary>
    void AnnouncePassTokens()
    {
        int gain = ClientData.GetPlayPassToken() - passToken;
        passToken += gain;
        if (gain > 0 && ViewManager.Instance?.IsViewEnabled("LobbyView") == false)
            ViewManager.Show<PopupNoticeGet>().SetContent(Goods.PassToken, $"{gain}");
    }

    protected override void UpdateTime()
    {
        ShowCountdown(Timer.Label, "Common/시간후초기화", PeriodEnd);
        ShowCountdown(
            remainingDateText,
            OrWaiting("Common/시간후미션추가"),
            ClientData.NextHalfDayUtc
        );
    }

    /// <summary>A milestone leaves the list when it is received.</summary>
    static UserQuestItemData? MilestoneOf(QuestType type) =>
        Quests.weeklyQuests.Find(milestone => milestone.type == type);

    static RewardState StateOf(QuestType type) =>
        MilestoneOf(type) switch
        {
            null => RewardState.Taken,
            { IsCompleted: true } => RewardState.Ready,
            _ => RewardState.Ahead,
        };

    void OnClickMilestone(QuestType type)
    {
        if (StateOf(type) == RewardState.Ready)
        {
            ReceiveReward(MilestoneOf(type));
            return;
        }
        var rewards = Goods.From(Economy.Quests.Milestones[UserQuestItemData.GetTypeAsInt(type)]);
        NoteTooltip.Show(
            markers[type],
            Terms.Translate($"PopupQuest/#Milestone_{StateOf(type)}"),
            rewards.Select(goods =>
                $"<sprite name={goods.Id}> {Terms.Translate($"Goods/{goods.Id}")} x {goods.Amount}"
            )
        );
    }

    void ExplainTokens() =>
        NoteTooltip.Show(
            passTokens,
            Terms.Translate("Goods/passToken"),
            Terms.Translate("PopupQuest/#Tokens", passTokens)
        );
}
