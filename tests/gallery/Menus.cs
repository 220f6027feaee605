/*
 * Opens the menu, settings, help and developer panel in the surroundings that change what they
 * offer: over the title, in a climb, or in the lobby as guest or member. Each scene first builds
 * that surrounding, then shows the view and lets it settle.
 */
namespace Morvellan.Gallery;

public static class Menus
{
    public static void MenuOnTitle(Headless game) =>
        Accounts.OverTitle(game, () => ViewManager.Show<Menu>());

    /// <summary>The lobby, to which other climbs can be left, has yet to open.</summary>
    public static void MenuOnFirstClimb(Headless game)
    {
        new PlayedRun(game, seed: 1).PlayToMap();
        ViewManager.Show<Menu>();
        game.Run(1);
    }

    public static void MenuOfGuest(Headless game)
    {
        new TestAccount(game).OpenLobby();
        ViewManager.Show<Menu>();
        game.Run(1);
    }

    public static void MenuOfMember(Headless game)
    {
        var account = new TestAccount(game);
        account.OpenLobby();
        // Linking must finish before the menu is shown, so that it opens for a member; Await sees
        // the call through.
        account.Await(FirebaseAuth.Link("moth@example.org", "a long secret"));
        ViewManager.Show<Menu>();
        game.Run(1);
    }

    public static void MenuDeletion(Headless game)
    {
        MenuOfGuest(game);
        game.Click("PopupMenu/#PopupMenu_SwitchAccount");
        game.Run(1);
    }

    public static void Settings(Headless game) =>
        Accounts.OverTitle(game, () => ViewManager.Show<SettingsPopup>());

    public static void HelpOrbs(Headless game) => HelpPage(game, 0);

    public static void HelpSpells(Headless game) => HelpPage(game, 1);

    public static void HelpMap(Headless game) => HelpPage(game, 2);

    public static void HelpAccount(Headless game) => HelpPage(game, 3);

    [Idle("GlobalDebugPanel debugPanel > PaperButton", "There is no run.")]
    [Idle("EffectDebugger > PaperButton", "There is no fight.")]
    public static void DeveloperPanel(Headless game)
    {
        // A bare board is enough for the toggle. One step comes before the click so that its icon
        // is there to be hit.
        game.Open(new Board(), new DebugToggle());
        game.Step();
        game.Click("Icon/auto-repair");
        game.Run(1);
    }

    /// <summary>
    /// The index is the number of clicks on Next: 0 stays on the first page, 2 turns twice.
    /// </summary>
    static void HelpPage(Headless game, int index)
    {
        Accounts.OverTitle(game, () => ViewManager.Show<Help>());
        for (int i = 0; i < index; i++)
            game.Click("Help/#Next");
        game.Run(1);
    }
}
