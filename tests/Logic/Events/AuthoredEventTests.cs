namespace Morvellan.Tests;

public sealed class AuthoredEventTests
{
    [Fact]
    public void The_file_has_no_fault_and_no_choice_id_twice()
    {
        var events = SpecialEventManager.AllEvents;

        Assert.Empty(EventFaults.Of(new() { Groups = [new() { Events = [.. events] }] }));
        Assert.Distinct(events.SelectMany(shown => shown.Actions).Select(action => action.Id));
    }

    /// <summary>
    /// Every save on the way is then loaded and played on, as after a kill, and must end the same.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Every_outcome_ends_and_ends_the_same_from_each_of_its_saves(bool isRich)
    {
        foreach (var definition in SpecialEventManager.AllEvents)
        foreach (var action in definition.Actions)
        foreach (float draw in DrawsForEachResult(action))
        {
            StartRun(isRich);
            var played = SpecialEventManager.BeginEvent(definition.EventName)!;
            Assert.NotEmpty(played.OpenChoices());
            if (!action.IsAvailableToSelect(played))
            {
                Assert.False(isRich, $"Nobody can pay for choice {action.Id}");
                continue;
            }

            var saves = Play(played, action, draw);

            string end = Ending();
            foreach (var save in saves)
            {
                save.Load();
                PlayOn();
                Assert.Equal((action.Id, end), (action.Id, Ending()));
            }
        }
    }

    [Fact]
    public void Every_outcome_takes_what_its_text_names_and_nothing_else()
    {
        List<string> faults = [];
        foreach (var definition in SpecialEventManager.AllEvents)
        foreach (var action in definition.Actions)
        foreach (var (place, draw) in DrawsForEachResult(action).Index())
        {
            StartRun(isRich: true);
            DisableGainedRelics(action);
            Player.DelRelic("CryingMask");
            Player.DelOption(EOption.MistreatedIncident_Lv1);
            Player.Health = 60;
            var played = SpecialEventManager.BeginEvent(definition.EventName)!;
            var named = new NamedPrice(definition, action, played, place);

            using var taken = new Losses();
            Choose(played, action, draw);

            foreach (var (thing, amount) in taken.Amounts)
                if (amount < named[thing].Least || amount > named[thing].Most)
                    faults.Add($"Choice {action.Id} takes {amount} {thing}: {named.Text}");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Fact]
    public void Strengthening_is_sold_even_to_a_book_without_a_spell_for_it()
    {
        const int PaidStrengthening = 3701;
        StartRun(isRich: true);
        var definition = SpecialEventManager.AllEvents.Single(it =>
            it.Actions.Any(choice => choice.Id == PaidStrengthening)
        );
        var played = SpecialEventManager.BeginEvent(definition.EventName)!;
        var action = definition.Actions.Single(choice => choice.Id == PaidStrengthening);
        Assert.Equal(SpecialEventAction.ELack.None, action.GetLack(played));
        Assert.False(action.StrengthensInVain);

        foreach (int spell in Player.ReinforcableSpells)
            Player.DelSpell(SpellDef.GetKey(spell));

        Assert.Equal(SpecialEventAction.ELack.None, action.GetLack(played));
        Assert.True(action.StrengthensInVain);
    }

    /// <summary>What a relic takes from its owner stands in the relic's own text.</summary>
    static void DisableGainedRelics(SpecialEventAction action)
    {
        foreach (string relic in action.Results!.SelectMany(result => result.Reward?.Relics ?? []))
        {
            Player.AddRelic(relic, -1);
            Player.DisableRelic(relic);
            Player.DelRelic(relic);
        }
    }

    [Fact]
    public void Thirty_events_of_a_run_hold_no_repeat()
    {
        StartRun(isRich: true);

        var names = Enumerable
            .Range(0, 30)
            .Select(_ =>
            {
                string name = SpecialEventManager.BeginEvent()!.EventName;
                SpecialEventManager.EndEvent();
                return name;
            });

        Assert.Distinct([.. names]);
    }

    static IEnumerable<float> DrawsForEachResult(SpecialEventAction action) =>
        action.Results!.Select(
            (_, index) => (action.Results!.Take(index + 1).Sum(r => r.Possibility) - 1) / 100f
        );

    static void StartRun(bool isRich)
    {
        NewRun.Start(difficulty: 1, gatewayLevel: -1);
        Player.Instance!.randomGenerator.Reset(1, null);
        MapData.Current = Map.Acts[0].CreateData(requestCamps: true, fogPosition: -3);
        PlayerJourney.StartAct(2);
        Player.AddRelic("CryingMask", -1);
        Player.AddOption(EOption.MistreatedIncident_Lv1);
        if (!isRich)
        {
            (PlayerJourney.Gold, Player.Health, Player.EtherCount) = (0, 1, 0);
            return;
        }
        (PlayerJourney.Gold, Player.EtherCount) = (1000, 3);
        Player.AddRelic("EnchantedCoin", -1);
        foreach (var colour in new[] { ESpellSelectFilter.Yellow, ESpellSelectFilter.Passive })
            Player.AddSpell(
                SpellManager.DrawableSpells.First(id => SpellManager.PassFilter(id, colour))
            );
    }

    static List<SavedRun> Play(SpecialEventRuntime played, SpecialEventAction action, float draw)
    {
        List<SavedRun> saves = [];
        using var _ = new SaveRequests(() => saves.Add(SavedRun.Take()));
        Choose(played, action, draw);
        PlayOn();
        return saves;
    }

    static void Choose(SpecialEventRuntime played, SpecialEventAction action, float draw)
    {
        var choice = new SpecialEventActionRuntime();
        choice.Init(action);
        played.Actions.RemoveAll(shown => shown.ActionId == action.Id);
        played.Actions.Add(choice);
        var generator = Player.Instance!.randomGenerator;
        generator.OverrideRnds = [new(generator.Step + 1, draw)];
        Assert.True(SpecialEventManager.Choose(action.Id).IsCompletedSuccessfully);
        Assert.True(choice.Selected);
    }

    static void PlayOn()
    {
        if (SpecialEventManager.HasCurrentEvent && !Player.IsDead())
            Assert.True(IRunScreen.Current.PlayEvent().IsCompletedSuccessfully);
        Assert.True(Player.IsDead() || !SpecialEventManager.HasCurrentEvent);
    }

    static string Ending() =>
        Player.IsDead()
            ? "dead"
            : MorvellanJson.Write(
                new object?[]
                {
                    (Player.Health, Player.HealthMax, PlayerJourney.Gold, Player.EtherCount),
                    Player.Spells,
                    Player.Relics,
                    SpecialEventManager.GetRuntime()!.ReservedEvents,
                    SpecialEventManager.GetRuntime()!.History,
                    MapData.Current!.ReservedTileEvents,
                    MapData.Current.ReservedTiles,
                    MapData.Current.fogWithdraw,
                }
            );
}
