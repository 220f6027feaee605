using MorvellanEngine.Paper;
using SkiaSharp;

namespace MorvellanEngine;

/// What the sprites of a burst are made of. Bursts may share one.
public sealed record Material
{
    public Material() { }

    public Material(string picture) => Texture = Textures.Get(picture);

    public Texture? Texture { get; set; }

    /// tints it; its alpha counts too
    public SKColor Colour { get; set; } = SKColors.White;

    /// Light adds to what lies below, paper covers it.
    public bool IsLight { get; set; }
}
