namespace Morvellan.Tests;

/// <summary>A visitor with 50 of 100 health, 300 gold and three spells.</summary>
public abstract class VisitPopupTest : ScreenTest
{
    protected VisitPopupTest()
    {
        VisitTest.StartVisitor();
        Open(new InventoryView(), new TopView());
    }

    /// <summary>Signs a rich player in, and begins the run again.</summary>
    protected void SignIn()
    {
        _ = new TestAccount(game, TestAccount.Rich);
        VisitTest.StartVisitor();
        Open(new InventoryView(), new TopView());
    }

    protected static RewardItem Choice(params string[] items) => new() { items = [.. items] };

    protected static string[] Book => [.. Player.Spells.Select(SpellDef.GetKey)];

    protected void Click(params string[] targets)
    {
        foreach (string target in targets)
            game.Click(target);
    }

    /// <summary>Clicks a card in the list of spells that is open.</summary>
    protected void Mark(string spell) =>
        game.Click(WaitFor<SpellListPopup>().spellListPanel.Spells.First(card => card.Id == spell));

    /// <summary>Clicks twice in a row where the button of this term stands.</summary>
    protected void DoubleClick<T>(string term)
        where T : PopupBase =>
        game.DoubleClick(Headless.Middle(PlayedFight.ButtonOf(WaitFor<T>(), term)));

    /// <summary>Closes notices with the back key until the condition holds.</summary>
    protected void ReadNoticesUntil(Func<bool> condition) =>
        game.RunUntil(
            condition,
            step: () =>
            {
                if (Playing.OnScreen<NoticeBase>().Any(it => it.Visibility == EVisibility.Visible))
                    game.Press(Key.Escape);
            }
        );

    protected void ReadNotices()
    {
        game.Run(.5f);
        ReadNoticesUntil(() =>
            !Playing.OnScreen<NoticeBase>().Any() && ViewManager.Instance!.IsPopupQueueEmpty
        );
        game.Step(3);
    }
}
