/*
 * Builds a card from a title and lines of text and has TooltipManager show it for a node. Show
 * makes a new card for each call, and Arrange then sizes it to its text.
 */
namespace MorvellanUI;

/// <summary>A tooltip of plain words: a title over a few lines.</summary>
public sealed class NoteTooltip : TooltipCard
{
    const float Room = 560,
        Padding = 32,
        TitleHeight = 56;

    readonly Label title = Labels.Title((Padding, Padding + 20), Room, 38, LampHigh, 0);
    readonly Label text = new()
    {
        At = (Padding, Padding + TitleHeight),
        Pivot = Vec2.Zero,
        Size = (Room, 0),
        Fit = Fit.Height,
        TextSize = 32,
        Colour = Cream,
    };

    /// <summary>Replaces the open tooltips. The texts are markup.</summary>
    public static void Show(Node focus, string title, params IEnumerable<string> lines)
    {
        TooltipManager.ClearTooltips();
        var note = new NoteTooltip();
        (note.title.Text, note.text.Text) = (title, string.Join('\n', lines));
        // Without a TooltipManager instance the new note is simply not shown.
        TooltipManager.Instance?.ShowCustomTooltip(note, focus);
    }

    protected override Node[] Nodes => [paper.Filling(), title, text];

    /// <summary>
    /// Only the text's height varies, as the title has a fixed share: text 80 high gives a card of
    /// 624 by 80 + 56 + 64 = 200.
    /// </summary>
    protected override void Arrange() =>
        Size = (Room + 2 * Padding, text.Height + TitleHeight + 2 * Padding);
}
