/*
 * Plays the shop page at its various categories, and the queries that appear when a product is
 * clicked. Open makes a rich account with some products already owned, opens the shop and jumps to
 * a category. The Query scenes pass a product name to Click, which finds its tile in an open shop
 * and clicks it. ShopNew, ShopSale, QueryTooDear and AdsRemoval start from a plain account
 * instead.
 */
using MorvellanServer;

namespace Morvellan.Gallery;

public static class Shops
{
    public static void ShopNew(Headless game) => new TestAccount(game).OpenLobby(ELobbyPage.Shop);

    public static void ShopRich(Headless game) => Open(game, "Category-Daily");

    public static void ShopBoxes(Headless game) => Open(game, "Category-RuneBox");

    public static void ShopPasses(Headless game) => Open(game, CashshopV2.Stones);

    public static void ShopSale(Headless game)
    {
        var account = new TestAccount(game);
        foreach (string pass in (string[])["Premium", "Etheric"])
            account.Await(FirebaseDatabase.CallForCode($"Open{pass}PassSale"));
        account.OpenLobby(ELobbyPage.Shop).lobbyShop.OnClickShortcut(CashshopV2.Passes, 0);
        game.Step();
    }

    public static void ShopOthers(Headless game) => Open(game, "Category-Etc");

    [Idle("CurrencyCounter", "The shop that they open is open.")]
    public static void ShopPopup(Headless game)
    {
        // Made for its effect on shared state, which the views read; the object itself is not
        // needed.
        _ = new TestAccount(game);
        // Has just the top bar and no lobby, so the shop comes up as a popup instead of a lobby
        // page.
        var views = new ViewManager { Views = [new TopView()] };
        game.Open(views, new Node { Components = [new TempLocParamsManager()] });
        views.ShowView("TopView");
        TopView.OpenShopPopupAndScroll(CashshopV2.ExpTickets);
        game.Run(1, frame: .1f);
    }

    public static void QueryBoxes(Headless game) => Click(game, "runeBox_legendary_3");

    public static void QueryTooDear(Headless game)
    {
        // Goes past Open and its rich account, so the same product as in QueryBoxes costs more
        // than the account has.
        var lobby = new TestAccount(game).OpenLobby(ELobbyPage.Shop);
        Click(game, lobby.lobbyShop, "runeBox_legendary_3");
    }

    public static void QueryRune(Headless game) => Click(game, "daily_rune_legendary");

    public static void QuerySnack(Headless game) => Click(game, "daily_snack_legendary");

    public static void QuerySeals(Headless game) => Click(game, "fusion_seal_5");

    public static void QueryPass(Headless game) => Click(game, "etheric_pass");

    public static void QueryWide(Headless game) => Click(game, "runeBox_etheric");

    public static void AdsRemoval(Headless game)
    {
        new TestAccount(game).OpenLobby(ELobbyPage.Shop);
        ViewManager.Show<PopupAdsRemoval>();
        game.Run(1, frame: .1f);
    }

    /// <summary>
    /// Returns the shop after a single step, so callers that click a product still have to run the
    /// game themselves.
    /// </summary>
    static CashshopV2 Open(Headless game, string category)
    {
        var account = new TestAccount(
            game,
            account =>
            {
                TestAccount.Rich(account);
                // Adds 4 of every kind of rune, on top of what Rich gives.
                foreach (int rune in Kinds.Runes.All)
                    account.Runes.Add(rune, 4);
                // Marks one daily product in advance, so the daily category shows a tile that
                // differs from its neighbours.
                account.Set(
                    "FixedTermProducts/DailyProducts/Products/morvellan_daily_snack_epic",
                    true
                );
                // The prefix is added here, giving morvellan_noads_1x3x and
                // morvellan_playpass_challenge.
                foreach (string owned in (string[])["noads_1x3x", "playpass_challenge"])
                    account.Own($"morvellan_{owned}");
            }
        );
        var shop = account.OpenLobby(ELobbyPage.Shop).lobbyShop;
        shop.OnClickShortcut(category, 0);
        game.Step();
        return shop;
    }

    static void Click(Headless game, string product) => Click(game, Open(game, ""), product);

    static void Click(Headless game, CashshopV2 shop, string product)
    {
        // Searches the whole shop and calls the tile's own Click, so the tile need not be scrolled
        // into view. The name must match exactly, and an unknown one throws.
        shop.All<CashshopProductButton>().First(tile => tile.Product.Name == product).Click();
        game.Run(1, frame: .1f);
    }
}
