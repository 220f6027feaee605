namespace MorvellanEngine;

/// <summary>A set of audio clips by name.</summary>
public sealed class AudioBundle(params IEnumerable<AudioClip> clips)
{
    readonly Dictionary<string, AudioClip> named = clips.ToDictionary(clip => clip.Name);

    public IReadOnlyCollection<AudioClip> Clips => named.Values;

    /// <summary>Returns null if there is no such clip.</summary>
    public AudioClip? Load(string name) => named.GetValueOrDefault(name);

    /// <summary>Synthesises all clips in the background, one after the other.</summary>
    public async Task Prepare()
    {
        foreach (var clip in named.Values)
            await clip.Prepare();
        // Synthesis leaves more garbage than the finished clips occupy.
        await Task.Run(() => GC.Collect(2, GCCollectionMode.Aggressive));
    }
}
