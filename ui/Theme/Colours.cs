namespace MorvellanUI;

/// <summary>
/// The game's palette: Night for bars and tooltips, Page behind longer texts, and Lamp for whatever
/// is ready or is the next step.
/// </summary>
public static class Colours
{
    public static readonly SKColor Ink = Rgb(0x081924),
        Night = Rgb(0x0e2737),
        Dusk = Rgb(0x173c4e),
        Mist = Rgb(0x3d7682),
        Haze = Rgb(0x8fb8b0),
        Cream = Rgb(0xfff3dc),
        CreamQuiet = Rgb(0xb9c9c6);

    public static readonly SKColor Page = Rgb(0xfbf0da),
        PageLow = Rgb(0xefdcba),
        PageEdge = Rgb(0xb98f5c),
        Text = Rgb(0x2e1a12),
        TextQuiet = Rgb(0x74543d);

    public static readonly SKColor Lamp = Rgb(0xffc65c),
        LampHigh = Rgb(0xffe7a6),
        LampLow = Rgb(0xf2852b),
        LampEdge = Rgb(0x9c3f12),
        LampText = Rgb(0x3d1605);

    public static readonly SKColor CoralHigh = Rgb(0xff7a56),
        CoralLow = Rgb(0xcf3d28),
        HealthHigh = Rgb(0xff7d5c),
        HealthLow = Rgb(0xc9301f),
        Shield = Rgb(0x9fdcff),
        Gain = Rgb(0x4fae5b),
        GainLow = Rgb(0x2c7a36),
        DuskHigh = Rgb(0x2f6678),
        RedInk = Rgb(0xb3261a),
        Gold = Rgb(0xf2b01e),
        Middle = Rgb(0x2f9bdc);
}
