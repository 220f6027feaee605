namespace MorvellanEngine;

/// <summary>A list with several cells side by side, all of one size.</summary>
public class GridView<T>(Func<Cell<T>> makeCell) : ListView<T>(makeCell)
    where T : notnull
{
    /// <summary>cells side by side; 0 for as many as there is room for</summary>
    public int Columns
    {
        get;
        set
        {
            field = value;
            Sift();
        }
    }

    /// <summary>room between cells that stand side by side</summary>
    public float Gap { get; init; }

    private protected override (int Count, float Gap) Abreast
    {
        get
        {
            int fitting = (int)((Across(ViewportSize) + Gap) / (Across(CellSize) + Gap));
            return (Columns > 0 ? Columns : Math.Max(1, fitting), Gap);
        }
    }

    protected override void OnResize() => Sift();
}
