using static MorvellanLogic.Moment;
using static MorvellanLogic.SAction;
using static MorvellanLogic.SBuff;

namespace MorvellanLogic;

/// Most of these harm whoever bears them.
static class Hexes
{
    public static readonly SBuff[] All =
    [
        new(EBuff.Blind, isDebuff: true) { showValue = false },
        new(EBuff.BrokenCircle, isDebuff: true)
        {
            funcs = [Is(1)],
            actionUnit = new()
            {
                onSpellAction = (buff, holder, _) =>
                    ElementAdd(holder, EElement.Grey, buff.Func(0), false, EElementCont.Used),
            },
        },
        new(EBuff.Cancer, isDebuff: true) { showValue = false },
        new(EBuff.Depressed, isDebuff: true) { isDeprecated = true },
        new(EBuff.Drained, isDebuff: true)
        {
            showValue = false,
            buffs = [EBuff.MagicPower],
            funcs = [Is(1)],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.Hurts(holder) && holder.GetBuff(EBuff.MagicPower, -1) > 0
                        ? SelfBuff(holder, EBuff.MagicPower, -buff.Func(0))
                        : None(),
            },
        },
        new(EBuff.ElectricShock, isDebuff: true)
        {
            buffs = [EBuff.Stun],
            funcs = [Is(3), Is(1), Is(1)],
            actionUnit = new()
            {
                [TurnStart] = (buff, _) => buff.Lose(buff.Func(2)),
                onAfterBuffAction = (buff, holder, gain) =>
                    gain.Target == holder && gain.Kind == buff.self
                        ? buff.Every(buff.Func(0), 0, SelfBuff(holder, EBuff.Stun, buff.Func(1)))
                        : None(),
            },
        },
        new(EBuff.Evaporation, isDebuff: true) { showValue = false, isDeprecated = true },
        new(EBuff.Greed)
        {
            showValue = false,
            funcs = [Is(1), Is(1)],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.IsDirect
                        ? Concatenate(
                            Steal(holder, EElement.None, buff.Func(0), EElementCont.Drawed)
                                .SetCondition(_ => hit.IsLandedBy(holder)),
                            Return(holder, EElement.None, buff.Func(1), EElementCont.Drawed)
                                .SetCondition(_ => hit.Hurts(holder))
                        )
                        : None(),
            },
        },
        new(EBuff.Ground, isDebuff: true)
        {
            showValue = false,
            buffs = [EBuff.Vulnerable],
            funcs = [Is(1)],
            actionUnit = new()
            {
                [TurnEnd] = (buff, holder) => SelfBuff(holder, EBuff.Vulnerable, buff.Func(0)),
                onAfterBuffAction = (buff, holder, gain) =>
                    gain.Gives(holder, buff.self) ? ClearBuff(holder, EBuff.UnderGround) : None(),
            },
        },
        new(EBuff.HealingPower)
        {
            buffs = [EBuff.Regeneration],
            funcs = [Own],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.Hurts(holder) ? SelfBuff(holder, EBuff.Regeneration, buff.Func(0)) : None(),
            },
        },
        new(EBuff.Pain) { isDeprecated = true },
        new(EBuff.Parasite, isDebuff: true)
        {
            minValue = 0,
            funcs = [Is(1), Own],
            actionUnit = new()
            {
                [Hatching] = (buff, holder) =>
                    buff.value > 0
                        ? buff.Every(
                            1,
                            0,
                            Heating(holder, ESpellSelectType.RANDOM, 0, buff.Func(0), 1)
                        )
                        : None(),
            },
        },
        new(EBuff.Piercing) { buffs = [EBuff.Shield], funcs = [Is(1)] },
        new(EBuff.Poisoned, isDebuff: true)
        {
            buffs = [EBuff.Armor, EBuff.Shield],
            funcs = [Own, Is(1)],
            actionUnit = new()
            {
                [Burning] = Burn,
                onAfterBuffAction = (buff, holder, gain) =>
                    gain.Gives(holder, EBuff.Armor)
                        ? CounterBuff(holder, buff.self, EBuff.Armor)
                        : None(),
            },
        },
        new(EBuff.PoisonTeeth)
        {
            buffs = [EBuff.Poisoned],
            funcs = [Is(1)],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.IsDirect && hit.IsLandedBy(holder)
                        ? Buff(holder, EBuff.Poisoned, buff.Func(0), hit.Target)
                        : None(),
            },
        },
        new(EBuff.Procreation, isDebuff: true)
        {
            funcs = [Is(3)],
            actionUnit = new()
            {
                onAfterSummonAction = (buff, holder, summons) =>
                    summons.Trigger.from == holder
                        ? Attack(holder, buff.Func(0), EDamageType.Absolute, holder)
                        : None(),
            },
        },
        new(EBuff.Stun, isDebuff: true)
        {
            funcs = [Is(1)],
            actionUnit = new()
            {
                [TurnStart] = (_, holder) =>
                    SpellDeny(
                        holder,
                        ESpellSelectType.SPECIFIC,
                        0,
                        0,
                        SpellBookCharacter.Instance?.Spells ?? []
                    ),
                [TurnEnd] = (buff, _) => buff.Lose(buff.Func(0)),
            },
        },
        new(EBuff.Toxic, isDebuff: true) { isDeprecated = true },
        new(EBuff.VoodooDoll, isDebuff: true) { isDeprecated = true },
        new(EBuff.Vulnerable, isDebuff: true)
        {
            funcs = [Is(1), Is(50)],
            actionUnit = new() { [TurnStart] = (buff, _) => buff.Lose(buff.Func(0)) },
        },
        new(EBuff.Wounded, isDebuff: true)
        {
            funcs = [Own, Is(1)],
            actionUnit = new() { [TurnStart] = (buff, _) => buff.Lose(buff.Func(1)) },
        },
    ];

    static SAction Burn(SBuff buff, Character holder) =>
        Concatenate(
            Attack(holder, buff.Func(0), EDamageType.Poison, holder)
                .SetEffect("Damaged_Fire")
                .SetCondition(fire => fire.value > 0),
            buff.Lose(buff.Func(1)),
            Custom(_ => CombatData.CurrentStage?.AchieveGoal(StageGoal.EType.UseFlame, 0))
                .SetCondition(_ => !holder.IsPlayer)
        );
}
