/*
 * Arranges catalogue entries in grids. For relics, runes, buffs and snacks the index is turned
 * into a column by remainder and a row by division; it is counted after filtering, so entries left
 * out leave no gaps. The two spell scenes instead sort all spells by the length of their
 * translated name or description and let a Grid place the first few, so which cards appear depends
 * on the language in use.
 */
namespace Morvellan.Gallery;

/// <summary>Whole catalogues on one sheet, and the spell cards with the longest texts.</summary>
public static class Catalogues
{
    /// <summary>All relics in catalogue order, at the size of the top bar.</summary>
    public static Node AllRelics() =>
        new Board
        {
            Children =
            [
                .. Relic.infos.Select(
                    (relic, i) =>
                        new Picture($"Relic/{relic.name}")
                        {
                            At = (46 + i % 14 * 76, 60 + i / 14 * 84),
                            Size = (60, 60),
                        }
                ),
            ],
        };

    /// <summary>All runes in catalogue order, as pictures and on stones of varying rank.</summary>
    public static Node AllRunes() =>
        new Board
        {
            Children =
            [
                .. Rune.infos.Where(rune => rune.type != ERuneType.Etc).SelectMany(ShowRune),
            ],
        };

    /// <summary>
    /// The index counts only the runes that are shown, since the Etc type is filtered out before.
    /// It also sets the rank, which runs from 0 to one below MAX_LVL and starts again.
    /// </summary>
    static Node[] ShowRune(SRune rune, int i)
    {
        // Eleven runes to a row: index 25 is column 3, row 2, and so lands at (348, 450), with its
        // stone 84 below.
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

    /// <summary>All buffs in catalogue order, as icons and as plain pictures.</summary>
    public static Node AllBuffs() =>
        new Board { Children = [.. BuffManager.AllBuffs.SelectMany(ShowBuff)] };

    static Node[] ShowBuff(EBuff kind, int i)
    {
        // Fifteen buffs to a row: index 47 is column 2, row 3, and so lands at (183, 458). Its
        // icon shows 3, as the values cycle from 1 to 9.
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

    /// <summary>All snacks in catalogue order, large and small.</summary>
    public static Node AllSnacks() =>
        new Board { Children = [.. Snack.SnackInfos.Skip(1).SelectMany(ShowSnack)] };

    /// <summary>
    /// The first entry of SnackInfos is skipped by the caller, so index 0 is the second entry.
    /// </summary>
    static Node[] ShowSnack(SSnack snack, int i)
    {
        // Five snacks to a row: index 7 gives (540, 366), from which the large picture moves left
        // to 512 and the small one right and down to (606, 406).
        var (x, y) = (126 + i % 5 * 207, 130 + i / 5 * 236);
        string path = $"Snack/{snack.Type}";
        return
        [
            new Picture(path) { At = (x - 28, y), Size = (130, 130) },
            new Picture(path) { At = (x + 66, y + 40), Size = (48, 48) },
        ];
    }

    /// <summary>Narrow cards with the longest names.</summary>
    public static Node SpellsNarrow() =>
        new ViewManager
        {
            Views =
            [
                new Board(),
                new Grid
                {
                    At = (540, 960),
                    Size = (1000, 1860),
                    Columns = 4,
                    CellSize = SpellCard.SizeOf(CardForm.Narrow),
                    Spacing = (32, 28),
                    Children =
                    [
                        .. SpellManager
                            .AllSpells.OrderByDescending(id =>
                                Terms
                                    .Translate(SpellManager.GetInfo(id).GetLocalizedNameTerm())
                                    .Length
                            )
                            .Take(16)
                            .Select(static id => new Spell(CardForm.Narrow) { Id = id }),
                    ],
                },
            ],
        };

    /// <summary>The six cards with the longest descriptions.</summary>
    public static Node SpellsLongest()
    {
        // Length counts the characters of the translated text and not its drawn width, so the
        // widest card isn't necessarily the first. Nothing is sorted until the spread below reads
        // the query.
        var spells = SpellManager
            .AllSpells.OrderByDescending(id =>
                Terms.Translate(SpellManager.GetInfo(id).GetLocalizedDescTerm()).Length
            )
            .Take(6);
        // Six cards fill two columns and three rows: 372 twice with a gap of 60 is 804 of the 900
        // available, and 540 three times with two gaps is 1740 of 1800.
        return new ViewManager
        {
            Views =
            [
                new Board(),
                new Grid
                {
                    At = (540, 960),
                    Size = (900, 1800),
                    Columns = 2,
                    CellSize = (372, 540),
                    Spacing = (60, 60),
                    Children =
                    [
                        .. spells.Select(static id => new Spell { forCombat = true, Id = id }),
                    ],
                },
            ],
        };
    }
}
