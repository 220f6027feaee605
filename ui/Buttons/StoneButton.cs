namespace MorvellanUI;

/// <summary>Spends stones on a small advantage within a run, such as a new offer.</summary>
public sealed class StoneButton : MorvellanButton
{
    public StoneButton(string titleTerm, ConsumeStonesType type, AnalyticsRewardType place)
    {
        Add(new RewardAnalyticsChecker(place));
        (Size, Paper, ConsumeType) = ((452, 104), ButtonPaper.Night, type);
        (Title.Term, Aux.TextSize) = (titleTerm, 38);
        Clicked += () => OnClick().Forget();
    }

    /// <summary>The paid action. It must save the run.</summary>
    public event Action? onOK;

    public ConsumeStonesType ConsumeType
    {
        get;
        set
        {
            field = value;
            SetAux($"<sprite name=stone> {FirebaseFunc.GetStonePrice(value)}");
        }
    }

    /// <summary>
    /// Hangs the buttons below the page to which the row is added. A hidden button leaves its place
    /// empty, so that a habitual click never buys something else.
    /// </summary>
    public static Node RowBelowPage(params StoneButton[] buttons)
    {
        const float gap = 32;
        foreach (var (i, button) in buttons.Index())
            button.At = ((i - (buttons.Length - 1) / 2f) * (button.Width + gap), 0);
        return new()
        {
            Anchor = (.5f, 1),
            At = (0, 104),
            Children = buttons,
        };
    }

    /// <summary>Shows the button while the choice has a second set of items.</summary>
    public void OfferRefresh(
        RewardItem choice,
        ConsumeStonesType plain,
        ConsumeStonesType ofBoss
    ) => (Active, ConsumeType) = (choice.refreshable, choice.IsBossReward() ? ofBoss : plain);

    async Task OnClick()
    {
        if (
            !await RunPurchase.Pay(ConsumeType)
            || !IsActive
            || FindAbove<PopupBase>() is { IsShown: false }
        )
            return;
        RunPurchase.Complete();
        PlayerJourney.OnStonesSpent();
        onOK?.Invoke();
    }
}
