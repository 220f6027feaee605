using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace MorvellanCore;

/// <summary>Marks the steps of start-up and login. The calls record nothing.</summary>
public static class CallLogger
{
    [SuppressMessage("Style", "IDE0060", Justification = "Call tracing is switched off.")]
    public static void LogCall(
        [CallerFilePath] string filePath = "",
        [CallerLineNumber] int lineNumber = 0
    ) { }

    public static void PrintSummary() { }
}
