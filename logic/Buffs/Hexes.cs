/*
 * Defines harmful and related buffs as data: an EBuff value, its numbers in funcs, and reactions
 * in actionUnit that run at a turn moment or after an event such as an attack, a summon or a
 * gained buff. A reaction gets its buff and the holder, reads numbers with buff.Func(index), and
 * answers with an SAction, or with an empty list when its condition fails. Fire is the one effect
 * with two ways in: the Burning moment of Poisoned calls the private Burn directly, while the
 * public Burn first looks up Poisoned on the holder and gives an empty list if there is none.
 */
using static MorvellanLogic.EBuff;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.Moment;
using static MorvellanLogic.SBuff;

namespace MorvellanLogic;

/// <summary>Most of these harm whoever bears them.</summary>
static class Hexes
{
    /// <summary>
    /// Numbers are read by position, so reordering funcs changes the effect without a compile
    /// error: ElectricShock stuns by Func(1) for every Func(0) = 3 and loses Func(2) at TurnStart.
    /// It passes 0 as the second argument of Every because it answers a gain of its own buff, which
    /// has already been added; counters that answer a cast pass 1. Drained takes magic power while
    /// the holder has more than 0, so it does not push 0 below zero. Stun denies spells at
    /// TurnStart and shrinks at TurnEnd, so it still stands during the turn it blocks; without a
    /// spell book instance the list of spells is empty.
    /// </summary>
    public static readonly SBuff[] All =
    [
        new(Blind, isDebuff: true) { showValue = false },
        new(BrokenCircle, isDebuff: true)
        {
            funcs = [Is(1)],
            actionUnit = new() { onSpellAction = (buff, _, _) => buff.AddGrey(buff.Func(0)) },
        },
        new(Cancer, isDebuff: true) { showValue = false },
        new(Depressed, isDebuff: true) { isDeprecated = true },
        new(Drained, isDebuff: true)
        {
            showValue = false,
            buffs = [MagicPower],
            funcs = [Is(1)],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.Hurts(holder) && holder.GetBuff(MagicPower, -1) > 0
                        ? buff.SelfBuff(MagicPower, -buff.Func(0))
                        : [],
            },
        },
        new(ElectricShock, isDebuff: true)
        {
            buffs = [Stun],
            funcs = [Is(3), Is(1), Is(1)],
            actionUnit = new()
            {
                [TurnStart] = (buff, _) => buff.Lose(buff.Func(2)),
                onAfterBuffAction = (buff, holder, gain) =>
                    gain.Target == holder && gain.Kind == buff.self
                        ? buff.Every(buff.Func(0), 0, buff.SelfBuff(Stun, buff.Func(1)))
                        : [],
            },
        },
        new(Evaporation, isDebuff: true) { showValue = false, isDeprecated = true },
        new(Greed)
        {
            showValue = false,
            funcs = [Is(1), Is(1)],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.IsDirect
                        ?
                        [
                            SAction
                                .Steal(holder, EElement.None, buff.Func(0), EElementCont.Drawed)
                                .SetCondition(_ => hit.IsLandedBy(holder)),
                            SAction
                                .Return(holder, EElement.None, buff.Func(1), EElementCont.Drawed)
                                .SetCondition(_ => hit.Hurts(holder)),
                        ]
                        : [],
            },
        },
        new(Ground, isDebuff: true)
        {
            showValue = false,
            buffs = [Vulnerable],
            funcs = [Is(1)],
            actionUnit = new()
            {
                [TurnEnd] = (buff, _) => buff.SelfBuff(Vulnerable, buff.Func(0)),
                onAfterBuffAction = (buff, holder, gain) =>
                    gain.Gives(holder, buff.self) ? SAction.ClearBuff(holder, UnderGround) : [],
            },
        },
        new(HealingPower)
        {
            buffs = [Regeneration],
            funcs = [Own],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.Hurts(holder) ? buff.SelfBuff(Regeneration, buff.Func(0)) : [],
            },
        },
        new(Pain) { isDeprecated = true },
        new(Parasite, isDebuff: true)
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
                            SAction.Heating(
                                holder,
                                RANDOM,
                                ESpellSelectFilter.None,
                                buff.Func(0),
                                1
                            )
                        )
                        : [],
            },
        },
        new(Piercing) { buffs = [Shield], funcs = [Is(1)] },
        new(Poisoned, isDebuff: true)
        {
            buffs = [Armor, Shield],
            funcs = [Own, Is(1)],
            actionUnit = new()
            {
                [Burning] = Burn,
                onAfterBuffAction = (buff, holder, gain) =>
                    gain.Gives(holder, Armor) ? SAction.CounterBuff(holder, buff.self, Armor) : [],
            },
        },
        new(PoisonTeeth)
        {
            buffs = [Poisoned],
            funcs = [Is(1)],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.IsDirect && hit.IsLandedBy(holder)
                        ? buff.Give(hit.Target, Poisoned, buff.Func(0))
                        : [],
            },
        },
        new(Procreation, isDebuff: true)
        {
            funcs = [Is(3)],
            actionUnit = new()
            {
                onAfterSummonAction = (buff, holder, summons) =>
                    summons.Trigger.from == holder
                        ? SAction.Attack(holder, buff.Func(0), EDamageType.Absolute, holder)
                        : [],
            },
        },
        new(Stun, isDebuff: true)
        {
            funcs = [Is(1)],
            actionUnit = new()
            {
                [TurnStart] = (_, holder) =>
                    SAction.SpellDeny(
                        holder,
                        SPECIFIC,
                        ESpellSelectFilter.None,
                        0,
                        SpellBookCharacter.Instance?.Spells ?? []
                    ),
                [TurnEnd] = (buff, _) => buff.Lose(buff.Func(0)),
            },
        },
        new(Toxic, isDebuff: true) { isDeprecated = true },
        new(VoodooDoll, isDebuff: true) { isDeprecated = true },
        new(Vulnerable, isDebuff: true)
        {
            funcs = [Is(1), Is(50)],
            actionUnit = new() { [TurnStart] = (buff, _) => buff.Lose(buff.Func(0)) },
        },
        new(Wounded, isDebuff: true)
        {
            funcs = [Own, Is(1)],
            actionUnit = new() { [TurnStart] = (buff, _) => buff.Lose(buff.Func(1)) },
        },
    ];

    /// <summary>lets the fire on somebody burn once, whatever the time</summary>
    public static SAction Burn(Character holder) =>
        holder.GetBuffGO(Poisoned) is { Info: var fire } ? Burn(fire, holder) : [];

    /// <summary>
    /// The holder is both the source and the target of this damage. List entries are built from
    /// left to right, so the damage is read from Func(0) before Lose is called; swapping the two
    /// could make the fire burn with the reduced value. The conditions belong to single entries: an
    /// attack whose value is 0 or less is skipped, yet the loss of Func(1) = 1 has no condition and
    /// does not depend on it. The stage goal is reported just for holders other than the player,
    /// and the null check lets it pass quietly when there is no current stage.
    /// </summary>
    static SAction Burn(SBuff buff, Character holder) =>
        [
            SAction
                .Attack(holder, buff.Func(0), EDamageType.Poison, holder)
                .SetEffect("Damaged_Fire")
                .SetCondition(fire => fire.value > 0),
            buff.Lose(buff.Func(1)),
            SAction
                .Custom(_ => CombatData.CurrentStage?.AchieveGoal(StageGoal.EType.UseFlame, 0))
                .SetCondition(_ => !holder.IsPlayer),
        ];
}
