using System.Diagnostics.CodeAnalysis;

namespace MorvellanCore;

/// <summary>
/// A dictionary that can also look up the key of a value. Insert pairs with Add: the reverse map
/// picks up pairs inserted any other way only while it is still empty.
/// </summary>
public class BiDictionary<TKey, TValue> : Dictionary<TKey, TValue>
    where TKey : notnull
    where TValue : notnull
{
    readonly Dictionary<TValue, TKey> counter = [];

    public new void Add(TKey key, TValue value)
    {
        base.Add(key, value);
        counter.Add(value, key);
    }

    public bool Contains(TKey key) => ContainsKey(key);

    public bool Contains(TValue value) => Counter.ContainsKey(value);

    public TKey this[TValue value] => Counter[value];

    public bool TryGetValue(TValue value, [MaybeNullWhen(false)] out TKey key) =>
        Counter.TryGetValue(value, out key);

    // Without these two overloads, the key 0 would convert to an enum TValue and pick the reverse
    // lookup.
    public new TValue this[TKey key]
    {
        get => base[key];
        set => base[key] = value;
    }

    public new bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value) =>
        base.TryGetValue(key, out value);

    Dictionary<TValue, TKey> Counter
    {
        get
        {
            if (counter.Count == 0)
                foreach (var (key, value) in this)
                    counter.Add(value, key);
            return counter;
        }
    }
}
