using static MorvellanEngine.Instruments;

namespace MorvellanUI;

/// <summary>Synthesises the sounds of the map and the top bar.</summary>
static class MapSounds
{
    /// <summary>A cardboard figure hopping twice.</summary>
    public static Wave Steps() =>
        new Wave(1.1f)
            .Add(HandDrum(170, .1f, slap: .4f), .45f, side: -.15f)
            .Add(HandDrum(140, .12f, slap: .4f), .85f, side: .15f);

    /// <summary>Tissue paper sliding.</summary>
    public static Wave Mist() =>
        new Wave(.9f)
            .Add(Noise(.7f, t => 300 + 500 * t, 1.4f, Swell(.45f, 1.5f)))
            .In(room: .8f, share: .3f);

    /// <summary>Water, and a run of glass notes.</summary>
    public static Wave Canal() =>
        new Wave(2)
            .Add(Noise(1.1f, t => 900 + 400 * MathF.Sin(t * 16), 2, Swell(.4f)), gain: .6f)
            .Play("D5 A5 F#5 D6 A5 F#6", .14f, (pitch, _) => Glass(pitch, 1), gain: .3f)
            .In(room: 1, share: .3f);

    public static Wave KeysJingle() =>
        new Wave(.9f)
            .Play("E7 B6 G7 D7 A7", .05f, (pitch, _) => Bell(pitch, .5f), gain: .4f)
            .In(room: .5f);
}
