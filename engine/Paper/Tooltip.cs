using SkiaSharp;
using static MorvellanEngine.Paper.Colours;

namespace MorvellanEngine.Paper;

/// A note on night paper that points at what it explains, so that it never reads as part of the page.
/// As high as its text asks for.
public class Tooltip : Node
{
    const float TextTop = 68;

    readonly TooltipPaper paper = new();
    readonly Picture picture = new() { Size = (96, 96), Halo = .4f };
    readonly Label title = new() { Face = Fonts.Title, TextSize = 36, Wraps = false, Fit = Fit.Both };
    readonly Label kind = new()
    {
        Face = Fonts.Label,
        TextSize = 26,
        Colour = Rgb(0xffd27a),
        Wraps = false,
        Fit = Fit.Both,
    };
    readonly Label text = new() { TextSize = 28, LineHeight = 1.29f };

    public Tooltip() => Size = (820, 142);

    public string Picture { get => picture.Path; set => picture.Path = value; }
    public string Title { get => title.Text; set => title.Text = value; }
    public string Kind { get => kind.Text; set => kind.Text = value; }
    public string Text { get => text.Text; set => text.Text = value; }

    /// where its pointer stands, from its left edge
    public float PointerX { get => paper.PointerX; set => paper.PointerX = value; }

    /// whether it lies below what it explains
    public bool PointsUp { get => paper.PointsUp; set => paper.PointsUp = value; }

    protected override Node[] Nodes => [paper, picture, title, kind, text];

    protected override void Arrange()
    {
        paper.Fill();
        picture.Active = Picture != "";
        picture.At = (70, 72);
        float left = picture.Active ? 140 : 32,
            width = Width - left - 26;
        title.Pivot = kind.Pivot = text.Pivot = Vec2.Zero;
        title.At = (left, 22);
        kind.At = (left + title.Width + 16, 30);
        text.At = (left, TextTop);
        text.Size = (width, text.Height);
        text.Size = (width, text.Preferred.Y);
        Size = (Width, MathF.Max(picture.Active ? 142 : 0, TextTop + text.Height + 38));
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
