using SkiaSharp;
using static MorvellanEngine.Paper.Colours;

namespace MorvellanEngine.Paper;

/// A note on night paper that points at what it explains, so that it never reads as part of the page.
/// As high as its text asks for.
public class Tooltip : Node
{
    const float TextTop = 68;

    readonly TooltipPaper paper = new();

    public Tooltip() => Size = (820, 142);

    public Picture Picture { get; } = new() { Size = (96, 96), Halo = .4f };
    public Label Title { get; } = new()
    {
        Face = Fonts.Title,
        TextSize = 36,
        Wraps = false,
        Fit = Fit.Both,
    };

    /// what kind of thing it explains
    public Label Kind { get; } = new()
    {
        Face = Fonts.Label,
        TextSize = 26,
        Colour = Rgb(0xffd27a),
        Wraps = false,
        Fit = Fit.Both,
    };
    public Label Text { get; } = new() { TextSize = 28, LineHeight = 1.29f };

    /// where its pointer stands, from its left edge
    public float PointerX { get => paper.PointerX; set => paper.PointerX = value; }

    /// whether it lies below what it explains
    public bool PointsUp { get => paper.PointsUp; set => paper.PointsUp = value; }

    protected override Node[] Nodes => [paper, Picture, Title, Kind, Text];

    protected override void Arrange()
    {
        paper.Fill();
        Picture.Active = Picture.Texture != null;
        Picture.At = (70, 72);
        float left = Picture.Active ? 140 : 32,
            width = Width - left - 26;
        Title.Pivot = Kind.Pivot = Text.Pivot = Vec2.Zero;
        Title.At = (left, 22);
        Kind.At = (left + Title.Width + 16, 30);
        Text.At = (left, TextTop);
        Text.Size = (width, Text.Height);
        Text.Size = (width, Text.Preferred.Y);
        Size = (Width, MathF.Max(Picture.Active ? 142 : 0, TextTop + Text.Height + 38));
    }
}

sealed class TooltipPaper : Cutout
{
    public float PointerX { get; set => Change(ref field, value); } = 60;
    public bool PointsUp { get; set => Change(ref field, value); } = true;

    protected override float Margin => 70;

    protected override object Look => (PointerX, PointsUp);

    protected override void Paint(SKCanvas canvas)
    {
        var (root, tip) = PointsUp ? (2, -24f) : (Height - 2, Height + 24);
        var note = Scissors
            .Box(Bounds, 22)
            .Join(Scissors.Poly((PointerX - 24, root), (PointerX + 24, root), (PointerX, tip)));
        canvas.Lay(note, Rgb(0x21506a), Rgb(0x12344a), LampHigh.Fade(.75f), 2.5f, 10, 18, .7f);
    }
}
