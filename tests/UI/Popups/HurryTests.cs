using MorvellanServer;

namespace Morvellan.Tests;

/// <summary>Whoever hurries the game clicks on in one place until they see what has come.</summary>
public sealed class HurryTests : VisitPopupTest
{
    /// <summary>For the term of each button: what opens the page on which it decides something.</summary>
    static readonly Dictionary<string, Action> decisions = new()
    {
        ["Common/#Yes"] = () => PopupYesNo.Ask("PopupYesNo/#UI_TurnEnd_YesNo", default).Forget(),
        ["PopupYesNo/#Buy"] = () => PopupYesNo.Open("PopupYesNo/#Shop_Relic_YesNo").Price = 40,
        ["PopupMerchant/#Leave"] = () => IRunScreen.Current.VisitMerchant(new()).Forget(),
        ["PopupReward/#Leave"] = () =>
            IRunScreen
                .Current.OfferReward(new() { SpellItems = [Choice("Shield")] }, true)
                .Forget(),
        ["PopupSelectElement/#KeepNone"] = () =>
            ElementSelector.Choose(new Dictionary<EElement, int> { [0] = 2 }, 1, true).Forget(),
        ["Account/#Guest"] = () => ViewManager.Show<PopupLogin>(),
        ["ViewMain/#Retry"] = () => PopupRetry.Open(new ServerException(ServerError.Unavailable)),
    };

    public static TheoryData<string> Decisions => [.. decisions.Keys];

    [Theory]
    [MemberData(nameof(Decisions))]
    public void Clicks_that_go_on_from_before_decide_nothing(string term)
    {
        _ = new SettingSaveClass { rewardPassWarning = false };
        decisions[term]();
        game.Run(2);
        var place = Headless.Middle(Button()!);
        ViewManager.Instance!.HideAllPopups();
        game.Move(place);
        game.Run(1);

        game.Hurry(place);
        decisions[term]();
        game.RunUntil(() => Button() != null, step: () => game.Hurry(place));
        for (double end = Clock.Now + 1.2; Clock.Now < end; )
            game.Hurry(place);
        game.Run(1.3f);
        Assert.NotNull(Button());

        game.Hurry(place);
        game.Run(1);
        Assert.Null(Button());

        StiffButton? Button() =>
            Playing
                .OnScreen<StiffButton>()
                .SingleOrDefault(it => it.All<Label>().Any(label => label.Term == term));
    }

    /// <summary>A click beside the paper of a question says no.</summary>
    [Fact]
    public void A_question_is_not_closed_unread()
    {
        Vec2 beside = (540, 150);
        game.Move(beside);
        game.Run(1);
        game.Hurry(beside);
        PopupYesNo.Open("PopupYesNo/#UI_TurnEnd_YesNo");
        game.Hurry(beside, clicks: 3);
        Assert.True(PlayedRun.Shows<PopupYesNo>());

        game.Run(1);
        game.Click(beside);
        game.Run(1);
        Assert.False(PlayedRun.Shows<PopupYesNo>());
    }
}
