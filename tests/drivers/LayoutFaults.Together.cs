using SkiaSharp;

namespace Morvellan.Drivers;

/// <summary>Faults that show when what belongs together does not stand together.</summary>
partial class LayoutFaults
{
    /// <summary>How far from a mark its text can begin.</summary>
    const float LargestMarkGap = 40;

    const float LargestMark = 200;

    /// <summary>
    /// A list that has not been scrolled covers nothing that stands still, and no text lies on its
    /// texts. Tooltips cover what they like.
    /// </summary>
    void FindCoveringLists()
    {
        var fixtures = shown
            .Index()
            .Where(it => it.Item.Scroller == null && (it.Item.IsText || it.Item.IsPicture))
            .ToArray();
        foreach (var (i, it) in shown.Index())
            if (
                it.Scroller?.Node is ScrollArea { Offset: (0, 0) }
                && (it.IsText || it.IsPicture || IsPaper(it))
                && it.Alpha > .5f
                && IsLarge(it.Visible)
                && !it.Above.Any(on => on.Node is TooltipStrip)
            )
                foreach (var (k, still) in fixtures)
                    if (
                        (still.IsText || k < i)
                        && SKRect.Intersect(it.Visible, still.Visible)
                            is { Width: > Slack, Height: > Slack } both
                        && !shown
                            .Take(k)
                            .Skip(i)
                            .Any(bar => IsPaper(bar) && bar.Area.Contains(both.MidX, both.MidY))
                    )
                        Report(LayoutFault.Overlap, still, it);
    }

    /// <summary>
    /// A mark beside some lines of its entry stands at the middle of their height, or of the entry's.
    /// </summary>
    void FindOffRow()
    {
        foreach (var mark in shown)
        {
            if (
                !(mark.IsPicture || IsRound(mark.Node) && mark.Node is not Widget)
                || CornerOf(mark) != null
                || mark.Node is TakenTick or Dot
                || !IsLarge(mark.Visible)
                || mark.Area.Width > LargestMark
                || mark.Parent is not { } entry
            )
                continue;
            SeenNode[] lines =
            [
                .. texts.Where(it =>
                    it.Parent == entry
                    && it.Ink.Top < mark.Ink.Bottom
                    && it.Ink.Bottom > mark.Ink.Top
                    && MathF.Max(it.Ink.Left - mark.Ink.Right, mark.Ink.Left - it.Ink.Right)
                        is > -4
                            and < LargestMarkGap
                ),
            ];
            if (
                lines.Length > 0
                && IsOff(lines.Select(it => it.Area).Aggregate(SKRect.Union))
                && IsOff(lines.Select(it => it.Ink).Aggregate(SKRect.Union))
                && IsOff(entry.Area)
            )
                Report(LayoutFault.Askew, mark, lines[0]);

            bool IsOff(SKRect area) => MathF.Abs(area.MidY - mark.Ink.MidY) > 1.25f * Slack;
        }
    }

    /// <summary>
    /// What has a stretch of its page to itself stands in its middle. Texts may begin at the left.
    /// </summary>
    void FindLonePartsAside()
    {
        foreach (var (i, part) in shown.Index())
            if (
                part.Scroller == null
                && part.Node is not Label and { Turn: 0 }
                && part.Area.Width > 100
                && IsLarge(part.Visible)
                && shown
                    .Take(i)
                    .LastOrDefault(it =>
                        IsPaper(it) && it.Area.Contains(part.Area.MidX, part.Area.MidY)
                    )
                    is { } paper
                && (part.Parent == paper.Parent || part.Parent == paper)
                && MathF.Abs(part.Area.MidX - paper.Area.MidX) > 2 * Slack
                && !shown.Any(it =>
                    it.Node is Cutout
                    && it != paper
                    && IsLarge(it.Visible)
                    && !part.Branch.Contains(it)
                    && !part.Above.Contains(it)
                    && it.Ink.Top < part.Area.Bottom - Slack
                    && it.Ink.Bottom > part.Area.Top + Slack
                    && !it.Area.Contains(part.Area)
                    && paper.Area.Contains(it.Ink.MidX, it.Ink.MidY)
                )
            )
                Report(LayoutFault.OffCentre, part, paper);
    }

    /// <summary>The pictures and drawings of a list's cell lie on it, except for marks on its edge.</summary>
    void FindSpilt()
    {
        foreach (var part in shown)
            if (
                part.Scroller != null
                && part.Node is Cutout and not Label
                && part.Above.Skip(1).FirstOrDefault(it => IsCell(it.Node)) is { } cell
                && part.Scroller == cell.Scroller
                && part.Ink.Height / cell.Area.Height is > .25f and < 1.1f
                && MathF.Max(cell.Area.Top - part.Ink.Top, part.Ink.Bottom - cell.Area.Bottom)
                    > .25f * part.Ink.Height
            )
                Report(LayoutFault.Loose, part, cell);
    }

    static bool IsCell(Node node)
    {
        for (var kind = node.GetType(); kind != null; kind = kind.BaseType)
            if (kind.IsGenericType && kind.GetGenericTypeDefinition() == typeof(Cell<>))
                return true;
        return false;
    }
}
