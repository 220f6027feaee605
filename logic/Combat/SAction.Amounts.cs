using static MorvellanLogic.EDamageType;

namespace MorvellanLogic;

/// The arithmetic of a fight: what an action comes to with all that its actor, its targets, the spell, the
/// relics, the runes and the difficulty add. Scales are 32-bit floats, changed in the order written here;
/// another order or width gives other numbers.
public sealed partial record SAction
{
    /// One amount per repeat. With showEffect the relics that take part show it. Reserved holds the stacks
    /// that earlier previews of the same character have already counted; it grows by what this one counts.
    /// Nothing else changes: what is used up comes back as chained actions.
    public SActionAmount[] GetAmounts(bool showEffect, Dictionary<EBuff, int>? reserved) =>
        new Counting(this, showEffect, reserved).Amounts();

    sealed class Counting(SAction action, bool showEffect, Dictionary<EBuff, int>? reserved)
    {
        readonly Character? from = action.from;
        readonly int repeat = Math.Max(0, action.repeat);
        readonly bool isFromPlayer = action.from is { IsPlayer: true };
        readonly SpellCore? spell = action.GetSpellCaster();
        int value = action.value;

        // what illumination adds and inattention takes from each repeat, and what each costs
        (int Bonus, int Cost)[]? illumination,
            inattention;

        public SActionAmount[] Amounts()
        {
            Func<int, SActionAmount> count = action.type switch
            {
                EType.Attack => CountAttack(),
                EType.Shield => CountShield(),
                EType.Buff or EType.BuffSet => CountBuff,
                EType.Heal => CountHeal,
                EType.HealMax => _ => new(value) { pValue = EachTarget(_ => value) },
                EType.Gold => CountGold,
                _ => _ => new(value),
            };
            var amounts = new SActionAmount[repeat];
            for (int i = 0; i < repeat; i++)
                amounts[i] = count(i);
            return amounts;
        }

        // ---- attack

        Func<int, SActionAmount> CountAttack()
        {
            var type = (EDamageType)action.options[0];
            if (type.HasFlag(Direct) && !type.HasFlag(Absolute))
            {
                OnBuff(
                    EBuff.MagicPower,
                    (_, power) =>
                    {
                        int bonus = power;
                        OnSpell(cast => bonus += power * (cast.Func(1) - 1), "LightShot", "StrikeCandy_Spell");
                        if (isFromPlayer && repeat == 1 && spell?.Info.target == ETarget.ENEMY)
                            OnRelic("FirePowerRelicB", _ => bonus += power * (spell.Info.elements!.Length - 1));
                        value += bonus;
                    }
                );
                OnBuff(
                    EBuff.Illumination,
                    (_, held) =>
                    {
                        int light = Unreserved(EBuff.Illumination, held),
                            bonus = light;
                        OnSpell(cast => bonus += light * (cast.Func(2) - 1), "RainbowHit");
                        illumination = Split(bonus, Dimmed(light), EBuff.Illumination);
                    }
                );
                OnBuff(
                    EBuff.Inattentive,
                    (_, held) =>
                    {
                        int lost = Math.Min(
                            value * repeat,
                            Unreserved(EBuff.Inattentive, held)
                        );
                        inattention = Split(lost, lost, EBuff.Inattentive);
                    }
                );
            }
            return i => CountHit(i, type);
        }

        SActionAmount CountHit(int i, EDamageType type)
        {
            var chained = new List<SAction>();
            if (type.HasFlag(Direct) && !type.HasFlag(Pierce))
                OnBuff(
                    EBuff.Piercing,
                    (row, held) =>
                    {
                        if (i >= held)
                            return;
                        type |= Pierce;
                        chained.Add(SelfBuff(from, EBuff.Piercing, -row.Func(0)));
                    }
                );
            int amount = value;
            float scale = 1;
            if (!type.HasFlag(Absolute))
            {
                OnRelic("EbonyCane", relic => scale += Percent(relic.Func(0)));
                if (type.HasFlag(Direct))
                {
                    amount = ApplyLight(i, amount, chained);
                    OnBuff(
                        EBuff.BerserkerPassiveA,
                        EBuff.BerserkerPassiveAPlus,
                        (row, _) => scale += Percent(row.Func(0))
                    );
                    if (isFromPlayer && Player.GetRelicValue("Counterweight") > 0)
                        OnRelic("Counterweight", relic => scale += Percent(relic.Func("Rate")));
                }
                OnRune("Rune_Attack", percent => scale += percent);
                Weaken(ref scale);
            }
            return new((int)MathF.Ceiling(scale * amount))
            {
                damageType = type,
                pValue = action.to == null ? null : HitTargets(type, amount, scale, chained),
                chainedActions = chained,
            };
        }

        List<(Character, int)> HitTargets(
            EDamageType type,
            int amount,
            float scale,
            List<SAction> chained
        )
        {
            var hits = new List<(Character Target, int Value)>();
            foreach (var target in Living)
            {
                int hit = amount;
                if (!type.HasFlag(Absolute))
                {
                    OnSpell(
                        cast => hit += (int)MathF.Floor(cast.Func(1) / 100f * target.Shield),
                        "BreakAttack"
                    );
                    if (
                        type.HasFlag(Direct)
                        && hit > 1
                        && target.GetBuff(EBuff.Protection, -1) >= 0
                        && target.GetBuffCaster(EBuff.Protection) is { IsPresent: true } protector
                    )
                    {
                        hits.Add((protector, hit / 2));
                        hit -= hit / 2;
                    }
                }
                hits.Add((target, hit));
            }
            for (int i = 0; i < hits.Count; i++)
                hits[i] = (
                    hits[i].Target,
                    type.HasFlag(Absolute)
                        ? (int)MathF.Ceiling(scale * hits[i].Value)
                        : HitTarget(type, hits[i].Target, hits[i].Value, scale, chained)
                );
            return hits;
        }

        int HitTarget(
            EDamageType type,
            Character target,
            int hit,
            float scale,
            List<SAction> chained
        )
        {
            bool isEnemy = isFromPlayer && target is CharacterEnemy;
            if (target != from)
                OnBuff(EBuff.PowerUp, (_, held) => scale += Percent(held));
            if (isEnemy && action.randomTarget)
                OnRelic("HandGrenade", relic => scale += Percent(relic.Func("Value")));
            if (type.HasFlag(Direct))
            {
                if (isEnemy)
                {
                    OnRelic(
                        "BlackSkull",
                        relic => scale += Percent(relic.Func(1)),
                        relic => from!.HealthRate < relic.Func(0) / 100f
                    );
                    OnRelic("AnotherBook", relic => scale += Percent(relic.Func("Rate")));
                    if (type.HasFlag(Pierce))
                        OnRelic("ShieldIgnoreRelicD", _ => hit += target.Shield / 2);
                }
                OnBuff(
                    target,
                    EBuff.Vulnerable,
                    (row, _) => scale += Percent(row.Func(1))
                );
                if (target is CharacterEnemy enemy)
                    OnSpell(
                        cast =>
                        {
                            hit += Math.Max(0, enemy.GetBuff(cast.Buff(0), 0)) * cast.Func("Times");
                            if (enemy.IsSampledActionType(EEnemyActionType.Attack))
                                scale += cast.Func("Rate") / 100;
                        },
                        "CrossCounter"
                    );
            }
            if (type.HasFlag(Pierce) && isEnemy && target.Shield < 1)
                OnRelic("ShieldIgnoreRelicA", relic => scale += Percent(relic.Func(0)));
            if (type.HasFlag(Poison))
            {
                if (!target.IsPlayer)
                {
                    OnRelic("IgniteRelicB", relic => scale += Percent(relic.Func("Rate")));
                    OnRelic("BurningNecklace", relic => hit += relic.Func(0));
                }
                target.OnCustomBuff(
                    EBuff.HeatAbsorption,
                    EBuff.HeatAbsorptionPlus,
                    (row, holder, _) =>
                        scale = MathF.Max(0, scale - Percent(row.Func("ReduceRate")))
                );
            }
            if (type.HasFlag(Passive) && target != from)
                OnBuff(
                    EBuff.AtmosphericHeating,
                    EBuff.AtmosphericHeatingPlus,
                    (row, _) => hit += Atmospheric(row)
                );
            OnBuff(target, EBuff.Wounded, (_, wounds) => hit += Scald(target, wounds, chained));
            if (
                type.HasFlag(Poison)
                && target.GetBuff(EBuff.Immune, -1) >= 0
                && target.GetBuff(EBuff.AbsoluteBarrier, -1) < 0
            )
            {
                hit = 0;
                chained.Add(Buff(target, EBuff.Immune, -1, target));
            }
            return (int)MathF.Ceiling(scale * hit);
        }

        int Scald(Character target, int wounds, List<SAction> chained)
        {
            float scale = 1;
            foreach (var opponent in target.AllTargets)
                opponent.OnCustomBuff(
                    EBuff.ScaldPassiveA,
                    EBuff.ScaldPassiveAPlus,
                    (row, holder, _) => scale += Percent(row.Func(0))
                );
            OnSpell(cast => scale += Percent(cast.Func(1)), "ScaldAttackD");
            if (!target.IsPlayer)
                chained.Add(
                    Custom(_ => CombatData.CurrentStage?.AchieveGoal(StageGoal.EType.UseWound, 0))
                );
            return (int)MathF.Ceiling(scale * wounds);
        }

        // ---- shield

        Func<int, SActionAmount> CountShield()
        {
            var type = (EShieldType)action.options[0];
            if (type.HasFlag(EShieldType.Direct))
            {
                OnBuff(
                    EBuff.MagicResist,
                    (_, resist) =>
                    {
                        int bonus = resist;
                        OnSpell(cast => bonus += resist * (cast.Func("Multiplier") - 1), "ShieldOfLight");
                        OnSpell(cast => bonus += resist * (cast.Func(1) - 1), "IceWall");
                        if (isFromPlayer && spell?.Info.type == ESpellType.Blue)
                            OnRelic("SpreadArmor", _ => bonus += resist * (spell.Info.elements!.Length - 1));
                        value += bonus;
                    }
                );
                OnBuff(
                    EBuff.Illumination,
                    (_, light) => illumination = Split(light, Dimmed(light))
                );
                OnBuff(
                    EBuff.Inattentive,
                    (_, held) =>
                    {
                        int lost = Math.Min(value * repeat, held);
                        inattention = Split(lost, lost);
                    }
                );
            }
            return i => CountGuard(i, type);
        }

        SActionAmount CountGuard(int i, EShieldType type)
        {
            var chained = new List<SAction>();
            int amount = value;
            float scale = 1;
            if (type.HasFlag(EShieldType.Direct))
            {
                amount = ApplyLight(i, amount, chained);
                OnRune("Rune_Shield", percent => scale += percent);
                Weaken(ref scale);
            }
            return new((int)MathF.Ceiling(scale * amount))
            {
                pValue = EachTarget(target =>
                {
                    int guard = amount;
                    float own = scale;
                    if (target == from)
                    {
                        OnBuff(EBuff.PowerUp, (_, held) => own += Percent(held));
                        if (type.HasFlag(EShieldType.Passive))
                            OnBuff(
                                EBuff.AtmosphericCooling,
                                EBuff.AtmosphericCoolingPlus,
                                (row, _) => guard += Atmospheric(row)
                            );
                    }
                    return (int)MathF.Ceiling(own * guard);
                }),
                chainedActions = chained,
            };
        }

        // ---- buffs, health, gold

        SActionAmount CountBuff(int _) =>
            new(value)
            {
                pValue = EachTarget(target =>
                {
                    int given = value;
                    float scale = 1;
                    var buff = (EBuff)action.options[0];
                    if (action.type != EType.Buff || value < 1)
                        return value;
                    if (buff == EBuff.Wounded && !target.IsPlayer)
                        OnRelic("RoughSaw", relic => given += relic.Func(0));
                    if (
                        buff == (target.IsPlayer ? EBuff.Illumination : EBuff.Inattentive)
                    )
                        OnRune("Rune_Light", percent => scale += percent, isFromAnyone: true);
                    return (int)MathF.Ceiling(scale * given);
                }),
                chainedActions = [],
            };

        SActionAmount CountHeal(int _)
        {
            var chained = new List<SAction>();
            return new(value)
            {
                pValue = EachTarget(target => HealTarget(target, chained)),
                chainedActions = chained,
            };
        }

        int HealTarget(Character target, List<SAction> chained)
        {
            int heal = target.GetBuff(EBuff.Cancer, -1) >= 0 ? 0 : value;
            float scale = 1;
            if (target.IsPlayer)
            {
                OnRelic(
                    "BerserkerRelicB",
                    relic => scale += Percent(relic.Func(1)),
                    relic => target.HealthRate < relic.Func(0) / 100f
                );
                OnRelic("WhiteCloak", relic => scale += Percent(relic.Func(0)));
                if (Player.HasOption(EOption.SenseOfObligation_Lv2) && target.Health >= 100)
                    scale -= .5f;
            }
            heal = (int)MathF.Ceiling(scale * heal);
            int wounds = target.GetBuff(EBuff.Wounded, -1);
            if (wounds < 0)
                return heal;
            int closed = Math.Min(heal * repeat, wounds);
            heal = Math.Max(0, heal - (int)MathF.Ceiling(closed / (float)repeat));
            if (!target.IsPlayer)
                OnRelic("ScaldRelicD", _ => closed = 0);
            if (closed >= 1)
                chained.Add(SelfBuff(target, EBuff.Wounded, -closed));
            return heal;
        }

        SActionAmount CountGold(int _)
        {
            var chained = new List<SAction>();
            float scale = 1;
            if (action.value >= 0)
            {
                OnRelic("GoldenGoose", relic => scale += Percent(relic.Func(0)));
                OnRune("Rune_Golden", percent => scale += percent, isFromAnyone: true);
            }
            else
                OnRelic(
                    "GoldRelicB",
                    relic => chained.Add(SelfHeal(CharacterPlayer.Instance, relic.Func(0)))
                );
            return new((int)MathF.Floor(scale * value)) { chainedActions = chained };
        }

        // ---- light and inattention

        /// Spreads a bonus and its cost over the repeats, the larger parts first.
        (int, int)[] Split(int bonus, int cost, EBuff? reserving = null)
        {
            var parts = new (int, int)[repeat];
            for (int i = 0; i < repeat; i++)
            {
                int partBonus = (int)MathF.Ceiling(bonus / (float)(repeat - i)),
                    partCost = (int)MathF.Ceiling(cost / (float)(repeat - i));
                parts[i] = (Math.Min(bonus, partBonus), Math.Min(cost, partCost));
                if (reserved != null && reserving is { } buff)
                    reserved[buff] = reserved.GetValueOrDefault(buff) + parts[i].Item2;
                bonus -= partBonus;
                cost -= partCost;
            }
            return parts;
        }

        int Unreserved(EBuff buff, int held) =>
            Math.Max(0, held - (reserved?.GetValueOrDefault(buff) ?? 0));

        /// what the light costs behind a cloth that lets little of it out
        int Dimmed(int light)
        {
            int cost = light;
            if (isFromPlayer)
                OnRelic(
                    "BlackoutCloth",
                    relic => cost = relic.Func(0) is var part and not 0 ? light / part : 0
                );
            return cost;
        }

        int ApplyLight(int i, int amount, List<SAction> chained)
        {
            if (illumination?[i] is var (bonus, spent))
            {
                amount += bonus;
                chained.Add(SelfBuff(from, EBuff.Illumination, -spent));
                if (isFromPlayer)
                    OnRelic(
                        "InattentiveA",
                        relic =>
                            chained.Add(
                                Redefine(_ =>
                                    from!.RandomTarget is { } dazzled
                                        ? Buff(from, relic.buffs![1], spent / 2, dazzled).SetRandomTarget()
                                        : None()
                                )
                            )
                    );
            }
            if (inattention?[i] is var (lost, forgotten))
            {
                amount = Math.Max(0, amount - lost);
                chained.Add(SelfBuff(from, EBuff.Inattentive, -forgotten));
            }
            return amount;
        }

        // ---- who has a say

        IEnumerable<Character> Living => action.to!.Where(target => target.IsPresent);

        List<(Character, int)>? EachTarget(Func<Character, int> count) =>
            action.to == null ? null : [.. Living.Select(target => (target, count(target)))];

        void OnBuff(EBuff buff, Action<SBuff, int> modify) => OnBuff(from, buff, modify);

        static void OnBuff(Character? holder, EBuff buff, Action<SBuff, int> modify) =>
            holder?.OnCustomBuff(buff, (row, _, held) => modify(row, held));

        void OnBuff(EBuff buff, EBuff plus, Action<SBuff, int> modify) =>
            from?.OnCustomBuff(buff, plus, (row, _, held) => modify(row, held));

        void OnRelic(string id, Action<SRelic> modify, Predicate<SRelic>? condition = null) =>
            Player.OnCustomRelic(
                id,
                (relic, _) => modify(relic),
                condition == null ? null : (relic, _) => condition(relic),
                showEffect
            );

        void OnRune(string id, Action<float> modify, bool isFromAnyone = false)
        {
            if (isFromAnyone || isFromPlayer)
                Player.OnCustomRune(id, (rune, _, rank) => modify(Percent(rune.GetValue(rank))));
        }

        /// the spell that causes the action, if it is one of these or its reinforced form
        void OnSpell(Action<SSpellParams> modify, params ReadOnlySpan<string> names)
        {
            if (spell != null && names.Contains(spell.Info.BaseName))
                modify(new(spell.Info, CharacterPlayer.Instance, spell));
        }

        void Weaken(ref float scale)
        {
            if (!isFromPlayer)
                return;
            if (Player.HasOption(EOption.Weaken_Lv1))
                scale -= .1f;
            if (Player.HasOption(EOption.Weaken_Lv2))
                scale -= .5f;
        }

        int Atmospheric(SBuff row) =>
            (int)
                MathF.Ceiling(
                    Math.Max(0, from!.GetBuff(row.buffs![0], 0)) * row.Func("Value") / 100f
                );

        static float Percent(int value) => value / 100f;
    }
}
