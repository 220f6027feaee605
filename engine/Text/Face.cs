using SkiaSharp;
using Topten.RichTextKit;

namespace MorvellanEngine;

/// <summary>
/// A font paired with its Korean counterpart. Characters that both lack come from fallback fonts.
/// </summary>
public sealed class Face(string font, string korean, float lineHeight, Face? bold = null)
{
    float? capHeight;

    public SKTypeface Typeface => Typefaces.Load(font);

    public SKTypeface Korean => Typefaces.Load(korean);

    /// <summary>The line spacing as a multiple of the text size.</summary>
    public float LineHeight => lineHeight;

    public Face Bold => bold ?? this;

    /// <summary>Another face for digits below a size, where this face's are hard to read.</summary>
    public (float Below, Face Face)? SmallFigures { get; init; }

    /// <summary>The height of capitals as a fraction of the text size.</summary>
    internal float CapHeight => capHeight ??= Measure();

    float Measure()
    {
        using var font = new SKFont(Typeface, 1);
        return font.Metrics.CapHeight;
    }
}

static class Typefaces
{
    static readonly Dictionary<string, SKTypeface> loaded = [];

    static Typefaces() => FontFallback.CharacterMatcher = new FallbackMatcher();

    internal static SKTypeface Load(string font)
    {
        lock (loaded)
            return loaded.TryGetValue(font, out var typeface)
                ? typeface
                : loaded[font] = Open(font);
    }

    static SKTypeface Open(string font)
    {
        string file = Assets.Path($"fonts/{font}.ttf");
        if (SKTypeface.FromFile(file) is { } typeface)
            return typeface;
        Assets.ReportBroken(file, "A font of the system takes its place.");
        return SKTypeface.CreateDefault();
    }

    /// <summary>
    /// Finds a font for a missing character: the theme's fallback first, then the system's.
    /// </summary>
    sealed class FallbackMatcher : ICharacterMatcher
    {
        readonly Dictionary<(int Letter, bool IsBold), SKTypeface?> cache = [];

        public SKTypeface? MatchCharacter(
            string familyName,
            int weight,
            int width,
            SKFontStyleSlant slant,
            string[] languages,
            int letter
        )
        {
            if (letter is Markup.WordJoiner or '\n')
                return null;
            bool isBold = weight >= (int)SKFontStyleWeight.Bold;
            lock (cache)
                return cache.TryGetValue((letter, isBold), out var typeface)
                    ? typeface
                    : cache[(letter, isBold)] = Match(letter, isBold);
        }

        static SKTypeface? Match(int letter, bool isBold)
        {
            var fallback = Theme.Current.FallbackTypeface(isBold);
            using var font = new SKFont(fallback);
            if (font.ContainsGlyph(letter))
                return fallback;
            var weight = isBold ? SKFontStyleWeight.Bold : SKFontStyleWeight.Medium;
            var style = new SKFontStyle(weight, SKFontStyleWidth.Normal, SKFontStyleSlant.Upright);
            return SKFontManager.Default.MatchCharacter(null, style, null, letter);
        }
    }
}
