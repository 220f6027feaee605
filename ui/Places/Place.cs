namespace MorvellanUI;

/// <summary>
/// A place of fights: what is behind the monsters, above and before them, and round the board of
/// its map.
/// </summary>
public sealed class Place(
    Palette colours,
    Action<Pile> behind,
    Action<Pile> above,
    Action<Pile> before,
    Action<Pile> board
)
{
    /// <summary>
    /// in the order of the acts; the gateway is `GreenDoor`, the prologue `ReadingDesk`
    /// </summary>
    public static IReadOnlyList<Place> Acts =>
        [FernWood.Place, LanternMarsh.Place, PaperSnow.Place, KilnHills.Place, MoonAttic.Place];

    /// <summary>the part of the screen where fights are seen</summary>
    public const float Top = 150,
        Bottom = 1010;

    public Scenery Behind { get; } =
        new(colours, behind, Top, Bottom, Surround.Framed(above, before));

    public Scenery Before { get; } = new(colours, above + before, Top, Bottom);

    public Scenery Board { get; } = new(colours, board, surround: Surround.Framed(above, before));
}
