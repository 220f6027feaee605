namespace Morvellan.Tests;

static class Wording
{
    /// <summary>
    /// Checks that every {[...]} placeholder names a number or a buff of the entry, or another
    /// text.
    /// </summary>
    public static void Check<T>(
        string entry,
        string text,
        T[]? numbers,
        Dictionary<string, T>? named,
        EBuff[]? buffs,
        params IEnumerable<string> others
    ) =>
        Check(
            entry,
            text,
            [
                .. Enumerable.Range(0, numbers?.Length ?? 0).Select(i => $"N{i}"),
                .. named?.Keys.AsEnumerable() ?? [],
                .. Enumerable
                    .Range(0, buffs?.Length ?? 0)
                    .SelectMany(i => new[] { $"B{i}", $"B{i}UL", $"B{i}EG" }),
                .. others,
            ]
        );

    public static void Check(string entry, string text, ICollection<string> known)
    {
        foreach (string part in text.Split("{[").Skip(1))
        {
            string asked = part.Split("]}")[0].Replace("T:", "");
            Assert.True(known.Contains(asked) || Terms.Has(asked), $"{entry} asks for {asked}");
        }
    }
}
