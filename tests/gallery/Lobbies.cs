/*
 * Stages the lobby, and the popups that open over it, on a headless game. A scene opens the lobby
 * for a TestAccount prepared by an Action<Account>, then saves runs, shows a popup or clicks, and
 * lets game time pass so that the result can settle. Over is the shared path for popups: lobby
 * first, popup second, one second of time last. Saved runs and new players go through the static
 * SaveSlot and NewRun, so they are made after the account's lobby has opened and before the popup
 * that shows them.
 */
using MorvellanServer;

namespace Morvellan.Gallery;

public static class Lobbies
{
    public static void LobbyNew(Headless game) => new TestAccount(game).OpenLobby();

    public static void LobbyRich(Headless game) =>
        new TestAccount(game, TestAccount.Rich).OpenLobby();

    /// <summary>
    /// Fills both slots: (4, -1) goes to the challenge slot and (6, 12) to the gateway slot. The
    /// lobby is already open by then, so the 1.2 seconds leave room for its once-a-second look at
    /// the account.
    /// </summary>
    public static void LobbySaved(Headless game)
    {
        new TestAccount(game, TestAccount.Rich).OpenLobby();
        SaveRun(4, -1);
        SaveRun(6, 12);
        game.Run(1.2f, frame: .1f);
    }

    public static void LobbySupporter(Headless game) =>
        new TestAccount(game, account => account.Own(Products.Supporter)).OpenLobby();

    /// <summary>The tip of the gem counter while gems grow back.</summary>
    public static void TipGems(Headless game)
    {
        // Spends 45 of the new account's gems before the lobby opens, so there is something to
        // grow back.
        new TestAccount(game, account => account.Pay("stone", 45)).OpenLobby();
        // Only moves the pointer and does not click; the second that follows gives the tip time to
        // appear.
        game.Move((480, 134));
        game.Run(1);
    }

    /// <summary>Every lantern and sale at once.</summary>
    [Idle("PaperLantern loginDays", "The account is too young for the calendar.")]
    public static void LobbyCrowded(Headless game)
    {
        var page = new TestAccount(
            game,
            account =>
            {
                TestAccount.Rich(account);
                account.FillAchievements();
            }
        ).OpenLobby().lobbyPlay;
        // The page looks at the account once a second, and would hide the sales again.
        game.Run(.2f);
        // Needs evenInactive, since the hidden buttons are the ones to switch on. No time runs
        // after the loop, so the page gets no further look in which to undo it.
        foreach (var button in page.All<Button>(evenInactive: true))
            button.Active = true;
    }

    public static void LobbyLocked(Headless game)
    {
        new TestAccount(game, TestAccount.Cleared(1)).OpenLobby();
        game.Click("ViewLobby/#Tab_Deck");
        game.Run(.5f);
    }

    public static void ChallengeNew(Headless game) =>
        Over(game, TestAccount.Cleared(2), () => ViewManager.Show<PopupChallengeMode>());

    public static void ChallengeSaved(Headless game) =>
        Over(game, TestAccount.Rich, () => WithSavedRun<PopupChallengeMode>(4, -1));

    public static void StartOver(Headless game)
    {
        // Builds on the popup with the saved run at difficulty 4, which must be open before a
        // level in it can be clicked.
        ChallengeSaved(game);
        game.Click("Common/#Level3");
        game.Run(1);
    }

    public static void GatewaySaved(Headless game) =>
        Over(game, TestAccount.Rich, () => WithSavedRun<PopupGatewayMode>(6, 12));

    /// <summary>The season has turned since the climb was saved.</summary>
    public static void GatewayClosed(Headless game) =>
        Over(game, TestAccount.Cleared(0), () => WithSavedRun<PopupGatewayMode>(6, 12));

    public static void DifficultyDusk(Headless game) => AtStart(game, 1, -1);

    public static void DifficultyMidnight(Headless game) => AtStart(game, 5, -1);

    public static void DifficultyTooFew(Headless game) => AtStart(game, 6, 12);

    public static void LoadoutWithTooFew(Headless game)
    {
        AtStart(game, 6, 12);
        game.Click("PopupDifficulty/#Next");
        game.Run(.5f);
    }

    public static void DifficultyChosen(Headless game)
    {
        AtStart(game, 6, 12);
        game.Click("PopupDifficulty/#AutoSelect");
        game.Click("PopupDifficulty/#GatewayScore");
        game.Run(.5f);
    }

    public static void DifficultyLoadout(Headless game)
    {
        AtStart(game, 5, -1);
        game.Click("PopupDifficulty/#Next");
        game.Run(.5f);
    }

    /// <summary>
    /// Unlike AtStart, opens the popup with a plain Show and leaves out Cleared(111).
    /// </summary>
    public static void DifficultyInRun(Headless game) =>
        Over(
            game,
            TestAccount.Rich,
            () =>
            {
                NewRun.CreatePlayer(3, -1);
                ViewManager.Show<PopupDifficulty>();
            }
        );

    /// <summary>
    /// Prepares one account twice: Rich works on it directly, while Cleared(111) returns an action
    /// that still has to be called with it. The player is created before the popup opens at the
    /// chosen difficulty.
    /// </summary>
    static void AtStart(Headless game, int difficulty, int gatewayLevel) =>
        Over(
            game,
            account =>
            {
                TestAccount.Rich(account);
                TestAccount.Cleared(111)(account);
            },
            () =>
            {
                NewRun.CreatePlayer(difficulty, gatewayLevel);
                PopupDifficulty.ShowAtStart();
            }
        );

    /// <summary>
    /// Saves before showing, so that the popup finds the run when it opens.
    /// </summary>
    static void WithSavedRun<T>(int difficulty, int gatewayLevel)
        where T : PopupBase
    {
        SaveRun(difficulty, gatewayLevel);
        ViewManager.Show<T>();
    }

    /// <summary>
    /// Writes a fresh run into the slot that fits its gateway level. The slot index must be set
    /// before the run starts and is saved, because Current follows it.
    /// </summary>
    static void SaveRun(int difficulty, int gatewayLevel)
    {
        SaveSlot.LoadSlots();
        // Only a level above zero means a gateway run: 12 picks Gateway, while -1 and also 0 pick
        // Challenge.
        SaveSlot.CurrentSlotIdx = gatewayLevel > 0 ? SaveSlot.Gateway : SaveSlot.Challenge;
        NewRun.Start(difficulty, gatewayLevel);
        SaveSlot.Current!.NewSave(isFirst: false);
        SaveSlot.SaveCurrent();
        ClientData.FinishSaving();
    }

    static void Over(Headless game, Action<Account> prepare, Action show)
    {
        new TestAccount(game, prepare).OpenLobby();
        show();
        game.Run(1, frame: .1f);
    }
}
