using SkiaSharp;

namespace Morvellan.Tests;

public sealed class ScreenLifetimeTests
{
    const string Question = "PopupYesNo/#UI_TurnEnd_YesNo";

    readonly Headless game = new(270, 480);
    readonly ButtonView view = new() { Name = "MapView" };
    readonly ViewManager views;
    int inputs;

    public ScreenLifetimeTests()
    {
        view.Button.Fill();
        view.Button.Clicked += () => inputs++;
        view.Button.Add(new LongPress(() => inputs++));
        game.Open(views = new() { Views = [view] });
        views.GoToMapView();
        game.Run(1);
    }

    sealed class ButtonView : View
    {
        public Button Button { get; } = new();

        protected override Node[] Nodes => [Button];
    }

    Task<bool> Ask()
    {
        var answer = PopupYesNo.Ask(Question, view.UntilHidden);
        game.Run(1);
        return answer;
    }

    [Fact]
    public async Task A_closing_popup_takes_no_click_and_lets_none_through()
    {
        var answer = Ask();
        var yes = PlayedFight.ButtonOf(views, "Common/#Yes");
        int clicks = 0;
        yes.Clicked += () => clicks++;
        game.DoubleClick(Headless.Middle(yes));
        game.Run(1);
        Assert.Equal((1, 0, true), (clicks, inputs, answer.IsCompleted));
        Assert.True(await answer);
    }

    [Fact]
    public void A_hiding_view_drops_the_press_and_the_keyboard_until_it_is_shown_again()
    {
        view.HideTime = 5;
        var text = view.Add(new TextField());
        game.Press((540, 960));
        text.Focus();
        view.Hide();
        Assert.Null(Keys.Focus);
        game.Run(1);
        game.Release((540, 960));
        game.Click((540, 960));
        Assert.Equal(0, inputs);
        view.Show();
        game.Click((540, 960));
        Assert.Equal(1, inputs);
    }

    [Fact]
    public async Task A_dismissed_question_gives_its_default_answer()
    {
        var answer = Ask();
        game.Press(Key.Escape);
        game.Run(1);
        Assert.True(answer.IsCompleted);
        Assert.False(await answer);
    }

    [Fact]
    public void A_question_is_cancelled_and_closed_when_its_owner_hides()
    {
        var answer = Ask();
        view.Hide();
        game.Run(1);
        Assert.True(answer.IsCanceled);
        Assert.Equal(0, views.RemainCount);
    }

    [Fact]
    public void A_wrong_popup_name_is_reported()
    {
        using var log = new LogLines();
        Assert.Throws<ArgumentException>(() => ViewManager.Show<TurnBanner>("MyTrun"));
        Assert.Throws<ArgumentException>(() => ViewManager.Show<TurnBanner>("YesNo"));
        Assert.Equal(["There is no popup MyTrun"], log.Errors);
    }

    [Fact]
    public void A_flow_ends_with_its_successor_and_with_its_owner()
    {
        var flow = new Flow(view);
        var (first, second) = (flow.Run(Wait), flow.Run(Wait));
        game.Step(3);
        Assert.Equal((true, true), (first.IsCanceled, flow.IsRunning));
        view.Hide();
        game.Step(3);
        Assert.Equal((true, false), (second.IsCanceled, flow.IsRunning));

        async Task<bool> Wait()
        {
            await Frames.Seconds(100, flow.Token);
            return true;
        }
    }

    /// <summary>A short wait only keeps the clicks, and a longer one also darkens the screen.</summary>
    [Fact]
    public void The_blocker_darkens_the_screen_as_much_as_is_asked()
    {
        view.Add(new ColourWash(SKColors.White) { Order = -1 }).Fill();
        int[] brightness =
        [
            .. ((float[])[0, .5f, 1]).Select(alpha =>
            {
                using var _ = TopView.Block(alpha: alpha);
                game.Step();
                using var picture = game.Picture();
                using var pixels = SKBitmap.FromImage(picture);
                return pixels.GetPixel(pixels.Width / 2, pixels.Height / 2).Red;
            }),
        ];
        Assert.Equal(255, brightness[0]);
        Assert.InRange(brightness[1], 100, 160);
        Assert.InRange(brightness[2], 0, 40);
    }

    [Fact]
    public void The_blocker_stays_up_until_its_last_scope_ends()
    {
        using (TopView.Block("Saving"))
        {
            var inner = TopView.Block("Paying")!;
            inner.Dispose();
            inner.Dispose();
            TopView.SetBlockInteraction(false);
            Assert.True(TopView.IsInteractionBlocked);
            Assert.Contains(TopView.Blocker!.All<Label>(), label => label.Text == "Saving");
        }
        Assert.False(TopView.IsInteractionBlocked);

        TopView.SetBlockInteraction(true, "Closed");
        using (TopView.Block("Saving"))
            Assert.True(Playing.Says("Closed"));
        Assert.True(TopView.IsInteractionBlocked && Playing.Says("Closed"));
    }
}
