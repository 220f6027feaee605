using static MorvellanEngine.Instruments;

namespace MorvellanUI;

/// <summary>
/// The music of ordinary fights: plucked strings and a hand drum in a 3+3+2 rhythm, under a melody
/// that passes from the celesta to the clarinet.
/// </summary>
static class FightMusic
{
    const float Beat = 60 / 122f;
    const int Bars = 32;

    const string Theme = """
        D5:.5 F5:.5 A5 G5:.5 F5:.5 E5 | E5:.5 G5:.5 C6 A#5:.5 A5:.5 G5 | F5:1.5 D5:.5 F5:.5 A#5:.5 A5 | E5 C#5:.5 E5:.5 A5:2
        | D6 A5:.5 F5:.5 A5 D5 | C6 A5:.5 F5:.5 A5 C5 | A#5:.5 A5:.5 G5 E5:.5 G5:.5 C#5 | D5:3 -
        """;

    /// <summary>The clarinet's part, which starts with the theme an octave lower.</summary>
    const string Answer = """
        -:32
        | D4:.5 F4:.5 A4 G4:.5 F4:.5 E4 | E4:.5 G4:.5 C5 A#4:.5 A4:.5 G4 | F4:1.5 A#4:.5 D5:2 | C5:3 A4
        | A#4:1.5 A4:.5 G4:2 | A4:1.5 G4:.5 F4:2 | G4 A#4 D#5 D5 | C#5:2 A4:2
        | C5:2 A4 C5 | G4:3 E4 | A#4:2 G4 A#4 | A4:3 F4 | D5:2 A#4 D5 | C5:2 A4:2 | A#4 A4 G4 A#4 | A4:2 C#5:2
        | D4:4 | F4:4 | G4:4 | B4:4 | A#4:4 | C5:4 | C#5:4 | E5:3 -
        """;

    /// <summary>
    /// The celesta's fills between the clarinet's long notes, then continuous arpeggios.
    /// </summary>
    const string Fills = """
        -:64
        | - A5:.5 C6:.5 F6:.5 C6:.5 - | - G5:.5 C6:.5 E6:.5 C6:.5 - | - G5:.5 A#5:.5 D6:.5 A#5:.5 - | - F5:.5 A5:.5 D6:.5 A5:.5 -
        | - F5:.5 A#5:.5 D6:.5 A#5:.5 - | - F5:.5 A5:.5 C6:.5 A5:.5 - | - G5:.5 A#5:.5 D6:.5 A#5:.5 - | - E5:.5 A5:.5 C#6:.5 A5:.5 -
        | D5:.5 F5:.5 A5:.5 D5:.5 F5:.5 A5:.5 D6:.5 A5:.5 | D5:.5 F5:.5 A5:.5 D5:.5 F5:.5 A5:.5 F6:.5 D6:.5
        | D5:.5 G5:.5 B5:.5 D5:.5 G5:.5 B5:.5 D6:.5 B5:.5 | D5:.5 G5:.5 B5:.5 D5:.5 G5:.5 B5:.5 G6:.5 D6:.5
        | D5:.5 F5:.5 A#5:.5 D5:.5 F5:.5 A#5:.5 D6:.5 A#5:.5 | E5:.5 G5:.5 C6:.5 E5:.5 G5:.5 C6:.5 E6:.5 C6:.5
        | E5:.5 A5:.5 C#6:.5 E5:.5 A5:.5 C#6:.5 E6:.5 C#6:.5 | A5 G5 E5 C#5
        """;

    /// <summary>One chord per bar: the bass note, then the three plucked notes.</summary>
    const string Chords = """
        D2 A3 D4 F4, C2 G3 C4 E4, A#2 F3 A#3 D4, A2 E3 G3 C#4, D2 A3 D4 F4, F2 A3 C4 F4, A2 E3 G3 C#4, D2 A3 D4 F4,
        D2 A3 D4 F4, C2 G3 C4 E4, A#2 F3 A#3 D4, F2 A3 C4 F4, G2 A#3 D4 G4, D2 A3 D4 F4, D#2 A#3 D#4 G4, A2 G3 C#4 E4,
        F2 A3 C4 F4, C2 G3 C4 E4, G2 A#3 D4 G4, D2 A3 D4 F4, A#2 F3 A#3 D4, F2 A3 C4 F4, G2 A#3 D4 G4, A2 E3 G3 C#4,
        D2 A3 D4 F4, D2 A3 D4 F4, G2 B3 D4 G4, G2 B3 D4 G4, A#2 F3 A#3 D4, C2 G3 C4 E4, A2 E3 A3 C#4, A2 G3 C#4 E4
        """;

    public static Wave Make()
    {
        string[][] chords = [.. Chords.Split(',').Select(chord => chord.Trim().Split(' '))];
        return new Wave(Bars * 4 * Beat, loops: true)
            .Play(Theme, Beat, (pitch, _) => Celesta(pitch), gain: .48f, side: .2f)
            .Play(Fills, Beat, (pitch, _) => Celesta(pitch, 2), gain: .27f, side: .3f)
            .Play(
                Answer,
                Beat,
                (pitch, seconds) => Clarinet(pitch, seconds * .94f),
                gain: .34f,
                side: -.15f
            )
            .Play(Bass(chords), Beat / 2, (pitch, _) => Pluck(pitch, 2.5f, .8f), gain: .5f)
            .Play(
                Strum(chords),
                Beat / 2,
                (pitch, _) => Pluck(pitch, 2, .6f),
                gain: .26f,
                side: -.3f
            )
            .Play(
                Repeat("D2:3 D2:3 D2:2"),
                Beat / 2,
                (pitch, _) => HandDrum(pitch),
                gain: .3f,
                side: .1f
            )
            .Play(
                Repeat("- A3 G3 - A3 G3 - A3"),
                Beat / 2,
                (pitch, _) => HandDrum(pitch, .2f, .6f),
                gain: .1f,
                side: .25f
            )
            .In(room: 1.2f)
            .Level(.12f);
    }

    /// <summary>The bass line, in notes of three, three and two half beats.</summary>
    static string Bass(string[][] chords) =>
        string.Join(" | ", chords.Select(chord => $"{chord[0]}:3 {chord[0]}:3 {chord[0]}:2"));

    static string Strum(string[][] chords) =>
        string.Join(
            " | ",
            chords.Select(c => $"- {c[1]} {c[2]} {c[3]} {c[1]} {c[2]} {c[3]} {c[2]}")
        );

    static string Repeat(string bar) => string.Join(" | ", Enumerable.Repeat(bar, Bars));
}
