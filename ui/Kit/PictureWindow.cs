namespace MorvellanUI;

/// <summary>An arched window in a page, which clips and frames the given nodes.</summary>
public class PictureWindow(params Node[] scene) : Node
{
    readonly ClippedContent content = new() { Children = scene };
    readonly Drawing frame = new(PaintFrame, 4);

    protected override Node[] Nodes => [content, frame];

    protected override void Arrange()
    {
        content.Fill();
        frame.Fill();
    }

    internal static SKPath ArchOf(SKRect box) => Arch(box, 150, 20);

    internal static void PaintFrame(SKCanvas canvas, SKRect box)
    {
        var arch = ArchOf(box);
        canvas.LitEdge(arch, Ink.Fade(.45f), 8);
        using var line = Paints.Line(Rgb(0x7a5232), 4);
        canvas.DrawPath(arch, line);
    }

    sealed class ClippedContent : Collage
    {
        public ClippedContent() => Margin = 0;

        protected override SKPath Outline => ArchOf(Bounds);
    }
}
