namespace MorvellanUI;

/// <summary>
/// Maps the colours in text tags to tones that are readable on light or dark paper.
/// </summary>
static class TextColours
{
    static readonly Dictionary<string, SKColor> names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["white"] = Rgb(0xffffff),
        ["black"] = Rgb(0x000000),
        ["yellow"] = Rgb(0xffee5b),
        ["red"] = Rgb(0xcc2222),
        ["green"] = Rgb(0x228822),
        ["blue"] = Rgb(0x0000aa),
        ["orange"] = Rgb(0xf2852b),
        ["purple"] = Rgb(0x9a55e6),
        ["grey"] = Rgb(0x818181),
    };

    /// <summary>
    /// The tag of <see cref="SAction"/> for an amount that buffs and relics have changed. Its tone is
    /// neither that of a gain nor that of a loss.
    /// </summary>
    static readonly SKColor changed = Rgb(0xdd2222);

    static readonly Dictionary<SKColor, SKColor> lightBackgroundTones = new()
    {
        [Rgb(0xffee5b)] = Rgb(0x9a4b00),
        [Rgb(0xf4b801)] = Rgb(0x9a4b00),
        [Rgb(0x01aae7)] = Rgb(0x14559e),
        [Rgb(0x0000aa)] = Rgb(0x14559e),
        [Rgb(0xcc2222)] = Rgb(0xb3261a),
        [Rgb(0x228822)] = Rgb(0x2c7a36),
        [changed] = Rgb(0x14559e),
    };

    static readonly Dictionary<SKColor, SKColor> darkBackgroundTones = new()
    {
        [Rgb(0xffee5b)] = Lamp,
        [Rgb(0x0000aa)] = Rgb(0x8fd0ff),
        [Rgb(0xcc2222)] = Rgb(0xff9a7a),
        [Rgb(0x228822)] = Rgb(0x8fe07a),
        [changed] = Rgb(0x8fd0ff),
    };

    /// <summary>
    /// Parses a colour name, #rrggbb or #rrggbbaa. Returns null for anything else.
    /// </summary>
    public static SKColor? Parse(string text)
    {
        if (names.TryGetValue(text, out var named))
            return named;
        string argb = text.Length == 9 ? $"#{text[7..]}{text[1..7]}" : text;
        bool isCode = argb.Length is 7 or 9 && argb[0] == '#';
        return isCode && SKColor.TryParse(argb, out var colour) ? colour : null;
    }

    /// <summary>
    /// Returns the tone for a tag colour. Dark text is assumed to be on a light page, and light
    /// text on a dark background.
    /// </summary>
    public static SKColor Adapt(TextStyle style, SKColor colour)
    {
        if (colour == style.Colour)
            return colour;
        bool isOnLight = Luminance(style.Colour) < .3f;
        var opaque = colour.WithAlpha(255);
        if (isOnLight && opaque == SKColors.White)
            opaque = style.Colour;
        else if (
            !(isOnLight ? lightBackgroundTones : darkBackgroundTones).TryGetValue(
                opaque,
                out var tone
            )
        )
            opaque = Readable(opaque, style.Colour, isOnLight ? PageLow : Dusk);
        else
            opaque = tone;
        return opaque.WithAlpha((byte)(colour.Alpha * style.Colour.Alpha / 255));
    }

    /// <summary>
    /// Mixes a colour towards the text colour until it has enough contrast with the background.
    /// </summary>
    static SKColor Readable(SKColor colour, SKColor text, SKColor background)
    {
        var tone = colour;
        for (float t = .1f; t < 1 && Contrast(tone, background) < 4; t += .1f)
            tone = Mix(colour, text, t);
        return tone;
    }

    static float Contrast(SKColor a, SKColor b)
    {
        float x = Luminance(a) + .05f,
            y = Luminance(b) + .05f;
        return MathF.Max(x, y) / MathF.Min(x, y);
    }

    /// <summary>The relative luminance, from 0 to 1.</summary>
    static float Luminance(SKColor colour)
    {
        static float Linear(byte part) => MathF.Pow(part / 255f, 2.2f);
        return .21f * Linear(colour.Red) + .72f * Linear(colour.Green) + .07f * Linear(colour.Blue);
    }
}
