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

    /// <summary>The scenes that play the game, rather than lay out pieces of it.</summary>
    public static IEnumerable<string> Played =>
        Names.Where(name => methods[name].GetParameters() is not []);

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

    /// <summary>Whether a press on this place is meant to have no effect in a scene.</summary>
    public static bool IsIdle(string name, string place) =>
        methods[name].GetCustomAttributes<IdleAttribute>().Any(idle => place.Contains(idle.Place));

    public static string[] IntendedFaults(string name) =>
        methods[name].GetCustomAttribute<IntendedFaultAttribute>()?.Texts ?? [];
}

/// <summary>
/// Marks a scene in which a press on some buttons has no effect. Name a part of their place, as the
/// failing test does, and the reason.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
#pragma warning disable CS9113 // The reason is for the reader.
sealed class IdleAttribute(string place, string reason) : Attribute
#pragma warning restore CS9113
{
    public string Place => place;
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
