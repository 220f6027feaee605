using static MorvellanLogic.Moment;
using static MorvellanLogic.SAction;
using static MorvellanLogic.SBuff;

namespace MorvellanLogic;

/// Most of these help a monster.
static class Charms
{
    public static readonly SBuff[] All =
    [
        new(EBuff.AbsoluteBarrier)
        {
            funcs = [Is(1)],
            funcDic = new() { ["Limit"] = Is(1000), ["Decrease"] = Is(1) },
            actionUnit = new() { [TurnStart] = (buff, _) => buff.Lose(buff.Func("Decrease")) },
        },
        new(EBuff.Anger)
        {
            buffs = [EBuff.MagicPower],
            funcs = [Own],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.Hurts(holder) ? SelfBuff(holder, EBuff.MagicPower, buff.Func(0)) : None(),
            },
        },
        new(EBuff.Armor)
        {
            buffs = [EBuff.Shield, EBuff.Poisoned],
            funcs = [Own, Is(1)],
            actionUnit = new() { [TurnEnd] = Freeze, onAfterBuffAction = Melt },
        },
        new(EBuff.BloodyShield)
        {
            buffs = [EBuff.Shield, EBuff.MagicResist],
            funcDic = new()
            {
                ["Shield"] = buff =>
                    (buff.value + (buff.owner?.GetBuff(EBuff.MagicResist, 0) ?? 0)) / 4,
                ["MagicResist"] = Is(1),
                ["BloodyShield"] = Is(1),
                ["Decrease"] = Is(1),
            },
            actionUnit = new()
            {
                [TurnEnd] = (buff, _) => buff.Lose(buff.Func("BloodyShield")),
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.Target == holder
                        ? Concatenate(
                            SelfShield(holder, buff.Func("Shield"), EShieldType.Plain),
                            SelfBuff(holder, EBuff.MagicResist, buff.Func("MagicResist"))
                        )
                        : None(),
            },
        },
        new(EBuff.AbsorbDamage) { isDeprecated = true },
        new(EBuff.Charging)
        {
            minValue = 0,
            funcs = [_ => SpellBookCharacter.Instance?.Drawed.Count() ?? 0, Is(5)],
            actionUnit = new() { [TurnStart] = Swirl },
        },
        new(EBuff.Chemistry) { isDeprecated = true },
        new(EBuff.Concentration)
        {
            buffs = [EBuff.MagicPower],
            funcs = [Own, Is(1)],
            actionUnit = new()
            {
                [TurnStart] = (buff, holder) =>
                    Concatenate(SelfBuff(holder, EBuff.MagicPower, buff.Func(0)), buff.Clear()),
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.Hurts(holder) ? buff.Lose(buff.Func(1)) : None(),
            },
        },
        new(EBuff.Confidence)
        {
            buffs = [EBuff.Illumination],
            funcs = [Is(1), Own],
            actionUnit = new()
            {
                [TurnEnd] = (buff, holder) => SelfBuff(holder, EBuff.Illumination, buff.Func(1)),
                onAfterAttackAction = (buff, holder, hit) =>
                    Concatenate(
                        buff.Gain(buff.Func(0)).SetCondition(_ => hit.IsLandedBy(holder)),
                        buff.Lose(buff.Func(0)).SetCondition(_ => hit.Hurts(holder))
                    ),
            },
        },
        new(EBuff.Coward)
        {
            showValue = false,
            buffs = [EBuff.Parasite, EBuff.Illumination],
            funcs =
            [
                Is(1),
                _ => SpellBookCharacter.Instance?.Spells.Sum(card => Math.Max(0, card.Cooltime)) ?? 0,
            ],
            actionUnit = new()
            {
                onSpellAction = (_, holder, cast) =>
                    SelfBuff(holder, EBuff.Illumination, cast.info.cooltime)
                        .SetCondition(light => light.value > 0),
            },
        },
        new(EBuff.Crazy)
        {
            buffs = [EBuff.Poisoned, EBuff.Shield],
            funcs =
            [
                Own,
                _ => SpellBookCharacter.Instance?.AllElements.Count(orb => orb.type == EElement.Grey) ?? 0,
            ],
            actionUnit = new()
            {
                [TurnEnd] = (buff, holder) =>
                    SelfShield(holder, buff.Func(1), EShieldType.Plain)
                        .SetCondition(shield => shield.value > 0),
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.Target == holder && hit.LostHealth < 1
                        ? ElementAdd(holder, EElement.Grey, buff.Func(0), false, EElementCont.Used)
                        : None(),
            },
        },
        new(EBuff.CuttlefishInk, isDebuff: true)
        {
            funcs = [Own],
            actionUnit = new()
            {
                [TurnEnd] = (buff, holder) =>
                    CombatData.LastUsed is { } card
                        ? Heating(holder, ESpellSelectType.SPECIFIC, 0, buff.Func(0), 1, card)
                        : None(),
            },
        },
        new(EBuff.Dirty)
        {
            showValue = false,
            funcs = [Is(1), Is(1)],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.Hurts(holder)
                        ? ElementAdd(holder, EElement.Grey, buff.Func(0), false, EElementCont.Used)
                        : None(),
                onDrawAction = (buff, holder, orb) =>
                    orb.type == EElement.Grey ? SelfHeal(holder, buff.Func(1)) : None(),
            },
        },
        new(EBuff.DoubleRed)
        {
            funcs = [Is(2), Is(1)],
            actionUnit = new()
            {
                [TurnEnd] = (buff, _) => buff.Lose(buff.value),
                onUseSpellAction = (buff, _, cast) =>
                    cast.info is { type: ESpellType.Red, SnackId: ESnack.None }
                        ? buff.Lose(buff.Func(1))
                        : None(),
            },
        },
        new(EBuff.Electricity)
        {
            showValue = false,
            buffs = [EBuff.ElectricShock],
            funcs = [Is(1)],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.IsDirect && hit.IsLandedBy(holder) && hit.Target != holder
                        ? Buff(holder, EBuff.ElectricShock, buff.Func(0), hit.Target)
                            .SetEffect("Shock")
                        : None(),
            },
        },
        new(EBuff.Endurance) { isDeprecated = true },
        new(EBuff.Evasion) { isDeprecated = true },
        new(EBuff.Explosion)
        {
            minValue = 0,
            funcs = [Is(0), Is(1), buff => buff.owner?.Health ?? 0],
            actionUnit = new()
            {
                [TurnStart] = (buff, holder) =>
                    Concatenate(
                        buff.Lose(buff.Func(1)),
                        Concatenate(
                                Attack(holder, buff.Func(1), EDamageType.Direct, holder.Target!),
                                Kill(holder, holder)
                            )
                            .SetCondition(_ => buff.value <= buff.Func(0))
                    ),
            },
        },
        new(EBuff.Feed)
        {
            funcs = [Own],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.Attacker == holder && hit.Target.Health < 1
                        ? Concatenate(
                            HealMax(holder, buff.Func(0), holder).SetEffect(""),
                            buff.Clear()
                        )
                        : None(),
            },
        },
        new(EBuff.Gamble) { isDeprecated = true },
        new(EBuff.Godfather)
        {
            funcs = [Is(2), buff => buff.owner?.Camp?.Characters.Sum(one => one.Health) ?? 0],
            actionUnit = new() { [TurnEnd] = Merge },
        },
        new(EBuff.Illumination)
        {
            buffs = [EBuff.Inattentive, EBuff.Shield],
            actionUnit = new()
            {
                onAfterBuffAction = (buff, holder, gain) =>
                    gain.Gives(holder, EBuff.Inattentive)
                        ? CounterBuff(holder, buff.self, EBuff.Inattentive)
                        : None(),
            },
        },
        new(EBuff.Immune) { buffs = [EBuff.Poisoned] },
        new(EBuff.LightFriendly)
        {
            showValue = false,
            buffs = [EBuff.Regeneration],
            funcs = [Is(1)],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.IsLandedBy(holder) && hit.Target != holder
                        ? SelfBuff(holder, EBuff.Regeneration, buff.Func(0))
                        : None(),
            },
        },
        new(EBuff.LightHouse) { isDeprecated = true },
        new(EBuff.LightSource)
        {
            buffs = [EBuff.Illumination],
            funcs = [Own, Is(1)],
            actionUnit = new()
            {
                [TurnEnd] = (buff, holder) =>
                    Concatenate(
                        SelfBuff(holder, EBuff.Illumination, buff.Func(0)),
                        buff.Lose(buff.Func(1))
                    ),
            },
        },
    ];

    /// Armour becomes shield.
    static SAction Freeze(SBuff armor, Character holder)
    {
        int shield = armor.Func(0),
            loss = armor.Func(1);
        float scale = 1;
        armor.OnRelic("IceArmorRelicA", relic => shield += holder.GetBuff(relic.buffs![1], 0));
        armor.OnRelic(
            "IceArmorRelicD",
            relic =>
            {
                scale += relic.Func(0) - 1;
                loss = 0;
            }
        );
        return Concatenate(
            SelfShield(holder, (int)MathF.Floor(scale * shield), EShieldType.Plain)
                .SetCondition(action => action.value > 0),
            armor.Lose(loss).SetCondition(action => action.value != 0)
        );
    }

    /// Armour soaks up new poison.
    static SAction Melt(SBuff armor, Character holder, Buffed gain)
    {
        if (!gain.Gives(holder, EBuff.Poisoned))
            return None();
        int melted = Math.Min(armor.value, gain.Gain);
        bool isPoisonKept = Player.OnCustomRelic(
            "BlackFlame",
            condition: (_, player) => player != holder,
            showEffect: true
        );
        return isPoisonKept
            ? armor.Lose(melted)
            : Concatenate(SelfBuff(holder, EBuff.Poisoned, -melted), armor.Lose(melted));
    }

    /// Grows by the orbs in hand until it sweeps them away.
    static SAction Swirl(SBuff buff, Character holder)
    {
        int before = buff.value,
            limit = buff.Func(1);
        return Concatenate(
            buff.Gain(buff.Func(0)),
            Concatenate(DropAll(holder, false), buff.Lose(before + limit))
                .SetCondition(_ => buff.value >= limit)
        );
    }

    /// When all are ready, one monster takes the place and the health of the whole camp.
    static SAction Merge(SBuff buff, Character holder)
    {
        if (holder.Camp is not { } camp)
            return None();
        const int place = 3;
        return Concatenate(
                Summon(holder, EnemyDef.GetKey("Hon"), buff.Func(1), place),
                Kill(holder, [.. camp.Characters])
            )
            .SetCondition(_ =>
                camp.Characters.All(one => one.GetBuff(buff.self, -1) >= buff.Func(0))
            );
    }
}
