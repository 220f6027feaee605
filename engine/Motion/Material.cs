using SkiaSharp;

namespace MorvellanEngine;

/// <summary>The appearance of a burst's sprites. Bursts may share a material.</summary>
public sealed record Material
{
    public Material() { }

    public Material(string picture) => Texture = Textures.Get(picture);

    public Texture? Texture { get; set; }

    /// <summary>An optional mask. The texture is visible only where the mask is opaque.</summary>
    public Texture? Mask { get; set; }

    /// <summary>The tint, including opacity.</summary>
    public SKColor Colour { get; set; } = SKColors.White;

    /// <summary>Whether sprites are blended additively.</summary>
    public bool IsLight { get; set; }

    /// <summary>Without a drift, the texture is static and fills the sprite.</summary>
    public Drift? TextureDrift { get; set; }
    public Drift? MaskDrift { get; set; }
}

/// <summary>
/// How a tiled texture moves across a sprite. Shift (in tiles) and Turn (in degrees) are functions
/// of the fraction of the sprite's lifetime.
/// </summary>
public sealed record Drift(Vec2 Tiling, Func<float, Vec2> Shift, Func<float, float> Turn)
{
    static readonly SKSamplingOptions sampling = new(SKFilterMode.Linear);

    /// <summary>
    /// Creates a shader that tiles the texture over its bounds, centred on (0, 0).
    /// </summary>
    internal static SKShader CreateShader(Drift? drift, Bitmap texture, float t)
    {
        var box = texture.Bounds;
        var tiling = drift?.Tiling ?? Vec2.One;
        Vec2 tile = (box.Width / MathF.Max(1, tiling.X), box.Height / MathF.Max(1, tiling.Y));
        var shift = tile * (drift?.Shift(t) ?? Vec2.Zero) + (box.Left, box.Top);
        var matrix = SKMatrix
            .CreateRotationDegrees(drift?.Turn(t) ?? 0)
            .PreConcat(SKMatrix.CreateTranslation(shift.X, shift.Y))
            .PreConcat(
                SKMatrix.CreateScale(tile.X / texture.Image.Width, tile.Y / texture.Image.Height)
            );
        return texture.Image.ToShader(
            SKShaderTileMode.Repeat,
            SKShaderTileMode.Repeat,
            sampling,
            matrix
        );
    }
}
