/*
 * Writes sample progress straight into a server account, so that quests, passes and achievements
 * stand part claimed and part open without being played for. Both passes are stored under the
 * period or season that the calendar gives for the current WallClock time, so a clock moved into
 * another one afterwards no longer points at them.
 */
using MorvellanServer;

namespace Morvellan.Drivers;

/// <summary>Progress in quests, passes and achievements, with rewards in every state.</summary>
public static class SampleProgress
{
    /// <summary>Gives the account a product that can be bought only once.</summary>
    public static void Own(this Account account, string id) =>
        account.Set($"FixedTermProducts/OncenessProducts/Products/{id}", true);

    public static void FillQuests(this Account account) =>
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

    /// <summary>
    /// Marks basic rewards 1 to level - 1 as received, and premium ones only to level - 2: at level
    /// 5 that is 1 to 4 and 1 to 3. The level must be at least 1, or 2 with premium, since Range
    /// throws on a negative count.
    /// </summary>
    public static void FillPlayPass(this Account account, int level, bool isPremium)
    {
        string pass = $"/{FirebaseApp.Calendar.Pass(WallClock.UtcNow)}";
        account.Grant(Goods.PassToken, 64);
        account.SetField("PlayPass", pass + "/progress", "level", level);
        account.SetField("PlayPass", pass + "/basic", "received", Enumerable.Range(1, level - 1));
        if (!isPremium)
            return;
        account.Set(Goods.PathOf("premiumPass")!, Kst.Format(WallClock.UtcNow));
        account.SetField("PlayPass", pass + "/premium", "received", Enumerable.Range(1, level - 2));
    }

    /// <summary>Gives the pass with the coupons up to a clear level.</summary>
    public static void FillClimbingPass(this Account account, int cleared)
    {
        int season = FirebaseApp.Calendar.Season(WallClock.UtcNow);
        account.Set(Goods.PathOf("climbingPass")!, season);
        // Level 4 and levels above 100 are stored as 1, the others as 0. With cleared at 50, only
        // level 4 can get a 1.
        foreach (var reward in Products.All.Values)
            if (reward.Kind == ProductKind.ClimbingReward && reward.Level <= cleared)
                account.SetField(
                    "Season",
                    $"/{season}/ClimbingPassCoupon",
                    $"{reward.Level}",
                    reward.Level is 4 or > 100 ? 1 : 0
                );
    }

    public static void FillAchievements(this Account account)
    {
        (int Id, int Value, int Claimed)[] achievements =
        [
            (0, 1005, 4),
            (1, 140, 2),
            (2, 42, 2),
            (3, 7, 1),
            (4, 68, 2),
            (5, 31, 2),
            (14, 1, 0),
            (29, 1, 0),
        ];
        foreach (var (id, value, claimed) in achievements)
        {
            account.Set($"achieves/{id}/value", value);
            // Claimed counts tiers from 0 up: 4 marks tiers 0 to 3, and 0 leaves none received.
            for (int tier = 0; tier < claimed; tier++)
                account.Set($"achieves/{id}/cleared/{tier}/received", true);
        }
    }
}
