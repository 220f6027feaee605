namespace Morvellan.Tests;

public class PointerTests
{
    readonly Headless game = new();
    int clicks;

    Button Button(Vec2 at)
    {
        var button = new Button { At = at, Size = (200, 100) };
        button.Clicked += () => clicks++;
        return button;
    }

    [Fact]
    public void A_press_clicks_after_a_small_move_but_not_after_leaving_the_button()
    {
        var button = Button((500, 500));
        game.Open(button);
        game.Press((500, 500));
        Assert.True(button.IsPressed);
        game.Move((506, 497));
        game.Release((506, 497));
        Assert.Equal((1, false), (clicks, button.IsPressed));

        game.Press((500, 500));
        game.Move((900, 900));
        game.Release((900, 900));
        Assert.Equal((1, false), (clicks, button.IsPressed));
    }

    [Fact]
    public void The_uppermost_touchable_node_is_hit_where_it_can_be_seen()
    {
        var button = Button((500, 500));
        var picture = new Node { At = (500, 500), Size = (400, 400) };
        var cover = new Node
        {
            At = (500, 500),
            Size = (400, 400),
            IsTouchable = true,
        };
        var window = new Node
        {
            At = (500, 500),
            Size = (100, 100),
            Clips = true,
            Children =
            [
                new Node
                {
                    Name = "deep",
                    Size = (900, 900),
                    IsTouchable = true,
                },
            ],
        };
        game.Open(button, picture);
        game.Click(button);
        Assert.Equal(1, clicks);

        button.Parent!.Add(cover);
        game.Click(button);
        Assert.Equal(1, clicks);
        Assert.Equal([cover, button], Pointer.Hits);

        cover.Order = -1;
        game.Click(button);
        Assert.Equal(2, clicks);

        cover.Parent!.Add(window);
        Assert.Equal("deep", Pointer.HitsAt((460, 460))[0].Name);
        Assert.Equal(button, Pointer.HitsAt((440, 500))[0]);
        window.LetsTouchesThrough = true;
        Assert.Equal(button, Pointer.HitsAt((460, 460))[0]);
        Assert.Empty(Pointer.HitsAt((20, 20)));
    }

    [Fact]
    public void Deactivating_or_destroying_a_node_cancels_its_press()
    {
        var first = Button((300, 300));
        var second = Button((700, 300));
        game.Open(first, second);
        game.Press((300, 300));
        first.Active = false;
        game.Step();
        Assert.False(first.IsPressed);
        first.Active = true;
        game.Release((300, 300));
        Assert.Equal(0, clicks);

        game.Press((300, 300));
        first.Destroy();
        game.Step();
        game.Release((300, 300));
        game.Click(second);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_long_press_is_no_click()
    {
        int held = 0;
        var button = Button((500, 500));
        button.Add(new LongPress(() => held++));
        game.Open(button);
        game.Press((500, 500));
        game.Run(1);
        game.Release((500, 500));
        Assert.Equal((1, 0), (held, clicks));
        game.Click(button);
        Assert.Equal((1, 1), (held, clicks));
    }

    [Fact]
    [MayLog("on purpose")]
    public void A_failing_handler_stops_no_other()
    {
        var button = Button((500, 500));
        button.Clicked += () => throw new InvalidOperationException("on purpose");
        game.Open(button);
        game.Click(button);
        game.Click(button);
        Assert.Equal(2, clicks);
    }

    [Fact]
    public void Press_and_release_within_one_frame_are_both_seen()
    {
        game.Open(Button((500, 500)));
        Pointer.Press(500, 500);
        Pointer.Release(500, 500);
        Pointer.Press(1, 1, PointerButton.Secondary);
        game.Step();
        Assert.Equal(1, clicks);
        Assert.True(Pointer.WentDown() && Pointer.WentUp() && !Pointer.IsHeld());
        Assert.True(Pointer.IsHeld(PointerButton.Secondary));
        game.Step();
        Assert.False(Pointer.WentDown() || Pointer.WentUp());
    }
}
