using SkiaSharp;

namespace MorvellanEngine;

/// <summary>Shows a texture as large as fits its bounds, keeping the aspect ratio.</summary>
public class Picture : Cutout
{
    public Picture() { }

    public Picture(string path) => Path = path;

    public Texture? Texture
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>The texture's path, or "" for no texture.</summary>
    public string Path
    {
        get => Texture?.Path ?? "";
        set => Texture = value == "" ? null : Textures.Get(value);
    }

    /// <summary>The tint. White leaves the texture unchanged.</summary>
    public SKColor Colour
    {
        get;
        set => Change(ref field, value);
    } = SKColors.White;

    /// <summary>
    /// When false, the picture is drawn through the theme's unlit filter to look unavailable.
    /// </summary>
    public bool Lit
    {
        get;
        set => Change(ref field, value);
    } = true;

    /// <summary>Whether light shines through the texture's holes.</summary>
    public bool Glows
    {
        get;
        set => Change(ref field, value);
    } = true;

    /// <summary>Selects the unlit filter for a light background instead of a dark one.</summary>
    public bool IsOnPage
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>The strength of the glow around the picture, from 0 to 1.</summary>
    public float Halo
    {
        get;
        set => Change(ref field, value);
    }

    protected override float Margin => MathF.Max(Width, Height) * (Halo > 0 ? .3f : .12f);

    protected override object BitmapKey => (Texture, Colour, Lit, Glows, IsOnPage, Halo);

    protected override Painting Painting => Painting.WhenThereIsTime;

    protected override void Paint(SKCanvas canvas)
    {
        if (Texture == null)
            return;
        float height = MathF.Min(Height, Width / Texture.Proportion),
            width = height * Texture.Proportion;
        if (Halo > 0)
        {
            var light = Texture.Light;
            using var glow = Paints.Radial(
                Width / 2,
                Height / 2,
                width * .8f,
                light.Fade(Halo),
                light.Fade(0)
            );
            canvas.DrawCircle(Width / 2, Height / 2, width * .8f, glow);
        }
        using var tint = SKColorFilter.CreateBlendMode(Colour, SKBlendMode.Modulate);
        using var unlit = Lit ? null : Theme.Current.CreateUnlitFilter(IsOnPage);
        using var both = unlit == null ? tint : SKColorFilter.CreateCompose(tint, unlit);
        using var layer = new SKPaint { ColorFilter = both };
        bool isPlain = Lit && Colour == SKColors.White;
        if (!isPlain)
            canvas.SaveLayer(layer);
        canvas.Translate((Width - width) / 2, (Height - height) / 2);
        Texture.Paint(canvas, (width, height), Lit && Glows);
        if (!isPlain)
            canvas.Restore();
    }
}
