namespace Morvellan.Tests;

/// <summary>Runs the built executable in a real window.</summary>
public class WindowTests
{
    [Theory]
    [InlineData("software", "Login - GoToLobbyView Start")]
    [InlineData("software", "Login - Button Pressed")]
    [InlineData("gpu", "Login - GoToLobbyView Start")]
    [InlineData("software", "(Popup) Act")]
    [InlineData("software", "(Popup) CombatStart")]
    [InlineData("software", "(Popup) MyTurn")]
    public void The_game_opens_answers_clicks_and_closes_at_any_moment(
        string drawing,
        string moment
    )
    {
        bool hasRun = moment is "(Popup) CombatStart" or "(Popup) MyTurn";
        if (hasRun)
            SaveRunBeforeFight();
        using var game = new GameProcess(drawing);
        game.WaitFor("First frame");
        if (!hasRun)
            game.SkipTrailer();
        game.WaitFor("Login - Button Pressed", game.Screen.Click);
        if (moment == "(Popup) Act")
            game.SkipStory("Cutscene");
        game.WaitFor(moment, moment == "(Popup) MyTurn" ? game.Screen.Click : null);
        if (moment == "(Popup) MyTurn")
        {
            // Wait until the orbs are drawn.
            Thread.Sleep(3000);
            game.Screen.Pull();
            Thread.Sleep(500);
        }
        Assert.Equal((0, ""), (game.Close(), game.Printed));
        Assert.DoesNotContain(game.LogLines, line => line.Contains("[Warning]"));
    }

    [Theory]
    [InlineData("2.1", "Drawing without the graphics card: No OpenGL 3.2")]
    // The drawing library finds a shader missing at the title, and gives up.
    [InlineData("3.2", "The graphics card has failed")]
    public void The_game_draws_in_software_where_the_graphics_card_cannot(
        string openGl,
        string reason
    )
    {
        using var game = new GameProcess("gpu", openGl: openGl);
        game.SkipTrailer();
        game.WaitFor(reason);
        game.WaitFor("Login - GoToLobbyView Start", game.Screen.Click);
        Assert.Equal(0, game.Close());
    }

    [Fact]
    public void The_book_is_red_on_a_display_with_30_bits_per_pixel()
    {
        using var game = new GameProcess(depth: 30);
        game.SkipTrailer();
        // Eight bits per colour, shown as ten, are always redder than the cover.
        Assert.True(
            SpinWait.SpinUntil(
                () => game.Screen.ColourAt(342, 330, bits: 10) is [> .5 and < .9, < .3, < .3],
                TimeSpan.FromSeconds(30)
            )
        );
    }

    /// <summary>Leaves a run that is about to fight in the program's user folder.</summary>
    static void SaveRunBeforeFight()
    {
        var game = new Headless(270, 480);
        game.SignInAtTitle();
        SaveSlot.Current!.NewSave(isFirst: true);
        MorvellanCoreUtil.SharedRandom = new(1);
        ClientData.SaveTutorial("firstTutorial", true);
        ClientData.SaveTutorial("combatTutorial", true);
        FirebaseApp.GetAppInstance().WaitForAnswers(TimeSpan.FromSeconds(30));
        NewRun.Start(0, -1);
        IRunScreen.Current = new StopAtFight();
        RunIntro.Begin(EStartType.First).Forget();
        TileLoop.Play().Forget();
        Loop.Begin();
        foreach (string file in Directory.GetFiles(UserFolder.Path).Select(Path.GetFileName)!)
            UserFolder.Move(file, Path.Combine(GameProcess.Folder, file));
    }

    sealed class StopAtFight : NoRunScreen
    {
        public override Task Fight(CombatData data, CancellationToken token)
        {
            SaveSlot.SaveCurrent();
            return new TaskCompletionSource().Task;
        }
    }
}
