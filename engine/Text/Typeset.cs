using SkiaSharp;
using Topten.RichTextKit;

namespace MorvellanEngine;

/// <summary>A text laid out in lines, ready to be painted.</summary>
public sealed class Typeset
{
    [ThreadStatic]
    static TextBlock? shared;

    readonly TextStyle style;
    readonly List<Piece> pieces = [];
    readonly float scale = 1;

    /// <summary>
    /// Maps each code point to the index of its letter, not counting word joiners.
    /// </summary>
    readonly int[] letterIndices = [0];

    /// <summary>Lays the text out in a box of this size. A side of 0 is unlimited.</summary>
    public Typeset(string text, TextStyle style, Vec2 box = default)
    {
        this.style = style;
        var block = Read(text, style);
        if (block.Length == 0)
            return;
        letterIndices = new int[block.Length + 1];
        for (int i = 0; i < block.Length; i++)
            letterIndices[i + 1] =
                letterIndices[i] + (block.CodePoints[i] == Markup.WordJoiner ? 0 : 1);
        scale = LayOut(block, box);
        Size = Measure(block) * scale;
        IsCutOff = HasEllipsis(block) || Overflows(box, block.LineCount);
        BuildPieces(block, box / scale);
        Area = MeasureArea();
    }

    /// <summary>The width of the widest line and the total height.</summary>
    public Vec2 Size { get; }

    /// <summary>Whether the text ends in an ellipsis or is larger than its box.</summary>
    public bool IsCutOff { get; }

    /// <summary>The size of the smallest letters, after shrinking to fit.</summary>
    public float SmallestSize =>
        pieces
            .Where(static piece => !piece.IsPicture)
            .Select(piece => piece.Pen.Size * scale)
            .DefaultIfEmpty(float.PositiveInfinity)
            .Min();

    /// <summary>The painted area including the outline, relative to the box's upper left.</summary>
    public SKRect Area { get; }

    /// <summary>The number of letters and inline pictures.</summary>
    public int Letters => letterIndices[^1];

    /// <summary>
    /// Returns the horizontal offset of a cursor before each letter of a text that does not wrap.
    /// </summary>
    internal static float[] CaretOffsets(string text, TextStyle style)
    {
        var block = Read(text, style);
        (block.MaxWidth, block.MaxLines) = (null, null);
        var offsets = new float[block.Length];
        foreach (var run in block.Lines.SelectMany(static line => line.Runs))
            for (int i = run.Start; i < run.End; i++)
                offsets[i] = run.GetXCoordOfCodePointIndex(i);
        return [.. offsets.Where((_, i) => block.CodePoints[i] != Markup.WordJoiner)];
    }

    /// <summary>Whether a character is a letter of its own, or the second half of one.</summary>
    internal static bool EndsLetter(char character) =>
        character != Markup.WordJoiner && !char.IsHighSurrogate(character);

    /// <summary>Paints the text up to this number of letters.</summary>
    public void Paint(SKCanvas canvas, int letters = int.MaxValue)
    {
        int saved = canvas.Save();
        canvas.Scale(scale);
        if (style.Outline > 0)
        {
            using var line = Paints.Line(style.OutlineColour, style.Outline * 2 / scale);
            foreach (var piece in pieces)
                if (!piece.IsPicture)
                    piece.PaintGlyphs(canvas, letters, line);
        }
        foreach (var piece in pieces)
        {
            using var fill = Paints.Fill(piece.Pen.TextColor);
            if (piece.IsPicture)
                piece.PaintPicture(canvas, letters);
            else
                piece.PaintGlyphs(canvas, letters, fill);
        }
        canvas.RestoreToCount(saved);
    }

    /// <summary>Fills the shared text block, which is laid out when it is next measured.</summary>
    static TextBlock Read(string text, TextStyle style)
    {
        var block = shared ??= new()
        {
            FontMapper = PenFonts.Instance,
            Alignment = TextAlignment.Left,
        };
        block.Clear();
        foreach (var (part, pen) in Markup.Read(text, style))
            block.AddText(part, pen);
        CurlApostrophes(block);
        return block;
    }

    /// <summary>
    /// Texts are written and searched with straight apostrophes, and shown with curly ones, like the
    /// quotation marks.
    /// </summary>
    static void CurlApostrophes(TextBlock block)
    {
        int last = ' ';
        for (int i = 0; i < block.Length; i++)
        {
            ref int letter = ref block.CodePoints[i];
            if (letter == '\'' && last < char.MaxValue && char.IsLetter((char)last))
                letter = '’';
            if (letter != Markup.WordJoiner)
                last = letter;
        }
    }

    // TextBlock.Truncated is also true for a text that exactly fills its allowed lines.
    static bool HasEllipsis(TextBlock block) =>
        block.Lines[^1].Runs.Any(static run => run.RunKind == FontRunKind.Ellipsis);

    /// <summary>
    /// Line spacing may reach beyond the box, so half a line too much is tolerated.
    /// </summary>
    bool Overflows(Vec2 box, int lines) =>
        box.X > 0 && Size.X > box.X + 1 || box.Y > 0 && Size.Y > box.Y + Size.Y / lines / 2;

    float LineHeight => style.LineHeight > 0 ? style.LineHeight : style.Face.LineHeight;

    /// <summary>
    /// Lays the text out at the largest scale at which it fits the box, and returns that scale. A
    /// text that is too long even at the minimum size is truncated.
    /// </summary>
    float LayOut(TextBlock block, Vec2 box)
    {
        block.MaxLines = null;
        float minScale = style.MinSize > 0 ? MathF.Min(1, style.MinSize / style.Size) : 1,
            maxScale = 1;
        if (minScale < 1 && Fits(block, box, 1))
            minScale = 1;
        while ((maxScale - minScale) * style.Size > .5f)
        {
            float middle = (minScale + maxScale) / 2;
            if (Fits(block, box, middle))
                minScale = middle;
            else
                maxScale = middle;
        }
        bool isTooLong = style.MinSize > 0 && !Fits(block, box, minScale);
        Wrap(block, box, minScale);
        int lines = isTooLong && box.Y > 0 ? LinesIn(box.Y / minScale) : int.MaxValue;
        if (style.MaxLines > 0)
            lines = Math.Min(lines, style.MaxLines);
        block.MaxLines = lines;
        if (!isTooLong)
            WidenLastLine(block);
        return minScale;
    }

    /// <summary>
    /// Narrows the lines a little if a last word would stand alone and no further line is needed.
    /// </summary>
    static void WidenLastLine(TextBlock block)
    {
        const float shortest = .25f,
            shortestWord = .4f,
            narrowest = .6f,
            step = .04f;
        if (block.MaxWidth is not { } width || block.LineCount < 2 || !IsShort())
            return;
        int lines = block.LineCount;
        for (float part = 1 - step; part > narrowest; part -= step)
        {
            block.MaxWidth = width * part;
            if (block.LineCount > lines || HasEllipsis(block) || SplitsWord(block))
                break;
            if (!IsShort())
                return;
        }
        block.MaxWidth = width;

        bool IsShort()
        {
            var last = block.Lines[^1];
            var letters = block.CodePoints.SubSlice(last.Start, last.Length);
            bool isWord = !letters.ToArray().AsSpan().TrimEnd(' ').Contains(' ');
            return last.Width < width * (isWord ? shortestWord : shortest)
                && block.CodePoints[last.Start - 1] == ' ';
        }
    }

    int LinesIn(float height) => Math.Max(1, (int)(height / (style.Size * LineHeight)));

    void Wrap(TextBlock block, Vec2 box, float scale) =>
        block.MaxWidth = (style.Wraps || style.MaxLines == 1) && box.X > 0 ? box.X / scale : null;

    bool Fits(TextBlock block, Vec2 box, float scale)
    {
        const float rounding = .01f;
        Wrap(block, box, scale);
        var size = Measure(block) * scale;
        return (box.X <= 0 || size.X <= box.X + rounding)
            && (box.Y <= 0 || size.Y <= box.Y + rounding)
            && (style.MaxLines <= 0 || block.LineCount <= style.MaxLines)
            && !SplitsWord(block);
    }

    /// <summary>Whether a line break falls inside a word.</summary>
    static bool SplitsWord(TextBlock block)
    {
        for (int i = 1; i < block.LineCount; i++)
        {
            int start = block.Lines[i].Start;
            if (Markup.BelongTogether(block.CodePoints[start - 1], block.CodePoints[start]))
                return true;
        }
        return false;
    }

    Vec2 Measure(TextBlock block) => (block.MeasuredWidth, block.Lines.Sum(HeightOf));

    float HeightOf(TextLine line) =>
        line.Runs.Max(static run => ((Pen)run.Style).Size) * LineHeight;

    void BuildPieces(TextBlock block, Vec2 box)
    {
        float y = (MathF.Max(0, box.Y) - Size.Y / scale) * style.Align.Y;
        foreach (var line in block.Lines)
        {
            float height = HeightOf(line),
                middle = y + height / 2,
                baseline = middle + style.Face.CapHeight * FontSizeOf(line) / 2;
            var shift = new SKPoint(
                (box.X - line.Width) * style.Align.X,
                baseline - line.YCoord - line.BaseLine
            );
            foreach (var run in line.Runs)
                if (run.Style is Pen { Sprite: null })
                    AddGlyphs(run, shift);
                else if (run.RunKind == FontRunKind.Normal)
                    AddPicture(run, new(run.XCoord + shift.X, middle));
            y += height;
        }
    }

    /// <summary>The largest font size in a line, ignoring inline pictures.</summary>
    float FontSizeOf(TextLine line) =>
        line
            .Runs.Select(static run => (Pen)run.Style)
            .Where(static pen => pen.Sprite == null)
            .Select(static pen => pen.Size)
            .DefaultIfEmpty(style.Size)
            .Max();

    void AddGlyphs(FontRun run, SKPoint shift)
    {
        if (run.RunKind == FontRunKind.TrailingWhitespace)
            return;
        var places = run.GlyphPositions.ToArray();
        for (int i = 0; i < places.Length; i++)
            places[i] += shift;
        bool isEllipsis = run.RunKind == FontRunKind.Ellipsis;
        var letters = run.Clusters.ToArray();
        for (int i = 0; i < letters.Length; i++)
            letters[i] = isEllipsis ? Letters - 1 : letterIndices[letters[i]];
        pieces.Add(new((Pen)run.Style, run.Typeface, run.Glyphs.ToArray(), places, letters));
    }

    void AddPicture(FontRun run, SKPoint place) =>
        pieces.Add(new((Pen)run.Style, run.Typeface, [], [place], [letterIndices[run.Start]]));

    SKRect MeasureArea()
    {
        var area = SKRect.Empty;
        foreach (var piece in pieces)
            area = Piece.Union(area, piece.Area);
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
}
