namespace Morvellan.Tests;

public sealed class DeveloperPanelTests : ScreenTest
{
    [Fact]
    public void The_developer_panel_plays_an_effect_in_a_fight()
    {
        new PlayedRun(game, seed: 1).PlayUntil(PlayedRun.Shows<CombatView>);
        Loop.Scenes[0].Add(new DebugToggle());

        game.Click("Icon/auto-repair");
        game.Run(1);
        game.Click("Fire");

        game.RunUntil(() => Playing.Says("-1000 health"));
    }
}
