/*
 * Checks the placeholders in game texts against the names that an entry can fill in. The generic
 * Check builds these names from the entry's numbers and buffs and hands them to the other
 * overload, which cuts the placeholders out of the text and also accepts a known term.
 */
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
                .. NumbersOf(numbers, named),
                .. Enumerable
                    .Range(0, buffs?.Length ?? 0)
                    .SelectMany(i => NumbersOf(numbers, named).Select(name => $"{name}B{i}")),
                .. Enumerable
                    .Range(0, buffs?.Length ?? 0)
                    .SelectMany(i => new[] { $"B{i}", $"B{i}UL", $"B{i}EG" }),
                .. others,
            ]
        );

    static IEnumerable<string> NumbersOf<T>(T[]? numbers, Dictionary<string, T>? named) =>
        Enumerable
            .Range(0, numbers?.Length ?? 0)
            .Select(i => $"N{i}")
            .Concat(named?.Keys.AsEnumerable() ?? []);

    /// <summary>
    /// Splitting "Deal {[N0]} damage" at "{[" leaves "N0]} damage" after the skipped beginning, and
    /// the cut at "]}" leaves N0. A "T:" is removed before the lookup.
    /// </summary>
    public static void Check(string entry, string text, ICollection<string> known)
    {
        foreach (string part in text.Split("{[").Skip(1))
        {
            string asked = part.Split("]}")[0].Replace("T:", "");
            Assert.True(known.Contains(asked) || Terms.Has(asked), $"{entry} asks for {asked}");
        }
    }
}
