namespace MorvellanCore;

public static class OrderedDictionaries
{
    /// <summary>The entries in the order in which they were added.</summary>
    public static IEnumerable<(TKey, TValue)> OrderedList<TKey, TValue>(
        this OrderedDictionary<TKey, TValue> map
    )
        where TKey : notnull => map.Select(entry => (entry.Key, entry.Value));
}
