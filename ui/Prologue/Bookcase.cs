namespace MorvellanUI;

/// <summary>The shelves behind the stage list: one picture, repeated as the list scrolls.</summary>
[Allows(LayoutFault.Outside, "The shelves go on above and below")]
public sealed class PrologueBackScrollView : Node
{
    const int Shelves = 3;
    const float Period = Shelves * Bookcase.ShelfStep;

    static readonly uint[] dyes = [0xc8604a, 0x3a8a96, 0xd8a050, 0x7a6ab0, 0x5a9a6a];

    /// <summary>Overlaps the next copy a little, so that no seam shows.</summary>
    static readonly SKRect bounds = new(0, 0, Screen.Width, Period + 3);

    readonly Node strip = new();

    public PrologueBackScrollView()
    {
        this.CoveringPage().Clips = true;
        for (int i = 0; i < 3; i++)
            strip.Add(new Prop(LayBooks, bounds, Painting.InBackground) { At = (0, i * Period) });
    }

    protected override Node[] Nodes => [strip];

    /// <summary>
    /// The distance is that from the list's first shelf to the top of the screen.
    /// </summary>
    public void Follow(float distance) =>
        strip.At = (0, MathF.Floor(distance / Period) * Period - distance);

    static void LayBooks(SceneryPainter painter)
    {
        painter.Canvas.DrawColor(Rgb(0x3c282e));
        var random = new Random(12);
        for (int shelf = -1; shelf < Shelves; shelf++)
        {
            float y = Bookcase.Shelf + shelf * Bookcase.ShelfStep;
            for (float x = 20; x < 1060 && shelf >= 0; )
                x = LayBook(painter, random, x, y);
            using (var shade = Vertical(y + 36, y + 96, Ink.Fade(.6f), Ink.Fade(0)))
                painter.Canvas.DrawRect(0, y + 36, Screen.Width, 60, shade);
            painter.Piece(Box(-20, y, 1100, y + 36), 0xa8683e, 0x5a3228, 0, 3);
        }
        painter.Tint(Box(-20, -20, 22, Period + 20).Twin(), Rgb(0x5a3329));
    }

    /// <summary>Returns where the next book stands.</summary>
    static float LayBook(SceneryPainter painter, Random random, float x, float y)
    {
        float width = random.Between(34, 66),
            height = random.Between(160, 262),
            right = x + width - 3;
        var spine = Box(x, y - height, right, y + 4, 5);
        var gilt = Box(x, y - height + 22, right, y - height + 28).Box(x, y - 34, right, y - 28);
        if (random.Next(3) == 0)
            gilt = gilt.Add(Star(x + width / 2 - 1, y - height * .6f, 11, 4, .5f));
        if (random.Next(9) == 0)
        {
            (spine, gilt) = (spine.Turned(11, x + width, y), gilt.Turned(11, x + width, y));
            x += height * .19f;
        }
        var cover = Mix(Rgb(dyes[random.Next(dyes.Length)]), Rgb(0x2a1c30), .56f);
        painter.Piece(spine, cover, Mix(cover, Ink, .4f), 0, 0);
        painter.Tint(gilt, Rgb(0xe0b060, .26f));
        return x + width;
    }
}

/// <summary>The measures of the prologue's bookcase, and the things on its shelves.</summary>
static class Bookcase
{
    /// <summary>The height of an entry, and the place of its shelf within it.</summary>
    public const float ShelfStep = 344,
        Shelf = 280;

    public static Prop Ladder(bool isClimbed, Vec2 at) =>
        new(
            isClimbed ? LayClimbedLadder : LayLadder,
            new(-70, -380, 90, 30),
            Painting.WhenThereIsTime
        )
        {
            At = at,
        };

    public static Prop Candle(Vec2 at) =>
        new(LayCandle, new(-200, -390, 200, 20), Painting.WhenThereIsTime) { At = at };

    public static Prop ClaspedBook() =>
        new(LayClaspedBook, new(-120, -250, 130, 30), Painting.WhenThereIsTime)
        {
            Children =
            [
                new Picture("Icon/padlock")
                {
                    At = (4, -118),
                    Size = (76, 76),
                    Colour = Rgb(0x9aa0c8),
                },
            ],
        };

    static void LayClimbedLadder(SceneryPainter painter) =>
        painter.Piece(LadderShape(), 0xffe0a0, 0xd89a58, .7f);

    static void LayLadder(SceneryPainter painter) =>
        painter.Piece(LadderShape(), 0x6a5468, 0x54404e, .6f, 1);

    static SKPath LadderShape()
    {
        const float top = -ShelfStep - 14,
            lean = 30;
        var ladder = Strip((-32, 4, 11), (lean - 28, top, 10))
            .Strip((32, 4, 11), (lean + 28, top, 10));
        for (float t = .12f; t < .95f; t += .155f)
            ladder = ladder.Box(lean * t - 30, top * t - 5, lean * t + 30, top * t + 5);
        return ladder;
    }

    static void LayCandle(SceneryPainter painter)
    {
        var fire = SceneryProps.Fire();
        painter.Glow(0, -190, 200);
        painter.Piece(
            Box(-26, -150, 26, -10, 8).Box(-31, -152, -13, -96, 9),
            0xfff8e4,
            0xd8a068,
            .5f,
            3
        );
        painter.Piece(
            Hand("M-58 -24 L58 -24 C52 -4 36 2 0 2 C-36 2 -52 -4 -58 -24 Z"),
            0xffd884,
            0xa8690e,
            .5f
        );
        painter.Piece(fire.Moved(0, -160), 0xffd860, 0xff7a2a, 0);
        painter.Tint(fire.Moved(0, -162, .55f), Rgb(0xfffbe0));
    }

    static void LayClaspedBook(SceneryPainter painter)
    {
        painter.Piece(Box(-80, -218, 98, 0, 6), 0x9a8c90, 0x6a5c68, .7f);
        painter.Piece(Box(-92, -226, 84, 0, 12), 0x54608a, 0x2a2c54, .5f);
        painter.Tint(Box(-72, -226, -66, 0), Ink.Fade(.35f));
        painter.Trace(Bitten(new(-52, -206, 68, -30), 14), Rgb(0x9aa0c8, .5f), 3);
        painter.Piece(Box(56, -134, 106, -98, 8), 0xa89878, 0x6a5a48, .5f);
    }
}

/// <summary>An open book from which a stage's monsters pop up.</summary>
sealed class PopUpBook(Stage stage, bool isLit) : Node
{
    const float LitZoom = 1.14f;

    float Zoom => isLit ? LitZoom : 1;

    protected override Node[] Nodes =>
        [
            new Prop(
                isLit ? LayLitPages : LayPages,
                new(-250, -350, 250, 40),
                Painting.WhenThereIsTime
            ),
            .. stage.Enemies.Select(Figure).OfType<Node>(),
        ];

    MonsterFace? Figure(StageMonster monster, int place)
    {
        int count = stage.Enemies.Length;
        float side =
            (
                count > 2 ? 112
                : count > 1 ? 148
                : 168
            ) * Zoom;
        return MonsterPicture.All.GetValueOrDefault(monster.MonsterKey) is { } picture
            ? new(picture, side)
            {
                At = ((place - (count - 1) / 2f) * side * .95f, -40 * Zoom - side / 2),
            }
            : null;
    }

    static void LayLitPages(SceneryPainter painter)
    {
        painter.Canvas.Scale(LitZoom);
        painter.Canvas.Glow(Sky().Grown(10), Lamp, 20);
        LayPages(painter);
    }

    static void LayPages(SceneryPainter painter)
    {
        var (canvas, sky) = (painter.Canvas, Sky());
        painter.Piece(sky.Grown(8), 0xfff3dc, 0xd8b888, .6f);
        painter.Shine(sky, 0, -130, 200, 0xfff6cc, 0xffc878, 0x9fc09a, 0x3a8488);
        canvas.Save();
        canvas.ClipPath(sky, antialias: true);
        painter.Piece(
            Blob("-190 0  -170 -84  -60 -96  60 -76  170 -98  190 0"),
            0x93b68f,
            0x4a9088,
            .2f
        );
        var ferns = new SKPath().Frond(-150, -20, -1.35f, 150, .5f, 7, 34, 8, 4);
        painter.Piece(ferns.Twin(0), 0x2b7480, 0x14485a, .3f);
        canvas.Restore();
        painter.Put(StoryScene.BlankBook, 0, -8, .37f);
    }

    static SKPath Sky() => Arch(new SKRect(-150, -244, 150, -20), 130, 0);
}

/// <summary>A toy theatre that shows a still of a story.</summary>
sealed class ToyTheatre(VideoAndCaption? story) : Node
{
    static readonly SKRect area = new(-220, -250, 240, 30);

    protected override Node[] Nodes =>
        [
            new Prop(LayStage, area, Painting.WhenThereIsTime),
            .. story is { } shown
                ? (Node[])[new StoryStill(shown) { At = (0, -104), Size = (340, 208) }]
                : [],
            new Prop(LayCurtains, area, Painting.WhenThereIsTime),
        ];

    static void LayStage(SceneryPainter painter) =>
        painter.Piece(Box(-186, -222, 186, 0, 10), 0xd8935a, 0x84482e, .7f);

    static void LayCurtains(SceneryPainter painter)
    {
        var curtain = Hand(
            "M-172 -210 L-84 -210 C-92 -140 -124 -96 -150 -76 C-140 -50 -134 -26 -132 0 L-172 0 Z"
        );
        painter.Piece(curtain.Twin(0), 0xe8503a, 0x8a1a22, .6f);
        var frill = new SKPath();
        for (int i = 0; i < 8; i++)
            frill = frill.Add(Hand("M0 0 L48 0 L48 20 C48 44 0 44 0 20 Z", i * 48 - 192, -232));
        painter.Piece(frill, 0xff7a56, 0xb42c26, .5f);
        painter.Piece(Disc(176, -72, 40), 0xfffaf0, 0xefdcba, .6f);
        painter.Tint(Regular(177, -72, 24, 3, .14f, turn: 0), CoralLow);
    }
}
