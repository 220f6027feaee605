using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace MorvellanEngine;

/// <summary>
/// Parses the rich text tags color, size, b, nobr, br and sprite. Unknown tags are shown as text.
/// </summary>
public static partial class Markup
{
    /// <summary>Prevents a line break between its two neighbours.</summary>
    internal const char WordJoiner = '\u2060';

    const char NoBreakSpace = '\u00a0';

    /// <summary>Scripts from this code point on are written without spaces.</summary>
    const int EastAsian = 0x2e80;

    /// <summary>
    /// Escapes text written by a player, so that no tag or parameter in it takes effect.
    /// </summary>
    public static string Escape(string text) =>
        text.Replace("<", $"<{WordJoiner}").Replace("{[", $"{{{WordJoiner}[");

    /// <summary>Returns the text without tags and inline pictures.</summary>
    public static string Plain(string text)
    {
        var letters = Read(text, new())
            .Where(static part => part.Pen.Sprite == null)
            .SelectMany(static part => part.Text)
            .Where(static letter => letter != WordJoiner);
        return string.Concat(letters).Replace(NoBreakSpace, ' ');
    }

    [GeneratedRegex(
        """
            <(?: (?<tag> /?(?:b|nobr|color|size) | br ) \ ?/?
              |  (?<tag> color | size )=(?<value>[^<>]+)
              |  (?<tag> sprite )\ name=(?: "(?<value>[^"<>]+)" | (?<value>[^"<>]+) )
            )>
            """,
        RegexOptions.IgnoreCase | RegexOptions.IgnorePatternWhitespace
    )]
    private static partial Regex Tag { get; }

    /// <summary>
    /// The beginning of a number outside the colour of its end, as in "1/&lt;color=red&gt;2".
    /// </summary>
    [GeneratedRegex(@"((?<!\d)\d+/|\+)((?:<nobr>)?<color=[^<>]+>)(?=\d)")]
    private static partial Regex NumberStart { get; }

    /// <summary>A percent sign outside the colour of its number.</summary>
    [GeneratedRegex(@"(?<=\d)(</color>(?:</nobr>)?)(%)")]
    private static partial Regex NumberEnd { get; }

    /// <summary>Splits a text into runs of one style each.</summary>
    internal static List<(string Text, Pen Pen)> Read(string text, TextStyle style)
    {
        var reader = new Reader(style);
        int done = 0;
        text = NumberStart.Replace(text, "$2$1");
        text = NumberEnd.Replace(text, "$2$1");
        foreach (Match tag in Tag.Matches(text))
        {
            reader.Write(text.AsSpan(done, tag.Index - done));
            if (!reader.Apply(tag))
                reader.Write(tag.ValueSpan);
            done = tag.Index + tag.Length;
        }
        reader.Write(text.AsSpan(done));
        return reader.Parts;
    }

    sealed class Reader(TextStyle style)
    {
        readonly Stack<SKColor> colours = new([style.Colour]);
        readonly Stack<float> sizes = new([style.Size]);
        readonly StringBuilder letters = new();
        int boldDepth,
            noBreakDepth;
        char last = '\n';
        bool isKorean,
            isFigure;

        public List<(string Text, Pen Pen)> Parts { get; } = [];

        public void Write(ReadOnlySpan<char> text)
        {
            for (int i = 0; i < text.Length; i++)
                if (text[i] is not ('\r' or WordJoiner))
                    Write(text[i], next: i + 1 < text.Length ? text[i + 1] : '\n');
            Flush();
        }

        void Write(char letter, char next)
        {
            bool forbidsBreak = ForbidsBreak(last, letter);
            var kind = (
                IsHangul(letter),
                style.Face.SmallFigures != null && IsFigure(last, letter, next)
            );
            if (letter != ' ' && (isKorean, isFigure) != kind)
            {
                Flush();
                (isKorean, isFigure) = kind;
            }
            if (forbidsBreak)
                letters.Append(WordJoiner);
            letters.Append(noBreakDepth > 0 && letter == ' ' ? NoBreakSpace : letter);
            last = letter;
        }

        void Flush()
        {
            if (letters.Length > 0)
                Parts.Add((letters.ToString(), Pen()));
            letters.Clear();
        }

        /// <summary>
        /// Whether a line break between two characters is forbidden. Korean breaks only at spaces,
        /// like English.
        /// </summary>
        bool ForbidsBreak(char a, char b) =>
            !char.IsWhiteSpace(a)
            && !char.IsWhiteSpace(b)
            && (IsHangul(a) || IsHangul(b) || noBreakDepth > 0 && (CanEndLine(a) || CanEndLine(b)));

        /// <summary>Returns false if the tag's value is invalid.</summary>
        public bool Apply(Match tag)
        {
            string value = tag.Groups["value"].Value;
            switch (tag.Groups["tag"].Value.ToLowerInvariant())
            {
                case "color":
                    return Open(colours, Theme.Current.ParseTagColour(value));
                case "/color":
                    return Close(colours);
                case "size":
                    return Open(sizes, SizeOf(value));
                case "/size":
                    return Close(sizes);
                case "b":
                    boldDepth++;
                    break;
                case "/b":
                    boldDepth = Math.Max(0, boldDepth - 1);
                    break;
                case "nobr":
                    noBreakDepth++;
                    break;
                case "/nobr":
                    noBreakDepth = Math.Max(0, noBreakDepth - 1);
                    break;
                case "br":
                    Write("\n");
                    break;
                case "sprite":
                    last = 'x';
                    Parts.Add(("x", new(style.Face.Typeface, sizes.Peek(), style.Colour, value)));
                    break;
            }
            return true;
        }

        static bool Open<T>(Stack<T> values, T? value)
            where T : struct
        {
            if (value is { } known)
                values.Push(known);
            return value != null;
        }

        static bool Close<T>(Stack<T> values)
        {
            if (values.Count > 1)
                values.Pop();
            return true;
        }

        float? SizeOf(string value)
        {
            var (number, unit) =
                value.EndsWith("em") ? (value[..^2], style.Size)
                : value.EndsWith('%') ? (value[..^1], style.Size / 100)
                : (value, 1);
            return float.TryParse(number, CultureInfo.InvariantCulture, out float size) && size > 0
                ? size * unit
                : null;
        }

        /// <summary>
        /// Coloured words are also bold, because colour alone does not stand out enough.
        /// </summary>
        Pen Pen()
        {
            var colour = Theme.Current.AdaptTagColour(style, colours.Peek());
            bool isBold = boldDepth > 0 || colours.Count > 1 && colour != style.Colour;
            var face = isBold ? style.Face.Bold : style.Face;
            if (isFigure && face.SmallFigures is var (below, plainer) && sizes.Peek() < below)
                face = plainer;
            return new(isKorean ? face.Korean : face.Typeface, sizes.Peek(), colour);
        }
    }

    /// <summary>Whether two neighbours should stand on one line.</summary>
    internal static bool BelongTogether(int a, int b) =>
        a == NoBreakSpace || b == NoBreakSpace || IsInWord(a) && IsInWord(b);

    static bool IsInWord(int letter) =>
        letter is WordJoiner or '\'' or '’'
        || letter < EastAsian && char.IsLetterOrDigit((char)letter)
        || letter < char.MaxValue && IsHangul((char)letter);

    /// <summary>Whether the character belongs to a number, as the "x" of "x3" does.</summary>
    static bool IsFigure(char last, char letter, char next) =>
        char.IsAsciiDigit(letter)
        || letter is '/' or '×' or '%' or '+'
        || letter == 'x' && char.IsAsciiDigit(next) && !char.IsLetterOrDigit(last);

    static bool CanEndLine(char letter) =>
        char.IsPunctuation(letter)
        || char.IsSymbol(letter)
        || letter is >= (char)EastAsian and < '\ud800';

    static bool IsHangul(char letter) =>
        letter is >= '\uac00' and <= '\ud7a3' or >= '\u3131' and <= '\u318e';
}
