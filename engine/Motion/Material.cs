using SkiaSharp;

namespace MorvellanEngine;

/// <summary>What the sprites of a burst are made of. Bursts may share one.</summary>
public sealed record Material
{
    public Material() { }

    public Material(string picture) => Texture = Textures.Get(picture);

    public Texture? Texture { get; set; }

    /// <summary>the texture that lets the other one show through where it is opaque</summary>
    public Texture? Mask { get; set; }

    /// <summary>tints it; its alpha counts too</summary>
    public SKColor Colour { get; set; } = SKColors.White;

    /// <summary>Light adds to what lies below, paper covers it.</summary>
    public bool IsLight { get; set; }

    /// <summary>Without a drift, a texture lies still and fills the sprite.</summary>
    public Drift? TextureDrift { get; set; }
    public Drift? MaskDrift { get; set; }
}

/// <summary>
/// How a repeated texture drifts across a sprite: its repetitions, and, after each part of the
/// sprite's life from 0 to 1, its shift (1 is one repetition) and its turn in degrees.
/// </summary>
public sealed record Drift(Vec2 Tiling, Func<float, Vec2> Shift, Func<float, float> Turn)
{
    static readonly SKSamplingOptions sampling = new(SKFilterMode.Linear);

    /// <summary>the texture over this box, whose middle is (0, 0)</summary>
    internal static SKShader Shade(Drift? run, Bitmap texture, float t)
    {
        var box = texture.Bounds;
        var tiling = run?.Tiling ?? Vec2.One;
        Vec2 tile = (box.Width / MathF.Max(1, tiling.X), box.Height / MathF.Max(1, tiling.Y));
        var shift = tile * (run?.Shift(t) ?? Vec2.Zero) + (box.Left, box.Top);
        var matrix = SKMatrix
            .CreateRotationDegrees(run?.Turn(t) ?? 0)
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
