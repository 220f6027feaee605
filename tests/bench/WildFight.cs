/*
 * Prepares a random journey, picks a random stage and fights it through Fights, while this object
 * serves as the combat screen and inherits its moves from RandomPlayer. ShowTurn is the hook into
 * the running fight: it checks the bounds, hands out buffs in the first round and forces an end to
 * long fights. The random choices here come from one seeded generator, so adding or reordering a
 * draw changes what a given seed produces.
 */
namespace Morvellan.Bench;

/// <summary>
/// A fight with random spells, relics, buffs and options from the whole catalogues. Health, buffs
/// or orbs out of bounds are logged as errors.
/// </summary>
sealed class WildFight(int seed) : RandomPlayer(seed)
{
    const int LongFight = 100;

    static readonly (EStageType, int, int)[] stages = [.. StageManager.GetAllJourneyStages()];

    readonly Random random = new(seed);

    /// <summary>
    /// Counts over the whole process, not per fight, and is never set back here.
    /// </summary>
    public static int Endless { get; private set; }

    public static bool Play(int seed)
    {
        var fight = new WildFight(seed);
        ICombatScreen.Current = fight;
        fight.Prepare();
        var (type, group, stage) = fight.Pick(stages);
        return Fights.Fight(type, group, stage);
    }

    T Pick<T>(IReadOnlyList<T> items) => items[random.Next(items.Count)];

    /// <summary>
    /// The count, from 0 to max inclusive, is drawn at the call, but the items only during
    /// enumeration. Enumerating the result twice would therefore give different items. Items can
    /// repeat.
    /// </summary>
    IEnumerable<T> Some<T>(IReadOnlyList<T> items, int max) =>
        Enumerable.Range(0, random.Next(max + 1)).Select(_ => Pick(items));

    void Prepare()
    {
        string[] spells = [.. SpellManager.AllSpells];
        // The four fixed spells guarantee a small book even when no random spell is drawn.
        var journey = new PlayerJourney
        {
            spells = [1, 1, 5, 5, .. Some(spells, 16).Select(SpellDef.GetKey)],
            health = 200,
            healthMax = 200,
            etherCount = random.Next(3),
        };
        // The journey's own generator takes its seed from this one, which ties its draws to the
        // fight's seed too.
        journey.randomGenerator.Reset(random.Next(1, int.MaxValue), null);
        Player.Instance = journey;
        Player.SetFlag("Act", random.Next(5));
        Player.SetDifficulty(0, -1);
        // The pool outlives a fight, so only a process that has none yet needs to fill it.
        if (!PoolManager.CreatableSpells.Any())
            PoolManager.ResetPool([], [], false);
        foreach (var option in Some(Enum.GetValues<EOption>(), 8))
            if (DifficultyManager.GetType(option) != EOptionType.END_)
                Player.AddOption(option);
        foreach (var relic in Some(Relic.infos, 12))
            Player.AddRelic(relic.name, -1);
    }

    /// <summary>
    /// Gives every character random buffs in the first turn, and ends overlong fights. MegaPhoenix
    /// is left out because it needs a monster with phases.
    /// </summary>
    public override async ValueTask ShowTurn(bool isPlayers, int round)
    {
        // The check comes before this turn's buffs and kills, so it judges what the fight itself
        // has produced.
        Check();
        if (isPlayers && round == 1)
        {
            EBuff[] buffs = [.. BuffManager.AllBuffs.Where(buff => buff != EBuff.MegaPhoenix)];
            foreach (var character in Combat.Alives)
            foreach (var buff in Some(buffs, 6))
                character.AddBuff(buff, random.Next(0, 6), character);
        }
        await base.ShowTurn(isPlayers, round);
        // Without cards, or with regenerating health, neither side may be able to win.
        if (round >= LongFight)
            foreach (var enemy in Combat.Current!.EnemyCamp.Characters)
            {
                // The random buffs leave MegaPhoenix out, but a monster may hold it by itself, so
                // it is cleared before the kill.
                enemy.ClearBuff(EBuff.MegaPhoenix);
                await ActionManager.OnActionBundle(SAction.Kill(enemy, enemy));
            }
        if (round < 2 * LongFight)
            return;
        // From round 100 the enemies are killed at each turn shown. A fight that still reaches
        // round 200 is counted, described and given up.
        Endless++;
        Console.Error.WriteLine(
            $"No end: {string.Join(" | ", Combat.DeadOrAlive.Select(Describe))}"
        );
        CombatData.IsGiveup = true;
    }

    static string Describe(Character character) =>
        $"{(character as CharacterEnemy)?.characterId ?? "Player"} {character.Health}/{character.HealthMax} "
        + string.Join(" ", character.HeldBuffs.Select(buff => $"{buff.Type} {buff.Value}"));

    static void Check()
    {
        foreach (var character in Combat.DeadOrAlive)
        {
            // Zero health is in bounds, because the dead are checked too.
            if (
                character.Health < 0
                || character.Health > character.HealthMax
                || character.Shield < 0
            )
                Log.Error($"Out of bounds: {Describe(character)}, shield {character.Shield}");
            // The lower bound is 1 at most: a minValue of -3 allows -3, while a minValue of 5
            // still allows 1.
            foreach (var buff in character.HeldBuffs)
                if (buff.Value > Character.BUFF_MAX || buff.Value < Math.Min(1, buff.Info.minValue))
                    Log.Error($"Out of bounds: {buff.Type} {buff.Value}");
        }
        if (Combat.Current!.Book.AllElements.Any(orb => orb.type == EElement.None))
            Log.Error("An orb that is none");
    }
}
