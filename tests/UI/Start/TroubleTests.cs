using MorvellanServer;

namespace Morvellan.Tests;

/// <summary>The message over a game that does not reach its account.</summary>
public sealed class TroubleTests : ScreenTest
{
    [Theory]
    [InlineData(ServerError.Unavailable, "The book is stuck | does not answer | 10.0.0.7:5075")]
    [InlineData(ServerError.Maintenance, "Closed for mending | maintenance")]
    [InlineData(ServerError.DatabaseLocked, "The book is stuck | Close that program")]
    [InlineData(ServerError.DatabaseTooNew, "The book is stuck | with that version")]
    [InlineData(
        ServerError.DatabaseNotWritable,
        "The book is stuck | make some room | The folder is"
    )]
    [InlineData(
        ServerError.Unauthenticated,
        "The book is stuck | does not know | is lost",
        "Begin anew"
    )]
    [InlineData(ServerError.ResourceExhausted, "The book is stuck | in a few minutes | game.log")]
    [InlineData(ServerError.Internal, "The book is stuck | could not be opened | game.log")]
    public void It_says_what_is_wrong_and_what_the_player_can_do(
        ServerError error,
        string texts,
        string way = ""
    )
    {
        Open();
        var popup = PopupRetry.Open(new ServerException(error, "10.0.0.7:5075"));
        game.Run(.5f);

        string[] parts = texts.Split(" | ");
        var labels = popup
            .All<Label>()
            .Where(it => it.FindAbove<Button>() == null && it.Text != "");
        Assert.Equal(parts.Length, labels.Count());
        Assert.All(parts, part => Assert.Contains(labels, label => label.Text.Contains(part)));
        Assert.Equal(
            way + "QuitTry again",
            string.Concat(popup.All<PaperButton>().Select(button => button.Text))
        );
        game.Press(Key.Escape);
        Assert.False(popup.IsShown);
    }

    [Fact]
    public void A_wait_for_the_account_is_explained()
    {
        Open();
        var work = new TaskCompletionSource();
        var trying = PopupRetry.Attempt(() => work.Task, default);
        game.Step();
        Assert.True(TopView.IsInteractionBlocked && Playing.Says("Finding your bookmark"));

        work.SetResult();
        Assert.True(WaitFor(trying));
        game.Run(1);
        Assert.False(TopView.IsInteractionBlocked || Playing.Says("Finding your bookmark"));
    }

    [Fact]
    [MayLog("spells.json")]
    public void Files_of_the_game_that_cannot_be_read_are_named_once_a_view_is_open()
    {
        game.Open(new Node { Components = [new FileNotices()] });
        Assets.ReportBroken("spells.json", "It is empty.");
        game.Step();
        Open(new MainView());
        game.Run(.5f);
        Assert.True(Playing.Says("spells.json"));
    }

    [Theory]
    [InlineData(ServerError.Unavailable, "goes on when the server is back", "Quit, Try again")]
    [InlineData(ServerError.Unauthenticated, "does not know", "To the title, Quit, Try again")]
    public void During_a_game_it_stays_until_it_is_answered(
        ServerError error,
        string text,
        string ways
    )
    {
        Open();
        var popup = PopupRetry.Open(new ServerException(error), isInSession: true);
        game.Run(.5f);
        game.Press(Key.Escape);
        game.Click((20, 20));
        game.Run(.5f);

        Assert.True(popup.IsShown && Playing.Says(text));
        Assert.Equal(ways, string.Join(", ", popup.All<PaperButton>().Select(it => it.Text)));
        var answer = popup.Answer(default);
        game.Click("Try again");
        Assert.True(WaitFor(answer));
    }
}
