/*
 * Shows a rune's options as a column of rows that are built once and refilled. A row is in one of
 * three states: an option with its stone, an empty or locked slot, or a spinner running through
 * texts. Both ShowOption and ShowSpinner begin with ShowEmpty, which resets the parts, and then
 * switch on what they need. RuneOptionRows.Show picks the state of each row from its index, the
 * rank and the number of live options.
 */
namespace MorvellanUI;

/// <summary>The head option of a rune, or one of its option slots.</summary>
public sealed class RuneOptionRow : ListRow
{
    /// <summary>
    /// Distance from one row to the next: the row height of 96 plus the spacing of 8 set in
    /// RuneOptionRows. Changing either means changing this too.
    /// </summary>
    public const float Step = 104;

    const float TextWidth = 800,
        RowHeight = 96;

    readonly Drawing hollow = new(PaintHollow) { At = (58, 48), Size = (64, 72) };
    readonly Picture padlock = new("Goods/lock")
    {
        At = (58, 47),
        Size = (40, 40),
        Active = false,
    };
    readonly Label desc = NewText();
    readonly MorvellanSpinner spinner = new(() =>
        new SpinnerViewsHolder
        {
            Size = (TextWidth, RowHeight - 12),
            Children = [NewText().Filling()],
        }
    )
    {
        At = TextPlace,
        Size = (TextWidth, RowHeight - 12),
        Deceleration = 0,
        LetsTouchesThrough = true,
        Active = false,
    };

    public RuneOptionRow() => Size = (944, RowHeight);

    public RuneStone Stone { get; } =
        new(76)
        {
            At = (58, 48),
            IsTouchable = false,
            Active = false,
        };

    /// <summary>
    /// Middle of the text area, which runs from x = 116 to 916 within the 944 wide row. The label
    /// and the spinner share it, so the text does not jump when one replaces the other.
    /// </summary>
    static Vec2 TextPlace => (116 + TextWidth / 2, RowHeight / 2);

    protected override Node[] Nodes => [.. base.Nodes, hollow, padlock, Stone, desc, spinner];

    /// <summary>An added option works as its rune does at rank 1.</summary>
    public void ShowOption(string option, int rank = 1)
    {
        // Clears what an earlier call left, such as a padlock or a running spinner, before the
        // option's own parts are turned on.
        ShowEmpty(Label.NoTerm);
        Stone.Init(option, rank);
        hollow.Active = false;
        (desc.Term, desc.Colour) = ("", Colours.Text);
        desc.Text = RuneManager.infos[option].GetDescription(rank);
    }

    public void ShowEmpty(string term, bool isLocked = false)
    {
        Stone.SetEmpty();
        (hollow.Active, padlock.Active, desc.Active, spinner.Active) = (
            true,
            isLocked,
            true,
            false
        );
        (desc.Term, desc.Colour) = (term, TextQuiet);
    }

    /// <summary>Lets the texts drift by.</summary>
    public void ShowSpinner(string[] texts, float speed)
    {
        // Must come first, since it turns the spinner off and the description on, the reverse of
        // what is wanted here.
        ShowEmpty(Label.NoTerm);
        (desc.Active, spinner.Active) = (false, true);
        spinner.InitWithItems(texts);
        spinner.SetSpinSpeed(speed);
    }

    /// <summary>Turns the spinner until it stands on its last text.</summary>
    public Tween SpinToLast(string[] texts, float seconds)
    {
        // Speed 0 leaves the movement to the tween below, which sets the offset itself.
        ShowSpinner(texts, speed: 0);
        // The first text already stands in view, so the way is one step less than the number of
        // texts: 17 texts at a height of 84 give 16 * 84 = 1344. A single text gives 0 and does
        // not move. The array must not be empty.
        float distance = (texts.Length - 1) * spinner.Height;
        return Tween
            .Run(seconds, t => spinner.Offset = (0, distance * t), Ease.CubicOut)
            .InRealTime()
            .OwnedBy(this);
    }

    static Label NewText() =>
        new()
        {
            At = TextPlace,
            Size = (TextWidth, RowHeight - 12),
            Align = (0, .5f),
            TextSize = 31,
            MinSize = Fonts.MinSize,
            LineHeight = 1.1f,
            Colour = Colours.Text,
        };

    static void PaintHollow(SKCanvas canvas, SKRect box) =>
        canvas.Socket(PagePaper.Hexagon(box, box.Height / 2), isLocked: false);
}

/// <summary>All options of a rune, one row each, the head first.</summary>
public sealed class RuneOptionRows : Column
{
    public RuneOptionRows()
    {
        (Pivot, Fit, Spacing) = ((.5f, 0), Fit.Both, (0, 8));
        // The rows are made for the highest count and start hidden; Show decides how many are
        // seen. The indexer and Show cast the children, so only rows may be added to this column.
        for (int i = 0; i < RuneDef.LEVEL_LEGEND; i++)
            Add(new RuneOptionRow { IsOdd = i > 0, Active = false });
    }

    public RuneOptionRow this[int option] => (RuneOptionRow)Children[option];

    public void Show(string id, int rank)
    {
        string[] options = RuneDef.GetLiveOptions(id);
        foreach (var (i, row) in Children.Cast<RuneOptionRow>().Index())
        {
            // With 2 live options and rank 4, rows 0 and 1 show options, row 2 is the empty slot,
            // row 3 is locked, and the rows after it are hidden.
            row.Active = i < rank;
            bool isLocked = i > options.Length;
            // Only the head grows with the rune's rank; added options are described at rank 1.
            if (i < options.Length)
                row.ShowOption(options[i], i == 0 ? rank : 1);
            else
                row.ShowEmpty(
                    isLocked ? "RuneFusion/#SlotLocked" : "RuneFusion/#SlotEmpty",
                    isLocked
                );
        }
    }
}
