namespace MorvellanEngine;

/// <summary>
/// The reverb of a small wooden room: a feedback network of eight damped delay lines.
/// </summary>
sealed class Room
{
    static readonly int[] ways = [1423, 1637, 1873, 2053, 2287, 2503, 2719, 2999];

    readonly float[][] echoes = [.. ways.Select(way => new float[way])];
    readonly float[] ends = new float[ways.Length],
        dull = new float[ways.Length],
        losses;
    int time;

    /// <summary>Creates a reverb that decays to silence in this many seconds.</summary>
    public Room(float seconds) =>
        losses = [.. ways.Select(way => MathF.Pow(10, -3 * way / (seconds * AudioClip.Rate)))];

    public (float Left, float Right) Next(float left, float right)
    {
        float sum = 0;
        for (int i = 0; i < ways.Length; i++)
        {
            float end = echoes[i][time % ways[i]];
            dull[i] += (end - dull[i]) * .45f;
            ends[i] = dull[i] * losses[i];
            sum += ends[i];
        }
        for (int i = 0; i < ways.Length; i++)
            echoes[i][time % ways[i]] = (i % 2 == 0 ? left : right) + ends[i] - sum / 4;
        time++;
        return (ends[0] + ends[2] - ends[4] + ends[6], ends[1] + ends[3] - ends[5] + ends[7]);
    }
}
