using SkiaSharp;
using Topten.RichTextKit;

namespace MorvellanEngine;

/// A typeface as texts use it. Letters that it lacks come from the Korean fonts and then from the system's.
public sealed class Face(string font, float lineHeight, Face? bold = null)
{
    readonly Lazy<SKTypeface> typeface = new(() => Fonts.Load(font));
    float? capHeight;

    public SKTypeface Typeface => typeface.Value;

    /// distance of the lines as a multiple of the text size
    public float LineHeight => lineHeight;

    public Face Bold => bold ?? this;

    /// height of the capitals as a part of the text size
    internal float CapHeight => capHeight ??= Measure();

    float Measure()
    {
        using var font = new SKFont(Typeface, 1);
        return font.Metrics.CapHeight;
    }
}

public static class Fonts
{
    public static readonly Face Title = new("Title", 1.12f),
        Label = new("Label", 1.25f),
        Reading = new("Reading", 1.3f, Label);

    static Fonts() => FontFallback.CharacterMatcher = new Substitutes();

    internal static SKTypeface Load(string font)
    {
        if (SKTypeface.FromFile(Assets.Path($"fonts/{font}.ttf")) is { } typeface)
            return typeface;
        Log.Error($"The font {font} is missing; a font of the system takes its place");
        return SKTypeface.CreateDefault();
    }

    /// Finds the font for a letter that the wanted one lacks.
    sealed class Substitutes : ICharacterMatcher
    {
        readonly Lazy<SKTypeface> normal = new(() => Load("KoreanReading")),
            heavy = new(() => Load("KoreanTitle"));
        readonly Dictionary<(int Letter, bool IsHeavy), SKTypeface?> found = [];

        public SKTypeface? MatchCharacter(
            string familyName,
            int weight,
            int width,
            SKFontStyleSlant slant,
            string[] languages,
            int letter
        )
        {
            bool isHeavy = weight >= (int)SKFontStyleWeight.Bold;
            lock (found)
                return found.TryGetValue((letter, isHeavy), out var typeface)
                    ? typeface
                    : found[(letter, isHeavy)] = Match(letter, isHeavy);
        }

        SKTypeface? Match(int letter, bool isHeavy)
        {
            var korean = (isHeavy ? heavy : normal).Value;
            using var font = new SKFont(korean);
            if (letter == Markup.Glue || font.ContainsGlyph(letter))
                return korean;
            int weight = (int)(isHeavy ? SKFontStyleWeight.Bold : SKFontStyleWeight.Medium);
            var style = new SKFontStyle(weight, 5, SKFontStyleSlant.Upright);
            return SKFontManager.Default.MatchCharacter(null, style, null, letter);
        }
    }
}
