using System.Reflection;

namespace MorvellanEngine;

/// <summary>A handler for a C# event, which its behaviour attaches and detaches.</summary>
/// <param name="Source">The object that raises the event, or the type of a static event.</param>
/// <param name="Event">The event of the source.</param>
/// <param name="Handler">A delegate of the event's own type.</param>
/// <param name="Resumes">Whether it is attached again each time the behaviour is enabled.</param>
sealed record Subscription(object Source, EventInfo Event, Delegate Handler, bool Resumes)
{
    /// <summary>Throws if the source has no such event or the handler does not fit it.</summary>
    public static Subscription To(object source, string name, Delegate handler, bool resumes)
    {
        var type = source as Type ?? source.GetType();
        var found =
            type.GetEvent(name) ?? throw new ArgumentException($"{type.Name} has no event {name}");
        var wanted = found.EventHandlerType!;
        var fitted = wanted.IsInstanceOfType(handler)
            ? handler
            : Delegate.CreateDelegate(wanted, handler, "Invoke", false, throwOnBindFailure: false)
                ?? throw new ArgumentException($"The handler does not fit {type.Name}.{name}");
        return new(source, found, fitted, resumes);
    }

    object? Instance => Source is Type ? null : Source;

    public void Attach() => Event.AddEventHandler(Instance, Handler);

    public void Detach() => Event.RemoveEventHandler(Instance, Handler);
}
