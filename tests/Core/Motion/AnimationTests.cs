namespace Morvellan.Tests;

public class AnimationTests
{
    readonly Headless game = new();

    T Put<T>(T component, params Node[] children)
        where T : Component
    {
        game.Open(
            new Node
            {
                At = (100, 100),
                Components = [component],
                Children = children,
            }
        );
        return component;
    }

    [Fact]
    public void A_bobbing_object_returns_to_its_place_and_begins_there_again()
    {
        var bob = Put(
            new LoopUpDown
            {
                duration = 1,
                amount = 40,
                playOnStart = true,
            }
        );
        game.Run(.5f);
        Assert.Equal(80, bob.Owner.At.Y, 1f);
        bob.Play();
        bob.Stop();
        Assert.Equal(100, bob.Owner.At.Y);
        bob.Play();
        game.Run(2.5f);
        Assert.Equal(80, bob.Owner.At.Y, 1f);
    }

    [Fact]
    public void A_pulse_that_was_begun_twice_stops()
    {
        var pulse = Put(new LoopBigSmall { duration = 1, amount = (2, 2) });
        pulse.Stop();
        game.Step();
        pulse.Play();
        game.Run(.2f);
        pulse.Play();
        pulse.Stop();
        game.Run(.3f);
        Assert.Equal(Vec2.One, pulse.Owner.Scale);
    }

    [Fact]
    public void An_endless_turn_has_no_seam()
    {
        var turn = Put(
            new LoopRotate
            {
                rotationDuration = 1,
                clockwise = true,
                startAngle = 90,
            }
        );
        game.Run(.25f);
        Assert.Equal(0, turn.Owner.Turn, 7f);
        game.Run(1);
        Assert.Equal(0, turn.Owner.Turn, 7f);
    }

    [Fact]
    public void Echoes_stay_behind_and_outlive_their_object()
    {
        var echo = Put(new EchoEffect { sprite = () => new Node { Name = "echo" } });
        var parent = echo.Owner.Parent!;
        game.Step();
        echo.Owner.MoveTo((900, 100), .8f);
        game.Run(.25f);
        var echoes = parent.Children.Where(node => node.Name == "echo").ToArray();
        Assert.Equal(3, echoes.Length);
        Assert.Equal(100, echoes[0].Place.X, 1f);
        Assert.True(echoes[2].Place.X > 200);
        echo.Owner.Destroy();
        game.Step();
        Assert.True(echoes[2].Exists());
        game.Run(.6f);
        Assert.Empty(parent.Children);
    }

    [Fact]
    public void Animators_wait_for_their_burst()
    {
        var animator = new Animator();
        var inner = new Node { Components = [animator] };
        var held = new ParticleSystemAnimation
        {
            startDelay = .5f,
            lifeTime = .5f,
            speed = 2,
        };
        game.Open(
            new Burst(new() { Life = 5, Variety = 0 })
            {
                Children = [new Node { Components = [held], Children = [inner] }],
            }
        );
        game.Run(.4f);
        Assert.Equal(0, animator.Speed);
        game.Run(.2f);
        Assert.Equal(2, animator.Speed);
        Assert.True(inner.Active);
        game.Run(.5f);
        Assert.False(inner.Active);
    }

    [Fact]
    public void A_triggered_motion_completes_however_it_ends()
    {
        var animator = new Animator();
        var host = new Node { Components = [animator] };
        animator.Motions["Attack"] = () => host.MoveBy((50, 0), .5f);
        game.Open(host);
        var attack = animator.Trigger("Attack");
        var unknown = animator.Trigger("None");
        Assert.True(attack.IsOver);
        Assert.Equal(50, host.At.X);
        game.Step();
        Assert.True(unknown.IsOver);
        var last = animator.Trigger("Attack");
        host.Active = false;
        Assert.True(last.IsOver);
    }

    [Fact]
    public void Scrolling_leads_a_motion_forward_and_back_only_when_allowed()
    {
        var content = new Node { Size = (1080, 1920 + 600) };
        var area = new ScrollArea { Size = (1080, 1920), Content = content };
        float shown = 0;
        var story = Tween.Run(10, t => shown = t * 10, Ease.Linear);
        var scroll = new ScrollViewAnimation
        {
            scrollRect = area,
            content = content,
            timelineDirector = story,
        };
        game.Open(area, new Node { Components = [scroll] });
        game.Run(1);
        Assert.Equal(0, shown);
        area.Normalised = (0, .5f);
        game.Step();
        Assert.Equal(5, shown, .01f);
        area.Normalised = (0, .2f);
        game.Step();
        Assert.Equal(5, shown, .01f);
        scroll.GoBack = true;
        game.Step();
        Assert.Equal(2, shown, .01f);
    }
}
