/*
 * Lays out the help as one page per topic: a window with a scene above, and rows of a picture and
 * a text below. The constructor builds the lasting frame once, with content as the place for a
 * page, and its buttons pass the neighbouring index to TurnTo. PageOf turns a Topic into nodes,
 * calling the topic's Scene function; three of the four scenes use Shelf to set out six captioned
 * things.
 */
namespace MorvellanUI;

partial class Help
{
    const float Wide = 888,
        WindowHeight = 520,
        RowHeight = 176;

    /// <summary>A scene above, and below it one picture for each paragraph.</summary>
    sealed record Topic(
        string Name,
        uint Light,
        uint Dark,
        Func<Node[]> Scene,
        params string[] Pictures
    );

    /// <summary>
    /// The position of a picture also selects its text: the third one of Orbs goes with
    /// Help/#Orbs_2. Reordering pictures therefore means reordering the terms as well.
    /// </summary>
    static readonly Topic[] topics =
    [
        new(
            "Orbs",
            0x3d7682,
            0x0e2737,
            Orbs,
            "Help/Bag",
            "Help/Hand",
            "Choice/Ether",
            "Menu/AutoEndTurn"
        ),
        new(
            "Spells",
            0x8a6ad0,
            0x262a62,
            Spells,
            "Choice/Spell",
            "Help/Cooldown",
            "Menu/ShowEnemyExplanation",
            "Choice/Strengthen"
        ),
        new(
            "Map",
            0x4f9a8c,
            0x123c54,
            Map,
            "Choice/Onward",
            "Choice/Mist",
            "Map/Elite",
            "Map/Lotus"
        ),
        new(
            "Account",
            0xc9705a,
            0x3a1f3c,
            Goods,
            "Goods/level",
            "Goods/stone",
            "Goods/key",
            "Menu/Link"
        ),
    ];

    readonly NoticePage page = new() { Size = (1008, 480) };
    /// <summary>
    /// Holds the window, a gap of 16 and four rows: 520 + 16 + 4 * 176 = 1240. A fifth picture in a
    /// topic would run past the end.
    /// </summary>
    readonly Node content = new()
    {
        Size = (Wide, WindowHeight + 16 + 4 * RowHeight),
        IgnoresInput = true,
    };
    readonly Button turn = new();
    readonly Label number = NoticePage.Text(28);
    readonly PaperButton back,
        next;

    public Help()
    {
        HidesOnOverlay = true;
        // The button fills the same holder as content, which ignores input, so a press on the page
        // goes to the button.
        turn.Fill();
        page.Body.Spacing = Vec2.Zero;
        page.Body.Add(new Node { Size = content.Size, Children = [content, turn] });
        content.At = content.Size / 2;
        page.Body.Add(number).Colour = TextQuiet;
        // The lambdas read index when pressed, not when created, so the handlers stay valid as the
        // pages turn.
        back = page.AddButton("Common/#Close", () => TurnTo(index - 1), isNext: false);
        next = page.AddButton("Help/#Next", () => TurnTo(index + 1));
    }

    protected override Node Page => page;

    /// <summary>
    /// Sky comes first in the window, so that the scene is painted over it. Adding half a row gives
    /// the middle of each paragraph: 624 for row 0, 800 for row 1.
    /// </summary>
    static Node PageOf(Topic topic) =>
        new()
        {
            Children =
            [
                new PictureWindow([new Sky(topic), .. topic.Scene()])
                {
                    At = (Wide / 2, WindowHeight / 2),
                    Size = (Wide, WindowHeight),
                },
                .. topic.Pictures.SelectMany(
                    (picture, row) =>
                        Paragraph(
                            picture,
                            $"Help/#{topic.Name}_{row}",
                            WindowHeight + 16 + (row + .5f) * RowHeight
                        )
                ),
            ],
        };

    static Node[] Paragraph(string picture, string term, float y) =>
        [
            new Picture(picture)
            {
                // The picture ends at 64 + 60 = 124. The text starts 28 further right and takes
                // the remaining 736 of the width.
                At = (64, y),
                Size = (120, 120),
                IsOnPage = true,
            },
            new Label
            {
                At = (152, y),
                Pivot = (0, .5f),
                Size = (Wide - 152, RowHeight - 8),
                TextSize = 31,
                MinSize = 28,
                LineHeight = 1.3f,
                Colour = Text,
                Align = (0, .5f),
                Term = term,
            },
        ];

    /// <summary>
    /// A width of 200 keeps captions 50 apart on the shelf, whose columns are 250 apart.
    /// </summary>
    static Label Caption(string name, Vec2 at) =>
        new()
        {
            At = at,
            Size = (200, 44),
            Face = Fonts.Label,
            TextSize = 30,
            MinSize = 28,
            Colour = Cream,
            Outline = 3,
            Align = Vec2.Half,
            Term = $"Help/#Caption_{name}",
        };

    /// <summary>Six things with their names, in two rows.</summary>
    static Node[] Shelf<T>(T[] things, Func<T, Node> show) =>
        [
            .. things.SelectMany(
                (thing, i) =>
                {
                    var node = show(thing);
                    // Integer division gives the row and the remainder the column. Thing 4 is in
                    // the middle of the second row, at (444, 352), with its caption at y = 456.
                    // This replaces any position set by show.
                    node.At = (Wide / 2 + (i % 3 - 1) * 250, 126 + i / 3 * 226);
                    // The caption's term is built from the thing's text, which for an enum is the
                    // member's name, so renaming TileFace.Forest would change the term looked up.
                    return new[] { node, Caption($"{thing}", node.At + (0, 104)) };
                }
            ),
        ];

    static Node[] Orbs() =>
        Shelf(
            [
                EElement.Red,
                EElement.Blue,
                EElement.Yellow,
                EElement.Purple,
                EElement.Rainbow,
                EElement.Grey,
            ],
            element => new Orb
            {
                Element = element,
                Size = (112, 112),
                Glow = .8f,
            }
        );

    /// <summary>
    /// Stands three cards in one row, at x = 188, 444 and 700, without the captions that Shelf
    /// would add.
    /// </summary>
    static Node[] Spells() =>
        [
            .. ((string[])["Fireball", "Shield", "Heal"]).Select(
                (id, i) =>
                    new Spell(CardForm.Narrow) { Id = id, At = (Wide / 2 + (i - 1) * 256, 272) }
            ),
        ];

    static Node[] Map() =>
        Shelf(
            [
                TileFace.Forest,
                TileFace.Field,
                TileFace.Treasure,
                TileFace.Lake,
                TileFace.Shop,
                TileFace.Elite,
            ],
            face => new Tile(face)
        );

    static Node[] Goods() =>
        Shelf(
            ["level", "stone", "key", "ethericKey", "runePiece", "bossAsh"],
            id => new Picture($"Goods/{id}") { Size = (144, 144), Halo = .6f }
        );

    sealed class Sky : Cutout
    {
        readonly Topic topic;

        public Sky(Topic topic)
        {
            this.topic = topic;
            Fill();
        }

        /// <summary>
        /// The name is enough as a key because it determines both colours.
        /// </summary>
        protected override object BitmapKey => topic.Name;

        protected override Painting Painting => Painting.InBackground;

        protected override void Paint(SKCanvas canvas)
        {
            // The radius of about 533 reaches just past the window's corners, some 515 from the
            // middle, so the dark colour is almost reached there.
            using var light = Paints.Radial(
                Width / 2,
                Height / 2,
                Width * .6f,
                Rgb(topic.Light),
                Rgb(topic.Dark)
            );
            canvas.DrawRect(Bounds, light);
        }
    }

    [Allows(LayoutFault.Overlap, "Its name stands on its lower edge")]
    sealed class Tile : Cutout
    {
        readonly TileFace face;

        public Tile(TileFace face) => (this.face, Size) = (face, (200, 200));

        /// <summary>
        /// The face alone is enough, since Paint fixes the act, light and variant.
        /// </summary>
        protected override object BitmapKey => face;

        /// <summary>
        /// The scaled tile has an area about 229 high, more than the 200 of this node, and needs
        /// the extra room.
        /// </summary>
        protected override float Margin => 40;

        protected override void Paint(SKCanvas canvas)
        {
            // TileArt paints around (0, 0), so the origin moves to the middle first. Scaling
            // afterwards keeps this shift in the node's own units.
            canvas.Translate(Width / 2, Height / 2 - 4);
            canvas.Scale(1.1f);
            // Reachable keeps the colours unfaded, as Far would mix them with the act's paper
            // tones.
            TileArt.Tile(ActTextures.Of(0), face, TileLight.Reachable, 0).Paint(canvas);
        }
    }
}
