/*
 * Shows the top bar in its lobby form for a rich account, without opening the lobby itself.
 */
namespace Morvellan.Gallery;

public static class LobbyBars
{
    public static void LobbyBar(Headless game)
    {
        _ = new TestAccount(game, TestAccount.Rich);
        var bar = new TopView();
        game.Open(new ViewManager { Views = [bar] });
        bar.Show(instant: true);
        TopView.ShowLobby();
        game.Run(2);
    }
}
