using static MorvellanEngine.Instruments;

namespace MorvellanUI;

/// <summary>Synthesises the sounds of fusing runes and mixing snacks.</summary>
static class FusionSounds
{
    /// <summary>A rising wind under climbing glass chimes.</summary>
    public static Wave Fusion() =>
        new Wave(2.2f)
            .Add(Noise(1.7f, t => 300 + 2600 * t * t, 2, Swell(.92f, 2)), gain: .7f)
            .Play(
                "D5:4 A5:3 D6:3 E6:2 F#6:2 A6 B6 D7 E7",
                .09f,
                (pitch, _) => Glass(pitch),
                gain: .3f
            )
            .In(room: 1, share: .25f);

    /// <summary>Two stones meeting, a bell and a celesta fanfare.</summary>
    public static Wave Acquired() =>
        new Wave(2.4f)
            .Add(HandDrum(80, .3f, slap: .8f), gain: .8f)
            .Add(Bell(Melody.Pitch("D5")), gain: .4f)
            .Play("- A5 D6 F#6 A6 D7:3", .08f, (pitch, _) => Celesta(pitch, 1.3f), gain: .5f)
            .In(room: 1.2f, share: .3f);

    /// <summary>A spoon stirring ever faster.</summary>
    public static Wave Mixing() =>
        new Wave(1.7f)
            .Add(
                Noise(1.2f, t => 900 + 600 * MathF.Sin(26 * t * t), 2, Swell(.85f, 1.5f)),
                gain: .7f
            )
            .Play(
                "A5:4 D6:3 A5:3 D6:2 F#6:2 A6",
                .08f,
                (pitch, _) => MusicBox(pitch, .5f),
                gain: .3f
            )
            .In(room: .6f, share: .2f);
}
