/*
 * Sets out the widgets of the lobby's pages on still boards, with states, texts and prices given
 * by hand, so that no account or game is needed. The public methods each return one board. Rows
 * that repeat come from the small makers at the end, which take an enum value or grade together
 * with its index and turn the index into a position. Values that need a method call, such as a
 * price or a shown state, are set before the widget joins its board.
 */
namespace Morvellan.Gallery;

/// <summary>The widgets of the lobby's pages in each of their states.</summary>
public static class PageKit
{
    /// <summary>
    /// Covers what a player picks from: tabs, pockets, filters and cells, with plain ones next to
    /// locked, dotted, chosen or starred ones.
    /// </summary>
    public static Node KitPickers()
    {
        // One plain tab, one locked and one with its dot lit, so the three can be compared in a
        // single bar.
        var tabs = new TabBar(
            new("envelope", "Pages/#Search"),
            new("shop", "Pages/#Search") { IsLocked = true },
            new("rune-stone", "Pages/#Search") { Dot = { Active = true } }
        );
        // The four pockets stand 148 apart and differ in one respect each: filled, for a boss,
        // locked by a gateway level, and locked but for sale. The grid cells come from the
        // CellState enum, so a new state gets its cell here without a change.
        return new Board
        {
            Children =
            [
                new PageStage(Horizon.Of(MoonAttic.Colours, 660)),
                new InnerTabs(
                    200,
                    new("rune-stone", "Pages/#Search"),
                    new("wrapped-sweet", "Pages/#Search") { Dot = { Active = true } }
                ),
                new Pocket
                {
                    At = (96, 690),
                    Picture = { Path = "Relic/Leaf" },
                    PutButton = { Active = true },
                },
                new Pocket
                {
                    At = (244, 690),
                    PutButton = { Active = true },
                    IsBoss = true,
                },
                new Pocket
                {
                    At = (392, 690),
                    IsLocked = true,
                    Gateway = { Level = 18 },
                },
                new Pocket
                {
                    At = (540, 690),
                    IsLocked = true,
                    BuyButton = { Active = true },
                },
                new PageLeaf(818),
                new Filters(898, new FilterChoice("Loadout/#AllColours"), new SearchField()),
                new SpellCellView
                {
                    At = (168, 1110),
                    IsChosen = true,
                    Tile = { Id = "BigFireball" },
                    Count = { Active = true, Text = "x3" },
                },
                new SpellCellView
                {
                    At = (416, 1110),
                    Star = { IsOn = true },
                    Tile = { Id = "FrozenShield" },
                },
                new RelicCellView { At = (640, 1110), Picture = { Path = "Relic/MoneyGun" } },
                .. Enum.GetValues<CellState>().Select(Cell),
                tabs,
            ],
        };
    }

    /// <summary>
    /// Covers what a player is given or can buy. SelectMany flattens the pairs that TrackRow
    /// returns, so each reward state adds its line and its cell straight to the board.
    /// </summary>
    public static Node KitRewards() =>
        new Board
        {
            Children =
            [
                new PageStage(Horizon.Of(LanternMarsh.Colours, 630)),
                new Podium(1)
                {
                    At = (190, 290),
                    Title = { Text = "Owlbright" },
                    Score = { Text = "14,320" },
                    Grade = { Text = "WS" },
                },
                Product(540, RewardWrapping.Sapphire),
                Product(888, RewardWrapping.Spent),
                new PrizeCard
                {
                    At = (500, 570),
                    Grade = 3,
                    Title = { Text = "Epic" },
                    Amount = { Text = "x3" },
                },
                new QuestCountReward
                {
                    At = (740, 540),
                    State = RewardState.Ready,
                    Goal = { Text = "30" },
                },
                new QuestCountReward
                {
                    At = (920, 540),
                    State = RewardState.Taken,
                    Goal = { Text = "20" },
                },
                new PageLeaf(730),
                new ChipRow(
                    new("sun", "Common/#Level0"),
                    new("moon", "Common/#Level5") { IsLocked = true }
                )
                {
                    At = (540, 830),
                },
                new ListRow
                {
                    At = (540, 970),
                    Children =
                    [
                        new Medallion { At = (62, 52), Picture = { Path = "Map/Fight" } },
                        new Progress(248) { At = (800, 52), Value = .6f },
                    ],
                },
                new Lane(RewardWrapping.Violet, 830)
                {
                    At = (290, 1050),
                    Title = { Text = "Free" },
                },
                .. Enum.GetValues<RewardState>().SelectMany(TrackRow),
                new EmptyState("Pages/#Search", "Pages/#Search") { At = (740, 1400) },
                new TimerLine { At = (740, 1760), Text = "07:42:10" },
            ],
        };

    /// <summary>What stands on boards, tracks and passes for a moment, or only for some players.</summary>
    public static Node KitPrizes()
    {
        // Made ahead of the board because SetPrice is a method and cannot be called inside the
        // initializer.
        var bundle = new ProductTile(isBundle: true)
        {
            At = (540, 1010),
            Title = { Text = "A box of gifts" },
            Seal = { Active = true, Text = "x5" },
        };
        bundle.Price.SetPrice(700, "stone");
        // Podium 3 is shown with nobody on it, and the pass offer appears twice, once to buy and
        // once owned. Their callbacks do nothing, as nobody clicks here.
        return new Board
        {
            Children =
            [
                new Podium(2) { At = (190, 250), Title = { Text = "Owlbright" } },
                new Podium(3) { At = (540, 250), IsTaken = false },
                .. Enumerable.Range(0, 5).Select(Prize),
                bundle,
                new PassOffer(static () => { }) { At = (260, 1240), IsOwned = false },
                new PassOffer(static () => { }) { At = (820, 1240), IsOwned = true },
                new RewardCard
                {
                    At = (190, 1500),
                    Picture = { Path = "Relic/Leaf" },
                    Title = { Text = "A relic" },
                    Note = { Text = "Common" },
                    Count = { Label = { Text = "3" } },
                },
                new PaperLantern
                {
                    At = (460, 1400),
                    IsLit = true,
                    Icon = { Path = "Icon/envelope" },
                    Label = { Text = "Letters" },
                },
                new RuneHexagon(isLit: true)
                {
                    At = (700, 1400),
                    Size = (160, 160),
                    Rune = "Rune_Attack|Rune_HP|Rune_Golden|Rune_Resist",
                    Rank = 4,
                },
                new ShieldValue { At = (900, 1400), Value = { Text = "12" } },
                new ChoiceButton
                {
                    At = (540, 1780),
                    Picture = { Path = "Relic/Leaf" },
                    Text = { Text = "Take the leaf" },
                    Detail = { Text = "It is still wet." },
                    Help = { Active = true },
                },
            ],
        };
    }

    /// <summary>Cards that an enemy denies, or that are used up, and marks that few players see.</summary>
    public static Node KitLostCards() =>
        new Board
        {
            Components = [new LocalizationGlobalParamsManager()],
            Children =
            [
                .. Enum.GetValues<CardForm>().SelectMany(LostCards),
                new Seal(100)
                {
                    At = (200, 1500),
                    Text = "WS",
                    Note = { Text = "now" },
                },
                new ElementButton(new(EElement.Blue, true)) { At = (660, 1500) },
            ],
        };

    /// <summary>
    /// Makes one column per card form, with the denied card above and the used-up one below. The
    /// cast gives the list a type, without which Select could not be called on it.
    /// </summary>
    static SpellCard[] LostCards(CardForm form, int i) =>
        [
            .. ((CardState[])[CardState.Denied, CardState.Gone]).Select(
                (state, line) =>
                {
                    // The first form gets 90 more room on its right: columns 0, 1 and 2 stand at
                    // 220, 540 and 770. The two lines lie at 340 and 960.
                    var card = new SpellCard
                    {
                        Form = form,
                        At = (220 + i * 230 + (i > 0 ? 90 : 0), 340 + line * 620),
                    };
                    // Show comes first, so that nothing it sets up can replace the state and value
                    // given next.
                    card.Show(new("Fireball"));
                    (card.State, card.StateValue.Text) = (state, "2");
                    return card;
                }
            ),
        ];

    /// <summary>
    /// Odd grades use the small card. Grades 0 to 4 run from x 130 to 950 and carry the amounts x2
    /// to x6.
    /// </summary>
    static PrizeCard Prize(int grade) =>
        new(isSmall: grade % 2 == 1)
        {
            At = (130 + grade * 205, 655),
            Grade = grade,
            Title = { Text = $"Grade {grade}" },
            Amount = { Text = $"x{grade + 2}" },
        };

    /// <summary>
    /// Places the cells 334 apart, the first three at 206, 540 and 874. Each is titled with the
    /// name of its state, which makes a wrong look easy to trace.
    /// </summary>
    static GridCell Cell(CellState state, int i)
    {
        var cell = new GridCell
        {
            At = (206 + i * 334, 1500),
            Picture = { Path = "Relic/FourLeafClover" },
            Title = { Text = $"{state}" },
            Text = { Text = "Win a climb at Midnight." },
        };
        // Called once the picture and texts are in place, so the state is applied to a filled
        // cell.
        cell.Show(state, RewardWrapping.Relic);
        return cell;
    }

    /// <summary>
    /// The caller chooses the place and the wrapping; the title, stamp and price are the same on
    /// each tile.
    /// </summary>
    static ProductTile Product(float x, RewardWrapping wrapping)
    {
        var tile = new ProductTile
        {
            At = (x, 220),
            Wrapping = wrapping,
            Title = { Text = "700 gems" },
            Stamp = { Text = "Bought" },
        };
        // The place also decides the size of the heap: the tile at 540 gets six pieces, the one at
        // 888 three. Moving a tile across 600 changes its picture.
        tile.Art.Add(new Heap("Goods/stone", x < 600 ? 6 : 3));
        // Marked as too dear by hand, since there is no account to compare the price with.
        tile.Price.SetPrice(1200, "key", isTooDear: true);
        return tile;
    }

    /// <summary>
    /// Returns a stretch of the track and the reward beside it, at the same height.
    /// </summary>
    static Node[] TrackRow(RewardState state, int i)
    {
        // The length equals the step between rows, so the stretches meet without a gap: rows 0 and
        // 1 lie at 1330 and 1486. Change both 156s together.
        var line = new TrackLine(156) { At = (100, 1330 + i * 156), IsFirst = i == 0 };
        // The second value starts at -1 and grows by one per row, so the rows pass through
        // negative, zero and positive: "11" with -1, "12" with 0, "13" with 1.
        line.Show($"{11 + i}", i - 1);
        var cell = new RewardCell { At = (290, line.At.Y) };
        cell.Show(state, RewardLook.Of(new("key", 100)));
        return [line, cell];
    }
}
