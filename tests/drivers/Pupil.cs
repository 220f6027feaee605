namespace Morvellan.Drivers;

/// <summary>Does what a tutorial flow shows, knowing nothing but its hand and its holes.</summary>
public static class Pupil
{
    static TutorialLayer Layer => TooltipManager.Instance!.tutorialLayer;

    /// <summary>Whether a flow holds the screen. A step that is about to appear counts.</summary>
    public static bool IsTaught(Headless game)
    {
        if (TooltipManager.ShowsTutorials)
            game.Step(2);
        return Layer.Active;
    }

    /// <summary>Makes the gesture of the step on screen, if there is one.</summary>
    public static void Obey(Headless game)
    {
        if (TutorialFlow.NowPlaying?.Shown is not { } step)
            return;
        if (Layer.Find<GuideHand>()?.At is not { } hand)
            game.Click(Layer);
        else if (!step.useDragHand)
            game.Click(hand);
        else
            game.Drag(
                hand,
                step.dragTarget is { } target ? Headless.Middle(target) : hand + step.dragToOffset
            );
    }

    /// <summary>Obeys until the step with this term is shown, and lets its text be typed.</summary>
    public static void FollowTo(Headless game, string term)
    {
        game.RunUntil(
            () => TutorialFlow.NowPlaying?.Shown?.term == term,
            seconds: 60,
            step: () =>
            {
                Obey(game);
                game.Run(.5f);
            }
        );
        game.Run(4);
    }
}
