using static MorvellanUI.LayerMotion;

namespace MorvellanUI;

/// <summary>
/// The skins that return every year: paper petals, leaves or snow that fall past the title's book
/// and the lobby's castle.
/// </summary>
public static class YearlySkins
{
    const float FallHeight = 700;

    static readonly SKPath petal = Hand("M0 16 C-18 4 -14 -16 0 -12 C14 -16 18 4 0 16 Z"),
        leaf = Hand("M0 -26 C18 -12 18 10 2 20 L3 32 L-3 32 L-2 20 C-18 10 -18 -12 0 -26 Z"),
        flake = Star(0, 0, 15, 6, .42f);

    static readonly Template petals = Falling(petal, [(0xffd8dc, 0xf29aa8), (0xfff0ee, 0xf6bcc4)]),
        leaves = Falling(leaf, [(0xffb84a, 0xc8601a), (0xf2704a, 0xa8301e), (0xf6d27a, 0xb8862a)]),
        snow = Falling(flake, [(0xffffff, 0xd4ecf6)]);

    /// <summary>
    /// Also covers the years beside this one, for a winter that has begun and a game that runs on.
    /// </summary>
    public static MorvellanSkin[] All =>
        [
            .. Enumerable
                .Range(WallClock.Now.Year - 1, 3)
                .SelectMany(year =>
                    (MorvellanSkin[])
                        [
                            Skin("Petals", petals, $"{year}-03-20", $"{year}-05-10"),
                            Skin("Leaves", leaves, $"{year}-09-20", $"{year}-11-20"),
                            Skin("Snow", snow, $"{year}-12-01", $"{year + 1}-02-20"),
                        ]
                ),
        ];

    static MorvellanSkin Skin(string id, Template falling, string first, string last) =>
        new(
            id,
            $"{first} 00:00:00 KST",
            $"{last} 23:59:59 KST",
            new Dictionary<string, Template> { ["Title"] = falling, ["Lobby"] = falling }
        );

    static Template Falling(SKPath scrap, (uint High, uint Low)[] papers)
    {
        var scenery = new Scenery(CastleBook.Colours, Lay);
        return () => new SceneryView(scenery);

        void Lay(SceneryPainter painter)
        {
            var random = new Random(4);
            for (int i = 0; i < 20; i++)
            {
                var (high, low) = papers[i % papers.Length];
                var piece = scrap
                    .Turned(random.Next(360))
                    .Moved(
                        random.Between(10, 1070),
                        random.Between(420, 1300),
                        random.Between(.7f, 1.3f)
                    );
                painter.Moving(
                    Fall(FallHeight, random.Between(14, 24)),
                    painter => painter.Piece(piece, high, low, .25f, 1)
                );
            }
        }
    }
}
