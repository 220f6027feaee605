using System.Diagnostics.CodeAnalysis;

namespace MorvellanCore;

/// <summary>
/// A map that also finds the key of a value. Pairs are entered with Add; what is entered another
/// way is found by its value only as long as nothing was entered with Add.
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

    // Without these two, the number 0 as a key would be taken for a value that is an enumeration.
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
