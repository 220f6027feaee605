/*
 * Searches, edits, ranks and shuffles lists and dictionaries. Contains and the shorter IndexOf
 * overloads end in the four-argument IndexOf, while Find and TryGetKey end in TryGet. Searches by
 * value compare through AreEqual. Shuffle and RandomRange draw from SharedRandom unless the caller
 * passes a source, so the order of calls decides what a seeded source gives each of them.
 */
using System.Diagnostics.CodeAnalysis;

namespace MorvellanCore;

/// <summary>
/// These helpers are not extension methods, because .NET has methods with the same names and
/// different behaviour that would be called instead.
/// </summary>
public static partial class MorvellanCoreUtil
{
    public static bool AddUnique<T>(List<T> list, T item)
    {
        if (list.Contains(item))
            return false;
        list.Add(item);
        return true;
    }

    /// <summary>
    /// The check short-circuits, so an existing key keeps its old value and the result is false.
    /// </summary>
    public static bool AddUnique<TKey, TValue>(
        IDictionary<TKey, TValue> dictionary,
        TKey key,
        TValue value
    ) => !dictionary.ContainsKey(key) && SetAlways(dictionary, key, value);

    /// <summary>Sets the value and returns whether the key is new.</summary>
    public static bool SetAlways<TKey, TValue>(
        IDictionary<TKey, TValue> dictionary,
        TKey key,
        TValue value
    )
    {
        // This must be read before the write, after which the key is present in either case.
        var isNew = !dictionary.ContainsKey(key);
        dictionary[key] = value;
        return isNew;
    }

    public static bool Contains<T>(IEnumerable<T> list, Predicate<T> predicate) =>
        IndexOf(list, predicate) >= 0;

    public static bool Any<T>(IEnumerable<T>? list, Func<T, int, bool> predicate)
    {
        var position = 0;
        foreach (var item in list ?? [])
            if (predicate(item, position++))
                return true;
        return false;
    }

    /// <summary>
    /// A match that is itself null is returned as null. The default stands in only when nothing
    /// matches.
    /// </summary>
    public static T Find<T>(IEnumerable<T> list, Predicate<T> predicate, T defaultValue) =>
        TryGet(list, predicate, out var found) ? found : defaultValue;

    public static bool TryGet<T>(
        IEnumerable<T> list,
        Predicate<T> predicate,
        [MaybeNullWhen(false)] out T value
    )
    {
        foreach (var item in list)
            if (predicate(item))
            {
                value = item;
                return true;
            }
        value = default;
        return false;
    }

    public static bool TryGetKey<TKey, TValue>(
        IDictionary<TKey, TValue> dictionary,
        TValue value,
        [MaybeNullWhen(false)] out TKey key
    )
    {
        // Scans the pairs one by one, so the first pair with an equal value wins. Without a match
        // the pair is a default struct, and its key is the default of TKey.
        var found = TryGet(dictionary, pair => AreEqual(pair.Value, value), out var match);
        key = match.Key;
        return found;
    }

    public static bool IsNullOrNotExist<TKey, TValue>(
        IDictionary<TKey, TValue>? dictionary,
        TKey key
    ) => dictionary is null || !dictionary.TryGetValue(key, out var value) || value is null;

    public static int IndexOf<T>(IEnumerable<T> list, Predicate<T> predicate) =>
        IndexOf(list, 0, predicate, false);

    public static int IndexOf<T>(IEnumerable<T> list, T item) =>
        IndexOf(list, other => AreEqual(other, item));

    /// <summary>
    /// The index of the first match at or after start, or -1. With loop, the search wraps around.
    /// </summary>
    public static int IndexOf<T>(IEnumerable<T> list, int start, Predicate<T> predicate, bool loop)
    {
        var position = 0;
        // Remembers the first match before start, for use only when nothing matches from start on.
        // With matches at 1 and 4, start 2 gives 4. Start 5 gives 1 with loop and -1 without.
        var before = -1;
        foreach (var item in list)
        {
            if (predicate(item))
            {
                if (position >= start)
                    return position;
                if (before < 0)
                    before = position;
            }
            position++;
        }
        return loop ? before : -1;
    }

    public static int LastIndexOf<T>(IEnumerable<T> list, Predicate<T> predicate)
    {
        var position = 0;
        var last = -1;
        foreach (var item in list)
        {
            if (predicate(item))
                last = position;
            position++;
        }
        return last;
    }

    public static void Foreach<T>(IEnumerable<T>? list, Action<T> action)
    {
        foreach (var item in list ?? [])
            action(item);
    }

    public static void Foreach<T>(IEnumerable<T>? list, Action<T, int> action)
    {
        var position = 0;
        foreach (var item in list ?? [])
            action(item, position++);
    }

    public static T Dequeue<T>(List<T> list) => ListHelper.PopFront(list);

    public static T MaxItem<T>(IEnumerable<T> list, Func<T, int> func) =>
        MaxItems(list, func).First();

    public static IEnumerable<T> MaxItems<T>(IEnumerable<T> list, Func<T, int> func)
    {
        // The maximum is found at once and throws on an empty list, but the filter below is lazy.
        // Enumerating the result reads the list and calls func again, so neither should change in
        // between.
        var most = list.Max(func);
        return list.Where(item => func(item) == most);
    }

    public static T MinItem<T>(IEnumerable<T> list, Func<T, int> func)
    {
        var least = list.Min(func);
        return list.First(item => func(item) == least);
    }

    public static T MinItem<T>(IEnumerable<T> list, Func<T, float> func)
    {
        var least = list.Min(func);
        return list.First(item => func(item) == least);
    }

    /// <summary>
    /// Max throws on an empty array, hence the explicit 0.
    /// </summary>
    public static int MaxOrDefault<T>(T[]? list, Func<T, int> func) =>
        list is null or [] ? 0 : list.Max(func);

    /// <summary>
    /// The next enum value in numeric order, wrapping from the last to the first.
    /// </summary>
    public static T Next<T>(T src)
        where T : struct, Enum
    {
        var values = EnumValues<T>.Sorted;
        // For values 1, 2 and 5, the value 5 has index 2, and (2 + 1) % 3 leads back to 1. An
        // undefined value has index -1 and so gives the first value.
        return values[(Array.IndexOf(values, src) + 1) % values.Length];
    }

    /// <summary>The source of all draws that a loaded run need not repeat. Tests seed it.</summary>
    public static Random SharedRandom { get; set; } =
#pragma warning disable RS0030 // The one place that chooses the source.
        System.Random.Shared;
#pragma warning restore RS0030

    /// <summary>A random number from min (inclusive) to max (exclusive).</summary>
    public static int RandomRange(int min, int max) => SharedRandom.Next(min, max);

    /// <summary>
    /// An empty list draws index 0 and then throws on the access.
    /// </summary>
    public static T Random<T>(IReadOnlyList<T> list) => list[RandomRange(0, list.Count)];

    public static List<T> Shuffle<T>(List<T> deck) => Shuffle(deck, SharedRandom);

    public static void Shuffle<T>(T[] deck) => Shuffle(deck, SharedRandom);

    /// <summary>
    /// Returns the same list that it shuffles, not a copy.
    /// </summary>
    public static List<T> Shuffle<T>(List<T> deck, Random random)
    {
        ShuffleInPlace(deck, random);
        return deck;
    }

    public static void Shuffle<T>(T[] deck, Random random) => ShuffleInPlace(deck, random);

    /// <summary>
    /// Seeded runs rely on this exact sequence of draws: one per index, from the last down to the
    /// second.
    /// </summary>
    static void ShuffleInPlace<T>(IList<T> deck, Random random)
    {
        // Each step fixes one position from the end. The upper bound is exclusive, so last + 1
        // lets an item stay where it is. Four items take three draws, with bounds 4, 3 and 2.
        for (var last = deck.Count - 1; last > 0; last--)
        {
            var drawn = random.Next(0, last + 1);
            (deck[last], deck[drawn]) = (deck[drawn], deck[last]);
        }
    }

    /// <summary>Swaps by index. This overload also wins for a list of integers.</summary>
    public static void Swap<T>(List<T> deck, int from, int to) =>
        (deck[from], deck[to]) = (deck[to], deck[from]);

    public static void Swap<T>(List<T> deck, T from, T to)
    {
        // Both positions are looked up before anything moves, and duplicates resolve to their
        // first occurrence. If either item is missing, the list stays as it is.
        var (first, second) = (deck.IndexOf(from), deck.IndexOf(to));
        if (first >= 0 && second >= 0)
            Swap(deck, first, second);
    }

    public static BiDictionary<TKey, TValue> ToBiDictionary<T, TKey, TValue>(
        IEnumerable<T> source,
        Func<T, TKey> keySelector,
        Func<T, TValue> elementSelector
    )
        where TKey : notnull
        where TValue : notnull
    {
        BiDictionary<TKey, TValue> result = [];
        foreach (var item in source)
            result.Add(keySelector(item), elementSelector(item));
        return result;
    }

    static bool AreEqual<T>(T a, T b) => EqualityComparer<T>.Default.Equals(a, b);
}

/// <summary>Caches the distinct values of an enum in numeric order.</summary>
static class EnumValues<T>
    where T : struct, Enum
{
    /// <summary>
    /// Names that share a number would appear repeatedly without Distinct. With 1, 1, 2, Next would
    /// find 1 at index 0, return the 1 at index 1 and never reach 2. The array is shared by all
    /// callers for the same enum, so they must not change it.
    /// </summary>
    public static readonly T[] Sorted = [.. Enum.GetValues<T>().Distinct().Order()];
}
