/*
 * Checks the shared pieces that pages are built from by opening them in a test game and reading
 * back the nodes that result. A test builds its node, hands it to `game.Open`, and runs frames or
 * settles the layout where the result needs it before measuring or clicking. The first tests look
 * at marks and layout, and later ones at what clicks report. The page selector and the daily
 * reward depend on the player's data, so their tests create a TestAccount before the node.
 */
namespace Morvellan.Tests;

public sealed class PageKitTests : ScreenTest
{
    /// <summary>
    /// Pairs the marks to be seen with a factory for the piece. The factory runs inside the test,
    /// so the node is built after the test's own set-up and not while the cases are listed. Words
    /// must stand in alphabetical order, as in "dot lit", because the test sorts what it finds.
    /// </summary>
    public static TheoryData<string, Func<Node>> Pieces =>
        new()
        {
            { "", () => Reward(RewardState.Ahead) },
            { "dot lit", () => Reward(RewardState.Ready) },
            { "tick", () => Reward(RewardState.Taken) },
            { "padlock", () => Reward(RewardState.Locked) },
            { "", () => new QuestCountReward() },
            {
                "dot lit",
                () =>
                    new QuestCountReward { State = RewardState.Ready }
            },
            {
                "tick",
                () =>
                    new QuestCountReward { State = RewardState.Taken }
            },
            { "", () => new Pocket() },
            {
                "padlock",
                () =>
                    new Pocket { IsLocked = true }
            },
            {
                "key",
                () =>
                    new Pocket { IsLocked = true, BuyButton = { Active = true } }
            },
            {
                "crown",
                () =>
                    new Pocket { IsBoss = true }
            },
            {
                "plus",
                () =>
                    new Pocket { PutButton = { Active = true } }
            },
            {
                "swap",
                () =>
                    new Pocket
                    {
                        Picture = { Path = "Relic/Potato" },
                        PutButton = { Active = true },
                    }
            },
            { "", () => new Bookmark("sun", "Common/#Page") },
            {
                "padlock",
                () =>
                    new BarTab("sun", "Common/#Page") { IsLocked = true }
            },
            {
                "padlock",
                () =>
                    new Chip("sun", "Common/#Page") { IsLocked = true }
            },
            { "", () => Entry(CellState.Known) },
            { "?", () => Entry(CellState.Unseen) },
            { "padlock", () => Entry(CellState.Locked) },
            { "price", () => new Tile() },
            {
                "stamp",
                () =>
                    new Tile { Wrapping = RewardWrapping.Spent }
            },
        };

    sealed class Tile : ProductTile;

    static RewardCell Reward(RewardState state)
    {
        var cell = new RewardCell();
        cell.Show(state, new RewardLook("Goods/key", "Goods/key", "x20"));
        return cell;
    }

    static GridCell Entry(CellState state)
    {
        var cell = new GridCell();
        cell.Show(state, RewardWrapping.Spell);
        return cell;
    }

    [Theory]
    [MemberData(nameof(Pieces))]
    public void A_piece_of_a_page_is_marked_with_its_state(string marks, Func<Node> make)
    {
        var piece = make();
        piece.At = (540, 960);
        game.Open(piece);
        game.Run(.2f);

        // Turns a node into at most one word: the first matching arm wins, and OfType drops the
        // nulls of the rest. Repeats are kept, so two dots would read "dot dot" and fail a case
        // that expects one.
        var seen = piece
            .All<Node>()
            .Select(it =>
                it switch
                {
                    ListRow { IsLit: true } or LightRays => "lit",
                    RedDot => "dot",
                    TakenTick => "tick",
                    TierBadge { Tier: CardTier.Top } => "crown",
                    Stamp => "stamp",
                    PriceButton => "price",
                    Label { Text: "?" } => "?",
                    Picture { Path: "Goods/lock" } => "padlock",
                    Picture { Path: "Goods/ethericKey" } => "key",
                    Picture { Path: SlotButton.Put } => "plus",
                    Picture { Path: SlotButton.Swap } => "swap",
                    _ => null,
                }
            )
            .OfType<string>();
        // Sorting makes the result independent of the order of nodes in the tree.
        Assert.Equal(marks, string.Join(' ', seen.Order()));
    }

    public static TheoryData<Func<Node>> TabRows =>
        new(
            () => new TabBar(new("sun", "Common/#Page"), new("moon", "Common/#Page")),
            () => new InnerTabs(200, new("sun", "Common/#Page"), new("moon", "Common/#Page")),
            () =>
                new ChipRow(new("sun", "Common/#Page"), new("moon", "Common/#Page"))
                {
                    At = (540, 960),
                }
        );

    /// <summary>Each tab has news, which a dot on the corner of its icon tells.</summary>
    [Theory]
    [MemberData(nameof(TabRows))]
    public void The_open_tab_stands_out_and_keeps_its_marks(Func<Node> make)
    {
        var row = make();
        game.Open(row);
        TabToggle[] tabs = [.. row.All<TabToggle>()];
        // The dots are switched on by hand because their places are measured below.
        foreach (var tab in tabs)
            tab.Dot.Active = true;
        foreach (var open in tabs)
        {
            if (!open.IsOn)
                game.Click(open);
            game.Run(.5f);
            // The picture must differ in both width and colour, while for the label a difference
            // in either size or colour is enough.
            Assert.All(
                tabs.Where(it => it != open),
                it =>
                {
                    Assert.True(it.Picture.Width < open.Picture.Width);
                    Assert.NotEqual(open.Picture.Colour, it.Picture.Colour);
                    Assert.NotEqual(
                        (open.Label.TextSize, open.Label.Colour),
                        (it.Label.TextSize, it.Label.Colour)
                    );
                }
            );
            Assert.All(
                tabs,
                it =>
                {
                    // Offsets run from the middle of the icon, with down as positive. For a
                    // picture 100 wide, the dot must lie at least 30 to the right but within half
                    // the tab's width, and from 0 to 80 above, while the label's middle lies 50 to
                    // 90 below.
                    var icon = Headless.Middle(it.Picture);
                    var (right, down) = Headless.Middle(it.Dot) - icon;
                    float reach = it.Picture.Width;
                    Assert.InRange(right, .3f * reach, it.Width / 2);
                    Assert.InRange(down, -.8f * reach, 0);
                    Assert.InRange(Headless.Middle(it.Label).Y - icon.Y, .5f * reach, 90);
                }
            );
        }
    }

    /// <summary>A cell that leaves room for a heading.</summary>
    sealed class HeadedCell : RewardCell
    {
        public const float Room = 50;

        public HeadedCell() => HeadRoom = Room;
    }

    /// <summary>In a narrow cell, the amount stands below the picture, and in a wide one beside it.</summary>
    [Theory]
    [InlineData(228, 1)]
    [InlineData(228, 2)]
    [InlineData(360, 3)]
    [InlineData(460, 1)]
    [InlineData(460, 2)]
    public void Several_rewards_share_a_cell_and_each_has_its_amount(float width, int count)
    {
        // The first `count` goods are used, with amounts 10, 11 and 12, so a swapped pair would be
        // noticed.
        string[] goods = ["key", "stone", "runePiece"];
        var cell = new HeadedCell { At = (540, 960), Size = (width, 136 + HeadedCell.Room) };
        cell.Show(
            RewardState.Ahead,
            [.. goods.Take(count).Select((id, i) => RewardLook.Of(new(id, 10 + i)))]
        );
        game.Open(cell);
        game.Step();

        var all = SeenNode.All();
        var area = all.Find(it => it.Node == cell)!.Area;
        // Moves the top of the measured area below the heading, so that ink reaching into the head
        // room fails the Contains check.
        area.Top += HeadedCell.Room;
        SeenNode[] pictures = [.. all.Where(it => it.IsPicture)],
            amounts = [.. all.Where(it => it.IsText)];
        Assert.Equal(
            goods.Take(count).Select(id => $"Goods/{id}"),
            pictures.Select(it => ((Picture)it.Node).Path)
        );
        Assert.Equal(
            Enumerable.Range(10, count).Select(amount => $"x{amount}"),
            amounts.Select(it => ((Label)it.Node).Text)
        );
        Assert.All(pictures.Concat(amounts), it => Assert.True(area.Contains(it.Ink)));
        // Each reward has an equal column. At 360 wide with three rewards a column is 120, so the
        // second picture must start between 120 and 180, and its amount must end between 120 and
        // 240.
        float share = area.Width / count;
        Assert.All(
            pictures.Zip(amounts).Index(),
            it =>
            {
                var (picture, amount) = (it.Item.First.Ink, it.Item.Second.Ink);
                Assert.InRange(
                    picture.Left - area.Left,
                    it.Index * share,
                    (it.Index + .5f) * share
                );
                Assert.InRange(amount.Right - area.Left, it.Index * share, (it.Index + 1) * share);
                // The amount must clear the picture on one axis: wholly to its right, or starting
                // at most 8 units above its bottom edge.
                Assert.True(amount.Left > picture.Right || amount.Top > picture.Bottom - 8);
            }
        );
    }

    [Fact]
    public void A_locked_tab_reports_its_click_but_does_not_open()
    {
        var tabs = new InnerTabs(
            200,
            new("sun", "Common/#Page"),
            new("moon", "Common/#Page") { IsLocked = true },
            new("shop", "Common/#Page")
        );
        List<string> heard = [];
        tabs.Changed += index => heard.Add($"opened {index}");
        tabs.Tabs[1].Clicked += () => heard.Add("locked");
        game.Open(tabs);
        game.Step();

        // Clicks tabs 0, 1, 2 and then 2 again. Tab 0 adds nothing to the list, the locked tab
        // raises only Clicked, and the second click on tab 2 is not reported as another opening.
        foreach (var tab in tabs.Tabs.Append(tabs.Tabs[2]))
            game.Click(tab);

        Assert.Equal(["locked", "opened 2"], heard);
    }

    [Theory]
    [InlineData("en", .62f)]
    [InlineData("en", .59f)]
    [InlineData("ko", .59f)]
    public void Every_spell_name_fits_its_tile(string language, float scale)
    {
        Terms.Language = language;
        var tile = new SpellTile(scale);
        game.Open(tile);

        // The query is lazy, so its body runs inside the join below, one spell at a time on the
        // same tile. Settle stands between the new Id and the reading of IsCutOff, so the answer
        // belongs to the current spell.
        var cutOff = SpellManager.AllSpells.Where(id =>
        {
            tile.Id = id;
            tile.Settle();
            return tile.All<Label>().Any(label => label.IsCutOff);
        });

        // Comparing the joined ids instead of a count makes a failure name the spells that do not
        // fit.
        Assert.Equal("", string.Join(' ', cutOff));
    }

    [Fact]
    public void A_page_is_bought_and_keeps_its_name_through_an_edit_without_a_change()
    {
        _ = new TestAccount(game);
        var pages = ClientData.globalUserData.userBanData;
        var selector = new PageSelector();
        selector.Init(pages, editable: true);
        // The test itself answers the event of a new page with Reload, so that the drop-down can
        // reach the two options awaited below.
        selector.onPageAdded += selector.Reload;
        game.Open(selector);
        Open();

        game.Click(selector.AddButton);
        game.Click(WaitFor<PopupYesNo>().Find<MorvellanButton>()!);
        game.RunUntil(() => selector.Find<DropDown>()!.Options.Count == 2);
        game.Run(1);
        // Renames the page directly in the data, then opens the editor and confirms without
        // typing. The name looks partly like markup, and the drop-down must still return it whole.
        pages.pageNames[0] = "<b>Tea";
        game.Click(selector.EditButton);
        game.Press(Key.Enter);

        // Pages count from zero, so 1 chooses "Page 2".
        pages.currentPage = 1;
        selector.Reload();

        Assert.Equal(50, ClientData.KeysTotalAmount);
        var choice = selector.Find<DropDown>()!;
        Assert.Equal(["<b>Tea", "Page 2"], choice.Options.Select(option => option.Text));
        Assert.Equal("Page 2", choice.Chosen!.Text);
    }

    /// <summary>
    /// The wait is 10 x 60 x 1,000 = 600,000 milliseconds. After 598,500 there are 1.5 seconds
    /// left, shown as 00:01, and the button is shut. Once the wait is over the text depends on the
    /// count left, and at 0 the button stays shut.
    /// </summary>
    [Theory]
    [InlineData(2, 598_500, false, "00:01")]
    [InlineData(2, 600_000, true, "Take a gift")]
    [InlineData(1, 600_000, true, "Watch an advert")]
    [InlineData(0, 600_000, false, "Take")]
    public void The_daily_reward_waits_ten_minutes_after_an_advert(
        int left,
        long millisecondsAgo,
        bool isOpen,
        string text
    )
    {
        // The account is edited before the button is made. Counting the watch time back from now
        // keeps the cases independent of the clock.
        new TestAccount(game).Edit(account =>
            account.Set(
                "DailyRewardCount/RANDOM",
                new
                {
                    remainAdsCount = left,
                    lastDailyWatchTimeUTC = MorvellanCoreUtil.GetCurrentJavaTimeStampUTC()
                        - millisecondsAgo,
                }
            )
        );
        var button = new DailyRewardButton();

        game.Open(button);

        Assert.Equal((isOpen, text), (button.Interactable, button.Text));
    }
}
