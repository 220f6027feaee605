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
        var message = Playing.OnScreen<TutorialMessage>().Single();
        Assert.True(Screen.Window.Contains(message.ToScreen.MapRect(message.Bounds)));

        static bool AsksForClick() =>
            Playing
                .OnScreen<Label>()
                .Any(it => it is { Term: "Tutorial/#ClickToGoOn", Alpha: > 0 });
        static bool HasHand() => Playing.OnScreen<GuideHand>().Any();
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
        game.Click(button);

        flow.Play(force);
        game.Step(2);

        Assert.Equal(plays, flow.IsPlaying);
    }

    [Fact]
    public void A_disabled_flow_is_not_stored_and_lets_the_next_one_play()
    {
        var first = Play("a", Clicking, Clicking);
        var second = Play("b", Clicking);
        game.Click(button);
        Assert.Same(first, TutorialFlow.NowPlaying);

        first.Enabled = false;
        game.Step(2);

        Assert.Same(second, TutorialFlow.NowPlaying);
        Assert.False(ClientData.CheckTutorial("a"));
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
    public void A_step_makes_way_for_a_popup_and_returns_afterwards()
    {
        var flow = Play("a", Explaining);
        game.Run(4);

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
                message.SetupTutorialMessage(ESpeakerPos.Top, term, endsByClick: false);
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
    public void The_first_lesson_shows_the_whole_book_and_can_be_closed_only_at_its_end()
    {
        StartRun(new PlayerJourney());
        foreach (string spell in (string[])["Fireball", "Fireball", "Shield"])
            Player.AddSpell(spell);
        var lesson = ViewManager.Show<PopupFirstTutorial>();
        foreach (bool isOver in (bool[])[false, true])
        {
            game.Run(7, frame: .05f);
            Assert.Equal(isOver, Shows("Click to go on"));
            Assert.Equal(3, lesson.All<Spell>().Count(card => card.Scale.X > .9f));
            game.Click((540, 1700));
            Assert.Equal(!isOver, lesson.IsShown);
        }
    }
}
