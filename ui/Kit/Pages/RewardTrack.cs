namespace MorvellanUI;

/// <summary>
/// Lanes side by side on an <see cref="AccountPage"/>, over a list with one row for each level.
/// </summary>
public sealed class RewardTrack : Node
{
    public const float CordX = 94,
        RowHeight = 152,
        Bottom = 1448;

    readonly List<Lane> lanes = [];

    public RewardTrack(float top)
    {
        (Pivot, At, Size) = (Vec2.Zero, (0, top), (984, Bottom - top));
        Levels = new(() => new LevelRow(this))
        {
            Pivot = Vec2.Zero,
            At = (0, Lane.FlagHeight),
            Size = Size - (0, Lane.FlagHeight),
            Order = 1,
        };
        Levels.Add(new ScrollThumb());
        Add(Levels);
        Add(Labels.Title((CordX, 160), 100, 38, TextQuiet).Saying("PopupLUP/#LV"));
    }

    /// <summary>Fills or clicks the cell of a level in the lane with this index.</summary>
    public delegate void CellAction(RewardCell cell, int lane, int level);

    public ListView<int> Levels { get; }

    /// <summary>The level whose stop is marked as the current one.</summary>
    public required Func<int> CurrentLevel { get; init; }
    public required CellAction ShowCell { get; init; }
    public required CellAction ClickCell { get; init; }

    /// <summary>Whether the levels rise towards the top of the list.</summary>
    public bool RunsUpwards { get; init; }

    /// <summary>Add all lanes before the first level.</summary>
    public Lane AddLane(RewardWrapping wrapping, string term, float x, float width)
    {
        lanes.Add(new(wrapping, Height, width) { At = (x, 0), Title = { Term = term } });
        return Add(lanes[^1]);
    }

    sealed class LevelRow : Cell<int>
    {
        readonly RewardTrack track;
        readonly TrackLine line;
        readonly RewardCell[] cells;

        public LevelRow(RewardTrack track)
        {
            (this.track, Size) = (track, (track.Width, RowHeight));
            line = new(RowHeight) { At = (CordX, RowHeight / 2), RunsUpwards = track.RunsUpwards };
            cells = [.. track.lanes.Select(CellOf)];
        }

        protected override Node[] Nodes => [line, .. cells];

        protected override void Show()
        {
            (line.IsFirst, line.IsLast) = (Index == 0, Index == track.Levels.Items.Count - 1);
            line.Show($"{Item}", stepsAhead: Item - track.CurrentLevel() + 1);
            foreach (var (lane, cell) in cells.Index())
                track.ShowCell(cell, lane, Item);
        }

        RewardCell CellOf(Lane lane, int index)
        {
            var cell = new RewardCell
            {
                At = (lane.At.X, RowHeight / 2),
                Size = (lane.Width - 24, 134),
            };
            cell.Clicked += () => track.ClickCell(cell, index, Item);
            return cell;
        }
    }
}

/// <summary>The button that leads to a lane's pass, or the tag that says it is owned.</summary>
public sealed class PassOffer : Node
{
    readonly PaperButton buy = new()
    {
        Size = (188, 84),
        TextSize = 32,
        Term = "PopupLUP/#GetPass",
    };
    readonly TextTag owned = new(GainLow) { Term = "IAP/applied" };
    readonly Label saleEnds = Labels.Words((0, 30), 236, 28, Cream).Saying("IAP/#SaleEnds"),
        saleTime = Labels.Words((0, 60), 200, 28, Cream);

    public PassOffer(Action click)
    {
        buy.Clicked += click;
        SaleTime = "";
    }

    public bool IsOwned
    {
        set => (buy.Active, owned.Active) = (!value, value);
    }

    /// <summary>The time until the pass' sale ends; empty without one.</summary>
    public string SaleTime
    {
        set
        {
            saleEnds.Active = saleTime.Active = value != "";
            saleTime.Text = value;
            (buy.At, buy.Size) = value == "" ? ((0, 0), (188, 84)) : (new Vec2(0, -21), (188, 60));
        }
    }

    protected override Node[] Nodes => [buy, owned, saleEnds, saleTime];
}
