using static MorvellanEngine.Instruments;

namespace MorvellanUI;

/// <summary>Synthesises the sounds of a box that is being opened.</summary>
static class BoxSounds
{
    /// <summary>A plucked dominant chord that waits for the fanfare to resolve it.</summary>
    public static Wave Suspense() =>
        new Wave(9)
            .Play(
                string.Join(' ', Enumerable.Repeat("A2 E3 A3 E3 G3 E3 A3 E3", 5)),
                .15f,
                (pitch, _) => Pluck(pitch, 1.2f),
                gain: .5f
            )
            .In(room: 1, share: .2f);

    public static Wave Fanfare() =>
        new Wave(2.6f)
            .Add(HandDrum(98, .3f, slap: .5f), gain: .5f)
            .Play("D5 F#5 A5 D6 F#6 A6 D7:3", .06f, (pitch, _) => Celesta(pitch, 1.8f), gain: .45f)
            .Add(Bell(Melody.Pitch("D5"), 2), .36f, .4f)
            .In(room: 1.2f, share: .3f);

    public static Wave Knock(string note) =>
        new Wave(1.2f)
            .Add(HandDrum(Melody.Pitch(note) / 8, .16f, slap: .7f))
            .Add(MusicBox(Melody.Pitch(note), 1), .02f, .45f)
            .In(room: .6f, share: .2f);
}
