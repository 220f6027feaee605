/*
 * Records lifecycle hooks, routine steps and async progress as text lines in one shared list, then
 * compares them with the expected order. A test opens nodes in a headless game, changes them,
 * steps frames and takes the lines gathered so far. Some checks come before a step and some after,
 * because that boundary separates what takes effect at once from what waits for the frame.
 */
using System.Collections;

namespace Morvellan.Tests;

public class LifecycleTests
{
    readonly Headless game = new();
    /// <summary>
    /// Shared by the nested nodes, the static iterators and the tests, so it has to be static.
    /// Tests of one xUnit class do not run in parallel by default, and the constructor clears what
    /// an earlier one left.
    /// </summary>
    static readonly List<string> events = [];

    public LifecycleTests() => events.Clear();

    class RecordingNode : Node
    {
        void Record(string what) => events.Add($"{Name} {what}");

        protected override void OnCreate() => Record("created");

        protected override void OnEnable() => Record("enabled");

        protected override void OnStart() => Record("started");

        protected override void OnUpdate() => Record("updated");

        protected override void OnDisable() => Record("disabled");

        /// <summary>
        /// The flag is read inside the hook: the node must still exist there and be gone only
        /// afterwards.
        /// </summary>
        protected override void OnDestroy() => Record($"destroyed {this.Exists()}");
    }

    /// <summary>
    /// Returns a copy and empties the list, so each comparison covers just the time since the
    /// previous call. A call whose result is ignored serves to discard lines.
    /// </summary>
    static string[] TakeEvents()
    {
        string[] lines = [.. events];
        events.Clear();
        return lines;
    }

    [Fact]
    public void Lifecycle_hooks_run_in_order()
    {
        var child = new RecordingNode { Name = "child" };
        var parent = new RecordingNode { Name = "parent", Children = [child] };
        var scene = game.Open(parent);
        // Opening goes through the tree once to create and once more to enable, parent before
        // child, without a step.
        Assert.Equal(
            ["parent created", "child created", "parent enabled", "child enabled"],
            TakeEvents()
        );

        game.Step();
        Assert.Equal(
            ["parent started", "child started", "parent updated", "child updated"],
            TakeEvents()
        );

        // Both changes happen before the step, yet they do not cancel out: the hooks for each are
        // expected. The missing "created" and "started" show that those run once in a node's life.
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
            TakeEvents()
        );

        parent.Destroy();
        // Destruction is deferred, so the tree is unchanged until the step. The nodes even update
        // once more, and then the child is torn down completely before its parent is disabled.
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
            TakeEvents()
        );
        Assert.False(child.Exists() || parent.Exists());
        Assert.Empty(scene.Children);
    }

    [Fact]
    public void A_node_moved_to_an_active_parent_stays_enabled()
    {
        var child = new RecordingNode { Name = "child" };
        var (shown, hidden) = (new Node(), new Node { Active = false });
        game.Open(new Node { Children = [child] }, shown, hidden);
        game.Step();
        TakeEvents();
        // Both the old and the new parent are active, so the move must call no hook, not even a
        // disable and enable pair.
        shown.Add(child);
        Assert.Empty(TakeEvents());
        // The child's own Active flag is not touched; the inactive parent is enough to disable it.
        hidden.Add(child);
        Assert.Equal(["child disabled"], TakeEvents());
    }

    [Fact]
    public void An_inactive_node_is_created_when_it_is_first_activated()
    {
        var notice = new RecordingNode { Name = "notice", Active = false };
        game.Open(notice);
        game.Step();
        Assert.Empty(events);
        // The node was opened and stepped while inactive without a single hook, so creation is
        // tied to activation and not to opening.
        notice.Active = true;
        game.Step();
        Assert.Equal(
            ["notice created", "notice enabled", "notice started", "notice updated"],
            TakeEvents()
        );
    }

    [Fact]
    public void A_cleared_parent_has_no_children_at_once()
    {
        var child = new RecordingNode { Name = "child" };
        var parent = new Node { Children = [child] };
        game.Open(parent);
        TakeEvents();
        // Removal from the parent is immediate, destruction is not: the child still exists until
        // the step, where it is disabled and then destroyed.
        parent.Clear();
        Assert.Empty(parent.Children);
        Assert.True(child.Exists());
        game.Step();
        Assert.False(child.Exists());
        Assert.Equal(["child disabled", "child destroyed True"], TakeEvents());
    }

    class Faulty : Node
    {
        protected override void OnUpdate() => throw new InvalidOperationException("on purpose");

        protected override void Draw(Canvas canvas) => throw new InvalidOperationException("too");
    }

    [Fact]
    public void One_failing_object_stops_neither_the_frame_nor_the_others()
    {
        // Order matters here: with the faulty node first, "next updated" twice proves that the
        // frame went on after each failure.
        game.Open(new Faulty(), new RecordingNode { Name = "next" });
        using var log = new LogLines();
        game.Step(2);
        game.Picture();
        game.Picture();
        Assert.Equal(2, events.Count(line => line == "next updated"));
        // Three entries for two steps and two pictures means that not every call of a failing
        // method is logged by itself.
        Assert.Equal(3, log.At(LogLevel.Exception).Count());
    }

    /// <summary>
    /// An iterator body does not run until it is first advanced. Steps("a", 2) adds "a0", yields,
    /// adds "a1", yields, and ends on the third advance.
    /// </summary>
    static IEnumerator Steps(string name, int count)
    {
        for (int i = 0; i < count; i++)
        {
            events.Add(name + i);
            yield return null;
        }
    }

    static IEnumerator Outer()
    {
        yield return Steps("a", 2);
        // An inner routine without steps must not cost a frame, or "between" would come one step
        // later.
        yield return Steps("none", 0);
        events.Add("between");
        yield return new Seconds(.1f);
        events.Add("later");
    }

    [Fact]
    public void A_routine_runs_inner_routines_in_place_and_waits_in_game_time()
    {
        var host = new Node();
        game.Open(host);
        var routine = host.StartRoutine(Outer());
        // The first part ran inside StartRoutine, down into the inner routine, before any frame.
        Assert.Equal(["a0"], TakeEvents());
        game.Step();
        Assert.Equal(["a1"], TakeEvents());
        game.Step();
        Assert.Equal(["between"], TakeEvents());
        // The wait counts game time: .15 at half speed is .075 and not enough, while .25 gives
        // .125 and passes .1.
        Clock.Speed = .5f;
        game.Run(.15f);
        Assert.False(routine.IsOver);
        game.Run(.1f);
        Assert.True(routine.IsOver);
        Assert.Equal(["later"], TakeEvents());
    }

    class Starter : Node
    {
        /// <summary>
        /// Starts a routine in the middle of a frame, where it could be advanced twice if the same
        /// frame also picked it up.
        /// </summary>
        protected override void OnStart() => StartRoutine(Steps("a", 2));
    }

    [Fact]
    public void A_routine_started_within_a_frame_continues_in_the_next()
    {
        game.Open(new Starter());
        game.Step();
        Assert.Equal(["a0"], TakeEvents());
        game.Step();
        Assert.Equal(["a1"], TakeEvents());
    }

    [Fact]
    public void A_routine_ends_when_its_object_is_deactivated()
    {
        var host = new Node();
        game.Open(host);
        var routine = host.StartRoutine(Steps("a", 9));
        // Off and on happen without a step between, so the routine has to end on deactivation
        // itself; a check made only once per frame would see an active node and carry on.
        host.Active = false;
        host.Active = true;
        game.Step(3);
        Assert.True(routine.IsOver);
        Assert.Equal(["a0"], TakeEvents());
    }

    [Fact]
    public void Awaits_resume_in_the_loop_and_are_cancelled_with_their_owner()
    {
        var owner = new Node();
        game.Open(owner);
        bool ready = false;
        async Task Flow()
        {
            await Frames.Until(() => ready);
            events.Add("ready");
            await Task.Run(() => { });
            events.Add("back");
            try
            {
                // Waits a second unless the owner goes first. Only the cancelled path adds a line,
                // so "gone" proves that the wait was cut short.
                await Frames.Seconds(1, owner.Gone);
            }
            catch (OperationCanceledException)
            {
                events.Add("gone");
            }
        }
        var flow = Flow();
        // The condition stays false over several frames, so the flow must still hang at its first
        // await.
        game.Step(3);
        Assert.Empty(events);
        ready = true;
        // The pool thread finishes at no fixed frame, so this waits for the two lines instead of
        // counting steps. The flow adds no third line before the owner is destroyed, so the count
        // cannot run past 2.
        game.WaitInRealTime(() => events.Count == 2);
        Assert.Equal(["ready", "back"], TakeEvents());
        owner.Destroy();
        game.Step(2);
        Assert.Equal(["gone"], TakeEvents());
        // Holds because the flow catches the cancellation; uncaught, it would leave the task
        // cancelled.
        Assert.True(flow.IsCompletedSuccessfully);
    }
}
