using System.Text.RegularExpressions;
using Morvellan.Gallery;
using MorvellanServer;

namespace Morvellan.Tests;

public sealed class DifficultyPopupTests : ScreenTest
{
    const string TooFew = "PopupDifficulty/#TooFew",
        TooMany = "PopupDifficulty/#TooDifficult";

    static PopupDifficultyButton[] Rows => [.. Playing.OnScreen<PopupDifficultyButton>()];

    /// <summary>The total and the required score.</summary>
    static int[] Score =>
        [.. Texts.Single(text => Regex.IsMatch(text, @"^\d+/\d+$")).Split('/').Select(int.Parse)];

    static int Total => Score[0];
    static int Required => Score[1];

    static string? Note =>
        Playing.OnScreen<Label>().FirstOrDefault(it => it.Term is TooFew or TooMany)?.Term;

    /// <summary>What stands on the lit choice of a row.</summary>
    static int PointsOf(PopupDifficultyButton row)
    {
        var levels = row.Find<ButtonGroup>()!;
        return int.Parse(levels.All<Label>().ElementAt(levels.On).Text);
    }

    [Fact]
    public void Hardships_are_added_until_the_climb_can_start_and_is_too_hard()
    {
        Lobbies.DifficultyTooFew(game);
        AssertStarts(false);
        var notes = new List<string?> { Note };
        var colours = new HashSet<(string?, SkiaSharp.SKColor)>();
        foreach (string tab in (string[])["", "PopupDifficulty/#GatewayScore"])
        {
            if (tab != "")
                game.Click(tab);
            game.Run(.2f);
            Assert.Single(Playing.OnScreen<PopupDifficulty.TabPaper>(), it => it.IsOpen);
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
        int chosen = Total;
        game.Click("PopupDifficulty/#AutoSelect");
        Assert.IsType<PopupDifficulty>(PlayedRun.Popup);
        Assert.NotEqual(chosen, Total);
        Check();
        game.Click("PopupDifficulty/#ChallengeScore");
        game.Click(Playing.OnScreen<TickBox>().MinBy(it => Headless.Middle(it).Y)!);
        Check();
        Assert.DoesNotContain(false, Rows.Select(row => row.Find<TickBox>()!.IsOn));

        Assert.Equal([TooFew, null, TooMany], notes.Distinct());
        Assert.Equal(3, colours.Count);
        Assert.Distinct(colours.Select(it => it.Item2));
        AssertStarts(true);

        // The choice is offered again, also to a player who turns back.
        var last = Player.GetAllOptions();
        int total = Total;
        game.Press(Key.Escape);
        game.RunUntil(() => PlayedRun.Popup == null);
        var next = new PenaltyChoice(Player.GetGatewayLevel());
        Assert.Equal((true, total), (next.Load(), next.totalScore));
        Assert.Equal(last, Player.GetAllOptions());

        void AssertStarts(bool canStart)
        {
            game.Click("PopupDifficulty/#Next");
            game.Run(.5f);
            var start = PlayedFight.ButtonOf(
                WaitFor<PopupDifficulty>(),
                canStart ? "PopupDifficulty/#Start" : TooFew
            );
            Assert.Equal(canStart, start.Interactable);
            game.Click("PopupDifficulty/#Back");
            game.Run(.5f);
        }

        void Check()
        {
            notes.Add(Note);
            colours.Add((Note, Playing.OnScreen<Bar>().Single().Low));
            Assert.Equal(Total < Required, Note == TooFew);
        }
    }

    [Fact]
    public void A_stronger_hardship_gives_more_points()
    {
        Lobbies.DifficultyChosen(game);
        var row = Rows.First(it => it.Find<ButtonGroup>() is { Interactable: true, On: 0 });
        var (points, total) = (PointsOf(row), Total);

        AssertNamedAsInNotices();
        game.Click(row.Find<ButtonGroup>()!);

        AssertNamedAsInNotices();
        Assert.True(PointsOf(row) > points);
        Assert.Equal(total + PointsOf(row) - points, Total);

        void AssertNamedAsInNotices() =>
            Assert.Contains(
                Terms.Translate($"PopupDifficulty/#Difficulty_{row.Item.Option}_Name"),
                SeenOn(row).Replace(" | ", " ")
            );
    }

    /// <summary>The buttons that lead on or back, from left to right.</summary>
    static string Ways =>
        string.Join(
            ", ",
            from button in Playing.OnScreen<PaperButton>()
            where button.FindAbove<PopupDifficulty>() != null
            where
                button.Term
                    is "PopupDifficulty/#AutoSelect"
                        or "PopupDifficulty/#Back"
                        or "PopupDifficulty/#Next"
                        or "PopupDifficulty/#Start"
            orderby Headless.Middle(button).X
            select button.Text
        );

    [Theory]
    [InlineData(nameof(Lobbies.DifficultyDusk), "Dusk", "Next", "Back, Set out")]
    [InlineData(
        nameof(Lobbies.DifficultyChosen),
        "Gateway 12",
        "Choose for me, Next",
        "Back, Set out"
    )]
    [InlineData(nameof(Lobbies.DifficultyInRun), "Candlelight", "Back", null)]
    public void Hardships_are_followed_by_what_is_packed_and_the_back_key_returns_to_them(
        string scene,
        string title,
        string ways,
        string? next
    )
    {
        Scenes.Open(scene, game);
        var popup = WaitFor<PopupDifficulty>();
        Assert.Equal(title, SeenOn(popup.Find<Ribbon>()!));
        Assert.Equal(ways, Ways);
        bool isStart = scene != nameof(Lobbies.DifficultyInRun);
        Assert.Equal(
            (isStart, isStart),
            (popup.Find<ClearButton>() != null, SeenOn(popup).Contains("Icon/hamburger-menu"))
        );
        if (next != null)
        {
            game.Click("PopupDifficulty/#Next");
            game.Run(.5f);
            Assert.Equal(next, Ways);
            game.Press(Key.Escape);
            game.Run(.5f);
            Assert.Equal(ways, Ways);
            game.Click("PopupDifficulty/#Next");
            game.Run(.5f);
            game.Click("PopupDifficulty/#Back");
            game.Run(.5f);
            Assert.Equal(ways, Ways);
        }
        game.Press(Key.Escape);
        game.Run(.5f);
        Assert.Null(PlayedRun.Popup);
    }

    [Fact]
    public void What_is_packed_is_what_the_run_has_and_padlocks_mark_what_is_fixed()
    {
        _ = new TestAccount(
            game,
            server =>
            {
                TestAccount.Rich(server);
                server.Snacks.Add(SnackHoldings.IdOf((int)ESnack.GoldJelly, 3));
            }
        );
        NewRun.Start(3, -1);
        var (spell, relic) = (
            DeckTests.Common(PickKind.Spells).First(),
            DeckTests.Common(PickKind.Relics).First()
        );
        PlayerJourney.SetBanList([spell.key], [relic.key], 3, 2);
        SnackManager.PackSnack(1, ESnack.GoldJelly, 3);
        Open();
        ViewManager.Show<PopupDifficulty>();
        game.Click("PopupDifficulty/#Loadout");
        game.Run(.5f);

        var slots = Playing.OnScreen<StartSpellSlot>().ToArray();
        Assert.Equal(
            Player.Spells.Select(SpellDef.GetKey).Order(),
            slots.Select(slot => slot.Find<SpellTile>()!.Id).Order()
        );
        Assert.Equal(
            [false, false, false, false, true, true, true],
            slots.Select(slot => slot.All<Picture>().Any(it => it.Path == "Goods/lock"))
        );
        Assert.Equal(
            [
                .. Enumerable
                    .Range(3, 18)
                    .Select(i => $"Goods/lock | {Exclusions.requiredGateway(i)}"),
            ],
            Playing.OnScreen<BanSpellSlot>().Where(slot => slot.IsLocked).Select(SeenOn)
        );
        Assert.Equal(
            [(ESnack.None, -1), (ESnack.GoldJelly, 3), (ESnack.None, -1)],
            Playing.OnScreen<SnackSlot>().Take(3).Select(slot => slot.SnackIdAndGrade)
        );
        Assert.Equal((3, $"Textures/Spells/{spell.id}"), Excluded<BanSpellSlot>());
        Assert.Equal((2, $"Relic/{relic.id}"), Excluded<BanRelicSlot>());

        static (int Open, string Pictures) Excluded<T>()
            where T : BanSlot
        {
            var slots = Playing.OnScreen<T>().ToArray();
            return (
                slots.Count(slot => !slot.IsLocked),
                string.Join(", ", slots.Select(slot => slot.Picture.Path).Where(path => path != ""))
            );
        }
    }

    [Fact]
    public void Before_the_start_exclusions_stand_where_their_page_has_them()
    {
        _ = new TestAccount(
            game,
            server =>
            {
                TestAccount.Rich(server);
                server.SetField("Ban", "", "maxSpellSlot", 2);
            }
        );
        new Exclusions(PickKind.Spells).Put(1, DeckTests.Common(PickKind.Spells).First());
        NewRun.Start(0, -1);
        Open();
        PopupDifficulty.ShowAtStart();
        game.Run(.5f);
        game.Click("PopupDifficulty/#Next");
        game.Run(.5f);

        Assert.Equal(
            1,
            Array.FindIndex([.. Playing.OnScreen<BanSpellSlot>()], slot => slot.Picture.Path != "")
        );
    }

    [Fact]
    public void One_hardship_at_a_time_says_what_it_does_until_it_is_clicked_again()
    {
        Lobbies.DifficultyMidnight(game);
        Assert.Equal([0], Told());
        game.Click(Rows[2].Find<Button>()!);
        Assert.Equal([2], Told());
        game.Click(Rows[2].Find<Button>()!);
        Assert.Empty(Told());

        // What the lowest row in view says is scrolled into view.
        var list = Rows[0].FindAbove<ScrollArea>()!;
        var lowest = Rows.MaxBy(Bottom)!;
        list.ScrollTo(lowest, viewport: 1, point: 1);
        game.Click(lowest.Find<Button>()!);
        game.Run(.5f);
        Assert.InRange(Bottom(Rows[Told().Single()]), 0, Bottom(list) + 1);

        static float Bottom(Node node) => node.ToScreen.MapRect(node.Bounds).Bottom;

        static int[] Told() =>
            [
                .. Rows.Index()
                    .Where(row => row.Item.All<Label>().Any(it => it.Term.EndsWith("_Desc")))
                    .Select(row => row.Index),
            ];
    }

    /// <summary>The shadows are the ways in which a monster can be mist-touched.</summary>
    [Fact]
    public void The_help_of_a_hardship_explains_what_its_text_mentions()
    {
        _ = new TestAccount(game);
        StartRun(new PlayerJourney());
        Open();
        Player.SetDifficulty(PlayRecord.Gateway, 50);
        Player.ReplaceAllOptions([
            .. Enum.GetValues<EOption>()
                .Where(it => Terms.Has($"PopupDifficulty/#Difficulty_{it}_Desc"))
                .Where(it => !$"{it}".StartsWith("Penalty")),
        ]);
        ViewManager.Show<PopupDifficulty>();
        var list = WaitFor<PopupDifficulty>().Find<ListView<PenaltyRow>>()!;
        var explained = new Dictionary<string, string>();
        for (int i = 0; i < list.Items.Count; i++)
        {
            list.ScrollTo(i, 0, 0);
            game.Step();
            if (i > 0)
                list.CellOf(i)!.Find<Button>()!.Click();
            game.Step();
            var row = list.CellOf(i)!;
            string text = row.All<Label>().Single(it => it.Term.EndsWith("_Desc")).Text,
                family = $"{row.Item.Option}".Split("_Lv")[0];
            TooltipManager.ClearTooltips();
            row.Find<RoundButton>()?.Click();
            string[] titles = [.. TooltipManager.Instance!.All<TooltipBox>().Select(TitleOf)];
            if (family != "DemonizedEnemy")
                Assert.All(
                    titles,
                    it => Assert.Contains(it, text, StringComparison.OrdinalIgnoreCase)
                );
            string all = string.Join(", ", titles);
            Assert.Equal(explained.GetValueOrDefault(family, all), all);
            explained[family] = all;
        }
        Assert.InRange(explained.Values.Count(it => it != ""), 20, 100);

        static string TitleOf(TooltipBox box) =>
            box.All<Label>().First(it => it.Text.Length > 1).Text.Split(" <")[0];
    }
}
