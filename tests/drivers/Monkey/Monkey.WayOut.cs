namespace Morvellan.Drivers;

partial class Monkey
{
    const int MaxSteps = 600;

    /// <summary>
    /// With a server that answers, sensible input must lead to a quiet state from anywhere.
    /// </summary>
    void FindWayOut()
    {
        server.Recover();
        Screen.Resize(270, 480);
        for (int steps = 0; !IsQuiet; steps++)
        {
            if (steps == MaxSteps)
                Fail("There is no way out");
            Do(new($"Way out of {PlayedRun.Popup?.Name}", () => Retreat(steps)));
            Check();
        }
    }

    /// <summary>Whether the game waits for the player on a view, without a popup above it.</summary>
    static bool IsQuiet =>
        !TopView.IsInteractionBlocked
        && !Playing.IsInTransition
        && PlayedRun.Popup == null
        && TooltipManager.Instance is { IsOpen: false, tutorialLayer.Active: false }
        && (
            PlayedRun.Shows<MainView>()
            || PlayedRun.Shows<LobbyView>()
            || PlayedRun.Shows<PrologueView>()
            || MapView.Instance is { IsChoosing: true }
            || Playing.OnScreen<CombatView>().Any(static view => view.IsAwaitingMove)
        );

    /// <summary>
    /// The back key closes most popups; the others want answers in a row. An advert must run to its
    /// end, or the box that it pays for is offered again. Random input may have filtered a list of
    /// spells so that too few are left to choose.
    /// </summary>
    void Retreat(int steps)
    {
        Toggle[] filters = [.. PlayedRun.Popup?.Find<PopupSpellList>()?.All<Toggle>() ?? []];
        if (steps % 30 == 29 && filters.Length > 0)
            game.Click(filters[dice.Next(filters.Length)]);
        else if (steps / 15 % 2 == 0 && PlayedRun.Popup is not (null or PopupBackupAds))
            game.Press(Key.Escape);
        else
            Step();
        game.Run(.2f, frame: .05f);
    }
}
