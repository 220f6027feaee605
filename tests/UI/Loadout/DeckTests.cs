using MorvellanServer;

namespace Morvellan.Tests;

public sealed class DeckTests : ScreenTest
{
    readonly TestAccount account;

    public DeckTests() => account = new(game, TestAccount.Rich);

    static PickGrid Grid => Playing.OnScreen<PickGrid>().Single();
    static BanSlot[] BanSlots => [.. Playing.OnScreen<BanSlot>()];
    static Exclusions Spells => new(PickKind.Spells);
    static Exclusions Relics => new(PickKind.Relics);

    /// <summary>The changeable start spell slots that offer their change button.</summary>
    static int[] Offered =>
        [
            .. Playing
                .OnScreen<StartSpellSlot>()
                .Skip(3)
                .Index()
                .Where(it => it.Item.Find<SlotButton>() != null)
                .Select(it => it.Index),
        ];

    static PickItem FirstCommon(PickKind kind, int skip = 0) => Common(kind).ElementAt(skip);

    /// <summary>What every slot takes.</summary>
    internal static IEnumerable<PickItem> Common(PickKind kind) =>
        new Exclusions(kind).Candidates.Where(item =>
            kind == PickKind.Spells
                ? SpellManager.GetInfo(item.id).dropType == EDropType.Low
                : item.type == (int)EDropType.Low
        );

    void SetClearLevel(int level)
    {
        string clears = $"/{ClientData.SeasonId}/ClearData";
        account.SignIn(server =>
            server.SetField("Season", clears, "highestClearedDifficulty", level)
        );
    }

    void OpenSlots(int count) =>
        account.Edit(server =>
        {
            server.SetField("Ban", "", "maxSpellSlot", count);
            server.SetField("Ban", "", "maxRelicSlot", count);
        });

    void Search(string text)
    {
        var field = Grid.Find<SearchField>()!;
        field.Text = "";
        game.Click(field);
        game.Type(text);
        game.Step(2);
    }

    Cell<PickItem> CellOf(PickItem item)
    {
        Search(Terms.Translate(item.name));
        return Grid.All<Cell<PickItem>>().Single(cell => cell.Item == item);
    }

    void Pick(PickItem item) => game.Click(CellOf(item));

    void Swap(int slot) =>
        game.Click(Playing.OnScreen<StartSpellSlot>().ElementAt(3 + slot).Find<SpellTile>()!);

    void Exclude(PickItem item, int slot)
    {
        Pick(item);
        game.Click(BanSlots[slot]);
    }

    static void AssertRunHas(PickItem startSpell, PickItem spell, PickItem relic)
    {
        Assert.Equal([1, 5, 331, 1, startSpell.key, 5, 5], Player.Spells);
        var pools = PoolManager.Serialize();
        Assert.DoesNotContain(pools.spellUnits, unit => unit.id == spell.key);
        Assert.DoesNotContain(pools.relicUnits, unit => unit.id == relic.key);
    }

    [Fact]
    public void A_run_after_a_restart_has_the_chosen_spells_and_lacks_what_is_excluded()
    {
        var (own, spell, relic) = (
            FirstCommon(PickKind.Spells),
            FirstCommon(PickKind.Spells, 1),
            FirstCommon(PickKind.Relics)
        );
        NewRun.Start(1, -1);
        Assert.Contains(spell.id, PoolManager.CreatableSpells);
        Assert.Contains(relic.id, PoolManager.RemainRelics);
        OpenSlots(2);
        var deck = account.OpenLobby(ELobbyPage.Deck).Find<LobbyDeck>()!;

        var reset = PlayedFight.ButtonOf(deck, "Loadout/#Reset");
        Assert.Equal((true, false), (Shows("0/4"), reset.Interactable));
        Pick(own);
        Swap(1);
        Assert.Equal((true, true), (Shows("1/4"), reset.Interactable));
        string[] shown = [.. deck.All<StartSpellSlot>().Select(slot => slot.Find<SpellTile>()!.Id)];
        deck.CurrentTab = LobbyDeck.BanTab;
        game.Step(2);
        Exclude(spell, 1);
        game.Click("Loadout/#Relics");
        Exclude(relic, 0);
        account.SignIn();
        NewRun.Start(1, -1);

        AssertRunHas(own, spell, relic);
        Assert.Equal(shown.Order(), Player.Spells.Select(SpellDef.GetKey).Order());
    }

    [Fact]
    public void The_popups_hand_their_choice_to_the_run_that_is_being_set_up()
    {
        var (own, spell, relic) = (
            FirstCommon(PickKind.Spells),
            FirstCommon(PickKind.Spells, 1),
            FirstCommon(PickKind.Relics)
        );
        OpenSlots(8);
        Open();
        NewRun.CreatePlayer(1, -1);
        int written = 0;

        ViewManager.Show<PopupStartSpell>().Written += () => written++;
        Assert.Equal(
            [Goods.Key, Goods.EthericKey],
            WaitFor<PopupStartSpell>().All<ConsumableViewer>().Select(it => it.ResourceID)
        );
        Pick(own);
        Swap(1);
        game.Click("Loadout/#Done");
        ViewManager.Show<PopupBan>().Written += () => written++;
        WaitFor<PopupBan>();
        Exclude(spell, 7);
        game.Click("Loadout/#Relics");
        Exclude(relic, 3);
        game.Click("Loadout/#Done");
        NewRun.Deal();

        AssertRunHas(own, spell, relic);
        Assert.Equal([spell.key], PlayerJourney.GetBanSpellList());
        Assert.Equal(2, written);
    }

    [Fact]
    public void Swaps_stay_within_the_allowance_and_the_copies_also_after_a_page_switch()
    {
        SetClearLevel(2);
        account.Edit(server => server.SetField("Spell", "", "maxPage", 2));
        var purple = StartSpells.Candidates.First(spell =>
            spell.type == (int)ESpellType.Passive + 1
        );
        StartSpells.userSpellData.pages[1].spells[3] = FirstCommon(PickKind.Spells).key;
        var panel = account.OpenLobby(ELobbyPage.Deck).Find<LobbyStartSpell>()!;

        Pick(PickItem.Of(SpellManager.GetInfo("Fireball")));
        Assert.Empty(Offered);
        Pick(purple);
        Assert.Equal([0, 1, 2, 3], Offered);
        // A second click deselects.
        var cell = Grid.All<Cell<PickItem>>().Single(it => it.Item == purple);
        game.Run(.5f);
        game.Click(cell);
        Assert.Empty(Offered);
        game.Click(cell);

        panel.Find<PageSelector>()!.OnValueChanged(1);
        Assert.Equal([3], Offered);
        Assert.False(StartSpells.Put(0, purple.key));
        Swap(3);
        Assert.Equal((0, "1/1"), (StartSpells.CopiesLeft(purple.key), panel.CountString));
        Swap(0);
        Assert.True(Playing.Says("as many of your choice as they can"));
        Pick(FirstCommon(PickKind.Spells));
        Swap(0);
        Assert.True(Playing.Says("No swap is left"));

        game.Click("Loadout/#Reset");
        account.SignIn();
        Assert.Equal(
            (1, 0),
            (StartSpells.userSpellData.currentPage, StartSpells.CurrentChangeCount)
        );
    }

    [Fact]
    public void A_grand_item_fits_boss_slots_only_and_stands_once_on_a_page()
    {
        OpenSlots(15);
        account.OpenLobby(ELobbyPage.Deck, LobbyDeck.BanTab);
        var grand = Spells.Candidates.First(spell => spell.isTop);

        Exclude(grand, 6);
        Assert.Equal(
            [13],
            BanSlots.Where(slot => slot.PutButton.Active).Select(slot => slot.index)
        );
        game.Click(BanSlots[0]);
        Assert.True(Playing.Says("Your choice is Grand."));
        game.Click(BanSlots[13].PutButton);
        Assert.Equal([grand.key], Spells.Keys);
        Assert.True(CellOf(grand).Find<SpellCellView>()!.ExcludedMark.Active);
        Assert.Equal(new(grand.key, true), Spells.Slots[13]);

        Pick(grand);
        Assert.Null(Grid.Selected);
        game.Click(BanSlots[13].ClearButton);
        Assert.Empty(Spells.Keys);
    }

    [Fact]
    public void An_earned_slot_opens_at_once_and_the_next_one_for_keys()
    {
        SetClearLevel(102);
        OpenSlots(0);
        account.OpenLobby(ELobbyPage.Deck, LobbyDeck.BanTab);
        long keys = ClientData.EthericKeys;

        game.Click("Icon/padlock-open");
        Assert.StartsWith("Spell exclusion slot", SeenOn(WaitFor<PopupNoticeGet>()));
        game.Press(Key.Escape);
        game.Run(.5f);
        game.Click(BanSlots[1].BuyButton);
        var question = WaitFor<PopupYesNo>();
        string level = question.Find<BanSlot>()!.Gateway.Text;
        Assert.Contains($"at Gateway {level}.", SeenOn(question));
        game.Click("Common/즉시개방");
        game.Run(.5f);

        Assert.Equal(
            (2, 0, keys - 100),
            (Spells.OpenCount, Relics.OpenCount, ClientData.EthericKeys)
        );
        Assert.Equal(2, BanSlots.Single(slot => slot.BuyButton.Active).index);
    }

    [Fact]
    public void A_bought_page_can_be_filled()
    {
        OpenSlots(1);
        var selector = account.OpenLobby(ELobbyPage.Deck, LobbyDeck.BanTab).Find<PageSelector>()!;
        int pages = Exclusions.userBanData.maxPage;

        game.Click(selector.AddButton);
        game.Click("PopupYesNo/#Buy");
        game.RunUntil(() => Exclusions.userBanData.maxPage > pages);
        // The old page stays open, so a notice says how to reach the new one.
        WaitFor<PopupNoticeGet>();
        game.Click("Common/#Close");
        game.Run(1);
        selector.OnValueChanged(pages);
        Exclude(FirstCommon(PickKind.Spells), 0);
        account.SignIn();

        Assert.Equal(pages, Exclusions.userBanData.currentPage);
        Assert.Equal([FirstCommon(PickKind.Spells).key], Spells.Keys);
    }

    [Fact]
    public void The_chosen_page_is_kept()
    {
        account.Edit(server => server.SetField("Spell", "", "maxPage", 2));
        account.OpenLobby(ELobbyPage.Deck).Find<PageSelector>()!.OnValueChanged(1);
        account.SignIn();
        Assert.Equal(1, StartSpells.userSpellData.currentPage);
    }

    [Fact]
    public void The_name_of_a_page_is_kept_unless_the_back_key_cancels_it()
    {
        var selector = account.OpenLobby(ELobbyPage.Deck).Find<PageSelector>()!;
        Rename("Embers", Key.Enter);
        Rename("As", Key.Escape);
        Assert.Equal("Embers", selector.Find<DropDown>()!.Chosen!.Text);
        account.SignIn();
        Assert.Equal("Embers", StartSpells.userSpellData.pageNames[0]);

        void Rename(string name, Key last)
        {
            game.Click(selector.EditButton);
            game.Type(name);
            game.Press(last);
        }
    }

    [Theory]
    [InlineData("en", "A MATCH")]
    [InlineData("ko", "성냥")]
    public void Search_and_stars_narrow_the_grid(string language, string typed)
    {
        Terms.Language = language;
        account.OpenLobby(ELobbyPage.Deck);
        var fireball = PickItem.Of(SpellManager.GetInfo("Fireball"));

        Search(typed);
        Assert.Contains(fireball, Grid.filteredSortedData);
        Search("zzz");
        Assert.NotNull(Grid.Find<EmptyState>());
        game.Click(CellOf(fireball).Find<FavouriteStar>()!);
        Search("");
        Grid.All<FilterChoice>().Last().Value = 1;
        Assert.Equal([fireball], Grid.filteredSortedData);

        account.SignIn();
        Assert.Equal([fireball.key], StartSpells.userSpellData.favorites);
    }

    [Fact]
    public void Each_tier_of_the_filter_leaves_the_relics_of_that_tier()
    {
        account.OpenLobby(ELobbyPage.Deck, LobbyDeck.BanTab);
        game.Click("Loadout/#Relics");
        var filter = Grid.Find<FilterChoice>()!;
        int all = Grid.filteredSortedData.Count,
            sum = 0;
        foreach (
            var (i, tier) in ((EDropType[])[EDropType.Low, EDropType.Mid, EDropType.Top]).Index()
        )
        {
            filter.Value = i + 1;
            game.Step();
            Assert.Equal(Terms.Translate($"Common/#Droptype_{tier}"), filter.Find<Label>()!.Text);
            sum += Grid.filteredSortedData.Count;
            Assert.All(
                Grid.filteredSortedData,
                relic => Assert.Equal(tier, RelicManager.GetInfo(relic.id).dropType)
            );
        }
        Assert.Equal(all, sum);
    }

    [Fact]
    public void Each_colour_of_the_filter_leaves_the_spells_of_that_colour()
    {
        account.OpenLobby(ELobbyPage.Deck);
        var filter = Grid.Find<FilterChoice>()!;
        int all = Grid.filteredSortedData.Count,
            sum = 0;
        foreach (var (i, colour) in ((string[])["Red", "Blue", "Yellow", "Purple"]).Index())
        {
            filter.Value = i + 1;
            game.Step();
            Assert.Contains(colour, filter.All<Label>().Select(it => it.Text));
            sum += Grid.filteredSortedData.Count;
            Assert.All(
                Grid.filteredSortedData,
                spell => Assert.Equal(colour, $"{SpellManager.GetInfo(spell.id).type.Element}")
            );
        }
        Assert.Equal(all, sum);
    }

    [Theory]
    [InlineData(
        0,
        102,
        "put it here: your climbs will not offer it. Grand ones fit only the slots"
    )]
    [InlineData(6, 102, "This slot takes Grand ones too.")]
    [InlineData(9, 102, "Free once you win a climb at Gateway ")]
    [InlineData(9, 150, "You have earned this slot.")]
    public void An_empty_slot_says_what_it_takes_or_what_opens_it(
        int slot,
        int clearLevel,
        string text
    )
    {
        SetClearLevel(clearLevel);
        OpenSlots(8);
        account.OpenLobby(ELobbyPage.Deck, LobbyDeck.BanTab);
        game.Click(BanSlots[slot]);
        Assert.True(Playing.Says(text));
    }

    [Fact]
    public void Only_what_is_excluded_fades_in_the_grid()
    {
        OpenSlots(8);
        account.OpenLobby(ELobbyPage.Deck, LobbyDeck.BanTab);
        Exclude(FirstCommon(PickKind.Spells), 0);
        AssertOneFades<SpellTile>();
        game.Click("Loadout/#Relics");
        Exclude(FirstCommon(PickKind.Relics), 0);
        AssertOneFades<Picture>();

        void AssertOneFades<T>()
            where T : Node
        {
            // First the grid still shows only what was searched for.
            Assert.Equal(1, Faded());
            Search("");
            Assert.Equal(1, Faded());

            static int Faded() =>
                Grid.All<Cell<PickItem>>()
                    .Count(cell => cell.All<T>().Any(it => it.Alpha is > 0 and < .9f));
        }
    }
}
