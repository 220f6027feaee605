namespace MorvellanUI;

/// <summary>The star of a goal, or the hollow where it would be.</summary>
sealed class GoalStar : Cutout
{
    public bool IsLit
    {
        get;
        set => Change(ref field, value);
    }

    protected override float Margin => Width / 2;

    protected override object BitmapKey => IsLit;

    protected override void Paint(SKCanvas canvas)
    {
        var painter = new SceneryPainter(canvas, ReadingDesk.Colours);
        float radius = Width / 2;
        var star = Star(radius, radius, radius, 5, .54f);
        if (IsLit)
            painter.Glow(radius, radius, Width, strength: .5f);
        painter.Tint(star.Grown(radius / 9), Rgb(0x4a2408));
        if (IsLit)
            painter.Piece(star, 0xfff0a8, 0xf2a01e, 0);
        else
            painter.Tint(star, Rgb(0x7d6a5c));
    }
}

/// <summary>A stage's stars in a row, lit from the left.</summary>
sealed class GoalStars : Row
{
    public GoalStars(float side)
    {
        (Fit, Spacing) = (Fit.Both, (side / 8, 0));
        for (int i = 0; i < Economy.Prologue.StarsPerFight; i++)
            Add(new GoalStar { Size = (side, side) });
    }

    public int Count
    {
        set
        {
            foreach (var (i, star) in Children.OfType<GoalStar>().Index())
                star.IsLit = i < value;
        }
    }
}

/// <summary>A stage's goals, with a tick beside those whose index is achieved.</summary>
sealed class GoalList : Column
{
    public GoalList(Stage stage, List<int> achieved, float width)
    {
        Fit = Fit.Both;
        foreach (var (i, goal) in stage.StageGoals.Index())
        {
            var text = new Label
            {
                Pivot = Vec2.Zero,
                At = (56, 0),
                Size = (width - 56, 72),
                TextSize = 31,
                LineHeight = 1.1f,
                Align = (0, .5f),
                Colour = achieved.Contains(i) ? Rgb(0x2c7a36) : Colours.Text,
                Term = $"Prologue/#PrologueGoal_{goal.GoalId}",
            };
            text.Set("N", $"{goal.Amount}");
            Node mark = achieved.Contains(i) ? new TakenTick() : new Drawing(PaintRing, 6);
            (mark.At, mark.Size) = ((20, 36), (38, 38));
            Add(new Node { Size = (width, 72), Children = [mark, text] });
        }
    }

    static void PaintRing(SKCanvas canvas, SKRect box) =>
        canvas.Rim(Disc(box.MidX, box.MidY, box.MidX - 2), PageEdge, 4);
}
