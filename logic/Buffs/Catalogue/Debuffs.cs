/*
 * Describes the harmful buffs in the same form as CommonBuffs: numbers as functions, and handlers
 * that return actions for a moment or an event. BuffManager merges the array into the catalogue,
 * where a held buff gets its own copy bound to the holder. Many entries act on the player's cards
 * by heating, denying or destroying them, while others deal damage or pass on a further debuff.
 * Poisoned and Parasite act at ticks of their own and not at the start or end of the turn. Burn is
 * shared by the poison tick and by callers that trigger Poisoned at another time.
 */
using static MorvellanLogic.EBuff;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.Moment;
using static MorvellanLogic.SBuff;

namespace MorvellanLogic;

/// <summary>Harmful buffs, on the player or on monsters.</summary>
static class Debuffs
{
    /// <summary>
    /// Drained takes 1 MagicPower only while it is above 0, so it cannot push it below zero. Mud
    /// draws its number of cards inside Redefine, when the action is resolved and not when the turn
    /// starts. Stun denies the spells in the spell book, or an empty list if there is no book, and
    /// loses 1 at the end of the turn. SideEffect adds Wounded equal to its own value each turn end
    /// and does not shrink. Stardust loses 1 only when it destroys a card, so snacks, free casts
    /// and cards with a negative Cooltime do not use it up.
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
        new(CuttlefishInk, isDebuff: true)
        {
            funcs = [Own],
            actionUnit = new()
            {
                [TurnEnd] = (buff, holder) =>
                    CombatData.LastUsed is { } card
                        ? SAction.Heating(
                            holder,
                            SPECIFIC,
                            ESpellSelectFilter.None,
                            buff.Func(0),
                            1,
                            card
                        )
                        : [],
            },
        },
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
        new(Inattentive, isDebuff: true)
        {
            buffs = [Illumination, Shield],
            actionUnit = new()
            {
                onAfterBuffAction = (buff, holder, gain) =>
                    gain.Gives(holder, Illumination)
                        ? SAction.CounterBuff(holder, buff.self, Illumination)
                        : [],
            },
        },
        new(Mud, isDebuff: true)
        {
            funcs = [Own],
            actionUnit = new()
            {
                [TurnStart] = (buff, holder) =>
                    SAction.Redefine(_ =>
                        SAction.SpellDeny(
                            holder,
                            RANDOM,
                            ESpellSelectFilter.None,
                            Player.Range(1, buff.Func(0), "")
                        )
                    ),
            },
        },
        new(Parasite, isDebuff: true)
        {
            minValue = 0,
            funcs = [Is(1), Own],
            actionUnit = new()
            {
                [ParasiteTick] = (buff, holder) =>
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
        new(Poisoned, isDebuff: true)
        {
            buffs = [Armor, Shield],
            funcs = [Own, Is(1)],
            actionUnit = new()
            {
                [PoisonTick] = Burn,
                onAfterBuffAction = (buff, holder, gain) =>
                    gain.Gives(holder, Armor) ? SAction.CounterBuff(holder, buff.self, Armor) : [],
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
        new(SideEffect, isDebuff: true)
        {
            buffs = [Wounded],
            funcs = [Own],
            actionUnit = new() { [TurnEnd] = (buff, _) => buff.SelfBuff(Wounded, buff.Func(0)) },
        },
        new(Stardust, isDebuff: true)
        {
            funcs = [Is(1)],
            actionUnit = new() { onUseSpellAction = DestroyUsedCard },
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

    /// <summary>Triggers a character's Poisoned once, outside its usual moment.</summary>
    public static SAction Burn(Character holder) =>
        holder.GetBuffGO(Poisoned) is { Info: var poisoned } ? Burn(poisoned, holder) : [];

    /// <summary>
    /// The damage is read while the list is built, before the loss is applied, so Poisoned 4 deals
    /// 4 and then drops to 3. The holder is both attacker and target. Each condition belongs to its
    /// own action: at 0 damage the attack is skipped, but the loss and the stage goal are still
    /// processed. The goal counts only when the burning character is not the player, and nothing
    /// happens if there is no current stage. The buff passed in must be the copy bound to the
    /// holder, because Func(0) takes its value from there.
    /// </summary>
    static SAction Burn(SBuff buff, Character holder) =>
        [
            SAction
                .Attack(holder, buff.Func(0), EDamageType.Poison, holder)
                .SetEffect("Damaged_Fire")
                .SetCondition(hit => hit.value > 0),
            buff.Lose(buff.Func(1)),
            SAction
                .Custom(_ => CombatData.CurrentStage?.AchieveGoal(StageGoal.EType.UseFlame, 0))
                .SetCondition(_ => !holder.IsPlayer),
        ];

    /// <summary>
    /// Destroys the card just used for the rest of the fight. ExtinctionPassiveA takes precedence.
    /// </summary>
    static SAction DestroyUsedCard(SBuff buff, Character holder, SSpellParams cast) =>
        cast.freeCooling
        || cast.info.SnackId != ESnack.None
        || holder.GetBuff(ExtinctionPassiveA, -1) > 0
        || holder.GetBuff(ExtinctionPassiveAPlus, -1) > 0
        || cast.self is not { Cooltime: >= 0 } card
            ? []
            :
            [
                SAction.SpellDestroy(holder, SPECIFIC, ESpellSelectFilter.None, 1, card),
                buff.Lose(buff.Func(0)),
            ];
}
