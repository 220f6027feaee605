/*
 * Shows prize boxes at chosen moments, from a popup filled by hand to a real opening. Notice fills
 * PopupNoticeBox directly, Open grants boxes to an account in the lobby, and Buy sends a purchase
 * request for an account prepared by TestAccount.Rich. In the scenes using Open, the seconds
 * decide which stage of the opening is seen, so a change to the animation's timing calls for new
 * numbers here.
 */
namespace Morvellan.Gallery;

public static class Boxes
{
    public static void NoticeBoxRunes(Headless game) => Notice(game, SampleContent.Give);

    public static void NoticeBoxSnacks(Headless game) =>
        Notice(
            game,
            notice =>
            {
                notice.SetBoxType(PopupNoticeBoxType.SmallSnackType);
                // The amount cycles with the type: type 3 gets 4 and type 4 gets 1. Types 3 and 6
                // are marked as grade-ups.
                for (int type = 1; type <= 8; type++)
                    notice.AddSnackBox(type, 1 + type % 4, isGradeUp: type % 3 == 0);
            }
        );

    public static void NoticeBoxGoods(Headless game) =>
        Notice(
            game,
            notice =>
            {
                notice.SetBoxType(PopupNoticeBoxType.Generic);
                // Read from the shipped table, so the scene follows changes to the daily box.
                foreach (var prize in MorvellanServer.BoxTable.Shipped["dailyBox"])
                    notice.AddGenericBox(prize.type, prize.amount);
            }
        );

    public static void BoxKnocking(Headless game) => Open(game, "runeBoxT12345", 10, 2.28f);

    public static void BoxBursting(Headless game) => Open(game, "runeBoxT1234", 10, 3.85f);

    public static void BoxRevealing(Headless game) => Open(game, "runeBoxEtheric", 10, 7.1f);

    public static void BoxRunes(Headless game) => Buy(game, "runeBox_legendary_2");

    public static void BoxOneRune(Headless game) => Open(game, "runeBoxT5", 1, 8);

    public static void BoxManyRunes(Headless game) => Buy(game, "runeBox_legendary_3");

    public static void BoxQuestion(Headless game)
    {
        // BoxRunes has already run for 15 seconds, so the button is there to be clicked.
        BoxRunes(game);
        game.Click("Boxes/#OnceMore");
        game.Run(.5f);
    }

    public static void BoxBasket(Headless game) => Open(game, "snackBoxT1234", 1, 1.75f);

    public static void BoxSnack(Headless game) => Open(game, "snackBoxT12345", 1, 8);

    public static void BoxManySnacks(Headless game) => Open(game, "snackBoxT1234", 30, 16);

    public static void BoxDaily(Headless game) => Open(game, "dailyBox", 5, 9);

    public static void BoxFailed(Headless game)
    {
        new TestAccount(game).OpenLobby();
        // Opens two boxes directly on the popup; unlike Open, this scene grants none to the
        // account first.
        ViewManager.Show<PopupRandomBox>().OpenRandomBox(2, "premiumBox").Forget();
        game.Run(2, frame: .1f);
    }

    public static void DailyBoxWaiting(Headless game) =>
        new TestAccount(
            game,
            it =>
            {
                // Rich comes first, so that the two counts set after it stand.
                TestAccount.Rich(it);
                it.Set("DailyRewardCount/RANDOM/remainAdsCount", 45);
                it.Set("DailyRewardCount/RANDOM/remainNoAdsCount", 0);
            }
        ).OpenLobby(ELobbyPage.Shop);

    static void Open(Headless game, string box, int count, float seconds)
    {
        var account = new TestAccount(game);
        account.OpenLobby();
        // Granted only once the lobby is open, so the seconds count from the arrival of the boxes.
        account.Edit(it => it.Grant(box, count));
        game.Run(seconds, frame: .05f);
    }

    static void Buy(Headless game, string name)
    {
        new TestAccount(game, TestAccount.Rich).OpenLobby();
        FirebaseFunc.RequestPurchaseItem($"morvellan_{name}").Forget();
        game.Run(15, frame: .1f);
    }

    static void Notice(Headless game, Action<PopupNoticeBox> fill)
    {
        new TestAccount(game).OpenLobby();
        fill(ViewManager.Show<PopupNoticeBox>());
        game.Run(2.5f, frame: .1f);
    }
}
