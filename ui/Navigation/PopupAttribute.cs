using System.Reflection;

namespace MorvellanUI;

/// <summary>
/// Registers a popup under a name. A class may carry several names, each with its own constructor
/// arguments; the first is the default of <see cref="ViewManager.Show{T}"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true, Inherited = false)]
public sealed class PopupAttribute(string name, params object[] arguments) : Attribute
{
    public string Name => name;

    internal static string DefaultName(Type type) =>
        type.GetCustomAttributes<PopupAttribute>().FirstOrDefault()?.Name
        ?? throw new InvalidOperationException($"{type.Name} has no [Popup] attribute");

    /// <summary>Finds all registered popups. A name that is used twice throws.</summary>
    internal static Dictionary<string, Func<PopupBase>> FindAll()
    {
        var factories = new Dictionary<string, Func<PopupBase>>();
        foreach (var type in typeof(PopupBase).Assembly.GetTypes())
        foreach (var entry in type.GetCustomAttributes<PopupAttribute>())
            factories.Add(entry.Name, () => entry.Create(type));
        return factories;
    }

    PopupBase Create(Type type) =>
        (PopupBase)
            Activator.CreateInstance(
                type,
                BindingFlags.OptionalParamBinding | BindingFlags.DoNotWrapExceptions,
                binder: null,
                arguments,
                culture: null
            )!;
}
