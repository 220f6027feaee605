using SkiaSharp;
using Topten.RichTextKit;

namespace MorvellanEngine;

/// A text set in lines, ready to be painted.
public sealed class Typeset
{
    /// letters with one look in one line, or a picture; Order counts the letters of the whole text
    sealed record Piece(Pen Pen, SKTypeface Typeface, ushort[] Glyphs, SKPoint[] Places, int[] Order);

    [ThreadStatic]
    static TextBlock? shared;

    readonly TextStyle style;
    readonly List<Piece> pieces = [];
    readonly float scale = 1;
    int[] order = [0];

    /// Sets the text for a box of this size. A side of 0 has no limit.
    public Typeset(string text, TextStyle style, Vec2 box = default)
    {
        this.style = style;
        var block = shared ??= new() { FontMapper = PenFonts.Instance, Alignment = TextAlignment.Left };
        block.Clear();
        foreach (var (part, pen) in Markup.Read(text, style))
            block.AddText(part, pen);
        if (block.Length == 0)
            return;
        scale = FitTo(box, block);
        Size = Measure(block) * scale;
        Count(block);
        Arrange(block, box);
        Area = Cover();
    }

    /// widest line and height of all lines
    public Vec2 Size { get; }

    /// all that it covers, outline included, counted from the upper left of the box
    public SKRect Area { get; }

    /// how many letters and pictures it has
    public int Letters => order[^1];

    /// paints its first letters
    public void Paint(SKCanvas canvas, int letters = int.MaxValue)
    {
        int saved = canvas.Save();
        canvas.Scale(scale);
        if (style.Outline > 0)
        {
            using var line = Paper.Paints.Line(style.OutlineColour, style.Outline * 2 / scale);
            foreach (var piece in pieces)
                if (piece.Pen.Sprite == null)
                    Write(canvas, piece, letters, line);
        }
        foreach (var piece in pieces)
        {
            using var fill = Paper.Paints.Fill(piece.Pen.TextColor);
            if (piece.Pen.Sprite == null)
                Write(canvas, piece, letters, fill);
            else if (piece.Order[0] < letters)
                Show(canvas, piece);
        }
        canvas.RestoreToCount(saved);
    }

    static void Write(SKCanvas canvas, Piece piece, int letters, SKPaint paint)
    {
        int count = 0;
        while (count < piece.Order.Length && piece.Order[count] < letters)
            count++;
        if (count == 0)
            return;
        using var font = FontOf(piece);
        using var builder = new SKTextBlobBuilder();
        builder.AddPositionedRun(piece.Glyphs.AsSpan(0, count), font, piece.Places.AsSpan(0, count));
        using var blob = builder.Build();
        if (blob != null)
            canvas.DrawText(blob, 0, 0, paint);
    }

    static SKFont FontOf(Piece piece) =>
        new(piece.Typeface, piece.Pen.Size) { Subpixel = true, Hinting = SKFontHinting.Slight };

    static void Show(SKCanvas canvas, Piece piece)
    {
        var box = BoxOf(piece);
        canvas.Save();
        canvas.Translate(box.Left, box.Top);
        Paper.Textures.Get($"Sprite/{piece.Pen.Sprite}").Paint(canvas, (box.Width, box.Height));
        canvas.Restore();
    }

    /// a picture stands around the middle of the capitals beside it
    static SKRect BoxOf(Piece piece)
    {
        float side = piece.Pen.LetterSpacing;
        var (x, y) = (piece.Places[0].X, piece.Places[0].Y);
        return SKRect.Create(x, y - side / 2, side, side);
    }

    float LineHeight => style.LineHeight > 0 ? style.LineHeight : style.Face.LineHeight;

    // ---- size

    /// Lays the text out at the largest scale at which it fits the box. What is too long even at the
    /// smallest ends with its last line in the box.
    float FitTo(Vec2 box, TextBlock block)
    {
        block.MaxLines = null;
        float least = style.MinSize > 0 ? MathF.Min(1, style.MinSize / style.Size) : 1,
            most = 1;
        if (least < 1 && Fits(block, box, 1))
            least = 1;
        while ((most - least) * style.Size > .5f)
        {
            float middle = (least + most) / 2;
            if (Fits(block, box, middle))
                least = middle;
            else
                most = middle;
        }
        bool isCut = style.MinSize > 0 && !Fits(block, box, least);
        Wrap(block, box, least);
        block.MaxLines = isCut ? LinesIn(box.Y / least)
            : style.MaxLines > 0 ? style.MaxLines
            : null;
        return least;
    }

    void Wrap(TextBlock block, Vec2 box, float scale) =>
        block.MaxWidth = style.Wraps && box.X > 0 ? box.X / scale : null;

    bool Fits(TextBlock block, Vec2 box, float scale)
    {
        Wrap(block, box, scale);
        var size = Measure(block) * scale;
        return (box.X <= 0 || size.X <= box.X + .01f)
            && (box.Y <= 0 || size.Y <= box.Y + .01f)
            && (style.MaxLines <= 0 || block.LineCount <= style.MaxLines)
            && !SplitsWord(block);
    }

    int? LinesIn(float height)
    {
        int lines = Math.Max(1, (int)(height / (style.Size * LineHeight)));
        return style.MaxLines > 0 ? Math.Min(lines, style.MaxLines)
            : height > 0 ? lines
            : null;
    }

    /// whether a word was too long for its line
    static bool SplitsWord(TextBlock block)
    {
        for (int i = 1; i < block.LineCount; i++)
        {
            int start = block.Lines[i].Start;
            if (IsPartOfWord(block.CodePoints[start - 1]) && IsPartOfWord(block.CodePoints[start]))
                return true;
        }
        return false;
    }

    static bool IsPartOfWord(int letter) =>
        letter is Markup.Glue or < 0x2e80 && char.IsLetterOrDigit((char)letter)
        || letter < 0xffff && Markup.IsHangul((char)letter);

    Vec2 Measure(TextBlock block)
    {
        float height = 0;
        foreach (var line in block.Lines)
            height += HeightOf(line);
        return (block.MeasuredWidth, height);
    }

    float HeightOf(TextLine line) => SizeOf(line) * LineHeight;

    static float SizeOf(TextLine line)
    {
        float size = 0;
        foreach (var run in line.Runs)
            size = MathF.Max(size, ((Pen)run.Style).Size);
        return size;
    }

    // ---- pieces

    /// which letter of the text each code point is
    void Count(TextBlock block)
    {
        order = new int[block.Length + 1];
        for (int i = 0; i < block.Length; i++)
            order[i + 1] = order[i] + (block.CodePoints[i] == Markup.Glue ? 0 : 1);
    }

    void Arrange(TextBlock block, Vec2 box)
    {
        var room = box / scale - Size / scale;
        float y = room.Y * style.Align.Y;
        if (box.Y <= 0)
            y = -Size.Y / scale * style.Align.Y;
        foreach (var line in block.Lines)
        {
            float height = HeightOf(line),
                x = (box.X / scale - line.Width) * style.Align.X,
                middle = y + height / 2,
                baseline = middle + style.Face.CapHeight * TextSizeOf(line) / 2,
                drop = baseline - line.YCoord - line.BaseLine;
            foreach (var run in line.Runs)
                if (run.RunKind != FontRunKind.TrailingWhitespace)
                    pieces.Add(Cut(run, x, drop, middle));
            y += height;
        }
    }

    float TextSizeOf(TextLine line)
    {
        float size = 0;
        foreach (var run in line.Runs)
            if (run.Style is Pen { Sprite: null } pen)
                size = MathF.Max(size, pen.Size);
        return size > 0 ? size : style.Size;
    }

    Piece Cut(FontRun run, float x, float drop, float middle)
    {
        var pen = (Pen)run.Style;
        if (pen.Sprite != null)
            return new(pen, run.Typeface, [], [new(run.XCoord + x, middle)], [order[run.Start]]);
        var places = run.GlyphPositions.ToArray();
        for (int i = 0; i < places.Length; i++)
            places[i] = new(places[i].X + x, places[i].Y + drop);
        bool isEnd = run.RunKind == FontRunKind.Ellipsis;
        int[] letters = [.. run.Clusters.ToArray().Select(at => isEnd ? order[^1] - 1 : order[at])];
        return new(pen, run.Typeface, run.Glyphs.ToArray(), places, letters);
    }

    SKRect Cover()
    {
        var area = SKRect.Empty;
        foreach (var piece in pieces)
        {
            if (piece.Pen.Sprite != null)
            {
                area = Union(area, BoxOf(piece));
                continue;
            }
            using var font = FontOf(piece);
            font.GetGlyphWidths(piece.Glyphs, out var bounds);
            for (int i = 0; i < bounds.Length; i++)
            {
                bounds[i].Offset(piece.Places[i]);
                area = Union(area, bounds[i]);
            }
        }
        float edge = style.Outline + 1;
        return area.IsEmpty
            ? area
            : new(
                MathF.Floor(area.Left * scale - edge),
                MathF.Floor(area.Top * scale - edge),
                MathF.Ceiling(area.Right * scale + edge),
                MathF.Ceiling(area.Bottom * scale + edge)
            );
    }

    static SKRect Union(SKRect a, SKRect b) =>
        b.IsEmpty ? a
        : a.IsEmpty ? b
        : SKRect.Union(a, b);
}
