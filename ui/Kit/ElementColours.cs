/*
 * Looks up an element's three colours in a fixed table, by the element's number.
 */
namespace MorvellanUI;

/// <summary>The main, dark and light colours of an element.</summary>
public readonly record struct ElementTones(SKColor Main, SKColor Deep, SKColor Light)
{
    internal ElementTones(uint main, uint deep, uint light)
        : this(Rgb(main), Rgb(deep), Rgb(light)) { }
}

public static class ElementColours
{
    /// <summary>
    /// The order must follow the numbers of EElement from 0: element 2 gets the third entry, and a
    /// number above 6 throws an IndexOutOfRangeException.
    /// </summary>
    static readonly ElementTones[] tones =
    [
        new(0xee4b33, 0x8c1a22, 0xffc27a),
        new(0x2a8fe0, 0x123f82, 0xb8f0ff),
        new(0xf6b31c, 0xa35408, 0xfff0a8),
        new(0x9a55e6, 0x43208a, 0xf4c4ff),
        new(0xff9ec4, 0x5a3a7a, 0xffffff),
        new(0x8b98a0, 0x3c4850, 0xc6d0d4),
        new(0x8b98a0, 0x3c4850, 0xc6d0d4),
    ];

    extension(EElement element)
    {
        public ElementTones Tones => tones[(int)element];
    }
}
