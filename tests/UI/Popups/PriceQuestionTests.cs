namespace Morvellan.Tests;

public sealed class PriceQuestionTests : VisitPopupTest
{
    [Theory]
    [InlineData(false, 260)]
    [InlineData(true, 300)]
    public void The_dialog_takes_its_price_unless_the_caller_pays(bool noPay, int goldLeft)
    {
        var dialog = PopupYesNo.Open("PopupYesNo/#Shop_Relic_YesNo");
        (dialog.Price, dialog.NoPay) = (40, noPay);
        var answer = dialog.WaitReturn(default);

        DoubleClick<PopupYesNo>("PopupYesNo/#Buy");

        Assert.Equal((CostType.gold, goldLeft), (WaitFor(answer), PlayerJourney.Gold));
    }

    [Fact]
    public void The_dialog_pays_stones_on_the_server_once()
    {
        _ = new TestAccount(game, TestAccount.Rich);
        long before = ClientData.Stones;
        var dialog = PopupYesNo.Open("PopupYesNo/#Shop_Relic_YesNo");
        dialog.ConsumeStonesType = ConsumeStonesType.REFRESH_ITEMS_IN_SHOP;
        var answer = dialog.WaitReturn(default);

        DoubleClick<PopupYesNo>("Common/#Yes");

        Assert.Equal((CostType.stone, before - 2), (WaitFor(answer), ClientData.Stones));
    }

    /// <summary>The first price within reach is lit, and those out of reach are red.</summary>
    [Theory]
    [InlineData(40, 5, "gold", "")]
    [InlineData(400, 5, "stone", "gold")]
    [InlineData(400, 90_000, "", "gold stone")]
    public void The_dialog_lights_what_the_player_can_pay(
        int gold,
        int stones,
        string lit,
        string red
    )
    {
        _ = new TestAccount(game);
        VisitTest.StartVisitor();
        Open();
        var dialog = PopupYesNo.Open("PopupYesNo/#Shop_Relic_YesNo");
        (dialog.Price, dialog.Stone) = (gold, stones);
        game.Run(.5f);
        var ways = dialog.All<MorvellanButton>().ToArray();

        Assert.Equal(lit, Goods(way => way.Paper == ButtonPaper.Lamp));
        Assert.Equal(red, Goods(way => way.Aux.Colour != way.Title.Colour));

        string Goods(Func<MorvellanButton, bool> isWanted) =>
            string.Join(' ', ways.Where(isWanted).Select(way => way.Aux.Text.Split('=', '>')[1]));
    }

    /// <summary>An advert is offered only to who lacks the gems, and its removal only to who sees adverts.</summary>
    [Theory]
    [InlineData(ConsumeStonesType.BEGIN_NEW_GAME, true, false, "")]
    [InlineData(ConsumeStonesType.BEGIN_NEW_GAME, false, false, "Common/WatchAd and a removal")]
    [InlineData(ConsumeStonesType.BEGIN_NEW_GAME_GATEWAY, false, true, "Common/Start")]
    public void A_climb_can_begin_for_an_advert_when_gems_are_short(
        ConsumeStonesType climb,
        bool hasStones,
        bool hasNoAdverts,
        string offer
    )
    {
        _ = new TestAccount(
            game,
            account =>
            {
                if (!hasStones)
                    account.Set("Stones/Amount", 0);
                if (hasNoAdverts)
                    account.Own("morvellan_noads_1x");
            }
        );
        Open();
        var dialog = PopupYesNo.Open("PopupYesNo/#UI_Start_YesNo");
        dialog.OkTerm = "PopupDifficulty/#Start";
        dialog.ConsumeStonesType = climb;
        game.Run(.5f);

        Assert.Equal(
            offer,
            dialog
                .All<MorvellanButton>()
                .Select(it => it.Title.Term)
                .FirstOrDefault(it => it.StartsWith("Common/"))
                + (dialog.Find<NoAdsPopupButton>() != null ? " and a removal" : "")
        );
    }
}
