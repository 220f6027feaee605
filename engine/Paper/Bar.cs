/*
 * Draws a horizontal gauge: a groove, a pale ghost strip and a gradient filling, with a label as
 * its child. Setting Value moves the filling at once, while OnUpdate lets ghost sink after it.
 * Paint makes the groove, and Draw then lays both strips over it, each cut to its share of the
 * width.
 */
using SkiaSharp;
using static MorvellanEngine.Paper.Colours;
using static MorvellanEngine.Paper.Paints;
using static MorvellanEngine.Paper.Scissors;

namespace MorvellanEngine.Paper;

/// How much is left of something. What has just been lost stays as a pale ghost for a moment.
public class Bar : Cutout
{
    /// <summary>
    /// Seconds in which the ghost would cross the whole bar; a drop from 1 to .4 trails for .3
    /// seconds.
    /// </summary>
    const float Draining = .5f;

    readonly Label number = new()
    {
        Face = Fonts.Title,
        Colour = SKColors.White,
        Outline = 3.5f,
        Align = Vec2.Half,
        Wraps = false,
    };
    float ghost;

    /// from 0 to 1
    public float Value
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            // While not live, the ghost jumps along, so the change leaves no trail.
            if (!IsLive)
                ghost = field;
        }
    } = 1;

    /// written over it
    public string Text { get => number.Text; set => number.Text = value; }

    public SKColor High { get; set => Change(ref field, value); } = HealthHigh;
    public SKColor Low { get; set => Change(ref field, value); } = HealthLow;

    protected override Node[] Nodes => [number];

    protected override float Margin => 24;

    protected override object Look => true;

    protected override void OnStart() => ghost = Value;

    /// <summary>
    /// The maximum stops the ghost at Value and lifts it at once when Value rises.
    /// </summary>
    protected override void OnUpdate() =>
        ghost = MathF.Max(Value, ghost - Clock.RealDelta / Draining);

    protected override void Arrange()
    {
        number.TextSize = MathF.Max(28, Height);
        number.Fill();
    }

    protected override void Paint(SKCanvas canvas)
    {
        var groove = Box(SKRect.Inflate(Bounds, 4, 4), Height / 2 + 4);
        canvas.Shadow(groove, 3, 5, .5f);
        canvas.Tint(groove, Ink);
    }

    protected override void Draw(Canvas canvas)
    {
        base.Draw(canvas);
        var box = Bounds;
        // Drawn before the filling, which covers all but the lost part.
        if (ghost > Value)
            Show(canvas, ghost, Bitmaps.Get((nameof(Bar), Cream), box, PaintGhost));
        if (Value > 0)
            Show(canvas, Value, Bitmaps.Get((nameof(Bar), High, Low), box, PaintFilling));
    }

    void Show(Canvas canvas, float share, Bitmap filling)
    {
        // Cutting a full-width picture lets one bitmap serve every share, so Value is not in its
        // key.
        canvas.Clip(new(0, 0, Width * share, Height));
        canvas.Draw(filling);
        canvas.Unclip();
    }

    void PaintGhost(SKCanvas canvas) => canvas.Tint(Box(Bounds, Height / 2), Cream.Fade(.75f));

    void PaintFilling(SKCanvas canvas)
    {
        // Gives the plain rectangles below their round ends.
        canvas.ClipPath(Box(Bounds, Height / 2), antialias: true);
        using (var paper = Vertical(0, Height, High, Low))
            canvas.DrawRect(Bounds, paper);
        using var shine = Paints.Fill(SKColors.White.Fade(.28f));
        canvas.DrawRect(0, 2, Width, Height * .26f, shine);
    }
}
