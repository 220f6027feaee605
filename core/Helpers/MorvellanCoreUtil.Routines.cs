using System.Collections;

namespace MorvellanCore;

/// <summary>
/// Helpers for routines, which advance to their next yield once per frame. Concat and WithTryCatch
/// pass on what their parts yield, so waits still work. Disposing a combined routine early disposes
/// its running parts.
/// </summary>
public static partial class MorvellanCoreUtil
{
    public static IEnumerator Concat(IEnumerator iter, params IEnumerator[] enumerators) =>
        Concat([iter, .. enumerators]);

    public static IEnumerator Concat(params IEnumerator[] enumerators) =>
        Concat((IEnumerable<IEnumerator>)enumerators);

    public static IEnumerator Concat(IEnumerable<IEnumerator> enumerators)
    {
        foreach (var routine in enumerators)
            using (routine as IDisposable)
                while (routine.MoveNext())
                    yield return routine.Current;
    }

    /// <summary>
    /// Steps all routines once per frame, ignoring what they yield, until all have finished.
    /// </summary>
    public static IEnumerator Concurrent(IEnumerable<IEnumerator> enumerators)
    {
        var routines = enumerators.ToArray();
        try
        {
            bool isRunning;
            do
            {
                isRunning = false;
                foreach (var routine in routines)
                    isRunning |= routine.MoveNext();
                yield return null;
            } while (isRunning);
        }
        finally
        {
            foreach (var routine in routines)
                (routine as IDisposable)?.Dispose();
        }
    }

    /// <summary>
    /// Ends the routine on an exception, including one from a nested routine, and reports the
    /// exception with the current parameters.
    /// </summary>
    public static IEnumerator WithTryCatch(IEnumerator? enumerator, List<string>? parameters = null)
    {
        var hasFailed = false;
        return Guard(enumerator ?? Concat());

        IEnumerator Guard(IEnumerator routine)
        {
            using var release = routine as IDisposable;
            while (TryStep(routine))
                yield return routine.Current is IEnumerator inner ? Guard(inner) : routine.Current;
        }

        bool TryStep(IEnumerator routine)
        {
            try
            {
                return !hasFailed && routine.MoveNext();
            }
            catch (Exception error)
            {
                hasFailed = true;
                ReportFailure(error, parameters ?? []);
                return false;
            }
        }
    }

    /// <summary>Logs an exception and sends it to analytics, with its breadcrumbs.</summary>
    public static void ReportFailure(Exception error, List<string> parameters)
    {
        const string name = "c_CoroutineException";
        var numbered = parameters.Select((value, i) => (i.ToString(), (object)value));
        Analytics.LogEvent(name, [("ex", error.ToString()), .. numbered]);
        LogError($"{name}\n{error}\n" + string.Concat(parameters.Select(value => value + "\n")));
    }

    public static IEnumerator AtNextFrame(Action? action)
    {
        yield return null;
        action?.Invoke();
    }
}
