using System.Text.RegularExpressions;

namespace Morvellan.Drivers;

/// <summary>Faults of single lines of text.</summary>
partial class LayoutFaults
{
    const int LongestTitle = 48;
    const float LargestText = 42;

    /// <summary>
    /// A short line whose room is the middle of its paper stands there too, unless something else
    /// begins where it does or shares its row. An explanation begins at its left.
    /// </summary>
    void FindUncentred()
    {
        foreach (var text in texts)
            if (
                IsShortLine(text)
                && PaperBelow(text) is { Node: not TooltipPaper } paper
                && MathF.Abs(text.Area.MidX - paper.Area.MidX) < 2
                && MathF.Abs(text.Ink.MidX - paper.Area.MidX) > 1.5f * Slack
                && !HasCompany(text, paper)
            )
                Report(LayoutFault.OffCentre, text, paper);
    }

    /// <summary>
    /// Only titles have the largest letters. What is longer than a title is read, so it has the
    /// letters of a text. Numbers may be as large as they like.
    /// </summary>
    void FindMisset()
    {
        foreach (var text in texts)
            if (
                text.Node is Label label
                && Markup.Plain(label.Text) is var words
                && (
                    label.Face == Fonts.Title
                        ? words.Length > LongestTitle
                        : label.SmallestSize * text.Scale > LargestText && words.Any(char.IsLetter)
                )
            )
                Report(LayoutFault.Misset, text);
    }

    void FindEndlessPeriods()
    {
        foreach (var text in texts)
            if (
                Day.Matches(((Label)text.Node).Text) is [var begin, var end]
                && string.CompareOrdinal(begin.Value, end.Value) >= 0
            )
                Report(LayoutFault.Mismeasured, text);
    }

    [GeneratedRegex(@"\b\d{4}-\d\d-\d\d\b")]
    private static partial Regex Day { get; }

    /// <summary>What is typed into a field begins at its left.</summary>
    static bool IsShortLine(SeenNode text) =>
        text.Node is Label { Turn: 0 } line
        && text.Ink.Width < .7f * text.Area.Width
        && text.Ink.Height < 1.5f * line.TextSize * text.Scale
        && !text.Above.Any(it => it.Node.Clips);

    SeenNode? PaperBelow(SeenNode text) =>
        shown
            .TakeWhile(it => it != text)
            .LastOrDefault(it => IsPaper(it) && it.Area.Contains(text.Ink));

    bool HasCompany(SeenNode text, SeenNode paper) =>
        shown.Any(other =>
            other != text
            && other != paper
            && other.Node is Cutout
            && paper.Area.Contains(other.Ink.MidX, other.Ink.MidY)
            && (
                MathF.Abs(other.Ink.Left - text.Ink.Left) < 2 * Slack
                || other.Ink.Top < text.Ink.MidY && other.Ink.Bottom > text.Ink.MidY
            )
        );
}
