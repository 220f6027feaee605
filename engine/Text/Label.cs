using SkiaSharp;

namespace MorvellanEngine;

/// <summary>Shows a literal text, or the translation of a term in the current language.</summary>
public class Label : Cutout
{
    /// <summary>The term that unbinds a label from translation.</summary>
    public const string NoTerm = "NULL";

    TextStyle style = new();
    Typeset? typeset;
    string text = "";
    string? term;
    bool isStale;
    int typed = int.MaxValue;

    /// <summary>The rich text that is shown. Setting it unbinds the label from its term.</summary>
    public string Text
    {
        get
        {
            if (isStale || IsBound && !IsActive)
                Translate();
            return text;
        }
        set
        {
            term = null;
            isStale = false;
            SetText(value);
        }
    }

    /// <summary>
    /// The term whose translation is shown; a term without a translation is shown itself. NoTerm
    /// unbinds the label and keeps its text.
    /// </summary>
    public string Term
    {
        get => term ?? "";
        set
        {
            if (value is "" or NoTerm)
                _ = Text;
            term = value;
            InvalidateTranslation();
        }
    }

    /// <summary>Sets a named parameter of the label's term.</summary>
    public void Set(string name, string value) => TextParameters.On(this).Set(name, value);

    public TextStyle Style
    {
        get => style;
        set
        {
            if (style == value)
                return;
            style = value;
            InvalidateTypeset();
        }
    }

    public Face Face
    {
        get => style.Face;
        set => Style = style with { Face = value };
    }

    public float TextSize
    {
        get => style.Size;
        set => Style = style with { Size = value };
    }

    public SKColor Colour
    {
        get => style.Colour;
        set => Style = style with { Colour = value };
    }

    public float Outline
    {
        get => style.Outline;
        set => Style = style with { Outline = value };
    }

    public SKColor OutlineColour
    {
        get => style.OutlineColour;
        set => Style = style with { OutlineColour = value };
    }

    public Vec2 Align
    {
        get => style.Align;
        set => Style = style with { Align = value };
    }

    public bool Wraps
    {
        get => style.Wraps;
        set => Style = style with { Wraps = value };
    }

    public int MaxLines
    {
        get => style.MaxLines;
        set => Style = style with { MaxLines = value };
    }

    public float MinSize
    {
        get => style.MinSize;
        set => Style = style with { MinSize = value };
    }

    public float LineHeight
    {
        get => style.LineHeight;
        set => Style = style with { LineHeight = value };
    }

    /// <summary>The directions in which the label takes its size from its text.</summary>
    public Fit Fit
    {
        get;
        set
        {
            field = value;
            InvalidateTypeset();
        }
    }

    /// <summary>
    /// Whether an enlarged label paints its letters in every frame, because its bitmap would look blurred.
    /// </summary>
    public bool IsSharp { get; init; }

    /// <summary>The width that the unwrapped text would have in this size.</summary>
    public float WidthAt(float textSize) =>
        MathF.Ceiling(new Typeset(Text, style with { MinSize = 0, Size = textSize }).Size.X);

    /// <summary>
    /// The width of the unwrapped text, and the text's height at the label's current width.
    /// </summary>
    public Vec2 Preferred
    {
        get
        {
            var unwrapped = new Typeset(Text, style with { MinSize = 0 });
            bool isUnwrapped = !style.Wraps || Fit.HasFlag(Fit.Width) || Width <= 0;
            var wrapped = isUnwrapped
                ? unwrapped
                : new(Text, style with { MinSize = 0 }, (Width, 0));
            return (MathF.Ceiling(unwrapped.Size.X), MathF.Ceiling(wrapped.Size.Y));
        }
    }

    /// <summary>The number of letters and inline pictures in the text.</summary>
    public int Letters => Typeset.Letters;

    /// <inheritdoc cref="Typeset.IsCutOff"/>
    public bool IsCutOff => Typeset.IsCutOff;

    /// <inheritdoc cref="Typeset.SmallestSize"/>
    public float SmallestSize => Typeset.SmallestSize;

    /// <summary>The number of letters that are visible, for a typewriter effect.</summary>
    public int Typed
    {
        get => Math.Min(typed, Letters);
        set
        {
            if (typed == value)
                return;
            typed = value;
            Repaint();
        }
    }

    /// <summary>The painted area of the letters, relative to the label's upper left.</summary>
    public SKRect TextArea => Typeset.Area;

    protected override SKRect Area => TextArea;

    Typeset Typeset
    {
        get
        {
            string current = Text;
            return typeset ??= new(current, style, (Width, Height));
        }
    }

    bool IsBound => term is not (null or "" or NoTerm);

    /// <summary>Translates the term again before the text is next drawn or read.</summary>
    internal void InvalidateTranslation()
    {
        if (!IsBound)
            return;
        isStale = true;
        Unsettle();
    }

    protected override void OnEnable() => InvalidateTranslation();

    protected override void Arrange()
    {
        if (Fit == Fit.None)
            return;
        var (width, height) = Preferred;
        Size = (Fit.HasFlag(Fit.Width) ? width : Size.X, Fit.HasFlag(Fit.Height) ? height : Size.Y);
    }

    protected override void OnResize()
    {
        typeset = null;
        base.OnResize();
    }

    protected override void Draw(Canvas canvas)
    {
        if (Typeset.Area.IsEmpty)
            return;
        if (IsSharp && canvas.Alpha == 1 && canvas.Live.TotalMatrix.ScaleX > Screen.PixelScale)
            Paint(canvas.Live);
        else
            base.Draw(canvas);
    }

    protected override void Paint(SKCanvas canvas) => Typeset.Paint(canvas, typed);

    void Translate()
    {
        isStale = false;
        string translation = Terms.Translate(term!, this);
        SetText(translation != "" || Terms.Has(term!) ? translation : term!);
    }

    void SetText(string value)
    {
        if (text == value)
            return;
        text = value;
        InvalidateTypeset();
    }

    void InvalidateTypeset()
    {
        typeset = null;
        Repaint();
    }
}
