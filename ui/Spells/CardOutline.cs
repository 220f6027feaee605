using MorvellanEngine;
using MorvellanEngine.Paper;
using SkiaSharp;
using static MorvellanEngine.Paper.Colours;
using static MorvellanEngine.Paper.Scissors;

namespace MorvellanUI.Spells;

/// the line around a chosen card
sealed class CardOutline : Cutout
{
    protected override float Margin => 24;

    protected override object Look => true;

    protected override void Paint(SKCanvas canvas)
    {
        var edge = Bitten(SKRect.Inflate(Bounds, 5, 5), 24);
        canvas.Glow(edge, Lamp.Fade(.6f), 9);
        using var line = Paints.Line(LampHigh, 7);
        canvas.DrawPath(edge, line);
    }
}
