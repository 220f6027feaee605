namespace MorvellanEngine;

/// <summary>A list with several cells of equal size side by side.</summary>
public class GridView<T>(Func<Cell<T>> makeCell) : ListView<T>(makeCell)
    where T : notnull
{
    /// <summary>The number of cells side by side, or 0 for as many as fit.</summary>
    public int Columns
    {
        get;
        set
        {
            field = value;
            InvalidateItems();
        }
    }

    /// <summary>The space between cells that are side by side.</summary>
    public float Gap { get; init; }

    private protected override (int Count, float Gap) LineLayout
    {
        get
        {
            int fitting = (int)((Across(ViewportSize) + Gap) / (Across(CellSize) + Gap));
            return (Columns > 0 ? Columns : Math.Max(1, fitting), Gap);
        }
    }

    protected override void OnResize() => InvalidateItems();
}
