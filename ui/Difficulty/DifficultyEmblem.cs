/*
 * Draws a difficulty's emblem, centred in a square node, from a level kept in range by the setter.
 */
namespace MorvellanUI;

/// <summary>The coloured emblem of a difficulty.</summary>
public sealed class DifficultyEmblem : Node
{
    readonly Drawing<int> picture = new Drawing<int>(
        static (canvas, box, level) =>
            DifficultyLooks.Emblem(canvas, level, box.MidX, box.MidY, box.Width),
        0,
        40
    ).Filling();

    public DifficultyEmblem(float side = 56) => (Size, Children) = ((side, side), [picture]);

    public int Difficulty
    {
        get => picture.Value;
        // Negative levels become 0 and levels above Gateway become Gateway, since the level
        // indexes a table.
        set => picture.Value = Math.Clamp(value, 0, DifficultyLooks.Gateway);
    }
}
