/*
 * Takes a headless game to the end of an act and on into the boss's box, for a chosen act,
 * difficulty, number of tickets and owned purchase. Offer prepares the account and the save and
 * goes to the game clear view; Open adds the click on the box. BossBoxTaken continues
 * BossBoxOpened, which continues BossBoxThird, so a change to an earlier scene carries into the
 * later ones.
 */
using MorvellanServer;

namespace Morvellan.Gallery;

public static class BossBoxes
{
    public static void BossBoxGift(Headless game) => Offer(game, act: 0, difficulty: 0);

    public static void BossBoxThird(Headless game) =>
        Open(game, act: 2, difficulty: 2, tickets: 125);

    public static void BossBoxOpening(Headless game)
    {
        Open(game, act: 0, difficulty: 0);
        game.Click("ViewCombat/AcquireOnceWithTicket");
        // Stops in the middle of the opening, found by a picture 180 wide passing above -99 and
        // not by a fixed time; 20 seconds bound the wait.
        game.RunUntil(
            () => Playing.OnScreen<Picture>().Any(it => it.Width == 180 && it.At.Y < -99),
            seconds: 20
        );
    }

    public static void BossBoxOpened(Headless game)
    {
        BossBoxThird(game);
        game.Click("ViewCombat/AcquireOnceWithTicket");
        game.RunUntil(Playing.OnScreen<PopupNoticeGet>().Any, seconds: 20);
        game.Run(1);
        game.Press(Key.Escape);
        game.Run(1);
    }

    /// <summary>The page that the last boss's box leaves behind.</summary>
    public static void BossBoxTaken(Headless game)
    {
        BossBoxOpened(game);
        game.Click("Common/#Close");
        game.Run(1);
    }

    public static void BossBoxFree(Headless game) => OpenOwning(game, "morvellan_noads_1x");

    public static void BossBoxTriple(Headless game) => OpenOwning(game, "morvellan_noads_3x");

    public static void BossBoxQuintuple(Headless game) => OpenOwning(game, "morvellan_noads_5x");

    static void OpenOwning(Headless game, string advertRemoval)
    {
        Open(game, act: 0, difficulty: 0);
        // The purchase is granted while the box page is already open, and half a second is left
        // for the page to show it.
        TestAccount.Current!.Edit(account => account.Own(advertRemoval));
        game.Run(.5f);
    }

    /// <summary>The highest amounts, for an account without tickets.</summary>
    public static void BossBoxGateway(Headless game) =>
        Open(game, act: 3, difficulty: 6, gatewayLevel: 100, tickets: 0);

    static void Open(Headless game, int act, int difficulty, int gatewayLevel = -1, int tickets = 3)
    {
        Offer(game, act, difficulty, gatewayLevel, tickets);
        game.Click("Reward/BossBox");
        // Moves the pointer to the origin, away from the box just clicked.
        game.Move(Vec2.Zero);
        game.Run(1);
    }

    static void Offer(
        Headless game,
        int act,
        int difficulty,
        int gatewayLevel = -1,
        int tickets = 3
    )
    {
        var account = new TestAccount(game);
        account.Edit(server =>
        {
            // Only a level above zero selects the gateway, so the default of -1 means a challenge.
            string mode = gatewayLevel > 0 ? "Gateway" : "Challenge";
            // Takes one entry for each earlier act: act 0 gives an empty list, act 2 gives 0 and
            // 3, act 3 gives the whole list. A higher act would throw.
            server.Set($"BossBox/{FirebaseDatabase.DeviceId}/{mode}", ((int[])[0, 3, 2])[..act]);
            server.Set("tutorials/bossbox", true);
            server.Set(Goods.PathOf("bossBoxTicket")!, tickets);
        });
        // The slots are loaded after the account has been edited, and the new save is made before
        // the visit, which plays on it.
        SaveSlot.LoadSlots();
        SaveSlot.Current!.NewSave(isFirst: false);
        Visits.Visit(
            game,
            difficulty,
            gatewayLevel,
            () =>
            {
                // The act is given to the map and to the journey before the clear view is entered.
                MapData.Current = new() { Act = act };
                PlayerJourney.StartAct(act);
                return GameClearView.GotoGameClear(default);
            }
        );
    }
}
