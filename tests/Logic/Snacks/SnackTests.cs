using static MorvellanLogic.ESnack;
using static MorvellanLogic.SnackManager;

namespace Morvellan.Tests;

public sealed class SnackTests : RunTest
{
    [Theory]
    [InlineData(RunawayJelly, 3, 43)]
    [InlineData(RainbowSpellCookie, 0, 0)]
    [InlineData(HealJelly, -1, 0)]
    public void A_snack_id_encodes_type_and_grade(ESnack type, int grade, int id) =>
        Assert.Equal(id, MakeSnackId(type, grade));

    [Theory]
    [InlineData(122, 0, StrikeCandy, 1, 111)]
    [InlineData(122, 0, SlashCandy, 1, 123)]
    [InlineData(124, -1, SlashCandy, 1, 124)]
    [InlineData(65, -1, JumpingMarshmallow, 2, 61)]
    [InlineData(0, -1, SlashCandy, 2, 122)]
    [InlineData(10, -1, SlashCandy, 2, 10)]
    public void Grades_of_one_type_add_up_to_the_highest(
        int held,
        int slot,
        ESnack added,
        int grade,
        int result
    )
    {
        PlayerJourney.EquipSnacks = [held, -1, -1, -1, -1, -1];
        AddSnackInGame(slot, added, grade);
        Assert.Equal([result, -1, -1, -1, -1, -1], PlayerJourney.EquipSnacks);
    }

    [Theory]
    [InlineData(0, 1, 0, 30)]
    [InlineData(149, 2, 119, 120)]
    [InlineData(150, 3, 0, 550)]
    [InlineData(10_700, 6, 0, 0)]
    public void Charge_opens_slots(int charge, int open, int current, int max) =>
        Assert.Equal((open, current, max), MorvellanServer.SnackSlots.Progress(charge));

    [Fact]
    public void A_run_gives_back_neither_created_snacks_nor_a_jump_that_it_has_made()
    {
        PlayerJourney.EquipSnacks = [65, 12, 110, 0, -1, -1];
        PlayerJourney.AddCreatedSnackInGame((int)StrikeCandy);
        Assert.Equal([12], GetReutrnSnacks());
        Player.AddRelic("JumpingMarshmallow", 2);
        Assert.Equal([61, 12], GetReutrnSnacks());
    }

    [Fact]
    public void A_snack_leaves_the_fight_and_its_slot_with_its_last_use()
    {
        PlayerJourney.EquipSnacks = [0, MakeSnackId(ShieldCookie, 1), -1, -1, -1, -1];
        var combat = Fight();
        combat.ThePlayer.Target = combat.EnemyCamp.Characters.First();
        var book = combat.Book;

        Eat();
        Assert.Equal(MakeSnackId(ShieldCookie, 0), PlayerJourney.EquipSnacks[1]);
        Eat();
        Assert.Equal(0, PlayerJourney.EquipSnacks[1]);
        Assert.Null(book.GetSnackSpell(ShieldCookie));

        void Eat() =>
            Finish(ActionManager.OnSpellAction(book.GetSnackSpell(ShieldCookie)!, byUser: true));
    }

    [Fact]
    public void A_used_up_star_candy_frees_its_slot_for_the_snack_that_it_creates()
    {
        PlayerJourney.EquipSnacks = [-1, MakeSnackId(RandomStarCandy, 1), -1, -1, -1, -1];
        Assert.False(CreateRandomSnack());

        OnResultAction(true, RandomStarCandy, 1, false);
        Assert.True(CreateRandomSnack());
        Assert.InRange(PlayerJourney.EquipSnacks[1], 1, 409);
        Assert.Equal(-1, GetSlotIndex(RandomStarCandy));
        Assert.Single(PlayerJourney.GetCreatedSnacksInGame()!);
    }
}
