namespace MorvellanUI;

/// <summary>A snack on a tile, with a pip for each use.</summary>
public sealed class SnackIcon(float side = 100) : GradeIcon(side, PaintFrame)
{
    readonly record struct TileLook(int Grade, int Uses, bool IsLit, bool Glows);

    readonly Drawing<TileLook> tile = new Drawing<TileLook>(
        PaintTile,
        default,
        side * .3f
    ).Filling();
    readonly Picture picture = new()
    {
        Anchor = (.5f, .56f),
        Size = Vec2.One * side * .7f,
        IsOnPage = true,
    };
    readonly Drawing<Mark> checkMark = MarkAt((.1f, .1f), Mark.Checked, side),
        gradeUp = MarkAt((.1f, .9f), Mark.GradeUp, side),
        packed = MarkAt((.1f, .1f), Mark.Equipped, side);

    public ESnack Type { get; private set; }
    public int Grade { get; private set; } = -1;
    public Snack.EState State { get; private set; }

    /// <summary>
    /// Whether the icon tells how many the account owns, and fades at none. Turn it off for a snack
    /// that is not the account's, such as one in a run or a record.
    /// </summary>
    public bool ShowAmount { get; init; } = true;

    public bool ShowEquipped { get; init; }

    /// <summary>
    /// Whether the icon says that its snack is packed, in a tray whose other corner is taken.
    /// </summary>
    public bool IsPacked
    {
        get => packed.Active;
        set => packed.Active = value;
    }

    protected override Node Body =>
        new Node { Children = [tile, picture, checkMark, gradeUp, packed] }.Filling();

    /// <summary>
    /// A snack that does not exist in this grade hides the icon. The grade box is a glow, for the
    /// grades from 2 on.
    /// </summary>
    public void UpdateSnackInfo(
        ESnack type,
        int grade,
        Snack.EState state = Snack.EState.Normal,
        int inComposeSlots = 0,
        bool showGradeBox = false,
        bool isGradeUp = false
    )
    {
        (Type, Grade, State) = (type, grade, state);
        int uses = SnackManager.GetSnackInfo(type).UseCountByGrade.ElementAtOrDefault(grade),
            count = ClientData.GetSnackCount(type, grade) - inComposeSlots;
        Active = uses > 0;
        if (!Active)
            return;
        picture.Path = $"Snack/{type}";
        picture.Lit = state != Snack.EState.Locked && (count > 0 || !ShowAmount);
        tile.Value = new(grade, uses, picture.Lit, showGradeBox && grade >= 2);
        amount.Text = ShowAmount ? $"x{count}" : "";
        (checkMark.Active, gradeUp.Active) = (inComposeSlots > 0, isGradeUp && grade > 0);
        CornerMark =
            state == Snack.EState.Equipped && ShowEquipped ? Mark.Equipped
            : state == Snack.EState.InStock ? Mark.InStock
            : Mark.None;
    }

    public override void Explain(STooltip info) => info.snacks.Add((Type, Grade));

    static void PaintFrame(SKCanvas canvas, SKRect box) =>
        canvas.LampFrame(Box(SKRect.Inflate(box, 6, 6), box.Width * .25f));

    static void PaintTile(SKCanvas canvas, SKRect box, TileLook look)
    {
        var (paper, dark, light) = look.IsLit
            ? RewardWrapping.OfGrade(look.Grade)
            : RewardWrapping.Spent;
        float side = box.Width,
            rim = side * .06f;
        var tile = Box(box, side * .2f);
        if (look.Glows)
            canvas.Glow(tile.Grown(rim), GradeTab.ColourOf(look.Grade), rim);
        var (low, core) = look.IsLit ? (dark, SKColors.White) : (Mix(paper, dark, .4f), light);
        canvas.Lay(tile, Mix(paper, low, .3f), low, light.Fade(.6f), 2, 3, 4, look.IsLit ? .5f : 0);
        using var lamp = Radial(
            box.MidX,
            side * .56f,
            side * .6f,
            core,
            light,
            Mix(light, paper, .7f)
        );
        canvas.DrawPath(Box(rim, rim * 3, side - rim, side - rim, side * .15f), lamp);
        for (int use = 0; use < look.Uses; use++)
        {
            float x = box.MidX + side * .14f * (use - (look.Uses - 1) / 2f);
            canvas.Tint(Regular(x, rim * 1.6f, rim * 1.1f, 4, .1f), look.IsLit ? core : Page);
        }
    }
}
