namespace MorvellanUI;

/// <summary>A full-window overlay of one colour.</summary>
public sealed class ColourWash : Node
{
    readonly SKColor colour;

    public ColourWash(SKColor colour)
    {
        this.colour = colour;
        Fill();
        LetsTouchesThrough = true;
    }

    protected override void Draw(Canvas canvas)
    {
        using var paint = Paints.Fill(colour.Fade(canvas.Alpha));
        canvas.Live.DrawRect(Bounds, paint);
    }
}
