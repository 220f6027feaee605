namespace Morvellan.Drivers;

/// <summary>
/// Plays on from the current moment by the real rules, as often as one likes, and leaves it as it is.
/// What the player cannot see is drawn anew each time.
/// </summary>
sealed class Imagination : IDisposable
{
    /// <summary>
    /// Monsters with so much more health show how strong a book is, where the met ones fall at once.
    /// </summary>
    const int Endurance = 3;

    readonly string moment = Save();
    readonly ICombatScreen combatScreen = ICombatScreen.Current;
    readonly IRunScreen runScreen = IRunScreen.Current;
    readonly Random random = MorvellanCoreUtil.SharedRandom;
    readonly Rehearsal rehearsal = new();

    public Imagination() => StaticState.OpenBooks();

    public void Dispose()
    {
        rehearsal.Dispose();
        ICombatScreen.Current = combatScreen;
        IRunScreen.Current = runScreen;
        MorvellanCoreUtil.SharedRandom = random;
    }

    /// <summary>Begins with this move, and returns what the fight comes to.</summary>
    public double PlayOn(int card, int target, int seed)
    {
        var data = Load(seed).combatData!;
        var book = data.stageRuntime!.playerCombat!.SpellBook;
        book.unused = Redraw(book.unused, orb => orb.ToKey());
        var fight = Combat.Start(data);
        foreach (var monster in fight.EnemyCamp.Characters.Cast<CharacterEnemy>())
            GuessPlans(monster);
        return Play(fight, new(rounds: 2, (card, target)));
    }

    /// <summary>
    /// Prepares the run and fights against a camp that the player has met, but that lasts longer.
    /// </summary>
    public double Meet(StageRuntime camp, Action prepare, int seed)
    {
        Load(seed);
        CombatData.Clear();
        prepare();
        Player.Health = Player.HealthMax;
        var visit = StageRuntime.Init(
            camp.BattleType,
            camp.StageType,
            camp.StageGroupId,
            camp.StageId,
            EMapTile.EMPTY
        );
        var fight = Combat.Start(CombatData.Init(visit));
        foreach (var monster in fight.EnemyCamp.Characters)
            monster.Health = monster.HealthMax *= Endurance;
        return Play(fight, new(rounds: 4), monsterHealth: 1);
    }

    static string Save()
    {
        var now = JourneyDataPart1.New(valid: true);
        var restart = now.combatData?.savePoint;
        // The point from which a fight restarts would be most of the text.
        now.combatData?.savePoint = new(isJourney: true, "", "");
        string text = MorvellanJson.Write(now);
        now.combatData?.savePoint = restart;
        return text;
    }

    JourneyDataPart1 Load(int seed)
    {
        IRunScreen.Current = new SensibleClimber();
        MorvellanCoreUtil.SharedRandom = new(seed);
        var copy = MorvellanJson.Read<JourneyDataPart1>(moment);
        copy.Install();
        copy.playerData!.randomGenerator.Reset(seed, null);
        return copy;
    }

    /// <summary>
    /// The player knows a monster's pattern, but neither a random order nor a hidden intention.
    /// </summary>
    static void GuessPlans(CharacterEnemy monster)
    {
        var record = monster.monster!;
        bool isHidden = monster.Intentions().Any(intention => intention.Type == 0);
        if (isHidden)
            record.RemainActionIds.InsertRange(
                0,
                record.SampledActions.Select(action => action.ActionId)
            );
        if (record.Monster!.GetPhase(record.Phase)?.PatternType == MonsterPhase.EType.Random)
            record.RemainActionIds = Redraw(record.RemainActionIds, id => id);
        if (isHidden)
            monster.SamplingActions();
    }

    /// <summary>Sorts first, so that nothing is left of the real order.</summary>
    static List<T> Redraw<T>(List<T> items, Func<T, int> key) =>
        [.. Player.Shuffle(items.OrderBy(key).ToList(), "")];

    /// <summary>
    /// Returns the share of health that is left. A fight that was not decided in time counts less, by
    /// what is left of the monsters, and a lost one counts least.
    /// </summary>
    static double Play(Combat fight, ImaginedFighter fighter, double monsterHealth = .3)
    {
        int before = MonsterHealth();
        ICombatScreen.Current = fighter;
        fight.Play().AsTask().GetAwaiter().GetResult();
        double left = MonsterHealth() / (double)Math.Max(1, before),
            health = Player.Health / (double)Player.HealthMax;
        return Player.IsDead() ? -1 - left
            : CombatData.IsGiveup ? health - .15 - monsterHealth * left
            : health;

        int MonsterHealth() => fight.EnemyCamp.Characters.Sum(monster => monster.Health);
    }
}
