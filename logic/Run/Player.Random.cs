namespace MorvellanLogic;

/// <summary>
/// Random draws that must repeat after a reload. The comment argument labels a draw and never
/// affects its result.
/// </summary>
partial class Player
{
    public static float Random(string comment) => (float)(Generator?.NextDouble(comment) ?? 0);

    /// <summary>Includes min and excludes max.</summary>
    public static int Range(int min, int max, string comment)
    {
        int drawn = min + (int)MathF.Floor(Random(comment) * (max - min));
        // A draw can round up to 1.
        return max > min ? Math.Min(drawn, max - 1) : drawn;
    }

    public static float Range(float min, float max, string comment) =>
        min + Random(comment) * (max - min);

    public static IList<T> Shuffle<T>(IList<T> list, string comment)
    {
        for (int i = list.Count - 1; i > 0; i--)
        {
            int j = Range(0, i + 1, comment);
            (list[i], list[j]) = (list[j], list[i]);
        }
        return list;
    }

    /// <summary>Draws again on each enumeration, so copy the result into a list.</summary>
    public static IEnumerable<T> RandomSample<T>(IEnumerable<T> list, int count, string comment)
    {
        var copy = list.ToList();
        if (copy.Count == 0)
            yield break;
        if (count == 1)
        {
            yield return copy[Range(0, copy.Count, comment)];
            yield break;
        }
        Shuffle(copy, comment);
        for (int i = 0; i < Math.Min(count, copy.Count); i++)
            yield return copy[i];
    }

    public static void ResetRandom() => Writable?.randomGenerator.Reset();
}
