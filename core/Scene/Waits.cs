using System.Collections;

namespace MorvellanCore;

public static partial class MorvellanCoreUtil
{
    /// <summary>
    /// The action is dropped when the component is inactive now or before the next frame.
    /// </summary>
    public static void AtNextFrame(Behaviour component, Action? action)
    {
        if (component.IsActive)
            component.StartRoutine(AtNextFrame(action));
    }

    /// <summary>a motion of nothing, to be waited for or to carry an ending</summary>
    public static Tween Wait(float second) => Tween.Run(second, static _ => { });

    /// <summary>until the object is gone; cancelled when the behaviour is gone before it</summary>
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

    /// <summary>null when there is no such resource</summary>
    public static Task<T?> LoadResourceAsync<T>(string path)
        where T : class => Resources.LoadAsync<T>(path);
}
