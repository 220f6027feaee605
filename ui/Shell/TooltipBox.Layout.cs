using MorvellanEngine;
using MorvellanEngine.Paper;
using MorvellanUI.Kit;
using static MorvellanEngine.Paper.Colours;

namespace MorvellanUI;

partial class TooltipBox
{
    const float Edge = 22,
        IconSide = 72;

    readonly TooltipPaper paper = new();
    readonly Label name = new()
        {
            Face = Fonts.Title,
            TextSize = 32,
            LineHeight = 1.1f,
        },
        grade = Line(CreamQuiet),
        kind = Line(Rgb(0xffd27a)),
        place = Line(CreamQuiet),
        desc = new() { TextSize = 26, LineHeight = 1.27f };
    readonly Column additionalOptions = new() { Spacing = (0, 8), Active = false };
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

    public TooltipBox() => Size = (370, 120);

    /// where its pointer stands, from its left edge; none for a card that points at nothing
    public float? PointerX { get => paper.PointerX; set => paper.PointerX = value; }

    /// whether it lies below what it explains
    public bool PointsUp { get => paper.PointsUp; set => paper.PointsUp = value; }

    protected override Node[] Nodes =>
        [paper, name, grade, kind, place, desc, additionalOptions, tooltipBtn];

    protected override void Arrange()
    {
        paper.Fill();
        icon?.At = (Edge + IconSide / 2, Edge + IconSide / 2);
        float left = icon is { Active: true } ? Edge + IconSide + 14 : Edge,
            right = Width - (tooltipBtn.Active ? 70 : Edge),
            y = Edge - 2;
        foreach (var line in (Label[])[name, grade, kind, place])
            y = Put(line, left, y, right - left);
        y = MathF.Max(y, icon is { Active: true } ? Edge + IconSide : 0) + 8;
        y = Put(desc, Edge, y, Width - 2 * Edge);
        if (additionalOptions.Active)
        {
            additionalOptions.Pivot = Vec2.Zero;
            additionalOptions.At = (Edge, y + 8);
            y += 8 + additionalOptions.Height;
        }
        Size = (Width, y + Edge);
    }

    /// returns where the next line begins
    static float Put(Label line, float x, float y, float width)
    {
        line.Active = line.Text != "";
        if (!line.Active)
            return y;
        line.Pivot = Vec2.Zero;
        line.At = (x, y);
        line.Size = (width, line.Height);
        line.Size = (width, line.Preferred.Y);
        return y + line.Height;
    }

    static Label Line(SkiaSharp.SKColor colour) =>
        new()
        {
            Face = Fonts.Label,
            TextSize = 24,
            Colour = colour,
        };

    T Put<T>(T icon)
        where T : Node
    {
        this.icon?.Destroy();
        this.icon?.Detach();
        this.icon = icon;
        return Add(icon);
    }
}
