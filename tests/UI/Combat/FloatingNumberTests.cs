using SkiaSharp;

namespace Morvellan.Tests;

public sealed class FloatingNumberTests : CombatScreenTest
{
    [Fact]
    public void Damage_rises_as_a_number_over_whoever_took_it()
    {
        var fight = Begin();
        var body = Headless.Middle(fight.Monsters[2].Body);
        fight.View.Float(fight.Monsters[2].Enemy, EFloat.Damage, -7, "Common/#Common_HP");
        game.Run(.1f);
        var number = fight.View.All<Label>().Single(label => label.Text.StartsWith("-7"));
        Assert.InRange((Headless.Middle(number) - body).Length, 0, 100);
    }

    [Fact]
    public void A_number_shows_what_it_counts_and_is_soon_gone()
    {
        var fight = Begin();
        var enemy = fight.Monsters[1].Enemy;
        var looks = new HashSet<SKColor>();
        var sizes = new List<float>();
        foreach (
            var (style, amount, said) in new[]
            {
                (EFloat.Damage, -7, "-7\nBurn"),
                (EFloat.Heal, 0, "+0\nBurn"),
                (EFloat.ShieldAcquired, 6, "+6\nBurn"),
                (EFloat.Buff, 2, "+2\nBurn"),
            }
        )
        {
            fight.View.Float(enemy, style, amount, "Buff/#Buff_Poisoned_Name");
            game.Run(.2f);
            var number = fight.View.Find<FloatingNumbers>()!.Find<Label>()!;
            Assert.Equal(said, Markup.Plain(number.Text));
            Assert.True(looks.Add(number.Colour));
            sizes.Add(number.TextSize);
            var start = Headless.Middle(number);
            game.Run(.2f);
            Assert.True(Headless.Middle(number).Y < start.Y);
            game.Run(2);
            Assert.Null(fight.View.Find<FloatingNumbers>()!.Find<Label>());
        }
        // What matters most is the largest.
        Assert.Equal(sizes.OrderDescending(), sizes);
    }

    /// <summary>Nearer to a monster's health, it would be read as the monster's loss.</summary>
    [Fact]
    public void What_the_player_loses_falls_from_the_players_health()
    {
        var fight = Begin();
        var health = AreaOf(fight.View.Find<PlayerPanel>()!.Find<Bar>()!);
        fight.View.endTurnWarning = false;
        var losses = new HashSet<Label>();
        int before = Player.Health,
            washes = Washes(),
            mostWashes = 0;
        game.Stepped += () =>
        {
            mostWashes = Math.Max(mostWashes, Washes());
            foreach (var number in fight.View.Find<FloatingNumbers>()!.All<Label>())
                if (number is { Alpha: > 0, Text: ['-', ..] })
                {
                    var (x, y) = Headless.Middle(number);
                    Assert.InRange(x, 0, Screen.Width);
                    Assert.InRange(y, health.MidY - 1, health.Bottom + 150);
                    losses.Add(number);
                }
        };

        game.Click(fight.EndTurn);
        fight.PlayUntil(() => CombatData.RoundCounter == 2 && fight.IsPlayersTurn);
        game.Run(2);

        Assert.NotEmpty(losses);
        Assert.Equal(
            Player.Health - before,
            losses.Sum(number => int.Parse(number.Text.Split('\n')[0]))
        );
        // The screen has flashed.
        Assert.Equal((washes + 1, washes), (mostWashes, Washes()));

        int Washes() => fight.View.All<ColourWash>().Count();
    }

    [Fact]
    public void Numbers_that_follow_each_other_keep_apart_but_stay_together()
    {
        var fight = Begin();
        var enemy = fight.Monsters[1].Enemy;
        var gaps = new List<float>();
        int most = 0;
        game.Stepped += () =>
        {
            SKRect[] seen =
            [
                .. SeenNode
                    .All()
                    .Where(it => it is { IsText: true, Alpha: > 0 })
                    .Where(it => it.Node.FindAbove<FloatingNumbers>() != null)
                    .Select(it => it.Ink),
            ];
            most = Math.Max(most, seen.Length);
            gaps.AddRange(seen.Zip(seen.Skip(1), (older, newer) => newer.Top - older.Bottom));
        };

        fight.View.Float(enemy, EFloat.ShieldAcquired, 10, "Common/#Common_Shield");
        fight.View.Float(enemy, EFloat.Buff, 1, "Buff/#Buff_Poisoned_Name");
        fight.View.Float(enemy, EFloat.Buff, 5, "Buff/#Buff_WristStrap_Name");
        game.Run(2);

        Assert.Equal(3, most);
        Assert.All(gaps, gap => Assert.InRange(gap, 0, 90));
    }

    [Fact]
    public void What_the_player_gains_is_named_beside_the_health_and_the_counters()
    {
        var fight = Begin();
        var panel = fight.View.Find<PlayerPanel>()!;
        SKRect[] covered = [AreaOf(panel.Health), AreaOf(panel.Keep)];
        var seen = new List<SKRect>();
        game.Stepped += () =>
            seen.AddRange(
                SeenNode
                    .All()
                    .Where(it => it.IsText && it.Node.FindAbove<FloatingNumbers>() != null)
                    .Select(it => it.Ink)
            );

        fight.View.Float(CharacterPlayer.Instance!, EFloat.Buff, 1, "Buff/#Buff_WristStrap_Name");
        game.Run(1);

        Assert.NotEmpty(seen);
        Assert.All(seen, it => Assert.True(it.Left >= 0 && !covered.Any(it.IntersectsWith)));
    }

    [Fact]
    public void What_the_player_gains_at_once_is_never_covered_by_the_next_gain()
    {
        var fight = Begin();
        var covered = new List<string>();
        game.Stepped += () =>
        {
            SeenNode[] seen =
            [
                .. SeenNode
                    .All()
                    .Where(it => it is { IsText: true, Alpha: > 0 })
                    .Where(it => it.Node.FindAbove<FloatingNumbers>() != null),
            ];
            covered.AddRange(
                from pair in seen.Zip(seen.Skip(1))
                where pair.First.Ink.IntersectsWith(pair.Second.Ink)
                select $"{Clock.Now:0.00} {pair.First.Ink} by {pair.Second.Ink}"
            );
        };

        foreach (string buff in (string[])["WristStrap", "Poisoned", "GoldenHandle"])
            fight.View.Float(CharacterPlayer.Instance!, EFloat.Buff, 3, $"Buff/#Buff_{buff}_Name");
        game.Run(3);

        Assert.Equal([], covered);
    }

    [Fact]
    public void The_blows_of_one_monster_can_be_read_side_by_side()
    {
        var fight = Begin();
        ICombatScreen.Current.TriggerReaction(fight.Monsters[2].Enemy, "Attack").AsTask().Forget();
        game.Run(.5f);
        for (int blow = 1; blow <= 3; blow++)
            fight.View.Float(
                CharacterPlayer.Instance!,
                EFloat.Damage,
                -10 - blow,
                "Common/#Common_HP"
            );
        game.Run(.6f);

        SKRect[] seen =
        [
            .. SeenNode
                .All()
                .Where(it => it is { IsText: true, Alpha: 1 })
                .Where(it => it.Node.FindAbove<FloatingNumbers>() != null)
                .Select(it => it.Ink),
        ];
        Assert.Equal(3, seen.Length);
        Assert.All(seen, it => Assert.Equal(seen[0].MidY, it.MidY, 3f));
        foreach (var (older, newer) in seen.Zip(seen.Skip(1)))
            Assert.InRange(older.Left - newer.Right, 0, 150);
    }
}
