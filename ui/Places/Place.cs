namespace MorvellanUI;

/// <summary>The sceneries of one location: behind the monsters, in front of them, and around the map's board.</summary>
public sealed class Place(
    Palette colours,
    Action<Pile> behind,
    Action<Pile> above,
    Action<Pile> before,
    Action<Pile> board
)
{
    /// <summary>The backdrops of the acts, in order. The gateway uses <see cref="GreenDoor"/> and the prologue <see cref="ReadingDesk"/>.</summary>
    public static IReadOnlyList<Place> Acts =>
        [FernWood.Place, LanternMarsh.Place, PaperSnow.Place, KilnHills.Place, MoonAttic.Place];

    /// <summary>The vertical range of the screen in which a fight's scenery is visible.</summary>
    public const float Top = 150,
        Bottom = 1010;

    public Scenery Behind { get; } =
        new(colours, behind, Top, Bottom, Surround.Framed(above, before));

    public Scenery Before { get; } = new(colours, above + before, Top, Bottom);

    public Scenery Board { get; } = new(colours, board, surround: Surround.Framed(above, before));
}
