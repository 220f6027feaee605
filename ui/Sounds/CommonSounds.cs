using static MorvellanEngine.Instruments;

namespace MorvellanUI;

/// <summary>Synthesises the sounds of buttons, popups, casting and basic fight events.</summary>
static class CommonSounds
{
    /// <summary>A tap on stiff card.</summary>
    public static Wave Press() =>
        new Wave(.16f)
            .Add(HandDrum(190, .09f, slap: .2f))
            .Add(Noise(.05f, _ => 1500, 1.5f, Swell(.05f, 3)), gain: .7f);

    /// <summary>A page unfolding.</summary>
    public static Wave Popup() =>
        new Wave(.5f)
            .Add(Noise(.34f, t => 700 + 3200 * t, 1.1f, Swell(.7f, 1.5f)), gain: .8f, side: -.2f)
            .Add(Crackle(.3f, 90, 2600, Swell(.6f)), gain: .5f, side: .2f)
            .Add(HandDrum(150, .1f, slap: .5f), .27f, .5f);

    /// <summary>A page being put down.</summary>
    public static Wave Close() =>
        new Wave(.32f)
            .Add(Noise(.2f, t => 3400 - 2700 * t, 1.1f, Swell(.4f, 1.5f)), gain: .8f, side: .2f)
            .Add(HandDrum(130, .1f, slap: .3f), .15f, .6f);

    /// <summary>Pages turning one after the other, as a loop.</summary>
    public static Wave Loading()
    {
        var pages = new Wave(1.6f, loops: true);
        for (int page = 0; page < 8; page++)
            pages.Add(
                Noise(.24f, t => 900 + 2600 * t, 1.1f, Swell(.6f, 1.5f)),
                at: page * .2f,
                side: page % 2 == 0 ? -.2f : .2f
            );
        return pages;
    }

    /// <summary>A cardboard thud.</summary>
    public static Wave Hit() =>
        new Wave(.4f)
            .Add(HandDrum(82, .22f, slap: .8f))
            .Add(Ring((240, .5f, .07f), (417, .35f, .05f), (690, .25f, .04f)))
            .Add(Noise(.09f, t => 1300 - 900 * t, 1.6f, Swell(.02f, 3)), gain: .8f)
            .In(room: .3f, share: .15f);

    /// <summary>A match being struck.</summary>
    public static Wave Red() =>
        new Wave(1.1f)
            .Add(Crackle(.16f, 500, 3800, Swell(.7f, 1)), gain: .4f)
            .Add(Noise(.18f, t => 2500 + 3500 * t, .9f, Swell(.8f, 1)), gain: .7f)
            .Add(
                Noise(.85f, t => 1900 - 1500 * MathF.Sqrt(t), 1.3f, Swell(.07f, 2.5f), 2),
                .15f,
                1.1f
            )
            .Add(Crackle(.7f, 40, 1700, Swell(.1f)), .25f, .6f)
            .In(room: .5f, share: .15f);

    public static Wave Blue() =>
        new Wave(1.9f)
            .Play("E6 B6 F#7", .09f, (pitch, _) => Glass(pitch), gain: .5f, side: -.2f)
            .Play("- - - C#7", .09f, (pitch, _) => Glass(pitch), gain: .35f, side: .3f)
            .In(room: 1.2f, share: .3f);

    public static Wave Yellow() =>
        new Wave(1.8f)
            .Add(Bell(Melody.Pitch("A5")), gain: .5f)
            .Add(Bell(Melody.Pitch("E6")), .11f, .35f, .2f)
            .In(room: 1, share: .25f);

    /// <summary>Music box notes played backwards.</summary>
    public static Wave Purple() =>
        new Wave(1.7f)
            .Add(MusicBox(Melody.Pitch("D#6"), 1).Backwards(), 0, .4f, -.3f)
            .Add(MusicBox(Melody.Pitch("A5"), 1).Backwards(), .16f, .45f, .3f)
            .Add(MusicBox(Melody.Pitch("F#5"), 1).Backwards(), .32f, .5f)
            .In(room: 1.2f, share: .3f);

    /// <summary>A pop and a rising celesta arpeggio.</summary>
    public static Wave Gain() =>
        new Wave(1.7f)
            .Add(HandDrum(240, .1f, slap: .6f), gain: .4f)
            .Play("- D6 F#6 A6 D7:2", .075f, (pitch, _) => Celesta(pitch, 1.3f), gain: .5f)
            .In(room: .9f, share: .25f);

    /// <summary>Two glass chimes and a faint crackle.</summary>
    public static Wave Star() =>
        new Wave(1.6f)
            .Play("A6 E7", .08f, (pitch, _) => Glass(pitch), gain: .5f)
            .Add(Crackle(.3f, 60, 5200, Swell(.1f)), .1f, .2f)
            .In(room: 1, share: .3f);

    /// <summary>A short celesta fanfare over a hand drum.</summary>
    public static Wave StageWon() =>
        new Wave(2.2f)
            .Add(HandDrum(120, .2f, slap: .5f), gain: .4f)
            .Play("A5 D6 F#6 A6:2 F#6 A6:3", .1f, (pitch, _) => Celesta(pitch, 1.3f), gain: .5f)
            .In(room: 1, share: .25f);

    /// <summary>Three falling music box notes.</summary>
    public static Wave StageLost() =>
        new Wave(2)
            .Play("A5 F5 D5:2", .24f, (pitch, _) => MusicBox(pitch, 1), gain: .5f)
            .In(room: 1, share: .25f);

    /// <summary>A puff, then paper folding flat.</summary>
    public static Wave Death() =>
        new Wave(1)
            .Add(Noise(.22f, t => 1400 - 1100 * t, 1.2f, Swell(.1f)), gain: .8f)
            .Add(Crackle(.3f, 120, 1900, Swell(.5f)), .2f, .6f, -.2f)
            .Add(Noise(.3f, t => 2300 - 1900 * t, 1.2f, Swell(.6f)), .2f, .6f, .2f)
            .Add(HandDrum(70, .3f, slap: .5f), .48f)
            .In(room: .5f, share: .2f);
}
