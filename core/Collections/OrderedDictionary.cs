namespace MorvellanCore.Collections;

/// The library's map of the same name, which lists its entries in the order in which they were
/// added. It has a namespace of its own, so that the library's needs no long name elsewhere.
public class OrderedDictionary<TKey, TValue>
    : System.Collections.Generic.OrderedDictionary<TKey, TValue>
    where TKey : notnull
{
    public IEnumerable<(TKey, TValue)> OrderedList() =>
        this.Select(entry => (entry.Key, entry.Value));
}
