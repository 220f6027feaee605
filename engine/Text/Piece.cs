using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// A laid-out run: glyphs of one style in one line, or a picture. LetterIndices maps each glyph to
/// its letter in the whole text.
/// </summary>
sealed record Piece(
    Pen Pen,
    SKTypeface Typeface,
    ushort[] Glyphs,
    SKPoint[] Positions,
    int[] LetterIndices
)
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
                bounds[i].Offset(Positions[i]);
                area = Union(area, bounds[i]);
            }
            return area;
        }
    }

    /// <summary>An inline picture is centred vertically on its position.</summary>
    SKRect Box =>
        SKRect.Create(Positions[0].X, Positions[0].Y - Pen.Width / 2, Pen.Width, Pen.Width);

    public static SKRect Union(SKRect a, SKRect b) =>
        b.IsEmpty ? a
        : a.IsEmpty ? b
        : SKRect.Union(a, b);

    /// <summary>Paints the glyphs whose letter index is below the given count.</summary>
    public void PaintGlyphs(SKCanvas canvas, int letters, SKPaint paint)
    {
        int count = 0;
        while (count < LetterIndices.Length && LetterIndices[count] < letters)
            count++;
        using var font = Font();
        using var builder = new SKTextBlobBuilder();
        if (count > 0)
            builder.AddPositionedRun(Glyphs.AsSpan(0, count), font, Positions.AsSpan(0, count));
        using var blob = builder.Build();
        if (blob != null)
            canvas.DrawText(blob, 0, 0, paint);
    }

    public void PaintPicture(SKCanvas canvas, int letters)
    {
        if (LetterIndices[0] >= letters)
            return;
        canvas.Save();
        canvas.Translate(Box.Left, Box.Top);
        Textures.Get($"Sprite/{Pen.Sprite}").Paint(canvas, (Pen.Width, Pen.Width));
        canvas.Restore();
    }

    SKFont Font() => new(Typeface, Pen.Size) { Subpixel = true, Hinting = SKFontHinting.Slight };
}
