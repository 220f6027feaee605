/*
 * Checks tweens and sequences by running a headless game for set times and comparing the driven
 * values with numbers worked out by hand. End actions write to the events list, so a test can tell
 * which ran, how often and in what order. Many runs pass a step length as second argument, which
 * makes the times at which values are sampled predictable.
 */
namespace Morvellan.Tests;

public class TweenTests
{
    readonly Headless game = new();
    readonly List<string> events = [];

    [Fact]
    public void Every_easing_leads_from_start_to_end()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            Assert.Equal(0, ease.At(0), 3);
            Assert.Equal(1, ease.At(1), 3);
            // The middle may leave the range 0 to 1, since easings such as BackIn swing past their
            // ends.
            Assert.InRange(ease.At(.5f), -.5f, 1.5f);
        }
        // QuadOut gives 1 - (1 - .5)² = .75.
        Assert.Equal(.75f, Ease.QuadOut.At(.5f));
        Assert.Equal(.5f, Ease.CubicInOut.At(.5f));
        Assert.True(Ease.BackIn.At(.3f) < 0);
    }

    [Fact]
    public void A_relative_motion_begins_where_the_node_is_after_the_delay()
    {
        var node = new Node { At = (0, 0) };
        game.Open(node);
        var move = node.MoveBy((10, 0), .2f, Ease.Linear).After(.1f);
        // The node is moved during the delay, so the motion has to read its start when the delay
        // ends: from 50 it is at 55 halfway and at 60 at the end. A start read at the call would
        // give 5 and 10.
        node.At = (50, 0);
        game.Run(.1f, .05f);
        Assert.Equal(50, node.At.X);
        game.Run(.1f, .05f);
        Assert.Equal(55, node.At.X, 3);
        game.Run(.1f, .05f);
        Assert.Equal(60, node.At.X);
        Assert.True(move.IsOver);
    }

    [Theory]
    [InlineData(false, .05f, .55f)]
    [InlineData(true, .95f, .45f)]
    public void Loops_restart_or_turn_back(bool yoyo, float early, float late)
    {
        float value = 0;
        var tween = Tween.Run(1, t => value = t, Ease.Linear).Loop(yoyo: yoyo);
        // 1.05 is .05 into the second round, which reads .05 after a restart and 1 - .05 = .95
        // when turning back. Another .5 gives .55 or .45.
        game.Run(1.05f, .05f);
        Assert.Equal(early, value, 3);
        game.Run(.5f, .05f);
        Assert.Equal(late, value, 3);
        // A loop without a count has no end value to jump to, so the value stays where it was, and
        // the step after shows that it is no longer written.
        tween.Kill(complete: true);
        game.Step();
        Assert.Equal(late, value, 3);
    }

    [Fact]
    public void Complete_runs_the_end_actions_once_and_Kill_skips_them()
    {
        float value = 0;
        var done = Tween.Run(1, t => value = t).Then(() => events.Add("done"));
        var stopped = Tween.Run(1, _ => { }).Then(() => events.Add("stopped"));
        game.Step();
        // The first call sets the value to 1 and runs the end action; the second finds the tween
        // over. In the same way Complete after Kill does nothing.
        done.Complete();
        done.Complete();
        stopped.Kill();
        stopped.Complete();
        game.Run(2);
        Assert.Equal(1, value);
        Assert.Equal(["done"], events);
    }

    [Fact]
    [MayLog("on purpose", "too")]
    public void A_tween_stops_with_its_owner_and_a_failing_one_stops_no_other()
    {
        var node = new Node();
        game.Open(node);
        var fade = node.FadeTo(0, 1).Then(() => events.Add("faded"));
        // The failing update ends this tween, yet its end actions still run, and the one that
        // throws does not keep the next from adding its event.
        var faulty = Tween
            .Run(1, _ => throw new InvalidOperationException("on purpose"))
            .Then(() => throw new InvalidOperationException("too"))
            .Then(() => events.Add("goes on"));
        float value = 0;
        Tween.Run(1, t => value = t);
        node.Destroy();
        game.Step(2);
        Assert.True(fade.IsOver && faulty.IsOver);
        game.Run(1);
        Assert.Equal(["goes on"], events);
        Assert.Equal(1, value);
    }

    [Fact]
    public void Real_time_ignores_the_speed_of_the_game()
    {
        // Game time stands still at speed 0, so only the tween in real time can finish.
        Clock.Speed = 0;
        var still = Tween.Run(.1f, _ => { });
        var real = Tween.Run(.1f, _ => { }).InRealTime();
        game.Run(.2f);
        Assert.True(still.IsActive && real.IsOver);
    }

    [Fact]
    public void A_flow_awaits_a_tween()
    {
        async Task Flow()
        {
            await Tween.Run(.1f, _ => { });
            events.Add("after");
        }
        game.Step();
        Flow().Forget();
        game.Run(.08f);
        Assert.Empty(events);
        game.Run(.1f);
        Assert.Equal(["after"], events);
    }

    [Fact]
    public void A_sequence_plays_its_parts_in_order_and_again()
    {
        var node = new Node();
        game.Open(node);
        // Join starts together with the move before it, so a round lasts .2 for the longer fade,
        // .1 for the wait and .1 for the last move, .4 in all.
        var all = new Sequence()
            .Append(node.MoveTo((10, 0), .1f, Ease.Linear))
            .Join(node.FadeTo(0, .2f, Ease.Linear))
            .Call(() => events.Add($"{node.At.X} {node.Alpha}"))
            .Wait(.1f)
            .Append(node.MoveTo((20, 0), .1f, Ease.Linear).Then(() => events.Add("there")))
            .Loop(2)
            .Then(() => events.Add("end"));
        game.Run(.05f, .05f);
        Assert.Equal((5, .75f), (node.At.X, node.Alpha));
        // The total of .45 is .05 into the second round, so position and alpha must be back at the
        // values seen at .05 in the first.
        game.Run(.4f, .05f);
        Assert.Equal(["10 0", "there"], events);
        Assert.Equal((5, .75f), (node.At.X, node.Alpha));
        // A step of .07 does not divide the parts evenly, yet the actions must still come once per
        // round and in order.
        game.Run(.4f, .07f);
        Assert.Equal(["10 0", "there", "10 0", "there", "end"], events);
        Assert.True(all.IsOver);
    }

    [Fact]
    public void A_sequence_runs_back_to_where_it_began()
    {
        var node = new Node();
        game.Open(node);
        new Sequence()
            .Append(node.MoveTo((10, 0), .1f, Ease.Linear))
            .Append(node.MoveTo((10, 10), .1f, Ease.Linear))
            .Loop(2, yoyo: true);
        // One way takes .2, so .25 is .05 into the way back, with the second move half undone. At
        // .4 both are undone.
        game.Run(.25f, .05f);
        Assert.Equal((10, 5), (node.At.X, node.At.Y), new Near());
        game.Run(.15f, .05f);
        Assert.Equal((0, 0), (node.At.X, node.At.Y), new Near());
    }

    [Fact]
    public void Overlapping_punches_and_shakes_leave_no_trace()
    {
        var node = new Node();
        game.Open(node);
        node.Punch((.1f, .1f), .3f);
        game.Run(.1f);
        Assert.NotEqual(1, node.Scale.X);
        // The second punch starts while the first still distorts the scale; taking that scale as
        // the one to return to would leave a trace.
        node.Punch((.1f, .1f), .3f);
        node.Shake(20, .3f);
        game.Run(.4f);
        Assert.Equal(1, node.Scale.X, 4);
        Assert.Equal(0, node.At.Length, 3);
    }

    [Fact]
    public void A_running_tween_allocates_nothing()
    {
        var node = new Node();
        game.Open(node);
        node.MoveTo((10, 0), 1).Loop(yoyo: true);
        new Sequence().Append(node.FadeTo(0, 1)).Append(node.TurnTo(90, 1)).Loop();
        // Lets one-time allocations happen before counting starts.
        game.Step(500);
        long before = GC.GetAllocatedBytesForCurrentThread();
        game.Step(100);
        // 1000 bytes over 100 steps leaves no room for even one object per step.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1000);
    }

    sealed class Near : IEqualityComparer<(float, float)>
    {
        public bool Equals((float, float) a, (float, float) b) =>
            MathF.Abs(a.Item1 - b.Item1) + MathF.Abs(a.Item2 - b.Item2) < .01f;

        /// <summary>
        /// Nearness has no matching hash, so a constant keeps the rule that equal pairs share one.
        /// </summary>
        public int GetHashCode((float, float) pair) => 0;
    }
}
