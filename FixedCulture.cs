using System.Globalization;
using System.Runtime.CompilerServices;

/// <summary>
/// Makes numbers, dates and comparisons the same on every system, in all threads. The first language
/// and country still come from the system. Directory.Build.props compiles this file into every
/// program, before its other files, so that no other code runs earlier.
/// </summary>
static class FixedCulture
{
    [ModuleInitializer]
    internal static void Install()
    {
        // The first call stores the system's region, which later ones would take from the culture.
        _ = RegionInfo.CurrentRegion;
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
    }
}
