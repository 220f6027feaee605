/*
 * Builds one still board of the lobby's hanging lanterns, grade tabs and tier badges from literal
 * values, with no game or account behind it. Lanterns composes the board and calls Lantern for
 * each hanging sign.
 */
namespace Morvellan.Gallery;

public static class Lobby
{
    /// <summary>
    /// The thread runs from height `from` down to the lantern: y 396 with the default 250 gives
    /// 146. Keep `from` above the lantern, or the length turns negative.
    /// </summary>
    static PaperLantern Lantern(
        float x,
        float y,
        string icon,
        string text,
        bool isLit = false,
        float from = 250
    ) =>
        new()
        {
            At = (x, y),
            Icon = { Path = $"Icon/{icon}" },
            Label = { Text = text },
            IsLit = isLit,
            ThreadLength = y - from,
        };

    /// <summary>
    /// Lanterns mirror each other around x 540, as 104 and 976 do. Those at 684 hang from 590,
    /// since a thread from 250 would cross the lantern at 396.
    /// </summary>
    public static Node Lanterns() =>
        new Board
        {
            Children =
            [
                Lantern(104, 396, "tied-scroll", "Quests", true),
                Lantern(240, 548, "upgrade", "Level 17", true),
                Lantern(104, 684, "calendar", "Log-in days", from: 590),
                Lantern(840, 548, "laurels-trophy", "업적"),
                Lantern(976, 396, "ticket", "플레이 패스", true),
                Lantern(976, 684, "mountain-climbing", "A season pass", from: 590),
                new RunBar(),
                .. Enumerable
                    .Range(0, 5)
                    .Select(grade => new GradeTab
                    {
                        At = (220, 900 + grade * 60),
                        Grade = grade,
                        Label = { Text = $"Grade {grade}" },
                    }),
                .. Enumerable
                    .Range(0, 5)
                    .Select(grade => new GradeTab
                    {
                        At = (440, 900 + grade * 60),
                        Grade = grade,
                        Label = { Text = "등급" },
                    }),
                new TierBadge { At = (620, 920), Tier = CardTier.Middle },
                new TierBadge { At = (700, 920), Tier = CardTier.Top },
            ],
        };
}
