using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Morvellan.Drivers;

/// <summary>Reads, clicks and waits in a headless game the way a player does.</summary>
public static partial class Playing
{
    /// <summary>Every active node or component of this type in all open scenes.</summary>
    public static IEnumerable<T> OnScreen<T>()
        where T : class => Loop.Scenes.SelectMany(scene => scene.All<T>());

    /// <summary>Whether any label on screen contains this text.</summary>
    public static bool Says(string text) =>
        OnScreen<Label>().Any(label => label.Text.Contains(text));

    /// <summary>The sounds of this node that go on until they are stopped. Music belongs to the player.</summary>
    public static IEnumerable<AudioSource> SoundsOfWaiting(Node node) =>
        from source in node.Components.OfType<AudioSource>()
        where source is { Loop: true, IsPlaying: true }
        where node.FindAbove<SoundPlayer>() == null
        select source;

    /// <summary>Whether anything of a screen is neither transparent nor without a size.</summary>
    public static bool IsSeen(Showable screen) =>
        SeenNode
            .All()
            .Find(it => it.Node == screen)
            ?.Branch.Any(it =>
                it.Node is Cutout && !it.IsGone && it.Visible is { Width: > 0, Height: > 0 }
            ) == true;

    /// <summary>
    /// The texts that cannot be read, each with its fault and place. Those that are still to fade
    /// in count too.
    /// </summary>
    public static IEnumerable<(Label Label, string Fault)> UnreadableTexts() =>
        from label in OnScreen<Label>()
        let fault = label.Text.Contains("{[") ? "Raw parameter"
        : label.IsCutOff ? "Cut off"
        // The ending of a round's number is small on purpose.
        : label.SmallestSize < Fonts.MinSize - .01f && label.Name != "RoundText"
            ? $"Too small at {label.SmallestSize:0.#}"
        : CountedFromZero.IsMatch(label.Text) ? "Counted from 0"
        : null
        where fault != null
        select (
            label,
            $"{fault} in {label.Parent!.Name} ({label.Width} x {label.Height}): {label.Text}"
        );

    /// <summary>
    /// The middle of what the hand shows of a card, or null while the pointer cannot reach it.
    /// </summary>
    public static Vec2? PlaceOf(SpellCore card)
    {
        var hand = OnScreen<SpellBookScrollView>().Single();
        float y = Headless.Middle(hand).Y;
        Vec2[] shown =
        [
            .. from i in Enumerable.Range(0, Screen.Width / 4)
            let point = new Vec2(4 * i, y)
            let hit = Pointer.HitsAt(point).FirstOrDefault()
            where hit != hand && hit?.All<Spell>().Any(print => print.GetCore() == card) == true
            select point,
        ];
        return shown is [] ? null : shown[shown.Length / 2];
    }

    extension(Headless game)
    {
        /// <summary>
        /// Runs frames until the condition holds, and throws if that takes more game time than
        /// <paramref name="seconds"/>. A <paramref name="step"/> replaces the single frame between
        /// two checks.
        /// </summary>
        public void RunUntil(
            Func<bool> condition,
            float seconds = 10,
            Action? step = null,
            [CallerArgumentExpression(nameof(condition))] string description = ""
        )
        {
            for (double limit = Clock.RealNow + seconds; !condition(); )
            {
                if (Clock.RealNow > limit)
                    throw new TimeoutException($"Still false after {seconds} s: {description}");
                long frame = Clock.Frame;
                step?.Invoke();
                if (Clock.Frame == frame)
                    game.Step();
            }
        }

        /// <summary>
        /// Points at the part of a card that the hand shows, and returns that place.
        /// </summary>
        public Vec2 PointAt(SpellCore card)
        {
            Vec2? place = null;
            // A new card is painted first.
            game.RunUntil(() => (place = PlaceOf(card)) != null);
            game.Move(place!.Value);
            return place.Value;
        }

        /// <summary>
        /// Runs frames until the condition holds, while another thread or process does the work.
        /// </summary>
        public void WaitInRealTime(
            Func<bool> condition,
            [CallerArgumentExpression(nameof(condition))] string description = ""
        ) => game.RunUntil(condition, seconds: 200, () => Thread.Sleep(5), description);

        /// <summary>Runs frames until the task has ended, and throws if it has failed.</summary>
        public void WaitInRealTime(Task task)
        {
            game.WaitInRealTime(() => task.IsCompleted);
            task.GetAwaiter().GetResult();
        }

        public T WaitInRealTime<T>(Task<T> task)
        {
            game.WaitInRealTime((Task)task);
            return task.Result;
        }

        /// <summary>Clicks like a player, who first sees what there is to click.</summary>
        public void Click(Vec2 at)
        {
            game.See(() => at);
            game.Press(at);
            game.Release(at);
        }

        /// <summary>
        /// Clicks at the node's centre. A node that covers that point gets the click instead.
        /// </summary>
        public void Click(Node node)
        {
            game.See(() => Headless.Middle(node));
            game.Click(Headless.Middle(node));
        }

        /// <summary>Clicks again before a player can see what the first click has done.</summary>
        public void DoubleClick(Vec2 at)
        {
            game.Click(at);
            game.Run(.1f);
            game.Press(at);
            game.Release(at);
        }

        /// <summary>Clicks on in one place without looking, as to hurry the game.</summary>
        public void Hurry(Vec2 at, int clicks = 1, float rhythm = .45f)
        {
            for (int i = 0; i < clicks; i++)
            {
                game.Press(at);
                game.Run(.08f);
                game.Release(at);
                game.Run(rhythm - .08f);
            }
        }

        /// <summary>Holds a node until it explains itself, and reads that.</summary>
        public void Hold(Node node)
        {
            var at = Headless.Middle(node);
            game.Press(at);
            game.Run(.8f);
            game.Release(at);
            game.Run(.5f);
        }

        /// <summary>
        /// Waits while the game takes a click at this place for one that was meant for something
        /// else. What never comes to rest is clicked all the same.
        /// </summary>
        public void See(Func<Vec2> place)
        {
            for (double limit = Clock.RealNow + 2; Clock.RealNow < limit; game.Step())
                if (!Pointer.IsTooEarlyAt(place()))
                    return;
        }

        /// <summary>Presses the back key only when the game takes what it closes for seen.</summary>
        public void Press(Key key)
        {
            while (key == Key.Escape && ViewManager.Instance?.IsBackTooEarly() == true)
                game.Step();
            Keys.Press(key);
            Keys.Release(key);
            game.Step();
        }

        /// <summary>
        /// Clicks the enabled widget that shows this text, term or picture path. Waits until there
        /// is exactly one that the pointer can reach and no view or popup is in transition.
        /// </summary>
        public void Click(string shown)
        {
            game.RunUntil(
                () => !IsInTransition && Reachable(shown).Count() == 1,
                description: $"exactly one widget that shows \"{shown}\" can be clicked"
            );
            game.Click(Reachable(shown).Single());
        }
    }

    public static bool IsInTransition =>
        OnScreen<Showable>().Any(it => it.Visibility is EVisibility.Showing or EVisibility.Hiding);

    /// <summary>Opens the game as on a later launch, which has no opening story.</summary>
    public static void OpenAtTitle()
    {
        SettingSaveClass.Load();
        GameScene.Open();
    }

    /// <summary>Opens the title and signs a guest in, which the title must not do as well.</summary>
    public static Headless SignInAtTitle(this Headless game)
    {
        OpenAtTitle();
        SettingSaveClass.Instance!.autoLogin = false;
        game.WaitInRealTime(AccountSession.Login(FirebaseAuth.ELoginType.Anonymous));
        SettingSaveClass.Instance.autoLogin = true;
        return game;
    }

    [GeneratedRegex(@"\b(Act|Day|Page|Place|Round|Turn|Week) 0\b")]
    private static partial Regex CountedFromZero { get; }

    static IEnumerable<Widget> Reachable(string shown) =>
        OnScreen<Widget>()
            .Where(widget => widget.Interactable && Shows(widget, shown) && IsUncovered(widget));

    static bool Shows(Node node, string shown) =>
        node.All<Label>().Any(label => label.Text == shown || label.Term == shown)
        || node.All<Picture>().Any(picture => picture.Path == shown);

    internal static bool IsUncovered(Widget widget) =>
        Pointer.HitsAt(Headless.Middle(widget)).FirstOrDefault()?.FindAbove<Widget>() == widget;
}
