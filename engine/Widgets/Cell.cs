namespace MorvellanEngine;

/// A row or cell of a list. While the list scrolls, it shows one item after another.
public abstract class Cell<T> : Node
{
    /// of the item among those shown; -1 while it shows none
    public int Index { get; private set; } = -1;

    public T Item { get; private set; } = default!;

    /// Shows Item. Everything has to be set, since it may have shown another one before.
    protected abstract void Show();

    /// its place in the list; a looping list has more places than items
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
