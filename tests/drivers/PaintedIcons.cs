using System.Reflection;
using SkiaSharp;

namespace Morvellan.Drivers;

/// <summary>
/// Finds icons in a cutout that cannot be told from their ground, by painting it also without them.
/// </summary>
static class PaintedIcons
{
    /// <summary>The mean difference from the ground, of 255, that an icon needs to be seen.</summary>
    const float LeastContrast = 32;

    /// <summary>Icons in larger paintings are scenery, which may lie in the mist.</summary>
    const float LargestMark = 120;

    const BindingFlags Hidden = BindingFlags.Static | BindingFlags.NonPublic;

    static readonly Dictionary<string, SKPath> icons =
        (Dictionary<string, SKPath>)typeof(Icons).GetField("icons", Hidden)!.GetValue(null)!;
    static readonly Dictionary<(Type, object?, SKRect), bool> known = [];

    public static bool AreLost(Cutout cutout)
    {
        var look = PaintedArea.LookOf(cutout);
        if (!known.TryGetValue(look, out bool areLost))
            known[look] = areLost = Contrast(cutout) < LeastContrast;
        return areLost;
    }

    static float Contrast(Cutout cutout)
    {
        var (area, box) = PaintedArea.Of(cutout);
        if (MathF.Max(box.Width, box.Height) > LargestMark)
            return float.PositiveInfinity;
        var all = icons.ToArray();
        try
        {
            // What the cutout paints puts its icons back into the emptied cache.
            icons.Clear();
            PaintedArea.Record(cutout);
            string[] used = [.. icons.Keys];
            if (used is [] || area.IsEmpty)
                return float.PositiveInfinity;
            using var with = Paint(cutout, area);
            using var none = new SKPath();
            foreach (string icon in used)
                icons[icon] = none;
            using var without = Paint(cutout, area);
            return Difference(with, without);
        }
        finally
        {
            icons.Clear();
            foreach (var (icon, path) in all)
                icons[icon] = path;
        }
    }

    static SKBitmap Paint(Cutout cutout, SKRect area)
    {
        var bitmap = new SKBitmap((int)area.Width + 1, (int)area.Height + 1);
        using var canvas = new SKCanvas(bitmap);
        canvas.Translate(-area.Left, -area.Top);
        PaintedArea.Paint(cutout, canvas);
        return bitmap;
    }

    /// <summary>The mean over the pixels that differ.</summary>
    static float Difference(SKBitmap a, SKBitmap b) =>
        a
            .Pixels.Zip(b.Pixels, Distance)
            .Where(distance => distance > 0)
            .DefaultIfEmpty()
            .Average(distance => (float)distance);

    static int Distance(SKColor a, SKColor b) =>
        Math.Max(
            Math.Max(Math.Abs(a.Red - b.Red), Math.Abs(a.Green - b.Green)),
            Math.Max(Math.Abs(a.Blue - b.Blue), Math.Abs(a.Alpha - b.Alpha))
        );
}
