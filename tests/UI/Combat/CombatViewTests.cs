/*
 * Plays whole fights in the headless game and checks what the combat view shows and does. A test
 * gets a fight from Begin, or builds a PlayedFight itself where it needs other spells, another
 * stage type or the page before the first turn. It then clicks or calls the view, lets time pass
 * with Run, Step, RunUntil or PlayUntil, and reads the nodes on screen or the state in CombatData
 * and the book. The book and the round are static and follow the current fight, so a test starts
 * its fight before it uses them. Tasks that wait for the player are started without awaiting them,
 * because only further frames can complete them.
 */
using System.Collections;
using SkiaSharp;

namespace Morvellan.Tests;

public sealed class CombatViewTests : CombatScreenTest
{
    [Theory]
    [InlineData("Common/#No", 1)]
    [InlineData("Common/#Yes", 2)]
    public void A_turn_with_a_castable_spell_ends_only_on_yes(string answer, int round)
    {
        // Begin leaves two red orbs and two Fireballs, so a spell is still castable and the button
        // asks before it ends the turn.
        var fight = Begin();
        game.Click("ViewCombat/#EndTurn");
        game.Click(answer);
        // Gives the turn time to pass to the monsters. Without it, PlayUntil could stop at once,
        // still in the old turn of the player.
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
        // Keeps no more than the two red orbs, so that a single cast can leave nothing to pay
        // another spell with.
        PlayedFight.Book.DropOver(new Dictionary<EElement, int> { [EElement.Red] = 2 });
        fight.View.autoEndTurn = endsItself;
        game.Run(1);
        // While a spell is castable, the option alone must not end the turn.
        Assert.Equal(1, CombatData.RoundCounter);

        fight.Cast(PlayedFight.Book.Selected!, fight.Monsters[0]);
        // Waits for the count of casts too, since right after Cast it may still look like the
        // player's idle turn.
        game.RunUntil(() => CombatData.TotalUsedCount == 1 && fight.IsPlayersTurn);
        // Long enough for the monsters to play their turn if the turn ended by itself, and to show
        // that it does not end later if the option is off.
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
        // The counts are static and could come from another test, so they start from zero here.
        // Each restart counted with a new seed then takes one of the five shakes: none used leaves
        // 5, five used leave 0 and lock the toggle.
        ClientData.ResetRestartCounts(isGateway: false);
        for (int i = 0; i < shaken; i++)
            ClientData.CountRestart(false, hasNewSeed: true);

        ViewManager.Show<PopupRestartCombat>();
        var popup = WaitFor<PopupRestartCombat>();

        Assert.Contains(Texts, text => text.Contains(left));
        Assert.Equal(canShake, popup.Find<PaperToggle>()!.Interactable);
        Assert.Matches("You have .* 150", SeenOn(popup));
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
        // Makes sure that both buffs arrived. With no icons at all, the equal counts below would
        // prove nothing.
        Assert.True(held.Length > 1);
        Assert.Equal(held.Length, TooltipManager.Instance!.All<TooltipBox>().Count());
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(2, false)]
    [InlineData(2, true)]
    public void A_fight_takes_place_where_its_act_does(int act, bool isGateway)
    {
        // The fight is not begun yet. Act and difficulty are changed first, and StartCombat then
        // runs again on the same view, which has to replace the scenery it already shows.
        var fight = new PlayedFight(game);
        PlayerJourney.StartAct(act);
        if (isGateway)
            Player.SetDifficulty(6, 3);
        // Behind a gateway the act does not matter: act 2 shows its own scenery only in the case
        // without one.
        var place = isGateway ? GreenDoor.Sceneries : ScenerySet.Acts[act];
        fight.View.StartCombat(CombatData.Instance!).Forget();
        game.Run(.5f);

        // The view's scenery is photographed first, then a fresh one of the expected place. The
        // bytes are compared pair by pair, and a mean difference of up to 2 out of 255 passes.
        byte[] shown = Photograph(fight.View.Find<SceneryView>()!),
            expected = Photograph(fight.Screen.Add(new SceneryView(place.Behind)));
        // Nothing is left of the place of the fight before.
        Assert.Equal(2, fight.View.All<SceneryView>().Count());
        // Something always moves a little.
        Assert.InRange(shown.Zip(expected, (a, b) => Math.Abs(a - b)).Average(), 0, 2);

        byte[] Photograph(SceneryView scenery)
        {
            // A scenery that was just added goes through one frame before its picture is taken.
            // Both pictures use the same window, so their bytes line up for Zip.
            game.Step();
            using var pixels = SKBitmap.FromImage(scenery.Photograph(Screen.Window).Image);
            return pixels.Bytes;
        }
    }

    [Fact]
    public void A_choice_waits_while_the_menu_is_open()
    {
        new PlayedFight(game).Begin();
        ViewManager.Show<Menu>();
        // Not awaited, as it ends only with a choice. While the menu is open no selector may
        // appear; once Escape has closed the menu, the same request has to show it.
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
        // Three equal cards get the same cooldown, and one of them is denied as well. The two
        // others stack as "x2", so the list has two active cards: the denied one and one for the
        // stack.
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

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_attack_flies_from_whoever_attacks(bool isPlayers)
    {
        var fight = Begin();
        Character player = CharacterPlayer.Instance!,
            monster = fight.Monsters[0].Enemy;
        // The same two characters take both roles, so the cases differ only in the direction of
        // flight.
        var (from, to) = isPlayers ? (player, monster) : (monster, player);

        ICombatScreen.Current.PlayEffect("Attack", from, [to], default).AsTask().Forget();
        game.Step();
        var comet = fight.View.Find<EffectManager>()!.Find<Burst>()!;
        // Taken after the first frame, as the comet exists only from then on. The short run that
        // follows catches it in flight: towards smaller Y if the player attacks, and not so if the
        // monster does.
        float start = comet.At.Y;
        game.Run(.05f);

        Assert.Equal(isPlayers, comet.At.Y < start);
    }

    /// <summary>How many sounds of the fight have begun, if none has ended yet.</summary>
    static int CountSounds() =>
        (
            (ICollection)
                typeof(AudioSource)
                    .GetField("oneShots", Members.OfInstance)!
                    .GetValue(SoundPlayer.Instance!.sfxAudioSource)!
        ).Count;

    [Fact]
    public void Blows_sound_once_for_all_they_hit_and_again_for_the_next_blow()
    {
        var fight = Begin();
        // CountSounds reads from SoundPlayer.Instance, so a player of sounds has to be on the
        // screen before the first blow.
        fight.Screen.Add(new Node { Components = [new SoundPlayer()] });
        CharacterEnemy[] hit = [.. fight.Monsters.Select(view => view.Enemy)];
        for (int blow = 1; blow <= 3; blow++)
        {
            // The effect and the reactions of all monsters start in the same frame and together
            // may add only two sounds, however many are hit. The totals are therefore 2, 4 and 6.
            fight.View.PlayEffect("Damaged_Scald", hit[0], hit, default).AsTask().Forget();
            foreach (var monster in hit)
                fight.View.TriggerReaction(monster, "Damaged").AsTask().Forget();
            Assert.Equal(2 * blow, CountSounds());
            // A new frame is what makes the next blow a separate one, with sounds of its own.
            game.Step();
        }
    }

    [Theory]
    [InlineData("Heal")]
    [InlineData("")]
    public void A_heal_has_one_sound_with_or_without_an_effect(string effect)
    {
        Begin().Screen.Add(new Node { Components = [new SoundPlayer()] });
        // With "Heal" the effect and the healing could each bring a sound, and with an empty name
        // there might be none. Both cases must end at exactly one.
        var heal = SAction.SelfHeal(CharacterPlayer.Instance, 3).SetEffect(effect);
        ActionManager.OnActionBundle(heal).AsTask().Forget();
        game.Run(.2f);
        Assert.Equal(1, CountSounds());
    }

    [Fact]
    public void Each_kind_of_monster_is_introduced_before_the_first_turn()
    {
        // Begin is left out, because the test looks at the page that comes before the first turn.
        var fight = new PlayedFight(game, group: 4, stage: 15);
        // A click that was meant for a notice does not skip the page.
        var notice = ViewManager.Show<PopupNoticeGet>("NoticeLose");
        notice.SetHealth(-3);
        game.Run(2);
        notice.Hide(instant: true);
        game.Step();
        // Comes one frame after the notice has gone. The introductions are read two seconds later,
        // so they would be missing if this click had begun the fight.
        game.Click(fight.View);
        game.Run(2);
        // Monsters of the same kind share one introduction, in the order in which the kinds first
        // appear.
        var kinds = fight.Monsters.Select(it => it.Enemy.characterId).Distinct().ToArray();
        Assert.Equal(
            kinds.Select(id => Terms.Translate($"Enemy/#Enemy_{id}_Description")),
            Introduced().Select(text => text.Split("<br>")[^1])
        );
        Assert.All(fight.Monsters, it => Assert.Null(it.Find<Bar>()));
        Assert.False(IsEndTurnSeen());
        // Single also demands that exactly one text stands on each monster. Its middle may be up
        // to 15 away from the middle of the body.
        foreach (var monster in fight.Monsters)
            Assert.Equal(
                Headless.Middle(monster.Body).X,
                SeenNode
                    .All()
                    .Single(it => it.IsText && it.Above.Any(on => on.Node == monster))
                    .Ink.MidX,
                15f
            );
        // Brightness and guide are read now, because the next click ends the page. They are
        // compared further down, where the fight has to be at least 5 % brighter than the page
        // was.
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
        // Starting the combat again after its first turn has begun stands for coming back to it,
        // and the page must then ask to go on instead of to start.
        fight.View.StartCombat(CombatData.Instance!).Forget();
        game.Run(2);
        Assert.Equal("ViewCombat/#GoOnGuide", Guide());

        // Returns the term and not the text, so the check does not depend on the language.
        string Guide() => fight.View.All<Label>().Single(it => it.Name == "CombatStartGuide").Term;

        bool IsEndTurnSeen() => SeenNode.All().Any(it => it.Node == fight.EndTurn && !it.IsGone);

        // Below the bars, with the monsters.
        double Brightness()
        {
            using var picture = game.Picture();
            using var pixels = SKBitmap.FromImage(picture);
            // The pixels lie row by row, so tenths of the array are horizontal bands. In a picture
            // of 1000 rows, the slice covers rows 200 to 399. Their mean green value serves as the
            // brightness.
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
        // Stops in the first frame that has the guide, so the click comes at the earliest moment a
        // player could answer it.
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
        // Opening and closing the menu are clicks too, but neither may count as the one that
        // begins the fight. The names of the monsters tell that the page is still there.
        game.Click(TopView.Instance!.MenuButton);
        game.Run(1);
        game.Click("Common/#Close");
        game.Run(1);
        Assert.All(fight.Monsters, it => Assert.True(it.ShowsName));

        // Shows that the page still listens after the menu, so the check above did not pass merely
        // because clicks had stopped working.
        game.Click(fight.View);
        game.Run(1);
        Assert.All(fight.Monsters, it => Assert.False(it.ShowsName));
    }

    [Fact]
    public void A_spell_with_nothing_to_choose_from_waits_until_its_notice_is_closed()
    {
        // The task has to stay open as long as the notice does. Closing the notice completes it
        // only in a later frame, hence the RunUntil at the end.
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
        // No frame runs between the two calls, so the fight is stopped while the cancelled move
        // has had no time to wind up.
        fight.View.CancelMove();
        fight.View.StopCombat();
        Assert.Null(Combat.Current);
    }

    [Theory]
    [InlineData(EStageType.Journey, "Start", "End")]
    [InlineData(EStageType.JourneyElite, "StartElite", "EndElite")]
    [InlineData(EStageType.JourneyBoss, "StartBoss", "EndBoss")]
    public void A_fight_is_announced_as_what_it_is(EStageType type, string start, string end)
    {
        var announced = new HashSet<string>();
        // Attached before the fight exists, so that the opening banner is not missed. A banner is
        // seen in many frames, and the set keeps each term once.
        game.Stepped += () =>
            announced.UnionWith(
                Playing.OnScreen<TurnBanner>().Select(it => it.All<Label>().First().Term)
            );
        var fight = new PlayedFight(game, type).Begin();
        // With one health left, the first hit that does damage defeats a monster. The copy keeps
        // the loop valid even if the camp changes meanwhile.
        foreach (var enemy in Combat.Current!.EnemyCamp.Characters.ToArray())
            enemy.Health = 1;
        PlayedRun.Strengthen();
        fight.Finish();

        // Only start and end banners are compared, not those of the turns. Order sorts by term,
        // which puts "End" before "Start". A plain banner in an elite fight would be caught, since
        // it passes the filter as well.
        Assert.Equal(
            [$"ViewCombat/#{end}", $"ViewCombat/#{start}"],
            announced.Where(term => term.Contains("#Start") || term.Contains("#End")).Order()
        );
    }

    [Fact]
    public void Each_turn_says_whose_it_is_and_which_round()
    {
        var said = new List<string>();
        // Except lets a text in only when it is new, so the list holds each banner once, in the
        // order of appearance.
        game.Stepped += () =>
            said.AddRange(Playing.OnScreen<TurnBanner>().Select(SeenOn).Except(said));
        var fight = Begin();
        // Without this, the castable Fireball would bring up the question and the click would not
        // end the turn.
        fight.View.endTurnWarning = false;
        game.Click(fight.EndTurn);
        fight.PlayUntil(() => CombatData.RoundCounter == 2 && fight.IsPlayersTurn);

        Assert.Equal(
            ["A fight", "Your turn | 1st turn", "Their turn", "Your turn | 2nd turn"],
            said
        );
        Assert.Equal("End turn | Round 2", SeenOn(fight.EndTurn));
    }

    /// <summary>Clicks hurry the monsters, also with the pointer still on the button.</summary>
    [Theory]
    [InlineData(.25f)]
    [InlineData(.55f)]
    [InlineData(.9f)]
    public void A_hand_that_hurries_the_monsters_ends_no_turn_before_seeing_it(float rhythm)
    {
        var fight = Begin();
        fight.View.endTurnWarning = false;
        // An empty dictionary keeps no orbs, so nothing is left to choose or to pay with when the
        // turn ends.
        PlayedFight.Book.DropOver(new Dictionary<EElement, int>());
        var place = Headless.Middle(fight.EndTurn);
        game.Move(place);
        game.Run(1);
        game.RunUntil(
            () => CombatData.RoundCounter == 2 && fight.EndTurn.Interactable,
            step: () => game.Hurry(place, rhythm: rhythm)
        );
        // The clicks go on for 1.2 seconds after the button has come back in round 2. None of them
        // may end the new turn, whatever the rhythm.
        for (double seen = Clock.Now + 1.2; Clock.Now < seen; )
            game.Hurry(place, rhythm: rhythm);
        game.Run(1);
        Assert.True(fight.EndTurn.Interactable);

        // After a pause, a click is meant for the new turn and has to work again.
        game.Click(fight.EndTurn);
        game.RunUntil(() => !fight.EndTurn.Interactable);
    }

    [Fact]
    public void Whatever_stands_below_a_fight_explains_itself_to_a_resting_mouse()
    {
        var fight = Begin();
        // Gives the shield a value to show, as it is one of the things the mouse rests on below.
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
        // The id serves twice: it finds the caption in the view and names the keyword whose title
        // the tooltip must carry.
        foreach (var (thing, id) in things)
            Assert.Equal(Terms.Translate($"Keyword/{id}_Title"), TitleOver(thing));
        Assert.Equal("Shield", TitleOver(fight.View.Find<PlayerPanel>()!.Find<ShieldValue>()!));

        Node Captioned(string id) =>
            fight.View.All<Label>().Single(label => label.Term == $"ViewCombat/#{id}");

        Node IconButton(string icon) =>
            fight.View.All<RoundButton>().Single(button => button.Icon == icon);

        string? TitleOver(Node thing)
        {
            // Leaves the last thing first, so that its tooltip can close and is not read as the
            // answer for the next one. The result is null if resting on the thing opens nothing.
            game.Move((540, 300));
            game.Run(.3f);
            game.Move(Headless.Middle(thing));
            game.Run(.7f);
            return TooltipManager.Instance!.Find<TooltipBox>()?.Find<Label>()!.Text;
        }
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
        // With no shake used, even round 1 can begin again, since new orbs would change it. With
        // all five used, beginning again in round 1 would change nothing, but from round 2 on it
        // would.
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

    [Theory]
    [InlineData(ESnack.GoldJelly, "Eat")]
    [InlineData(ESnack.HealJelly, "Your health is full. Eat anyway")]
    [InlineData(ESnack.JumpingMarshmallow, "You can't eat it now.")]
    [InlineData(ESnack.ShieldCookie, "Cast it from your book. It counts as a spell.")]
    [InlineData(ESnack.RandomStarCandy, "No pocket is empty.")]
    public void In_a_fight_a_snack_says_how_it_is_eaten_or_why_not(ESnack snack, string said)
    {
        Begin();
        // The snack under test comes first, so the first slot on the screen is the one that shows
        // it.
        PlayerJourney.EquipSnacks = [SnackManager.TypeGradeToId(snack, 2), 10, 10, -1, -1, -1];
        game.Step();

        Playing.OnScreen<UseSnackSlot>().First().ShowTooltip();
        game.Run(.5f);

        var tip = Playing.OnScreen<UseSnackTooltip>().Single();
        Assert.Equal(said, tip.All<Label>().Last().Text);
        // The search respects case: "Eat anyway" brings the button, while "You can't eat it now."
        // does not.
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
        // A new spell goes to the end of the book, so the last entry is the card that was just
        // added.
        PlayedFight.Book.AddSpell("Shield", EElementCont.Used);
        var wanted = PlayedFight.Book.Spells[^1];
        game.Click(
            fight.View.All<RoundButton>().Single(button => button.Icon == "Icon/spell-book")
        );
        var list = WaitFor<PopupInventoryCombat>().spellListPanel;
        // Compares the core itself and not its id, so the click lands on this very card.
        game.Click(list.Spells.Single(card => card.GetCore() == wanted));
        game.Click("PopupSelectSpell/#UI_SelectSpell_Back");
        game.Run(1);
        Assert.Same(wanted, PlayedFight.Book.Selected);
    }

    [Fact]
    public void The_hand_is_sorted_after_the_turn_and_not_when_the_player_goes_on_with_it()
    {
        var fight = new PlayedFight(game, spells: ["Fireball", "Shield", "MagicSpear"]).Begin();
        fight.View.endTurnWarning = false;
        Assert.Equal("Fireball MagicSpear Shield", Order());
        // Changes where the Fireballs belong in the order. The hand may show that only after the
        // turn has really ended.
        foreach (var card in PlayedFight.Book.Spells.Where(card => card.Id == "Fireball"))
            PlayedFight.Book.Cooltime(card, -3, refresh: true);

        game.Click(fight.EndTurn);
        // Ending the turn with orbs left asks which to keep. "Back" returns to the same turn, and
        // there the old order must still stand.
        WaitFor<ElementSelector>();
        game.Run(1);
        game.Click("PopupSelectSpell/#UI_SelectSpell_Back");
        game.RunUntil(() => fight.IsPlayersTurn);
        game.Run(1);
        Assert.Equal("Fireball MagicSpear Shield", Order());

        game.Click(fight.EndTurn);
        // This time the turn runs to its end, and the Fireballs have moved behind the others.
        fight.PlayUntil(() => CombatData.RoundCounter == 2 && fight.IsPlayersTurn);
        game.Run(1);
        Assert.Equal("MagicSpear Shield Fireball", Order());

        // Reads the hand from left to right. Distinct keeps the first of each id, so equal cards
        // side by side count as one.
        string Order() =>
            string.Join(
                ' ',
                fight
                    .Hand.All<Spell>()
                    .OrderBy(card => Headless.Middle(card).X)
                    .Select(card => card.GetCore()!.Id)
                    .Distinct()
            );
    }

    [Fact]
    public void The_hand_keeps_its_order_whatever_could_be_paid_at_the_end_of_a_turn()
    {
        var fight = new PlayedFight(game).Begin();
        fight.View.endTurnWarning = false;
        string[] before = Hand();
        // Empties the hand of orbs and then draws two chosen ones, so that of all spells only
        // Shield can be paid when the turn ends.
        PlayedFight.Book.DropOver(new Dictionary<EElement, int>());
        CombatData.CurrentStage!.ForceDrawElements = ["B", "B"];
        PlayedFight.Book.Draw();
        PlayedFight.Book.Draw();
        Assert.All(PlayedFight.Book.Available, card => Assert.Equal("Shield", card.Id));
        // Needed because Assert.All also passes on an empty list.
        Assert.NotEmpty(PlayedFight.Book.Available);
        game.Click(fight.EndTurn);
        fight.PlayUntil(() => CombatData.RoundCounter == 2 && fight.IsPlayersTurn);
        game.Run(1);
        Assert.Equal(before, Hand());

        string[] Hand() =>
            [
                .. fight
                    .Hand.All<Spell>()
                    .OrderBy(card => Headless.Middle(card).X)
                    .Select(card => card.Id)
                    .Distinct(),
            ];
    }

    [Fact]
    public void A_hand_that_is_sorted_under_the_pointer_stays_evenly_spread()
    {
        var fight = new PlayedFight(game).Begin();
        fight.View.endTurnWarning = false;
        for (int round = 2; round < 6; round++)
        {
            // Casting changes which spells are available, so the two cards are copied before the
            // first is cast.
            foreach (var card in PlayedFight.Book.Available.Take(2).ToArray())
            {
                fight.Cast(card, fight.Monsters[0]);
                game.RunUntil(() => fight.IsPlayersTurn);
            }
            // Alternates between two places over the hand, 260 in even rounds and 330 in odd ones,
            // so that the pointer rests on different spots while the cards are sorted.
            var at = new Vec2(round % 2 == 0 ? 260 : 330, 1500);
            game.Move(at);
            game.Run(1);
            game.Click(fight.EndTurn);
            game.Run(.2f);
            game.Move(at);
            fight.PlayUntil(() =>
            {
                // Keeps the pointer on the hand during the monsters' turn, but leaves it alone
                // while a popup has to be answered.
                if (PlayedRun.Popup == null)
                    game.Move(at);
                return CombatData.RoundCounter == round && fight.IsPlayersTurn;
            });
            game.Run(1);

            // Pairs each card with its right neighbour. Cards at 100, 300 and 600 would have gaps
            // of 200 and 300, and the second would fail the limit of 250.
            var places = fight.Hand.All<Spell>().Select(card => Headless.Middle(card).X).Order();
            Assert.True(places.Zip(places.Skip(1), (left, right) => right - left).Max() < 250);
        }
    }

    /// <summary>Whoever has read about the bag goes on by clicking a card.</summary>
    [Fact]
    public void The_description_of_the_bag_leaves_the_hand_free()
    {
        var fight = Begin();
        game.Click(fight.View.All<Label>().First(it => it.Term == "ViewCombat/#Bag"));
        game.Run(.5f);
        Assert.DoesNotContain(
            TooltipManager.Instance!.All<TooltipBox>().Select(AreaOf),
            AreaOf(fight.Hand).IntersectsWith
        );
        // Without an open tooltip there would be no boxes to overlap the hand, and the check above
        // would pass for nothing.
        Assert.True(TooltipManager.Instance!.IsOpen);
    }

    [Theory]
    [InlineData("ViewCombat/#Bag", EElementCont.Unused, true)]
    [InlineData("ViewCombat/#Bag", EElementCont.Unused, false)]
    [InlineData("ViewCombat/#Spent", EElementCont.Used, true)]
    public void A_pile_tells_its_orbs_by_colour_also_when_they_change(
        string term,
        EElementCont pile,
        bool isByMouse
    )
    {
        var fight = Begin();
        PlayedFight.Book.AddElement(SElement.blue, 4, EElementCont.Unused);
        PlayedFight.Book.AddElement(SElement.red, 2, EElementCont.Used);
        // The caption's parent is the whole pile, which takes the mouse as well as the click.
        var shown = fight.View.All<Label>().First(label => label.Term == term).Parent!;
        if (isByMouse)
            game.Move(Headless.Middle(shown));
        else
            game.Click(shown);
        game.Run(1);
        AssertShown();

        // The description is already open here and has to follow the change without being opened
        // again.
        PlayedFight.Book.AddElement(SElement.purple, 3, pile);
        game.Run(.1f);
        AssertShown();

        // Single also fails if both piles are described at once, or none.
        void AssertShown() => Assert.Equal(OrbsByColour(pile), ShownByColour().Single());
    }

    [Fact]
    public void Who_chooses_orbs_to_keep_sees_both_piles()
    {
        Begin();
        PlayedFight.Book.AddElement(SElement.blue, 4, EElementCont.Unused);
        PlayedFight.Book.AddElement(SElement.yellow, 3, EElementCont.Used);
        _ = ElementSelector.Choose(new Dictionary<EElement, int> { [EElement.Red] = 5 }, 2, true);
        game.Run(1);
        // The bag comes first and the spent pile second, each with its own counts.
        Assert.Equal(
            [OrbsByColour(EElementCont.Unused), OrbsByColour(EElementCont.Used)],
            ShownByColour()
        );
    }

    static string OrbsByColour(EElementCont pile)
    {
        // Builds one number for each of the colours 0 to 5, in the order of the enum. Orbs of the
        // types 0, 0 and 3 give "2 0 0 1 0 0". ShownByColour joins the numbers on screen in the
        // same way, so the two can be compared as text.
        var book = PlayedFight.Book;
        SElement[] orbs = [.. pile == EElementCont.Unused ? book.Unused : book.Used];
        return string.Join(
            ' ',
            Enumerable.Range(0, 6).Select(colour => orbs.Count(orb => (int)orb.type == colour))
        );
    }

    static IEnumerable<string> ShownByColour() =>
        Playing
            .OnScreen<Elements>()
            .Select(it => string.Join(' ', it.All<OrbCount>().Select(orb => orb.Number.Text)));

    [Fact]
    public void The_bag_and_the_spent_pile_each_show_their_own_orbs()
    {
        var fight = Begin();
        fight.Cast(PlayedFight.Book.Selected!, fight.Monsters[0]);
        game.RunUntil(() => fight.IsPlayersTurn);

        var book = Combat.Current!.Stage.playerCombat!.SpellBook;
        // If both piles were equally large, mixing them up would go unnoticed.
        Assert.NotEqual(book.unused.Count, book.used.Count);
        AssertPile("ViewCombat/#Bag", "Sticker/swap-bag", book.unused.Count);
        AssertPile("ViewCombat/#Spent", "Sticker/recycle", book.used.Count);

        void AssertPile(string term, string picture, int count)
        {
            var pile = fight.View.All<Label>().Single(label => label.Term == term).Parent!;
            Assert.Equal(picture, pile.Find<Picture>()!.Path);
            // A pile has to agree with the book twice: in the orbs it draws and in the number it
            // writes.
            Assert.Equal(count, pile.All<Orb>().Count());
            Assert.Contains($"{count}", pile.All<Label>().Select(label => label.Text));
        }
    }

    /// <summary>More than three flashes a second can cause seizures.</summary>
    [Fact]
    public void Blows_in_a_row_flash_the_window_at_most_three_times_a_second()
    {
        var view = Begin().View;
        var (flashes, before) = (0, Red());
        game.Stepped += () =>
        {
            // Counts a frame in which the colour is stronger than in the one before. A flash
            // counts once as long as it reaches its peak in a single frame and only fades
            // afterwards.
            flashes += Red() > before ? 1 : 0;
            before = Red();
        };
        // Ten blows at a distance of .1 seconds fill one second, so seven of them must pass
        // without a flash of their own.
        for (int blow = 0; blow < 10; blow++)
        {
            Player.Health--;
            game.Run(.1f);
        }
        Assert.Equal(3, flashes);

        // Adds up all washes, so a flash is noticed whichever of them shows it.
        float Red() => view.All<ColourWash>().Sum(static wash => wash.Alpha);
    }
}
