namespace MorvellanUI;

/// <summary>How much the player knows of an entry of the collection.</summary>
public enum CellState
{
    Known,
    Unseen,
    Locked,
}

/// <summary>
/// An entry of the collection: lit if it is known, a silhouette on old paper if it is unseen, and
/// in the mist if it is locked.
/// </summary>
public class GridCell : Button
{
    readonly Drawing<(CellState, RewardWrapping)> paper = new Drawing<(CellState, RewardWrapping)>(
        Paint,
        (CellState.Known, RewardWrapping.Spell)
    ).Filling();
    readonly Picture padlock = new("Goods/lock") { Size = (104, 104) };
    readonly Label question = Labels.Title(Vec2.Zero, 80, 68, PageLow);

    /// <summary>A wider cell has a larger window. The height may grow with the text.</summary>
    public GridCell(float width = 316)
    {
        Window = WindowOf(width);
        Size = (width, LeastHeight);
        Picture.At = padlock.At = question.At = (Window.MidX, Window.MidY);
        question.Text = "?";
        Title = Labels.Title((width / 2, Window.Bottom + 29), width - 20, 30, Colours.Text);
        (Text.At, Text.Size) = ((width / 2, TextTop), (width - 32, 124));
    }

    public Picture Picture { get; } = new() { Size = (136, 136) };
    public TierBadge Tier { get; } = new() { At = (36, 36) };
    public Label Title { get; }

    /// <summary>The description or, while the entry is locked, what opens it.</summary>
    public Label Text { get; } =
        new()
        {
            Pivot = (.5f, 0),
            Align = Vec2.Half,
            TextSize = 28,
            LineHeight = 1.08f,
        };

    protected SKRect Window { get; }
    protected float TextTop => Window.Bottom + 52;
    protected float LeastHeight => Window.Bottom + 180;

    /// <summary>The wrapping colours the window of a known entry.</summary>
    public void Show(CellState state, RewardWrapping wrapping)
    {
        paper.Value = (
            state,
            state switch
            {
                CellState.Locked => RewardWrapping.Misty,
                CellState.Unseen => RewardWrapping.Spent,
                _ => wrapping,
            }
        );
        (padlock.Active, Picture.Active) = (state == CellState.Locked, state != CellState.Locked);
        question.Active = state == CellState.Unseen;
        (Picture.Colour, Picture.Halo) = question.Active
            ? (SKColors.Black.Fade(.55f), 0)
            : (SKColors.White, .6f);
        (Title.Colour, Text.Colour) = state switch
        {
            CellState.Locked => (CreamQuiet, Cream),
            CellState.Unseen => (TextQuiet, TextQuiet),
            _ => (Colours.Text, Colours.Text),
        };
    }

    protected override Node[] Nodes => [paper, Picture, question, padlock, Tier, Title, Text];

    static SKRect WindowOf(float width) =>
        new(12, 12, width - 12, 12 + MathF.Floor((width - 24) * 9 / 16));

    static void Paint(SKCanvas canvas, SKRect box, (CellState, RewardWrapping) look)
    {
        var (state, wrapping) = look;
        var (high, low) = state switch
        {
            CellState.Locked => (wrapping.Paper, wrapping.Dark),
            CellState.Unseen => (Rgb(0xefe0c2), Rgb(0xe2cfa8)),
            _ => (Rgb(0xfffbf0), Page),
        };
        var (card, window) = (Bitten(box, 16), WindowOf(box.Width));
        canvas.Lay(card, high, low, SKColors.White.Fade(.6f), 2.5f, 4, 6, .4f);
        canvas.Rim(card, Mix(wrapping.Paper, wrapping.Dark, .25f), 3.5f);
        canvas.LitWindow(window, wrapping, state == CellState.Known);
        if (state == CellState.Locked)
            canvas.MistBank(window);
    }
}

/// <summary>A small spell card for grids and slots: picture, cost, cooldown and name.</summary>
public sealed class SpellTile : Button
{
    const float OrbSide = 30,
        NameRoom = 96;

    readonly CardPaper paper = new CardPaper { Form = CardForm.Narrow }.Filling();
    readonly Picture picture = new() { Halo = .55f };
    readonly Node orbs = new();
    readonly CardRibbon cooldown = new()
    {
        Anchor = (1, 0),
        At = (-14, -5),
        Label = { TextSize = 30 },
    };
    readonly Label name = new()
    {
        TextSize = 28,
        Colour = Colours.Text,
        Align = Vec2.Half,
        LineHeight = 1.02f,
        MaxLines = 2,
    };

    /// <summary>The scale is that against a full card. The tile is 230 x 291 by default.</summary>
    public SpellTile(float scale = .62f)
    {
        Size = (MathF.Floor(372 * scale), MathF.Floor(470 * scale));
        paper.WindowBottom = Height - NameRoom;
        (picture.At, picture.Size) = (
            (Width / 2, paper.Window.MidY - 2),
            Vec2.One * MathF.Floor(paper.Window.Height * .74f)
        );
        orbs.At = (Width / 2, paper.WindowBottom);
        name.At = (Width / 2, Height - 50);
    }

    public string Id
    {
        get;
        set
        {
            if (field != value)
                Show(SpellManager.GetInfo(field = value));
        }
    } = "";

    protected override Node[] Nodes => [paper, picture, orbs, cooldown, name];

    void Show(SSpellInfo spell)
    {
        (paper.Element, paper.IsReinforced) = (spell.type.Element, spell.rank > 0);
        picture.Path = spell.PicturePath;
        cooldown.Label.Text = spell.cooltime > 0 ? $"{spell.cooltime}" : "";
        name.Term = spell.GetLocalizedNameTerm();
        orbs.Clear();
        orbs.Add(CostOf(spell, OrbSide, Width - 70));
    }

    /// <summary>
    /// The orbs of a spell's cost around the origin, overlapping if they need more room.
    /// </summary>
    internal static Node CostOf(SSpellInfo spell, float side, float room)
    {
        var cost = spell.elements ?? [];
        float step = MathF.Min(side + 3, room / Math.Max(1, cost.Length - 1));
        return new()
        {
            Children =
            [
                .. cost.Select(
                    (orb, i) =>
                        new Orb
                        {
                            At = ((i - (cost.Length - 1) / 2f) * step, 0),
                            Size = (side, side),
                            Element = orb.type,
                            IsReinforced = orb.reinforced,
                        }
                ),
            ],
        };
    }

    protected override void Arrange() => name.FitLetters((Width - 60, 64));
}

/// <summary>A cell of a picker, which can be chosen and starred.</summary>
public abstract class PickFrame : Button
{
    readonly Drawing frame = new Drawing(Paint, 44) { Active = false }.Filling();

    public bool IsChosen
    {
        get => frame.Active;
        set => frame.Active = value;
    }

    public FavouriteStar Star { get; } = new() { At = (26, 26), Order = 1 };

    /// <summary>The mark of an item that is kept out of runs.</summary>
    public Drawing ExcludedMark { get; } =
        new(PaintExcluded, 10)
        {
            Anchor = (1, 0),
            At = (-20, 22),
            Size = (44, 44),
            Order = 1,
            Active = false,
        };

    protected override Node[] Nodes => [frame, Star, ExcludedMark];

    static void Paint(SKCanvas canvas, SKRect box) =>
        canvas.LampFrame(Box(SKRect.Inflate(box, 8, 8), 20));

    static void PaintExcluded(SKCanvas canvas, SKRect box)
    {
        canvas.Lay(Box(box, box.MidX), CoralHigh, CoralLow, Cream, 2, 2, 3, .5f);
        canvas.Sticker("cancel", box.Width * .1f, box.Width * .1f, box.Width * .8f, Cream);
    }
}

/// <summary>A spell in a picker, four across.</summary>
public class SpellCellView : PickFrame
{
    /// <summary>The mark stands below the ribbon.</summary>
    public SpellCellView() => (Size, ExcludedMark.At) = (Tile.Size, (-24, 138));

    public SpellTile Tile { get; } = new() { Anchor = Vec2.Half, IsTouchable = false };

    /// <summary>How many copies are left. Inactive unless the picker counts them.</summary>
    public TextTag Count { get; } =
        new(Dusk)
        {
            At = (226, 138),
            Pivot = (1, .5f),
            Active = false,
        };

    protected override Node[] Nodes => [.. base.Nodes, Tile, Count];
}

/// <summary>A relic in a picker, six across.</summary>
public class RelicCellView : PickFrame
{
    readonly Drawing<RewardWrapping> paper = new Drawing<RewardWrapping>(
        Paint,
        RewardWrapping.Relic
    ).Filling();

    public RelicCellView() => Size = (150, 186);

    public Picture Picture { get; } =
        new()
        {
            At = (75, 92),
            Size = (108, 108),
            Halo = .5f,
        };

    public RewardWrapping Wrapping
    {
        get => paper.Value;
        set => paper.Value = value;
    }

    protected override Node[] Nodes => [.. base.Nodes, paper, Picture];

    static void Paint(SKCanvas canvas, SKRect box, RewardWrapping wrapping) =>
        canvas.Wrapper(box, wrapping, new(8, 8, 142, 166), true);
}
