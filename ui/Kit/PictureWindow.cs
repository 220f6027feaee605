namespace MorvellanUI;

/// <summary>An arched window cut into a page, through which one sees a small stage.</summary>
public class PictureWindow(params Node[] scene) : Node
{
    readonly Stage stage = new() { Children = scene };
    readonly Frame frame = new();

    protected override Node[] Nodes => [stage, frame];

    protected override void Arrange()
    {
        stage.Fill();
        frame.Fill();
    }

    static SKPath ArchOf(SKRect box) => Arch(box, 150, 20);

    sealed class Stage : Collage
    {
        public Stage() => Margin = 0;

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
