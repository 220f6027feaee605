/*
 * Checks the bookkeeping of a run: what is gained and lost, how held relics, runes and options
 * bend it, whether forecasts match what then arrives, and how a run starts, is saved, scored and
 * timed. The state is static, in Player, PlayerJourney, PoolManager and IRunScreen.Current, so the
 * constructor starts a new game, sets the difficulty and resets the pools before each case. Tests
 * then typically adjust the vitals, hand out belongings with Carry, make one change and compare
 * the totals.
 */
namespace Morvellan.Tests;

public sealed class JourneyTests : RunTest
{
    public JourneyTests()
    {
        PlayerJourney.StartGame(new());
        Player.SetDifficulty(1, -1);
        PoolManager.ResetPool([], [], false);
    }

    [Theory]
    [InlineData("AtomicBomb", EElement.Red)]
    [InlineData("ReflectedLight", EElement.Yellow)]
    public void A_spell_counts_its_own_orbs_before_it_is_had(string spell, EElement counted)
    {
        var plain = SpellManager.GetInfo(spell);
        var better = SpellManager.GetInfo(plain.reinforcedName);
        // Counted while the spell is not yet in the book; the count has to include the orbs the
        // spell will bring, so gaining it must not change the number.
        int promised = Count(plain);

        PlayerJourney.Gain(new() { Spells = [spell] });

        Assert.True(Player.HasSpell(spell));
        Assert.Equal(promised, Count(plain));
        // Asked while the plain version is still held. The answer must already reckon with the
        // plain spell being replaced, not with both being in the book.
        promised = Count(better);

        PlayerJourney.Gain(new() { SpellsReinforce = [spell] });

        Assert.True(Player.HasSpell(better.name));
        Assert.Equal(promised, Count(better));

        // Without a character and a card, the count has to work outside a fight.
        int Count(SSpellInfo info) => new SSpellParams(info, null, null).CountOwned(counted);
    }

    [Fact]
    public void A_relic_that_counts_relics_counts_itself_before_it_is_had()
    {
        var box = RelicManager.GetInfo("RelicDisplayBox");
        int promised = box.Func(0);

        Player.AddRelic(box.name, -1);

        Assert.Equal(promised, box.Func(0));
    }

    [Fact]
    public void Orbs_are_counted_alike_before_a_climb_and_in_it()
    {
        var kindling = new SSpellParams(SpellManager.GetInfo("RedIllumination"), null, null);
        // Clears the player, so the first count is made with no run under way.
        Player.Clear();
        int inLobby = kindling.CountOwned(EElement.Red);

        NewRun.CreatePlayer(difficulty: 1, gatewayLevel: -1);
        int atPreparation = kindling.CountOwned(EElement.Red);
        NewRun.Deal();
        Player.AddSpell("RedIllumination");

        // Counts the orbs really held after the deal and with the spell added. Both earlier
        // forecasts, from the lobby and from the preparation, must come to this number.
        int owned = Player.Elements.Count(orb => orb.type == EElement.Red);
        Assert.Equal((owned, owned), (inLobby, atPreparation));
    }

    /// <summary>The player has 50 of 100 health, 100 gold and 5 ether.</summary>
    [Theory]
    [InlineData("", "Gain", """{"Health":10,"HealthMax":5,"Gold":15,"Ether":1}""", "60/105 115 6")]
    [InlineData("WhiteCloak", "Gain", """{"Health":10}""", "63/100 100 5")]
    [InlineData("SenseOfObligation_Lv2", "Gain", """{"Health":15}""", "57/100 100 5")]
    [InlineData("GoldenGoose Rune_Golden", "Gain", """{"Gold":15}""", "50/100 120 5")]
    [InlineData("Rune_Golden", "Gain", """{"Gold":10}""", "50/100 111 5")]
    [InlineData("GoldRelicA", "Gain", """{"Gold":15}""", "50/100 115 5")]
    [InlineData("GoldRelicA", "Win", """{"Gold":15}""", "50/100 122 5")]
    [InlineData("CathodeCore EtherRejection_Lv1", "Gain", """{"Ether":3}""", "50/100 100 5")]
    [InlineData("EtherRejection_Lv1", "Gain", """{"Ether":3}""", "50/97 100 8")]
    [InlineData("EtherRejection_Lv2", "Gain", """{"Relics":["CathodeCore"]}""", "50/50 100 0")]
    [InlineData(
        "ReinforceRejection_Lv2",
        "Gain",
        """{"SpellsReinforce":["Fireball","-"]}""",
        "50/80 100 5"
    )]
    [InlineData(
        "EtherRejection_Lv1",
        "Gain",
        """{"SpellsDecompose":["Fireball","Heal"]}""",
        "50/99 100 6"
    )]
    [InlineData("RelicRejection_Lv2", "Gain", """{"Relics":["Aegis","Aegis"]}""", "50/90 100 5")]
    [InlineData("GoldenHeart", "Gain", """{"Relics":["Aegis"]}""", "59/100 100 5")]
    [InlineData("GoldenGoose", "Gain", """{"Relics":["GoldPouch"]}""", "50/100 280 5")]
    [InlineData("", "Gain", """{"Relics":["EmergencyPotion"]}""", "120/120 100 5")]
    [InlineData("", "Gain", """{"Relics":["RedGinseng"]}""", "65/105 100 5")]
    [InlineData("", "Gain", """{"Relics":["AnotherBook"]}""", "50/150 100 5")]
    [InlineData("SpellTaxContract", "Gain", """{"Spells":["Heal"]}""", "50/100 90 5")]
    [InlineData("RelicTaxContract", "Gain", """{"Relics":["Aegis"]}""", "50/100 80 5")]
    [InlineData("PocketWithHole_Lv2", "Gain", """{"Relics":["CirculatingCore"]}""", "0/100 0 5")]
    [InlineData("PocketWithHole_Lv1", "Gain", """{"Relics":["CirculatingCore"]}""", "50/100 50 5")]
    [InlineData("", "Lose", """{"Health":20,"Gold":130,"Ether":9}""", "30/100 0 0")]
    [InlineData("", "Lose", """{"Health":60,"DontKillPlayer":true}""", "1/100 100 5")]
    [InlineData("GoldRelicB", "Lose", """{"Gold":130}""", "51/100 0 5")]
    [InlineData("GoldenChain", "Lose", """{"Health":30}""", "23/100 97 5")]
    [InlineData("RedCloak", "Lose", """{"Health":60}""", "0/100 100 5")] // The player is already dead.
    [InlineData("RedCloak", "Lose", """{"HealthMax":70}""", "30/30 120 5")]
    [InlineData("BerserkerRelicC", "Lose", """{"Health":60}""", "20/100 100 5")]
    [InlineData("BerserkerRelicB BerserkerRelicC", "Lose", """{"Health":60}""", "40/100 100 5")]
    [InlineData("RedGinseng", "Lose", """{"Relics":["RedGinseng"]}""", "50/95 100 5")]
    [InlineData("", "Lose", """{"Relics":["RedGinseng"]}""", "50/100 100 5")]
    public void Relics_runes_and_options_bend_what_is_gained_and_lost(
        string held,
        string change,
        string bundle,
        string after
    )
    {
        (Player.HealthMax, Player.Health, Player.EtherCount) = (100, 50, 5);
        // Carry hands things over without their effects on being gained. A carried RedGinseng
        // leaves the maximum at 100, so losing it ends at 50/95, whereas gaining one through a
        // reward gives 65/105.
        Carry(held);
        var reward = MorvellanJson.Read<Reward>(bundle);

        // "Gain" and "Win" differ just in the combat flag. With GoldRelicA, 15 gold stay 15 as a
        // plain gain but become 22 as a combat reward, half as much again and rounded down.
        if (change == "Lose")
            PlayerJourney.Lose(reward);
        else
            PlayerJourney.Gain(reward, isCombatReward: change == "Win");

        Assert.Equal(
            after,
            $"{Player.Health}/{Player.HealthMax} {PlayerJourney.Gold} {Player.EtherCount}"
        );
    }

    /// <summary>The mill costs 250 gold, and what is lacking costs health, of which there are 50.</summary>
    [Theory]
    [InlineData("PocketWithHole_Lv2", 201, false)]
    [InlineData("PocketWithHole_Lv2", 200, true)]
    [InlineData("PocketWithHole_Lv2 GoldenChain", 200, false)]
    [InlineData("PocketWithHole_Lv2 BerserkerRelicC", 0, false)]
    [InlineData("PocketWithHole_Lv1", 0, true)]
    [InlineData("", 0, false)]
    public void A_relic_that_ends_the_run_is_known_before_it_is_had(
        string held,
        int gold,
        bool isDeadly
    )
    {
        (Player.Health, PlayerJourney.Gold) = (50, gold + 30);
        Carry(held);
        // Gold is still 30 higher here, because CanKill has to take the price off before it judges
        // the relic. With 231 gold, 201 remain, 49 are lacking and 1 health is left; with 230
        // gold, 50 are lacking and the player dies.
        Assert.Equal(isDeadly, PlayerJourney.CanKill("CirculatingCore", price: 30));
        Assert.False(PlayerJourney.CanKill("Aegis", price: 30));

        // Gain charges no price, so the 30 gold are taken off by hand to put the real gain on the
        // same footing as the forecast.
        PlayerJourney.Gold = gold;
        PlayerJourney.Gain(new() { Relics = ["CirculatingCore"] });
        Assert.Equal(isDeadly, Player.IsDead());
    }

    [Fact]
    public void Gold_is_announced_as_it_arrives()
    {
        Carry("GoldenGoose Rune_Golden");
        // Both values must be read before the gain: the forecast depends on what is held, and the
        // difference needs the old amount.
        int before = PlayerJourney.Gold,
            announced = PlayerJourney.GoldGained(60);

        PlayerJourney.Gain(new() { Gold = 60 });

        // Proves that the relic and the rune really add something; without a bonus the next check
        // would pass for a forecast that ignores them.
        Assert.True(announced > 60);
        Assert.Equal(announced, PlayerJourney.Gold - before);
    }

    [Theory]
    [InlineData("WhiteCloak BerserkerRelicB")]
    [InlineData("SenseOfObligation_Lv2")]
    public void Healing_is_announced_as_it_arrives(string held)
    {
        (Player.HealthMax, Player.Health) = (100, 20);
        Carry(held);
        int announced = PlayerJourney.HealthGained(10);

        PlayerJourney.Gain(new() { Health = 10 });

        // Tests for a difference rather than an increase, because what is held may also reduce
        // healing: with SenseOfObligation_Lv2, 15 health arrive as 7 in the table above. Starting
        // at 20 of 100 leaves room, so the maximum does not interfere.
        Assert.True(announced != 10);
        Assert.Equal(announced, Player.Health - 20);
    }

    [Theory]
    [InlineData(80, 0, 10)]
    [InlineData(96, 0, 4)]
    [InlineData(100, 0, 0)]
    [InlineData(100, 5, 5)]
    public void Healing_beyond_the_maximum_is_not_announced(int health, int extra, int healed)
    {
        (Player.HealthMax, Player.Health) = (100, health);
        var reward = new Reward { Health = 10, HealthMax = extra };

        PlayerJourney.Gain(reward);

        // Gain writes the amount that really arrives back into the reward. At 96 of 100, a heal of
        // 10 becomes 4. At 100 with 5 extra maximum it becomes 5, which shows that the maximum
        // rises before the healing is capped.
        Assert.Equal((healed, health + healed), (reward.Health, Player.Health));
    }

    [Theory]
    [InlineData("")]
    [InlineData("CathodeCore")]
    public void Ether_is_announced_as_it_arrives(string held)
    {
        Carry(held);
        int before = Player.EtherCount,
            announced = PlayerJourney.EtherGained(1);

        // Takes a different route to the ether than a direct reward: decomposing one spell must
        // bring exactly what is forecast for one ether, whatever CathodeCore makes of it.
        PlayerJourney.Gain(new() { SpellsDecompose = ["Fireball"] });

        Assert.Equal(announced, Player.EtherCount - before);
    }

    [Fact]
    public void A_full_limited_book_takes_no_more_spells_and_no_tax_for_them()
    {
        Player.Instance!.spells = [.. Enumerable.Repeat(SpellDef.GetKey("Heal"), 9)];
        Carry("LimitedEdition_Lv2 SpellTaxContract");

        PlayerJourney.Gain(new() { Spells = ["Heal", "Heal"] });

        // Nine spells are held and the limit lets in one more. The second Heal is refused, and the
        // tax of 10 is charged once, leaving 90 of 100 gold.
        Assert.Equal((10, 90), (Player.Spells.Length, PlayerJourney.Gold));
    }

    [Fact]
    public void The_power_core_reinforces_purple_spells_held_and_found()
    {
        // Picks spells by type from those that can be drawn, so the test names none itself. It
        // needs at least two.
        string[] purple =
        [
            .. SpellManager.DrawableSpells.Where(name =>
                SpellManager.GetInfo(name).type == ESpellType.Passive
            ),
        ];
        Player.Instance!.spells = [SpellDef.GetKey("Heal"), SpellDef.GetKey(purple[0])];

        PlayerJourney.Gain(new() { Relics = ["PowerCore"] });
        PlayerJourney.Gain(new() { Spells = ["Heal", purple[1]] });

        // Covers both ways a spell meets the core: purple[0] is already held when it arrives,
        // purple[1] is found later. The Heal beside each one must stay plain.
        Assert.Equal(
            ["Heal", purple[0] + "_Reinforced", "Heal", purple[1] + "_Reinforced"],
            Player.Spells.Select(SpellDef.GetKey)
        );
    }

    /// <summary>
    /// A screen whose popups stay open until the test closes them. Each call adds one entry to both
    /// lists, so Open[i] is the source that closes the popup described in Seen[i]. The text records
    /// the player's health at the moment of showing, which reveals whether a change had been
    /// applied by then.
    /// </summary>
    sealed class Popups : NoRunScreen
    {
        public readonly List<TaskCompletionSource> Open = [];
        public readonly List<string> Seen = [];

        Task Show(string what)
        {
            Seen.Add($"{what} at {Player.Health}");
            Open.Add(new());
            return Open[^1].Task;
        }

        public override Task OfferReward(Reward reward, bool isCombatReward) => Show("offer");

        public override Task ShowGain(Reward reward, SRewardReason reason) =>
            Show($"gain {reason.reason}");

        public override Task ShowLoss(Reward penalty, SRewardReason reason) =>
            Show($"loss {reason.reason}");
    }

    [Fact]
    public void Awaiting_a_gain_also_awaits_the_losses_it_causes()
    {
        var screen = new Popups();
        IRunScreen.Current = screen;
        Player.Health = 50;
        Carry("EtherRejection_Lv1");

        var wait = PlayerJourney.GainAndWait(
            new() { Health = 10, Ether = 40 },
            SRewardReason.From("Lake")
        );

        // The changes are complete while both popups are still open: the rules do not wait for the
        // screen, only the returned task does.
        Assert.Equal(40, Player.HealthMax);
        // The gain is shown before its healing is applied, at 50, and the loss after it, at 60.
        // The loss that the ether causes carries its own reason, not the Lake it came from.
        Assert.Equal(["gain Lake at 50", "loss Difficulty at 60"], screen.Seen);
        screen.Open[1].SetResult();
        // The loss is closed but the gain is not, so the wait must go on. It ends when both are
        // closed, in whichever order; here the one opened last goes first.
        Assert.False(wait.IsCompleted);
        screen.Open[0].SetResult();
        // Read right after SetResult without awaiting, so it relies on the continuations running
        // inside that call.
        Assert.True(wait.IsCompleted);
    }

    [Fact]
    public void A_reward_with_a_choice_is_left_entirely_to_the_screen()
    {
        var screen = new Popups();
        IRunScreen.Current = screen;
        var reward = new Reward { Gold = 10 };
        reward.AddSpell(2, ESpellSelectFilter.ExceptTop);

        Assert.Single(PlayerJourney.Gain(reward));
        // Even the plain gold is held back when a choice is present. The player still has 100 and
        // the reward still contains its 10, so the screen can hand out everything itself.
        Assert.Equal((100, 10), (PlayerJourney.Gold, reward.Gold));

        IRunScreen.Current = new NoRunScreen();
        // Noted before the gain, which may use the offers up. NoRunScreen takes the first spell of
        // each of the two offers, so these must become the last two in the book.
        string[] first = [.. reward.SpellItems!.Select(offer => offer.items[0])];
        PlayerJourney.Gain(reward);
        Assert.Equal(110, PlayerJourney.Gold);
        Assert.Equal(first, Player.Spells[^2..].Select(SpellDef.GetKey));
    }

    [Fact]
    public void A_new_run_has_its_pet_its_strength_and_its_belongings()
    {
        ClientData.SetPet(EPet.Popo);
        PlayerJourney.StartGame(
            new()
            {
                power = 4,
                resist = 2,
                gold = 70,
            }
        );

        Assert.Equal(
            ["petPopo", "BasicStatsPower", "BasicStatsResist", "Potato"],
            Player.Relics.Select(relic => RelicDef.GetKey(relic.key))
        );
        // Relies on the order checked above: index 1 is BasicStatsPower, and its counter carries
        // the power of 4. The act is -1 until StartAct is called.
        Assert.Equal((4, 70, -1), (Player.Relics[1].value, PlayerJourney.Gold, PlayerJourney.Act));
        Assert.Equal(12, Player.RunesWithEmpty.Length);

        Player.SetDifficulty(1, -1);
        Carry("TollFee_Lv1");
        PlayerJourney.StartAct(0);
        // TollFee_Lv1 takes a fifth of the gold when the act starts: 70 less 14 is 56.
        Assert.Equal((0, 56), (PlayerJourney.Act, PlayerJourney.Gold));
    }

    [Fact]
    public void A_loaded_run_goes_on_as_it_would_have()
    {
        PlayerJourney.StartAct(0);
        var reward = Reward.Init();
        reward.AddColorful(1, ESpellSelectFilter.ExceptTop);
        reward.AddRelic(1, ESpellSelectFilter.ExceptLow);
        reward.AddReinforce(2, false);
        reward.AddSpellSelect(1, ESpellSelectFilter.Red | ESpellSelectFilter.Passive);
        // The reward is stored in the journey, so it becomes part of the saved run and must still
        // give the same things after loading.
        PlayerJourney.Intro = new() { Reward = reward };
        // Run and pools are saved separately, and both before ContinueRun, which changes the
        // static state they are read from.
        string run = MorvellanJson.Write((PlayerJourney)Player.Instance!);
        string pools = MorvellanJson.Write(PoolManager.Serialize());
        string expected = ContinueRun();

        Player.Instance = MorvellanJson.Read<PlayerJourney>(run);
        PoolManager.Deserialize(MorvellanJson.Read<PoolData>(pools));
        // Checks that reading and writing again loses nothing before the run goes on, so a failure
        // here points to the saving and a later one to the play.
        Assert.Equal(run, MorvellanJson.Write((PlayerJourney)Player.Instance!));
        Assert.Equal(pools, MorvellanJson.Write(PoolManager.Serialize()));
        // Offers are drawn at random, so equal results also require that the random state and the
        // order within the pools survive the save.
        Assert.Equal(expected, ContinueRun());

        static string ContinueRun()
        {
            PlayerJourney.Gain(PlayerJourney.Intro!.Reward!);
            PlayerJourney.StartAct(1);
            PoolManager.FlushAuxiliary();
            var next = Reward.Init();
            next.AddRelic(2, ESpellSelectFilter.ExceptTop);
            next.AddSpell(2, ESpellSelectFilter.ExceptTop);
            // Written before Gain, so the offers are compared as they were drawn and not as they
            // are after being taken.
            string offers = MorvellanJson.Write(next);
            PlayerJourney.Gain(next);
            PlayerJourney.SettleScore(EGameEndType.Win, 1);
            return offers + PlayerJourney.GetTotalScore() + MorvellanJson.Write(Player.Instance!);
        }
    }

    [Theory]
    [InlineData(
        EGameEndType.Defeat,
        0,
        "Damage0 160, Relic 1, EventDamageOver50 1, EventDamageOver100 1"
    )]
    [InlineData(
        EGameEndType.Win,
        6,
        "Damage6 83, Relic 1, EventDamageOver50 1, EventDamageOver100 1, GameClear 1, RemainGold 10, "
            + "Time30 1, SpellUnder5 1, RelicUnder5 1, TileUnder40 1, LakeNoHeal 1, LakeNoTrain 1, "
            + "TurnBattleAvgN 8"
    )]
    public void The_end_of_a_run_counts_once(EGameEndType end, int difficulty, string scores)
    {
        // The inputs sit on or near the bounds: an EventDamage of exactly 100 earns both
        // EventDamageOver50 and EventDamageOver100, so that bound is inclusive. The flags have to
        // be set before the score is settled.
        foreach (
            var (flag, value) in ((string, int)[])
                [
                    ("Damage", 1000),
                    ("EventDamage", 100),
                    ("Count_Battle", 3),
                    ("Turn_Battle", 11),
                    ("ReviveCount", 1),
                ]
        )
            Player.SetFlag(flag, value);
        ((PlayerJourney)Player.Instance!).elapsed = 20 * 60_000;

        PlayerJourney.SettleScore(end, difficulty);
        // Settling again must leave the list unchanged, neither repeating entries nor adding up
        // their values.
        PlayerJourney.SettleScore(end, difficulty);

        Assert.Equal(
            scores,
            string.Join(
                ", ",
                PlayerJourney.GetAchievedScores()!.Select(s => $"{s.Item1} {s.Item2}")
            )
        );
    }

    [Fact]
    public void Merchant_prices_rise_with_each_use_unless_the_badge_is_held()
    {
        PlayerJourney.AddReinforceCost(ESpellType.Red, 20);
        PlayerJourney.AddDecomposeCost(15);
        Carry("Base_Lv2");
        Assert.Equal((80, 45), Costs());

        Carry("MerchantBadge");
        // The badge cancels the surcharges, not the base price: 80 less the added 20 is 60, and 45
        // less the added 15 is 30.
        Assert.Equal((60, 30), Costs());

        static (int, int) Costs() =>
            (PlayerJourney.GetReinforceCost(ESpellType.Red), PlayerJourney.GetDecomposeCost());
    }

    [Fact]
    public void Only_time_that_is_played_counts()
    {
        var time = FreshStateAttribute.Time;
        PlayerJourney.UpdateTimeAndLastRec("1-1");
        time.Advance(TimeSpan.FromMilliseconds(300));
        PlayerJourney.UpdateTimeAndLastRec("1-2");
        time.Advance(TimeSpan.FromMilliseconds(20));
        // The second update banks the 300 ms since the first; the 20 ms after it are added live
        // when Elapsed is read.
        Assert.Equal(320, PlayerJourney.Elapsed);

        Player.Instance = MorvellanJson.Read<PlayerJourney>(
            MorvellanJson.Write((PlayerJourney)Player.Instance!)
        );
        time.Advance(TimeSpan.FromMilliseconds(1000));
        // Just the banked 300 ms are saved. The 20 ms since the last update are gone, and the
        // second that passes after loading does not count, as no update has restarted the clock
        // yet.
        Assert.Equal(300, PlayerJourney.Elapsed);
    }
}
