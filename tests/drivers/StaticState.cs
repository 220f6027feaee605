using Microsoft.Extensions.Time.Testing;

namespace Morvellan.Drivers;

/// <summary>
/// What one test or gallery scene could leave to the next: the account with its run and fight, the
/// server, and all sources of time and chance.
/// </summary>
public static class StaticState
{
    /// <summary>Puts everything back, and stops the wall clock at noon of a day in summer.</summary>
    public static void Reset()
    {
        AccountState.Reset();
        FirebaseApp.Dispose();
        GameWindow.IsClosing = false;
        CustomAnalyticsManager.SetIntroVideoViewingTime(0);
        MorvellanCoreUtil.SharedRandom = new(1);
        ClientData.RemoteSettings = new();
        IRunScreen.Current = new NoRunScreen();
        ICombatScreen.Current = new NoScreen();
        Assets.TakeBroken();
        WallClock.Provider = new FakeTimeProvider(new(2026, 6, 17, 12, 0, 0, TimeSpan.Zero));
        OpenBooks();
    }

    /// <summary>Lets runs without an account draw what a player can unlock.</summary>
    public static void OpenBooks() =>
        UnlockManager.Init(
            new()
            {
                MinWinDifficulty = 0,
                MaxWinDifficulty = 6,
                MaxWinGatewayLevel = 100,
                DefeatCountInChallengeAfterFirstBoss = 100,
            }
        );
}
