namespace MorvellanUI;

/// <summary>
/// The sceneries of one location: a fight's background, the frame in front of it, and around the
/// map's board.
/// </summary>
public sealed class ScenerySet(
    SceneryPalette colours,
    Action<SceneryPainter> behind,
    Action<SceneryPainter> above,
    Action<SceneryPainter> before,
    Action<SceneryPainter> board
)
{
    /// <summary>
    /// The scenery sets of the acts, in order. The gateway uses <see cref="GreenDoor"/> and the
    /// prologue <see cref="ReadingDesk"/>.
    /// </summary>
    public static IReadOnlyList<ScenerySet> Acts =>
        [
            FernWood.Sceneries,
            LanternMarsh.Sceneries,
            PaperSnow.Sceneries,
            KilnHills.Sceneries,
            MoonAttic.Sceneries,
        ];

    /// <summary>The vertical range of the screen in which a fight's scenery is visible.</summary>
    public const float Top = 150,
        Bottom = 1010;

    public Scenery Behind { get; } =
        new(colours, behind, Top, Bottom, WindowSurround.Framed(above, before));

    public Scenery Before { get; } = new(colours, above + before, Top, Bottom);

    public Scenery Board { get; } =
        new(colours, board, surround: WindowSurround.Framed(above, before));
}
