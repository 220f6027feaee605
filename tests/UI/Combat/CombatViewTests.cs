using SkiaSharp;

namespace Morvellan.Tests;

public sealed class CombatViewTests : ScreenTest
{
    public CombatViewTests() => EffectManager.gameSpeed = 3;

    /// <summary>Starts a fight against three monsters, with a Fireball that can be cast.</summary>
    PlayedFight Begin()
    {
        var fight = new PlayedFight(
            game,
            group: 4,
            stage: 15,
            spells: ["Fireball", "Fireball"]
        ).Begin();
        PlayedFight.Book.AddElement(SElement.red, 2, EElementCont.Drawed);
        PlayedFight.Book.RefreshSpells();
        game.Run(1);
        return fight;
    }

    [Theory]
    [InlineData("Common/#No", 1)]
    [InlineData("Common/#Yes", 2)]
    public void A_turn_with_a_castable_spell_ends_only_on_yes(string answer, int round)
    {
        var fight = Begin();
        game.Click("ViewCombat/#EndTurn");
        game.Click(answer);
        game.Run(1);
        fight.PlayUntil(() => fight.IsPlayersTurn);
        Assert.Equal(round, CombatData.RoundCounter);
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 2)]
    public void A_turn_ends_by_itself_only_if_the_player_wants_that(bool endsItself, int round)
    {
        var fight = Begin();
        PlayedFight.Book.DropOver(new Dictionary<EElement, int> { [EElement.Red] = 2 });
        fight.View.autoEndTurn = endsItself;
        game.Run(1);
        Assert.Equal(1, CombatData.RoundCounter);

        fight.Cast(PlayedFight.Book.Selected!, fight.Monsters[0]);
        game.RunUntil(() => CombatData.TotalUsedCount == 1 && fight.IsPlayersTurn);
        game.Run(10);

        Assert.Equal(round, CombatData.RoundCounter);
    }

    [Theory]
    [InlineData(0, "5 of 5 left", true)]
    [InlineData(5, "0 of 5 left", false)]
    public void The_bag_can_be_shaken_a_few_times_on_a_climb(int shaken, string left, bool canShake)
    {
        _ = new TestAccount(game);
        StartRun(new PlayerJourney());
        Open();
        ClientData.ResetRestartCounts(isGateway: false);
        for (int i = 0; i < shaken; i++)
            ClientData.CountRestart(false, hasNewSeed: true);

        ViewManager.Show<PopupRestartCombat>();
        var popup = WaitFor<PopupRestartCombat>();

        Assert.Contains(Texts, text => text.Contains(left));
        Assert.Equal(canShake, popup.Find<PaperToggle>()!.Interactable);
    }

    [Fact]
    public void Those_that_are_left_share_the_room_of_a_dead_monster()
    {
        var fight = Begin();
        float[] before = Places();
        fight.Monsters[0].Enemy.Health = 1;
        fight.Cast(PlayedFight.Book.Selected!, fight.Monsters[0]);
        game.RunUntil(() => fight.IsPlayersTurn && fight.Monsters.Length == 2);
        game.Run(1);

        float[] after = Places();
        Assert.Equal(Screen.Width / 2, before.Average(), 60f);
        Assert.Equal(Screen.Width / 2, after.Average(), 60f);
        Assert.True(after[1] - after[0] > before[2] - before[1] + 60);

        float[] Places() => [.. fight.Monsters.Select(it => Headless.Middle(it.Body).X)];
    }

    [Fact]
    public void The_players_picture_explains_all_buffs_of_the_player()
    {
        var fight = Begin();
        foreach (var buff in (EBuff[])[EBuff.Reflect, EBuff.Illumination])
            CharacterPlayer.Instance!.AddBuff(buff, 2, null);
        game.Run(.5f);

        game.Click(fight.View.Find<PlayerPortrait>()!);
        game.Run(.5f);

        var held = fight.View.Find<PlayerPanel>()!.All<BuffIcon>().ToArray();
        Assert.True(held.Length > 1);
        Assert.Equal(held.Length, TooltipManager.Instance!.All<TooltipBox>().Count());
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 2)]
    public void A_turn_ended_during_a_cast_ends_once_the_dropped_cards_are_cast(
        bool dropsAnother,
        int casts
    )
    {
        var fight = Begin();
        fight.View.endTurnWarning = false;
        PlayedFight.Book.AddElement(SElement.red, 4, EElementCont.Drawed);
        PlayedFight.Book.RefreshSpells();
        var cards = PlayedFight.Book.Spells;

        fight.Cast(cards[0], fight.Monsters[0]);
        if (dropsAnother)
            fight.Cast(cards[1], fight.Monsters[0]);
        game.Click(fight.EndTurn);
        if (!dropsAnother)
            fight.Cast(cards[1], fight.Monsters[0]);
        Assert.NotEqual(2, CombatData.TotalUsedCount);
        game.Run(1);
        fight.PlayUntil(() => fight.IsPlayersTurn);

        Assert.Equal((casts, 2), (CombatData.TotalUsedCount, CombatData.RoundCounter));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void A_spell_hits_the_monster_it_is_dropped_on(int target)
    {
        var fight = Begin();
        var monsters = fight.Monsters;
        int[] before = [.. monsters.Select(view => view.Enemy.Health)];

        fight.Cast(PlayedFight.Book.Selected!, monsters[target]);
        game.RunUntil(() => fight.IsPlayersTurn);

        Assert.Equal(
            [target],
            Enumerable.Range(0, 3).Where(i => monsters[i].Enemy.Health < before[i])
        );
    }

    /// <summary>The wounded monster takes more damage.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void A_card_in_hand_counts_what_it_would_do_to_the_monster_below_it(int wounded)
    {
        var fight = Begin();
        fight.Monsters[wounded].Enemy.AddBuff(EBuff.Wounded, 5, null);
        game.Press(game.PointAt(PlayedFight.Book.Selected!));
        foreach (int aimed in (int[])[1, 0, 2, 1])
        {
            game.Move(PlayedFight.Above(fight.Monsters[aimed]));
            game.Run(.2f);
            string text = string.Concat(
                fight.Hand.Ghost.Card.All<Label>().Select(label => label.Text)
            );
            Assert.Equal(aimed == wounded, text.Contains(">12<"));
        }
    }

    /// <summary>Two of the three monsters are far from the pointer.</summary>
    [Theory]
    [InlineData("Fireball", "..x", 1)]
    [InlineData("BigFireball", "xxx", 3)]
    [InlineData("Shield", "...", 1)]
    public void A_lifted_card_points_at_whomever_it_would_reach(
        string spell,
        string aimed,
        int arrows
    )
    {
        var fight = new PlayedFight(game, group: 4, stage: 15, spells: spell).Begin();
        foreach (var orb in (SElement[])[SElement.red, SElement.blue])
            PlayedFight.Book.AddElement(orb, 4, EElementCont.Drawed);
        PlayedFight.Book.RefreshSpells();
        game.Run(1);

        game.Press(game.PointAt(PlayedFight.Book.Spells[0]));
        game.Move((900, 1300));
        game.Run(.2f);
        Assert.Equal(("...", 0), Look());
        game.Move(PlayedFight.Above(fight.Monsters[2]));
        game.Run(.2f);
        Assert.Equal((aimed, arrows), Look());
        var card = AreaOf(fight.Hand.Ghost.Card);
        Assert.True(card.Left < Pointer.Position.X && card.Right > Pointer.Position.X);
        Assert.All(fight.Monsters, it => Assert.False(card.IntersectsWith(AreaOf(it.Body))));
        game.Move((900, 1300));
        game.Run(.2f);
        Assert.Equal(("...", 0), Look());

        (string, int) Look() =>
            (
                string.Concat(fight.Monsters.Select(it => it.IsAimedAt ? 'x' : '.')),
                fight.Hand.Ghost.All<PositionArrow>().Count()
            );
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(2, false)]
    [InlineData(2, true)]
    public void A_fight_takes_place_where_its_act_does(int act, bool isGateway)
    {
        var fight = new PlayedFight(game);
        PlayerJourney.StartAct(act);
        if (isGateway)
            Player.SetDifficulty(6, 3);
        var place = isGateway ? GreenDoor.Sceneries : ScenerySet.Acts[act];
        fight.View.StartCombat(CombatData.Instance!).Forget();
        game.Run(.5f);

        byte[] shown = Photograph(fight.View.Find<SceneryView>()!),
            expected = Photograph(fight.Screen.Add(new SceneryView(place.Behind)));
        // Nothing is left of the place of the fight before.
        Assert.Equal(2, fight.View.All<SceneryView>().Count());
        // Something always moves a little.
        Assert.InRange(shown.Zip(expected, (a, b) => Math.Abs(a - b)).Average(), 0, 2);

        byte[] Photograph(SceneryView scenery)
        {
            game.Step();
            using var pixels = SKBitmap.FromImage(scenery.Photograph(Screen.Window).Image);
            return pixels.Bytes;
        }
    }

    [Fact]
    public void The_back_key_puts_a_card_in_hand_back_at_once_and_opens_no_menu()
    {
        var fight = Begin();
        var card = game.PointAt(PlayedFight.Book.Selected!);
        // Until the drag begins, the back key would close this.
        TooltipManager.Explain(new() { keywords = { "Bag" } }, fight.Hand);
        game.Run(.5f);
        game.Press(card);
        game.Move(PlayedFight.Above(fight.Monsters[0]));
        Assert.True(fight.Hand.IsDragging);
        Keys.Press(Key.Escape);
        game.Run(1);
        Assert.False(fight.Hand.IsDragging);
        Assert.True(ViewManager.IsInFront(fight.View));
        Assert.Equal(0, CombatData.TotalUsedCount);
    }

    [Fact]
    public void A_card_dropped_during_a_cast_is_cast_next_or_returns()
    {
        var fight = Begin();
        var monster = fight.Monsters[0];
        int before = monster.Enemy.Health;
        PlayedFight.Book.AddSpells(["Fireball", "Shield"], EElementCont.Used);
        PlayedFight.Book.DropOver(new Dictionary<EElement, int> { [EElement.Red] = 4 });
        game.Run(1);
        var cards = PlayedFight.Book.Spells;

        foreach (var card in cards[..3])
            fight.Cast(card, monster);

        Assert.NotEqual(2, CombatData.TotalUsedCount);
        game.RunUntil(() => fight.IsPlayersTurn);
        game.Run(1);
        Assert.Equal(2, CombatData.TotalUsedCount);
        Assert.Equal(before - 14, monster.Enemy.Health);
        Assert.DoesNotContain(fight.Hand.LiftedCards.All<Spell>(), card => card.Active);
    }

    [Fact]
    public void A_card_whose_monster_dies_before_its_cast_hits_the_next_one()
    {
        var fight = Begin();
        var (dying, next) = (fight.Monsters[0], fight.Monsters[1].Enemy);
        dying.Enemy.Health = 1;
        int before = next.Health;
        PlayedFight.Book.AddElement(SElement.red, 4, EElementCont.Drawed);
        PlayedFight.Book.RefreshSpells();

        foreach (var card in PlayedFight.Book.Spells[..2])
            fight.Cast(card, dying);
        game.RunUntil(() => CombatData.TotalUsedCount == 2 && fight.IsPlayersTurn);

        Assert.True(next.Health < before);
    }

    [Fact]
    public void Damage_rises_as_a_number_over_whoever_took_it()
    {
        var fight = Begin();
        var body = Headless.Middle(fight.Monsters[2].Body);
        fight.View.Float(fight.Monsters[2].Enemy, EFloat.Damage, -7, "Common/#Common_HP");
        game.Run(.1f);
        var number = fight.View.All<Label>().Single(label => label.Text.StartsWith("-7"));
        Assert.InRange((Headless.Middle(number) - body).Length, 0, 100);
    }

    [Fact]
    public void A_number_shows_what_it_counts_and_is_soon_gone()
    {
        var fight = Begin();
        var enemy = fight.Monsters[1].Enemy;
        var looks = new HashSet<SKColor>();
        var sizes = new List<float>();
        foreach (
            var (style, amount, said) in new[]
            {
                (EFloat.Damage, -7, "-7\nBurn"),
                (EFloat.Heal, 0, "+0\nBurn"),
                (EFloat.ShieldAcquired, 6, "+6\nBurn"),
                (EFloat.Buff, 2, "+2 Burn"),
            }
        )
        {
            fight.View.Float(enemy, style, amount, "Buff/#Buff_Poisoned_Name");
            game.Run(.2f);
            var number = fight.View.Find<FloatingNumbers>()!.Find<Label>()!;
            Assert.Equal(
                said,
                System.Text.RegularExpressions.Regex.Replace(number.Text, "<.*?>", "")
            );
            Assert.True(looks.Add(number.Colour));
            sizes.Add(number.TextSize);
            var start = Headless.Middle(number);
            game.Run(.2f);
            Assert.True(Headless.Middle(number).Y < start.Y);
            game.Run(2);
            Assert.Null(fight.View.Find<FloatingNumbers>()!.Find<Label>());
        }
        // What matters most is the largest.
        Assert.Equal(sizes.OrderDescending(), sizes);
    }

    [Fact]
    public void A_choice_waits_while_the_menu_is_open()
    {
        new PlayedFight(game).Begin();
        ViewManager.Show<Menu>();
        _ = CombatView.Instance!.ChooseCards("", PlayedFight.Book.Spells, 1, 1).AsTask();
        game.Run(1);
        Assert.Empty(Playing.OnScreen<PopupSpellSelector>());
        game.Press(Key.Escape);
        WaitFor<PopupSpellSelector>();
    }

    [Fact]
    public void A_blotted_card_is_not_stacked_with_its_equals()
    {
        new PlayedFight(game, spells: ["Shield", "Fireball", "Fireball", "Fireball"]).Begin();
        var book = PlayedFight.Book;
        SpellCore[] cards = [.. book.Spells.Where(card => card.Id == "Fireball")];
        foreach (var card in cards)
            card.Cooltime = 2;
        book.DenySpell(cards[0], refresh: true);

        _ = CombatView.Instance!.ChooseCards("", cards, 1, 1).AsTask();
        var list = WaitFor<PopupSpellSelector>().Find<PopupSpellList>()!;
        game.Run(1);
        Assert.Contains("x2", Texts);
        Assert.Equal(
            [ESpellState.Denied, ESpellState.Cooling],
            list.Spells.Where(card => card.Active).Select(card => card.ShownState)
        );
    }

    [Fact]
    public void A_shield_can_be_dropped_on_the_player()
    {
        var fight = new PlayedFight(game, spells: ["Shield"]).Begin();
        var shield = PlayedFight.Book.Spells[0];

        game.Drag(game.PointAt(shield), Headless.Middle(fight.View.Find<PlayerPortrait>()!));
        fight.PlayUntil(() => fight.IsPlayersTurn);

        Assert.True(CharacterPlayer.Instance!.Shield > 0);
    }

    /// <summary>From the monster that has struck, onto the edge of the player's table.</summary>
    [Fact]
    public void What_a_blow_costs_falls_towards_the_player()
    {
        var fight = Begin();
        fight.View.endTurnWarning = false;
        var ways = new Dictionary<Label, (float From, float To)>();
        int before = Player.Health,
            washes = Washes(),
            mostWashes = 0;
        game.Stepped += () =>
        {
            mostWashes = Math.Max(mostWashes, Washes());
            foreach (var number in fight.View.Find<FloatingNumbers>()!.All<Label>())
                if (number is { Alpha: > 0, Text: ['-', ..] })
                {
                    var (x, y) = Headless.Middle(number);
                    Assert.InRange(x, 0, Screen.Width);
                    // A bare number would be read as the monster's own loss.
                    Assert.Equal("Sticker/hearts", number.Find<Picture>()!.Path);
                    ways[number] = (ways.GetValueOrDefault(number, (y, y)).Item1, y);
                }
        };

        game.Click(fight.EndTurn);
        fight.PlayUntil(() => CombatData.RoundCounter == 2 && fight.IsPlayersTurn);
        game.Run(2);

        Assert.NotEmpty(ways);
        Assert.All(ways.Values, way => Assert.True(way.To > way.From + 100));
        Assert.Equal(
            Player.Health - before,
            ways.Keys.Sum(number => int.Parse(number.Text.Split('\n')[0]))
        );
        // The screen has flashed.
        Assert.Equal((washes + 1, washes), (mostWashes, Washes()));

        int Washes() => fight.View.All<ColourWash>().Count();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_attack_flies_from_whoever_attacks(bool isPlayers)
    {
        var fight = Begin();
        Character player = CharacterPlayer.Instance!,
            monster = fight.Monsters[0].Enemy;
        var (from, to) = isPlayers ? (player, monster) : (monster, player);

        ICombatScreen.Current.PlayEffect("Attack", from, [to], default).AsTask().Forget();
        game.Step();
        var comet = fight.View.Find<EffectManager>()!.Find<Burst>()!;
        float start = comet.At.Y;
        game.Run(.05f);

        Assert.Equal(isPlayers, comet.At.Y < start);
    }

    [Theory]
    [InlineData("Attack", 1)]
    [InlineData("Damaged", -1)]
    [InlineData("Buff", -1)]
    public void A_monster_jumps_at_the_player_and_shrinks_back_from_a_hit(string reaction, int down)
    {
        var monster = Begin().Monsters[0];
        var puppet = monster.Find<MonsterPuppet>()!;
        var places = new List<float>();
        game.Stepped += () => places.Add(puppet.At.Y);

        monster.TriggerReaction(reaction, delay: .3f);
        game.Run(1.5f);

        Assert.Equal(down, Math.Sign(places.MaxBy(MathF.Abs)));
        Assert.Equal(0, puppet.At.Y, .01f);
    }

    [Fact]
    public void Each_kind_of_monster_is_introduced_before_the_first_turn()
    {
        var fight = new PlayedFight(game, group: 4, stage: 15);
        // A click that was meant for a notice does not skip the page.
        var notice = ViewManager.Show<PopupNoticeGet>("NoticeLose");
        notice.SetHealth(-3);
        game.Run(2);
        notice.Hide(instant: true);
        game.Step();
        game.Click(fight.View);
        game.Run(2);
        var kinds = fight.Monsters.Select(it => it.Enemy.characterId).Distinct().ToArray();
        Assert.Equal(
            kinds.Select(id => Terms.Translate($"Enemy/#Enemy_{id}_Description")),
            Introduced().Select(text => text.Split("<br>")[^1])
        );
        Assert.All(fight.Monsters, it => Assert.Null(it.Find<Bar>()));
        Assert.False(IsEndTurnSeen());
        foreach (var monster in fight.Monsters)
            Assert.Equal(
                Headless.Middle(monster.Body).X,
                SeenNode
                    .All()
                    .Single(it => it.IsText && it.Above.Any(on => on.Node == monster))
                    .Ink.MidX,
                15f
            );
        double dusk = Brightness();
        string asked = Guide();

        game.Click(fight.View);
        game.Run(2);
        Assert.Empty(Introduced());
        Assert.All(fight.Monsters, it => Assert.NotNull(it.Find<Bar>()));
        Assert.True(IsEndTurnSeen());
        Assert.InRange(dusk, 0, .95 * Brightness());

        // A fight that was left goes on.
        Assert.Equal("ViewCombat/#StartGuide", asked);
        fight.View.StartCombat(CombatData.Instance!).Forget();
        game.Run(2);
        Assert.Equal("ViewCombat/#GoOnGuide", Guide());

        string Guide() => fight.View.All<Label>().Single(it => it.Name == "CombatStartGuide").Term;

        bool IsEndTurnSeen() => SeenNode.All().Any(it => it.Node == fight.EndTurn && !it.IsGone);

        // Below the bars, with the monsters.
        double Brightness()
        {
            using var picture = game.Picture();
            using var pixels = SKBitmap.FromImage(picture);
            int tenth = pixels.Width * pixels.Height / 10;
            return pixels.Pixels[(2 * tenth)..(4 * tenth)].Average(it => it.Green);
        }

        IEnumerable<string> Introduced() =>
            fight
                .View.All<Label>()
                .Where(it => it.Term == "ViewCombat/#Introduction")
                .Select(it => it.Text);
    }

    [Fact]
    public void A_fight_begins_with_a_click_as_soon_as_its_page_asks_for_one()
    {
        var fight = new PlayedFight(game, group: 4, stage: 15);
        game.RunUntil(() => fight.View.All<Label>().Any(it => it.Name == "CombatStartGuide"));

        game.Press((540, 1400));
        game.Release((540, 1400));
        game.Run(.5f);
        Assert.All(fight.Monsters, it => Assert.False(it.ShowsName));
    }

    [Fact]
    public void A_click_on_something_else_does_not_begin_the_fight()
    {
        var fight = new PlayedFight(game, group: 4, stage: 15);
        game.Run(2);
        game.Click(TopView.Instance!.MenuButton);
        game.Run(1);
        game.Click("Common/#Close");
        game.Run(1);
        Assert.All(fight.Monsters, it => Assert.True(it.ShowsName));

        game.Click(fight.View);
        game.Run(1);
        Assert.All(fight.Monsters, it => Assert.False(it.ShowsName));
    }

    [Fact]
    public void Numbers_that_follow_each_other_do_not_overlap()
    {
        var fight = Begin();
        var enemy = fight.Monsters[1].Enemy;
        fight.View.Float(enemy, EFloat.Damage, -7, "Common/#Common_HP");
        fight.View.Float(enemy, EFloat.Damage, -8, "Common/#Common_HP");
        game.Run(.35f);
        var first = fight.View.All<Label>().Single(label => label.Text.StartsWith("-7"));
        var second = fight.View.All<Label>().Single(label => label.Text.StartsWith("-8"));
        Assert.Equal((1, 1), (first.Alpha, second.Alpha));
        Assert.InRange(
            Headless.Middle(second).Y - Headless.Middle(first).Y,
            .6f * first.TextSize,
            2 * first.TextSize
        );
    }

    [Fact]
    public void What_the_player_gains_is_named_in_the_window_and_beside_the_health()
    {
        var fight = Begin();
        var health = AreaOf(fight.View.Find<PlayerPanel>()!.Find<Bar>()!);
        var seen = new List<SKRect>();
        game.Stepped += () =>
            seen.AddRange(
                SeenNode
                    .All()
                    .Where(it => it.IsText && it.Node.FindAbove<FloatingNumbers>() != null)
                    .Select(it => it.Ink)
            );

        fight.View.Float(CharacterPlayer.Instance!, EFloat.Buff, 1, "Buff/#Buff_WristStrap_Name");
        game.Run(1);

        Assert.NotEmpty(seen);
        Assert.All(seen, it => Assert.True(it.Left >= 0 && !it.IntersectsWith(health)));
    }

    [Fact]
    public void The_blows_of_one_monster_can_be_read_side_by_side()
    {
        var fight = Begin();
        ICombatScreen.Current.TriggerReaction(fight.Monsters[2].Enemy, "Attack").AsTask().Forget();
        game.Run(.5f);
        for (int blow = 1; blow <= 3; blow++)
            fight.View.Float(
                CharacterPlayer.Instance!,
                EFloat.Damage,
                -10 - blow,
                "Common/#Common_HP"
            );
        game.Run(.6f);

        SKRect[] seen =
        [
            .. SeenNode
                .All()
                .Where(it => it is { IsText: true, Alpha: 1 })
                .Where(it => it.Node.FindAbove<FloatingNumbers>() != null)
                .Select(it => it.Ink),
        ];
        Assert.Equal(3, seen.Length);
        Assert.All(seen, it => Assert.Equal(seen[0].MidY, it.MidY, 3f));
        foreach (var (older, newer) in seen.Zip(seen.Skip(1)))
            Assert.InRange(newer.Left - older.Right, 0, 150);
    }

    [Fact]
    public void Cards_that_wait_for_their_cast_lie_small_beside_each_other()
    {
        var fight = Begin();
        PlayedFight.Book.AddSpells(["Fireball", "Fireball"], EElementCont.Used);
        PlayedFight.Book.AddElement(SElement.red, 6, EElementCont.Drawed);
        PlayedFight.Book.RefreshSpells();
        game.Run(1);
        EffectManager.gameSpeed = 1;
        foreach (var card in PlayedFight.Book.Spells[..3])
            fight.Cast(card, fight.Monsters[0]);
        game.Run(.25f);

        SKRect[] waiting =
        [
            .. fight
                .Hand.LiftedCards.All<GhostSpell>()
                .Where(it => it.IsCast && it.Card.Scale.X < .5f)
                .Select(it => AreaOf(it.Card))
                .OrderBy(it => it.Left),
        ];
        Assert.Equal(2, waiting.Length);
        Assert.True(Screen.Window.Contains(waiting[0]) && Screen.Window.Contains(waiting[1]));
        Assert.InRange(waiting[1].Left - waiting[0].Left, waiting[0].Width / 2, Screen.Width / 2);
    }

    [Fact]
    public void The_hand_lies_lower_and_glows_no_more_while_the_monsters_act()
    {
        var fight = Begin();
        fight.View.endTurnWarning = false;
        var (place, light) = Look();
        Assert.True(light > 0);

        game.Click(fight.EndTurn);
        game.Run(.7f);
        Assert.False(fight.IsPlayersTurn);
        Assert.True(Look().Place > place + 10);
        Assert.Equal(0, Look().Light);

        (float Place, float Light) Look() =>
            (
                fight.Hand.GetSelectedViewHolder()!.At.Y,
                fight.Hand.All<CardLight>().Max(it => it.Alpha)
            );
    }

    [Fact]
    public void A_spell_with_nothing_to_choose_from_waits_until_its_notice_is_closed()
    {
        var refusal = Begin().View.Refuse().AsTask();
        WaitFor<PopupNoticeNo>();
        Assert.False(refusal.IsCompleted);
        game.Click("Common/#Close");
        game.RunUntil(() => refusal.IsCompletedSuccessfully);
    }

    [Fact]
    public void A_fight_can_be_left_in_the_frame_of_a_move()
    {
        var fight = Begin();
        fight.View.CancelMove();
        fight.View.StopCombat();
        Assert.Null(Combat.Current);
    }

    /// <summary>
    /// A boss, which is broader than its two companions. However many tooltips there are, they keep
    /// their size. They rather cover monsters than the hand.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void Monsters_stand_inside_the_screen_and_their_tooltips_are_readable_above_the_hand(
        int buffs
    )
    {
        var fight = new PlayedFight(game, EStageType.JourneyBoss, 0, 1).Begin();
        foreach (var buff in BuffManager.AllBuffs.Skip(3).Take(buffs))
        foreach (var monster in fight.Monsters)
            monster.Enemy.AddBuff(buff, 2, null);
        game.Run(1);
        foreach (var monster in fight.Monsters)
        {
            Assert.InRange(AreaOf(monster.Whole).Left, 0, Screen.Width - monster.Whole.Width);

            game.Move(Headless.Middle(monster.Body));
            game.Run(.5f);

            var boxes = TooltipManager.Instance!.All<TooltipBox>().Select(AreaOf).ToArray();
            Assert.NotEmpty(boxes);
            Assert.All(boxes, box => Assert.True(Screen.Window.Contains(box) && box.Width > 419));
            if (buffs == 0)
                Assert.DoesNotContain(boxes, box => box.IntersectsWith(AreaOf(fight.Hand)));
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    [InlineData(7)]
    public void The_notes_of_a_card_leave_the_monsters_plans_in_view(int place)
    {
        string[] spells = [.. Enumerable.Repeat("DefaultScaldAttack", 8)];
        var fight = new PlayedFight(game, spells: spells).Begin();
        game.PointAt(PlayedFight.Book.Spells[place]);
        game.Run(1);

        var notes = TooltipManager.Instance!.All<TooltipBox>().Select(AreaOf).ToArray();
        Assert.Equal(2, notes.Length);
        foreach (var plan in fight.View.All<EnemyIntention>())
            Assert.DoesNotContain(notes, note => note.Contains(Headless.Middle(plan)));
    }

    /// <summary>A card is lifted by a drag or by a click.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_notes_of_a_card_leave_health_and_shield_in_view_and_go_when_it_is_lifted(
        bool isHeld
    )
    {
        var fight = new PlayedFight(
            game,
            group: 0,
            stage: 0,
            spells: ["DefaultScaldAttack"]
        ).Begin();
        PlayedFight.Book.AddElement(SElement.red, 2, EElementCont.Drawed);
        PlayedFight.Book.AddElement(SElement.blue, 1, EElementCont.Drawed);
        CharacterPlayer.Instance!.Shield = 5;
        var place = game.PointAt(PlayedFight.Book.Spells[0]);
        game.Run(1);
        var notes = TooltipManager.Instance!.All<TooltipBox>().Select(AreaOf).ToArray();
        Assert.Equal(2, notes.Length);
        Node[] kept =
        [
            fight.View.Find<PlayerPanel>()!.Shield,
            .. fight.Monsters.Select(monster => monster.Find<Bar>()!),
        ];
        Assert.All(kept, it => Assert.DoesNotContain(notes, AreaOf(it).IntersectsWith));

        game.Press(place);
        if (!isHeld)
            game.Release(place);
        game.Move(PlayedFight.Above(fight.Monsters[0]));
        game.Run(1);
        Assert.True(fight.Monsters[0].IsAimedAt);
        Assert.Empty(TooltipManager.Instance!.All<TooltipBox>());
    }

    static SKRect AreaOf(Node node) => node.ToScreen.MapRect(node.Bounds);

    [Fact]
    public void However_many_buffs_a_monster_has_they_stay_above_the_players_health()
    {
        var fight = Begin();
        var monster = fight.Monsters[0];
        float edge = AreaOf(fight.View.Find<PlayerPanel>()!.Health).Top;
        foreach (var buff in BuffManager.AllBuffs.Skip(3).Take(20))
        {
            monster.Enemy.AddBuff(buff, 1, null);
            game.Step(2);
            var icons = monster.All<BuffIcon>().ToArray();
            var tip = TooltipBox
                .For(TooltipManager.GetTooltipInfo(icons[^1]), false, false)
                .Single();
            Assert.Equal(icons[^1].Value.Text, tip.Find<BuffIcon>()!.Value.Text);
            Assert.Equal(monster.Enemy.HeldBuffs.Count, icons.Length);
            Assert.True(icons.Max(icon => AreaOf(icon).Bottom) < edge);
        }
    }

    [Theory]
    [InlineData(EStageType.Journey, "Start", "End")]
    [InlineData(EStageType.JourneyElite, "StartElite", "EndElite")]
    [InlineData(EStageType.JourneyBoss, "StartBoss", "EndBoss")]
    public void A_fight_is_announced_as_what_it_is(EStageType type, string start, string end)
    {
        var announced = new HashSet<string>();
        game.Stepped += () =>
            announced.UnionWith(
                Playing.OnScreen<TurnBanner>().Select(it => it.All<Label>().First().Term)
            );
        var fight = new PlayedFight(game, type).Begin();
        foreach (var enemy in Combat.Current!.EnemyCamp.Characters.ToArray())
            enemy.Health = 1;
        PlayedRun.Strengthen();
        fight.Finish();

        Assert.Equal(
            [$"ViewCombat/#{end}", $"ViewCombat/#{start}"],
            announced.Where(term => term.Contains("#Start") || term.Contains("#End")).Order()
        );
    }

    [Fact]
    public void Each_turn_says_whose_it_is_and_which_round()
    {
        var said = new List<string>();
        game.Stepped += () =>
            said.AddRange(Playing.OnScreen<TurnBanner>().Select(SeenOn).Except(said));
        var fight = Begin();
        fight.View.endTurnWarning = false;
        game.Click(fight.EndTurn);
        fight.PlayUntil(() => CombatData.RoundCounter == 2 && fight.IsPlayersTurn);

        Assert.Equal(
            ["A fight", "Your turn | 1st turn", "Their turn", "Your turn | 2nd turn"],
            said
        );
        Assert.Equal("End turn | Round 2", SeenOn(fight.EndTurn));
    }

    [Fact]
    public void Whatever_stands_below_a_fight_explains_itself_to_a_resting_mouse()
    {
        var fight = Begin();
        CharacterPlayer.Instance!.Shield = 5;
        game.Run(.5f);
        (Node, string)[] things =
        [
            .. "Draw Keep Bag Spent Shortcuts EndTurn".Split(' ').Select(id => (Captioned(id), id)),
            (IconButton("Icon/spell-book"), "SpellList"),
            (IconButton("Icon/backward-time"), "Restart"),
            (fight.View.Find<DrawnOrbs>()!, "DrawnOrbs"),
            (fight.View.Find<PlayerPanel>()!.Health, "Health"),
        ];
        foreach (var (thing, id) in things)
            Assert.Equal(Terms.Translate($"Keyword/{id}_Title"), TitleOver(thing));
        Assert.Equal("Shield", TitleOver(fight.View.Find<PlayerPanel>()!.Find<ShieldValue>()!));

        Node Captioned(string id) =>
            fight.View.All<Label>().Single(label => label.Term == $"ViewCombat/#{id}");

        Node IconButton(string icon) =>
            fight.View.All<RoundButton>().Single(button => button.Icon == icon);

        string? TitleOver(Node thing)
        {
            game.Move((540, 300));
            game.Run(.3f);
            game.Move(Headless.Middle(thing));
            game.Run(.7f);
            return TooltipManager.Instance!.Find<TooltipBox>()?.Find<Label>()!.Text;
        }
    }

    [Theory]
    [InlineData(EStageType.Journey, 4, 15)]
    [InlineData(EStageType.JourneyBoss, 0, 1)]
    public void A_monsters_plans_stand_above_it_and_its_state_below(
        EStageType type,
        int group,
        int stage
    )
    {
        var fight = new PlayedFight(game, type, group, stage).Begin();
        foreach (var monster in fight.Monsters)
        {
            monster.Enemy.Shield = 12;
            monster.Enemy.AddBuff(EBuff.Reflect, 2, null);
        }
        game.Run(1);
        foreach (var monster in fight.Monsters)
        {
            var (body, health, shield) = (
                AreaOf(monster.Body),
                AreaOf(monster.Find<Bar>()!),
                AreaOf(monster.Find<ShieldValue>()!)
            );
            Assert.All(
                monster.All<EnemyIntention>().Select(AreaOf),
                plan => Assert.True(plan.MidY < body.Top && MathF.Abs(plan.MidX - body.MidX) < 150)
            );
            Assert.True(health.Top > body.MidY && MathF.Abs(health.MidX - body.MidX) < 40);
            // The shield covers the end of the health that it protects.
            Assert.True(shield.IntersectsWith(health) && shield.Left < health.Left);
            Assert.InRange(shield.MidY, health.Top, health.Bottom);
            Assert.All(
                monster.All<BuffIcon>().Select(AreaOf),
                buff => Assert.True(buff.Top >= health.Bottom)
            );
        }
    }

    [Fact]
    public void A_monster_explains_the_buffs_that_it_has_and_its_plan_only_their_kind()
    {
        var monster = new PlayedFight(game, EStageType.JourneyElite).Begin().Monsters[0];
        monster.Enemy.AddBuff(EBuff.Illumination, 2, null);
        game.Run(1);
        Assert.Equal(["2"], PointsOver(monster.Body));
        Assert.Equal([], PointsOver(monster.All<EnemyIntention>().Last()));
        Assert.Single(TooltipManager.Instance!.All<TooltipBox>());

        string[] PointsOver(Node thing)
        {
            game.Move(Headless.Middle(thing));
            game.Run(1);
            return [.. TooltipManager.Instance!.All<BuffIcon>().Select(it => it.Value.Text)];
        }
    }

    [Theory]
    [InlineData(EBuff.Demonized, true)]
    [InlineData(EBuff.SteelDemon, true)]
    [InlineData(EBuff.GiantDemon, true)]
    [InlineData(EBuff.PiercingDemon, true)]
    [InlineData(EBuff.Reflect, false)]
    public void Light_surrounds_only_a_mist_touched_monster(EBuff buff, bool isLit)
    {
        var monster = Begin().Monsters[0];
        monster.Enemy.AddBuff(buff, 1, null);
        game.Run(.2f);
        Assert.Equal(isLit, monster.Find<LightRays>() != null);
    }

    [Fact]
    public void A_monster_with_a_second_life_flashes_and_looks_furious()
    {
        var monster = Begin().Monsters[0];
        var puppet = monster.Find<MonsterPuppet>()!;
        float flash = 0;
        game.Stepped += () => flash = MathF.Max(flash, puppet.Flash.Alpha);
        monster.UpdatePhaseVisualSmooth(1);
        game.Run(2);
        Assert.Equal((true, 0, Vec2.One), (puppet.IsFurious, puppet.Flash.Alpha, puppet.Scale));
        Assert.True(flash > .5f);
    }

    /// <summary>With new orbs, the first turn can be begun again as well.</summary>
    [Theory]
    [InlineData(0, 1, true)]
    [InlineData(5, 1, false)]
    [InlineData(5, 2, true)]
    public void A_fight_can_begin_again_once_that_would_change_anything(
        int shaken,
        int round,
        bool canRestart
    )
    {
        _ = new TestAccount(game);
        ClientData.ResetRestartCounts(isGateway: false);
        for (int i = 0; i < shaken; i++)
            ClientData.CountRestart(false, hasNewSeed: true);
        var fight = Begin();
        fight.View.endTurnWarning = false;
        if (round > 1)
            game.Click(fight.EndTurn);
        fight.PlayUntil(() => CombatData.RoundCounter == round && fight.IsPlayersTurn);
        Assert.Equal(
            canRestart,
            fight.View.All<RoundButton>().Single(it => it.Icon == "Icon/backward-time").Interactable
        );
    }

    [Fact]
    public void A_card_that_was_only_looked_at_is_not_selected_afterwards()
    {
        Begin();
        var selected = PlayedFight.Book.Selected!;
        var other = PlayedFight.Book.Spells.First(card => card != selected);
        game.PointAt(other);
        game.Run(.5f);
        Assert.Same(other, PlayedFight.Book.Selected);

        game.Move((540, 700));
        game.Run(.5f);
        Assert.Same(selected, PlayedFight.Book.Selected);
    }

    [Fact]
    public void Each_plan_is_shown_until_its_monster_acts()
    {
        var fight = Begin();
        fight.View.endTurnWarning = false;
        var plans = new List<int> { Plans() };
        Assert.DoesNotContain(
            0,
            fight.Monsters.Select(monster => monster.All<EnemyIntention>().Count())
        );

        game.Click(fight.EndTurn);
        fight.PlayUntil(() =>
        {
            plans.Add(Plans());
            return CombatData.RoundCounter > 1;
        });

        Assert.Equal(0, plans.Min());
        Assert.True(plans.Distinct().Count() > 2);

        int Plans() => fight.View.All<EnemyIntention>().Count();
    }

    [Theory]
    [InlineData(ESnack.GoldJelly, "Eat")]
    [InlineData(ESnack.HealJelly, "Your health is full. Eat anyway")]
    [InlineData(ESnack.JumpingMarshmallow, "You can't eat it now.")]
    [InlineData(ESnack.ShieldCookie, "Cast it from your book. It counts as a spell.")]
    [InlineData(ESnack.RandomStarCandy, "No pocket is empty.")]
    public void In_a_fight_a_snack_says_how_it_is_eaten_or_why_not(ESnack snack, string said)
    {
        Begin();
        PlayerJourney.EquipSnacks = [SnackManager.TypeGradeToId(snack, 2), 10, 10, -1, -1, -1];
        game.Step();

        Playing.OnScreen<UseSnackSlot>().First().ShowTooltip();
        game.Run(.5f);

        var tip = Playing.OnScreen<UseSnackTooltip>().Single();
        Assert.Equal(said, tip.All<Label>().Last().Text);
        Assert.Equal(
            said.Contains("Eat"),
            tip.All<PaperButton>().Any(it => it.Name == "useButton")
        );
    }

    [Fact]
    public void The_spell_list_shows_the_whole_book()
    {
        Begin();
        PopupInventoryCombat.OpenSpellList();
        Assert.Equal(2, WaitFor<PopupInventoryCombat>().spellListPanel.Spells.Count());
    }

    [Fact]
    public void A_card_marked_in_the_spell_list_is_open_in_the_hand_afterwards()
    {
        var fight = Begin();
        PlayedFight.Book.AddSpell("Shield", EElementCont.Used);
        var wanted = PlayedFight.Book.Spells[^1];
        game.Click(
            fight.View.All<RoundButton>().Single(button => button.Icon == "Icon/spell-book")
        );
        var list = WaitFor<PopupInventoryCombat>().spellListPanel;
        game.Click(list.Spells.Single(card => card.GetCore() == wanted));
        game.Click("PopupSelectSpell/#UI_SelectSpell_Back");
        game.Run(1);
        Assert.Same(wanted, PlayedFight.Book.Selected);
    }

    [Fact]
    public void The_bag_and_the_spent_pile_each_show_their_own_orbs()
    {
        var fight = Begin();
        fight.Cast(PlayedFight.Book.Selected!, fight.Monsters[0]);
        game.RunUntil(() => fight.IsPlayersTurn);

        var book = Combat.Current!.Stage.playerCombat!.SpellBook;
        Assert.NotEqual(book.unused.Count, book.used.Count);
        AssertPile("ViewCombat/#Bag", "Sticker/swap-bag", book.unused.Count);
        AssertPile("ViewCombat/#Spent", "Sticker/recycle", book.used.Count);

        void AssertPile(string term, string picture, int count)
        {
            var pile = fight.View.All<Label>().Single(label => label.Term == term).Parent!;
            Assert.Equal(picture, pile.Find<Picture>()!.Path);
            Assert.Equal(count, pile.All<Orb>().Count());
            Assert.Contains($"{count}", pile.All<Label>().Select(label => label.Text));
        }
    }
}
