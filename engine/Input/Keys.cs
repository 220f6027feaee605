using SkiaSharp;

namespace MorvellanEngine;

/// the keys that the game knows; text arrives apart from them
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

/// something that has the keyboard for itself, such as a text field
public interface IKeyHandler
{
    /// false leaves the key to the rest of the game
    bool OnKey(Key key);

    void OnType(string text) { }

    /// what an input method is still putting together, and where its cursor stands in it; "" ends
    /// it
    void OnCompose(string text, int cursor) { }

    /// the keyboard went elsewhere
    void OnUnfocus() { }

    /// where text is being written, in units of the screen; input methods open their windows there
    SKRect? Writing => null;
}

/// The keyboard. The window tells it what happens; it takes effect at the beginning of the next
/// frame.
public static class Keys
{
    static readonly HashSet<Key> held = [],
        wentDown = [];

    // ---- what the window calls

    /// also for every repetition of a key that is held
    public static void Press(Key key) => Inputs.Add(() => Down(key));

    public static void Release(Key key) => Inputs.Add(() => held.Remove(key));

    public static void Type(string text) => Inputs.Add(() => Focus?.OnType(text));

    public static void Compose(string text, int cursor) =>
        Inputs.Add(() => Focus?.OnCompose(text, cursor));

    // ---- what code may ask

    /// what has the keyboard now; while it is Writing, the window lets text in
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

    /// In this frame, and no widget used it. Escape is the back key.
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

/// The window connects it to the clipboard of the system.
public static class Clipboard
{
    static string kept = "";

    public static Func<string> Read { get; set; } = () => kept;
    public static Action<string> Write { get; set; } = text => kept = text;
}
