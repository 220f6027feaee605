/*
 * Plays seeded random runs one after another in a single process and reports the distinct errors
 * logged on the way. The runs share static game state, such as the player and the pools, so they
 * must not overlap. Each WildRun installs itself as the run screen and a random player as the
 * combat screen, sets up a game, and then makes random visits until the player dies or the acts
 * are over. Problems surface through the log, where Run counts them, including those that Check
 * reports.
 */
using System.Diagnostics;
using System.Text.Json;

namespace Morvellan.Bench;

/// <summary>Plays whole runs at random and counts the errors that they log.</summary>
static class Runs
{
    [Benchmark("runs", "[COUNT]")]
    public static void Run(string[] options)
    {
        // A missing or unreadable count means 1000 runs.
        int count = int.TryParse(options.LastOrDefault(), out int asked) ? asked : 1000;
        var errors = new Dictionary<string, int>();
        Log.Written += line =>
        {
            if (line.Level >= LogLevel.Error)
            {
                // The first three lines serve as the key, so errors that differ only further down,
                // as in a long stack trace, are counted together.
                string error = string.Join('\n', line.Message.Split('\n').Take(3));
                errors[error] = errors.GetValueOrDefault(error) + 1;
            }
        };
        var console = Console.Out;
        Console.SetOut(TextWriter.Null);
        Console.SetError(TextWriter.Null);
        var watch = Stopwatch.StartNew();
        // The array matters: a lazy query would build new, unplayed runs each time the statistics
        // below enumerate it.
        var runs = Enumerable.Range(0, count).Select(seed => new WildRun(seed)).ToArray();
        foreach (var run in runs)
            run.Play();
        double seconds = watch.Elapsed.TotalSeconds;
        Console.SetOut(console);

        Console.WriteLine($"{count} runs, {count / seconds:0} a second");
        // The percentage is cut to a whole number: 337 wins in 1000 runs show as 33 %.
        Console.WriteLine(
            $"{runs.Count(run => run.IsWon) * 100 / count} % won, {runs.Average(run => run.Fought):0.0} fights, "
                + $"{runs.Average(run => run.Offers):0.0} offers, {runs.Average(run => run.Score):0} points"
        );
        foreach (var (error, times) in errors)
            Console.WriteLine($"{times} times: {error}");
        Aims.Require(errors.Count == 0);
    }
}

/// <summary>
/// One run of random rewards, penalties, purchases and fights, saved and reloaded at random steps.
/// </summary>
sealed class WildRun(int seed) : NoRunScreen
{
    static readonly ESpellSelectFilter[] filters =
    [
        0,
        ESpellSelectFilter.ExceptTop,
        ESpellSelectFilter.ExceptTop | ESpellSelectFilter.ExceptLow,
        ESpellSelectFilter.ExceptLow | ESpellSelectFilter.ExceptMid,
        ESpellSelectFilter.ExceptTop | ESpellSelectFilter.Blue,
    ];
    static readonly (EStageType, int, int)[] stages = [.. StageManager.GetAllJourneyStages()];
    static readonly string[] relics = [.. Relic.infos.Select(relic => relic.name)];
    static readonly string[] spells = [.. SpellManager.DrawableSpells];
    static readonly string[] runes = [.. RuneManager.infos.Keys.Where(RuneManager.IsValidId)];
    static readonly EOption[] options = [.. DifficultyManager.optionTolinked.Keys];

    /// <summary>
    /// All of this class's own choices draw from here in sequence, so an added or moved draw
    /// changes everything after it for the same seed.
    /// </summary>
    readonly Random random = new(seed);

    public bool IsWon { get; private set; }
    public int Fought { get; private set; }
    public int Offers { get; private set; }
    public int Score { get; private set; }

    public void Play()
    {
        // Both screens are static and are replaced before the game starts, so that no choice or
        // fight goes to those of the previous run.
        IRunScreen.Current = this;
        ICombatScreen.Current = new RoundLimitedPlayer(seed);
        Begin();
        for (int act = 0; act < 5 && !Player.IsDead(); act++)
        {
            PlayerJourney.StartAct(act);
            PoolManager.FlushAuxiliary();
            for (int tile = 0; tile < 12 && !Player.IsDead(); tile++)
                Visit();
            // Also reached in the act in which the player dies, so a filter set there does not
            // carry over into the next run.
            PoolManager.priorityFilter = 0;
        }
        IsWon = !Player.IsDead();
        // The score is settled before the total is read below.
        PlayerJourney.SettleScore(
            IsWon ? EGameEndType.Win : EGameEndType.Defeat,
            Player.GetDifficulty()
        );
        Score = PlayerJourney.GetTotalScore();
    }

    void Begin()
    {
        ClientData.SetPet((EPet)random.Next(14));
        PlayerJourney.StartGame(new());
        // The game's own generator is seeded as well, since seeding only the choices made here
        // would not make a run repeatable.
        Player.Instance!.randomGenerator.Reset(seed + 1, null);
        Player.SetDifficulty(random.Next(7), -1);
        foreach (var option in Some(options, 10))
            Player.AddOption(option);
        foreach (string rune in Some(runes, 12))
            Player.AddRune(rune, random.Next(5), -1);
        PlayerJourney.EquipSnacks =
        [
            .. Some(Snack.SnackInfos, 6)
                .Select(snack => SnackManager.MakeSnackId(snack.Type, random.Next(5))),
        ];
        var banned = Some(spells, 5).ConvertAll(SpellDef.GetKey);
        PoolManager.ResetPool(banned, Some(relics, 5).ConvertAll(RelicDef.GetKey), false);
    }

    void Visit()
    {
        switch (random.Next(6))
        {
            case 0:
                PlayerJourney.Gain(FixedReward());
                break;
            case 1:
                var penalty = FixedReward();
                // Four penalties in five must spare the player; the fifth may end the run.
                penalty.DontKillPlayer = random.Next(5) > 0;
                PlayerJourney.Lose(penalty);
                break;
            case 2:
                PlayerJourney.Gain(RewardWithChoices());
                break;
            case 3:
                Buy();
                break;
            case 4:
                Fight();
                break;
            default:
                SaveAndLoad();
                break;
        }
    }

    /// <summary>
    /// Serves both as a gain and as a loss. Half the time its spells come from those the player
    /// owns, which gives a loss something to take. Next excludes its bound, so Next(2) picks no
    /// item or one.
    /// </summary>
    Reward FixedReward() =>
        new()
        {
            Gold = random.Next(60),
            Health = random.Next(40),
            HealthMax = random.Next(4),
            Ether = random.Next(2),
            Spells = Some(random.Next(2) > 0 ? spells : Owned(Player.Spells), random.Next(2)),
            SpellsReinforce = Some(Owned(Player.Spells), random.Next(2)),
            SpellsDecompose = Some(Owned(Player.Spells), random.Next(2)),
            Relics = Some(relics, random.Next(2)),
        };

    Reward RewardWithChoices()
    {
        var reward = Reward.Init();
        reward.AddSpell(random.Next(3), Pick(filters));
        reward.AddColorful(random.Next(2), Pick(filters));
        reward.AddRelic(random.Next(2), Pick(filters));
        reward.AddReinforce(random.Next(3), true);
        reward.AddDecompose(random.Next(2), 0);
        reward.AddRemove(random.Next(2), 0);
        reward.Sum(new() { Gold = 10 });
        // Checked before the caller passes the reward to Gain, while the offers are still open.
        Check(EPool.Spell, reward.SpellItems!);
        Check(EPool.Relic, reward.RelicItems!);
        return reward;
    }

    void Buy()
    {
        // Gold falls with each purchase, so a later, cheaper relic may still be affordable: 100
        // gold and prices of 60, 50 and 40 buy the first and the third.
        foreach (var (relic, price) in PoolManager.GetRelics(4, ESpellSelectFilter.ExceptTop))
            if (price <= PlayerJourney.Gold)
            {
                PlayerJourney.Gold -= price;
                PlayerJourney.Gain(new() { Relics = [relic] });
            }
        PoolManager.FlushDrawReserved();
        var type = (ESpellType)random.Next(5);
        int cost = PlayerJourney.GetReinforceCost(type);
        if (cost > PlayerJourney.Gold)
            return;
        // Pays the cost read above; the increase on the next line applies to later purchases.
        PlayerJourney.Gold -= cost;
        PlayerJourney.AddReinforceCost(type, 10);
        PlayerJourney.Gain(new() { SpellsReinforce = Some(Owned(Player.ReinforcableSpells), 1) });
    }

    void Fight()
    {
        Fought++;
        var (type, group, stage) = Pick(stages);
        // The result is kept before the healing below, which follows defeats as well as wins.
        bool isWon = Fights.Fight(type, group, stage);
        Combat.Stop();
        // Random play loses a lot of health, so the player is usually healed to keep the run going.
        if (random.Next(10) > 0)
            Player.Health = Player.HealthMax;
        if (isWon)
            PlayerJourney.Gain(RewardWithChoices(), isCombatReward: true);
    }

    /// <summary>
    /// Replaces the live player and pools with copies that went through JSON. The run continues on
    /// these, so state that does not survive saving can show up as an error in later steps.
    /// </summary>
    static void SaveAndLoad()
    {
        Player.Instance = Copy((PlayerJourney)Player.Instance!);
        PoolManager.Deserialize(Copy(PoolManager.Serialize()));
    }

    static T Copy<T>(T state) =>
        JsonSerializer.Deserialize<T>(
            JsonSerializer.Serialize(state, MorvellanJson.Options),
            MorvellanJson.Options
        )!;

    /// <summary>Checks that the pools have reserved every offered item.</summary>
    void Check(EPool kind, List<RewardItem> offers)
    {
        // Reads the reservations from the serialized pools and turns their ids into the names that
        // the offers use.
        var pools = PoolManager.Serialize();
        var held = (kind == EPool.Spell ? pools.spellUnits : pools.relicUnits)
            .Where(unit => unit.location == PoolUnit.ELocation.DrawReserved)
            .Select(unit =>
                kind == EPool.Spell ? SpellDef.GetKey(unit.id) : RelicDef.GetKey(unit.id)
            )
            .ToList();
        foreach (string item in offers.SelectMany(offer => offer.items.Concat(offer.aux ?? [])))
        {
            Offers++;
            // Remove takes out one entry, so an item offered twice needs two reservations. A
            // reinforced item is looked up under its plain name. The logged error reaches the
            // counter in Run.
            if (!held.Remove(item.Replace(SSpellInfo.Reinforced, "")))
                Log.Error($"{item} is offered, but no pool holds it");
        }
    }

    /// <summary>Gives up a fight that does not end.</summary>
    sealed class RoundLimitedPlayer(int seed) : RandomPlayer(seed)
    {
        public override ValueTask ShowTurn(bool isPlayers, int round)
        {
            // Round 50 is still played and round 51 gives up. As the flag is set anew at each turn
            // shown, the first turn of the next fight clears it.
            CombatData.IsGiveup = round > 50;
            return base.ShowTurn(isPlayers, round);
        }
    }

    enum EPool
    {
        Spell,
        Relic,
    }

    /// <summary>
    /// Answers the game's requests for a choice at random, with fewer items than asked if fewer are
    /// offered.
    /// </summary>
    protected override List<string> Choose(IReadOnlyList<string> offered, int count) =>
        Some(offered, count);

    static string[] Owned(int[] keys) => Array.ConvertAll(keys, SpellDef.GetKey);

    /// <summary>
    /// Needs at least one item; an empty list throws.
    /// </summary>
    T Pick<T>(IReadOnlyList<T> items) => items[random.Next(items.Count)];

    /// <summary>
    /// Shuffles a copy, because the lists passed in include static arrays shared by all runs. No
    /// position is taken twice, and a count beyond the length returns the whole list. The shuffle
    /// draws random numbers even for a count of zero.
    /// </summary>
    List<T> Some<T>(IReadOnlyList<T> items, int count)
    {
        T[] mixed = [.. items];
        random.Shuffle(mixed);
        return [.. mixed.Take(count)];
    }
}
