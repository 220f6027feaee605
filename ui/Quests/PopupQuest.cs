namespace MorvellanUI;

/// <summary>The daily quests, and the milestones that they count towards in a week.</summary>
[Popup("Quest")]
public sealed partial class PopupQuest : PeriodPopup
{
    static UserQuestData Quests => ClientData.globalUserData.userQuestData;

    static int WeeklyGoal => UserQuestItemData.QuestInfo[QuestType.ClearQuests50];

    /// <summary>
    /// The quest in each slot. It stays there while the popup is open, so that taking one moves no
    /// other under the mouse.
    /// </summary>
    readonly QuestType?[] places = new QuestType?[Economy.Quests.Places];

    /// <summary>The slot that offers one more quest, or -1.</summary>
    int offerAt = -1;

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
        passTokenText.Text = $"{ClientData.GetPlayPassToken()}/{Economy.TokensPerLevel}";
        PlaceQuests();
        foreach (var (index, slot) in slots.Index())
            slot.Show(
                Quests.dailyQuests.Find(quest => quest.type == places[index]),
                offersToAdd: index == offerAt
            );
        foreach (var (type, marker) in markers)
            marker.State = StateOf(type);
        int done = WeeklyGoal - (MilestoneOf(QuestType.ClearQuests50)?.remainCount ?? 0);
        slider.Value = (float)done / WeeklyGoal;
        weeklyAchieveText.Label.Set("COUNT", $"{done}");
    }

    void PlaceQuests()
    {
        foreach (var (index, place) in places.Index())
            if (!Quests.dailyQuests.Exists(quest => quest.type == place))
                places[index] = null;
        foreach (var quest in Quests.dailyQuests.Where(quest => !places.Contains(quest.type)))
        {
            bool takesOffer = offerAt >= 0 && places[offerAt] == null;
            places[takesOffer ? offerAt : Array.IndexOf(places, null)] = quest.type;
        }
        if (offerAt < 0 || places[offerAt] != null)
            offerAt = Math.Max(
                Array.IndexOf(places, null, offerAt + 1),
                Array.IndexOf(places, null)
            );
    }

    protected override void UpdateTime()
    {
        base.UpdateTime();
        ShowCountdown(remainingDateText, "Common/시간후미션추가", ClientData.NextHalfDayUtc);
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
            rewards.Select(goods => $"<sprite name={goods.Id}> {RewardLook.Of(goods).Line}")
        );
    }

    void ExplainTokens() =>
        NoteTooltip.Show(
            passTokens,
            Terms.Translate("Goods/passToken"),
            Terms.Translate("PopupQuest/#Tokens", passTokens)
        );
}
