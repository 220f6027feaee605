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
