/*
 * Draws a still picture of the map screen from rows of letters, without a run. Tiles walks the
 * rows, asks Kind what a letter stands for and Place where it goes, and fills one node with
 * hexagons and another with standing pictures. The board then adds the boss, the danger line, the
 * mist and the bars around them at fixed points.
 */
namespace Morvellan.Gallery;

public static class Map
{
    /// <summary>
    /// The first string is row 0, the lowest on screen. Row r must hold r + 1 letters, since Tiles
    /// reads columns 0 to r and a shorter string would throw. A space marks a tile that is gone.
    /// </summary>
    static readonly string[] rows =
    [
        "x",
        "tx",
        "fxt",
        "l@ft",
        "s?fft",
        "ftte$f",
        "cf ftfl",
        " ft $fct",
        "   l  $  ",
    ];

    /// <summary>
    /// Shifts each row left by half a column per step up, which centres it on x 540: the four tiles
    /// of row 3 lie at -1.5, -.5, .5 and 1.5 columns. The float division keeps the halves.
    /// </summary>
    static Vec2 Place(int row, int column) =>
        (540 + (column - row / 2f) * HexTile.Column, 1556 - row * HexTile.Line);

    /// <summary>
    /// An empty picture means bare ground. The last arm takes 'f', the space and any unknown
    /// letter, so a mistyped letter becomes a meadow without complaint.
    /// </summary>
    static (TileGround Ground, string Picture, float Size) Kind(char letter) =>
        letter switch
        {
            't' => (TileGround.Forest, "Map/Pine", 80),
            'l' => (TileGround.Lake, "Map/Lotus", 76),
            's' => (TileGround.Shop, "Map/Shop", 88),
            '$' => (TileGround.Treasure, "Map/Chest", 80),
            'c' => (TileGround.Harbour, "Map/Boat", 82),
            'e' => (TileGround.Elite, "Map/Elite", 92),
            '?' => (TileGround.Event, "Map/Event", 72),
            'x' => (TileGround.Visited, "", 0),
            '@' => (TileGround.Here, "", 0),
            _ => (TileGround.Meadow, "", 0),
        };

    public static Node Tiles()
    {
        (int, int)[] reach = [(3, 0), (3, 2), (4, 1), (4, 2)];
        // Two nodes, so that the danger line can be listed between the tiles and their pictures.
        var (tiles, pictures) = (new Node { Name = "Tiles" }, new Node { Name = "Pictures" });
        // Goes from the far row to the near one, so lower tiles and pictures are added after those
        // behind them.
        for (int row = rows.Length - 1; row >= 0; row--)
        for (int column = 0; column <= row; column++)
        {
            char letter = rows[row][column];
            var (ground, picture, size) = Kind(letter);
            var place = Place(row, column);
            // Reachable are the neighbours of '@' at (3, 1) beside and above it. Grass gets a
            // number of its own per meadow, as row * 9 + column cannot repeat while columns stay
            // below 9.
            var tile = tiles.Add(
                new HexTile
                {
                    At = place,
                    Ground = ground,
                    State =
                        letter == ' ' ? TileState.Gone
                        : letter == '@' ? TileState.Plain
                        : reach.Contains((row, column)) ? TileState.Reachable
                        : TileState.Far,
                    Grass = letter == 'f' ? row * 9 + column : null,
                }
            );
            // Reads Lift from the finished tile, so the picture rises with it.
            if (picture != "")
                pictures.Add(
                    new StandingPicture(picture)
                    {
                        At = place + (0, 28 - tile.Lift),
                        Size = (size, size),
                    }
                );
        }
        // Must match the 'e' in rows. The danger line takes its tiles relative to this place: the
        // elite's own becomes (0, 0), and the other six are its neighbours.
        Vec2 elite = Place(5, 3);
        var watched = new DangerLine
        {
            At = elite,
            Size = (HexTile.Column, HexTile.Line),
            Tiles =
            [
                .. new[] { (5, 3), (5, 2), (5, 4), (6, 3), (4, 3), (6, 4), (4, 2) }.Select(place =>
                    Place(place.Item1, place.Item2) - elite
                ),
            ],
        };
        return new Board
        {
            Children =
            [
                new HexTile
                {
                    At = (540, 610),
                    Size = (227, 231),
                    Ground = TileGround.Boss,
                    Ring = Rgb(0xffb05a),
                    Thickness = 30,
                    State = TileState.Plain,
                },
                new StandingPicture("Map/Eagle") { At = (540, 648), Size = (270, 270) },
                tiles,
                watched,
                pictures,
                new Mist { At = (0, 1532) },
                new Ribbon
                {
                    At = (540, 258),
                    Text = "The Lantern Marsh",
                    TextSize = 44,
                },
                new RunBar(),
                new PaperButton
                {
                    At = (154, 1843),
                    Size = (260, 106),
                    Text = "Spells 14",
                    TextSize = 36,
                },
                new Slot
                {
                    At = (682, 1841),
                    Size = (748, 102),
                    Round = 22,
                },
                new Label
                {
                    At = (684, 1841),
                    Size = (700, 90),
                    TextSize = 28,
                    Align = (0, .5f),
                    Text = "Step on a lit tile. The black mist climbs one row with every move.",
                },
            ],
        };
    }
}
