using MorvellanServer;

namespace Morvellan.Drivers;

/// <summary>Other players on a test account's server.</summary>
public static class Rivals
{
    public static readonly string[] Countries = ["fr", "ie", "be", "it", "jp", "kr", "br", "ca"];

    /// <summary>Enters a new player on the boards, and returns the player's id.</summary>
    public static string AddRival(
        this TestAccount account,
        string name,
        int score,
        int difficulty = 0,
        Action<Account>? prepare = null
    ) =>
        TestAccount.Elsewhere(async () =>
        {
            using var rival = await RawClient.LogIn(account.Server);
            await account.Server.Edit(
                rival.Id,
                it =>
                {
                    it.Set("nickName", name);
                    prepare?.Invoke(it);
                }
            );
            await rival.Rank(score, difficulty);
            return rival.Id;
        });

    /// <summary>Enters the signed-in player on the boards.</summary>
    public static void Rank(
        this TestAccount account,
        int score,
        int difficulty = 0,
        int gatewayLevel = -1
    ) =>
        account.Await(
            ClientData.CheckHighScore(
                1,
                ClientData.SeasonId,
                difficulty,
                gatewayLevel,
                score,
                EGameEndType.Win,
                updateWeekly: true
            )
        );

    /// <summary>The player cleared this gateway level in the previous season.</summary>
    public static void ClearedLastSeason(this Account account, int gatewayLevel)
    {
        int season = FirebaseApp.Calendar.Season(WallClock.UtcNow) - 1;
        account.JoinSeason(season);
        account.SetField(
            "Season",
            $"/{season}/ClearData",
            "highestClearedDifficulty",
            100 + gatewayLevel
        );
    }
}
