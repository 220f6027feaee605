/*
 * Builds the fixed parts of a story's row once per cell, while Show fills in what depends on the
 * story. The still, the mist and the lock all take their place from one rectangle, so moving it
 * moves them together. The other parts have positions of their own and must be shifted by hand.
 */
namespace MorvellanUI;

partial class LibraryStoryItem
{
    /// <summary>
    /// The values are left, top, right and bottom, so the window is 240 wide and 180 high with its
    /// middle at (136, 104). The texts start at 284, which is 28 past its right edge.
    /// </summary>
    static readonly SKRect window = new(16, 14, 256, 194);

    readonly ListRow row = new()
    {
        At = (508, 104),
        Size = (984, 208),
        IsTouchable = true,
    };
    readonly StoryStill still = new(new())
    {
        At = (window.MidX, window.MidY),
        Size = (window.Width, window.Height),
        Round = 16,
    };
    readonly Node lockGO = new()
    {
        Children =
        [
            new Prop(LayMist, window),
            new Picture("Goods/lock") { At = (window.MidX, window.MidY), Size = (96, 96) },
        ],
    };
    readonly Label title = Labels.Title((284, 62), 500, 44, Colours.Text, align: 0);
    readonly Label note = new()
    {
        Pivot = Vec2.Zero,
        At = (284, 100),
        Size = (500, 88),
        Colour = TextQuiet,
    };
    readonly PaperButton playButton = new()
    {
        At = (878, 104),
        Size = (172, 88),
        Paper = ButtonPaper.Leaf,
        Term = "Story/#Play",
    };

    public LibraryStoryItem()
    {
        Size = (1016, 208);
        // The lock comes after the still so that its mist covers the picture.
        foreach (var part in (Node[])[still, lockGO, title, note, playButton])
            row.Add(part);
    }

    protected override Node[] Nodes => [row];

    static void LayMist(SceneryPainter painter) =>
        painter.Tint(Box(window, 16), Rgb(0x322a4e, .86f));
}
