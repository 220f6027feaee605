using MorvellanServer;

namespace Morvellan.Gallery;

public static class Passes
{
    public static void QuestsNew(Headless game) => Tracks.OverLobby<PopupQuest>(game, null);

    public static void Quests(Headless game) =>
        Tracks.OverLobby<PopupQuest>(
            game,
            account =>
            {
                TestAccount.Rich(account);
                TestAccount.SetQuests(
                    account,
                    doneThisWeek: 32,
                    milestonesTaken: 2,
                    (QuestType.WinCombat, 0),
                    (QuestType.VisitLakeTile, 0),
                    (QuestType.EnhanceSpellInMerchant, 1),
                    (QuestType.GainGold, 60),
                    (QuestType.EnhanceSpellPersist, 1),
                    (QuestType.UseElementWater, 30)
                );
            }
        );

    public static void QuestsMilestone(Headless game)
    {
        Quests(game);
        game.Click(Playing.OnScreen<Milestone>().ElementAt(3));
        game.Run(.5f);
    }

    public static void PlayPassNew(Headless game) => Tracks.OverLobby<PopupPass>(game, null);

    public static void PlayPass(Headless game) => PlayPassAt(game, level: 13);

    public static void PlayPassPet(Headless game)
    {
        PlayPassAt(game, level: 48);
        game.Click(
            Playing
                .OnScreen<RewardCell>()
                .Single(cell => cell.Find<Picture>()!.Path.StartsWith("Relic/"))
        );
        game.Run(.5f);
    }

    public static void ClimbingPassLocked(Headless game) =>
        Tracks.OverLobby<PopupClimbingPass>(game, TestAccount.Cleared(2));

    public static void ClimbingPass(Headless game) =>
        Tracks.OverLobby<PopupClimbingPass>(
            game,
            account =>
            {
                TestAccount.Cleared(110)(account);
                int season = FirebaseApp.Calendar.Season(WallClock.UtcNow);
                account.Set(Goods.PathOf("climbingPass")!, season);
                foreach (int level in (int[])[1, 2, 3, 4, 5, 105, 110])
                    account.SetField(
                        "Season",
                        $"/{season}/ClimbingPassCoupon",
                        $"{level}",
                        level is 4 or > 100 ? 1 : 0
                    );
            }
        );

    static void PlayPassAt(Headless game, int level) =>
        Tracks.OverLobby<PopupPass>(
            game,
            account =>
            {
                TestAccount.Rich(account);
                string pass = $"/{FirebaseApp.Calendar.Pass(WallClock.UtcNow)}";
                account.Grant(Goods.PassToken, 64);
                account.SetField("PlayPass", pass + "/progress", "level", level);
                account.SetField(
                    "PlayPass",
                    pass + "/basic",
                    "received",
                    Enumerable.Range(1, level - 1)
                );
                if (level > 40)
                    return;
                account.Set(Goods.PathOf("premiumPass")!, Kst.Format(WallClock.UtcNow));
                account.SetField(
                    "PlayPass",
                    pass + "/premium",
                    "received",
                    Enumerable.Range(1, level - 2)
                );
            }
        );
}
