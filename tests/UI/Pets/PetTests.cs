/*
 * Opens the title, the lobby or the game intro with a rich account and checks that the pet chosen
 * beforehand is drawn near the cat.
 */
namespace Morvellan.Tests;

public sealed class PetTests : ScreenTest
{
    [Theory]
    [InlineData("title")]
    [InlineData("lobby")]
    [InlineData("intro")]
    public void The_chosen_pet_sits_beside_the_cat(string place)
    {
        var account = new TestAccount(game, TestAccount.Rich);
        ClientData.SetPet(ClientData.pets.Last());
        if (place == "lobby")
            account.OpenLobby();
        else
            Open(place == "title" ? new MainView() : new GameIntroView());
        game.Run(1);
        var (pet, cat) = (
            Playing.OnScreen<PetSwitch>().Single(it => it.Texture != null),
            Playing.OnScreen<Cat>().Single()
        );
        Assert.Equal($"Relic/pet{ClientData.PetEquipped}", pet.Path);
        // Absolute distances let the pet stand on either side, 100 to 900 units away and at most
        // 100 higher or lower.
        Vec2 distance = Headless.Middle(pet) - Headless.Middle(cat);
        Assert.InRange(MathF.Abs(distance.X), 100, 900);
        Assert.InRange(MathF.Abs(distance.Y), 0, 100);
    }
}
