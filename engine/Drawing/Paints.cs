using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// Short factories for paints. Each call creates a new paint that the caller must dispose.
/// </summary>
public static class Paints
{
    public static SKPaint Fill(SKColor colour) => new() { IsAntialias = true, Color = colour };

    public static SKPaint Line(SKColor colour, float width) =>
        new()
        {
            IsAntialias = true,
            Color = colour,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = width,
            StrokeJoin = SKStrokeJoin.Round,
            StrokeCap = SKStrokeCap.Round,
        };

    /// <summary>A linear gradient from y0 down to y1.</summary>
    public static SKPaint Vertical(float y0, float y1, params SKColor[] colours) =>
        Shaded(
            SKShader.CreateLinearGradient(new(0, y0), new(0, y1), colours, SKShaderTileMode.Clamp)
        );

    /// <summary>A gradient from the centre outwards.</summary>
    public static SKPaint Radial(float x, float y, float radius, params SKColor[] colours) =>
        Shaded(SKShader.CreateRadialGradient(new(x, y), radius, colours, SKShaderTileMode.Clamp));

    /// <summary>A gradient around the centre.</summary>
    public static SKPaint Sweep(float x, float y, params SKColor[] colours) =>
        Shaded(SKShader.CreateSweepGradient(new(x, y), colours));

    public static SKPaint Blur(SKColor colour, float sigma) =>
        new()
        {
            IsAntialias = true,
            Color = colour,
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, sigma),
        };

    static SKPaint Shaded(SKShader shader) => new() { IsAntialias = true, Shader = shader };
}
