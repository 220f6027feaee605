namespace MorvellanEngine;

/// <summary>
/// Deterministic synthesis of single notes and noises, all at roughly the same loudness.
/// </summary>
public static class Instruments
{
    /// <summary>
    /// A struck sound made of decaying sine partials, each with a frequency, a strength and a decay
    /// time.
    /// </summary>
    public static float[] Ring(params (float Frequency, float Strength, float Seconds)[] parts)
    {
        var sound = new float[Wave.Count(parts.Max(part => part.Seconds))];
        foreach (var (frequency, strength, seconds) in parts)
        {
            double turn = Math.Tau * frequency / AudioClip.Rate,
                loss = Math.Pow(10, -3 / (seconds * (double)AudioClip.Rate)),
                next = 2 * loss * Math.Cos(turn),
                old = -loss * loss,
                before = 0,
                now = loss * Math.Sin(turn) * strength;
            for (int i = 1; i < Math.Min(sound.Length, Wave.Count(seconds)); i++)
            {
                sound[i] += (float)now;
                (before, now) = (now, next * now + old * before);
            }
        }
        return sound;
    }

    /// <summary>A celesta: small steel bars over wooden resonators.</summary>
    public static float[] Celesta(float pitch, float seconds = 3.4f) =>
        Ring(
            (pitch, .62f, seconds),
            (pitch * 1.002f, .2f, seconds * .8f),
            (pitch * 2, .05f, seconds * .4f),
            (pitch * 4, .1f, seconds * .25f),
            (pitch * 5.4f, .05f, .12f),
            (310, .12f, .05f)
        );

    /// <summary>A music box: thin plucked steel teeth.</summary>
    public static float[] MusicBox(float pitch, float seconds = 2.5f) =>
        Ring(
            (pitch, .5f, seconds),
            (pitch * 2, .16f, seconds * .6f),
            (pitch * 3.01f, .16f, seconds * .35f),
            (pitch * 6.27f, .1f, .25f),
            (pitch * 9.1f, .05f, .08f)
        );

    public static float[] Bell(float pitch, float seconds = 3) =>
        Ring(
            (pitch, .34f, seconds),
            (pitch * 1.004f, .2f, seconds),
            (pitch * 2.01f, .22f, seconds * .7f),
            (pitch * 2.4f, .15f, seconds * .6f),
            (pitch * 3, .12f, seconds * .4f),
            (pitch * 4.5f, .1f, seconds * .25f),
            (pitch * 6.7f, .06f, seconds * .12f)
        );

    public static float[] Glass(float pitch, float seconds = 2.4f) =>
        Ring(
            (pitch, .5f, seconds),
            (pitch * 1.003f, .25f, seconds * .9f),
            (pitch * 2.32f, .2f, seconds * .5f),
            (pitch * 4.25f, .12f, seconds * .25f),
            (pitch * 6.63f, .06f, seconds * .12f)
        );

    /// <summary>A plucked string (Karplus-Strong). Soft, from 0 to 1, dulls the attack.</summary>
    public static float[] Pluck(float pitch, float seconds = 4, float soft = .5f)
    {
        var random = new Random((int)(pitch * 16));
        float period = AudioClip.Rate / pitch - .5f;
        int delayLength = (int)(period - .2f);
        float rest = period - delayLength,
            delay = (1 - rest) / (1 + rest),
            loss = MathF.Pow(10, -3 / (seconds * pitch));
        var loop = new float[delayLength];
        float filtered = 0;
        for (int turn = 0; turn < 2; turn++)
        for (int i = 0; i < delayLength; i++)
        {
            filtered += (random.NextSingle() * 2 - 1 - filtered) * (1 - soft * .85f);
            loop[i] = filtered;
        }
        float middle = loop.Average(),
            strength = .5f / MathF.Sqrt(loop.Average(sample => sample * sample));
        for (int i = 0; i < delayLength; i++)
            loop[i] = (loop[i] - middle) * strength;

        var sound = new float[Wave.Count(seconds)];
        float last = 0,
            allPassIn = 0,
            allPassOut = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            float now = loop[i % delayLength],
                damped = (now + last) / 2 * loss;
            last = now;
            allPassOut = delay * (damped - allPassOut) + allPassIn;
            allPassIn = damped;
            sound[i] = loop[i % delayLength] = allPassOut;
        }
        return sound;
    }

    /// <summary>
    /// A clarinet: mostly odd overtones. Breath, from 0 to 1, makes the tone brighter.
    /// </summary>
    public static float[] Clarinet(float pitch, float seconds, float breath = .6f)
    {
        float[] soft = Cycle(pitch, 2.2f),
            full = Cycle(pitch, 1.25f),
            sound = new float[Wave.Count(seconds + .12f)];
        var air = new Random((int)pitch);
        float phase = 0,
            breathNoise = 0,
            amplitude = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            float time = i / (float)AudioClip.Rate,
                goal = time < seconds ? .8f + .2f * MathF.Sin(MathF.PI * time / seconds) : 0,
                vibrato = MathF.Min(1, MathF.Max(0, time - .25f) * 2) * MathF.Sin(time * 30);
            amplitude += (goal - amplitude) * (time < seconds ? .0006f : .001f);
            breathNoise += ((float)air.NextDouble() - .5f - breathNoise) * .2f;
            phase =
                (phase + pitch * (1 + .003f * vibrato) * soft.Length / AudioClip.Rate)
                % soft.Length;
            int step = (int)phase;
            float bright = amplitude * amplitude * breath;
            sound[i] =
                amplitude * (soft[step] * (1 - bright) + full[step] * bright)
                + breathNoise * amplitude * .03f;
        }
        return sound;
    }

    /// <summary>A frame drum. Slap is the strength of the noise at the attack.</summary>
    public static float[] HandDrum(float pitch, float seconds = .5f, float slap = .3f)
    {
        var sound = Ring(
            (pitch, .6f, seconds),
            (pitch * 1.59f, .25f, seconds * .6f),
            (pitch * 2.14f, .16f, seconds * .45f),
            (pitch * 2.65f, .1f, seconds * .35f),
            (pitch * 3.6f, .06f, seconds * .2f)
        );
        return sound.With(Noise(.05f, _ => 900 + pitch * 6, 1.2f, t => slap * MathF.Pow(1 - t, 3)));
    }

    /// <summary>
    /// Band-pass filtered noise. Frequency and strength are functions of the progress from 0 to 1.
    /// A small width whistles and a large one hisses.
    /// </summary>
    public static float[] Noise(
        float seconds,
        Func<float, float> frequency,
        float width,
        Func<float, float> strength,
        int seed = 1
    )
    {
        var random = new Random(seed);
        var sound = new float[Wave.Count(seconds)];
        float first = 0,
            second = 0,
            turn = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            float t = i / (float)sound.Length;
            if (i % 32 == 0)
                turn = MathF.Tan(MathF.PI * MathF.Min(.45f, frequency(t) / AudioClip.Rate));
            float damp = 1 / (1 + turn * (turn + width)),
                rest = random.NextSingle() * 2 - 1 - second,
                band = damp * (first + turn * rest),
                low = second + turn * band;
            (first, second) = (2 * band - first, 2 * low - second);
            sound[i] = band * width * strength(t);
        }
        return sound;
    }

    /// <summary>Many short random clicks, like crumpled paper or burning wood.</summary>
    public static float[] Crackle(
        float seconds,
        float perSecond,
        float frequency,
        Func<float, float> strength,
        int seed = 1
    )
    {
        var random = new Random(seed);
        var sound = new float[Wave.Count(seconds)];
        for (float at = 0; at < seconds; at -= MathF.Log(1 - random.NextSingle()) / perSecond)
        {
            float pitch = frequency * MathF.Pow(2, random.NextSingle() * 2 - 1),
                amplitude = MathF.Pow(random.NextSingle(), 2) * strength(at / seconds);
            sound.With(Ring((pitch, amplitude, .012f), (pitch * 2.7f, amplitude * .7f, .006f)), at);
        }
        return sound;
    }

    /// <summary>
    /// An envelope that rises from silence to full strength at peak, from 0 to 1, and then decays.
    /// </summary>
    public static Func<float, float> Swell(float peak, float sharpness = 2) =>
        t => t < peak ? t / peak : MathF.Pow((1 - t) / (1 - peak), sharpness);

    /// <summary>
    /// Mixes another sound into this one in place. Anything past the end is dropped.
    /// </summary>
    public static float[] With(this float[] sound, float[] other, float at = 0, float gain = 1)
    {
        int start = Wave.Count(at);
        for (int i = 0; i < other.Length && start + i < sound.Length; i++)
            sound[start + i] += other[i] * gain;
        return sound;
    }

    public static float[] Backwards(this float[] sound) => [.. sound.Reverse()];

    /// <summary>
    /// One period of a clarinet's waveform. Overtones weaken by the power of rolloff.
    /// </summary>
    static float[] Cycle(float pitch, float rolloff)
    {
        var cycle = new float[1024];
        for (int overtone = 1; overtone < 24 && overtone * pitch < 9000; overtone++)
        {
            float strength =
                MathF.Pow(overtone, -rolloff)
                * (overtone % 2 == 1 ? 1 : .08f * MathF.Min(overtone, 6));
            for (int i = 0; i < cycle.Length; i++)
                cycle[i] += strength * .6f * MathF.Sin(MathF.Tau * overtone * i / cycle.Length);
        }
        return cycle;
    }
}
