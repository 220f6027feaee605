namespace MorvellanUI;

/// <summary>The glowing outline of the selected card.</summary>
[Allows(LayoutFault.Buried, "The card leaves only its edge to be seen")]
sealed class CardOutline : Cutout
{
    protected override float Margin => 40;

    protected override object BitmapKey => true;

    protected override Painting Painting => Painting.WhenThereIsTime;

    protected override void Paint(SKCanvas canvas)
    {
        var edge = Bitten(SKRect.Inflate(Bounds, 3, 3), 24);
        using var light = Paints.Line(Lamp.Fade(.7f), 16);
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 8);
        light.MaskFilter = blur;
        canvas.DrawPath(edge, light);
        using var line = Paints.Line(LampHigh, 8);
        canvas.DrawPath(edge, line);
    }
}

/// <summary>The check mark on a chosen card.</summary>
sealed class CardTick : Cutout
{
    public CardTick() => Size = (92, 92);

    protected override float Margin => 20;

    protected override object BitmapKey => true;

    protected override void Paint(SKCanvas canvas)
    {
        float radius = Width / 2;
        canvas.Lay(Disc(radius, radius, radius), LampHigh, LampLow, SKColors.White, 3, 4, 6, .5f);
        using var rim = Paints.Line(LampEdge, 4);
        canvas.DrawPath(Disc(radius, radius, radius - 2), rim);
        canvas.Sticker("check-mark", radius * .42f, radius * .42f, radius * 1.16f, LampText);
    }
}

/// <summary>The dashed placeholder that a lifted card leaves in the fan.</summary>
sealed class CardPocket : Cutout
{
    protected override float Margin => 4;

    protected override object BitmapKey => true;

    protected override void Paint(SKCanvas canvas)
    {
        var edge = Bitten(SKRect.Inflate(Bounds, -6, -6), 24);
        canvas.Tint(edge, Ink.Fade(.45f));
        using var line = Paints.Line(Haze.Fade(.8f), 4);
        using var dashes = SKPathEffect.CreateDash([18, 14], 0);
        line.PathEffect = dashes;
        canvas.DrawPath(edge, line);
    }
}
