using System.Reflection;

namespace Morvellan.Drivers;

/// <summary>Which members the checks read by reflection.</summary>
public static class Members
{
    /// <summary>Everything that a type declares itself, whoever may see it.</summary>
    public const BindingFlags Declared = OfInstance | BindingFlags.Static;

    /// <summary>The same without static members.</summary>
    public const BindingFlags OfInstance =
        BindingFlags.Instance
        | BindingFlags.Public
        | BindingFlags.NonPublic
        | BindingFlags.DeclaredOnly;
}
