/*
 * Lays out every rune except those of type Etc on one board, for a look at the artwork.
 */
namespace Morvellan.Gallery;

public static class Runes
{
    /// <summary>All runes in catalogue order, as pictures and on stones of varying rank.</summary>
    public static Node AllRunes() =>
        new Board
        {
            Children = [.. Rune.infos.Where(rune => rune.type != ERuneType.Etc).SelectMany(Show)],
        };

    static Node[] Show(SRune rune, int i)
    {
        // Eleven to a row: rune 12 falls in column 1 of row 1, at (156, 260). Its stone goes 84
        // below the picture, and ranks cycle from 0 to MAX_LVL - 1.
        var (x, y) = (60 + i % 11 * 96, 70 + i / 11 * 190);
        return
        [
            new Picture($"Rune/{rune.name}") { At = (x, y), Size = (76, 76) },
            new RuneHexagon
            {
                At = (x, y + 84),
                Rune = rune.name,
                Rank = i % Rune.MAX_LVL,
            },
        ];
    }
}
