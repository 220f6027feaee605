using SkiaSharp;
using static MorvellanUI.TutorialState;

namespace Morvellan.Tests;

public sealed class TutorialFlowTests : ScreenTest
{
    const string Term = "Tutorial/#Reward";

    static readonly Vec2 outside = (100, 1700);

    readonly Lesson view = new();
    readonly Button button = new() { At = (540, 960), Size = (300, 120) };
    int clicks;

    public TutorialFlowTests()
    {
        _ = new TestAccount(game);
        view.Add(button).Clicked += () => clicks++;
        Open(view);
        TooltipManager.ShowsTutorials = true;
    }

    TutorialState Explaining => Explain(Term, state => state.focus = button);

    TutorialState Clicking => Click(Term, state => state.focus = button);

    TutorialFlow Play(string name, params TutorialState[] states)
    {
        var flow = TutorialFlow.AddTo(view, name, states);
        flow.Play();
        game.Step(2);
        return flow;
    }

    [Fact]
    public void The_first_click_completes_the_typing_and_the_second_ends_the_step()
    {
        var flow = Play("a", Explaining);

        game.Click(button);
        Assert.True(flow.IsPlaying);
        game.Click(button);

        Assert.Equal((false, true, 0), (flow.IsPlaying, ClientData.CheckTutorial("a"), clicks));
    }

    [Fact]
    public void A_focused_step_ends_only_by_a_click_that_reaches_the_focus()
    {
        var flow = Play("a", Clicking);

        game.Click(button);
        Assert.Equal((true, 0), (flow.IsPlaying, clicks));
        game.Click(outside);
        game.Drag(outside, Headless.Middle(button));
        game.Drag(Headless.Middle(button), outside);
        Assert.Equal((true, 0), (flow.IsPlaying, clicks));
        game.Click(button);

        Assert.Equal((false, 1), (flow.IsPlaying, clicks));
    }

    [Fact]
    public void A_step_asks_for_a_click_or_shows_with_a_hand_what_to_do()
    {
        Play("a", Explaining, Clicking);
        game.Run(4);
        Assert.Equal((true, false), (AsksForClick(), HasHand()));

        game.Click(outside);
        game.Run(4);
        Assert.Equal((false, true), (AsksForClick(), HasHand()));
        var glove = Playing.OnScreen<GuideHand>().Single().Children[0];
        var sizes = new HashSet<float>();
        game.RunUntil(() => sizes.Count > 5, seconds: 2, step: () => sizes.Add(glove.Scale.X));
        var message = Playing.OnScreen<TutorialMessage>().Single();
        Assert.True(Screen.Window.Contains(message.ToScreen.MapRect(message.Bounds)));

        static bool AsksForClick() =>
            Playing
                .OnScreen<Label>()
                .Any(it => it is { Term: "Tutorial/#ClickToGoOn", Alpha: > 0 });
        static bool HasHand() => Playing.OnScreen<GuideHand>().Any();
    }

    /// <summary>A step that is under way darkens nothing, since a lifted card would be below.</summary>
    [Theory]
    [InlineData("explain", "x..")]
    [InlineData("drag", "xx.")]
    [InlineData("under way", "xxx")]
    public void Only_what_a_step_speaks_of_stays_lit(string kind, string lit)
    {
        var target = view.Add(new Node { At = (200, 1500), Size = (160, 160) });
        view.Add(new ColourWash(SKColors.Gray), 0);
        var step = kind == "explain" ? Explaining : Clicking;
        if (kind != "explain")
            (step.useTouchHand, step.useDragHand, step.dragTarget) = (false, true, target);
        step.isUnderway = () => kind == "under way";
        Play("a", step);
        game.Run(1);

        using var picture = game.Picture();
        using var pixels = SKBitmap.FromImage(picture);
        Vec2[] places = [(420, 1000), (140, 1450), (900, 300)];
        Assert.Equal(lit, string.Concat(places.Select(at => Colour(at).Green > 120 ? 'x' : '.')));
        // A yellow line surrounds the focus.
        bool hasLine = Enumerable
            .Range(350, 50)
            .Select(x => Colour((x, 960)))
            .Any(it => it.Red > it.Blue + 40);
        Assert.Equal(kind != "under way", hasLine);

        SKColor Colour(Vec2 at)
        {
            var pixel = Screen.ToPixels.MapPoint(at);
            return pixels.GetPixel((int)pixel.X, (int)pixel.Y);
        }
    }

    [Theory]
    [InlineData(150)]
    [InlineData(960)]
    [InlineData(1250)]
    [InlineData(1750)]
    public void The_message_makes_room_for_what_it_speaks_of(float y)
    {
        button.At = (540, y);
        foreach (var place in Enum.GetValues<ESpeakerPos>())
        {
            var step = Explaining;
            step.speakerPos = place;
            var flow = Play("None", step);
            var message = Playing.OnScreen<TutorialMessage>().Single();
            var area = message.ToScreen.MapRect(message.Bounds);
            Assert.True(Screen.Window.Contains(area));
            Assert.False(area.IntersectsWith(button.ToScreen.MapRect(button.Bounds)));
            flow.Stop();
        }
    }

    [Fact]
    public void A_tip_goes_with_the_thing_that_it_is_about()
    {
        TutorialGuide.ShowOnce("a", Term, button);
        game.Run(1);
        Assert.Single(Playing.OnScreen<TutorialGuide>());
        button.Active = false;
        game.Step(2);
        Assert.Empty(Playing.OnScreen<TutorialGuide>());
    }

    [Fact]
    public void The_hand_drags_from_the_focus_to_its_target()
    {
        var step = Clicking;
        var target = view.Add(new Node { At = (200, 400), Size = (100, 100) });
        (step.useTouchHand, step.useDragHand, step.dragTarget) = (false, true, target);
        Play("a", step);
        var hand = Playing.OnScreen<GuideHand>().Single();
        var places = new List<Vec2>();
        game.RunUntil(
            () => places.Any(at => (at - target.At).Length < 20),
            step: () => places.Add(hand.ToScreen.MapPoint(hand.Children[0].At))
        );
        Assert.Contains(places, at => (at - Headless.Middle(button)).Length < 20);
    }

    [Theory]
    [InlineData("a", false, false)]
    [InlineData("a", true, true)]
    [InlineData("None", false, true)]
    public void A_completed_flow_plays_again_only_if_forced_or_unnamed(
        string name,
        bool force,
        bool plays
    )
    {
        var flow = Play(name, Clicking);
        ReadAndClick();

        flow.Play(force);
        game.Step(2);

        Assert.Equal(plays, flow.IsPlaying);
    }

    [Fact]
    public void A_flow_waits_for_another_one_to_finish_but_not_for_one_that_is_disabled()
    {
        TutorialFlow.AddTo(view, "never asked for", Clicking);
        var first = Play("a", Clicking, Clicking);
        var second = Play("b", Clicking);
        ReadAndClick();
        Assert.Same(first, TutorialFlow.NowPlaying);
        Assert.True(second.IsPending);

        first.Enabled = false;
        game.Step(2);
        Assert.Null(TutorialFlow.NowPlaying);
        Assert.Equal((false, false), (second.IsPending, ClientData.CheckTutorial("a")));

        Play("c", Clicking);
        ReadAndClick();
        game.Step(2);
        Assert.Same(second, TutorialFlow.NowPlaying);
    }

    [Fact]
    public void A_flow_that_was_completed_while_it_waited_does_not_hold_up_the_next_one()
    {
        Play("a", Clicking);
        Play("b", Clicking);
        var last = Play("c", Clicking);
        ClientData.SaveTutorial("b", true);
        ReadAndClick();
        Play("d", Clicking);
        ReadAndClick();
        game.Step(2);
        Assert.Same(last, TutorialFlow.NowPlaying);
    }

    [Fact]
    public void Of_two_flows_that_ask_in_the_same_frame_the_second_is_forgotten()
    {
        var first = TutorialFlow.AddTo(view, "a", Clicking);
        var second = TutorialFlow.AddTo(view, "b", Clicking);
        first.Play();
        second.Play();
        game.Step(2);
        Assert.Same(first, TutorialFlow.NowPlaying);

        ReadAndClick();
        game.Step(2);

        Assert.Equal((null, false), (TutorialFlow.NowPlaying, ClientData.CheckTutorial("b")));
    }

    /// <summary>Clicks the button twice, because the first click only completes the typing.</summary>
    void ReadAndClick()
    {
        game.Click(button);
        game.Click(button);
    }

    [Fact]
    public void Steps_that_cannot_be_done_are_skipped()
    {
        var impossible = Clicking;
        impossible.isPossible = () => false;
        var flow = Play("a", impossible, Click(Term, _ => { }), Clicking);
        Assert.Same(flow.states[2], flow.Shown);

        button.Active = false;
        game.Step();

        Assert.False(flow.IsPlaying);
    }

    [Fact]
    public void A_step_makes_way_for_a_tooltip_or_a_popup_and_returns_afterwards()
    {
        var flow = Play("a", Explaining);
        game.Run(4);
        Assert.NotNull(flow.Shown);
        TooltipManager.Explain(new() { keywords = { "Bag" } }, button);
        game.Step(2);
        Assert.Null(flow.Shown);
        TooltipManager.ClearTooltips();
        game.Run(1);
        Assert.NotNull(flow.Shown);

        var answer = PopupYesNo.Ask("PopupYesNo/#UI_TurnEnd_YesNo", default);
        game.Click("Common/#Yes");
        Assert.True(WaitFor(answer));
        game.Step();

        Assert.NotNull(flow.Shown);
    }

    [Fact]
    public void A_held_press_fades_a_custom_tooltip()
    {
        var step = Clicking;
        var tooltip = new Node { Size = (300, 200) };
        (step.customTooltip, step.hideCustomTooltipByClick) = (() => tooltip, true);
        Play("a", step);

        game.Press(outside);
        game.Step(10);
        Assert.Equal(0, tooltip.Parent!.Alpha);
        game.Release(outside);
        game.Step();

        Assert.Equal(1, tooltip.Parent.Alpha);
    }

    [Fact]
    public void A_tip_waits_for_other_tooltips_leaves_its_focus_pressable_and_shows_once()
    {
        TooltipManager.Instance!.ShowCustomTooltip(new Node(), button);
        TutorialGuide.ShowOnce("a", Term, button);
        game.Step(2);
        Assert.Empty(Playing.OnScreen<TutorialGuide>());

        game.Press(Key.Escape);
        game.Step(2);
        Assert.Single(Playing.OnScreen<TutorialGuide>());
        game.Click(button);

        Assert.Empty(Playing.OnScreen<TutorialGuide>());
        Assert.Equal((1, false), (clicks, TutorialGuide.ShowOnce("a", Term, button)));
    }

    [Fact]
    public void A_tips_focus_explains_itself_to_a_resting_mouse_and_on_a_click()
    {
        button.ExplainBy(() => TooltipManager.Explain(new() { keywords = { "Bag" } }, button));
        TutorialGuide.ShowOnce("a", Term, button);
        game.Run(1);
        foreach (var (place, isExplained) in ((Vec2, bool)[])[(button.At, true), (outside, false)])
        {
            game.Move(place);
            game.Run(1);
            Assert.Equal((1, isExplained), (Shown<TutorialGuide>(), Shown<TooltipBox>() > 0));
        }

        game.Click(button);
        game.Run(1);

        Assert.Equal((0, 1), (Shown<TutorialGuide>(), Shown<TooltipBox>()));

        static int Shown<T>()
            where T : Node => Playing.OnScreen<T>().Count();
    }

    [Fact]
    public void Clicks_hurry_the_opening_of_the_first_fight_and_then_close_it()
    {
        _ = new PlayedFight(game);
        var opening = ViewManager.Show<PopupFirstTutorial>();
        double start = Clock.RealNow;

        while (!opening.IsDestroyed)
        {
            game.Run(.45f);
            game.Click((540, 1000));
        }

        Assert.InRange(Clock.RealNow - start, 3, 8);
    }

    [Theory]
    [InlineData("en")]
    [InlineData("ko")]
    public void Every_message_fits_into_two_lines(string language)
    {
        Terms.Language = language;
        var message = view.Add(new TutorialMessage());

        Assert.All(
            Terms.All(language).Where(term => term.StartsWith("Tutorial/#")),
            term =>
            {
                message.SetupTutorialMessage(
                    ESpeaker.ArchMage,
                    ESpeakerPos.Top,
                    term,
                    endsByClick: false
                );
                Assert.False(message.Find<Label>()!.IsCutOff);
            }
        );
    }

    sealed class Lesson : View;

    [Fact]
    public void The_hand_stays_in_the_window_wherever_it_points()
    {
        int[] sizes =
        [
            .. ((Vec2[])[(540, 960), (30, 30), (1050, 30), (30, 1890), (1050, 1890)]).Select(at =>
            {
                foreach (var scene in Loop.Scenes.ToArray())
                    Loop.Close(scene);
                game.Open(new GuideHand { At = at });
                game.Run(.5f);
                using var picture = game.Picture();
                using var pixels = SKBitmap.FromImage(picture);
                return pixels.Pixels.Count(it => it.Red > 100);
            }),
        ];
        Assert.All(sizes, size => Assert.True(size > .8 * sizes[0]));
    }

    [Fact]
    public void The_first_lesson_shows_what_it_speaks_of_and_leaves_it_there()
    {
        string[] samples =
        [
            .. Enumerable.Repeat("Fireball", 3),
            "DefaultScaldAttack",
            .. Enumerable.Repeat("Shield", 3),
        ];
        int cost = samples.Sum(spell => SpellManager.GetInfo(spell).elements!.Length);
        var lesson = ViewManager.Show<PopupFirstTutorial>();
        var seen = new Dictionary<string, string>();
        game.Stepped += () =>
        {
            if (
                lesson
                    .All<Label>()
                    .Where(label => label.FindAbove<Spell>() == null)
                    .Select(label => label.Text)
                    .FirstOrDefault(text => text.Contains("first fight") || text.Contains('\n')) is
                { } said
            )
                seen[said.Split('\n')[0]] = Look();
        };
        game.RunUntil(() => Shows("Click to go on"), 30);

        Assert.Equal(
            [
                ("Your first fight", ""),
                ("Spells like these", "book, 7 cards"),
                ("Each spell puts its orbs", $"book, 7 cards, bag, {cost} orbs"),
                ("Each turn you draw a few orbs.", $"book, 7 cards, bag, {cost} orbs, cat"),
            ],
            seen.Select(it => (it.Key, it.Value))
        );
        Assert.Equal(samples, lesson.All<Spell>().Select(card => card.Id));

        static string Look()
        {
            var nodes = SeenNode.All().Where(it => it.Alpha > .9f && !it.IsGone).ToArray();
            int cards = nodes.Count(it => it.Node is Spell),
                orbs = nodes.Count(it =>
                    it.Node is Orb && it.Area.MidY > 1400 && it.Node.FindAbove<Spell>() == null
                );
            string?[] parts =
            [
                nodes.Any(it => it.Node is Picture { Path: "Sticker/spell-book" }) ? "book" : null,
                cards > 0 ? $"{cards} cards" : null,
                nodes.Any(it => it.Node is Picture { Path: "Sticker/swap-bag" })
                && Playing.Says("Bag")
                    ? "bag"
                    : null,
                orbs > 0 ? $"{orbs} orbs" : null,
                nodes.Any(it => it.Node is Cat) ? "cat" : null,
            ];
            return string.Join(", ", parts.OfType<string>());
        }
    }

    [Fact]
    public void The_first_lesson_puts_its_orbs_into_the_bag_and_can_be_closed_only_at_its_end()
    {
        var lesson = ViewManager.Show<PopupFirstTutorial>();
        foreach (bool isOver in (bool[])[false, true])
        {
            game.Run(7, frame: .05f);
            Assert.Equal(isOver, Shows("Click to go on"));
            Assert.Equal(7, lesson.All<Spell>().Count(card => card.Scale.X > .9f));
            if (isOver)
            {
                var orbs = lesson
                    .All<Orb>()
                    .ToLookup(orb => orb.FindAbove<Spell>() != null, orb => orb.Element);
                Assert.Equal(orbs[true].Order(), orbs[false].Order());
            }
            game.Click((540, 1700));
            Assert.Equal(!isOver, lesson.IsShown);
        }
    }
}
