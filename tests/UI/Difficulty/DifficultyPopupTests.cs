using Morvellan.Gallery;

namespace Morvellan.Tests;

public sealed class DifficultyPopupTests : ScreenTest
{
    const string TooFew = "PopupDifficulty/#TooFew",
        TooMany = "PopupDifficulty/#TooDifficult";

    static PopupDifficultyButton[] Rows => [.. Playing.OnScreen<PopupDifficultyButton>()];

    static int Number(string text) => int.Parse(text.Trim('/'));

    static int Required => Number(Texts.Single(text => text.StartsWith('/')));

    /// <summary>The large number above what is required.</summary>
    static int Total =>
        Number(
            Playing
                .OnScreen<Label>()
                .Where(it => int.TryParse(it.Text, out _))
                .MaxBy(it => it.TextSize)!
                .Text
        );

    static string? Note =>
        Playing.OnScreen<Label>().FirstOrDefault(it => it.Term is TooFew or TooMany)?.Term;

    /// <summary>What stands on the lit choice of a row.</summary>
    static int PointsOf(PopupDifficultyButton row)
    {
        var levels = row.Find<ButtonGroup>()!;
        return Number(levels.All<Label>().ElementAt(levels.On).Text);
    }

    [Fact]
    public void Hardships_are_added_until_the_climb_can_start_and_is_too_hard()
    {
        Lobbies.DifficultyTooFew(game);
        var next = PlayedFight.ButtonOf(WaitFor<PopupDifficulty>(), "PopupDifficulty/#Next");
        var notes = new List<string?> { Note };
        foreach (string tab in (string[])["", "PopupDifficulty/#GatewayScore"])
        {
            if (tab != "")
                game.Click(tab);
            game.Run(.2f);
            foreach (var row in Rows)
                if (
                    row.Find<TickBox>() is { Interactable: true, IsOn: false } tick
                    && Pointer.HitsAt(Headless.Middle(tick)).Contains(tick)
                )
                {
                    int before = Total;
                    game.Click(tick);
                    Assert.True(tick.IsOn);
                    Assert.Equal(before + PointsOf(row), Total);
                    Check();
                }
        }
        game.Click("PopupDifficulty/#AutoSelect");
        Check();
        game.Click("PopupDifficulty/#ChallengeScore");
        game.Click(Playing.OnScreen<TickBox>().MinBy(it => Headless.Middle(it).Y)!);
        Check();
        Assert.DoesNotContain(false, Rows.Select(row => row.Find<TickBox>()!.IsOn));

        Assert.Equal([TooFew, null, TooMany], notes.Distinct());

        void Check()
        {
            notes.Add(Note);
            Assert.Equal(Total >= Required, next.Interactable);
            Assert.Equal(Total < Required, Note == TooFew);
        }
    }

    [Fact]
    public void A_stronger_hardship_gives_more_points()
    {
        Lobbies.DifficultyChosen(game);
        var row = Rows.First(it => it.Find<ButtonGroup>() is { Interactable: true, On: 0 });
        var (points, total) = (PointsOf(row), Total);

        game.Click(row.Find<ButtonGroup>()!);

        Assert.True(PointsOf(row) > points);
        Assert.Equal(total + PointsOf(row) - points, Total);
    }
}
