namespace Morvellan.Tests;

/// <summary>
/// Plays a run, closes the game wherever it waits for the player, and continues it. What the screen
/// shows otherwise had gone stale before, or is missing in the save.
/// </summary>
public sealed class ContinuedRunTests
{
    const int Stops = 6;

    readonly Gains gains = new();
    Headless game = null!;
    PlayedRun player = null!;

    static string Place =>
        CombatData.HasCurrentCombat ? $"round {CombatData.RoundCounter}" : "the map";

    /// <summary>A visit begins anew when it is continued, so only the map and fights count.</summary>
    static bool WaitsForPlayer =>
        !TopView.IsInteractionBlocked
        && !Playing.IsInTransition
        && PlayedRun.Popup == null
        && (
            MapView.Instance is { IsChoosing: true }
            || PlayedRun.Shows<CombatView>() && CombatView.Instance!.IsAwaitingMove
        );

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void A_continued_run_looks_as_it_did_and_every_gain_was_named(int seed)
    {
        var faults = new List<string>();
        Launch(seed);
        player.PlayToMap();
        Player.Health = Player.HealthMax = 900;
        foreach (var (i, relic) in Relic.infos.Index())
            if (relic.dropType is EDropType.Low or EDropType.Mid or EDropType.Top && i % 16 == seed)
                Player.AddRelic(relic.name, -1);
        SaveSlot.SaveCurrent();
        for (int i = 0; i < Stops; i++)
        {
            int passed = i % 6;
            gains.Forget();
            player.PlayUntil(() =>
            {
                gains.Follow();
                return WaitsForPlayer && passed-- <= 0;
            });
            Terms.Language = i % 3 == 2 ? Terms.Languages[^1] : Terms.English;
            string place = Place;
            string[] before = Content();
            faults.AddRange(gains.Unnamed().Select(gain => $"Up to {place}, nothing named {gain}"));
            ClientData.FinishSaving();
            Launch(seed);
            player.PlayUntil(() => WaitsForPlayer);
            if (Place != place)
                faults.Add($"Continued at {Place} in place of {place}");
            else if (ShownScreen.Difference(before, Content()) is { } difference)
                faults.Add($"After the run was continued at {place},\n{difference}");
        }
        Assert.True(faults is [], string.Join("\n\n", faults));
    }

    /// <summary>Starts the game as a new process would.</summary>
    void Launch(int seed)
    {
        string language = Terms.Language;
        game = new(270, 480);
        AccountState.Reset();
        player = new(game, seed);
        Terms.Language = language;
    }

    /// <summary>What can be seen once everything has settled, with the same card open.</summary>
    string[] Content()
    {
        // The map keeps the note on the tile that the pointer has left for another window.
        game.Move(Vec2.Zero);
        Pointer.Leave();
        if (SpellBookCharacter.Instance is { Spells: [var first, ..] })
            CombatView.Instance?.Find<SpellBookScrollView>()?.Present(first);
        game.Run(3, frame: .05f);
        // A card that has left the book keeps its place until the turn ends, but not over a restart.
        return
        [
            .. ShownScreen
                .ContentOf(SeenNode.All().Where(it => !it.IsGone).Select(it => it.Node))
                .Where(shown => !shown.Contains("IsGone=True")),
        ];
    }
}
