namespace MorvellanEngine;

/// sounds that share a volume
public sealed class MixerGroup(MixerGroup? parent = null)
{
    /// from 0 to 1
    public float Volume { get; set; } = 1;

    internal float Gain => Volume * (parent?.Gain ?? 1);
}

/// The groups that the player sets the volume of, also by name.
public sealed class Mixer
{
    public Mixer() => (Music, Effects, Interface) = (new(Master), new(Master), new(Master));

    public MixerGroup Master { get; } = new();
    public MixerGroup Music { get; }
    public MixerGroup Effects { get; }
    public MixerGroup Interface { get; }

    /// "MasterVolume", "BGMVolume", "SFXVolume" or "UIVolume", from 0 to 1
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
