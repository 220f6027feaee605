namespace MorvellanEngine;

/// <summary>
/// A row or cell of a list. While the list scrolls, it shows one item after another.
/// </summary>
public abstract class Cell<T> : Node
{
    /// <summary>of the item among those shown; -1 while it shows none</summary>
    public int Index { get; private set; } = -1;

    public T Item { get; private set; } = default!;

    /// <summary>
    /// Shows Item. Everything has to be set, since it may have shown another one before.
    /// </summary>
    protected abstract void Show();

    /// <summary>its place in the list; a looping list has more places than items</summary>
    internal int Place { get; set; }

    internal void Show(T item, int index)
    {
        if (index != Index || !EqualityComparer<T>.Default.Equals(item, Item))
            Pointer.LetGo(this);
        (Item, Index) = (item, index);
        Log.Guard(Show);
        Settle();
    }

    internal void Free()
    {
        Pointer.LetGo(this);
        (Index, Item) = (-1, default!);
        Active = false;
    }
}
