using MorvellanServer;

namespace Morvellan.Tests;

partial class LobbyTests
{
    [Fact]
    public void A_gateway_run_has_exactly_what_was_chosen_in_the_lobby_also_after_a_restart()
    {
        int rune = RuneDef.GetKey("Rune_HP"),
            snack = SnackHoldings.IdOf((int)ESnack.EnhanceSpellCookie, 2);
        account.Edit(server =>
        {
            server.Runes.Add(rune, 3);
            server.Snacks.Add(snack);
            server.SetField("Ban", "", "maxSpellSlot", 1);
            server.SetField("Ban", "", "maxRelicSlot", 1);
        });
        EnterLobby(cleared: 101);
        PickItem[] spells = [.. DeckTests.Common(PickKind.Spells).Take(2)];
        var (startSpell, spell) = (spells[0], spells[1]);
        var relic = DeckTests.Common(PickKind.Relics).First();

        Turn("ViewLobby/#Tab_Deck");
        Pick(startSpell);
        game.Click(Lobby.Find<SlotButton>()!);
        Turn("Keyword/Exclusion_Title");
        Exclude(spell);
        Turn("Loadout/#Relics");
        Exclude(relic);
        Turn("Common/룬-스낵");
        game.Click(Lobby.All<RuneStone>().Single(it => it.State == Rune.EState.Normal));
        game.Click(Lobby.Find<RuneSlot>()!);
        Turn("Keyword/Snacks_Title");
        game.Click(Lobby.All<SnackIcon>().Single(it => it.State == Snack.EState.Normal));
        game.Click(Lobby.Find<SnackSlot>()!);
        Turn("ViewLobby/#Tab_Play");
        Click("Common/#Level6", "ViewLobby/#Enter", SetOut);
        var penalties = ChoosePenalties();
        Click(Next, SetOut);
        WaitForRun();
        AssertLoadout();

        Relaunch();
        Click("Common/#Level6", "ViewLobby/#Continue");
        WaitForRun();
        AssertLoadout();

        void AssertLoadout()
        {
            Assert.Equal(2, Player.GetGatewayLevel());
            Assert.Equal(penalties, Player.GetAllOptions());
            Assert.Equal((7, startSpell.key), (Player.Spells.Length, Player.Spells[3]));
            Assert.Equal([spell.key], Filled(PlayerJourney.GetBanSpellList()));
            Assert.Equal([relic.key], Filled(PlayerJourney.GetBanRelicList()));
            Assert.DoesNotContain(spell.id, PoolManager.CreatableSpells);
            Assert.DoesNotContain(relic.id, PoolManager.RemainRelics);
            Assert.Equal([(rune, 3, 0)], Player.Runes);
            Assert.Equal([snack], PlayerJourney.EquipSnacks.Where(id => id > 0));

            static IEnumerable<int> Filled(IEnumerable<int> slots) =>
                slots.Where(key => key != UserBanSlotData.Empty);
        }
    }

    /// <summary>
    /// Reaches the 48 points of level 2, and returns the options that the rows show.
    /// </summary>
    EOption[] ChoosePenalties()
    {
        game.RunUntil(PlayedRun.Shows<PopupDifficulty>);
        var list = PlayedRun.Popup!.Find<ListView<PenaltyRow>>()!;
        foreach (int row in (int[])[1, 2])
        {
            var cell = list.CellOf(row)!;
            var levels = cell.Find<ButtonGroup>()!;
            game.Click(cell.Find<TickBox>()!);
            for (int level = 1; level < 4; level++)
            {
                Vec2 place = ((level + .5f) * levels.Width / 4, levels.Height / 2);
                game.Click(levels.ToScreen.MapPoint(place));
                Assert.Equal((level, level), (cell.Item.Level, levels.On));
            }
        }
        Turn("PopupDifficulty/#GatewayScore");
        game.Click(list.CellOf(1)!.Find<ButtonGroup>()!);
        return
        [
            EOption.Base_Lv4,
            EOption.MaxHealth_Lv4,
            EOption.Health_Lv4,
            .. list.Shown.Select(row => row.Options[^1]),
        ];
    }

    void Turn(string tab)
    {
        game.Click(tab);
        game.Run(.5f, frame: .1f);
    }

    void Pick(PickItem item)
    {
        Lobby.Find<SearchField>()!.Text = Terms.Translate(item.name);
        game.Run(.5f, frame: .1f);
        game.Click(Lobby.All<Cell<PickItem>>().Single(cell => cell.Item == item));
    }

    void Exclude(PickItem item)
    {
        Pick(item);
        game.Click(Lobby.Find<BanSlot>()!.PutButton);
    }
}
