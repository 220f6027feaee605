using MorvellanEngine;

namespace MorvellanUI;

/// Every sound of the game.
public static class Sounds
{
    public static readonly AudioClip Press = Effect(nameof(Press), Effects.Press, .12f),
        Popup = Effect(nameof(Popup), Effects.Popup, .1f),
        Close = Effect(nameof(Close), Effects.Close, .08f),
        Hit = Effect(nameof(Hit), Effects.Hit, .2f),
        Red = Effect(nameof(Red), Effects.Red, .16f),
        Blue = Effect(nameof(Blue), Effects.Blue, .14f),
        Yellow = Effect(nameof(Yellow), Effects.Yellow, .15f),
        Purple = Effect(nameof(Purple), Effects.Purple, .15f),
        Gain = Effect(nameof(Gain), Effects.Gain, .14f),
        Death = Effect(nameof(Death), Effects.Death, .17f),
        Star = Effect("Prologue/prologue_star", Effects.Star, .14f);

    public static readonly AudioClip Title = new(nameof(Title), TitleMusic.Make);

    public static readonly AudioBundle All = new(
        Press,
        Popup,
        Close,
        Hit,
        Red,
        Blue,
        Yellow,
        Purple,
        Gain,
        Death,
        Star,
        Title
    );

    /// Each sound is as loud as it should be beside the others.
    static AudioClip Effect(string name, Func<Wave> recipe, float loudness) =>
        new(name, () => recipe().Level(loudness));
}
