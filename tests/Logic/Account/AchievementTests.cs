/*
 * Reports achievement progress through AchievementManager's static members and checks what is
 * kept, sent and paid out for a test account. The account is created before each test, and signing
 * in again replaces the client's progress with the server's.
 */
using static MorvellanLogic.AchievementManager;
using static MorvellanLogic.fb_AchievementRewardResultCode;

namespace Morvellan.Tests;

public sealed class AchievementTests
{
    readonly TestAccount account = new(new Headless(270, 480));

    /// <summary>
    /// Shield reports keep the highest value: 100, then 1200, which is past the top tier, so 2000
    /// changes nothing. Battle reports add up to 998 + 5 = 1003, and the final 1 is ignored.
    /// </summary>
    [Theory]
    [InlineData(EAchievement.OverNShield, new[] { 0, 100, 50, 1200, 2000 }, 1200)]
    [InlineData(EAchievement.Battle, new[] { 998, 5, 1 }, 1003)]
    [InlineData(EAchievement.OverNFriend, new[] { 3 }, 0)]
    public void Progress_stops_past_the_top_tier(
        EAchievement achievement,
        int[] reports,
        int progress
    )
    {
        foreach (int report in reports)
            SetAchievement(achievement, report);

        Assert.Equal(progress, GetProgess(achievement).Value);
    }

    [Fact]
    public void What_a_report_changes_is_written_at_once_and_nothing_else()
    {
        List<string> requests = [];
        account.Link.Requested += requests.Add;

        SetAchievement(EAchievement.OverNShield, 0);
        SetAchievement(EAchievement.OverNShield, 1000);
        SetAchievement(EAchievement.OverNShield, 900);
        SetAchievement(EAchievement.OverNShield, 1200);
        account.SignIn();

        // One request writes the 1000 and the other is the read at sign-in. The 0, the lower 900
        // and the 1200 beyond the top tier send nothing.
        Assert.Equal(2, requests.Count(request => request.Contains("achieves")));
        Assert.Equal(1000, GetAchievement(EAchievement.OverNShield));
    }

    [Fact]
    public void A_new_account_has_151_tiers_before_it()
    {
        Assert.Equal((151, 0, false), (TotalCount, ClearCount, CanReceive));
        Assert.Equal((true, false, false), (IsCleared(1), IsCleared(2), IsCleared(7)));
        Assert.Equal(999, GetSortingOrder(EAchievement.OverNFriend));
    }

    [Fact]
    public void Each_reached_tier_pays_once_even_if_an_answer_is_lost()
    {
        long keys = ClientData.KeysTotalAmountClient;
        fb_AchievementRewardResultCode Claim() =>
            account.Await(RewardReceived(EAchievement.KillEnemy));
        SetAchievement(EAchievement.KillEnemy, 10);

        account.Link.LosesAnswer = request => request.Contains("GetAchievementRewards");
        Assert.ThrowsAny<Exception>(() => Claim());
        account.Link.LosesAnswer = _ => false;

        // The lost claim had already paid one tier, so its repeat finds nothing. The next claim
        // pays the second tier, giving 3 + 5 keys in all.
        Assert.Equal([NothingToReward, Succeed, NothingToReward], [Claim(), Claim(), Claim()]);
        account.SignIn();
        Assert.Equal(
            (keys + 3 + 5, 2, false),
            (ClientData.KeysTotalAmountClient, ClearCount, CanReceive)
        );
        Assert.Equal((10, 100, 20), GetProgess(EAchievement.KillEnemy));
    }
}
