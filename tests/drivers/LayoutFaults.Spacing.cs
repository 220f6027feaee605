using SkiaSharp;
using Group = MorvellanEngine.Group;

namespace Morvellan.Drivers;

/// <summary>Faults that show in the free room between things, and between them and an edge.</summary>
partial class LayoutFaults
{
    /// <summary>Parts that stand further apart are no row.</summary>
    const float LargestSpacing = 80;

    /// <summary>Buttons that stand closer look like one.</summary>
    const float LeastButtonGap = 5;

    /// <summary>What leaves more of its paper free does not fill it.</summary>
    const float LargestGap = 130;

    /// <summary>How much two gaps of one row, or the two ends of a paper, may differ.</summary>
    const float LeastJolt = 3,
        LargestJolt = 40,
        LargestTilt = 32;

    /// <summary>How far off the middle a heap may be, in parts of its bounds.</summary>
    const float LargestDrift = .18f;

    /// <summary>How much of its holder's size a thing in the middle of it fills, and an icon.</summary>
    const float LeastFilling = .6f,
        LeastIconFilling = .3f;

    /// <summary>A finger does not hit anything smaller.</summary>
    const float LeastControl = 42;

    /// <summary>The room for a title, or for a picture, over the upper edge of a sheet.</summary>
    const float TitleRoom = 32;

    /// <summary>
    /// Three parts of one height in a row, or of one width in a column, stand at equal distances. A
    /// far wider gap separates groups, and texts have columns of their own.
    /// </summary>
    void FindJolts()
    {
        foreach (
            var parts in shown
                .Where(it =>
                    it.Node is not Label and { Turn: 0 } && it.Area is { Width: > 16, Height: > 16 }
                )
                .GroupBy(it => it.Parent)
        )
        {
            foreach (
                var row in parts.GroupBy(it =>
                    (MathF.Round(it.Area.MidY), MathF.Round(it.Area.Height))
                )
            )
                Compare([.. row.OrderBy(it => it.Area.Left)], it => (it.Area.Left, it.Area.Right));
            foreach (
                var column in parts.GroupBy(it =>
                    (MathF.Round(it.Area.MidX), MathF.Round(it.Area.Width))
                )
            )
                Compare(
                    [.. column.OrderBy(it => it.Area.Top)],
                    it => (it.Area.Top, it.Area.Bottom)
                );
        }

        void Compare(SeenNode[] line, Func<SeenNode, (float From, float To)> reach)
        {
            for (int i = 2; i < line.Length; i++)
            {
                float before = reach(line[i - 1]).From - reach(line[i - 2]).To,
                    after = reach(line[i]).From - reach(line[i - 1]).To;
                if (
                    MathF.Min(before, after) > -4
                    && MathF.Max(before, after) < LargestSpacing
                    && MathF.Abs(before - after) is > LeastJolt and < LargestJolt
                )
                    Report(LayoutFault.Uneven, line[i - 1], line[i]);
            }
        }
    }

    /// <summary>
    /// What fills a paper leaves about as much free above as below. A title may lie across the upper
    /// edge, and what reaches from one side of the window to the other goes on outside it.
    /// </summary>
    void FindTilted()
    {
        foreach (var paper in shown)
        {
            if (
                !IsPaper(paper)
                || paper.Node.Turn != 0
                || paper.Area.Height < 40
                || paper.Area.Width > .98f * Screen.Width
                || paper.Parent is not { } holder
            )
                continue;
            SeenNode[] parts =
            [
                .. holder
                    .Branch.SkipWhile(it => it != paper)
                    .Skip(1)
                    .Where(it => LiesOn(it, paper)),
            ];
            if (parts is [])
                continue;
            float above = parts.Min(it => it.Ink.Top) - paper.Area.Top,
                below = paper.Area.Bottom - parts.Max(it => it.Ink.Bottom),
                title = paper.Node is Sheet ? TitleRoom : 0;
            if (
                MathF.Min(above, below) > -2
                && MathF.Max(above, below) < LargestGap
                && (above - below > LargestTilt + title || below - above > LargestTilt)
            )
                Report(LayoutFault.Uneven, parts.MaxBy(it => it.Ink.Bottom)!, paper);
        }

        static bool LiesOn(SeenNode it, SeenNode paper) =>
            it.Node is Cutout
            && it.Alpha > .3f
            && it.Scroller == paper.Scroller
            && it.Ink is { Width: > 4, Height: > 4 }
            && paper.Area.Contains(it.Ink.MidX, it.Ink.MidY)
            && it.Ink.Height < paper.Area.Height - 2
            && it.Ink.Width < paper.Area.Width + 2;
    }

    /// <summary>
    /// The parts of a small widget or heap lie around its middle, or at least around one of its axes.
    /// </summary>
    void FindDrifted()
    {
        foreach (var whole in shown)
        {
            if (
                whole.Node is Cutout
                || whole.Node.GetType() == typeof(Node)
                || whole.Area is not { Width: > 30 and < 900, Height: > 30 and < 900 }
            )
                continue;
            SeenNode[] parts =
            [
                .. whole
                    .Branch.Skip(1)
                    .Where(it =>
                        it.Node is Cutout
                        && IsLarge(it.Ink)
                        && whole.Area.Contains(it.Ink.MidX, it.Ink.MidY)
                    ),
            ];
            if (parts is [])
                continue;
            var all = parts.Select(it => it.Ink).Aggregate(SKRect.Union);
            if (
                MathF.Abs(all.MidX - whole.Area.MidX) > LargestDrift * whole.Area.Width
                && MathF.Abs(all.MidY - whole.Area.MidY) > LargestDrift * whole.Area.Height
            )
                Report(LayoutFault.OffCentre, whole);
        }
    }

    /// <summary>
    /// A thing in the middle of its tile fills it, an icon less so, and so does a drawing that is set
    /// into another one.
    /// </summary>
    void FindDwarfed()
    {
        foreach (var part in shown)
            if (
                LeastOf(part) is { } least
                && IsLarge(part.Ink)
                && part.Above.Skip(1).FirstOrDefault(it => IsLarge(it.Area)) is { } holder
                && MathF.Min(holder.Area.Width, holder.Area.Height) is > 20 and < 300 and var room
                && MathF.Abs(part.Ink.MidX - holder.Area.MidX) < 4
                && MathF.Abs(part.Ink.MidY - holder.Area.MidY) < .08f * holder.Area.Height
                && MathF.Max(part.Ink.Width, part.Ink.Height) < least * room
            )
                Report(LayoutFault.Dwarfed, part, holder);

        static float? LeastOf(SeenNode part) =>
            part.Node switch
            {
                Picture { Path: var path } => ShownThings.FamilyOf(path) is "Icon" or "Goods"
                    ? LeastIconFilling
                    : LeastFilling,
                Cutout and not Label when part.Parent?.Node is Cutout => LeastFilling,
                _ => null,
            };
    }

    void FindTiny()
    {
        foreach (var it in shown)
            if (
                (it.IsButton || it.Parent?.Node is Slider slider && slider.Handle == it.Node)
                && MathF.Min(it.Area.Width, it.Area.Height) is > 0 and < LeastControl
            )
                Report(LayoutFault.TooSmall, it);
    }

    /// <summary>The only text beside a switch, slider or drop-down stands at half its height.</summary>
    void FindOffCaption()
    {
        foreach (var control in shown)
            if (
                control.Node is Toggle or Slider or DropDown
                && texts
                    .Where(it =>
                        it.Parent == control.Parent
                        && it.Ink.Top < control.Area.Bottom
                        && it.Ink.Bottom > control.Area.Top
                        && MathF.Max(
                            it.Ink.Left - control.Area.Right,
                            control.Area.Left - it.Ink.Right
                        )
                            is > -4
                                and < 60
                    )
                    .ToArray()
                    is [var caption]
                && MathF.Abs(caption.Ink.MidY - control.Area.MidY) > Slack
            )
                Report(LayoutFault.Askew, control, caption);
    }

    /// <summary>A button on the lower edge of its sheet lies half on it and half below.</summary>
    void FindOffEdge()
    {
        foreach (var sheet in shown.Where(it => it.Node is Sheet))
        foreach (var button in buttons)
            if (
                button.Node is StiffButton and not RoundButton
                && button.Parent?.Above.Contains(sheet.Parent) == true
                && button.Scroller == sheet.Scroller
                && MathF.Abs(button.Area.MidY - sheet.Area.Bottom) is > 2 * Slack and var off
                && off < button.Area.Height / 2
            )
                Report(LayoutFault.OverEdge, button, sheet);
    }

    /// <summary>Lists that scroll may end anywhere.</summary>
    void FindGaps()
    {
        foreach (
            var slots in shown
                .Where(it =>
                    it.Scroller == null
                    && it.Node is not Cutout
                    && it.Node.GetType() != typeof(Node)
                )
                .GroupBy(it => (it.Parent, it.Node.GetType()))
        )
        {
            int[] rows =
            [
                .. slots.GroupBy(it => MathF.Round(it.Area.MidY)).Select(row => row.Count()),
            ];
            if (rows is [> 2 and var first, .., var last] && last == first - 1)
                Report(LayoutFault.Gap, slots.Last());
        }
    }

    /// <summary>Cells without an edge of their own may touch, such as lines of text.</summary>
    void FindCrowded()
    {
        foreach (var group in shown.Where(it => it.Node is Group || it.Parent?.Node is ScrollArea))
        {
            SeenNode[] cells =
            [
                .. group.Branch.Where(it =>
                    it.Parent == group
                    && !it.IsGone
                    && (
                        it.Node is not Cutout
                        || group.Node is Group && it.Node is not Label and not Picture
                    )
                    && it.Node.GetType() != typeof(Node)
                ),
            ];
            foreach (var (a, b) in Pairs(cells))
                if (Touch(a.Area, b.Area) && Touch(Drawn(a), Drawn(b)))
                    Report(LayoutFault.Crowded, a, b);
            if (group.Node is Group && group.Area.Width > 0)
                foreach (var cell in cells)
                    if (
                        cell.Area.Left < group.Area.Left - Slack
                        || cell.Area.Right > group.Area.Right + Slack
                    )
                        Report(LayoutFault.Crowded, cell, group);
        }
        foreach (var (a, b) in Pairs(buttons))
            if (
                a.Parent == b.Parent
                && HasEdge(a)
                && HasEdge(b)
                && Touch(SKRect.Inflate(a.Area, LeastButtonGap, LeastButtonGap), b.Area)
                && Touch(SKRect.Inflate(Drawn(a), LeastButtonGap, LeastButtonGap), Drawn(b))
            )
                Report(LayoutFault.Crowded, a, b);

        static bool HasEdge(SeenNode it) => it.Node is StiffButton and not RoundButton or DropDown;

        static bool Touch(SKRect a, SKRect b)
        {
            var both = SKRect.Intersect(SKRect.Inflate(a, 1, 1), b);
            return both is { Width: > .5f, Height: > .5f }
                && MathF.Max(both.Width, both.Height) > Slack;
        }

        static SKRect Drawn(SeenNode cell) =>
            cell
                .Branch.Where(it => it.Node is Cutout && !it.IsGone && IsLarge(it.Ink))
                .Select(it => it.Ink)
                .DefaultIfEmpty(cell.Area)
                .Aggregate(SKRect.Union);
    }
}
