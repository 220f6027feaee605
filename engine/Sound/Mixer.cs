namespace MorvellanEngine;

/// <summary>sounds that share a volume</summary>
public sealed class MixerGroup(MixerGroup? parent = null)
{
    /// <summary>from 0 to 1</summary>
    public float Volume { get; set; } = 1;

    internal float Gain => Volume * (parent?.Gain ?? 1);
}

/// <summary>The groups that the player sets the volume of, also by name.</summary>
public sealed class Mixer
{
    public Mixer() => (Music, Effects, Interface) = (new(Master), new(Master), new(Master));

    public MixerGroup Master { get; } = new();
    public MixerGroup Music { get; }
    public MixerGroup Effects { get; }
    public MixerGroup Interface { get; }

    /// <summary>"MasterVolume", "BGMVolume", "SFXVolume" or "UIVolume", from 0 to 1</summary>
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
