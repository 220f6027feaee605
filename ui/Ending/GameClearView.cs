namespace MorvellanUI;

/// <summary>The end of a run that was won.</summary>
public sealed class GameClearView : GameEndView
{
    protected override Node[] Background =>
        [
            new SceneryView(LanternMorning.Picture) { At = SceneryAt, FillsWindow = true },
            new Valance
            {
                At = (540, 1770),
                Size = (Screen.Width, 300),
                StandsUp = true,
            },
        ];
}
