namespace Morvellan.Gallery;

/// <summary>The gradient background of the widget scenes.</summary>
sealed class Board : Cutout
{
    public Board() => Fill();

    protected override void Paint(SKCanvas canvas)
    {
        using var ground = Paints.Vertical(0, Height, Rgb(0x86ab84), Rgb(0x2f7a7c), Rgb(0x0f3346));
        canvas.DrawRect(Bounds, ground);
    }
}
