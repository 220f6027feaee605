namespace MorvellanEngine;

/// <summary>
/// One playback of a clip. The audio thread advances it or, without a device, the game loop.
/// </summary>
sealed class Voice(AudioClip clip, MixerGroup? group, bool loops, float from)
{
    int next = (int)(from * AudioClip.Rate);
    float? heard = from > 0 ? 0 : null;
    bool isEnding;

    public float Volume { get; set; } = 1;
    public bool IsOver { get; private set; }
    public float Time => next / (float)AudioClip.Rate;

    /// <summary>Fades out within milliseconds, because an abrupt stop would click.</summary>
    public void Stop() => isEnding = true;

    /// <summary>Adds the next samples to an interleaved stereo buffer.</summary>
    public void Mix(Span<float> sound)
    {
        var made = clip.Samples;
        float goal = isEnding ? 0 : Volume * (group?.Gain ?? 1) / short.MaxValue,
            gain = heard ?? goal,
            step = (goal - gain) * 2 / sound.Length;
        for (int i = 0; i < sound.Length && Find(made) is { } samples; i += 2)
        {
            sound[i] += samples[2 * next] * gain;
            sound[i + 1] += samples[2 * next + 1] * gain;
            gain += step;
            next++;
        }
        heard = goal;
        IsOver |= isEnding;
    }

    public void Skip(float seconds)
    {
        if (clip.Samples != null)
            next += (int)(seconds * AudioClip.Rate);
        Find(clip.Samples);
        IsOver |= isEnding;
    }

    /// <summary>
    /// Wraps or ends the playback position and returns the samples. Returns null during synthesis
    /// and after the end.
    /// </summary>
    short[]? Find(short[]? samples)
    {
        int length = samples?.Length / 2 ?? int.MaxValue;
        if (next >= length && loops && length > 0)
            next %= length;
        IsOver |= next >= length;
        return IsOver ? null : samples;
    }
}
