namespace Morvellan.Gallery;

public static class StoryScenes
{
    public static void Story(Headless game)
    {
        var stories = Stories.CreateManager();
        game.Open(new ViewManager(), new Node { Components = [stories] });
        PopupStory.Play(stories.Trailer, default).Forget();
        game.RunUntil(() => Playing.OnScreen<Label>().Any(IsInkwellCaption), 60);
        game.Run(4);

        static bool IsInkwellCaption(Label label) => label.Term == "Story/#Trailer_3";
    }
}
