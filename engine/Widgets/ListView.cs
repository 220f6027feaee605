namespace MorvellanEngine;

/// <summary>
/// A scrolling list that creates cells only for the items in view. Cells may differ in length and
/// change their length at any time.
/// </summary>
public class ListView<T>(Func<Cell<T>> makeCell) : ScrollArea
    where T : notnull
{
    readonly Stack<Cell<T>> spares = [];
    readonly Lengths lengths = new();
    readonly Dictionary<T, float> measuredLengths = [];
    List<Cell<T>> cells = [],
        before = [];
    T[] shown = [];
    bool isSorted = true,
        isStale,
        isPlacing;

    /// <summary>
    /// All items, before filtering. Items that Orders considers equal keep this order.
    /// </summary>
    public IReadOnlyList<T> Items
    {
        get;
        set
        {
            field = [.. value];
            InvalidateItems();
        }
    } = [];

    public Predicate<T>? Filter
    {
        get;
        set
        {
            field = value;
            InvalidateItems();
        }
    }

    /// <summary>The sort comparisons. Each later one breaks the ties of those before it.</summary>
    public IReadOnlyList<Comparison<T>> Orders
    {
        get;
        set
        {
            field = value;
            InvalidateItems();
        }
    } = [];

    /// <summary>The items that pass the filter, sorted.</summary>
    public IReadOnlyList<T> Shown
    {
        get
        {
            FilterAndSort();
            return shown;
        }
    }

    /// <summary>The cells in view, in order.</summary>
    public IReadOnlyList<Cell<T>> Cells => cells;

    /// <summary>The space between two cells.</summary>
    public float Spacing { get; init; }

    /// <summary>The space before the first cell.</summary>
    public float PaddingStart
    {
        get;
        set
        {
            field = value;
            Unsettle();
        }
    }

    public float PaddingEnd
    {
        get;
        set
        {
            field = value;
            Unsettle();
        }
    }

    /// <summary>Whether the list repeats endlessly.</summary>
    public bool Loops
    {
        get;
        set
        {
            field = value;
            Unsettle();
        }
    }

    /// <summary>Whether scrolling comes to rest with an item centred.</summary>
    public bool SnapsToMiddle { get; set; }

    /// <summary>The assumed length of a cell that has not been measured yet.</summary>
    public float CellLength => MathF.Max(1, Along(CellSize));

    protected Vec2 CellSize
    {
        get
        {
            if (Along(field) > 0)
                return field;
            var sample = GetSpareCell();
            spares.Push(sample);
            if (Along(sample.Size) <= 0 && shown.Length > 0)
                sample.Show(shown[0], 0);
            return field = sample.Size;
        }
    }

    /// <summary>
    /// The index of the item nearest the centre of the viewport, or -1 if there is none.
    /// </summary>
    public int Middle
    {
        get
        {
            float middle = Along(Offset) + Along(ViewportSize) / 2,
                least = float.MaxValue;
            int nearest = -1;
            foreach (var cell in cells)
            {
                float distance = MathF.Abs(
                    Along(cell.At + (Vec2.Half - cell.Pivot) * cell.Size) - middle
                );
                if (distance >= least)
                    continue;
                (nearest, least) = (cell.Index, distance);
            }
            return nearest;
        }
    }

    /// <summary>The number of cells per line and the space between them.</summary>
    private protected virtual (int Count, float Gap) LineLayout => (1, 0);

    public int IndexOf(T item) => IndexOf(other => EqualityComparer<T>.Default.Equals(item, other));

    public int IndexOf(Predicate<T> isWanted)
    {
        FilterAndSort();
        return Array.FindIndex(shown, isWanted);
    }

    /// <summary>
    /// Returns the cell that shows this item, or null if the item is out of view.
    /// </summary>
    public Cell<T>? CellOf(int index) => cells.Find(cell => cell.Index == index);

    /// <summary>Filters and sorts the items again before they are next drawn or read.</summary>
    public void InvalidateItems()
    {
        isSorted = false;
        Unsettle();
    }

    /// <summary>Refills the visible cells without scrolling.</summary>
    public void Refresh()
    {
        isStale = true;
        PlaceCells();
    }

    /// <summary>
    /// Scrolls until a point of the item (0 is its start, 1 its end) is at this fraction of the
    /// viewport. Returns false if there is no such item, or if the list is gliding and interrupts
    /// is false.
    /// </summary>
    public bool ScrollTo(
        int index,
        float viewport = 0,
        float point = 0,
        float seconds = 0,
        bool interrupts = true
    )
    {
        Settle();
        if (index < 0 || index >= shown.Length || IsGliding && !interrupts)
            return false;
        int line = NearestLine(index / PerLine);
        Glide(
            () => FromAxes(Start(line) + point * Length(line) - viewport * Along(ViewportSize)),
            seconds
        );
        return true;
    }

    /// <summary>
    /// Returns the hidden fraction of an item: 0 if it is fully visible, down to -1 if it is cut
    /// off at the viewport's start, and up to 1 at the viewport's end.
    /// </summary>
    public float Visibility(int index)
    {
        Settle();
        if (index < 0 || index >= shown.Length)
            return 1;
        int line = NearestLine(index / PerLine);
        float length = MathF.Max(1, Length(line)),
            start = Start(line) - Along(Offset),
            before = Math.Clamp(-start / length, 0, 1),
            after = Math.Clamp((start + length - Along(ViewportSize)) / length, 0, 1);
        return before > after ? -before
            : after > .001f ? after
            : 0;
    }

    protected override (Vec2 Min, Vec2 Max) Limits =>
        Loops ? (FromAxes(float.NegativeInfinity), FromAxes(float.PositiveInfinity)) : base.Limits;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (IsDragged || IsGliding || shown.Length == 0)
            return;
        if (Loops)
            Wrap();
        if (SnapsToMiddle && MathF.Abs(Along(Velocity)) < 250)
            Snap();
    }

    protected override void Arrange()
    {
        FilterAndSort();
        PlaceCells();
        base.Arrange();
    }

    protected override void OnScroll() => PlaceCells();

    void FilterAndSort()
    {
        if (isSorted)
            return;
        isSorted = isStale = true;
        var passing = Items.Where(item => Filter?.Invoke(item) != false);
        shown = Orders.Count == 0 ? [.. passing] : [.. passing.Order(Comparer<T>.Create(Compare))];
        lengths.Reset(Lines, shown.Length == 0 ? 0 : CellLength + Spacing);
        if (PerLine == 1)
            for (int i = 0; i < shown.Length && measuredLengths.Count > 0; i++)
                if (measuredLengths.TryGetValue(shown[i], out float length))
                    lengths[i] = length;
        FitContent();
        if (!IsDragged)
            Offset = Clamp(Offset);
    }

    int Compare(T a, T b)
    {
        foreach (var order in Orders)
            if (order(a, b) is not 0 and int result)
                return result;
        return 0;
    }

    /// <summary>Assigns a cell to every slot in view and recycles the others.</summary>
    void PlaceCells()
    {
        if (isPlacing)
            return;
        isPlacing = true;
        try
        {
            FilterAndSort();
            (before, cells) = (cells, before);
            int line = LineAt(Along(Offset));
            RecycleOutside(line, LineAt(Along(Offset + ViewportSize)));
            for (; HasLine(line) && Start(line) < Along(Offset + ViewportSize); line++)
                FillLine(line);
            RecycleOutside(0, -1);
            foreach (var spare in spares)
                if (spare.Active)
                    spare.Free();
            FitContent();
            isStale = false;
        }
        finally
        {
            isPlacing = false;
        }
    }

    void FillLine(int line)
    {
        float length = 1;
        bool isNew = false;
        int first = line * PerLine,
            end = Loops ? first + PerLine : Math.Min(first + PerLine, shown.Length);
        for (int slot = first; slot < end; slot++)
        {
            int index = Wrapped(slot, shown.Length);
            var existing = TakePreviousCell(slot);
            var cell = existing ?? GetSpareCell();
            isNew |= existing == null;
            cell.Active = true;
            if (isStale || cell.Index != index)
                cell.Show(shown[index], index);
            cell.Slot = slot;
            if (cell.Order != slot)
                cell.Order = slot;
            cells.Add(cell);
            length = MathF.Max(length, Along(cell.Size));
        }
        Measure(line, length + Spacing, isNew);
        for (int slot = first; slot < end; slot++)
            PositionCell(cells[^(end - slot)], Start(line), slot - first);
    }

    /// <summary>Takes the cell that occupied this slot in the previous layout, if any.</summary>
    Cell<T>? TakePreviousCell(int slot)
    {
        for (int i = 0; i < before.Count; i++)
            if (before[i] is var cell && cell.Slot == slot)
            {
                before.RemoveAt(i);
                return cell;
            }
        return null;
    }

    void PositionCell(Cell<T> cell, float start, int column)
    {
        var (count, gap) = LineLayout;
        float step = Across(cell.Size) + gap,
            free = Across(ViewportSize) - count * step + gap;
        cell.Anchor = Vec2.Zero;
        cell.At = FromAxes(start, free / 2 + column * step) + cell.Pivot * cell.Size;
    }

    /// <summary>
    /// Records a line's length. If a line that enters at the start differs from its estimate, the
    /// offset is adjusted so that the visible rows do not move.
    /// </summary>
    void Measure(int line, float length, bool isNew)
    {
        int row = Wrapped(line, Lines);
        float growth = length - lengths[row];
        if (MathF.Abs(growth) < .01f)
            return;
        bool isBefore = Start(line) < Along(Offset);
        lengths[row] = length;
        if (PerLine == 1)
            measuredLengths[shown[row]] = length;
        if (isNew && isBefore && !IsGliding)
            Offset += FromAxes(growth);
    }

    void FitContent()
    {
        float length = MathF.Max(0, (float)lengths.Total - Spacing);
        Content.Size = FromAxes(PaddingStart + length + PaddingEnd, Across(ViewportSize));
    }

    /// <summary>Recycles the previous layout's cells outside this range of lines.</summary>
    void RecycleOutside(int first, int last)
    {
        for (int i = before.Count - 1; i >= 0; i--)
        {
            int line = (int)MathF.Floor(before[i].Slot / (float)PerLine);
            if (line >= first && line <= last)
                continue;
            spares.Push(before[i]);
            before.RemoveAt(i);
        }
    }

    Cell<T> GetSpareCell() => spares.TryPop(out var cell) ? cell : Content.Add(makeCell());

    /// <summary>Keeps the offset of a looping list within its first repetition.</summary>
    void Wrap()
    {
        int rounds = (int)MathF.Floor(Along(Offset) / (float)lengths.Total);
        if (rounds == 0)
            return;
        foreach (var cell in cells)
            cell.Slot -= rounds * shown.Length;
        Offset -= FromAxes(rounds * (float)lengths.Total);
    }

    void Snap()
    {
        int line = NearestLine(Middle / PerLine);
        var goal = Clamp(FromAxes(Start(line) + (Length(line) - Along(ViewportSize)) / 2));
        if ((goal - Offset).Length > .5f)
            Glide(() => goal, .25f);
    }

    int PerLine => LineLayout.Count;

    int Lines => (shown.Length + PerLine - 1) / PerLine;

    bool HasLine(int line) => Loops ? Lines > 0 : line < Lines;

    int LineAt(float distance)
    {
        if (!Loops || Lines == 0)
            return lengths.At(distance - PaddingStart);
        int round = (int)Math.Floor(distance / lengths.Total);
        return round * Lines + lengths.At(distance - round * lengths.Total);
    }

    float Start(int line)
    {
        if (!Loops || Lines == 0)
            return PaddingStart + (float)lengths.Before(line);
        int row = Wrapped(line, Lines);
        return (float)((line - row) / Lines * lengths.Total + lengths.Before(row));
    }

    float Length(int line) => lengths[Wrapped(line, Lines)] - Spacing;

    /// <summary>
    /// In a looping list, returns the repetition of this line that is nearest the current offset.
    /// </summary>
    int NearestLine(int line) =>
        Loops
            ? line + Lines * (int)MathF.Round((Along(Offset) - Start(line)) / (float)lengths.Total)
            : line;

    static int Wrapped(int slot, int count) => (slot % count + count) % count;

    float Along(Vec2 vec) => IsVertical ? vec.Y : vec.X;

    private protected float Across(Vec2 vec) => IsVertical ? vec.X : vec.Y;

    Vec2 FromAxes(float along, float across = 0) => IsVertical ? (across, along) : (along, across);
}
