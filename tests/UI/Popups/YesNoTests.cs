namespace Morvellan.Tests;

public sealed class YesNoTests : ScreenTest
{
    readonly TestAccount account;

    public YesNoTests()
    {
        account = new(game);
        StartRun(new PlayerJourney { gold = 7 });
        Open(new TopView());
    }

    static long Balance(CostType way) =>
        way switch
        {
            CostType.gold => PlayerJourney.Gold,
            CostType.key => ClientData.KeysTotalAmount,
            _ => ClientData.GetLongResource($"{way}"),
        };

    PopupYesNo Ask(params (CostType Way, int Price)[] ways)
    {
        var question = PopupYesNo.Open("PopupMenu/#YesNo_SignOut");
        question.NoPay = true;
        foreach (var (way, price) in ways)
            question.SetButton(way, price);
        game.Run(1);
        return question;
    }

    /// <summary>A price beyond the balance is red, and a press on it says what is short.</summary>
    [Theory]
    [InlineData(CostType.gold)]
    [InlineData(CostType.key)]
    [InlineData(CostType.ethericKey)]
    [InlineData(CostType.runePiece)]
    [InlineData(CostType.bossAsh)]
    [InlineData(CostType.stone)]
    [InlineData(CostType.runeTicket1)]
    [InlineData(CostType.runeTicket5)]
    [InlineData(CostType.expBoosterTicket)]
    public void A_price_is_paid_only_from_a_balance_that_is_large_enough(CostType way)
    {
        if (way != CostType.gold)
            account.Edit(it => it.Grant($"{way}", 7));
        ViewManager.Instance!.HideAllPopups();
        game.Run(1);
        int balance = (int)Balance(way);
        Assert.True(balance >= 7);

        var question = Ask((way, balance + 1));
        var button = question.Find<MorvellanButton>()!;
        Assert.Contains($"<sprite name={way}> {balance + 1:N0}", button.Aux.Text);
        var (colour, paper) = (button.Aux.Colour, button.Paper);
        game.Click(button);
        var refusal = WaitFor<PopupNoticeNo>();
        Assert.Contains($"Goods/{way}", SeenOn(refusal));
        Assert.True(question.IsShown);
        refusal.Hide();
        question.Hide();
        game.Run(1);
        ViewManager.Instance!.HideAllPopups();

        question = Ask((way, balance));
        button = question.Find<MorvellanButton>()!;
        Assert.NotEqual(colour, button.Aux.Colour);
        Assert.NotEqual(paper, button.Paper);
        var answer = question.WaitReturn(default);
        game.Click(button);
        Assert.Equal(way, WaitFor(answer));
    }

    [Fact]
    public void Of_several_ways_to_pay_the_first_within_reach_is_the_next_step()
    {
        var question = Ask((CostType.gold, 8), (CostType.key, 5), (CostType.stone, 5));
        MorvellanButton[] ways = [.. question.All<MorvellanButton>()];

        Assert.Equal([false, true, false], ways.Select(button => button.Paper == ButtonPaper.Lamp));
        Assert.Equal([], LayoutFaults.Find(game));

        PlayerJourney.Gold = 8;
        game.Step(3);
        Assert.Equal([true, false, false], ways.Select(button => button.Paper == ButtonPaper.Lamp));
    }
}
