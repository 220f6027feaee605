/*
 * Forwards messages to the engine's log at three levels, with LogFormat filling in its arguments
 * first by culture-invariant rules.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Runtime.CompilerServices;
using EngineLog = MorvellanEngine.Log;

namespace MorvellanCore;

public static partial class MorvellanCoreUtil
{
    public static void Log(string msg) => EngineLog.Info(msg);

    public static void LogWarning(string msg) => EngineLog.Warning(msg);

    public static void LogError(string msg) => EngineLog.Error(msg);

    public static void LogFormat(string format, params object?[] args) =>
        EngineLog.Info(string.Format(CultureInfo.InvariantCulture, format, args));

    /// <summary>Does nothing. Point a log call here to silence it without removing it.</summary>
    [SuppressMessage("Style", "IDE0060", Justification = "The signature matches that of Log.")]
    public static void LogIgnore(string msg) { }

    /// <summary>
    /// The compiler fills in the caller's member name at the call site, so call it without an
    /// argument. Inside a lambda it gives the enclosing member.
    /// </summary>
    public static string GetCurrentMethod([CallerMemberName] string caller = "") => caller;
}
