using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// A laid-out run: glyphs of one style in one line, or a picture. LetterIndices maps each glyph to
/// its letter in the whole text.
/// </summary>
sealed record Piece(Pen Pen, SKTypeface Typeface, ushort[] Glyphs, SKPoint[] Places, int[] Order)
{
    public bool IsPicture => Pen.Sprite != null;

    /// <summary>The painted area.</summary>
    public SKRect Area
    {
        get
        {
            if (IsPicture)
                return Box;
            using var font = Font();
            font.GetGlyphWidths(Glyphs, out var bounds);
            var area = SKRect.Empty;
            for (int i = 0; i < bounds.Length; i++)
            {
                bounds[i].Offset(Places[i]);
                area = Union(area, bounds[i]);
            }
            return area;
        }
    }

    /// <summary>An inline picture is centred vertically on its position.</summary>
    SKRect Box => SKRect.Create(Places[0].X, Places[0].Y - Pen.Width / 2, Pen.Width, Pen.Width);

    public static SKRect Union(SKRect a, SKRect b) =>
        b.IsEmpty ? a
        : a.IsEmpty ? b
        : SKRect.Union(a, b);

    /// <summary>Paints the glyphs whose letter index is below the given count.</summary>
    public void Write(SKCanvas canvas, int letters, SKPaint paint)
    {
        int count = 0;
        while (count < Order.Length && Order[count] < letters)
            count++;
        using var font = Font();
        using var builder = new SKTextBlobBuilder();
        if (count > 0)
            builder.AddPositionedRun(Glyphs.AsSpan(0, count), font, Places.AsSpan(0, count));
        using var blob = builder.Build();
        if (blob != null)
            canvas.DrawText(blob, 0, 0, paint);
    }

    public void Show(SKCanvas canvas, int letters)
    {
        if (Order[0] >= letters)
            return;
        canvas.Save();
        canvas.Translate(Box.Left, Box.Top);
        Textures.Get($"Sprite/{Pen.Sprite}").Paint(canvas, (Pen.Width, Pen.Width));
        canvas.Restore();
    }

    SKFont Font() => new(Typeface, Pen.Size) { Subpixel = true, Hinting = SKFontHinting.Slight };
}
