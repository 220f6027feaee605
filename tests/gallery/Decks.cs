/*
 * Sets up the lobby's deck page and the popups around it for their pictures. A scene first makes
 * an account, either cleared up to a level or rich with filled slots, then opens the lobby, and
 * then clicks, types or scrolls and lets game time pass. Several scenes carry on from another, so
 * a change to StartSpellsNew, ExclusionsNew or ExcludedSpells also alters those that call them.
 */
namespace Morvellan.Gallery;

public static class Decks
{
    public static void StartSpellsNew(Headless game) => Cleared(game, 2).OpenLobby(ELobbyPage.Deck);

    public static void StartSpellsRich(Headless game)
    {
        Filled(game).OpenLobby(ELobbyPage.Deck);
        Pick(game, 1);
    }

    public static void PageName(Headless game)
    {
        StartSpellsNew(game);
        game.Click(Playing.OnScreen<PageSelector>().Single().EditButton);
        game.Run(.2f);
    }

    public static void StartSpellsNotFound(Headless game)
    {
        StartSpellsNew(game);
        game.Click(Playing.OnScreen<SearchField>().Single());
        game.Type("dragon");
        game.Run(.2f);
    }

    public static void ExclusionsNew(Headless game) =>
        Cleared(game, 5).OpenLobby(ELobbyPage.Deck, LobbyDeck.BanTab);

    public static void ExcludedSpells(Headless game)
    {
        Filled(game).OpenLobby(ELobbyPage.Deck, LobbyDeck.BanTab);
        Playing.OnScreen<GridView<PickItem>>().Single().Offset = (0, 620);
        game.Run(.2f);
    }

    public static void ExcludedRelics(Headless game)
    {
        ExcludedSpells(game);
        game.Click("Loadout/#Relics");
        Pick(game, 9);
    }

    public static void ExclusionSlotPrice(Headless game)
    {
        ExclusionsNew(game);
        game.Click(Playing.OnScreen<BanSlot>().First().BuyButton);
        game.Run(.5f);
    }

    /// <summary>
    /// Clicks the tenth slot, so at least ten must be on screen for this account.
    /// </summary>
    public static void ExclusionSlotLocked(Headless game)
    {
        ExclusionsNew(game);
        game.Click(Playing.OnScreen<BanSlot>().ElementAt(9));
        game.Run(.5f);
    }

    public static void ExclusionsPopup(Headless game)
    {
        Filled(game).OpenLobby();
        ViewManager.Show<PopupBan>();
        game.Run(.5f);
    }

    public static void NewExclusionSlot(Headless game)
    {
        Cleared(game, 102).OpenLobby();
        UnlockManager.Init(new() { MaxWinDifficulty = 5, MaxWinGatewayLevel = 1 });
        UnlockManager.UnlockDebug(UnlockManager.WinGatewayLevel, 2);
        // The task is not awaited, because the scene itself must go on to run the game while the
        // popup is up.
        PopupUnlocked.ShowNewBooks(default).Forget();
        game.Run(1);
    }

    public static void NewSpellSwap(Headless game)
    {
        Cleared(game, 2).OpenLobby();
        UnlockManager.UnlockDebug(UnlockManager.WinDifficulty, 2);
        PopupUnlocked.ShowNewBooks(default).Forget();
        game.Run(1);
    }

    static TestAccount Cleared(Headless game, int level) => new(game, TestAccount.Cleared(level));

    static TestAccount Filled(Headless game)
    {
        var account = new TestAccount(game, TestAccount.Rich);
        StartSpells.Put(0, SpellDef.GetKey("GrowingFlame"));
        StartSpells.Put(2, SpellDef.GetKey("Illumination"));
        foreach (var side in Enum.GetValues<PickKind>().Select(kind => new Exclusions(kind)))
        {
            var items = side.Candidates;
            side.Favorites.Add(items[2].key);
            // Spreads twelve picks evenly over the candidates: 65 of them give the indexes 5, 10
            // and so on to 60. Dividing by 13 keeps the last index in range, and from 13
            // candidates on no pick repeats.
            for (int slot = 0; slot < 12; slot++)
                side.Put(slot, items[(slot + 1) * items.Count / 13]);
        }
        return account;
    }

    /// <summary>
    /// Exactly one cell with this index must be on screen, or Single throws. So the index has to
    /// suit the current scroll position, and only one grid of such cells may show.
    /// </summary>
    static void Pick(Headless game, int index)
    {
        game.Step();
        game.Click(Playing.OnScreen<Cell<PickItem>>().Single(cell => cell.Index == index));
        game.Run(.5f);
    }
}
