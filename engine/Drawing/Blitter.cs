using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using System.Runtime.Intrinsics.X86;
using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// Blends bitmaps straight into a software surface. The drawing library does that with narrow
/// vectors, and for transparent and opaque pixels too, which most pixels are.
/// </summary>
readonly unsafe struct Blitter(SKCanvas canvas, Pixels surface)
{
    const uint Opaque = 0xff000000;

    /// <summary>Places in a transformed bitmap count in this many steps per pixel.</summary>
    const int Steps = 1 << 16;

    /// <summary>A bitmap that is drawn smaller than this needs mipmaps.</summary>
    const float MinScale = .7f;

    /// <summary>Returns null if the pixels are not accessible, as on the GPU.</summary>
    public static Blitter? For(SKCanvas canvas) =>
        Pixels.Of(canvas.Surface?.PeekPixels()) is { } surface ? new(canvas, surface) : null;

    /// <summary>
    /// Draws a part of a bitmap into an area of equal size, or repeats a single column across the
    /// area. Returns false if the blend mode or the clip needs the drawing library.
    /// </summary>
    public bool TryDraw(Bitmap bitmap, SKRectI part, SKRectI area, SKBlendMode blend, float alpha)
    {
        if (!Supports(blend) || bitmap.Pixels is not { } source)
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
                Strength(alpha),
                blend == SKBlendMode.Plus
            );
        return true;
    }

    /// <summary>
    /// Draws a bitmap turned or scaled, with bilinear filtering. The matrix maps its pixels to
    /// those of the surface. Returns false where the drawing library is needed.
    /// </summary>
    public bool TryDraw(Bitmap bitmap, SKMatrix matrix, SKBlendMode blend, float alpha)
    {
        if (
            !Avx2.IsSupported
            || !Supports(blend)
            || bitmap.Pixels is not { } source
            || new Vec2(matrix.ScaleX, matrix.SkewY).Length < MinScale
            || new Vec2(matrix.SkewX, matrix.ScaleY).Length < MinScale
            || !matrix.TryInvert(out var back)
        )
            return false;
        var area = SKRectI.Ceiling(matrix.MapRect(SKRect.Create(bitmap.Size)), outwards: true);
        var shown = SKRectI.Intersect(canvas.DeviceClipBounds, area);
        uint* row = stackalloc uint[shown.Width + Vector256<int>.Count];
        for (int y = shown.Top; y < shown.Bottom; y++)
        {
            SampleRow(source, bitmap.Size, back, new(shown.Left, y), row, shown.Width);
            BlendRow(
                surface.At(shown.Left, y),
                row,
                1,
                shown.Width,
                Strength(alpha),
                blend == SKBlendMode.Plus
            );
        }
        return true;
    }

    bool Supports(SKBlendMode blend) =>
        blend is SKBlendMode.SrcOver or SKBlendMode.Plus && canvas.IsClipRect;

    static ushort Strength(float alpha) => (ushort)(Math.Clamp(alpha, 0, 1) * 256);

    /// <summary>Fills whole vectors, so the row needs room beyond its count.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void SampleRow(
        Pixels source,
        SKSizeI size,
        in SKMatrix back,
        SKPointI start,
        uint* row,
        int count
    )
    {
        float left = start.X + .5f,
            top = start.Y + .5f;
        int stepX = (int)(back.ScaleX * Steps),
            stepY = (int)(back.SkewY * Steps),
            lanes = Vector256<int>.Count;
        var x = Vector256.CreateSequence(
            (int)((back.ScaleX * left + back.SkewX * top + back.TransX) * Steps),
            stepX
        );
        var y = Vector256.CreateSequence(
            (int)((back.SkewY * left + back.ScaleY * top + back.TransY) * Steps),
            stepY
        );
        var (lastX, lastY) = (Vector256.Create(size.Width - 1), Vector256.Create(size.Height - 1));
        var (half, one) = (Vector256.Create(Steps / 2), Vector256<int>.One);
        uint* first = source.At(0, 0);
        int stride = (int)(source.At(0, 1) - first);
        for (int i = 0; i < count; i += lanes)
        {
            var inside =
                Vector256.LessThanOrEqual((x >> 16).AsUInt32(), lastX.AsUInt32())
                & Vector256.LessThanOrEqual((y >> 16).AsUInt32(), lastY.AsUInt32());
            if (inside != Vector256<uint>.Zero)
            {
                var (u, v) = (x - half, y - half);
                var (near, far) = (Within(u >> 16, lastX), Within((u >> 16) + one, lastX));
                var upper = Within(v >> 16, lastY) * stride;
                var lower = Within((v >> 16) + one, lastY) * stride;
                inside &= Mix(
                    Mix(
                        Avx2.GatherVector256(first, upper + near, 4),
                        Avx2.GatherVector256(first, upper + far, 4),
                        u
                    ),
                    Mix(
                        Avx2.GatherVector256(first, lower + near, 4),
                        Avx2.GatherVector256(first, lower + far, 4),
                        u
                    ),
                    v
                );
            }
            inside.Store(row + i);
            x += Vector256.Create(stepX * lanes);
            y += Vector256.Create(stepY * lanes);
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<int> Within(Vector256<int> index, Vector256<int> last) =>
        Vector256.Min(Vector256.Max(index, Vector256<int>.Zero), last);

    /// <summary>Interpolates between two neighbours by the fraction of a place.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<uint> Mix(Vector256<uint> from, Vector256<uint> to, Vector256<int> place)
    {
        var fraction = place >> 8 & Vector256.Create(0xff);
        var share = (fraction | fraction << 16).AsUInt16();
        var rest = Vector256.Create((ushort)256) - share;
        var (a, b, low) = (from.AsUInt16(), to.AsUInt16(), Vector256.Create((ushort)0xff));
        var even = ((a & low) * rest + (b & low) * share) >> 8;
        var odd = ((a >> 8) * rest + (b >> 8) * share) & ~low;
        return (even | odd).AsUInt32();
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void BlendRow(uint* to, uint* from, int step, int count, ushort strength, bool adds)
    {
        int lanes = Vector<uint>.Count;
        // A row without pixels may start past the bitmap's end.
        var repeated = step == 0 ? new Vector<uint>(*from) : default;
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
