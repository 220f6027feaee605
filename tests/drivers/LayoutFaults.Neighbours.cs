using SkiaSharp;

namespace Morvellan.Drivers;

/// <summary>Faults that show when a node is compared with those around it.</summary>
partial class LayoutFaults
{
    /// <summary>The least ratio between the brightness of a text and of its ground.</summary>
    const float LeastContrast = 1.6f;

    /// <summary>
    /// Compares the colour of each text with what lies behind it. What is faded on purpose keeps its
    /// colour, and an outline makes a ground of its own.
    /// </summary>
    void FindPale()
    {
        SeenNode[] plain =
        [
            .. texts.Where(it => it.Node is Label { Outline: 0 } && !IsBelowAnotherLayer(it)),
        ];
        if (plain is [])
            return;
        float[] alphas = [.. texts.Select(it => it.Node.Alpha)];
        foreach (var text in texts)
            text.Node.Alpha = 0;
        using var image = Loop.Screenshot();
        foreach (var (text, alpha) in texts.Zip(alphas))
            text.Node.Alpha = alpha;
        using var ground = SKBitmap.FromImage(image);
        foreach (var text in plain)
        {
            float ink = Brightness(((Label)text.Node).Colour),
                paper = Brightness(ground, Screen.ToPixels.MapRect(text.Visible));
            if ((MathF.Max(ink, paper) + .05f) / (MathF.Min(ink, paper) + .05f) < LeastContrast)
                Report(LayoutFault.Pale, text);
        }
    }

    /// <summary>A list may go on below a bar.</summary>
    bool IsBelowAnotherLayer(SeenNode text) =>
        text.Scroller != null
        && shown
            .SkipWhile(it => it != text)
            .Any(above =>
                above.Scroller != text.Scroller
                && above.Node is Cutout
                && above.Visible.IntersectsWith(text.Visible)
            );

    static float Brightness(SKBitmap picture, SKRect area)
    {
        var inside = SKRectI.Intersect(
            new((int)area.Left, (int)area.Top, (int)area.Right + 1, (int)area.Bottom + 1),
            picture.Info.Rect
        );
        float sum = 0;
        for (int x = inside.Left; x < inside.Right; x++)
        for (int y = inside.Top; y < inside.Bottom; y++)
            sum += Brightness(picture.GetPixel(x, y));
        return sum / Math.Max(1, inside.Width * inside.Height);
    }

    static float Brightness(SKColor colour)
    {
        return .2126f * Linear(colour.Red)
            + .7152f * Linear(colour.Green)
            + .0722f * Linear(colour.Blue);

        static float Linear(byte part) => MathF.Pow(part / 255f, 2.2f);
    }

    /// <summary>Looks for neighbours of one kind and size that are nearly, but not quite, in line.</summary>
    void FindAskew()
    {
        foreach (
            var alike in AlikeNeighbours()
                .SelectMany(it =>
                    it.GroupBy(one => (MathF.Round(one.Area.Width), MathF.Round(one.Area.Height)))
                )
        )
        foreach (var (a, b) in alike.Zip(alike.Skip(1)))
            if (
                a.Node.Turn == 0
                && b.Node.Turn == 0
                && (
                    IsNearly(a.Area.MidY - b.Area.MidY, a.Area.Height)
                        && MathF.Abs(a.Area.MidX - b.Area.MidX) > .8f * a.Area.Width
                    || IsNearly(a.Area.MidX - b.Area.MidX, a.Area.Width)
                        && MathF.Abs(a.Area.MidY - b.Area.MidY) > .8f * a.Area.Height
                )
            )
                Report(LayoutFault.Askew, a, b);

        static bool IsNearly(float distance, float size) =>
            MathF.Abs(distance) is > 1.5f and var off && off < size / 2;
    }

    /// <summary>Looks for one that has no tooltip although its neighbours have.</summary>
    void FindUnexplained()
    {
        foreach (var alike in AlikeNeighbours())
        {
            var tips = alike.ToLookup(it => it.Node.Get<ILongPress>() != null);
            if (tips[true].Any() && tips[false].FirstOrDefault() is { } mute)
                Report(LayoutFault.Unexplained, mute);
        }
    }

    /// <summary>Looks for buttons that say different things with the same icon.</summary>
    void FindSameIcons()
    {
        foreach (var alike in AlikeNeighbours())
        foreach (
            var same in alike
                .Where(it => it is { IsButton: true, Node: PaperButton } && TextOf(it) != "")
                .Select(it =>
                    (
                        Button: it,
                        Icons: it.Branch.Where(part => part.IsPicture)
                            .Select(part => ((Picture)part.Node).Path)
                            .ToArray()
                    )
                )
                .Where(it =>
                    it.Icons is [var icon] && ShownThings.FamilyOf(icon) is "Icon" or "Sticker"
                )
                .GroupBy(it => it.Icons[0], it => it.Button)
        )
            if (same.Select(TextOf).Distinct().Count() > 1)
                Report(LayoutFault.Twin, same.First(), same.Last());
    }

    IEnumerable<IGrouping<(SeenNode?, Type), SeenNode>> AlikeNeighbours() =>
        shown
            .Where(it => it.Node is not Cutout && it.Node.GetType() != typeof(Node))
            .GroupBy(it => (it.Parent, it.Node.GetType()));
}
