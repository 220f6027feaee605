using SkiaSharp;

namespace MorvellanEngine;

/// <summary>the keys that the game knows; text arrives apart from them</summary>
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
}

/// <summary>something that has the keyboard for itself, such as a text field</summary>
public interface IKeyHandler
{
    /// <summary>false leaves the key to the rest of the game</summary>
    bool OnKey(Key key);

    void OnType(string text) { }

    /// <summary>
    /// what an input method is still putting together, and where its cursor stands in it; "" ends
    /// it
    /// </summary>
    void OnCompose(string text, int cursor) { }

    /// <summary>the keyboard went elsewhere</summary>
    void OnUnfocus() { }

    /// <summary>
    /// where text is being written, in units of the screen; input methods open their windows there
    /// </summary>
    SKRect? Writing => null;
}

/// <summary>
/// The keyboard. The window tells it what happens; it takes effect at the beginning of the next
/// frame.
/// </summary>
public static class Keys
{
    static readonly HashSet<Key> held = [],
        wentDown = [];

    /// <summary>also for every repetition of a key that is held</summary>
    public static void Press(Key key) => Inputs.Add(() => Down(key));

    public static void Release(Key key) => Inputs.Add(() => held.Remove(key));

    public static void Type(string text) => Inputs.Add(() => Focus?.OnType(text));

    public static void Compose(string text, int cursor) =>
        Inputs.Add(() => Focus?.OnCompose(text, cursor));

    /// <summary>what has the keyboard now; while it is Writing, the window lets text in</summary>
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

    /// <summary>In this frame, and no widget used it. Escape is the back key.</summary>
    public static bool WentDown(Key key) => wentDown.Contains(key);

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

/// <summary>The window connects it to the clipboard of the system.</summary>
public static class Clipboard
{
    static string kept = "";

    public static Func<string> Read { get; set; } = () => kept;
    public static Action<string> Write { get; set; } = text => kept = text;
}
