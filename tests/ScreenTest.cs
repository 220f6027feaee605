namespace Morvellan.Tests;

/// <summary>
/// The base of screen tests: a headless game and a seeded run. Click with <c>game.Click("Yes")</c>
/// and wait with <c>game.RunUntil(...)</c>; both fail after a bounded time.
/// </summary>
public abstract class ScreenTest(Player? run = null) : RunTest(run)
{
    protected readonly Headless game = new(270, 480);

    /// <summary>The texts of all active labels.</summary>
    protected static string[] Texts => [.. Playing.OnScreen<Label>().Select(label => label.Text)];

    protected static bool Shows(params string[] texts) => texts.All(Texts.Contains);

    /// <summary>
    /// What a player sees on a node: its texts without markup, the paths of its pictures, and its orbs.
    /// </summary>
    protected static string SeenOn(Node node) =>
        string.Join(
            " | ",
            node.All<Node>()
                .Select(it =>
                    it switch
                    {
                        Label { Text: not "" } label => Markup.Plain(label.Text),
                        Picture { Texture: not null } picture => picture.Path,
                        Orb orb => $"{orb.Element}",
                        _ => null,
                    }
                )
                .OfType<string>()
        );

    /// <summary>Whether the button with this term is enabled.</summary>
    protected static bool CanPress(string term) =>
        Playing.OnScreen<PaperButton>().Single(button => button.Term == term).Interactable;

    /// <summary>A lantern of the lobby's play page.</summary>
    protected static PaperLantern Lantern(string name) =>
        Playing.OnScreen<PaperLantern>().Single(lantern => lantern.Name == name);

    /// <summary>Opens a view manager that shows these views, the first one at the bottom.</summary>
    protected ViewManager Open(params View[] views)
    {
        var manager = new ViewManager { Views = views };
        game.Open(manager, new Node { Components = [new TempLocParamsManager()] });
        foreach (var view in views)
            view.Show(instant: true);
        game.Step();
        return manager;
    }

    /// <summary>
    /// Waits until exactly one view or popup of this type is fully shown, so that the player sees it.
    /// </summary>
    protected T WaitFor<T>()
        where T : Showable
    {
        var shown = Playing.OnScreen<T>().Where(it => it.Visibility == EVisibility.Visible);
        game.RunUntil(
            () => shown.Count() == 1 && Playing.IsSeen(shown.Single()),
            description: $"one {typeof(T).Name} is shown"
        );
        return shown.Single();
    }

    /// <summary>Runs frames until the task has ended, and returns its result.</summary>
    protected T WaitFor<T>(Task<T> task)
    {
        game.RunUntil(() => task.IsCompleted);
        return task.GetAwaiter().GetResult();
    }
}
