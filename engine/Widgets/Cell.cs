namespace MorvellanEngine;

/// <summary>A row or cell of a list. It is reused for other items as the list scrolls.</summary>
public abstract class Cell<T> : Node
{
    /// <summary>
    /// The item's index among the list's shown items, or -1 while the cell is unused.
    /// </summary>
    public int Index { get; private set; } = -1;

    public T Item { get; private set; } = default!;

    /// <summary>
    /// Displays Item. Set every property, because the cell may have shown another item before.
    /// </summary>
    protected abstract void Show();

    /// <summary>The cell's slot in the list. A looping list has more slots than items.</summary>
    internal int Slot { get; set; }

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
