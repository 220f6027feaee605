namespace MorvellanEngine;

/// A sound that can be played. Its recipe makes it, on another thread, when it is first wanted.
public sealed class AudioClip(string name, Func<Wave> recipe)
{
    /// samples per second, everywhere
    public const int Rate = 48000;

    readonly Lazy<Task<short[]>> making = new(() => Task.Run(() => Make(name, recipe)));

    public string Name => name;

    /// seconds; 0 while it is being made
    public float Length => Samples?.Length / 2f / Rate ?? 0;

    /// left and right in turn; nothing while it is being made
    public short[]? Samples => making.Value.IsCompleted ? making.Value.Result : null;

    /// makes it now, so that it is there when it is to be heard
    public Task Prepare() => making.Value;

    static short[] Make(string name, Func<Wave> recipe)
    {
        try
        {
            return recipe().ToSamples();
        }
        catch (Exception error)
        {
            Log.Error($"The sound \"{name}\" stays silent: {error}");
            return [];
        }
    }
}
