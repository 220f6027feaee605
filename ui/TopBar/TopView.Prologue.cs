namespace MorvellanUI;

/// <summary>What the bar shows in the prologue: tickets, and the stage with its stars.</summary>
partial class TopView
{
    /// <summary>The stars of the stage being played, for a tutorial to point at.</summary>
    public Node Stars => stars;

    static void OpenStage()
    {
        if (CombatData.CurrentStage is { } played && !PrologueView.WhileResulting)
            PrologueView.ToggleStage(played);
    }

    void WatchPrologue()
    {
        Watch(typeof(StageRuntime), nameof(StageRuntime.OnAchieved), UpdateStage);
        Watch(typeof(ClientData), nameof(ClientData.OnUpdateFixedTermProducts), UpdateTickets);
        Watch(
            typeof(ClientData),
            nameof(ClientData.OnChangedGoods),
            (string _, long _, long _) => UpdateTickets()
        );
        UpdateTickets();
    }

    void UpdateTickets() =>
        tickets.Number.Text = ClientData.NoAdsLevel > 0 ? "∞" : $"{PrologueStartButton.Tickets}";

    void UpdateStage()
    {
        if (!stage.Active || CombatData.CurrentStage is not { } played)
            return;
        stage.Number.Term = PrologueStageItem.Of(played)?.TitleTerm ?? "";
        stars.Children.OfType<GoalStars>().Single().Count = played.AchievedGoals.Count;
    }
}
