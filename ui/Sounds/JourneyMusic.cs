using static MorvellanEngine.Instruments;

namespace MorvellanUI;

/// <summary>
/// The music between fights. Each piece plays a tune of eight bars twice, over plucked chords; the
/// second time, the clarinet takes the tune and the lead instrument marks the chords.
/// </summary>
/// <param name="Beat">The seconds per beat.</param>
/// <param name="Tune">Eight bars.</param>
/// <param name="Chords">One chord per bar, separated by commas: the bass and three notes.</param>
/// <param name="Figure">The chord notes that are plucked in a bar, by index, one per half beat.</param>
/// <param name="Drum">One bar of the hand drum.</param>
sealed record JourneyMusic(float Beat, string Tune, string Chords, string Figure, string Drum = "-")
{
    const int Bars = 16;

    /// <summary>A rising tune for the first page of a climb.</summary>
    public static readonly JourneyMusic RunIntro = new(
        .58f,
        "G5 B5 D6 | E6:2 D6 | C6 B5 A5 | B5:3 | G5 B5 D6 | G6:2 F#6 | E6 C6 A5 | D6:3",
        "G2 D3 G3 B3, C3 G3 C4 E4, A2 E3 A3 C4, E2 B2 G3 B3, G2 D3 G3 B3, C3 G3 C4 E4, D3 A3 C4 F#4, G2 D3 G3 B3",
        "012321"
    );

    /// <summary>A walking tune in G major.</summary>
    public static readonly JourneyMusic Map = new(
        .62f,
        """
        B5 D6 G6:1.5 D6:.5 | E6 C6 G5:2 | A5:.5 B5:.5 C6 E6 C6 | D6:1.5 A5:.5 F#5:2
        | G5 B5 E6:1.5 D6:.5 | C6 E6 G5 A5 | B5:1.5 A5:.5 F#5 A5 | G5:3 -
        """,
        "G2 D3 G3 B3, C3 G3 C4 E4, A2 E3 A3 C4, D3 A3 D4 F#4, E2 B2 G3 B3, C3 G3 C4 E4, D3 A3 D4 F#4, G2 D3 G3 B3",
        "01213121",
        "D2:2 G3 G3"
    );

    /// <summary>A slower walk in the Dorian mode.</summary>
    public static readonly JourneyMusic MapDusk = new(
        .68f,
        """
        A5:1.5 D6:.5 E6 F6 | D6:1.5 B5:.5 G5:2 | A5 C6 F6:1.5 E6:.5 | E6 C6 G5:2
        | F5:.5 A5:.5 D6 C6 A5 | B5:1.5 D6:.5 G6:2 | E6 C6:.5 B5:.5 A5 E5 | D5:3 -
        """,
        "D2 A3 D4 F4, G2 G3 B3 D4, F2 A3 C4 F4, C2 G3 C4 E4, D2 A3 D4 F4, G2 G3 B3 D4, A2 A3 C4 E4, D2 A3 D4 F4",
        "0-12-321",
        "D2:1.5 G3:1.5 A3"
    );

    /// <summary>A lullaby for the music box.</summary>
    public static readonly JourneyMusic MapNight = new(
        .7f,
        "B5:2 G6 | E6:1.5 D6:.5 C6 | B5 G5 D6 | A5:3 | C6:2 E6 | B5:1.5 A5:.5 G5 | F#5 B5 D#6 | E6:3",
        "E2 B2 G3 B3, C3 G3 C4 E4, G2 D3 G3 B3, D3 A3 D4 F#4, A2 E3 A3 C4, E2 B2 G3 B3, B2 F#3 B3 D#4, E2 B2 G3 B3",
        "012321"
    )
    {
        Lead = pitch => MusicBox(pitch),
    };

    public static readonly JourneyMusic Lake = new(
        .8f,
        "A5:2 C6 | D6:2 F6 | C6:3 | G5:2 E5 | F5 A5 D6 | D6:2 A#5 | G5 C6 E6 | F6:3",
        "F2 C3 A3 C4, A#2 F3 A#3 D4, F2 C3 A3 C4, C3 G3 C4 E4, D3 A3 D4 F4, A#2 F3 A#3 D4, C3 G3 C4 E4, F2 C3 A3 C4",
        "01232-"
    )
    {
        Lead = pitch => Glass(pitch),
    };

    public static readonly JourneyMusic Merchant = new(
        .5f,
        """
        E5:.5 G5:.5 C6 B5:.5 C6:.5 G5 | C#6:.5 A5:.5 E5 G5:2 | F5:.5 A5:.5 D6 C#6:.5 D6:.5 A5 | B5:.5 G5:.5 D5 F5:2
        | E5:.5 G5:.5 C6 E6 C6 | A5:.5 C6:.5 F6 D6:.5 C6:.5 A5 | G5:.5 F#5:.5 G5:.5 A5:.5 B5 D6 | C6 G5 C5 -
        """,
        "C3 G2 C4 E4, A2 E2 C#4 G4, D3 A2 D4 F4, G2 D2 B3 F4, C3 G2 C4 E4, F2 C3 A3 F4, G2 D2 B3 F4, C3 G2 C4 E4",
        "0-321-32",
        "D2 A3 D2 A3:.5 G3:.5"
    );

    public static readonly JourneyMusic GameOver = new(
        .85f,
        "E6:2 C6 | A5:3 | D6:1.5 C6:.5 A5 | B5:3 | C6:2 A5 | F5:2 A5 | B5:2 G#5 | A5:3",
        "A2 E3 A3 C4, F2 C3 A3 C4, D3 A3 D4 F4, E2 E3 G#3 B3, A2 E3 A3 C4, D3 A3 D4 F4, E2 E3 G#3 B3, A2 E3 A3 C4",
        "0-2-3-"
    )
    {
        Lead = pitch => MusicBox(pitch),
    };

    /// <summary>The opening of the title's waltz, in a major key.</summary>
    public static readonly JourneyMusic GameClear = new(
        .5f,
        """
        A5 C#6 E6 | D6:1.5 C#6:.5 B5 | C#6:2 A5 | E6:3
        | F#5 A5 D6 | E6:1.5 C#6:.5 A5 | B5 E6 G#6 | A6:3
        """,
        "A2 E3 A3 C#4, E2 E3 G#3 B3, F#2 C#3 A3 C#4, C#3 G#3 C#4 E4, D3 A3 D4 F#4, A2 E3 A3 C#4, E2 E3 G#3 D4, A2 E3 A3 C#4",
        "012323",
        "D2 G3 G3"
    );

    Func<float, float[]> Lead { get; init; } = pitch => Celesta(pitch);

    int BeatsPerBar => Figure.Length / 2;

    public Wave Make()
    {
        string[][] chords = [.. Chords.Split(',').Select(chord => chord.Trim().Split(' '))];
        string plucked = string.Join(" | ", chords.Concat(chords).Select(Pluck)),
            marks = string.Join(
                " | ",
                chords.Select(chord => $"- {chord[2]} {chord[3]}:{BeatsPerBar - 2}")
            );
        float half = Bars / 2 * BeatsPerBar * Beat;
        return new Wave(2 * half, loops: true)
            .Play(Tune, Beat, (pitch, _) => Lead(pitch), gain: .48f, side: .2f)
            .Play(
                Tune,
                Beat,
                (pitch, seconds) => Clarinet(pitch / 2, seconds * .95f),
                half,
                .27f,
                -.1f
            )
            .Play(marks, Beat, (pitch, _) => Lead(pitch * 4), half, .22f, .3f)
            .Play(
                plucked,
                Beat / 2,
                (pitch, _) => Instruments.Pluck(pitch, 3.5f, .7f),
                gain: .36f,
                side: -.25f
            )
            .Play(
                string.Join(" | ", Enumerable.Repeat(Drum, Bars)),
                Beat,
                (pitch, _) => HandDrum(pitch),
                gain: .18f
            )
            .In(room: 1.6f)
            .Level(.1f);
    }

    string Pluck(string[] chord) =>
        string.Join(" ", Figure.Select(note => note == '-' ? "-" : chord[note - '0']));
}
