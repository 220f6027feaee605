/*
 * Arranges a tooltip box from top to bottom: an icon with the heading labels beside it, then the
 * description, then the additional options. Arrange keeps the box's width and derives its height
 * from the content, measuring each label before placing what follows. SetIcon decides the form of
 * the box, because a SpellCard as icon replaces the whole layout with the card itself.
 */
namespace MorvellanUI;

partial class TooltipBox
{
    const float Edge = 22,
        IconSide = 72,
        WideFrom = 700,
        HelpRoom = 14;

    readonly Label name =
            new()
            {
                Face = Fonts.Title,
                TextSize = 32,
                LineHeight = 1.1f,
            },
        grade = Line(CreamQuiet),
        kind = Line(Rgb(0xffd27a)),
        place = Line(CreamQuiet),
        desc = new() { TextSize = 30, LineHeight = 1.27f };
    readonly Column additionalOptions = new()
    {
        Pivot = Vec2.Zero,
        Fit = Fit.Both,
        Spacing = (0, 8),
        Active = false,
    };
    readonly RoundButton tooltipBtn = new()
    {
        Anchor = (1, 0),
        At = (-38, 38),
        Size = (48, 48),
        Text = "?",
        TextSize = 30,
        Active = false,
    };
    Node? icon;

    /// <summary>
    /// The width stays until it is set anew, whereas Arrange replaces the height. Touches pass
    /// through the button so that the box, touchable while the button is active, can take them.
    /// </summary>
    public TooltipBox() => (Size, tooltipBtn.LetsTouchesThrough) = ((420, 120), true);

    protected override Node[] Nodes =>
        [paper, name, grade, kind, place, desc, additionalOptions, tooltipBtn];

    protected override void Arrange()
    {
        // The card brings its own background and text, so the box takes its size, hides the paper
        // and skips the labels. The button's order keeps it above the card.
        if (icon is SpellCard card)
        {
            (Size, card.At, paper.Active) = (card.Size, card.Size / 2, false);
            (tooltipBtn.At, tooltipBtn.Order) = ((-50, 128), 1);
            return;
        }
        IsTouchable = Strip != null || tooltipBtn.Active;
        paper.Fill();
        float head = icon == null ? 0 : IconSide,
            left = icon == null ? Edge : Edge + IconSide + 14,
            right = Width - (tooltipBtn.Active ? 70 : Edge);
        icon?.At = (Edge + IconSide / 2, Edge + IconSide / 2);
        bool isWide = Width >= WideFrom;
        // A wide box puts grade, kind and place side by side under the name; a narrow one stacks
        // all four.
        Label[] lines = isWide ? [name] : [name, grade, kind, place],
            row = isWide ? [grade, kind, place] : [];
        // Heights of stacked labels add up, while a row counts only its tallest, or 0 if it is
        // empty. Labels lower than the icon are centred on it: 50 against 72 starts them at 22 +
        // 11 = 33.
        float height =
                lines.Sum(line => Measure(line, right - left))
                + row.Select(static line => Measure(line, line.Preferred.X + 1))
                    .DefaultIfEmpty()
                    .Max(),
            y = Edge + MathF.Max(0, (head - height) / 2);
        foreach (var line in lines)
        {
            line.At = (left, y);
            y += line.Height;
        }
        foreach (var line in row)
        {
            line.At = (left, y);
            left += line.Width + 22;
        }
        // Continues below the taller of icon and labels: 22 + 72 + 10 = 104 in that example.
        y = Edge + MathF.Max(head, height) + 10;
        desc.At = (Edge, y);
        y += desc.Active ? Measure(desc, Width - 2 * Edge) : 0;
        if (additionalOptions.Active)
        {
            additionalOptions.At = (Edge, y + 10);
            y += 10 + additionalOptions.Height;
        }
        Size = (Width, y + Edge);
    }

    /// <summary>Sizes a label to its text and returns its height.</summary>
    static float Measure(Label line, float width)
    {
        line.Pivot = Vec2.Zero;
        // The width must be set before the preferred height is read, since it decides where the
        // text wraps. An empty label gets height 0 and takes up no line.
        line.Size = (width, line.Height);
        line.Size = (width, line.Text == "" ? 0 : line.Preferred.Y);
        return line.Height;
    }

    static Label Line(SkiaSharp.SKColor colour) =>
        new()
        {
            Face = Fonts.Label,
            TextSize = 28,
            Colour = colour,
        };

    T SetIcon<T>(T icon)
        where T : Node
    {
        // The former icon has to leave the tree first, or both would be shown.
        this.icon?.Destroy();
        this.icon?.Detach();
        this.icon = icon;
        return Add(icon);
    }
}
