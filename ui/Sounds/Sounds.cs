namespace MorvellanUI;

/// <summary>Every sound of the game.</summary>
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

    // Sounds of fight effects.
    public static readonly AudioClip Swing = Effect(nameof(Swing), Blows.Swing, .07f),
        Pierce = Effect(nameof(Pierce), Blows.Pierce, .12f),
        Tear = Effect(nameof(Tear), Blows.Tear, .13f),
        Burn = Effect(nameof(Burn), Blows.Burn, .12f),
        Glass = Effect(nameof(Glass), Blows.Glass, .1f),
        Shock = Effect(nameof(Shock), Blows.Shock, .12f),
        Shield = Effect(nameof(Shield), Blows.Shield, .13f),
        Heal = Effect(nameof(Heal), Blows.Heal, .11f),
        Buff = Effect(nameof(Buff), Blows.Buff, .09f),
        Steal = Effect(nameof(Steal), Blows.Steal, .12f),
        Tick = Effect(nameof(Tick), Blows.Tick, .06f),
        Hurt = Effect(nameof(Hurt), Blows.Hurt, .2f),
        Boom = Effect(nameof(Boom), Blows.Boom, .24f);

    public static readonly AudioClip Title = new(nameof(Title), TitleMusic.Make),
        Battle = new(nameof(Battle), FightMusic.Make),
        Boss = new(nameof(Boss), BossMusic.Make);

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
        Swing,
        Pierce,
        Tear,
        Burn,
        Glass,
        Shock,
        Shield,
        Heal,
        Buff,
        Steal,
        Tick,
        Hurt,
        Boom,
        Title,
        Battle,
        Boss
    );

    /// <summary>Creates a clip normalised to the given loudness, which balances it against the others.</summary>
    static AudioClip Effect(string name, Func<Wave> recipe, float loudness) =>
        new(name, () => recipe().Level(loudness));
}
