/*
 * Pins down when nodes get their hooks and how routines and awaits advance with the frames of a
 * headless game. Nodes, iterators and async flows write lines to one shared list, and the tests
 * step the game and compare what was added since the last look. Destruction is checked in two
 * stages, right after the request and after the next step.
 */
using System.Collections;

namespace Morvellan.Tests.Engine;

public class LifeTests
{
    readonly Headless game = new();
    /// <summary>
    /// Static because the nested nodes and static iterators write to it without a test instance.
    /// xUnit builds a new instance per test, so the constructor empties it each time.
    /// </summary>
    static readonly List<string> told = [];

    public LifeTests() => told.Clear();

    class Teller : Node
    {
        void Tell(string what) => told.Add($"{Name} {what}");

        protected override void OnCreate() => Tell("created");

        protected override void OnEnable() => Tell("enabled");

        protected override void OnStart() => Tell("started");

        protected override void OnUpdate() => Tell("updated");

        protected override void OnDisable() => Tell("disabled");

        /// <summary>
        /// Records whether the node still counts as existing while its own hook runs; the tests
        /// expect True.
        /// </summary>
        protected override void OnDestroy() => Tell($"destroyed {this.Exists()}");
    }

    /// <summary>
    /// Copies before clearing, so the caller keeps its lines and the next call returns only newer
    /// ones.
    /// </summary>
    static string[] Told()
    {
        string[] lines = [.. told];
        told.Clear();
        return lines;
    }

    [Fact]
    public void An_object_lives_through_its_hooks_in_order()
    {
        var child = new Teller { Name = "child" };
        var parent = new Teller { Name = "parent", Children = [child] };
        var scene = game.Open(parent);
        Assert.Equal(
            ["parent created", "child created", "parent enabled", "child enabled"],
            Told()
        );

        // Starting waits for the first step, and both nodes start before either updates.
        game.Step();
        Assert.Equal(
            ["parent started", "child started", "parent updated", "child updated"],
            Told()
        );

        // Switching off and on again repeats disable and enable, but neither create nor start.
        parent.Active = false;
        parent.Active = true;
        game.Step();
        Assert.Equal(
            [
                "parent disabled",
                "child disabled",
                "parent enabled",
                "child enabled",
                "parent updated",
                "child updated",
            ],
            Told()
        );

        // Destroy only marks the nodes: both still exist and get one more update in the next step.
        // Then they are taken down from the child up, each disabled before it is destroyed.
        parent.Destroy();
        Assert.True(child.Exists());
        Assert.Single(scene.Children);
        game.Step();
        Assert.Equal(
            [
                "parent updated",
                "child updated",
                "child disabled",
                "child destroyed True",
                "parent disabled",
                "parent destroyed True",
            ],
            Told()
        );
        Assert.False(child.Exists() || parent.Exists());
        Assert.Empty(scene.Children);
    }

    [Fact]
    public void An_object_that_moves_to_another_parent_lives_on()
    {
        var child = new Teller { Name = "child" };
        var (shown, hidden) = (new Node(), new Node { Active = false });
        game.Open(new Node { Children = [child] }, shown, hidden);
        game.Step();
        // Drops the lines from opening and the first step, so only the effects of the moves are
        // compared.
        Told();
        shown.Add(child);
        Assert.Empty(Told());
        // Moving under an inactive parent disables the child at once, without a step.
        hidden.Add(child);
        Assert.Equal(["child disabled"], Told());
    }

    [Fact]
    public void What_is_opened_inactive_is_created_once_it_is_shown()
    {
        var notice = new Teller { Name = "notice", Active = false };
        game.Open(notice);
        game.Step();
        Assert.Empty(told);
        // Until now not even OnCreate has run; the first activation brings the whole chain of
        // hooks.
        notice.Active = true;
        game.Step();
        Assert.Equal(
            ["notice created", "notice enabled", "notice started", "notice updated"],
            Told()
        );
    }

    [Fact]
    public void A_cleared_parent_has_no_children_at_once()
    {
        var child = new Teller { Name = "child" };
        var parent = new Node { Children = [child] };
        game.Open(parent);
        Told();
        // The child leaves the list at once but is destroyed only in the next step, so the two
        // states differ in between.
        parent.Clear();
        Assert.Empty(parent.Children);
        Assert.True(child.Exists());
        game.Step();
        Assert.False(child.Exists());
        Assert.Equal(["child disabled", "child destroyed True"], Told());
    }

    class Faulty : Node
    {
        protected override void OnUpdate() => throw new InvalidOperationException("on purpose");

        protected override void Draw(Canvas canvas) => throw new InvalidOperationException("too");
    }

    [Fact]
    public void One_failing_object_stops_neither_the_frame_nor_the_others()
    {
        // The faulty node comes first, so its exception is thrown before the next one's turn.
        game.Open(new Faulty(), new Teller { Name = "next" });
        using var log = new LogLines();
        game.Step(2);
        game.Picture();
        game.Picture();
        Assert.Equal(2, told.Count(line => line == "next updated"));
        // Two updates and two pictures could make four entries, but three are expected, so the log
        // does not get one for each call.
        Assert.Equal(3, log.At(LogLevel.Exception).Count());
    }

    /// <summary>
    /// Yields after each line, so each takes a frame. With a count of 0 it ends without yielding.
    /// </summary>
    static IEnumerator Steps(string name, int count)
    {
        for (int i = 0; i < count; i++)
        {
            told.Add(name + i);
            yield return null;
        }
    }

    static IEnumerator Outer()
    {
        yield return Steps("a", 2);
        yield return Steps("none", 0);
        told.Add("between");
        yield return new Seconds(.1f);
        told.Add("later");
    }

    [Fact]
    public void A_routine_runs_inner_routines_in_place_and_waits_in_game_time()
    {
        var host = new Node();
        game.Open(host);
        // Starting runs the routine up to its first yield, so "a0" is there before any step.
        var routine = host.StartRoutine(Outer());
        Assert.Equal(["a0"], Told());
        game.Step();
        Assert.Equal(["a1"], Told());
        // In this one step the first inner routine ends, the empty one passes without costing a
        // frame, and "between" is added.
        game.Step();
        Assert.Equal(["between"], Told());
        // At half speed .15 counts as .075, short of the .1 waited for; another .1 brings it to
        // .125.
        Clock.Speed = .5f;
        game.Run(.15f);
        Assert.False(routine.IsOver);
        game.Run(.1f);
        Assert.True(routine.IsOver);
        Assert.Equal(["later"], Told());
    }

    class Starter : Node
    {
        /// <summary>
        /// The routine does its first part within OnStart and must not be advanced again in that
        /// same frame.
        /// </summary>
        protected override void OnStart() => StartRoutine(Steps("a", 2));
    }

    [Fact]
    public void A_routine_begun_within_a_frame_goes_on_in_the_next()
    {
        game.Open(new Starter());
        game.Step();
        Assert.Equal(["a0"], Told());
        game.Step();
        Assert.Equal(["a1"], Told());
    }

    [Fact]
    public void A_routine_ends_when_its_object_is_deactivated()
    {
        var host = new Node();
        game.Open(host);
        var routine = host.StartRoutine(Steps("a", 9));
        // Switching off ends the routine for good; switching on again does not revive it, so "a1"
        // never comes.
        host.Active = false;
        host.Active = true;
        game.Step(3);
        Assert.True(routine.IsOver);
        Assert.Equal(["a0"], Told());
    }

    [Fact]
    public void Awaits_go_on_in_the_frames_and_end_with_their_owner()
    {
        var owner = new Node();
        game.Open(owner);
        bool ready = false;
        async Task Flow()
        {
            await Frames.Until(() => ready);
            told.Add("ready");
            await Task.Run(() => { });
            told.Add("back");
            try
            {
                await Frames.Seconds(1, owner.Gone);
            }
            catch (OperationCanceledException)
            {
                told.Add("gone");
            }
        }
        // Runs up to the first await and returns, so nothing is told while ready is false.
        var flow = Flow();
        game.Step(3);
        Assert.Empty(told);
        ready = true;
        // Task.Run works on a pool thread, so the number of frames until "back" is not fixed. The
        // loop stops as soon as both lines are there, while the one-second wait has barely begun,
        // and its limit turns a hang into a failed assertion.
        for (int i = 0; i < 1000 && told.Count < 2; i++)
        {
            game.Step();
            Thread.Sleep(1);
        }
        Assert.Equal(["ready", "back"], Told());
        owner.Destroy();
        game.Step(2);
        Assert.Equal(["gone"], Told());
        // The cancellation is caught inside the flow, so the task ends as completed and not as
        // cancelled.
        Assert.True(flow.IsCompletedSuccessfully);
    }
}
