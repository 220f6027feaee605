using System.Runtime.CompilerServices;

namespace MorvellanUI;

/// <summary>
/// Installs the theme before any other code of a program runs. Directory.Build.targets compiles
/// this file into every program that uses the UI library, and not into the library itself, whose
/// initializer would not run until its first type is used.
/// </summary>
static class ThemeInstaller
{
    [ModuleInitializer]
    internal static void Install() => Theme.Current = new PaperTheme();
}
