using SkiaSharp;

namespace MorvellanEngine;

/// <summary>All textures by path: those of the theme and those that code has added.</summary>
public static class Textures
{
    static readonly Dictionary<string, Texture> missing = [];
    static readonly Lazy<Dictionary<string, Texture>> textures = new(Load);

    public static IEnumerable<Texture> All => textures.Value.Values;

    public static void Add(Texture texture) => textures.Value[texture.Path] = texture;

    public static Texture? Find(string path)
    {
        if (textures.Value.TryGetValue(path, out var texture))
            return texture;
        texture = Theme.Current.CreateTexture(path);
        if (texture != null)
            Add(texture);
        return texture;
    }

    /// <summary>
    /// Returns a placeholder for a missing texture, and logs a warning once per path.
    /// </summary>
    public static Texture Get(string path)
    {
        if (Find(path) is { } texture)
            return texture;
        if (missing.TryGetValue(path, out var placeholder))
            return placeholder;
        Log.Warning($"There is no picture \"{path}\"");
        return missing[path] = new(path, PaintMissing);
    }

    static Dictionary<string, Texture> Load()
    {
        var loaded = new Dictionary<string, Texture>();
        foreach (var texture in Theme.Current.LoadTextures())
            loaded[texture.Path] = texture;
        return loaded;
    }

    static void PaintMissing(SKCanvas canvas, Vec2 size)
    {
        using var frame = Paints.Line(ColourMath.Rgb(0xff4fd8), MathF.Max(2, size.X / 24));
        var box = SKRect.Inflate(new(0, 0, size.X, size.Y), -size.X / 12, -size.Y / 12);
        canvas.DrawRect(box, frame);
        canvas.DrawLine(box.Left, box.Top, box.Right, box.Bottom, frame);
        canvas.DrawLine(box.Right, box.Top, box.Left, box.Bottom, frame);
    }
}
