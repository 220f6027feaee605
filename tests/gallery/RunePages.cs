/*
 * Plays the lobby's rune and snack page and the popups that belong to it. Beginner and Packed make
 * the two usual accounts, one with little in it and one with runes and snacks equipped. A scene
 * opens the lobby from one of them, then selects, clicks or shows a popup, and runs the game until
 * the result is visible. AskForRune and AskForSlot hold the steps that lead to a price.
 */
namespace Morvellan.Gallery;

public static class RunePages
{
    /// <summary>
    /// A fused rune is named by its parts, joined with a bar, and is passed about as one name.
    /// </summary>
    const string Fused = "Rune_Attack|Rune_HP|Rune_Golden|Rune_Resist";

    /// <summary>
    /// Looked up anew at each use, and throws unless exactly one rune page is on screen, so the
    /// lobby must be open on that page first.
    /// </summary>
    static LobbyRune Runes => Playing.OnScreen<LobbyRune>().Single();

    public static void RunesNew(Headless game) => Beginner(game).OpenLobby(ELobbyPage.RuneSnack);

    /// <summary>One slot holds a rune that was fused from the chosen one.</summary>
    public static void RunesRich(Headless game)
    {
        Packed(game).OpenLobby(ELobbyPage.RuneSnack);
        Runes.SelectRune("Rune_Attack", 2);
        game.Run(1);
    }

    public static void RunesFused(Headless game)
    {
        Packed(game).OpenLobby(ELobbyPage.RuneSnack);
        Runes.SelectRune(Fused, 4);
        game.Run(1);
    }

    public static void RunesNoneStarred(Headless game)
    {
        RunesNew(game);
        // Sets the filter's value directly instead of clicking through its choices.
        Runes.Find<RuneScrollView>()!.Find<FilterChoice>()!.Value = 2;
        game.Run(.2f);
    }

    public static void RuneSlotPrice(Headless game) => AskForSlot(game, 1);

    public static void RuneSlotEarly(Headless game) => AskForSlot(game, 6);

    public static void RunePrice(Headless game)
    {
        RunesNew(game);
        AskForRune(game);
    }

    public static void RunePriceWithTicket(Headless game)
    {
        void Prepare(MorvellanServer.Account account)
        {
            TestAccount.Cleared(1)(account);
            // Grants the ticket before the lobby opens; apart from it the steps are those of
            // RunePrice, so the two pictures can be compared.
            account.Grant("runeTicket2", 1);
        }
        new TestAccount(game, Prepare).OpenLobby(ELobbyPage.RuneSnack);
        AskForRune(game);
    }

    /// <summary>
    /// Expects the rune page to be open. The rune is selected first, so that the buy button applies
    /// to it.
    /// </summary>
    static void AskForRune(Headless game)
    {
        Runes.SelectRune("Rune_Resist", 1);
        game.Run(1);
        game.Click("Holdings/#Buy");
        game.Run(.5f);
    }

    public static void RunesPopup(Headless game) => Open<PopupRuneSelect>(game);

    public static void SnacksNew(Headless game) =>
        Beginner(game).OpenLobby(ELobbyPage.RuneSnack, LobbyRuneSnack.SnackTab);

    public static void SnacksRich(Headless game)
    {
        Packed(game).OpenLobby(ELobbyPage.RuneSnack, LobbyRuneSnack.SnackTab);
        // Takes the last icon in the normal state from the first row of snacks, and throws if that
        // row has none.
        game.Click(
            Playing
                .OnScreen<LobbySnackScrollItem>()
                .First()
                .All<SnackIcon>()
                .Last(icon => icon.State == Snack.EState.Normal)
        );
        game.Run(.2f);
    }

    public static void SnackHelp(Headless game)
    {
        SnacksNew(game);
        game.Click("?");
        game.Run(.5f);
    }

    public static void SnackSlotCharge(Headless game) => Open<PopupUnlockSnackSlot>(game);

    public static void SnackSlotOpened(Headless game)
    {
        SnackSlotCharge(game);
        game.Click("Snack_UI/#Unlock_Now");
        game.Run(.5f);
    }

    public static void SnacksPopup(Headless game) => Open<PopupChangeSnack>(game);

    public static void RuneSlotRaise(Headless game)
    {
        RunesRich(game);
        // Slot 2 is one that Packed fills, here with Rune_HealByOasis; the last of its buttons is
        // pressed.
        game.Click(Runes.Slots[2].All<SlotButton>().Last());
        game.Run(.5f);
    }

    static void AskForSlot(Headless game, int slot)
    {
        RunesNew(game);
        // Slots count from zero, so 1 is the second slot and 6 the seventh.
        game.Click(Runes.Slots[slot]);
        game.Run(.5f);
    }

    static void Open<T>(Headless game)
        where T : PopupBase
    {
        Packed(game).OpenLobby();
        ViewManager.Show<T>();
        game.Run(.5f);
    }

    static TestAccount Beginner(Headless game) => new(game, TestAccount.Cleared(1));

    /// <summary>
    /// Equips through static calls that take no account, so they must come after the account is
    /// made, and before the caller opens the lobby. Slots 1 and 4 get no rune here. Slot 3 holds a
    /// rune fused from Rune_Attack, which RunesRich depends on.
    /// </summary>
    static TestAccount Packed(Headless game)
    {
        var account = new TestAccount(game, TestAccount.Rich);
        RuneLoadout.Equip(0, "Rune_Light", 4);
        RuneLoadout.Equip(2, "Rune_HealByOasis", 2);
        RuneLoadout.Equip(3, "Rune_Attack|Rune_Draw", 2);
        RuneLoadout.Equip(5, "Rune_Golden", 2);
        RuneLoadout.Equip(6, "Rune_Draw", 1);
        RuneLoadout.Equip(7, "Rune_HP", 1);
        SnackManager.PackSnack(0, ESnack.HealJelly, 4);
        SnackManager.PackSnack(1, ESnack.StrikeCandy, 2);
        return account;
    }
}
