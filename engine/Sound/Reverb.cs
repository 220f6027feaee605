namespace MorvellanEngine;

/// <summary>
/// The reverb of a small wooden room: a feedback network of eight damped delay lines.
/// </summary>
sealed class Reverb
{
    static readonly int[] delayLengths = [1423, 1637, 1873, 2053, 2287, 2503, 2719, 2999];

    readonly float[][] delayLines = [.. delayLengths.Select(length => new float[length])];
    readonly float[] outputs = new float[delayLengths.Length],
        damped = new float[delayLengths.Length],
        gains;
    int time;

    /// <summary>Creates a reverb that decays to silence in this many seconds.</summary>
    public Reverb(float seconds) =>
        gains = [
            .. delayLengths.Select(length =>
                MathF.Pow(10, -3 * length / (seconds * AudioClip.Rate))
            ),
        ];

    public (float Left, float Right) Next(float left, float right)
    {
        float sum = 0;
        for (int i = 0; i < delayLengths.Length; i++)
        {
            float delayed = delayLines[i][time % delayLengths[i]];
            damped[i] += (delayed - damped[i]) * .45f;
            outputs[i] = damped[i] * gains[i];
            sum += outputs[i];
        }
        for (int i = 0; i < delayLengths.Length; i++)
            delayLines[i][time % delayLengths[i]] =
                (i % 2 == 0 ? left : right) + outputs[i] - sum / 4;
        time++;
        return (
            outputs[0] + outputs[2] - outputs[4] + outputs[6],
            outputs[1] + outputs[3] - outputs[5] + outputs[7]
        );
    }
}
