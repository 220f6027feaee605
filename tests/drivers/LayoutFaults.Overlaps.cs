/*
 * Checks a laid-out screen for things that leave the window, get covered, overlap or cross the
 * edge of their paper, and hands each finding to Report. Each Find method is a separate pass over
 * the shared lists shown, buttons, texts and pictures, and none needs another to run first. The
 * passes that look for what hides or carries a node depend on the order of shown: later entries
 * lie above earlier ones. Small static helpers decide which contacts are intended.
 */
using SkiaSharp;
using Pointer = MorvellanEngine.Pointer;

namespace Morvellan.Drivers;

/// <summary>Faults of what reaches over an edge or lies over something else.</summary>
partial class LayoutFaults
{
    /// <summary>How much of a picture or mark a paper may hide.</summary>
    const float LargestHidden = .2f;

    void FindOutside()
    {
        var window = SKRect.Inflate(Screen.Window, Slack, Slack);
        // Nodes in a scroller are left out, since scrolling may carry them past the window.
        // Buttons, texts and pictures count at any size, other drawings only when IsLarge accepts
        // them.
        foreach (var it in shown)
            if (
                (it.IsButton || it.IsText || it.IsPicture || IsDrawing(it))
                && it.Scroller == null
                && !window.Contains(it.Ink)
            )
                Report(LayoutFault.Outside, it);

        static bool IsDrawing(SeenNode it) =>
            it.Node is Cutout and not Label and not Picture && IsLarge(it.Ink);
    }

    /// <summary>A row may carry smaller buttons, also in its middle.</summary>
    void FindCovered()
    {
        foreach (var button in buttons)
        {
            var middle = Headless.Middle(button.Node);
            // A button whose middle is clipped away, such as one scrolled out of its list, can't
            // be hit there and is skipped.
            if (!button.Clip.Contains(middle.X, middle.Y))
                continue;
            var hit = Pointer.HitsAt(middle).FirstOrDefault();
            // Stays null when nothing is hit or the hit node is not in shown. The button is then
            // reported without a cover.
            var cover = shown.FirstOrDefault(it => it.Node == hit);
            // A cover is accepted if it scrolls separately or is the smaller one inside the
            // button. Two equal areas each lie within the other, so they don't pass as carried.
            bool isCarried =
                cover != null
                && (
                    cover.Scroller != button.Scroller
                    || IsWithin(cover.Area, button.Area) && !IsWithin(button.Area, cover.Area)
                );
            // Above has to include the node itself, so that a hit on the button or on one of its
            // own parts passes.
            if (!isCarried && cover?.Above.Contains(button) != true)
                Report(LayoutFault.Covered, button, cover);
        }
    }

    void FindOverlaps()
    {
        // Full nesting is allowed, as for a small button on a row; only a partial overlap is a
        // fault.
        foreach (var (a, b) in Pairs(buttons))
            if (Overlap(a, b) && !IsWithin(a.Area, b.Area) && !IsWithin(b.Area, a.Area))
                Report(LayoutFault.Overlap, a, b);
        foreach (var (a, b) in Pairs(texts))
            if (Overlap(a, b))
                Report(LayoutFault.Overlap, a, b);
        foreach (var (a, b) in Pairs(pictures))
            if (Overlap(a, b, part: .3f) && !BelongTogether(a, b))
                Report(LayoutFault.Overlap, a, b);
        foreach (var text in texts)
        foreach (var button in buttons)
            if (
                !text.Above.Contains(button)
                && Overlap(text, button)
                && !IsWithin(text.Visible, button.Area)
            )
                Report(LayoutFault.Overlap, text, button);
        // A text may lie wholly on a picture, but not across its edge, unless it is a mark that
        // belongs to it.
        foreach (var text in texts)
        foreach (var picture in shown.Where(it => it.IsPicture || IsObject(it)))
            if (
                Overlap(text, picture, part: .15f)
                && !IsWithin(text.Visible, picture.Visible)
                && !(IsMark(text) && BelongTogether(text, picture))
            )
                Report(LayoutFault.Overlap, text, picture);
    }

    void FindHiddenTexts()
    {
        foreach (var (i, text) in shown.Index())
            if (text.IsText && IsLarge(text.Visible))
                foreach (var above in shown.Skip(i + 1))
                    if (
                        (IsPaper(above) || above.IsPicture)
                        && above.Alpha > .5f
                        && Overlap(text, above)
                    )
                        Report(LayoutFault.Overlap, text, above);
    }

    /// <summary>A badge may hide a corner of a picture, and a picture part of its neighbour.</summary>
    void FindHiddenPictures()
    {
        foreach (var (i, picture) in shown.Index())
            if (
                (picture.IsPicture || IsRound(picture.Node) && picture.Node is not MapTile)
                && IsLarge(picture.Visible)
            )
                foreach (var above in shown.Skip(i + 1))
                    if (
                        IsPaper(above)
                        && above.Alpha > .5f
                        && above.Scroller == picture.Scroller
                        && !above.Above.Contains(picture)
                        && SKRect.Intersect(picture.Visible, above.Visible)
                            is { Width: > 0, Height: > 0 } hidden
                        && Size(hidden) > LargestHidden * Size(picture.Visible)
                    )
                        Report(LayoutFault.Overlap, picture, above);
    }

    void FindCrossedEdges()
    {
        for (int i = 0; i < shown.Length; i++)
        {
            var it = shown[i];
            if (
                !(
                    it.IsText
                    || it.IsButton
                    || it.Node is ScrollArea && !it.Area.Contains(Screen.Window)
                ) || !IsLarge(it.Visible)
            )
                continue;
            // Walks down from the node to the nearest paper under its middle. Only that one is
            // compared, because papers further below are expected to end elsewhere.
            for (int k = i - 1; k >= 0; k--)
                if (
                    IsPaper(shown[k]) && shown[k].Visible.Contains(it.Visible.MidX, it.Visible.MidY)
                )
                {
                    if (!IsWithin(it.Visible, shown[k].Visible))
                        Report(LayoutFault.OverEdge, it, shown[k]);
                    break;
                }
        }
        // Looks only at the left and right edges. A button 200 wide is reported when its middle is
        // less than 50 from one, so more than 50 of it sticks out.
        foreach (var button in buttons)
            if (
                button.Parent is { } sheet
                && IsPaper(sheet)
                && button.Area.MidY > sheet.Area.Top
                && button.Area.MidY < sheet.Area.Bottom
                && MathF.Min(
                    MathF.Abs(button.Area.MidX - sheet.Area.Left),
                    MathF.Abs(button.Area.MidX - sheet.Area.Right)
                )
                    < .25f * button.Area.Width
            )
                Report(LayoutFault.OverEdge, button, sheet);
    }

    /// <summary>Whether two nodes are parts of one button or of another small thing.</summary>
    static bool BelongTogether(SeenNode a, SeenNode b)
    {
        // First throws if the two share no ancestor, so both must come from one tree.
        var common = a.Above.First(b.Above.Contains);
        // A common holder of zero width says nothing about closeness and doesn't count as small.
        return common.Above.Any(it => it.Node is Widget) || common.Area.Width is > 0 and < 500;
    }

    /// <summary>Whether the node is a small painted thing, such as an orb or the cat.</summary>
    static bool IsObject(SeenNode it) =>
        it.Node is Cutout and not Label and not Picture
        && !IsPaper(it)
        && it.Area is { Width: > 0 and < 400, Height: > 0 and < 400 };

    /// <summary>Whether a text can lie on a picture, as a count with its outline or a tag can.</summary>
    static bool IsMark(SeenNode text) =>
        text.Node is Label { Outline: > 0 } || text.Parent?.Node is TextMark;
}
