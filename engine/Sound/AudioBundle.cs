namespace MorvellanEngine;

/// sounds by name
public sealed class AudioBundle(params IEnumerable<AudioClip> clips)
{
    readonly Dictionary<string, AudioClip> named = clips.ToDictionary(clip => clip.Name);

    public IReadOnlyCollection<AudioClip> Clips => named.Values;

    /// none when there is no such sound
    public AudioClip? Load(string name) => named.GetValueOrDefault(name);

    /// makes them all, one after the other, while the game goes on
    public async Task Prepare()
    {
        foreach (var clip in named.Values)
            await clip.Prepare();
        // Making sounds leaves more behind than all of them keep.
        await Task.Run(() => GC.Collect(2, GCCollectionMode.Aggressive));
    }
}
