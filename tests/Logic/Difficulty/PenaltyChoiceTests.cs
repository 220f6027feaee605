using static MorvellanLogic.EOption;

namespace Morvellan.Tests;

public sealed class PenaltyChoiceTests : RunTest
{
    [Theory]
    [InlineData(1, 44)]
    [InlineData(10, 96)]
    [InlineData(50, 320)]
    [InlineData(54, 384)]
    [InlineData(55, 388)]
    [InlineData(100, 1000)]
    public void The_required_score_grows_with_the_level(int level, int score) =>
        Assert.Equal(score, new PenaltyChoice(level).requiredScore);

    [Fact]
    public void Choosing_at_random_reaches_the_score_of_every_level()
    {
        var account = new TestAccount(new(54, 96));
        for (int level = 1; level <= 100; level++)
        {
            account.Edit(TestAccount.Cleared(99 + level));
            var choice = new PenaltyChoice(level);
            choice.AutoSelect();
            Assert.True(choice.IsEnough, $"Level {level}: {choice.totalScore}");
        }
    }

    [Fact]
    public void A_choice_becomes_the_runs_options_and_is_offered_again()
    {
        Player.SetDifficulty(6, 1);
        var choice = new PenaltyChoice(1);
        var forced = choice.Rows[^2].Option;
        Assert.Equal((false, 20), (choice.Load(), choice.totalScore));

        choice.ApplyOptions([Health_Lv3, RemoveFireball_Lv1]);
        choice.Commit();
        choice.Store();
        var next = new PenaltyChoice(1);

        Assert.Equal([Base_Lv4, Health_Lv3, forced, GatewayBase], Player.GetAllOptions());
        Assert.Equal((true, 23), (next.Load(), next.totalScore));
    }

    [Fact]
    public void A_choice_stays_with_the_player_who_signs_out_meanwhile()
    {
        SaveManager.UserCode = 7;
        var choice = new PenaltyChoice(1);
        AccountState.Reset();
        choice.Store();
        Assert.False(new PenaltyChoice(1).Load());
        SaveManager.UserCode = 7;
        Assert.True(new PenaltyChoice(1).Load());
    }

    [Fact]
    [MayLog("cannot be read")]
    public void A_damaged_file_counts_as_none()
    {
        UserFolder.Write(SaveManager.GetPersonalSettingFileName(), [255]);
        Assert.False(new PenaltyChoice(1).Load());
    }
}
