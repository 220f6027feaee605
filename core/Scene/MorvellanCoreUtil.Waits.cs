using System.Collections;

namespace MorvellanCore;

public static partial class MorvellanCoreUtil
{
    /// <summary>
    /// Runs the action in the next frame, unless the component is inactive now or becomes inactive
    /// before then.
    /// </summary>
    public static void AtNextFrame(Behaviour component, Action? action)
    {
        if (component.IsActive)
            component.StartRoutine(AtNextFrame(action));
    }

    /// <summary>An empty tween, to await or to attach a callback to.</summary>
    public static Tween Wait(float second) => Tween.Run(second, static _ => { });

    /// <summary>
    /// Waits until the node is destroyed. The wait is cancelled if the behaviour is destroyed
    /// first.
    /// </summary>
    public static Task Wait(Behaviour behaviour, Node gameObject) =>
        gameObject.Exists()
            ? Frames.Until(() => !gameObject.Exists(), behaviour.Gone)
            : Task.CompletedTask;

    public static IEnumerator CoWait(Node? gameObject, Action? endCallback)
    {
        while (gameObject.Exists())
            yield return null;
        endCallback?.Invoke();
    }

    /// <summary>Loads a resource. The result is null if the resource does not exist.</summary>
    public static Task<T?> LoadResourceAsync<T>(string path)
        where T : class => Resources.LoadAsync<T>(path);
}
