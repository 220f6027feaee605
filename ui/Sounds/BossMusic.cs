using static MorvellanEngine.Instruments;

namespace MorvellanUI;

/// <summary>
/// The music of boss fights: a bass clarinet ostinato under a clarinet melody, with a quiet celesta
/// section of eight bars.
/// </summary>
static class BossMusic
{
    const float Beat = 60 / 132f;
    const int Bars = 32;

    const string Theme = """
        G4:1.5 C5:1.5 D#5 | D5:.5 D#5:.5 D5:.5 C5:.5 B4 C5 | C5:1.5 D#5:1.5 G#5 | G5:1.5 F5:.5 D5 B4
        | G4:1.5 C5:1.5 D#5 | F5:.5 F#5:.5 F5:.5 D#5:.5 D5 D#5 | F5:1.5 C#5:1.5 G#4 | G4 B4 D5 F5
        """;

    const string Interlude = """
        C6:2 G#5 F5 | D#5:3 G5 | F5:2 C#6:2 | C6:3 - | G#5 C6 F6:2 | D#6 A#5 G5:2 | F5 G#5 D6:2 | B5:2 G5:2
        """;

    /// <summary>The celesta's chord stabs in the introduction.</summary>
    const string Stabs = """
        -:16 | (C6 D#6 F#6):.5 -:3.5 | (C6 D#6 G6):.5 -:3.5 | (C#6 F6 G#6):.5 -:1 (C#6 F6 G#6):.5 -:2 | (B5 D6 F6):.5 -:1 (B5 D6 F6):.5 -:1 (B5 D6 G6)
        """;

    /// <summary>One bar of the bass line for each chord, in half beats.</summary>
    const string Cm = "C3 - C3 D#3 - F#3 F3 D#3",
        Ab = "G#2 - G#2 C3 - D#3 C3 G#2",
        G = "G2 - G2 B2 - D3 F3 D3",
        Db = "C#3 - C#3 F3 - G#3 F3 C#3";

    const string InterludeBass = "F2:8 | C3:8 | C#3:8 | G#2:8 | F2:8 | D#3:8 | D3:8 | G2:8";

    const string Harp = """
        F2 C3 G#3 C4 F4 C4 G#3 C3 | C2 G2 D#3 G3 C4 G3 D#3 G2 | C#2 G#2 F3 G#3 C#4 G#3 F3 G#2 | G#2 D#3 C4 D#4 G#4 D#4 C4 D#3
        | F2 C3 G#3 C4 F4 C4 G#3 C3 | D#2 A#2 G3 A#3 D#4 A#3 G3 A#2 | D2 G#2 F3 G#3 D4 G#3 F3 G#2 | G2 D3 B3 D4 F4 D4 B3 D3
        """;

    public static Wave Make()
    {
        string bassPhrase = $"{Cm} | {Cm} | {Ab} | {G} | {Cm} | {Cm} | {Db} | {G}",
            bass = $"{bassPhrase} | {bassPhrase} | -:64 | {bassPhrase}",
            drums = Join(
                Times("C2:3 C2:3 G2:2", 16),
                Times("C2 C2:7", 7),
                "C2 C2 G2 C2 G2 G2 C3 C3",
                Times("C2:2 G2 C2:2 C2 G2:2", 8)
            ),
            taps = Join(
                Times("- A3 A3 - A3 A3 - A3", 16),
                Times("-:8", 8),
                Times("- A3 G3 A3 - A3 G3 A3", 8)
            );
        return new Wave(Bars * 4 * Beat, loops: true)
            .Play(
                bass,
                Beat / 2,
                (pitch, seconds) => Clarinet(pitch, seconds * .9f, .95f),
                gain: .36f,
                side: -.1f
            )
            .Play(
                $"-:128 | {InterludeBass}",
                Beat / 2,
                (pitch, seconds) => Clarinet(pitch, seconds, .4f),
                gain: .15f
            )
            .Play(
                bass,
                Beat / 2,
                (pitch, _) => Pluck(pitch * 2, 1.6f, .5f),
                gain: .24f,
                side: -.35f
            )
            .Play(
                $"-:128 | {Harp}",
                Beat / 2,
                (pitch, _) => Pluck(pitch, 3, .8f),
                gain: .3f,
                side: -.25f
            )
            .Play(
                $"-:32 | {Theme} | -:32 | {Theme}",
                Beat,
                (pitch, seconds) => Clarinet(pitch, seconds * .94f, .75f),
                gain: .26f,
                side: .15f
            )
            .Play(
                $"{Stabs} | -:32 | {Interlude}",
                Beat,
                (pitch, _) => Celesta(pitch, 2.6f),
                gain: .3f,
                side: .3f
            )
            .Play(
                $"-:96 | {Theme}",
                Beat,
                (pitch, _) => Celesta(pitch * 2, 2),
                gain: .2f,
                side: .3f
            )
            .Play(drums, Beat / 2, (pitch, _) => HandDrum(pitch, .6f, .5f), gain: .26f)
            .Play(taps, Beat / 2, (pitch, _) => HandDrum(pitch, .2f, .7f), gain: .12f, side: .3f)
            .In(room: 1.8f)
            .Level(.12f);
    }

    static string Times(string bar, int count) => Join([.. Enumerable.Repeat(bar, count)]);

    static string Join(params string[] bars) => string.Join(" | ", bars);
}
