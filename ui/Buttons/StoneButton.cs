using static MorvellanLogic.ConsumeStonesType;

namespace MorvellanUI;

/// <summary>Spends stones on a small advantage within a run, such as a new offer.</summary>
public sealed class StoneButton : MorvellanButton
{
    [Allows(LayoutFault.Loose, "It stands below the button that it is about")]
    readonly Label note = new()
    {
        At = (226, 160),
        Size = (452, 84),
        Align = (.5f, 0),
        Face = Fonts.Label,
        TextSize = 28,
        Colour = Haze,
    };

    /// <summary>The note, if there is one, stands below the button.</summary>
    public StoneButton(
        string titleTerm,
        ConsumeStonesType type,
        AnalyticsRewardType place,
        string? noteTerm = null
    )
    {
        Add(new RewardAnalyticsChecker(place));
        (Add(note).Active, note.Term) = (noteTerm != null, noteTerm ?? Label.NoTerm);
        (Size, Paper, ConsumeType) = ((452, 104), ButtonPaper.Night, type);
        (Title.Term, Aux.TextSize) = (titleTerm, 38);
        Clicked += () => OnClick().Forget();
    }

    /// <summary>The stones that must be there before the server is asked.</summary>
    public int price { get; private set; } = 3;

    /// <summary>The paid action. It must save the run.</summary>
    public event Action? onOK;

    public ConsumeStonesType ConsumeType
    {
        get;
        set
        {
            field = value;
            price = value switch
            {
                REFRESH_SPELLS_IN_BOSS_REWARD or REFRESH_RELICS_IN_BOSS_REWARD => 3,
                REFRESH_STARTING_EVENT_CHOICES
                or GAIN_A_ADDITIONAL_SPELL_IN_REWARD
                or REFRESH_ITEMS_IN_SHOP
                or REFRESH_RELICS
                or REFRESH_SPELLS => 2,
                _ => price,
            };
            SetAux($"<sprite name=stone>{price}");
        }
    }

    /// <summary>
    /// Hangs the button below the page to which it is added. An extra pick stands lower than a new
    /// offer, under its note, so that a habitual click never buys the other one.
    /// </summary>
    public StoneButton BelowPage(bool isLower = false)
    {
        (Anchor, At) = ((.5f, 1), (0, isLower ? 226 : 104));
        if (isLower)
            note.At = (226, -58);
        return this;
    }

    /// <summary>Shows the button while the choice has a second set of items.</summary>
    public void OfferRefresh(
        RewardItem choice,
        ConsumeStonesType plain,
        ConsumeStonesType ofBoss
    ) => (Active, ConsumeType) = (choice.refreshable, choice.IsBossReward() ? ofBoss : plain);

    /// <summary>A refusal is named after the results of spending keys.</summary>
    Task<bool> Consume(PaymentKey? key) =>
        ServerCall.IsAccepted(
            async () =>
                (fb_ConsumeKeysResultCode)
                    (await FirebaseFunc.SendConsumeStones(ConsumeType, key)).resultCode,
            isQuiet: true
        );

    async Task OnClick()
    {
        if (
            !await RunPurchase.Pay(price, Consume, isQuiet: true)
            || !IsActive
            || FindAbove<PopupBase>() is { IsShown: false }
        )
            return;
        RunPurchase.Complete();
        // The next click would replace an offer that has yet to be seen.
        BecomeNew();
        PlayerJourney.OnStonesSpent();
        onOK?.Invoke();
    }
}
