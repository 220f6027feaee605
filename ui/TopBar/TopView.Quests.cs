/*
 * Shows stones and daily quests during a run and announces quest progress. Stone and document
 * events, SetLayout by way of UpdateJourneyInfo, and the HoldsStones setter all lead to
 * UpdateAccountInGame, which ends by refreshing the quest counter. OnClearQuest goes straight to
 * UpdateQuest, which can also raise a toast and punch the icon.
 */
namespace MorvellanUI;

/// <summary>The account's part of the bar in a run: its stones and its daily quests.</summary>
partial class TopView
{
    readonly QuestToasts questToasts = new();
    Tween? questIconTween;

    /// <summary>Keeps the number of stones as it is shown until a prize has been revealed.</summary>
    public bool HoldsStones
    {
        get;
        set
        {
            field = value;
            // Refreshing here makes the counter catch up as soon as the hold is released.
            UpdateAccountInGame();
        }
    }

    public void UpdateQuest(QuestType type, int amount)
    {
        var daily = ClientData.globalUserData.userQuestData.dailyQuests;
        quests.Value = daily.Count;
        quests.Rest.Text = $" / {Economy.Quests.Places}";
        questDot.Active = daily.Exists(quest => quest.IsCompleted);
        // UpdateAccountInGame passes None to refresh the count and dot silently; the amount is
        // then unused.
        if (type == QuestType.None || !quests.IsActive)
            return;
        questToasts.Announce(type, amount);
        DoPunchQuestIcon();
    }

    void DoPunchQuestIcon()
    {
        // A punch still running is left to finish, so quick successive events do not stack.
        if (questIconTween is not { IsActive: true })
            questIconTween = quests.Icon.Punch((.1f, .1f), .3f);
    }

    void WatchAccountInGame()
    {
        var account = typeof(ClientData);
        Watch(
            account,
            nameof(ClientData.OnChangedStone),
            (long _, long _) => UpdateAccountInGame()
        );
        Watch(account, nameof(ClientData.OnDocumentChanged), (string _) => UpdateAccountInGame());
        Watch(account, nameof(ClientData.OnClearQuest), UpdateQuest);
    }

    void UpdateAccountInGame()
    {
        quests.Active = ClientData.IsInitalized;
        // This reads stage.Active, so SetLayout sets that before it gets here.
        stonesInGame.Active = quests.Active && !stage.Active;
        if (!HoldsStones)
            stonesInGame.Value = int.CreateSaturating(ClientData.Stones);
        UpdateQuest(QuestType.None, 1);
    }
}
