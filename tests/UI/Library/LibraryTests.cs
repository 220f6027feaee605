namespace Morvellan.Tests;

public sealed class LibraryTests : ScreenTest
{
    LobbyLibrary Open(ELibraryTab tab) =>
        new TestAccount(game).OpenLobby(ELobbyPage.Library, (int)tab).lobbyLibrary;

    static T[] Shown<T>()
        where T : LibraryItem => [.. Playing.OnScreen<LibraryGrid<T>>().Single().Shown];

    void Choose(string term)
    {
        var choice = Playing
            .OnScreen<FilterChoice>()
            .Single(it => it.Options.Any(option => option.Term == term));
        choice.Value = choice.Options.ToList().FindIndex(option => option.Term == term);
        game.Step();
    }

    LibraryCell Search(string text)
    {
        Playing.OnScreen<SearchField>().Single().Text = text;
        game.Step();
        return Playing.OnScreen<LibraryCell>().FirstOrDefault()!;
    }

    [Theory]
    [InlineData("en")]
    [InlineData("ko")]
    public void Every_entry_shows_all_of_its_texts(string language)
    {
        var library = Open(ELibraryTab.Spells);
        Terms.Language = language;
        for (int difficulty = 0; difficulty <= 5; difficulty++)
            UnlockManager.UnlockDebug(UnlockManager.WinDifficulty, difficulty);
        UnlockManager.UnlockDebug(UnlockManager.WinGatewayLevel, 50);
        HashSet<string> faults = [];

        Read();
        Choose("Library/#Strengthened");
        Read();
        for (var tab = ELibraryTab.Relics; tab <= ELibraryTab.Monsters; tab++)
        {
            library.OnClickToggle((int)tab);
            Read();
        }

        Assert.True(faults.Count == 0, string.Join('\n', faults));

        void Read()
        {
            game.Step();
            var list = library.Find<ScrollArea>()!;
            for (float y = 0; y < list.ContentSize.Y; y += list.Height)
            {
                list.ScrollTo(new Vec2(0, y));
                game.Step();
                faults.UnionWith(
                    list.All<Label>()
                        .Where(label =>
                            label.IsCutOff || label.Text.Contains("{[") || label.Text.Contains("/#")
                        )
                        .Select(label => label.Text)
                );
            }
        }
    }

    [Fact]
    public void Spells_are_filtered_by_colour_and_form_and_locked_ones_come_last()
    {
        Open(ELibraryTab.Spells);
        var order = Shown<LibraryPageItem>()
            .Select(item => (item.State == CellState.Locked, item.Place))
            .ToArray();
        Assert.Equal(order.Order(), order);
        Assert.True(order[^1].Item1);
        Assert.DoesNotContain(
            Shown<LibraryPageItem>(),
            item => item.Id.Contains(SSpellInfo.Reinforced)
        );

        Choose("Loadout/#Passive");
        Choose("Library/#Strengthened");

        Assert.NotEmpty(Shown<LibraryPageItem>());
        Assert.All(
            Shown<LibraryPageItem>().Select(item => SpellManager.GetInfo(item.Id)),
            spell => Assert.Equal((ESpellType.Passive, 1), (spell.type, spell.rank))
        );
    }

    [Fact]
    public void A_relic_goes_from_locked_to_unseen_to_known()
    {
        var library = Open(ELibraryTab.Relics);
        var cell = Search("yellow PINWHEEL");
        Assert.Equal(
            ("Earned by winning a Dusk climb.", false),
            (cell.Text.Text, cell.IsTouchable)
        );

        UnlockManager.UnlockDebug(UnlockManager.WinDifficulty, 1);
        Choose("Library/#Hide");
        Assert.Equal("YellowPinwheel", Assert.Single(Shown<LibraryRelicItem>()).Id);
        Assert.EndsWith("\n\nEarned by winning a Dusk climb.", Markup.Plain(cell.Text.Text));

        library.Active = false;
        UnlockManager.MeetRelic("YellowPinwheel");
        library.Active = true;
        game.Step();
        Assert.Equal(CellState.Known, Search("yellow pinwheel").Item!.State);
    }

    [Theory]
    [InlineData(ELibraryTab.Relics, "Library/#Lock", "Goods/lock")]
    [InlineData(ELibraryTab.Relics, "Common/#Level6", "Gateway")]
    [InlineData(ELibraryTab.Monsters, "Enemy/#EnemyType_Elite", "Elite")]
    [InlineData(ELibraryTab.Monsters, "Enemy/#EnemyType_Boss", "Boss")]
    public void What_a_filter_lets_through_shows_why(ELibraryTab tab, string option, string mark)
    {
        var library = Open(tab);
        bool[] Marked() => [.. library.All<LibraryCell>().Select(it => SeenOn(it).Contains(mark))];
        Assert.Contains(false, Marked());

        Choose(option);

        Assert.DoesNotContain(false, Marked());
    }

    [Fact]
    public void A_gateway_badge_tells_which_level_it_stands_for()
    {
        var library = Open(ELibraryTab.Relics);
        Choose("Common/#Level6");
        var badge = library.Find<GatewayBadge>()!;

        game.Click(badge);
        game.Step();

        Assert.Contains(badge.Text, SeenOn(TooltipManager.Instance!));
    }

    /// <summary>A cell that is scrolled into view has shown another entry before.</summary>
    [Fact]
    public void An_entry_looks_the_same_in_a_used_cell_as_in_a_new_one()
    {
        var library = Open(ELibraryTab.Spells);
        UnlockManager.UnlockDebug(UnlockManager.WinDifficulty, 1);
        foreach (string monster in EnemyManager.AllEnemies.Where((_, i) => i % 3 > 0))
            UnlockManager.MeetMonster(monster);
        foreach (string relic in Relic.infos.Select(it => it.name).Where((_, i) => i % 3 > 0))
            UnlockManager.MeetRelic(relic);
        foreach (var met in SpecialEventManager.AllEvents.Where((_, i) => i % 3 > 0))
            UnlockManager.MeetEvent(met.EventName);
        for (var tab = ELibraryTab.Spells; tab <= ELibraryTab.Monsters; tab++)
        {
            library.OnClickToggle((int)tab);
            game.Step();
            var list = library.Find<ScrollArea>()!;
            foreach (float share in (float[])[.3f, .7f, 1, .5f])
            {
                list.ScrollTo((list.ContentSize - list.ViewportSize) * share);
                game.Step(2);
                LibraryCell[] used = [.. library.All<LibraryCell>()];
                LibraryCell[] anew = [.. used.Select(cell => new LibraryCell(cell.Width))];
                var scene = game.Open(anew);
                foreach (var (cell, other) in anew.Zip(used))
                    cell.Init(other.Item!);
                game.Step();
                foreach (var (cell, other) in anew.Zip(used))
                    Assert.Null(ShownScreen.Difference(ContentOf(other), ContentOf(cell)));
                Loop.Close(scene);
            }
        }

        static string[] ContentOf(Node cell) => ShownScreen.ContentOf(cell.All<Node>().Skip(1));
    }

    [Fact]
    public void Each_filter_of_a_tab_asks_something_else()
    {
        var library = Open(ELibraryTab.Spells);
        for (var tab = ELibraryTab.Spells; tab <= ELibraryTab.Monsters; tab++)
        {
            library.OnClickToggle((int)tab);
            game.Step();
            Assert.Distinct(library.All<FilterChoice>().Select(it => it.Options[^1].Term));
        }
    }

    [Fact]
    public void Each_charm_shows_the_icon_by_which_fights_know_it() =>
        Assert.All(
            Open(ELibraryTab.Buffs).All<LibraryCell>(),
            cell => Assert.StartsWith("Icon/", SeenOn(cell.All<BuffIcon>().Single()))
        );

    [Fact]
    public void A_spell_shows_what_it_costs_and_how_long_it_rests()
    {
        Open(ELibraryTab.Spells);
        var spell = SpellManager.infos.First(it =>
            it is { cooltime: > 1, rank: 0, dropType: EDropType.Low } && it.elements?.Length > 1
        );

        var cell = Search(Terms.Translate(spell.GetLocalizedNameTerm()));

        Assert.Equal(
            spell.elements!.Select(orb => orb.type),
            cell.All<Orb>().Select(orb => orb.Element)
        );
        Assert.Contains($" | {spell.cooltime}", SeenOn(cell));
    }

    [Fact]
    public void Relics_that_grow_with_the_account_show_their_number()
    {
        var account = new TestAccount(game);
        account.Edit(it =>
        {
            it.Set("exp", MorvellanGameUtil.LevelToExp(42));
            it.Set("lupReceived2", Enumerable.Range(2, 14).ToDictionary(i => $"{i}", _ => true));
        });
        account.OpenLobby(ELobbyPage.Library, (int)ELibraryTab.Relics);

        Assert.NotEqual(ClientData.BonusPower, ClientData.BonusResist);
        Assert.Equal($"{ClientData.BonusPower}", Search("Sharpened Pencil").Counter.Text);
        Assert.Equal($"{ClientData.BonusResist}", Search("Knitted Hat").Counter.Text);
    }

    [Fact]
    public void Each_tier_of_relics_has_a_paper_of_its_own()
    {
        Open(ELibraryTab.Relics);
        var papers = ((string[])["Low", "Mid", "Top", "Special"]).Select(tier =>
        {
            Choose($"Common/#Droptype_{tier}");
            return Assert.Single(Shown<LibraryRelicItem>().Select(it => it.Wrapping).Distinct());
        });

        Assert.Distinct(papers);
    }

    [Theory]
    [InlineData(ELibraryTab.Spells, "Drop a Thumbtack")]
    [InlineData(ELibraryTab.Relics, "Pocket Potato")]
    public void A_resting_mouse_explains_what_a_card_mentions(ELibraryTab tab, string name)
    {
        Open(tab);
        game.Move(Headless.Middle(Search(name)));
        game.Run(.5f);
        Assert.NotEmpty(Playing.OnScreen<TooltipBox>());
    }

    [Fact]
    public void The_search_reads_descriptions_in_the_current_language_and_may_find_nothing()
    {
        Open(ELibraryTab.Buffs);
        Choose("Library/#Debuffs");
        Search("burn damage");
        Assert.Contains(Shown<LibraryBuffItem>(), item => item.Id == nameof(EBuff.Poisoned));
        int found = Shown<LibraryBuffItem>().Length;
        game.Click(Playing.OnScreen<SearchField>().Single().Find<ClearButton>()!);
        game.Step();
        Assert.True(Shown<LibraryBuffItem>().Length > found);
        Search("burn damage");

        Terms.Language = "ko";
        game.Step();
        Assert.Single(Playing.OnScreen<EmptyState>());
        Search("화상 피해");
        Assert.Contains(Shown<LibraryBuffItem>(), item => item.Id == nameof(EBuff.Poisoned));
    }

    [Fact]
    public void A_page_that_is_left_keeps_the_search_and_a_tab_that_is_opened_forgets_it()
    {
        static string[] Ids() => [.. Shown<LibraryBuffItem>().Select(item => item.Id)];
        var library = Open(ELibraryTab.Buffs);
        string[] english = Ids();
        Search("burn damage");
        string[] found = Ids();

        library.Active = false;
        library.Active = true;
        game.Step();
        Assert.Equal(found, Ids());

        Terms.Language = "ko";
        library.Refresh();
        game.Step();
        string[] korean = Ids();
        Assert.Equal(english.Order(), korean.Order());
        Assert.NotEqual(english, korean);
    }

    [Fact]
    public void Only_an_event_that_was_met_can_be_read_again()
    {
        Open(ELibraryTab.Events);
        Choose("Library/#Challenge");
        Assert.Contains(Shown<LibraryEventItem>(), item => item.Id == "SnowSmith");
        UnlockManager.UnlockDebug(UnlockManager.WinDifficulty, 1);
        string title = SpecialEventManager.GetEvent("SnowSmith")!.GetTitleLoc();

        game.Click(Search(title));
        Assert.Empty(Playing.OnScreen<SpecialEventView>());
        UnlockManager.MeetEvent("SnowSmith");
        Search("");
        game.Click(Search(title));

        Assert.Equal("SnowSmith", WaitFor<SpecialEventView>().specialEvent!.EventName);
    }

    [Fact]
    public void A_monster_hides_its_level_and_health_until_it_is_met()
    {
        var library = Open(ELibraryTab.Monsters);
        var levels = Shown<LibraryMonsterItem>()
            .Select(it => EnemyManager.GetMonster(it.Id)!.Level);
        Assert.Equal(levels.Order(), levels);
        Choose("Enemy/#EnemyType_Boss");
        var cell = library.Find<LibraryCell>()!;
        var boss = EnemyManager.GetMonster(cell.Item!.Id)!;
        Assert.EndsWith("Lv. ? · HP: ?", cell.Facts.Text);
        int coloursOfShadow = ColoursIn(cell.Picture);

        UnlockManager.MeetMonster(boss.MonsterKey);
        cell.Init(cell.Item);
        Assert.True(ColoursIn(cell.Picture) > 2 * coloursOfShadow);

        Assert.Equal($"Boss\nLv.{boss.Level} · HP: {boss.Health.Max()}", cell.Facts.Text);
    }

    int ColoursIn(Node node)
    {
        game.Run(.5f, frame: .1f);
        using var image = game.Picture();
        using var pixels = SkiaSharp.SKBitmap.FromImage(image);
        var area = Screen.ToPixels.MapRect(node.ToScreen.MapRect(node.Bounds));
        var colours = new HashSet<(int, int, int)>();
        for (float x = area.Left; x < area.Right; x++)
        for (float y = area.Top; y < area.Bottom; y++)
            if (pixels.GetPixel((int)x, (int)y) is var pixel)
                colours.Add((pixel.Red / 16, pixel.Green / 16, pixel.Blue / 16));
        return colours.Count;
    }
}
