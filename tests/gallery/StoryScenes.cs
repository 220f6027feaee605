namespace Morvellan.Gallery;

public static class StoryScenes
{
    public static void Story(Headless game)
    {
        var stories = Open(game);
        PopupStory.Play(stories.Trailer, default).Forget();
        game.RunUntil(() => Playing.OnScreen<Label>().Any(IsInkwellCaption), 60);
        game.Run(4);

        static bool IsInkwellCaption(Label label) => label.Term == "Story/#Trailer_3";
    }

    public static void StoryTabNew(Headless game) => OpenTab(game, null);

    public static void StoryTabRich(Headless game)
    {
        OpenTab(game, TestAccount.Rich);
        game.Wheel(Screen.Size / 2, -30);
        game.Run(1);
    }

    static void OpenTab(Headless game, Action<MorvellanServer.Account>? setUp)
    {
        _ = new TestAccount(game, setUp);
        game.Open(new Node { Components = [Stories.CreateManager()] }, new LibraryTabStory());
        game.Run(1);
    }

    static StoryManager Open(Headless game)
    {
        var stories = Stories.CreateManager();
        game.Open(new ViewManager(), new Node { Components = [stories] });
        return stories;
    }
}
