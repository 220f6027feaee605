namespace MorvellanEngine;

/// <summary>A sound while it is being made: single sounds are laid on its two channels.</summary>
public sealed class Wave(float seconds, bool loops = false)
{
    readonly float[] left = new float[Count(seconds)],
        right = new float[Count(seconds)];

    /// <summary>samples of a channel</summary>
    public static int Count(float seconds) => (int)(seconds * AudioClip.Rate);

    /// <summary>
    /// Side goes from -1, left, to 1. In a loop, what rings past the end goes on at the beginning.
    /// </summary>
    public Wave Add(float[] sound, float at = 0, float gain = 1, float side = 0)
    {
        float toLeft = gain * MathF.Min(1, 1 - side),
            toRight = gain * MathF.Min(1, 1 + side);
        int place = Count(at);
        foreach (float sample in sound)
        {
            if (place >= left.Length && !loops)
                break;
            if (place >= left.Length)
                place -= left.Length;
            left[place] += sample * toLeft;
            right[place] += sample * toRight;
            place++;
        }
        return this;
    }

    /// <summary>lets it sound in a room that takes these seconds to fall silent</summary>
    public Wave In(float room, float share = .25f)
    {
        var echo = new Room(room);
        // A loop begins in what its own end left in the room.
        for (
            int i = loops ? Math.Max(0, left.Length - Count(room)) : left.Length;
            i < left.Length;
            i++
        )
            echo.Next(left[i], right[i]);
        for (int i = 0; i < left.Length; i++)
        {
            var (l, r) = echo.Next(left[i], right[i]);
            left[i] += l * share;
            right[i] += r * share;
        }
        return this;
    }

    /// <summary>
    /// Makes it as loud as this, from 0 to 1, where it is loudest, so that sounds made in different
    /// ways fit together.
    /// </summary>
    public Wave Level(float loudness)
    {
        float gain = loudness / MathF.Max(1e-6f, Loudness);
        float peak = MathF.Max(left.Max(MathF.Abs), right.Max(MathF.Abs)) * gain;
        gain *= MathF.Min(1, .9f / peak);
        for (int i = 0; i < left.Length; i++)
            (left[i], right[i]) = (left[i] * gain, right[i] * gain);
        return this;
    }

    /// <summary>The strongest tenth of a second. Low tones count less, as for the ear.</summary>
    float Loudness
    {
        get
        {
            int span = Count(.1f);
            float low = 0,
                loudest = 0,
                sum = 0;
            for (int i = 0; i < left.Length; i++)
            {
                float both = (left[i] + right[i]) / 2;
                low += (both - low) * .03f;
                sum += (both - low) * (both - low);
                if (i % span != span - 1 && i != left.Length - 1)
                    continue;
                loudest = MathF.Max(loudest, sum / span);
                sum = 0;
            }
            return MathF.Sqrt(loudest);
        }
    }

    internal short[] ToSamples()
    {
        var samples = new short[left.Length * 2];
        float start = Count(.0005f),
            end = Count(.004f);
        for (int i = 0; i < left.Length; i++)
        {
            // Ends that are not silent would click.
            float fade = loops
                ? 1
                : MathF.Min(1, MathF.Min(i / start, (left.Length - 1 - i) / end));
            samples[2 * i] = Whole(left[i] * fade);
            samples[2 * i + 1] = Whole(right[i] * fade);
        }
        return samples;
    }

    static short Whole(float sample) => (short)(Math.Clamp(sample, -1, 1) * short.MaxValue);
}
