namespace Morvellan.Tests;

/// <summary>Opens a screen again and again, always in the same state.</summary>
public abstract class OpenedScreenTest : ScreenTest
{
    private protected ShownScreen Open(string name)
    {
        FreshStateAttribute.Renew();
        Loop.Begin();
        Loop.Random = new(1);
        var account = ShownScreen.OfAccount.Contains(name) ? new TestAccount(game, Fill) : null;
        StartRun(new PlayerJourney());
        var screen = new ShownScreen(name, game, account);
        // What the pointer rests on is explained.
        Pointer.Leave();
        Wait();
        return screen;
    }

    protected void Wait() => game.Run(1, frame: .1f);

    static void Fill(MorvellanServer.Account account)
    {
        TestAccount.Rich(account);
        TestAccount.Early(account);
        account.FillQuests();
        account.FillAchievements();
        account.FillPlayPass(level: 30, isPremium: true);
    }
}
