namespace MorvellanUI;

/// <summary>The page of a notice: title, body and buttons. Its height fits the body.</summary>
public sealed class NoticePage : PopupPage
{
    const float Top = 84,
        Gap = 24;

    readonly Row buttons = new()
    {
        Fit = Fit.Both,
        Align = Vec2.Half,
        Spacing = (24, 0),
    };

    public NoticePage()
    {
        (Anchor, Size) = (Vec2.Half, (840, 480));
        TitleSize = 52;
    }

    public Column Body { get; } =
        new()
        {
            Fit = Fit.Both,
            Align = (.5f, 0),
            Spacing = (0, 20),
        };

    protected override Node[] Nodes => [.. base.Nodes, Body, buttons];

    public static Label Text(float size = 32, string term = "") =>
        new()
        {
            Size = (700, 0),
            Fit = Fit.Height,
            TextSize = size,
            LineHeight = 1.3f,
            Colour = Colours.Text,
            Align = (.5f, 0),
            Term = term,
        };

    public static Picture Picture(string path) =>
        new(path)
        {
            Size = (220, 220),
            IsOnPage = true,
            Halo = .6f,
        };

    public static TooltipBox Box(Action<TooltipBox> fill)
    {
        var box = new TooltipBox { Size = (700, 120) };
        fill(box);
        return box;
    }

    /// <summary>Says how many of the thing above the player has. Nothing is said of none.</summary>
    public static Label Held(int count)
    {
        var label = Text(term: "IAP/#Query_Held");
        label.Active = count > 0;
        label.Set("N", $"{count}");
        return label;
    }

    /// <summary>A tab with the name of a rune grade.</summary>
    public static GradeTab Grade(int grade) =>
        new()
        {
            Size = (240, 48),
            Grade = grade,
            Label = { Term = $"Rune/#RuneRank_{grade}" },
        };

    /// <summary>Whether a screen point is on the page, its ribbon or its buttons.</summary>
    public bool IsNear(Vec2 point) => SKRect.Inflate(Bounds, 40, 70).Contains(FromScreen(point));

    public PaperButton AddButton(string term, Action press, bool isNext = true)
    {
        var button = new PaperButton
        {
            Size = (320, 104),
            Term = term,
            Paper = isNext ? ButtonPaper.Lamp : ButtonPaper.Page,
        };
        button.Clicked += press;
        return AddButton(button);
    }

    public T AddButton<T>(T button)
        where T : Button => buttons.Add(button);

    protected override void Arrange()
    {
        float foot = buttons.Height / 2;
        Size = (MathF.Max(Width, buttons.Width + 2 * Gap), Top + Body.Height + Gap + foot + 20);
        Body.At = (Width / 2, Top + Body.Height / 2);
        buttons.At = (Width / 2, Height + 8);
        base.Arrange();
    }
}
