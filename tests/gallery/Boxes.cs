namespace Morvellan.Gallery;

public static class Boxes
{
    public static void NoticeBoxRunes(Headless game) =>
        Notice(
            game,
            notice =>
            {
                foreach (var prize in RuneBoxReturnData.Parse("r1:3/r2:4/r3:5/r4:6/e0:7:10/p:25/c"))
                    notice.AddBox(prize);
                notice.AddOpenReward(10);
            }
        );

    public static void NoticeBoxSnacks(Headless game) =>
        Notice(
            game,
            notice =>
            {
                notice.SetBoxType(PopupNoticeBoxType.SmallSnackType);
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
                foreach (var prize in MorvellanServer.BoxTable.Shipped["dailyBox"])
                    notice.AddGenericBox(prize.type, prize.amount);
            }
        );

    static void Notice(Headless game, Action<PopupNoticeBox> fill)
    {
        new TestAccount(game).OpenLobby();
        fill(ViewManager.Show<PopupNoticeBox>());
        game.Run(2.5f, frame: .1f);
    }
}
