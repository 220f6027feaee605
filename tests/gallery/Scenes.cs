using System.Reflection;

namespace Morvellan.Gallery;

/// <summary>
/// Finds the gallery's scenes. A scene is a public static method of a public class that either
/// takes nothing and returns a <see cref="Node"/>, or takes a <see cref="Headless"/> and plays it.
/// The caller chooses the language.
/// </summary>
public static class Scenes
{
    static readonly Dictionary<string, MethodInfo> methods = typeof(Scenes)
        .Assembly.GetExportedTypes()
        .SelectMany(type => type.GetMethods(BindingFlags.Public | BindingFlags.Static))
        .Where(method =>
            method.GetParameters() is []
                ? method.ReturnType == typeof(Node)
                : method.GetParameters() is [var only] && only.ParameterType == typeof(Headless)
        )
        .ToDictionary(method => method.Name, StringComparer.OrdinalIgnoreCase);

    public static IEnumerable<string> Names => methods.Keys.Order();

    public static bool Contains(string name) => methods.ContainsKey(name);

    /// <summary>Opens a scene and runs it up to the moment that it is meant to show.</summary>
    public static void Open(string name, Headless game)
    {
        var method = methods[name];
        if (method.GetParameters() is [])
        {
            game.Open(method.CreateDelegate<Func<Node>>()());
            game.Run(1);
        }
        else
            method.CreateDelegate<Action<Headless>>()(game);
    }

    public static string[] IntendedFaults(string name) =>
        methods[name].GetCustomAttribute<IntendedFaultAttribute>()?.Texts ?? [];
}

/// <summary>
/// Marks a scene that shows a cut-off text or a raw parameter on purpose, in the labels that
/// contain one of these texts.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class IntendedFaultAttribute(params string[] texts) : Attribute
{
    public string[] Texts => texts;
}
