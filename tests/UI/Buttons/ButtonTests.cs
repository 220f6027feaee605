namespace Morvellan.Tests;

public sealed class ButtonTests
{
    [Fact]
    public void A_press_takes_the_choice_under_it_and_then_the_next()
    {
        var game = new Headless(270, 480);
        var group = new ButtonGroup("A", "B", "C") { At = (540, 960) };
        var chosen = new List<int>();
        group.OnValueChanged += chosen.Add;
        game.Open(group);
        Vec2 last = Headless.Middle(group) + (198, 0);
        game.Click(last);
        game.Click(last);
        game.Click(group);
        group.Interactable = false;
        game.Click(last);
        Assert.Equal([2, 0, 1], chosen);
    }

    public static TheoryData<Button, string> Explained =>
        new()
        {
            {
                new RelicButton { Id = "Potato" },
                "Pocket Potato"
            },
            {
                new SpellButton { Id = "Fireball" },
                "Strike a Match"
            },
            { new RelicButton(), "" },
            { new SpellButton(), "" },
        };

    [Theory]
    [MemberData(nameof(Explained))]
    public void A_press_on_a_relic_or_a_spell_explains_it(Button button, string name)
    {
        var game = new Headless(270, 480);
        button.At = (540, 960);
        game.Open(new ViewManager(), button);
        game.Step();

        game.Click(button);
        game.Run(.5f);

        var texts = TooltipManager.Instance!.All<Label>().Select(it => it.Text).ToArray();
        Assert.Equal(name != "", texts.Any(text => text.StartsWith(name)));
    }

    [Theory]
    [InlineData(3, 5, "D-3")]
    [InlineData(0, 5, "05:07:09")]
    public void A_season_counts_days_and_then_hours(int days, int hours, string shown) =>
        Assert.Equal(shown, SeasonButton.Format(new(days, hours, 7, 9)));
}
