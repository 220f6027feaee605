/*
 * Stacks a setting and its cast into one picture, either as live nodes through Build or flat on a
 * canvas through PaintStill. Both walk Sheets in the same order, so they agree on what covers
 * what: the book hides the foot of the scenery, and the cast stands before the book.
 */
namespace MorvellanUI;

/// <summary>
/// One picture of a story: a setting that rises from the open book, and its cast.
/// </summary>
sealed record StoryScene(StorySetting Setting, Action<StoryStage> Cast)
{
    /// <summary>The part of the screen that a still shows as much of as it can.</summary>
    static readonly SKRect focus = new(0, 440, Scenery.Width, 1490);

    /// <summary>The drawings from back to front, and whether each rises from the book.</summary>
    (Action<SceneryPainter> Lay, bool Rises)[] Sheets =>
        [
            (Setting.Sky, false),
            (Setting.Far, true),
            (Setting.Near, true),
            (LayBook, false),
            (painter => Cast(new(painter)), true),
        ];

    public Node Build()
    {
        var scene = new Node();
        // A rising sheet gets a RisingSheet of its own to hold its view; sky and book hang on the
        // scene itself and stay put.
        foreach (var (lay, rises) in Sheets)
            (rises ? scene.Add(new RisingSheet()) : scene).Add(
                new SceneryView(new(Setting.Colours, lay))
            );
        return scene;
    }

    public void PaintStill(SKCanvas canvas, Vec2 size)
    {
        // The larger ratio fills the whole canvas and crops the rest. A height of 525 asks for 525
        // / 1050 = .5, and a wide canvas may ask for more.
        float scale = MathF.Max(size.X / focus.Width, size.Y / focus.Height);
        // Read from the last step back: the middle of the focus's lower edge lands on the middle
        // of the canvas's lower edge, so cropping takes the top or the sides. The transform stays
        // on the canvas for the caller to undo.
        canvas.Translate(size.X / 2, size.Y);
        canvas.Scale(scale);
        canvas.Translate(-focus.MidX, -focus.Bottom);
        foreach (var (lay, _) in Sheets)
            lay(new(canvas, Setting.Colours));
    }

    static void LayBook(SceneryPainter painter)
    {
        painter.Piece(Box(-20, 1400, 1100, 1940), 0x54343a, 0x14101e, .6f, 3);
        painter.Glow(540, 1500, 420, 0xffc070, .3f);
        painter.Put(OpenBook, 540, 1500, 1.04f);
    }

    internal static void BlankBook(SceneryPainter painter)
    {
        var cover = Hand("M0 30 C-120 -6 -340 -4 -520 24 L-470 -100 L0 -100 Z").Twin(0);
        painter.Piece(cover, 0xd8492f, 0x8a1a22, .6f, 0);
        var pages = Hand("M0 12 C-120 -34 -330 -26 -500 2 L-440 -110 C-300 -140 -110 -140 0 -96 Z")
            .Twin(0);
        // From lowest to topmost, each layer is lifted 8 and shrunk by .012, so the edges below
        // stay visible. The 3f keeps the division fractional, and i = 3 reaches Page itself.
        for (int i = 0; i < 4; i++)
        {
            var shade = Mix(Rgb(0xc8a070), Page, i / 3f);
            painter.Piece(
                pages.Moved(0, -i * 8, 1 - i * .012f),
                shade,
                Mix(shade, PageEdge, .2f),
                .2f,
                0
            );
        }
        // The fold fits the topmost layer: its inner edge at -96 becomes -96 * .964 - 24, about
        // -116.
        painter.Trace(Lines("0 -116  0 -14"), PageEdge.Fade(.7f), 5);
    }

    static void OpenBook(SceneryPainter painter)
    {
        BlankBook(painter);
        painter.Trace(
            Hand("M60 -92 Q220 -128 400 -104 M60 -68 Q230 -102 420 -78 M60 -44 Q170 -70 300 -64")
                .Twin(0),
            PageEdge.Fade(.4f),
            6
        );
    }
}
