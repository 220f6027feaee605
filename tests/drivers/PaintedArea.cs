using System.Reflection;
using SkiaSharp;

namespace Morvellan.Drivers;

/// <summary>Finds where a cutout really paints, by recording it.</summary>
static class PaintedArea
{
    const BindingFlags Hidden = BindingFlags.Instance | BindingFlags.NonPublic;

    static readonly SKRect everywhere = new(-4000, -4000, 4000, 4000);
    static readonly MethodInfo paint = typeof(Cutout).GetMethod("Paint", Hidden)!;
    static readonly PropertyInfo key = typeof(Cutout).GetProperty("BitmapKey", Hidden)!,
        area = typeof(Cutout).GetProperty("Area", Hidden)!;
    static readonly Dictionary<(Type, object?, SKRect), SKRect> known = [];

    /// <summary>
    /// The area that is painted, and the one that should be: the cutout's bounds, or what it
    /// declares if it has no size. Both are in its own coordinates.
    /// </summary>
    public static (SKRect Painted, SKRect Box) Of(Cutout cutout)
    {
        var look = LookOf(cutout);
        if (!known.TryGetValue(look, out var painted))
            known[look] = painted = Record(cutout);
        // Of a wide cutout only a narrow version is painted.
        var declared = (SKRect)area.GetValue(cutout)!;
        var box = SKRect.Intersect(cutout.Bounds, declared);
        return (painted, box.IsEmpty ? declared : box);
    }

    /// <summary>Cutouts with equal looks are painted alike.</summary>
    public static (Type, object?, SKRect) LookOf(Cutout cutout) =>
        (cutout.GetType(), key.GetValue(cutout), cutout.Bounds);

    public static void Paint(Cutout cutout, SKCanvas canvas) => paint.Invoke(cutout, [canvas]);

    public static SKRect Record(Cutout cutout)
    {
        using var recorder = new SKPictureRecorder();
        Paint(cutout, recorder.BeginRecording(everywhere, useRTree: true));
        using var picture = recorder.EndRecording();
        return picture.CullRect;
    }
}
