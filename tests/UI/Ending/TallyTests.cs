using System.Globalization;
using Morvellan.Gallery;

namespace Morvellan.Tests;

public sealed class TallyTests : ScreenTest
{
    static int Number(string text) =>
        int.Parse(
            text.Split(' ').First(word => word.Any(char.IsDigit)),
            NumberStyles.AllowThousands | NumberStyles.AllowLeadingSign
        );

    /// <summary>The points, how often they were earned, and their product.</summary>
    static int[] NumbersOf(ScoreElement row) =>
        [.. row.All<Label>().Skip(1).SelectMany(label => label.Text.Split("  X  ")).Select(Number)];

    /// <summary>The experience beside a caption.</summary>
    static int Experience(string term) =>
        Number(
            Playing.OnScreen<Label>().Single(it => it.Term == term).Parent!.All<Label>().Last().Text
        );

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_tally_adds_up_and_says_what_the_next_grade_takes(bool isWon)
    {
        if (isWon)
            Endings.GameClear(game);
        else
            Endings.GameOver(game);
        game.Run(3);

        var rows = Playing.OnScreen<ScoreElement>().Select(NumbersOf).ToArray();
        Assert.All(rows, row => Assert.Equal(row[0] * row[1], row[2]));
        var colours = Playing
            .OnScreen<ScoreElement>()
            .ToLookup(row => row.TotalScore < 0, row => row.All<Label>().Last().Colour);
        Assert.Empty(colours[true].Intersect(colours[false]));
        int total = Number(Texts.Single(text => text.EndsWith("points</size>")));
        Assert.Equal(rows.Sum(row => row[2]), total);
        Assert.Equal(PlayerJourney.GetTotalScore(), total);
        Label[] numbers =
        [
            .. Playing
                .OnScreen<Label>()
                .Where(label => label.Text.EndsWith("points</size>") || label.Text.EndsWith("EXP")),
        ];
        Assert.Equal(
            [numbers[0], numbers[^1]],
            numbers.OrderByDescending(label => label.TextSize).Take(2)
        );
        Assert.Equal(PlayerJourney.GetScoreRank(), Playing.OnScreen<WaxSeal>().Single().Grade);
        Assert.Equal(
            Experience("PopupScore/#UI_Exp_Difficulty") + Experience("PopupScore/#UI_Exp_Booster"),
            Experience("PopupScore/#UI_Exp_Total")
        );
        foreach (
            var next in Playing.OnScreen<Label>().Where(it => it.Term == "PopupScore/#NextRank")
        )
            Assert.True(Number(next.Text[next.Text.IndexOf(' ')..].Trim()) > total);
    }

    /// <summary>Nobody leaves by a click that was meant to hurry.</summary>
    [Fact]
    public void A_click_hurries_the_tally_and_only_its_end_opens_the_way_out()
    {
        double slow = SecondsUntilOpen(hurries: false),
            quick = SecondsUntilOpen(hurries: true);
        Assert.True(quick < .6 * slow, $"{quick} s in place of {slow} s");

        double SecondsUntilOpen(bool hurries)
        {
            NewRun.Start(3, -1);
            for (int i = 0; i < 12; i++)
                PlayerJourney.AchieveScore((EScore)i, 1);
            Open(new GameOverView(), new TopView());
            GameEndView.Open(EGameEndType.Defeat);
            game.RunUntil(() => Playing.OnScreen<ScoreElement>().Any());
            double start = Clock.RealNow;
            if (hurries)
                game.Click((540, 1300));
            game.RunUntil(
                () =>
                    Playing
                        .OnScreen<PaperButton>()
                        .Any(it => it is { Term: "PopupScore/#UI_Confirm", Interactable: true }),
                seconds: 20
            );
            Assert.NotEmpty(Playing.OnScreen<WaxSeal>());
            return Clock.RealNow - start;
        }
    }

    [Fact]
    public void What_a_win_unlocks_is_announced_by_its_kind_and_taken_by_any_click()
    {
        Endings.UnlockedSpells(game);
        Assert.True(Playing.Says("For winning a Dusk climb."));
        Take("Spells", () => game.Click((540, 60)));
        Take("Relics", () => game.Click(Headless.Middle(Playing.OnScreen<TooltipBox>().First())));
        Take("Events", () => game.Press(Key.Space));
        Assert.Empty(Playing.OnScreen<PopupBase>());

        void Take(string kind, Action take)
        {
            Assert.Equal(
                $"Unlock/#Popup_{kind}",
                WaitFor<PopupUnlocked>().Find<NoticePage>()!.TitleTerm
            );
            take();
            game.Run(1);
        }
    }

    /// <summary>The hardest win opens most books at once.</summary>
    [Fact]
    public void Whatever_new_books_add_is_shown()
    {
        Win();
        var added = UnlockManager
            .PopLastUnlockedBook()
            .Books!.Select(book => book.Additions)
            .ToArray();
        Win();
        var shown = new HashSet<string>();
        game.Stepped += () =>
        {
            foreach (var popup in Playing.OnScreen<PopupBase>())
                shown.UnionWith([
                    .. ShownThings.On(popup),
                    .. popup.All<Spell>().Select(card => card.Id),
                    .. popup.All<Label>().Select(label => label.Term),
                ]);
        };
        var announced = PopupUnlocked.ShowNewBooks(default);
        game.RunUntil(
            () => announced.IsCompleted,
            seconds: 200,
            step: () =>
            {
                game.Press(Key.Escape);
                game.Run(.2f, frame: .1f);
            }
        );

        Assert.Equal(
            [],
            added
                .SelectMany(it =>
                    (string[])
                        [
                            .. it.Spells,
                            .. it.Relics.Select(relic => $"Relic/{relic}"),
                            .. it.Events.Select(name =>
                                SpecialEventManager.GetEvent(name)!.GetTitleTerm()
                            ),
                            .. it.BanSlots.Select(_ => "Common/신규제외슬롯"),
                            .. Enumerable.Repeat(
                                "Common/시작마법진최대교체수+1",
                                it.StartSpellChangeCount
                            ),
                        ]
                )
                .Except(shown)
        );

        void Win()
        {
            _ = new TestAccount(game);
            Open();
            UnlockManager.UnlockDebug(UnlockManager.WinDifficulty, 5);
        }
    }

    [Theory]
    [InlineData(nameof(Endings.GameOver), "Challenge: Candlelight", true)]
    [InlineData(nameof(Endings.GameClear), "Gateway 50", true)]
    [InlineData(nameof(Endings.GivenUpAtOnce), "Challenge: Dusk", false)]
    public void The_last_page_names_the_climb_and_offers_to_double_what_it_has_earned(
        string scene,
        string climb,
        bool hasEarned
    )
    {
        Scenes.Open(scene, game);
        Assert.True(Shows(climb));
        Assert.True(
            Shows(
                Terms.Translate(
                    scene == nameof(Endings.GameClear)
                        ? "Common/#EndGame_Win"
                        : "Common/#EndGame_Defeat"
                )
            )
        );
        Assert.Equal(!hasEarned, Playing.Says("Only a climb with a finished fight"));
        Assert.Equal(hasEarned, Playing.OnScreen<MorvellanButton>().Any());
        Assert.Equal(hasEarned, Experience("PopupScore/#UI_Exp_Total") > 0);
    }
}
