/*
 * Builds the nodes that the story's playback drives. The constructor assembles the caption sheet,
 * and Page puts it together with the book, the cover and the skip button when first read. Playback
 * then changes only their state: it switches off the darkness and fades in the captions after the
 * first page turn, and shows the mark while it waits for the reader.
 */
namespace MorvellanUI;

partial class PopupStory
{
    static readonly Scenery margins = new(MoonAttic.Colours.Shaded(), _ => { });

    /// <summary>Covers the screen below while the first scene is painted.</summary>
    readonly Prop darkness = new(painter => painter.Canvas.DrawColor(Ink), margins.Frame);
    readonly StoryBook book = new();
    readonly RoundButton skipButton = new()
    {
        At = (1008, 72),
        Size = (88, 88),
        Icon = "Icon/fast-forward-button",
    };

    /// <summary>
    /// Filled in by the constructor, because a field initialiser cannot refer to caption and
    /// continueMark, which are its children.
    /// </summary>
    [Allows(LayoutFault.Invisible, "A scene may have no caption")]
    readonly Node captionSheet;

    [Allows(LayoutFault.Misset, "It is all that there is to read")]
    readonly Label caption = new()
    {
        At = (540, 1716),
        Size = (916, 150),
        Align = Vec2.Half,
        Face = Fonts.Reading,
        TextSize = 46,
        MinSize = 38,
        MaxLines = 2,
    };
    /// <summary>
    /// Starts inactive; Tell switches it on for each reading pause, and OnUpdate sets its alpha.
    /// </summary>
    readonly Prop continueMark = new(LayContinueMark, new(-40, -40, 40, 40))
    {
        At = (540, 1826),
        Active = false,
    };

    public PopupStory()
    {
        (ShowTime, HideTime) = (.4f, .3f);
        captionSheet = new()
        {
            Alpha = 0,
            Children =
            [
                new NightSheet
                {
                    At = (540, 1720),
                    Size = (984, 216),
                    Bite = 26,
                },
                new Prop(LayFrameLine, new(56, 1620, 1024, 1820)),
                caption,
                continueMark,
            ],
        };
    }

    /// <summary>
    /// Built once and kept in the backing field, so later reads return the same nodes.
    /// </summary>
    protected override Node Page =>
        field ??= new()
        {
            Anchor = Vec2.Half,
            Size = (Scenery.Width, Scenery.Height),
            Alpha = 0,
            Children =
            [
                new SceneryView(margins) { FillsWindow = true, ShowsLayers = false },
                darkness,
                book,
                captionSheet,
                skipButton,
            ],
        };

    /// <summary>
    /// The line runs 6 units inside the bounds given to its Prop, which leaves room for the stroke.
    /// </summary>
    static void LayFrameLine(SceneryPainter painter) =>
        painter.Trace(Bitten(new(62, 1626, 1018, 1814), 20), Lamp.Fade(.45f), 2.5f);

    static void LayContinueMark(SceneryPainter painter) =>
        painter.Canvas.Lantern(Poly("-20 -14  20 -14  0 14"), MonsterPapers.Gold, 5);
}
