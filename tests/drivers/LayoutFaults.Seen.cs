using SkiaSharp;

namespace Morvellan.Drivers;

/// <summary>Faults that show in what is drawn and yet not seen.</summary>
partial class LayoutFaults
{
    /// <summary>The parts of a frame, and of any other drawing, that others may not cover.</summary>
    const float LeastOfFrame = .8f,
        LeastOfDrawing = .03f;

    /// <summary>What a drawing changes at least somewhere, in the sum of a pixel's three colours.</summary>
    const int LeastChange = 15;

    /// <summary>Parts of one kind are looked for until one of them has been seen.</summary>
    static readonly HashSet<(Type, Type, int)> seen = [];

    /// <summary>
    /// Removes a part in its own place, and where nothing lies over it. What makes far less of a
    /// difference in its own place is covered. A frame leaves its middle free, so it can lie above all
    /// that it frames.
    /// </summary>
    void FindBuried()
    {
        using var whole = Draw();
        foreach (var it in shown)
        {
            if (
                it.Node is not Cutout or Label
                || it.Parent is not { } parent
                || !IsLarge(it.Visible)
                || it.Visible.Height < it.Ink.Height - 1
                || IsAllowed(it, LayoutFault.Overlap)
            )
                continue;
            int place = parent.Node.Children.Index().First(child => child.Item == it.Node).Index;
            var kind = (parent.Node.GetType(), it.Node.GetType(), place);
            if (seen.Contains(kind))
                continue;
            using var without = DrawWith(it, isShown: false, isRaised: false);
            using var raised = DrawWith(it, isShown: true, isRaised: true);
            using var ground = DrawWith(it, isShown: false, isRaised: true);
            int own = Changes(raised, ground).Sum();
            var middle = Screen.ToPixels.MapPoint(it.Visible.MidX, it.Visible.MidY);
            var (x, y) = ((int)middle.X, (int)middle.Y);
            bool isFrame = it.Node is not Picture && raised.GetPixel(x, y) == ground.GetPixel(x, y);
            if (
                own > 0
                && (
                    Changes(whole, without).Sum() < own * (isFrame ? LeastOfFrame : LeastOfDrawing)
                    || Changes(whole, without).Max() < LeastChange
                )
            )
                Report(LayoutFault.Buried, it);
            else
                seen.Add(kind);
        }

        static SKBitmap Draw()
        {
            using var image = Loop.Screenshot();
            return SKBitmap.FromImage(image);
        }

        static SKBitmap DrawWith(SeenNode part, bool isShown, bool isRaised)
        {
            Node node = part.Node,
                holder = part.Parent!.Node;
            var (alpha, order, holderOrder) = (node.Alpha, node.Order, holder.Order);
            if (!isShown)
                node.Alpha = 0;
            if (isRaised)
                node.Order = holder.Order = int.MaxValue;
            RefreshPrints();
            var picture = Draw();
            (node.Alpha, node.Order, holder.Order) = (alpha, order, holderOrder);
            RefreshPrints();
            return picture;

            void RefreshPrints()
            {
                foreach (var print in part.Above.Select(it => it.Node).OfType<Collage>())
                    print.Refresh();
            }
        }

        static IEnumerable<int> Changes(SKBitmap a, SKBitmap b) =>
            a.Pixels.Zip(
                b.Pixels,
                (a, b) =>
                    Math.Abs(a.Red - b.Red)
                    + Math.Abs(a.Green - b.Green)
                    + Math.Abs(a.Blue - b.Blue)
            );
    }
}
