using static MorvellanLogic.RelicId;
using static MorvellanLogic.SAction;
using static MorvellanLogic.SpellId;

namespace MorvellanLogic;

/// <summary>
/// Applies actions to characters: hits, death, healing, shields, buffs and summons.
/// </summary>
public static partial class ActionManager
{
    static async ValueTask Attack(SAction action, SActionAmount amount)
    {
        if (action.from is not { } attacker || amount.pValue is not { } hits)
            return;
        var type = amount.damageType;
        var losses = new Dictionary<Character, (int Health, int Shield)>();
        foreach (var (target, damage) in hits)
            if (target.IsPresent)
            {
                losses[target] = await Hit(target, damage, action, type);
                if (losses[target].Health > 0 && target == hits[^1].Item1)
                    await Screen.Wait(EPause.AfterHit);
            }
        foreach (var (target, _) in hits)
        {
            if (!target.IsPresent || !losses.TryGetValue(target, out var lost))
                continue;
            if (type.Has(EDamageType.Vampire) && lost.Health > 0)
                await OnActionBundle(SelfHeal(attacker, lost.Health));
            if (type.Has(EDamageType.Absorb) && lost.Shield > 0)
                await OnActionBundle(SelfShield(attacker, lost.Shield, EShieldType.Plain));
            await Raise(new Attacked(action, target, lost.Health, lost.Shield, type));
        }
        int killed = 0;
        foreach (var (target, _) in hits)
        {
            if (!target.IsPresent || target.Health > 0)
                continue;
            await Kill(target, action, amount);
            if (target.IsPlayer)
                continue;
            // A monster that a hook has saved counts too.
            killed++;
            if (type.Has(EDamageType.Poison))
                AchievementManager.SetAchievement(EAchievement.KillWithPoison, 1);
            if (type.Has(EDamageType.Reflect))
                AchievementManager.SetAchievement(EAchievement.KillWithThron, 1);
        }
        if (killed >= 3)
            PlayerJourney.AchieveScore(EScore.TripleKill, 1);
    }

    /// <summary>
    /// Applies a hit to one target. Returns the health and the shield that the target lost.
    /// </summary>
    static async ValueTask<(int Health, int Shield)> Hit(
        Character target,
        int damage,
        SAction action,
        EDamageType type
    )
    {
        if (type.Has(EDamageType.Pierce))
        {
            var pierce = Screen.PlayEffect("Damaged_Pierce", target, [target], new());
            if (target.GetBuff(EBuff.Wounded, -1) > 0)
                await Screen.PlayEffect("Damaged_Scald", target, [target], new());
            await pierce;
        }
        var (shield, health) = Divide(target, damage, type);
        (health, int barrier) = Prevent(target, health, action, type);
        if (type.Has(EDamageType.Kill))
            health = Math.Min(health, target.Health);
        int gold = 0;
        if (health > 0)
        {
            if (target.IsPlayer && health < target.Health)
                gold = GoldInsteadOfHealth(health);
            health -= gold;
        }
        target.Shield -= shield;
        target.LoseHealth(health);
        if (health > 0 && target is CharacterEnemy monster)
            await Screen.TriggerReaction(monster, "Damaged");
        if (gold > 0)
            await OnActionBundle(Gold(target, -gold));
        if (barrier > 0)
            await OnActionBundle(SelfBuff(target, EBuff.AbsoluteBarrier, -barrier));
        CombatData.OnLostHealth(target, health);
        CombatData.OnLostShield(target, shield);
        return (health, shield);
    }

    /// <summary>What a hit takes from the target's shield and from its health.</summary>
    internal static (int Shield, int Health) Divide(Character target, int damage, EDamageType type)
    {
        if (type.Has(EDamageType.Poison))
            damage += Math.Min(target.Shield / 2, damage);
        damage = Math.Max(0, damage);
        int shield = Blocked(target, damage, type);
        return (shield, type.Has(EDamageType.Shield) ? 0 : damage - shield);
    }

    /// <summary>
    /// The loss of health that the target's buffs leave, and the AbsoluteBarrier that it costs.
    /// </summary>
    internal static (int Health, int Barrier) Prevent(
        Character target,
        int health,
        SAction action,
        EDamageType type
    )
    {
        int barrier = 0;
        if (health <= 0)
            return (health, barrier);
        target.OnCustomBuff(
            EBuff.UltimateShield,
            (row, holder, _) =>
            {
                if (!type.Has(EDamageType.Poison) && health < row.Func(0))
                    health = row.Func(1);
            }
        );
        target.OnCustomBuff(
            EBuff.AbsoluteBarrier,
            (row, holder, _) =>
            {
                if (health > row.Func("Limit"))
                    barrier = row.Func("Decrease");
                health = 0;
            },
            (_, _, _) => !type.Has(EDamageType.Kill) && !IsBarrierSpell(action)
        );
        return (health, barrier);
    }

    /// <summary>
    /// The gold that GoldenChain pays in place of health when a hit is not lethal.
    /// </summary>
    static int GoldInsteadOfHealth(int health)
    {
        int gold = 0;
        Player.OnCustomRelic(
            GoldenChain,
            (chain, _) => gold = Math.Min(PlayerJourney.Gold, health / chain.Func(0)),
            (chain, _) => PlayerJourney.Gold > 0 && health >= chain.Func(0),
            showEffect: true
        );
        return gold;
    }

    /// <summary>
    /// The damage that the shield absorbs. Of a piercing hit it absorbs only the share that
    /// ThickSkin holds back.
    /// </summary>
    static int Blocked(Character target, int damage, EDamageType type)
    {
        if (type.Has(EDamageType.Absolute))
            return 0;
        if (type.Has(EDamageType.Pierce))
        {
            int held = 0;
            target.OnCustomBuff(
                EBuff.ThickSkin,
                (row, holder, _) => held = (int)(row.Func("Percentage") / 100f * damage)
            );
            damage = Math.Min(held, damage);
        }
        return Math.Min(damage, target.Shield);
    }

    static bool IsBarrierSpell(SAction action) =>
        action.GetSpellCaster()?.Info.BaseName is AbsoluteBarrier or AbsoluteBarrierCookie_spell;

    /// <summary>Reduces the targets' maximum health; the amount is negative.</summary>
    static async ValueTask AttackMax(SAction action, SActionAmount amount)
    {
        if (action is not { from: not null, to: { } targets })
            return;
        var losses = new Dictionary<Character, int>();
        foreach (var target in targets)
        {
            if (!target.IsPresent)
                continue;
            int before = target.Health;
            target.LoseMaxHealth(-amount.value);
            if (target is CharacterEnemy monster)
                await Screen.TriggerReaction(monster, "Damaged");
            if (target == targets[^1])
                await Screen.Wait(EPause.AfterHit);
            int lost = before - target.Health;
            if (lost < 1)
                continue;
            losses[target] = losses.GetValueOrDefault(target) + lost;
            CombatData.OnLostHealth(target, lost);
        }
        foreach (var (target, lost) in losses)
            if (target.IsPresent)
                await Raise(new Attacked(action, target, lost, 0, EDamageType.MaxHealth));
    }

    static async ValueTask Kill(Character target, SAction action, SActionAmount amount)
    {
        if (target.IsDying || target.IsDead)
            return;
        target.IsDying = true;
        target.Health = 0;
        var dying = new AtDeathDoor(action, amount);
        await BuffForeach(HeldBuffs([target]), dying);
        if (target.IsPlayer)
            await RelicForeach(dying);
        if (target.Health > 0)
        {
            target.IsDying = false;
            return;
        }
        var nextTarget = target.Camp?.Characters.FirstOrDefault(other => other != target);
        foreach (var opponent in target.AllTargets)
            if (opponent.Target == target)
                opponent.Target = nextTarget;
        var killed = new Killed(target, action, amount);
        await BuffForeach(HeldBuffs(Combat.DeadOrAlive), killed);
        if (target is CharacterEnemy monster)
        {
            monster.Camp?.RemoveChar(monster);
            CombatData.CurrentStage?.Enemies.Remove(monster.monster!);
            await Screen.TriggerReaction(monster, "Dying");
            await Screen.Wait(EPause.EnemyDied);
            await SpellForeach(killed);
            await RelicForeach(killed);
            CountKill(monster);
            monster.IsDestroyed = true;
        }
        target.IsDead = true;
        target.IsDying = false;
    }

    static void CountKill(CharacterEnemy monster)
    {
        UnlockManager.KillMonster(monster.characterId);
        AchievementManager.SetAchievement(EAchievement.KillEnemy, 1);
        if (PlayerJourney.JInstance == null)
            return;
        if (CombatData.IsAtBoss || monster.Type == EEnemyType.Boss)
        {
            ClientData.ClearQuest(QuestType.DefeatBoss, 1);
            if (PlayerJourney.Act is >= 0 and <= 2 and var act)
                ClientData.ClearQuest(QuestType.DefeatBossAct1 + act, 1);
        }
        else if (monster.Type == EEnemyType.Elite)
            ClientData.ClearQuest(QuestType.DefeatElite, 1);
        else if (monster.Type == EEnemyType.Normal)
            ClientData.ClearQuest(QuestType.DefeatEnemy, 1);
    }

    static async ValueTask Heal(SAction action, SActionAmount amount)
    {
        if (action.from == null || amount.pValue is not { } values)
            return;
        int[] gains = Apply(
            values,
            (target, value) =>
            {
                int gain = Math.Min(target.LostHealth, Math.Max(0, value));
                target.GainHealth(gain);
                return gain;
            }
        );
        for (int i = 0; i < gains.Length; i++)
        {
            var target = values[i].Item1;
            if (!target.IsPresent)
                continue;
            await Raise(new Healed(action, target, gains[i]));
            int fatigue = Player.SumOptions(EOption.ChronicFatigue_Lv1, 1, 5);
            if (target.IsPlayer)
                await AddGrey(gains[i] * fatigue, EElementCont.Unused);
        }
    }

    static async ValueTask HealMax(SAction action, SActionAmount amount)
    {
        if (action.from == null || amount.pValue is not { } values)
            return;
        int[] gains = Apply(
            values,
            (target, value) =>
            {
                target.GainMaxHealth(Math.Max(0, value));
                return Math.Max(0, value);
            }
        );
        for (int i = 0; i < gains.Length; i++)
            if (values[i].Item1.IsPresent)
                await Raise(new Strengthened(action, values[i].Item1, gains[i]));
    }

    static async ValueTask Shield(SAction action, SActionAmount amount)
    {
        if (action.from == null || amount.pValue is not { } values)
            return;
        Apply(values, (target, value) => target.Shield += value);
        foreach (var (target, value) in values)
            if (target.IsPresent)
                await Raise(new Shielded(action, target, value));
    }

    static async ValueTask Buff(SAction action, SActionAmount amount, bool set)
    {
        if (action.from == null || amount.pValue is not { } values)
            return;
        var kind = (EBuff)action.options[0];
        int[] gains = Apply(
            values,
            (target, value) =>
            {
                int before = Math.Max(0, target.GetBuff(kind, 0));
                if (set)
                    target.SetBuff(kind, value, action.from);
                else
                    target.AddBuff(kind, value, action.from);
                return Math.Max(0, target.GetBuff(kind, 0)) - before;
            }
        );
        for (int i = 0; i < gains.Length; i++)
            if (values[i].Item1.IsPresent)
                await Raise(new Buffed(action, values[i].Item1, kind, gains[i]));
    }

    /// <summary>
    /// Changes every present target before any hook runs. Returns each target's gain.
    /// </summary>
    static int[] Apply(List<(Character, int)> values, Func<Character, int, int> change)
    {
        int[] gains = new int[values.Count];
        for (int i = 0; i < gains.Length; i++)
            if (values[i].Item1.IsPresent)
                gains[i] = change(values[i].Item1, values[i].Item2);
        return gains;
    }

    /// <summary>
    /// Summons a monster into the summoner's camp. The action's options may give its health and its
    /// position, in that order.
    /// </summary>
    static async ValueTask Summon(SAction action)
    {
        int health = action.options.ElementAtOrDefault(0),
            pos = action.options is [_, var asked, ..] ? asked : -1;
        if (
            action.from is not CharacterEnemy { Camp: { } camp } summoner
            || !camp.IsEmptyTile(pos)
            || EnemyManager.GetMonsterCombat(EnemyDef.GetKey(action.value)) is not { } record
        )
            return;
        var minion = new CharacterEnemy();
        minion.InitMonster(record);
        record.Position = camp.AddChar(minion, pos);
        record.SummonerPosition = summoner.CampPos;
        CombatData.CurrentStage?.Enemies.Add(record);
        await OnEnemyPreCombat(minion, false);
        if (health > 0)
            minion.Health = health;
        await Raise(new Summoned(action, minion.characterId));
    }

    internal static bool Has(EOption option) => Player.HasOption(option);

    internal static ValueTask AddGrey(int count, EElementCont pile) =>
        count < 1
            ? default
            : OnActionBundle(ElementAdd(ThePlayer, EElement.Grey, count, false, pile));
}
