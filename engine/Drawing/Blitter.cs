using System.Numerics;
using System.Runtime.CompilerServices;
using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// Blends unscaled bitmaps straight into a software surface. The drawing library does that with
/// narrow vectors, and for transparent and opaque pixels too, which most pixels are.
/// </summary>
readonly unsafe struct Blitter(SKCanvas canvas, Pixels surface)
{
    const uint Opaque = 0xff000000;

    /// <summary>Returns null if the pixels are not accessible, as on the GPU.</summary>
    public static Blitter? For(SKCanvas canvas) =>
        Pixels.Of(canvas.Surface?.PeekPixels()) is { } surface ? new(canvas, surface) : null;

    /// <summary>
    /// Draws a part of a bitmap into an area of equal size, or repeats a single column across the
    /// area. Returns false if the blend mode or the clip needs the drawing library.
    /// </summary>
    public bool TryDraw(Bitmap bitmap, SKRectI part, SKRectI area, SKBlendMode blend, float alpha)
    {
        if (
            blend is not (SKBlendMode.SrcOver or SKBlendMode.Plus)
            || bitmap.Pixels is not { } source
            || !canvas.IsClipRect
        )
            return false;
        var shown = SKRectI.Intersect(canvas.DeviceClipBounds, area);
        int step = part.Width == area.Width ? 1 : 0,
            column = part.Left + (shown.Left - area.Left) * step;
        for (int y = shown.Top; y < shown.Bottom; y++)
            BlendRow(
                surface.At(shown.Left, y),
                source.At(column, part.Top + y - area.Top),
                step,
                shown.Width,
                (ushort)(Math.Clamp(alpha, 0, 1) * 256),
                blend == SKBlendMode.Plus
            );
        return true;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void BlendRow(uint* to, uint* from, int step, int count, ushort strength, bool adds)
    {
        int lanes = Vector<uint>.Count;
        var repeated = new Vector<uint>(*from);
        for (; count >= lanes; count -= lanes, to += lanes, from += lanes * step)
        {
            var above = step == 0 ? repeated : Vector.Load(from);
            if (above == Vector<uint>.Zero)
                continue;
            bool covers =
                strength == 256 && !adds && Vector.GreaterThanOrEqualAll(above, new(Opaque));
            (covers ? above : Blend(Vector.Load(to), above, strength, adds)).Store(to);
        }
        for (; count > 0; count--, to++, from += step)
            if (*from != 0)
                *to = Blend(new(*to), new(*from), strength, adds)[0];
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector<uint> Blend(Vector<uint> below, Vector<uint> above, ushort strength, bool adds)
    {
        if (strength < 256)
            above = Scale(above, new(strength));
        if (!adds)
        {
            var left = new Vector<uint>(256) - (above >> 24);
            below = Scale(below, (left | left << 16).As<uint, ushort>());
        }
        return Vector.AddSaturate(below.As<uint, byte>(), above.As<uint, byte>()).As<byte, uint>();
    }

    /// <summary>Multiplies all four channels by a number of 256ths.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector<uint> Scale(Vector<uint> pixels, Vector<ushort> factor)
    {
        var (pairs, low) = (pixels.As<uint, ushort>(), new Vector<ushort>(0xff));
        return ((pairs & low) * factor >> 8 | (pairs >> 8) * factor & ~low).As<ushort, uint>();
    }
}

/// <summary>The memory of an image or a surface in the platform's colour order.</summary>
readonly unsafe struct Pixels(nint start, int rowBytes)
{
    /// <summary>Disposes of the pixmap, which does not own the memory.</summary>
    public static Pixels? Of(SKPixmap? pixmap)
    {
        using (pixmap)
            return pixmap?.ColorType == SKImageInfo.PlatformColorType
                ? new(pixmap.GetPixels(), pixmap.RowBytes)
                : null;
    }

    public uint* At(int x, int y) => (uint*)(start + (nint)y * rowBytes) + x;
}
