namespace MorvellanUI;

/// <summary>An arched window in a page, which clips and frames the given nodes.</summary>
public class PictureWindow(params Node[] scene) : Node
{
    readonly ClippedContent content = new() { Children = scene };
    readonly Frame frame = new();

    protected override Node[] Nodes => [content, frame];

    protected override void Arrange()
    {
        content.Fill();
        frame.Fill();
    }

    static SKPath ArchOf(SKRect box) => Arch(box, 150, 20);

    sealed class ClippedContent : Collage
    {
        public ClippedContent() => Margin = 0;

        protected override SKPath Outline => ArchOf(Bounds);
    }

    sealed class Frame : Cutout
    {
        protected override float Margin => 4;

        protected override object Look => true;

        protected override void Paint(SKCanvas canvas)
        {
            var arch = ArchOf(Bounds);
            canvas.LitEdge(arch, Ink.Fade(.45f), 8);
            using var line = Paints.Line(Rgb(0x7a5232), 4);
            canvas.DrawPath(arch, line);
        }
    }
}
