/*
 * Tests helpers that join, run side by side, guard and delay coroutines written as enumerators,
 * and a semaphore that counts its waiters. Yields makes a routine from given values, and Run steps
 * a routine to its end and collects what it yields, so one collected value stands for one frame.
 * The error tests open their log and event captures before stepping, because the guarded code
 * fails while it runs and not when it is wrapped.
 */
using System.Collections;
using static MorvellanCore.MorvellanCoreUtil;

namespace Morvellan.Tests;

public class RoutinesTests
{
    static IEnumerator Yields(params object?[] values)
    {
        foreach (var value in values)
            yield return value;
    }

    /// <summary>
    /// Steps the given enumerator alone: a routine yielded by it is collected as a value, not run.
    /// The limit turns an endless routine into a failed test instead of a hang.
    /// </summary>
    static List<object?> Run(IEnumerator routine)
    {
        List<object?> yielded = [];
        while (routine.MoveNext())
        {
            yielded.Add(routine.Current);
            Assert.True(yielded.Count < 10_000, "The routine does not end");
        }
        return yielded;
    }

    [Fact]
    public void Routines_run_one_after_another()
    {
        Assert.Equal([1, 2, 3], Run(Concat(Yields(1), Yields(), Yields(2, 3))));
        IEnumerable<IEnumerator> sequence = [Yields(1), Yields(2)];
        Assert.Equal([1, 2], Run(Concat(sequence)));
        Assert.Empty(Run(Concat()));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(4, 1, 3)]
    [InlineData(1, 0, 0)]
    public void Concurrent_routines_take_one_frame_more_than_the_longest(
        int frames,
        params int[] steps
    )
    {
        // The array is passed as the whole parameter list, so a count of 3 yields null three
        // times. Select is lazy and makes new routines on each pass, so Concurrent has to keep the
        // ones it started. With counts 1 and 3 the result is 3 + 1 = 4 frames.
        var routines = steps.Select(count => Yields(new object[count]));
        Assert.Equal(new object?[frames], Run(Concurrent(routines)));
    }

    [Fact]
    public void Disposing_a_combined_routine_disposes_its_parts()
    {
        List<string> disposed = [];
        IEnumerator Waiting(string name)
        {
            try
            {
                yield return null;
            }
            finally
            {
                disposed.Add(name);
            }
        }
        IEnumerator[] combined =
        [
            Concat(Waiting("in turn")),
            Concurrent([Waiting("beside")]),
            WithTryCatch(Waiting("guarded")),
        ];
        foreach (var routine in combined)
        {
            // The first step takes the inner routine into its try block; without it, disposing
            // would not run the finally block and nothing would be recorded.
            routine.MoveNext();
            ((IDisposable)routine).Dispose();
        }
        Assert.Equal(["in turn", "beside", "guarded"], disposed);
    }

    [Fact]
    public void A_guarded_routine_reports_its_error_and_ends()
    {
        List<string> marks = ["stage"];
        IEnumerator Failing()
        {
            yield return "waits";
            // Added after the list was handed to the guard, so the report must read the marks when
            // the error occurs to include this one.
            marks.Add("7");
            throw new InvalidOperationException("the lamp is out");
        }
        using var log = new LogLines();
        using var events = new KeptEvents();

        Assert.Equal(["waits"], Run(WithTryCatch(Failing(), marks)));

        var error = Assert.Single(log.Errors);
        Assert.StartsWith("c_CoroutineException\n", error);
        Assert.Contains("the lamp is out", error);
        Assert.EndsWith("\nstage\n7\n", error);
        var parameters = events.Single("c_CoroutineException");
        Assert.Contains("the lamp is out", (string?)parameters["ex"]);
        Assert.Equal(("stage", "7"), ((string?)parameters["0"], (string?)parameters["1"]));
        Assert.Empty(Run(WithTryCatch(null)));
    }

    [Fact]
    public void An_error_in_a_yielded_routine_ends_the_guarded_one()
    {
        var isDisposed = false;
        IEnumerator Failing()
        {
            yield return null;
            throw new InvalidOperationException("the lamp is out");
        }
        IEnumerator Outer()
        {
            try
            {
                yield return Failing();
                Assert.Fail("goes on after the error");
            }
            finally
            {
                isDisposed = true;
            }
        }
        using var log = new LogLines();
        using var events = new KeptEvents();
        // Run would not step into the yielded routine, so Routine drives this one. The first step
        // stops at the inner null; in the second the inner routine throws, and the guard must
        // dispose Outer without resuming it.
        var routine = new Routine(WithTryCatch(Outer()));
        Assert.True(routine.Step());
        Assert.False(routine.Step());
        Assert.True(isDisposed);
        Assert.Contains("the lamp is out", Assert.Single(log.Errors));
    }

    [Fact]
    public void An_action_waits_for_the_next_frame()
    {
        var isDone = false;
        var routine = AtNextFrame(() => isDone = true);
        Assert.True(routine.MoveNext());
        Assert.False(isDone);
        Assert.False(routine.MoveNext());
        Assert.True(isDone);
    }

    [Fact]
    public async Task A_semaphore_counts_its_waiters()
    {
        var gate = new SemaphoreSlimMonitor(1, 1);
        Assert.True(gate.WaitAsync().IsCompleted);
        Assert.Equal(0, gate.GetWaitingCount());
        var second = gate.WaitAsync();
        Assert.Equal((false, 1), (second.IsCompleted, gate.GetWaitingCount()));
        gate.Release();
        // Release lets the second waiter through, but its task may complete a moment later, so the
        // count is read after awaiting it.
        await second;
        Assert.Equal(0, gate.GetWaitingCount());
        gate.Release();
        Assert.Throws<SemaphoreFullException>(gate.Release);
    }
}
