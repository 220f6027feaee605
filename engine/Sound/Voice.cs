namespace MorvellanEngine;

/// <summary>
/// One playback of a clip. The audio thread advances it or, without a device, the game loop.
/// </summary>
sealed class Voice(AudioClip clip, MixerGroup? group, bool loops, float from)
{
    readonly short[] block = new short[2 * PackedSamples.BlockFrames];
    int position = (int)(from * AudioClip.Rate),
        unpackedBlock = -1;
    float? lastGain = from > 0 ? 0 : null;
    bool isEnding;

    public float Volume { get; set; } = 1;
    public bool IsOver { get; private set; }
    public float Time => position / (float)AudioClip.Rate;

    /// <summary>Fades out within milliseconds, because an abrupt stop would click.</summary>
    public void Stop() => isEnding = true;

    /// <summary>Adds the next samples to an interleaved stereo buffer.</summary>
    public void Mix(Span<float> sound)
    {
        var clipSamples = clip.Samples;
        float goal = isEnding ? 0 : Volume * (group?.Gain ?? 1) / short.MaxValue,
            gain = lastGain ?? goal,
            step = (goal - gain) * 2 / sound.Length;
        for (int i = 0; i < sound.Length && PlayableSamples(clipSamples) is { } samples; i += 2)
        {
            var (number, frame) = Math.DivRem(position, PackedSamples.BlockFrames);
            if (number != unpackedBlock)
                samples.Unpack(unpackedBlock = number, block);
            sound[i] += block[2 * frame] * gain;
            sound[i + 1] += block[2 * frame + 1] * gain;
            gain += step;
            position++;
        }
        lastGain = goal;
        IsOver |= isEnding;
    }

    public void Skip(float seconds)
    {
        if (clip.Samples != null)
            position += (int)(seconds * AudioClip.Rate);
        PlayableSamples(clip.Samples);
        IsOver |= isEnding;
    }

    /// <summary>
    /// Wraps or ends the playback position and returns the samples. Returns null during synthesis
    /// and after the end.
    /// </summary>
    PackedSamples? PlayableSamples(PackedSamples? samples)
    {
        int length = samples?.Frames ?? int.MaxValue;
        if (position >= length && loops && length > 0)
            position %= length;
        IsOver |= position >= length;
        return IsOver ? null : samples;
    }
}
