namespace Morvellan.Tests;

public class CoreWidgetTests
{
    readonly Headless game = new();
    readonly List<string> events = [];

    Button Button(string name, Vec2 at)
    {
        var button = new Button
        {
            Name = name,
            At = at,
            Size = (200, 100),
        };
        button.Clicked += () => events.Add(name);
        return button;
    }

    [Theory]
    [InlineData(1080, 1920, 1f, 960, 1080, 1920)]
    [InlineData(1080, 2340, 1f, 1170, 1080, 2340)]
    [InlineData(1536, 2048, 1.0666667f, 960, 1440, 1920)]
    public void The_screen_is_measured_in_reference_units(
        int width,
        int height,
        float ratio,
        float camera,
        float unitsWide,
        float unitsHigh
    )
    {
        var manager = new ScreenManager();
        var area = new Node { At = (500, 500), Size = (200, 100) };
        game.Open(new Node { Components = [manager] }, area);
        Screen.Resize(width, height);
        Assert.Equal((ratio, camera), (manager.scaleRatio, manager.orthographicSize));
        Assert.Equal(unitsWide, manager.ReferenceSize.X, .01f);
        Assert.Equal(unitsHigh, manager.ReferenceSize.Y, .01f);
        var place = ScreenManager.RectTransformToScreenSpace(area);
        Assert.True(manager.IsScreenContainsPoint(area, (place.Left + .1f, place.Bottom - .1f)));
        Assert.False(manager.IsScreenContainsPoint(area, (place.Right + .1f, place.Top - .1f)));
    }

    [Fact]
    public void A_drag_from_page_to_page_tells_of_every_crossing()
    {
        Node left = new() { At = (300, 500), Size = (400, 800) },
            right = new() { At = (700, 500), Size = (400, 800) };
        var flip = new PageFlip { prevPageArea = left, nextPageArea = right };
        flip.onPrevEnter += () => events.Add("enter");
        flip.onPrevExit += () => events.Add("exit");
        flip.onNextEnter += () => events.Add("next");
        game.Open(
            new Node { Components = [new ScreenManager()] },
            left,
            right,
            new Node { Components = [flip] }
        );
        game.Press((300, 500));
        foreach (float x in new[] { 450, 600, 650, 400, 700 })
            game.Move((x, 500));
        game.Release((700, 500));
        Assert.Equal(["enter", "exit", "enter"], events);
        game.Drag((300, 1200), (700, 500));
        game.Drag((700, 500), (300, 500));
        Assert.Equal("next", events[^1]);
        Assert.Equal(4, events.Count);
    }

    [Fact]
    public void A_stepper_stays_between_its_bounds()
    {
        var plus = Button("+", (300, 300));
        var minus = Button("-", (600, 300));
        var number = new Label();
        var stepper = new TallowbryStepper
        {
            Size = (1000, 1000),
            Anchor = Vec2.Half,
            texts = { ["Number"] = number },
            buttons = { ["PlusButton"] = plus, ["MinusButton"] = minus },
            Children = [plus, minus, number],
        };
        game.Open(stepper);
        game.Step();
        stepper.Init(1, 3, 1);
        stepper.OnValueChanged = value => events.Add($"{value}");
        events.Clear();
        for (int i = 0; i < 3; i++)
            game.Click(plus);
        Assert.Equal("3", number.Text);
        Assert.False(plus.Interactable);
        stepper.Val = 9;
        stepper.OnClickMinus();
        Assert.Equal(["+", "2", "+", "3", "9", "3"], events);
    }

    [Fact]
    public void An_overlay_may_pass_clicks_on()
    {
        var through = new ClickThrough { active = true };
        var overlay = new Node
        {
            Size = (900, 900),
            Anchor = Vec2.Half,
            IsTouchable = true,
            Order = 20,
            Components = [through],
        };
        game.Open(Button("upper", (500, 900)), Button("lower", (500, 900)), overlay);
        overlay.Parent!.Children[0].Order = 5;
        game.Click((500, 900));
        through.active = false;
        game.Click((500, 900));
        Assert.Equal(["upper"], events);
    }

    [Fact]
    public void A_panel_closes_when_something_else_is_pressed()
    {
        var inside = Button("inside", (500, 300));
        var panel = new Node
        {
            Size = (800, 400),
            At = (500, 300),
            IsTouchable = true,
        };
        panel.Add(new DisableUIOnClick { CheckGameObject = panel, CheckButtons = [inside] });
        game.Open(panel, inside, Button("outside", (500, 900)));
        game.Click(inside);
        game.Click((200, 300));
        game.Click((500, 1500));
        Assert.True(panel.Active);
        game.Click((500, 900));
        Assert.False(panel.Active);
    }

    [Fact]
    public void Waits_end_with_the_press_they_wait_for_or_with_their_screen()
    {
        var screen = new TallowbryMonoBehaviour();
        game.Open(screen);
        var wait = Frames.Until(() => false, screen.AwaitCanceller.Token);
        var click = MorvellanGameUtil.UserClick();
        game.Step(3);
        Assert.False(click.IsCompleted);
        game.Press((5, 5));
        Assert.True(click.IsCompleted);
        screen.Destroy();
        game.Step(2);
        Assert.True(wait.IsCanceled && screen.IsDestroyed);
    }
}
