using Microsoft.Extensions.Time.Testing;

namespace Morvellan.Drivers;

/// <summary>
/// Comes back every day, claims and spends, and climbs as high as there is a fair chance.
/// </summary>
public sealed class DailyPlayer
{
    /// <summary>
    /// After so many defeats in a row at the highest open level, the runs go a level lower until the
    /// account has grown by some levels.
    /// </summary>
    const int Patience = 3,
        LevelsToGrow = 5;

    const int LastDifficulty = 5;

    readonly AccountClimber climber;
    readonly ProloguePlayer prologue = new();
    int defeats,
        nextTry;

    public DailyPlayer(FakeTimeProvider clock) => climber = new(clock);

    /// <summary>The runs that the account could not pay for.</summary>
    public int RefusedRuns { get; private set; }

    /// <summary>Raised after each run: the level that was played, and whether it was won.</summary>
    public event Action<int, bool>? Played;

    /// <summary>
    /// The best clear of the season: the difficulties 0 to 5, and then 5 + the gateway level.
    /// </summary>
    static int Cleared => (int)ClientData.GetLastClearedLevelSinceSeason2(allSeason: false);

    public async Task PlayDay(int runs)
    {
        for (int run = 0; run < runs; run++)
        {
            await KeepAccount();
            int open = Cleared + 1,
                level = ClientData.Level >= nextTry ? open : Math.Max(1, open - 1);
            bool? isWon =
                level > LastDifficulty
                    ? await climber.Play(PlayRecord.Gateway, level - LastDifficulty)
                    : await climber.Play(level, -1);
            if (isWon is not { } won)
            {
                RefusedRuns++;
                continue;
            }
            if (level == open)
                defeats = won ? 0 : defeats + 1;
            if (defeats == Patience)
                (defeats, nextTry) = (0, ClientData.Level + LevelsToGrow);
            Played?.Invoke(level, won);
        }
        if (ClientData.IsRuneUnlocked)
            await prologue.Play();
        await KeepAccount();
    }

    static async Task KeepAccount()
    {
        await AccountKeeper.Claim();
        await AccountKeeper.Spend();
        await AccountKeeper.Equip();
    }
}
