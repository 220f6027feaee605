namespace MorvellanEngine;

/// <summary>
/// A sound that can be played. Its recipe makes it, on another thread, when it is first wanted.
/// </summary>
public sealed class AudioClip(string name, Func<Wave> recipe)
{
    /// <summary>samples per second, everywhere</summary>
    public const int Rate = 48000;

    readonly Lazy<Task<short[]>> making = new(() => Task.Run(() => Make(name, recipe)));

    public string Name => name;

    /// <summary>seconds; 0 while it is being made</summary>
    public float Length => Samples?.Length / 2f / Rate ?? 0;

    /// <summary>left and right in turn; nothing while it is being made</summary>
    public short[]? Samples => making.Value.IsCompleted ? making.Value.Result : null;

    /// <summary>makes it now, so that it is there when it is to be heard</summary>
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
