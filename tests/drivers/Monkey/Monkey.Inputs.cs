/*
 * Builds the random inputs that the monkey plays on the game. RandomInput draws a point with Aim,
 * then rolls for what to do there or for an input that needs no point, such as a key or a resize.
 * Aim and Search share the counts in aimed, which steer both towards the kinds of widget that were
 * picked least. TryLoadout offers its own inputs instead, one part of the loadout per call, until
 * none is left.
 */
namespace Morvellan.Drivers;

partial class Monkey
{
    /// <summary>
    /// The dice are rolled while an input is built, so the description already names what Make will
    /// do. A point is fixed then too, whereas ScrollTo looks up where its widget stands only when
    /// Make runs.
    /// </summary>
    readonly record struct Input(string Description, Action Make);

    static readonly string[] texts =
    [
        "moth@example.org",
        "candle wax",
        "12",
        "책",
        "\"<b>{0}",
        " ",
    ];

    /// <summary>How often each kind of widget was aimed at. The rarest are preferred.</summary>
    readonly Dictionary<string, int> aimed = [];

    /// <summary>The parts of the loadout that have been opened.</summary>
    readonly HashSet<string> triedLoadout = [];
    bool hasTriedLoadout;

    Input RandomInput()
    {
        // Drawn even for inputs that ignore it, so a widget's count also rises when the roll gives
        // Escape.
        var at = Aim(out string aim);
        int roll = dice.Next(1000);
        // Each limit is the end of a share of 1000: clicks get 640, double clicks 670 - 640 = 30,
        // and a restart the last 4.
        return roll switch
        {
            < 640 => new($"Click {aim}", () => game.Click(at)),
            < 670 => new($"Double click {aim}", () => game.DoubleClick(at)),
            < 770 => Drag(at, aim),
            < 800 => new($"Hold {aim}", () => Hold(at)),
            < 830 => Wheel(at, aim),
            < 850 => Search(),
            < 880 => new($"Move to {aim}", () => game.Move(at)),
            < 940 => new("Escape", () => game.Press(Key.Escape)),
            < 960 => PressAnyKey(),
            < 985 => Type(),
            < 990 => new("Leave the window", Pointer.Leave),
            < 993 => Resize(),
            < 996 => MoveClock(),
            _ => new("Restart the game", Launch),
        };
    }

    void Hold(Vec2 at)
    {
        game.Press(at);
        game.Run(.6f, frame: .1f);
        game.Release(at);
    }

    Input Drag(Vec2 from, string aim)
    {
        // A second widget aimed at here raises its count too.
        var to = dice.Next(2) == 0 ? Anywhere() : Aim(out _);
        int frames = 1 + dice.Next(6);
        return new($"Drag {aim} to {Text(to)}", () => game.Drag(from, to, frames));
    }

    Input Wheel(Vec2 at, string aim)
    {
        int notches = dice.Next(-6, 7);
        return new($"Wheel {notches} at {aim}", () => game.Wheel(at, notches));
    }

    /// <summary>Clicks a widget that was seldom aimed at, and scrolls to it if it is out of view.</summary>
    Input Search()
    {
        Widget[] widgets = [.. (PlayedRun.Popup?.All<Widget>() ?? Playing.OnScreen<Widget>())];
        if (widgets is [])
            return new("Nothing to scroll to", () => game.Step());
        // GetItems may draw the same widget repeatedly. With counts 4, 0, 2, 0 and 7 the second
        // one wins, as MinBy keeps the first of equals.
        var rare = dice.GetItems(widgets, 5).MinBy(it => aimed.GetValueOrDefault(KindOf(it)))!;
        aimed[KindOf(rare)] = aimed.GetValueOrDefault(KindOf(rare)) + 1;
        return new($"Scroll to {KindOf(rare)}", () => ScrollTo(rare));
    }

    /// <summary>
    /// Opens each part of the loadout once. They stand far down on the second page before a new run,
    /// which random input leaves too soon.
    /// </summary>
    Input? TryLoadout()
    {
        if (hasTriedLoadout || PlayedRun.Popup is not PopupDifficulty { isStart: true } preparation)
            return null;
        var loadout = preparation.Find<GameSettingPanel>();
        // Without the panel, the button that leads to it is next. With it, Add is false for names
        // already tried, so the search stops at the first new one and records it before it is
        // clicked.
        var next =
            loadout == null
                ? preparation.All<PaperButton>().FirstOrDefault(IsNext)
                : loadout.All<PaperButton>().FirstOrDefault(part => triedLoadout.Add(part.Name));
        // Only a panel with no new part ends the search; a missing button leaves it open for a
        // later call.
        hasTriedLoadout = loadout != null && next == null;
        return next == null ? null : new($"Scroll to {KindOf(next)}", () => ScrollTo(next));

        static bool IsNext(PaperButton button) =>
            button.Find<Label>() is { Term: "PopupDifficulty/#Next" };
    }

    void ScrollTo(Widget widget)
    {
        Vec2 middle = Screen.Size / 2;
        // A widget at 800 with the middle at 240 gives (240 - 800) / 160 = -3.5 notches. Beyond 12
        // notches, one call may not bring it into view, and then nothing is clicked.
        float notches = Math.Clamp((middle.Y - Headless.Middle(widget).Y) / 160, -12, 12);
        game.Wheel(middle, notches);
        game.Run(.5f, frame: .1f);
        if (Playing.IsUncovered(widget))
            game.Click(widget);
    }

    Input PressAnyKey()
    {
        var key = Enum.GetValues<Key>()[dice.Next(Enum.GetValues<Key>().Length)];
        return new($"{key}", () => game.Press(key));
    }

    Input Type()
    {
        string text = texts[dice.Next(texts.Length)];
        return new($"Type {text}", () => game.Type(text));
    }

    Input Resize()
    {
        var (width, height) = windows[dice.Next(windows.Length)];
        return new($"Resize to {width} x {height}", () => Screen.Resize((int)width, (int)height));
    }

    Input MoveClock()
    {
        int hours = dice.Next(4) switch
        {
            0 => -1,
            1 => 1 + dice.Next(12),
            2 => 24,
            _ => 24 * 7,
        };
        return new($"Move the clock by {hours} h", () => time.Advance(hours * 3600));
    }

    Vec2 Anywhere() => (dice.Next(Screen.Width), dice.Next((int)Screen.Size.Y));

    /// <summary>
    /// Returns a point anywhere, or more often one on a widget that can be pressed.
    /// </summary>
    Vec2 Aim(out string description)
    {
        Widget? chosen = null;
        string chosenKind = "";
        int fewest = int.MaxValue;
        if (dice.Next(5) > 0)
        {
            // With a popup open, a fifth of these aims still consider the whole screen.
            var page = dice.Next(5) > 0 ? (Node?)PlayedRun.Popup : null;
            Widget[] widgets =
            [
                .. (page?.All<Widget>() ?? Playing.OnScreen<Widget>()).Where(it => it.Interactable),
            ];
            for (int i = 0; i < 5 && widgets.Length > 0; i++)
            {
                var widget = widgets[dice.Next(widgets.Length)];
                string kind = KindOf(widget);
                int count = aimed.GetValueOrDefault(kind);
                // Covered widgets are passed over. If all five draws fail, the aim falls back to a
                // random point.
                if (count < fewest && Playing.IsUncovered(widget))
                    (chosen, chosenKind, fewest) = (widget, kind, count);
            }
        }
        if (chosen == null)
        {
            var point = Anywhere();
            description = Text(point);
            return point;
        }
        // Here fewest is the count of the chosen kind.
        aimed[chosenKind] = fewest + 1;
        description = chosenKind;
        return Headless.Middle(chosen);
    }

    static string Text(Vec2 point) => $"({point.X:0}, {point.Y:0})";

    /// <summary>
    /// This is the key of aimed, so widgets with equal names and label terms share one count.
    /// </summary>
    static string KindOf(Widget widget) =>
        $"{widget.FindAbove<Showable>()?.Name}/{widget.Name} {widget.Find<Label>() switch
        {
            null => "",
            { Term: "" } label => label.Text,
            var label => label.Term,
        }}".TrimEnd();
}
