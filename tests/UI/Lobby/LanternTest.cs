using MorvellanServer;

namespace Morvellan.Tests;

/// <summary>The popups that the lanterns of the lobby open.</summary>
public abstract class LanternTest : ScreenTest
{
    protected TestAccount account = null!;

    protected T Open<T>(string lantern, Action<Account>? prepare)
        where T : PopupBase
    {
        account = new(game, prepare);
        account.OpenLobby();
        game.Click(Lantern(lantern));
        var popup = WaitFor<T>();
        game.Run(.5f, frame: .1f);
        return popup;
    }

    protected bool IsLit(string lantern)
    {
        game.Run(1.1f, frame: .1f);
        return Lantern(lantern).IsLit;
    }

    protected void CloseNotices()
    {
        game.Run(.3f, frame: .1f);
        account.CloseBoxes();
        game.Run(.5f, frame: .1f);
    }
}
