namespace MorvellanEngine;

/// <summary>
/// A playable sound. The recipe synthesises it on another thread when it is first needed.
/// </summary>
public sealed class AudioClip(string name, Func<Wave> recipe)
{
    /// <summary>The sample rate of all audio, in hertz.</summary>
    public const int Rate = 48000;

    readonly Lazy<Task<PackedSamples>> synthesis = new(() =>
        Task.Run(() => Synthesise(name, recipe))
    );

    public string Name => name;

    /// <summary>The length in seconds, or 0 until synthesis has finished.</summary>
    public float Length => Samples?.Frames / (float)Rate ?? 0;

    /// <summary>The samples, or null until synthesis has finished.</summary>
    public PackedSamples? Samples => synthesis.Value.IsCompleted ? synthesis.Value.Result : null;

    /// <summary>Starts synthesis now, so that the clip is ready when it is played.</summary>
    public Task Prepare() => synthesis.Value;

    static PackedSamples Synthesise(string name, Func<Wave> recipe)
    {
        try
        {
            return new(recipe().ToSamples());
        }
        catch (Exception error)
        {
            Log.Error($"The sound \"{name}\" stays silent: {error}");
            return new([]);
        }
    }
}
