namespace MorvellanUI;

/// <summary>The end of a run that was lost or given up.</summary>
public sealed class GameOverView : GameEndView
{
    public GameOverView() => result.Colour = (Rgb(0x8a6ad0), Rgb(0x50389a));

    protected override Node[] Background =>
        [
            new SceneryView(LastCandle.Picture) { At = SceneryAt, FillsWindow = true },
            new Cat { At = (880, 832) },
            new Node
            {
                At = (540, 960),
                Size = Screen.Size,
                Clips = true,
                Children = [new Mist { At = (0, 936), Size = (1080, 1000) }],
            },
        ];

    /// <summary>Stops the run and ends it as a defeat or a withdrawal.</summary>
    public static void GotoGameOver(EGameEndType endType)
    {
        Analytics.LogEvent(
            "c_PlayerDied",
            ("Difficulty", Player.GetDifficulty()),
            ("lastLocation", TileLoop.GetCurrentLocation()),
            ("lastEvent", $"{PlayRecordManager.mapEvent}")
        );
        PlayManager.StopGame();
        Open(endType);
    }
}
