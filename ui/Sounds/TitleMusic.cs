using static MorvellanEngine.Instruments;

namespace MorvellanUI;

/// <summary>
/// The title music: a waltz in which the celesta plays the theme, the clarinet answers, and then
/// both play together.
/// </summary>
static class TitleMusic
{
    const float Beat = .56f;
    const int Bars = 32;

    const string Theme = """
        A5 C6 E6 | D6:1.5 C6:.5 B5 | C6:2 A5 | G5:3
        | F5 A5 C6 | B5:1.5 A5:.5 E5 | A5:1.5 F5:.5 D5 | E5:2 G#5
        | A5 C6 E6 | D6:1.5 C6:.5 B5 | C6:2 E6 | D6 C6 G5
        | A5 F5 D6 | C6:.5 B5:1.5 G#5 | A5:3 | - E6:.5 C6:.5 A5
        | -:24
        | A5:2 C6 | D6:1.5 C6:.5 B5 | B5:2 D6 | E6:1.5 D6:.5 C6
        | F6:1.5 E6:.5 D6 | D6:1.5 B5:.5 A5 | A5:2 B5 | G#5:2 E5
        """;

    const string Answer = """
        -:45 | C4 E4 G4
        | A4:2 C5 | B4:1.5 A4:.5 G4 | G4:2 B4 | A4:1.5 G4:.5 E4
        | F4 A4 C5 | D5:1.5 B4:.5 G4 | C5:2 E5 | G4:3
        """;

    /// <summary>The clarinet's long notes under the theme.</summary>
    const string Countermelody = """
        -:24
        | E4:3 | G4:3 | A4:3 | G4:3 | F4:3 | E4:2 D4 | C4:3 | -:3
        | -:24
        | C5:3 | B4:3 | G4:3 | C5:3 | A4:3 | F4:3 | E4:3 | E4:2 -
        """;

    /// <summary>The celesta's fills during the clarinet's answer.</summary>
    const string Fills = """
        -:48
        | - A5:.5 C6:.5 F6 | - B5:.5 D6:.5 G6 | - G5:.5 B5:.5 E6 | - A5:.5 C6:.5 E6
        | - A5:.5 C6:.5 F6 | - B5:.5 D6:.5 F6 | - G5:.5 C6:.5 E6 | - G5:.5 B5:.5 E6
        """;

    /// <summary>The plucked accompaniment, in half beats.</summary>
    const string Harmony = """
        A2 E3 A3 C4 E4 C4 | G2 E3 A3 C4 E4 C4 | F2 C3 A3 C4 E4 C4 | E2 C3 G3 C4 E4 C4
        | D3 A3 C4 F4 C4 A3 | C3 A3 C4 E4 C4 A3 | B2 F3 A3 D4 A3 F3 | E2 E3 G#3 D4 B3 G#3
        | A2 E3 A3 C4 E4 C4 | G2 E3 A3 C4 E4 C4 | F2 C3 A3 C4 E4 C4 | E2 C3 G3 C4 E4 C4
        | D3 A3 C4 F4 C4 A3 | E2 E3 G#3 D4 B3 G#3 | A2 E3 A3 C4 E4 C4 | A2 E3 A3 C4 G3 E3
        | F2 C3 A3 C4 F4 C4 | G2 D3 B3 D4 G4 D4 | E2 B2 G3 B3 D4 B3 | A2 E3 G3 C4 E4 C4
        | D3 A3 C4 F4 C4 A3 | G2 D3 F3 B3 D4 B3 | C3 G3 C4 E4 G4 E4 | C3 G3 B3 E4 G4 E4
        | F2 C3 A3 C4 F4 C4 | G2 D3 B3 D4 G4 D4 | E2 B2 G3 B3 D4 B3 | A2 E3 G3 C4 E4 C4
        | D3 A3 C4 F4 C4 A3 | B2 F3 A3 D4 A3 F3 | E2 E3 A3 D4 B3 A3 | E2 E3 G#3 D4 B3 G#3
        """;

    const string TwoBarsOfDrum = " | D2 G3:1.5 A3:.5 | D2 G3 G3";

    public static Wave Make()
    {
        string drum = "-:24" + string.Concat(Enumerable.Repeat(TwoBarsOfDrum, 12));
        return new Wave(Bars * 3 * Beat, loops: true)
            .Play(Theme, Beat, (pitch, _) => Celesta(pitch), gain: .5f, side: .2f)
            .Play(Fills, Beat, (pitch, _) => Celesta(pitch), gain: .28f, side: .3f)
            .Play(Answer, Beat, ClarinetNote, gain: .27f, side: -.1f)
            .Play(Countermelody, Beat, ClarinetNote, gain: .14f, side: -.1f)
            .Play(Harmony, Beat / 2, (pitch, _) => Pluck(pitch, 4.5f, .7f), gain: .36f, side: -.25f)
            .Play(drum, Beat, (pitch, _) => HandDrum(pitch), gain: .22f, side: .1f)
            .In(room: 1.6f)
            .Level(.12f);
    }

    static float[] ClarinetNote(float pitch, float seconds) => Clarinet(pitch, seconds * .97f);
}
