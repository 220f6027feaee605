/*
 * Lays out the buffs fifteen to a row, each picture with its icon 62 below; Show turns the index
 * into a place, so index 16 lands at (112, 190).
 */
namespace Morvellan.Gallery;

public static class Buffs
{
    /// <summary>All buffs in catalogue order, as icons and as plain pictures.</summary>
    public static Node AllBuffs() =>
        new Board { Children = [.. BuffManager.AllBuffs.SelectMany(Show)] };

    static Node[] Show(EBuff kind, int i)
    {
        var (x, y) = (41 + i % 15 * 71, 56 + i / 15 * 134);
        return
        [
            new Picture($"Buff/{kind}") { At = (x, y), Size = (60, 60) },
            new BuffIcon
            {
                At = (x, y + 62),
                Kind = kind,
                Value = { Text = $"{i % 9 + 1}" },
            },
        ];
    }
}
