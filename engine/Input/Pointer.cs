namespace MorvellanEngine;

/// <summary>
/// The one pointer, the mouse. The window tells it what happens, in pixels; at the beginning of the
/// next frame that reaches the nodes under it. Code that polls may ask what happened in this frame.
/// </summary>
public static class Pointer
{
    /// <summary>units that a notch of the wheel moves a list</summary>
    const float Notch = 160;

    static readonly bool[] held = new bool[3],
        wentDown = new bool[3],
        wentUp = new bool[3];
    static Gesture? gesture;

    public static void Press(float x, float y, PointerButton button = PointerButton.Primary) =>
        Inputs.Add(() => Down((x, y), button));

    public static void Move(float x, float y) => Inputs.Add(() => MoveTo((x, y)));

    public static void Release(float x, float y, PointerButton button = PointerButton.Primary) =>
        Inputs.Add(() => Up((x, y), button));

    /// <summary>notches to the right and away from the player</summary>
    public static void Wheel(float right, float up) => Inputs.Add(() => Turn((-right, up)));

    /// <summary>in units of the screen</summary>
    public static Vec2 Position { get; private set; }

    /// <summary>in pixels of the window</summary>
    public static Vec2 Pixels { get; private set; }

    /// <summary>in this frame</summary>
    public static bool WentDown(PointerButton button = PointerButton.Primary) =>
        wentDown[(int)button];

    /// <summary>in this frame</summary>
    public static bool WentUp(PointerButton button = PointerButton.Primary) => wentUp[(int)button];

    public static bool IsHeld(PointerButton button = PointerButton.Primary) => held[(int)button];

    /// <summary>
    /// the widget that was pressed last, none when the last press hit something else
    /// </summary>
    public static Widget? Selected
    {
        get => field.Exists() ? field : null;
        private set;
    }

    /// <summary>everything touchable under the pointer, from the uppermost down</summary>
    public static List<Node> Hits => HitsAt(Position);

    public static List<Node> HitsAt(Vec2 point)
    {
        var hits = new List<Node>();
        for (int i = Loop.Scenes.Count - 1; i >= 0; i--)
            Loop.Scenes[i].Collect(point, hits);
        return hits;
    }

    /// <summary>
    /// Ends a press that began on this node or in it, without a click: it is about to show
    /// something else.
    /// </summary>
    public static void LetGo(Node node) => gesture?.LetGo(node);

    internal static void BeginFrame()
    {
        Array.Clear(wentDown);
        Array.Clear(wentUp);
    }

    internal static void EndInputs() => gesture?.Watch();

    internal static void Reset()
    {
        BeginFrame();
        Array.Clear(held);
        gesture = null;
        Selected = null;
    }

    static Node? Uppermost => Hits.FirstOrDefault();

    static void Down(Vec2 pixels, PointerButton button)
    {
        MoveTo(pixels);
        held[(int)button] = wentDown[(int)button] = true;
        if (button != PointerButton.Primary)
            return;
        gesture?.Release(null);
        var target = Uppermost;
        Selected = target?.FindAbove<Widget>();
        gesture = new(new(target, Position));
    }

    static void MoveTo(Vec2 pixels)
    {
        Pixels = pixels;
        Position = Screen.FromPixels(pixels);
        gesture?.Move(Position);
    }

    static void Up(Vec2 pixels, PointerButton button)
    {
        MoveTo(pixels);
        if (!held[(int)button])
            return;
        held[(int)button] = false;
        wentUp[(int)button] = true;
        if (button != PointerButton.Primary)
            return;
        var released = gesture;
        gesture = null;
        released?.Release(Uppermost);
    }

    static void Turn(Vec2 notches)
    {
        var turn = notches * Notch;
        var target = Uppermost;
        var wheel = new PointerEvent(target, Position) { Position = Position + turn, Delta = turn };
        // A list that stands alone keeps what runs across it, so that any wheel moves it.
        var taker =
            Handling.Nearest<IWheelHandler>(target, handler => handler.Takes(wheel))
            ?? Handling.Nearest<IWheelHandler>(target);
        taker.Send<IWheelHandler>(handler => handler.OnWheel(wheel));
    }
}
