using SkiaSharp;

namespace MorvellanEngine;

/// <summary>The keys that the engine distinguishes. Typed text is reported separately.</summary>
public enum Key
{
    Other,
    Escape,
    Enter,
    Tab,
    Backspace,
    Delete,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    Shift,
    Control,
    Space,
    A,
    C,
    V,
    X,
    F1,
    F2,
    F3,
    F5,
    F6,
}

/// <summary>An object that can take keyboard focus, such as a text field.</summary>
public interface IKeyHandler
{
    /// <summary>Returns false to leave the key to the rest of the game.</summary>
    bool OnKey(Key key);

    void OnType(string text) { }

    /// <summary>
    /// Receives an input method's unfinished text and its cursor position. An empty text ends the
    /// composition.
    /// </summary>
    void OnCompose(string text, int cursor) { }

    /// <summary>Called when this handler loses keyboard focus.</summary>
    void OnUnfocus() { }

    /// <summary>
    /// The screen area where text is being entered, or null. Input methods open their windows
    /// there.
    /// </summary>
    SKRect? Writing => null;
}

/// <summary>
/// The keyboard state. Events from the window take effect at the start of the next frame.
/// </summary>
public static class Keys
{
    static readonly HashSet<Key> held = [],
        wentDown = [];

    /// <summary>Also called for every auto-repeat of a held key.</summary>
    public static void Press(Key key) => Inputs.Add(() => Down(key));

    public static void Release(Key key) => Inputs.Add(() => held.Remove(key));

    public static void Type(string text) => Inputs.Add(() => Focus?.OnType(text));

    public static void Compose(string text, int cursor) =>
        Inputs.Add(() => Focus?.OnCompose(text, cursor));

    /// <summary>
    /// The handler with keyboard focus. The window accepts text input while its Writing is not
    /// null.
    /// </summary>
    public static IKeyHandler? Focus
    {
        get;
        set
        {
            if (field == value)
                return;
            var old = field;
            field = value;
            old?.OnUnfocus();
        }
    }

    /// <summary>
    /// Whether the key was pressed in this frame and no widget handled it. Escape is the back key.
    /// </summary>
    public static bool WentDown(Key key) => wentDown.Contains(key);

    /// <summary>Whether any key was pressed in this frame and no widget handled it.</summary>
    public static bool AnyWentDown => wentDown.Count > 0;

    public static bool IsHeld(Key key) => held.Contains(key);

    internal static void BeginFrame() => wentDown.Clear();

    internal static void Reset()
    {
        held.Clear();
        wentDown.Clear();
        Focus = null;
    }

    static void Down(Key key)
    {
        bool isNew = held.Add(key);
        if (Focus?.OnKey(key) != true && isNew)
            wentDown.Add(key);
    }
}

/// <summary>An in-memory clipboard until the window connects it to the system's.</summary>
public static class Clipboard
{
    static string contents = "";

    public static Func<string> Read { get; set; } = () => contents;
    public static Action<string> Write { get; set; } = text => contents = text;
}
