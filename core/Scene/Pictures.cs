/*
 * Pairs names with textures, sprites and nodes, and reads or changes the picture on a node.
 * Sprites and textures share one type here, so SetSprite goes straight through SetTexture.
 */
using SkiaSharp;

namespace MorvellanCore;

public record struct STexture(string name, Texture texture);

/// <summary>
/// Equality compares the array by reference, so equal contents in two arrays do not match.
/// </summary>
public record struct STextureArray(string name, STexture[] textures);

public record struct SSprite(string name, Texture sprite);

public record struct SSpriteArray(string name, SSprite[] sprites);

public record struct SGameObject(string name, Node gameObject);

public static partial class MorvellanCoreUtil
{
    public static void SetTexture(Node? target, Texture? texture)
    {
        // Without a picture nothing happens, but a null texture is still assigned.
        if (target?.Get<Picture>() is { } picture)
            picture.Texture = texture;
    }

    public static void SetSprite(Node? target, Texture? sprite) => SetTexture(target, sprite);

    /// <summary>The colour of the node's picture, or opaque black if it has none.</summary>
    public static SKColor GetImageColor(Node target) =>
        target.Get<Picture>()?.Colour ?? SKColors.Black;

    public static void SetImageColor(Node target, SKColor color)
    {
        if (target.Get<Picture>() is { } picture)
            picture.Colour = color;
    }
}
