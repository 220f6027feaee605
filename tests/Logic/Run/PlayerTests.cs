/*
 * Checks the static Player state of a run: previews, change events, relics, runes, health limits
 * and saved form. The tests act on Player.Instance, which PlayerJourney and Relic read too, and
 * expect a run to be in place before they start. Saved() turns that instance into JSON, so two
 * whole states can be compared as one string. The relic tests also look at Relic's live objects,
 * which have to agree with the plain data of the run.
 */
namespace Morvellan.Tests;

public sealed class PlayerTests : RunTest
{
    [Fact]
    public void A_preview_changes_nothing()
    {
        Player.SetDifficulty(1, -1);
        Player.AddRelic("RedCloak", 5);
        Player.ResetRandom();
        // The snapshot is taken after the setup, so the later comparison covers what happened
        // inside the previews and nothing else.
        string before = Saved();
        int notified = 0;
        void Count() => notified++;
        Player.OnHealth += Count;
        Player.OnRelicChanged += Count;
        float seen;

        // The scopes are nested to show that leaving the inner one does not end the outer one. The
        // changes that follow touch health, flags, relics, options and gold, and leaving the outer
        // scope has to undo them together.
        using (Player.Preview())
        {
            using (Player.Preview())
                seen = Player.Random("");
            Player.Random("");
            Player.Health -= 10;
            Player.AddFlag("Damage", 10);
            Player.AddRelicValue("RedCloak", 1);
            Player.AddRelic("Potato", -1);
            Player.AddOption(EOption.WeakDraw_Lv1);
            PlayerJourney.Gold += 5;
        }
        // The events are static, so the handlers are taken off again before they can count changes
        // made elsewhere.
        Player.OnHealth -= Count;
        Player.OnRelicChanged -= Count;

        Assert.Equal(before, Saved());
        Assert.Equal(0, notified);
        // Looks at the live relic and not at the saved data: the value is 5 again, although the
        // preview had raised it by 1.
        Assert.Equal(5, Relic.Find("RedCloak")!.value);
        Assert.Equal(seen, Player.Random("")); // The preview drew the same number.
    }

    [Fact]
    public void Every_change_reaches_the_live_relics_at_once()
    {
        var seen = new List<string>();
        // Runs inside the notification, so it proves that the live relics are already up to date
        // when the event is raised. An entry such as "RedCloak!0" is a disabled relic with value
        // 0; a colon marks an enabled one.
        void Record() =>
            seen.Add(
                string.Join(
                    " ",
                    Relic.Held().Select(r => $"{r.id}{(r.isDisabled ? "!" : ":")}{r.value}")
                )
            );
        Player.OnRelicChanged += Record;

        Player.AddRelic("FourLeafClover", -1);
        Player.AddRelic("FourLeafClover", 9);
        Player.AddRelic("RedCloak", 20);
        Player.AddRelicValue("RedCloak", -50);
        Player.DisableRelic("RedCloak");
        Player.DelRelic("RedCloak");
        Player.AddRelic("RedCloak", 1);
        Player.EnableAllRelics();
        Player.OnRelicChanged -= Record;

        // Adding FourLeafClover with -1 gives it the value 3, and adding it again with 9 changes
        // and reports nothing. Taking 50 from RedCloak's 20 stops at 0. RedCloak stays disabled
        // through its removal and return, hence "RedCloak!1". EnableAllRelics accounts for the
        // last two records, which are equal.
        Assert.Equal(
            [
                "FourLeafClover:3",
                "FourLeafClover:3 RedCloak:20",
                "FourLeafClover:3 RedCloak:0",
                "FourLeafClover:3 RedCloak!0",
                "FourLeafClover:3",
                "FourLeafClover:3 RedCloak!1",
                "FourLeafClover:3 RedCloak:1",
                "FourLeafClover:3 RedCloak:1",
            ],
            seen
        );
    }

    [Fact]
    public void A_loaded_run_is_data_until_it_is_the_current_one()
    {
        Player.AddRelic("FireJewelry", 2);
        Player.DisableRelic("FireJewelry");
        Player.SetDifficulty(0, -1);
        Player.Instance!.runes = [(RuneDef.KEY_EMPTY, 0), (105, 3)];
        PlayerJourney.Gold = 40;
        string saved = Saved();
        // An empty run becomes the current one before the JSON is read, so that any effect of
        // reading on the current run or on the live relics would show.
        var current = Player.Instance = new();

        var loaded = MorvellanJson.Read<PlayerJourney>(saved);
        Assert.Same(current, Player.Instance);
        Assert.Empty(Relic.liveRelics);

        // This assignment is what builds the live relics from the loaded data, including the
        // disabled mark, and makes the options of its difficulty count.
        Player.Instance = loaded;
        Assert.Equal(saved, Saved());
        Assert.Equal(40, PlayerJourney.Gold);
        Assert.True(Relic.Find("FireJewelry") is { value: 2, isDisabled: true });
        Assert.True(Player.HasOption(EOption.Base_Lv0));
    }

    [Fact]
    public void A_relic_acts_only_while_it_is_held_and_enabled()
    {
        int total = 0;
        // Returns whether the relic acted. The action adds the relic's own number to the total, so
        // a refused call that still ran the action would show in the sum.
        bool Trigger(bool condition = true) =>
            Player.OnCustomRelic(
                "EbonyCane",
                (relic, _) => total += relic.Func(0),
                (relic, _) => condition && relic.self!.id == "EbonyCane"
            );

        Assert.False(Trigger());
        Player.AddRelic("EbonyCane", -1);
        Assert.False(Trigger(condition: false));
        Assert.True(Trigger());
        Player.DisableRelic("EbonyCane");
        Assert.False(Trigger());

        // One of the four calls was accepted, so the total is the relic's number counted once.
        Assert.Equal(50, total);
    }

    [Fact]
    public void A_saved_relic_that_the_game_no_longer_knows_does_nothing()
    {
        const int removed = 105;
        StartRun(new PlayerJourney { spells = [1, 1, 1, 5, 5, 5], relics = [(removed, 2)] });
        Player.SetDifficulty(1, -1);
        Player.AddOption(EOption.Blackout_Lv2);
        ICombatScreen.Current = new RandomPlayer(seed: 1);

        // The fight runs without waiting for anything, so the task is finished on return; an
        // exception caused by the unknown relic would make this false.
        Assert.True(Fight().Play().IsCompletedSuccessfully);

        // The entry stays in the run's data even though the game has no relic for it.
        Assert.Equal([(removed, 2)], Player.Relics);
    }

    [Fact]
    public void Health_stays_between_zero_and_its_maximum()
    {
        // The run starts with a maximum of 80, which cuts 500 down. Lowering the maximum to 30
        // pulls health along, and raising it to 90 does not give health back. A maximum below 1
        // becomes 1, while health itself may reach 0, which counts as dead.
        Player.Health = 500;
        Assert.Equal(80, Player.Health);
        Player.HealthMax = 30;
        Player.HealthMax = 90;
        Assert.Equal((30, 90), (Player.Health, Player.HealthMax));
        Player.HealthMax = -4;
        Assert.Equal((1, 1), (Player.Health, Player.HealthMax));
        Player.Health = -5;
        Assert.True(Player.IsDead());
    }

    [Fact]
    public void A_rune_acts_with_its_rank_and_its_added_options_with_rank_1()
    {
        Player.Instance!.runes = [.. Enumerable.Repeat((RuneDef.KEY_EMPTY, 0), 4)];
        Player.AddRune("Rune_Attack|Rune_Light", 3, 2);
        Player.AddRune("Rune_Light|Rune_Attack", 4, 2); // The slot is taken.
        // Slot -1 asks for any free slot instead of a certain one.
        Player.AddRune("Rune_Light", 2, -1);
        var ranks = new List<int>();

        Player.OnCustomRune("Rune_Light", (_, _, rank) => ranks.Add(rank));
        Player.DelRune(RuneDef.GetKey("Rune_Light"), 2);
        Player.OnCustomRune("Rune_Attack", (_, _, rank) => ranks.Add(rank));

        // The first call gives 2 for the plain Rune_Light and 1 for the option added to the rune
        // in slot 2. Deleting the plain one leaves the fused rune, whose main part acts with its
        // own rank 3.
        Assert.Equal([2, 1, 3], ranks);
        Assert.Equal([(103, 3, 2)], Player.Runes);
    }

    static string Saved() => MorvellanJson.Write(Player.Instance);
}
