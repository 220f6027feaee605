using System.Collections;

namespace MorvellanCore;

/// <summary>
/// Routines run up to their next yield once a frame. A combined routine passes on what its parts
/// yield, so that their waits hold, and clears them up when it is released early.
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
    /// Steps all of them once a frame, whatever they yield, until none of them goes on.
    /// </summary>
    public static IEnumerator Concurrent(IEnumerable<IEnumerator> enumerators)
    {
        var routines = enumerators.ToArray();
        try
        {
            bool goesOn;
            do
            {
                goesOn = false;
                foreach (var routine in routines)
                    goesOn |= routine.MoveNext();
                yield return null;
            } while (goesOn);
        }
        finally
        {
            foreach (var routine in routines)
                (routine as IDisposable)?.Dispose();
        }
    }

    /// <summary>
    /// An error, also one in a routine that it yields, ends it and is reported with the parameters
    /// as they stand then.
    /// </summary>
    public static IEnumerator WithTryCatch(IEnumerator? enumerator, List<string>? parameters = null)
    {
        var hasFailed = false;
        return Guard(enumerator ?? Concat());

        IEnumerator Guard(IEnumerator routine)
        {
            using var release = routine as IDisposable;
            while (GoesOn(routine))
                yield return routine.Current is IEnumerator inner ? Guard(inner) : routine.Current;
        }

        bool GoesOn(IEnumerator routine)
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

    static void ReportFailure(Exception error, List<string> parameters)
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
