using MorvellanServer;

namespace Morvellan.Gallery;

public static class Tracks
{
    public static void LevelPassNew(Headless game) => OverLobby<PopupLUP>(game, null);

    public static void LevelPass(Headless game) =>
        OverLobby<PopupLUP>(
            game,
            account =>
            {
                TestAccount.Rich(account);
                account.Set("Playpass", true);
                account.Set("LevelUpReceived/Playpass/1", 0b11_1111_1111);
                account.Set(
                    "lupReceived2",
                    Enumerable.Range(2, 39).ToDictionary(level => $"{level}", _ => true)
                );
            }
        );

    public static void LevelPassLocked(Headless game)
    {
        LevelPass(game);
        game.Click(Playing.OnScreen<RewardCell>().ElementAt(5));
        game.Run(.5f);
    }

    public static void LoginDays(Headless game) =>
        OverLobby<LoginDaysTable>(
            game,
            account =>
            {
                TestAccount.Early(account);
                account.Set("LoginDays", new { Count = 13, Received = 0b111_1111_1111 });
            }
        );

    internal static void OverLobby<T>(Headless game, Action<Account>? prepare)
        where T : PopupBase
    {
        new TestAccount(game, prepare).OpenLobby();
        ViewManager.Show<T>();
        game.Run(1);
    }
}
