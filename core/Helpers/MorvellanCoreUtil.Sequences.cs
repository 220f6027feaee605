/*
 * Joins, filters, reorders and pairs up sequences, mostly through iterator methods that hold their
 * state in locals. Gap, Random, Range and Select take a null list as empty. Random draws from
 * SharedRandom through Shuffle, so each enumeration of its result advances that source and may
 * give other items.
 */
namespace MorvellanCore;

/// <summary>
/// These sequences are lazy: nothing is read, called or drawn before enumeration, and every
/// enumeration starts over.
/// </summary>
public static partial class MorvellanCoreUtil
{
    public static IEnumerable<T> Concat<T>(
        IEnumerable<T> items,
        params IEnumerable<T>[] enumerable
    ) => enumerable.Aggregate(items, Enumerable.Concat);

    public static IEnumerable<T> Concat<T>(IEnumerable<T> items, params T[] enumerable) =>
        Enumerable.Concat(items, enumerable);

    public static IEnumerable<T> Except<T>(IEnumerable<T> list, T target)
    {
        foreach (var item in list)
            if (!AreEqual(item, target))
                yield return item;
    }

    /// <summary>
    /// Removes the earliest equal item for each item of target, or every equal item with removeAll.
    /// </summary>
    public static IEnumerable<T> Except<T>(
        IEnumerable<T> list,
        IEnumerable<T> target,
        bool removeAll
    )
        where T : notnull
    {
        // Counts how many copies of each item are still to be removed. A key stays at zero once
        // used up, which is how removeAll still recognises later copies. Removing 1 from 1, 1, 2,
        // 1 leaves 1, 2, 1, or just 2 with removeAll.
        var history = target.CountBy(item => item).ToDictionary();
        foreach (var item in list)
            if (!history.TryGetValue(item, out var left))
                yield return item;
            else if (left > 0)
                history[item]--;
            else if (!removeAll)
                yield return item;
    }

    /// <summary>
    /// Gives one result fewer than there are items, and none for a single item. With b - a as func,
    /// 1, 4, 9 gives 3, 5.
    /// </summary>
    public static IEnumerable<TResult> Gap<T, TResult>(
        IEnumerable<T>? list,
        Func<T, T, TResult> func
    )
    {
        var isFirst = true;
        T previous = default!;
        foreach (var item in list ?? [])
        {
            if (!isFirst)
                yield return func(previous, item);
            previous = item;
            isFirst = false;
        }
    }

    public static IEnumerable<T> Inverse<T>(IEnumerable<T> list)
    {
        foreach (var item in list.Reverse())
            yield return item;
    }

    public static IEnumerable<T> Random<T>(IEnumerable<T>? list, int count)
    {
        // ToList makes a copy, so the source keeps its order. The whole copy is shuffled even for
        // a small count.
        foreach (var item in Shuffle((list ?? []).ToList()).Take(count))
            yield return item;
    }

    /// <summary>The items from index min on. A negative count means no limit.</summary>
    public static IEnumerable<T> Range<T>(IEnumerable<T>? list, int min, int count = -1)
    {
        var taken = 0;
        foreach (var item in (list ?? []).Skip(min))
        {
            // Compares before incrementing, so count 2 yields at 0 and 1 and stops at 2. The
            // default -1 is never met, because taken starts at 0.
            if (taken++ == count)
                yield break;
            yield return item;
        }
    }

    public static IEnumerable<TResult> Select<T, TResult>(
        IEnumerable<T>? list,
        Func<T, int, TResult> func
    )
    {
        var position = 0;
        foreach (var item in list ?? [])
            yield return func(item, position++);
    }

    public static IEnumerable<T> ToEnumerable<T>(T item)
    {
        yield return item;
    }

    public static IEnumerable<T> ToEnumerable<T>(T[] items)
    {
        foreach (var item in items)
            yield return item;
    }
}
