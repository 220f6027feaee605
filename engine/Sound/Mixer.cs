namespace MorvellanEngine;

/// <summary>A group of sounds that share a volume.</summary>
public sealed class MixerGroup(MixerGroup? parent = null)
{
    /// <summary>The volume, from 0 to 1.</summary>
    public float Volume { get; set; } = 1;

    internal float Gain => Volume * (parent?.Gain ?? 1);
}

/// <summary>The mixer groups whose volumes the player can set.</summary>
public sealed class Mixer
{
    public Mixer() => (Music, Effects, Interface) = (new(Master), new(Master), new(Master));

    public MixerGroup Master { get; } = new();
    public MixerGroup Music { get; }
    public MixerGroup Effects { get; }
    public MixerGroup Interface { get; }

    /// <summary>
    /// The volume named "MasterVolume", "BGMVolume", "SFXVolume" or "UIVolume", from 0 to 1.
    /// </summary>
    public float this[string volume]
    {
        get => Named(volume).Volume;
        set => Named(volume).Volume = Math.Clamp(value, 0, 1);
    }

    MixerGroup Named(string volume) =>
        volume switch
        {
            "MasterVolume" => Master,
            "BGMVolume" => Music,
            "SFXVolume" => Effects,
            "UIVolume" => Interface,
            _ => throw new ArgumentException($"The mixer has no \"{volume}\""),
        };
}
