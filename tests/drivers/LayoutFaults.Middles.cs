using SkiaSharp;

namespace Morvellan.Drivers;

/// <summary>Faults that show in what should stand in the middle and does not.</summary>
partial class LayoutFaults
{
    /// <summary>How much of its size a shape may stand off the middle of its bounds.</summary>
    const float LeastLean = .03f,
        LeastDrop = .06f;

    /// <summary>Shapes are measured in small pictures, in which fainter pixels are light or shadow.</summary>
    const float Reduced = .25f;
    const byte Solid = 150;

    /// <summary>How far apart the lines of one entry stand, and how far one is moved in at most.</summary>
    const float LargestStep = 130,
        LargestIndent = 60;

    /// <summary>Whatever is larger is scenery.</summary>
    const float LargestShape = 1000;

    static readonly Dictionary<(Type, object?, SKRect), SKRect> shapes = [];

    /// <summary>A wide cutout is painted in another width than it has.</summary>
    void FindLopsided()
    {
        foreach (var it in shown)
        {
            if (it.Node is not Cutout cutout || it.Node is Label or Picture)
                continue;
            if (PaintedArea.Of(cutout).Painted.IsEmpty)
                Report(LayoutFault.Invisible, it);
            if (
                cutout is WideCutout
                || cutout.Bounds
                    is not { Width: > 20 and < LargestShape, Height: > 20 and < LargestShape } box
                || ShapeOf(cutout) is not { IsEmpty: false } shape
            )
                continue;
            if (MathF.Abs(shape.MidX - box.MidX) > MathF.Max(4.5f, LeastLean * box.Width))
                Report(LayoutFault.Lopsided, it);
            if (MathF.Abs(shape.MidY - box.MidY) > MathF.Max(7, LeastDrop * box.Height))
                Report(LayoutFault.Hanging, it);
        }
    }

    /// <summary>The box around all that is painted solidly, in the cutout's own coordinates.</summary>
    static SKRect ShapeOf(Cutout cutout)
    {
        var look = PaintedArea.LookOf(cutout);
        if (shapes.TryGetValue(look, out var known))
            return known;
        var area = SKRect.Inflate(cutout.Bounds, 80, 80);
        using var small = new SKBitmap((int)(area.Width * Reduced), (int)(area.Height * Reduced));
        using (var canvas = new SKCanvas(small))
        {
            canvas.Scale(Reduced);
            canvas.Translate(-area.Left, -area.Top);
            PaintedArea.Paint(cutout, canvas);
        }
        var solid = small
            .Pixels.Index()
            .Where(pixel => pixel.Item.Alpha > Solid)
            .Select(pixel =>
                SKRect.Create(pixel.Index % small.Width, pixel.Index / small.Width, 1, 1)
            )
            .DefaultIfEmpty()
            .Aggregate(SKRect.Union);
        if (!solid.IsEmpty)
            solid = SKMatrix
                .CreateTranslation(area.Left, area.Top)
                .PreConcat(SKMatrix.CreateScale(1 / Reduced, 1 / Reduced))
                .MapRect(solid);
        return shapes[look] = solid;
    }

    /// <summary>
    /// Looks at texts and pictures that are alone on a button or on another small paper.
    /// </summary>
    void FindOffCentre()
    {
        foreach (var mark in shown.Where(it => it.Node is StiffButton or TextMark))
            if (
                mark.Branch.Where(it => it.IsText || it.IsPicture).ToArray() is [var text]
                && mark.Branch.FirstOrDefault(it =>
                    it.Node is Cutout and not Label && it.Area.Width > text.Ink.Width
                )
                    is { } paper
                && (
                    MathF.Abs(text.Ink.MidX - paper.Area.MidX) > 1.5f * Slack
                    || MathF.Abs(text.Ink.MidY - paper.Area.MidY)
                        > MathF.Max(Slack, .12f * paper.Area.Height)
                )
            )
                Report(LayoutFault.OffCentre, text, paper);
    }

    /// <summary>
    /// What reaches from one side of the window to the other leaves no gap, and a row of buttons as
    /// much on its left as on its right.
    /// </summary>
    void FindShifted()
    {
        foreach (
            var row in buttons
                .Where(it => it.Scroller == null && it.Node is StiffButton or BarTab)
                .GroupBy(it => (it.Parent, MathF.Round(it.Area.MidY)))
        )
        {
            var all = row.Select(it => it.Area).Aggregate(SKRect.Union);
            if (
                row.Count() > 1
                && all.Width > .75f * Screen.Width
                && MathF.Abs(all.MidX - Screen.Width / 2f) > Slack
            )
                Report(LayoutFault.OffCentre, row.First(), row.Last());
        }
        foreach (var it in shown)
            if (
                it.Node is Cutout and not Label
                && it.Scroller == null
                && it.Area.Width / Screen.Width is > .98f and < 1.1f
                && MathF.Abs(it.Area.MidX - Screen.Width / 2f) > 2 * Slack
            )
                Report(LayoutFault.OffCentre, it);
    }

    /// <summary>A list that fills most of its paper leaves as much free on its left as on its right.</summary>
    void FindLeaning()
    {
        foreach (var list in shown)
        {
            if (
                list.Node is not ScrollArea { Axes: Axes.Vertical, LetsTouchesThrough: false }
                || shown
                    .TakeWhile(it => it != list)
                    .LastOrDefault(it =>
                        IsPaper(it) && it.Area.Contains(list.Area.MidX, list.Area.MidY)
                    )
                    is not { } paper
            )
                continue;
            var content = list
                .Branch.Where(it =>
                    (it.IsText || it.Node is Cutout) && !it.IsGone && IsLarge(it.Ink)
                )
                .Select(it => it.Area)
                .DefaultIfEmpty(paper.Area)
                .Aggregate(SKRect.Union);
            if (
                content.Width > .6f * paper.Area.Width
                && MathF.Abs(content.MidX - paper.Area.MidX) > 2 * Slack
            )
                Report(LayoutFault.OffCentre, list, paper);
        }
    }

    /// <summary>A picture that is alone on a small button stands in its middle.</summary>
    void FindOffAxis()
    {
        foreach (
            var button in shown.Where(it => it.Node is Widget && it.Area.Width is > 0 and < 300)
        )
            if (
                button
                    .Branch.Where(it => it.IsPicture && it.Ink.Width > .3f * button.Area.Width)
                    .ToArray()
                    is [var picture]
                && MathF.Abs(picture.Ink.MidX - button.Area.MidX) > Slack
                && !button.Branch.Any(it =>
                    it != picture
                    && (it.IsText || IsObject(it) && !IsWithin(picture.Ink, it.Area))
                    && MathF.Abs(it.Ink.MidY - picture.Ink.MidY) < picture.Ink.Height / 2
                )
            )
                Report(LayoutFault.OffCentre, picture, button);
    }

    /// <summary>
    /// The only button of a row stands at half its height, unless something lies above or below it.
    /// </summary>
    void FindOffLine()
    {
        foreach (var row in shown.Where(it => it.Node is ListRow))
            if (
                row.Branch.Where(it => it.IsButton && it.Node is StiffButton).ToArray()
                    is [var button]
                && MathF.Abs(button.Area.MidY - row.Area.MidY) > 2 * Slack
                && !row.Branch.Any(it =>
                    (it.IsText || it.Node is Cutout)
                    && !it.Above.Contains(button)
                    && !it.IsGone
                    && it.Ink.Left < button.Area.Right
                    && it.Ink.Right > button.Area.Left
                    && !IsWithin(button.Area, it.Area)
                )
            )
                Report(LayoutFault.OffCentre, button, row);
    }

    /// <summary>
    /// Lines of one entry begin, or end, at the same place, unless something stands before one.
    /// </summary>
    void FindRagged()
    {
        foreach (var entry in texts.Where(it => SideOf(it.Node) != null).GroupBy(it => it.Parent))
        foreach (var (a, b) in Pairs([.. entry]))
            if (
                SideOf(a.Node) == SideOf(b.Node)
                && MathF.Abs(a.Area.MidY - b.Area.MidY) < LargestStep
                && a.Ink.Left < b.Ink.Right
                && b.Ink.Left < a.Ink.Right
                && MathF.Abs(EdgeOf(a) - EdgeOf(b)) is > 1.5f * Slack and < LargestIndent
                && !HasMark(a, EdgeOf(b))
                && !HasMark(b, EdgeOf(a))
            )
                Report(LayoutFault.Askew, a, b);

        static float? SideOf(Node text) =>
            text
                is Label { Fit: Fit.None or Fit.Height, Turn: 0, Align: { X: 0 or 1 } align }
                    and not ConsumableViewer
                ? align.X
                : null;

        static float EdgeOf(SeenNode text) =>
            SideOf(text.Node) == 0 ? text.Area.Left : text.Area.Right;

        bool HasMark(SeenNode text, float edge) =>
            shown.Any(it =>
                it.Node is Cutout and not Label
                && it.Area.Width < 2 * LargestIndent
                && MathF.Abs(it.Area.MidX - (EdgeOf(text) + edge) / 2) < LargestIndent / 2
                && it.Area.Top < text.Area.MidY
                && it.Area.Bottom > text.Area.MidY
            );
    }
}
