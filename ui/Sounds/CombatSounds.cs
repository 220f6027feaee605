using static MorvellanEngine.Instruments;

namespace MorvellanUI;

/// <summary>Synthesises the sound effects of fights. They play often, so they are short.</summary>
static class CombatSounds
{
    /// <summary>A whoosh of stiff card.</summary>
    public static Wave Swing() =>
        new Wave(.24f).Add(Noise(.2f, t => 600 + 2600 * t * t, .8f, Swell(.7f, 1.5f)));

    /// <summary>A needle piercing a taut sheet.</summary>
    public static Wave Pierce() =>
        new Wave(.3f)
            .Add(Noise(.07f, t => 5200 - 2600 * t, .5f, Swell(.3f)), gain: .8f)
            .Add(HandDrum(330, .1f, slap: .9f), .05f, .7f)
            .Add(Ring((2900, .3f, .12f), (4350, .2f, .08f)), .05f, .4f);

    /// <summary>Ripping paper.</summary>
    public static Wave Tear() =>
        new Wave(.36f)
            .Add(Crackle(.26f, 420, 2600, Swell(.4f, 1)), gain: .6f)
            .Add(Noise(.26f, t => 1500 + 2600 * t, 1, Swell(.6f, 1.2f)), gain: .8f);

    /// <summary>A flame igniting.</summary>
    public static Wave Burn() =>
        new Wave(.6f)
            .Add(Noise(.5f, t => 700 + 900 * MathF.Sin(t * 3), 1.3f, Swell(.15f, 2)))
            .Add(Crackle(.5f, 90, 2100, Swell(.2f)), gain: .7f);

    /// <summary>A knock on a glass pane.</summary>
    public static Wave Glass() =>
        new Wave(.9f)
            .Add(Instruments.Glass(Melody.Pitch("B6"), .7f), gain: .5f, side: -.2f)
            .Add(Instruments.Glass(Melody.Pitch("F#7"), .5f), .03f, .35f, .2f)
            .In(room: .6f, share: .2f);

    public static Wave Shock() =>
        new Wave(.45f)
            .Add(Crackle(.35f, 260, 3400, t => (int)(t * 7) % 2 == 0 ? 1 - t : .2f), gain: .9f)
            .Add(
                Noise(.3f, t => 2400 + 1800 * MathF.Sin(t * 60), .4f, Swell(.05f, 1.5f)),
                gain: .7f
            );

    /// <summary>A wooden thud with a short ring.</summary>
    public static Wave Shield() =>
        new Wave(.7f)
            .Add(HandDrum(150, .18f, slap: .35f))
            .Add(
                Ring((523, .4f, .3f), (1046, .25f, .35f), (1570, .2f, .25f), (2637, .12f, .2f)),
                .01f,
                .6f
            )
            .In(room: .5f, share: .2f);

    public static Wave Heal() =>
        new Wave(1.1f)
            .Play("G5 B5 E6:2", .07f, (pitch, _) => Celesta(pitch, .9f), gain: .5f)
            .Add(Noise(.4f, t => 900 + 1300 * t, 1.4f, Swell(.5f)), gain: .15f)
            .In(room: .9f, share: .3f);

    public static Wave Buff() =>
        new Wave(.8f)
            .Play("D6 A6:2", .06f, (pitch, _) => MusicBox(pitch, .6f), gain: .5f)
            .In(room: .7f, share: .25f);

    /// <summary>A whoosh, a reversed music box note and a slap.</summary>
    public static Wave Steal() =>
        new Wave(.7f)
            .Add(Noise(.22f, t => 2600 - 2000 * t, .8f, Swell(.3f)), gain: .8f)
            .Add(MusicBox(Melody.Pitch("C6"), .35f).Backwards(), .1f, .4f)
            .Add(HandDrum(210, .08f, slap: .8f), .44f, .7f);

    /// <summary>A single chime, for a relic or buff that activates.</summary>
    public static Wave Tick() =>
        new Wave(.5f).Add(Celesta(Melody.Pitch("A6"), .45f), gain: .5f).In(room: .5f, share: .2f);

    /// <summary>A heavy thud, for damage to the player.</summary>
    public static Wave Hurt() =>
        new Wave(.55f)
            .Add(HandDrum(58, .35f, slap: .9f))
            .Add(Noise(.12f, t => 900 - 600 * t, 1.5f, Swell(.02f, 3)), gain: .9f)
            .Add(Ring((165, .5f, .12f), (233, .4f, .1f)), gain: .6f)
            .In(room: .4f, share: .2f);

    /// <summary>A large explosion.</summary>
    public static Wave Boom() =>
        new Wave(1.6f)
            .Add(HandDrum(44, .9f, slap: 1))
            .Add(HandDrum(66, .5f, slap: .6f), .02f, .7f)
            .Add(Noise(1.1f, t => 900 - 800 * MathF.Sqrt(t), 1.5f, Swell(.02f, 2.5f)), gain: 1.2f)
            .Add(Crackle(.9f, 130, 1500, Swell(.05f)), .08f, .7f)
            .In(room: 1.1f, share: .3f);
}
