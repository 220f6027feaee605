namespace MorvellanEngine;

/// <summary>sounds by name</summary>
public sealed class AudioBundle(params IEnumerable<AudioClip> clips)
{
    readonly Dictionary<string, AudioClip> named = clips.ToDictionary(clip => clip.Name);

    public IReadOnlyCollection<AudioClip> Clips => named.Values;

    /// <summary>none when there is no such sound</summary>
    public AudioClip? Load(string name) => named.GetValueOrDefault(name);

    /// <summary>makes them all, one after the other, while the game goes on</summary>
    public async Task Prepare()
    {
        foreach (var clip in named.Values)
            await clip.Prepare();
        // Making sounds leaves more behind than all of them keep.
        await Task.Run(() => GC.Collect(2, GCCollectionMode.Aggressive));
    }
}
