using System.Diagnostics;
using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// The surface that nodes draw on during a frame. Bitmaps that are neither rotated nor scaled are
/// copied to whole pixels, which is many times faster.
/// </summary>
public sealed class Canvas
{
    /// <summary>How much brighter the pressable node under the pointer is drawn.</summary>
    const float HoverLight = .18f;

    // Blending two mipmap levels would take thirty times as long.
    static readonly SKSamplingOptions copied = new(SKFilterMode.Nearest),
        scaled = new(SKFilterMode.Linear, SKMipmapMode.Nearest);
    static readonly SKPaint paint = new();

    readonly long? started;
    readonly SKCanvas target;
    readonly Stack<SKRect> clips;
    int picturesAsked;

    /// <summary>Creates a canvas for the screen.</summary>
    public Canvas(SKCanvas target)
        : this(target, Screen.ToPixels, SKRect.Create(Screen.PixelWidth, Screen.PixelHeight))
    {
        started = Stopwatch.GetTimestamp();
        // Lighting a node that fills the screen would point at nothing.
        if (Pointer.Hovered is { Height: < Screen.Height / 2 } node)
            Hovered = node;
    }

    /// <summary>Creates an off-screen canvas, clipped to these pixels.</summary>
    public Canvas(SKCanvas target, SKMatrix toPixels, SKRect pixels) =>
        (this.target, Matrix, clips) = (target, toPixels, new([pixels]));

    /// <summary>
    /// How long a frame may draw before it leaves unpainted pictures to the next ones. Null, as in
    /// tests, never leaves any.
    /// </summary>
    public static TimeSpan? Budget { get; set; }

    /// <summary>False off screen, where the result is kept and so must be complete.</summary>
    internal bool CanPostpone => started != null && Budget != null;

    /// <summary>
    /// Every frame paints at least one picture, so that a slow machine gets them all too.
    /// </summary>
    internal bool MayPaint() =>
        picturesAsked++ == 0 || Stopwatch.GetElapsedTime(started!.Value) < Budget;

    /// <summary>The transform from the current node's coordinates to pixels.</summary>
    SKMatrix Matrix { get; set; }

    public float Alpha { get; private set; } = 1;

    /// <summary>
    /// The node to draw lit. Null off screen, so that no cached bitmap keeps the light.
    /// </summary>
    internal Node? Hovered { get; }

    internal bool IsLit { get; set; }

    /// <summary>The blend mode for bitmaps.</summary>
    public SKBlendMode Blend
    {
        get => paint.BlendMode;
        set => paint.BlendMode = value;
    }

    /// <summary>
    /// The underlying canvas in the node's coordinates. Use it only for what is cheap to draw every
    /// frame, never for blurs, path operations or large gradients. The caller must apply Alpha.
    /// </summary>
    public SKCanvas Live
    {
        get
        {
            target.SetMatrix(Matrix);
            return target;
        }
    }

    /// <summary>Whether any of this area of the node lies within the clip.</summary>
    public bool Shows(SKRect area) => Matrix.MapRect(area).IntersectsWith(clips.Peek());

    public void Draw(Bitmap bitmap) => Draw(bitmap, bitmap.Bounds);

    /// <summary>Draws the bitmap stretched over this area of the node.</summary>
    public void Draw(Bitmap bitmap, SKRect area)
    {
        var pixels = Matrix.MapRect(area);
        if (!pixels.IntersectsWith(clips.Peek()))
            return;
        paint.Color = SKColors.White.WithAlpha((byte)(Alpha * 255));
        bool isCopy =
            Matrix.SkewX == 0
            && Matrix.ScaleX > 0
            && Matrix.ScaleY > 0
            && MathF.Abs(pixels.Width - bitmap.Image.Width) < .5f
            && MathF.Abs(pixels.Height - bitmap.Image.Height) < .5f;
        if (isCopy)
        {
            target.ResetMatrix();
            int x = (int)MathF.Round(pixels.Left),
                y = (int)MathF.Round(pixels.Top);
            Copy(bitmap.Image, x, y, Blend, Alpha);
            if (IsLit)
                Copy(bitmap.Image, x, y, SKBlendMode.Plus, Alpha * HoverLight);
        }
        else
            Live.DrawImage(bitmap.Image, area, scaled, paint);
    }

    void Copy(SKImage image, int x, int y, SKBlendMode blend, float alpha)
    {
        if (blend == SKBlendMode.Plus && AdditiveBlend.TryDraw(target, image, x, y, alpha))
            return;
        var usual = Blend;
        (Blend, paint.Color) = (blend, SKColors.White.WithAlpha((byte)(alpha * 255)));
        target.DrawImage(image, x, y, copied, paint);
        Blend = usual;
    }

    /// <summary>Draws a node's bitmap, using a pre-transformed copy if one is available.</summary>
    internal void Draw(Bitmap bitmap, TransformCache transformCache, float fade = 1)
    {
        var (original, alpha) = (Matrix, Alpha);
        Alpha *= fade;
        float scale = Screen.PixelScale;
        bool isUpright =
            original.SkewX == 0 && original.ScaleX == scale && original.ScaleY == scale;
        if (!isUpright && transformCache.GetCopy(bitmap, original) is { } copy)
        {
            Matrix = new(scale, 0, original.TransX, 0, scale, original.TransY, 0, 0, 1);
            bitmap = copy;
        }
        Draw(bitmap);
        (Matrix, Alpha) = (original, alpha);
    }

    public void Clip(SKRect area)
    {
        target.Save();
        Live.ClipRect(area);
        var pixels = Matrix.MapRect(area);
        clips.Push(SKRect.Intersect(clips.Peek(), pixels));
    }

    public void Unclip()
    {
        target.Restore();
        clips.Pop();
    }

    internal (SKMatrix, float) Enter(SKMatrix toParent, float alpha)
    {
        var outside = (Matrix, Alpha);
        Matrix = Matrix.PreConcat(toParent);
        Alpha *= alpha;
        return outside;
    }

    internal void Leave((SKMatrix, float) outside) => (Matrix, Alpha) = outside;
}
