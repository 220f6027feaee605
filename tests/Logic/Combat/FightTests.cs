namespace Morvellan.Tests;

public sealed class FightTests : RunTest
{
    static Combat Begin(int seed, EStageType type, int stage, int group = 0)
    {
        StartRun(new PlayerJourney { spells = [1, 1, 1, 5, 5, 5] }, seed + 1);
        ICombatScreen.Current = new RandomPlayer(seed);
        return Fight(type, group, stage);
    }

    static bool End(Combat combat) => combat.Play().GetAwaiter().GetResult();

    static string State() =>
        MorvellanJson.Write(new Saved((PlayerJourney)Player.Instance!, CombatData.Instance!));

    sealed record Saved(PlayerJourney Player, CombatData Combat);

    [Theory]
    [InlineData(EStageType.Journey, 0)]
    [InlineData(EStageType.Journey, 3)]
    [InlineData(EStageType.JourneyElite, 0)]
    [InlineData(EStageType.JourneyBoss, 0)]
    public void The_same_seed_gives_the_same_fight(EStageType type, int stage)
    {
        var first = Played();
        var second = Played();
        Assert.Equal(first.End, second.End);
        Assert.Equal(first.Seen, second.Seen);

        (string End, int Seen) Played()
        {
            End(Begin(5, type, stage));
            return (State(), ((RandomPlayer)ICombatScreen.Current).Seen);
        }
    }

    [Theory]
    [InlineData(EStageType.Journey, 2)]
    [InlineData(EStageType.JourneyElite, 0)]
    [InlineData(EStageType.JourneyElite, 0, 1)] // This elite depends on its minions.
    [InlineData(EStageType.JourneyBoss, 0)]
    public void A_loaded_fight_ends_as_it_would_have(EStageType type, int stage, int group = 0)
    {
        var saves = new List<string>();
        var combat = Begin(7, type, stage, group);
        using (new SaveRequests(() => saves.Add(State())))
            End(combat);
        string end = State();
        Assert.True(saves.Count > 4);
        foreach (string save in saves)
        {
            var (player, data) = MorvellanJson.Read<Saved>(save);
            Combat.Stop();
            Player.Instance = player;
            End(Combat.Start(data));
            Assert.Equal(end, State());
        }
    }

    [Fact]
    public void A_loaded_fight_has_all_values_and_shows_none_as_a_gain()
    {
        Begin(7, EStageType.Journey, 2);
        foreach (var character in Combat.Alives)
        {
            character.Shield = 14;
            character.AddBuff(EBuff.MagicPower, 3, character);
            character.Health -= 5;
        }
        string saved = State();
        Combat.Stop();

        var screen = new RandomPlayer(7);
        ICombatScreen.Current = screen;
        var (player, data) = MorvellanJson.Read<Saved>(saved);
        Player.Instance = player;
        Combat.Start(data);

        Assert.Equal(0, screen.Events);
        Assert.Equal(saved, State());
        Assert.All(
            Combat.Alives,
            it =>
                Assert.Equal(
                    (14, 3, 5),
                    (it.Shield, it.GetBuff(EBuff.MagicPower, 0), it.LostHealth)
                )
        );
    }

    [Fact]
    public void A_restarted_fight_goes_as_it_did()
    {
        Begin(7, EStageType.Journey, 0);
        Player.AddRelic("ElementExtractor", 3); // Its counter is left from an earlier fight.
        var visit = StageRuntime.Init(EStageType.Journey, 0, 0, EMapTile.EMPTY);
        visit.ForceDrawElements = ["B", "B"];
        var first = Fight(visit);
        End(first);
        Assert.Empty(visit.ForceDrawElements);
        string end = State();
        Combat.Stop();
        End(Combat.Start(first.Data.Restarted(loadRnds: true)));
        Assert.Equal(end, State());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_restarted_fight_deals_the_orbs_of_the_tutorial_again(bool loadRnds)
    {
        Begin(7, EStageType.Journey, 0);
        var tutorial = new Tutorial();
        ICombatScreen.Current = tutorial;
        var first = Fight();
        End(first);
        Combat.Stop();
        End(Combat.Start(first.Data.Restarted(loadRnds)));
        Assert.Equal("RRRBB", tutorial.FirstOrbs[0]);
        Assert.Equal(loadRnds, tutorial.FirstOrbs[1] == "RRRBB");
    }

    /// <summary>Plays only once, and notes the orbs with which each fight begins.</summary>
    sealed class Tutorial : NoScreen, ICombatScreen
    {
        public List<string> FirstOrbs { get; } = [];

        public ValueTask<bool> StartCombatTutorial() => new(FirstOrbs.Count == 0);

        public override ValueTask<PlayerMove> ChooseMove()
        {
            if (CombatData.RoundCounter == 1)
                FirstOrbs.Add(
                    string.Concat(
                        SpellBookCharacter.Instance!.Drawed.Select(orb => $"{orb.type}"[0])
                    )
                );
            return default;
        }
    }

    [Fact]
    public void The_clock_goes_on_in_a_restarted_fight()
    {
        Begin(7, EStageType.Journey, 0).Data.Restarted(loadRnds: true);
        FreshStateAttribute.Time.Advance(TimeSpan.FromSeconds(1));
        Assert.Equal(1000, PlayerJourney.Elapsed);
    }
}
