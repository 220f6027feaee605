/*
 * Defines a table of buffs, each entry joining its numbers and related buffs to hooks that answer
 * a turn moment or an event such as an attack, a spell or a buff gain. A hook returns SAction
 * values, and an empty list means no reaction. Short hooks sit in the table as lambdas, while
 * Freeze, Melt, Swirl and Merge below serve Armor, Charging and Godfather. Amounts are worked out
 * as a hook builds its list, but a SetCondition lambda reads its state when it is tested, so the
 * order of actions in a list matters.
 */
using static MorvellanLogic.EBuff;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.Moment;
using static MorvellanLogic.SBuff;

namespace MorvellanLogic;

/// <summary>Most of these help a monster.</summary>
static class Charms
{
    /// <summary>
    /// Hooks read funcs by position, so reordering a funcs list changes what its hooks do.
    /// Concentration reads its own value before Clear is listed, so clearing does not shrink the
    /// magic power given. BloodyShield divides whole numbers: value 10 with 2 magic resist gives 12
    /// / 4 = 3 shield, and the resist gained from that same hit is not counted. Explosion tests its
    /// value in a condition listed after the loss: from 2 it drops to 1 and nothing more happens,
    /// and at 0 the holder attacks and dies, with an empty target list if it has no target.
    /// </summary>
    public static readonly SBuff[] All =
    [
        new(AbsoluteBarrier)
        {
            // The turn-start hook takes its loss from the "Decrease" key, not from this list, so a
            // change here leaves the loss as it is.
            funcs = [Is(1)],
            funcDic = new() { ["Limit"] = Is(1000), ["Decrease"] = Is(1) },
            actionUnit = new() { [TurnStart] = (buff, _) => buff.Lose(buff.Func("Decrease")) },
        },
        new(Anger)
        {
            buffs = [MagicPower],
            funcs = [Own],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.Hurts(holder) ? buff.SelfBuff(MagicPower, buff.Func(0)) : [],
            },
        },
        new(Armor)
        {
            buffs = [Shield, Poisoned],
            funcs = [Own, Is(1)],
            actionUnit = new() { [TurnEnd] = Freeze, onAfterBuffAction = Melt },
        },
        new(BloodyShield)
        {
            buffs = [Shield, MagicResist],
            funcDic = new()
            {
                ["Shield"] = buff => (buff.value + (buff.owner?.GetBuff(MagicResist, 0) ?? 0)) / 4,
                ["MagicResist"] = Is(1),
                ["BloodyShield"] = Is(1),
                ["Decrease"] = Is(1),
            },
            actionUnit = new()
            {
                [TurnEnd] = (buff, _) => buff.Lose(buff.Func("BloodyShield")),
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.Target == holder
                        ?
                        [
                            buff.SelfShield(buff.Func("Shield")),
                            buff.SelfBuff(MagicResist, buff.Func("MagicResist")),
                        ]
                        : [],
            },
        },
        new(AbsorbDamage) { isDeprecated = true },
        new(Charging)
        {
            minValue = 0,
            funcs = [_ => Book?.Drawed.Count() ?? 0, Is(5)],
            actionUnit = new() { [TurnStart] = Swirl },
        },
        new(Chemistry) { isDeprecated = true },
        new(Concentration)
        {
            buffs = [MagicPower],
            funcs = [Own, Is(1)],
            actionUnit = new()
            {
                [TurnStart] = (buff, _) => [buff.SelfBuff(MagicPower, buff.Func(0)), buff.Clear()],
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.Hurts(holder) ? buff.Lose(buff.Func(1)) : [],
            },
        },
        new(Confidence)
        {
            buffs = [Illumination],
            funcs = [Is(1), Own],
            actionUnit = new()
            {
                [TurnEnd] = (buff, _) => buff.SelfBuff(Illumination, buff.Func(1)),
                onAfterAttackAction = (buff, holder, hit) =>
                    [
                        buff.Gain(buff.Func(0)).SetCondition(_ => hit.IsLandedBy(holder)),
                        buff.Lose(buff.Func(0)).SetCondition(_ => hit.Hurts(holder)),
                    ],
            },
        },
        new(Coward)
        {
            showValue = false,
            buffs = [Parasite, Illumination],
            funcs = [Is(1), _ => Book?.Spells.Sum(card => Math.Max(0, card.Cooltime)) ?? 0],
            actionUnit = new()
            {
                onSpellAction = (buff, _, cast) =>
                    cast.info.cooltime > 0 ? buff.SelfBuff(Illumination, cast.info.cooltime) : [],
            },
        },
        new(Crazy)
        {
            buffs = [Poisoned, Shield],
            funcs = [Own, _ => Book?.AllElements.Count(orb => orb.type == EElement.Grey) ?? 0],
            actionUnit = new()
            {
                [TurnEnd] = (buff, _) =>
                    buff.SelfShield(buff.Func(1)).SetCondition(shield => shield.value > 0),
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.Target == holder && hit.LostHealth < 1 ? buff.AddGrey(buff.Func(0)) : [],
            },
        },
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
        new(Dirty)
        {
            showValue = false,
            funcs = [Is(1), Is(1)],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.Hurts(holder) ? buff.AddGrey(buff.Func(0)) : [],
                onDrawAction = (buff, _, orb) =>
                    orb.type == EElement.Grey ? buff.SelfHeal(buff.Func(1)) : [],
            },
        },
        new(DoubleRed)
        {
            funcs = [Is(2), Is(1)],
            actionUnit = new()
            {
                [TurnEnd] = (buff, _) => buff.Lose(buff.value),
                onUseSpellAction = (buff, _, cast) =>
                    cast.info is { type: ESpellType.Red, SnackId: ESnack.None }
                        ? buff.Lose(buff.Func(1))
                        : [],
            },
        },
        new(Electricity)
        {
            showValue = false,
            buffs = [ElectricShock],
            funcs = [Is(1)],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.IsDirect && hit.IsLandedBy(holder) && hit.Target != holder
                        ? buff.Give(hit.Target, ElectricShock, buff.Func(0)).SetEffect("Shock")
                        : [],
            },
        },
        new(Endurance) { isDeprecated = true },
        new(Evasion) { isDeprecated = true },
        new(Explosion)
        {
            minValue = 0,
            funcs = [Is(0), Is(1), buff => buff.owner?.Health ?? 0],
            actionUnit = new()
            {
                [TurnStart] = (buff, holder) =>
                    [
                        buff.Lose(buff.Func(1)),
                        SAction
                            .Concatenate(
                                SAction.Attack(
                                    holder,
                                    buff.Func(1),
                                    EDamageType.Direct,
                                    holder.Target is { } target ? [target] : []
                                ),
                                SAction.Kill(holder, holder)
                            )
                            .SetCondition(_ => buff.value <= buff.Func(0)),
                    ],
            },
        },
        new(Feed)
        {
            funcs = [Own],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.Attacker == holder && hit.Target.Health < 1
                        ?
                        [
                            SAction.HealMax(holder, buff.Func(0), holder).SetEffect(""),
                            buff.Clear(),
                        ]
                        : [],
            },
        },
        new(Gamble) { isDeprecated = true },
        new(Godfather)
        {
            funcs = [Is(2), buff => buff.owner?.Camp?.Characters.Sum(one => one.Health) ?? 0],
            actionUnit = new() { [TurnEnd] = Merge },
        },
        new(Illumination)
        {
            buffs = [Inattentive, Shield],
            actionUnit = new()
            {
                onAfterBuffAction = (buff, holder, gain) =>
                    gain.Gives(holder, Inattentive)
                        ? SAction.CounterBuff(holder, buff.self, Inattentive)
                        : [],
            },
        },
        new(Immune) { buffs = [Poisoned] },
        new(LightFriendly)
        {
            showValue = false,
            buffs = [Regeneration],
            funcs = [Is(1)],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.IsLandedBy(holder) && hit.Target != holder
                        ? buff.SelfBuff(Regeneration, buff.Func(0))
                        : [],
            },
        },
        new(LightHouse) { isDeprecated = true },
        new(LightSource)
        {
            buffs = [Illumination],
            funcs = [Own, Is(1)],
            actionUnit = new()
            {
                [TurnEnd] = (buff, _) =>
                    [buff.SelfBuff(Illumination, buff.Func(0)), buff.Lose(buff.Func(1))],
            },
        },
    ];

    /// <summary>
    /// Read afresh on each use, because the table is built once while its lambdas run later. It may
    /// be null, so the amounts that count orbs or cooldowns fall back to 0.
    /// </summary>
    static SpellBookCharacter? Book => SpellBookCharacter.Instance;

    /// <summary>Armour becomes shield.</summary>
    static SAction Freeze(SBuff armor, Character holder)
    {
        // Both are starting amounts that the relic callbacks below may change, so those calls must
        // come before the list is built.
        int shield = armor.Func(0),
            loss = armor.Func(1);
        float scale = 1;
        // Adds the holder's stack of the relic's second listed buff, or 0 without one. Scaling
        // comes later and covers this bonus too: armour 5 with a stack of 3 and a scale of 2 gives
        // 16 shield. The relic needs at least two listed buffs, or the index throws.
        armor.OnRelic("IceArmorRelicA", relic => shield += holder.GetBuff(relic.buffs![1], 0));
        armor.OnRelic(
            "IceArmorRelicD",
            relic =>
            {
                // Taking 1 away turns the relic's multiplier into a bonus on the base of 1, so a
                // Func(0) of 2 makes the scale 1 + 1 = 2.
                scale += relic.Func(0) - 1;
                // A loss of zero fails the condition on the second action below, so the armour
                // stays whole.
                loss = 0;
            }
        );
        // The shield amount is fixed before the armour loss runs, so this turn's shield comes from
        // the full armour. Floor drops any fraction, and the conditions hold back actions that
        // would change nothing.
        return
        [
            armor
                .SelfShield((int)MathF.Floor(scale * shield))
                .SetCondition(action => action.value > 0),
            armor.Lose(loss).SetCondition(action => action.value != 0),
        ];
    }

    /// <summary>Armour soaks up new poison.</summary>
    static SAction Melt(SBuff armor, Character holder, Buffed gain)
    {
        // The hook also hears of other buff gains, and these must not cost armour.
        if (!gain.Gives(holder, Poisoned))
            return [];
        // The smaller amount limits the trade to the armour there is and to the newly gained
        // poison, leaving older poison alone. Armour 3 against 5 new poison melts 3 and leaves 2
        // of it; armour 5 against 3 melts 3 and keeps 2 armour.
        int melted = Math.Min(armor.value, gain.Gain);
        // The condition leaves out the player, whose own armour still soaks up poison when this
        // relic is held.
        bool isPoisonKept = Player.OnCustomRelic(
            "BlackFlame",
            condition: (_, player) => player != holder,
            showEffect: true
        );
        // The poison has already landed, so it is taken back with a negative gain. Armour pays the
        // same price in both cases.
        return isPoisonKept
            ? armor.Lose(melted)
            : [armor.SelfBuff(Poisoned, -melted), armor.Lose(melted)];
    }

    /// <summary>Grows by the orbs in hand until it sweeps them away.</summary>
    static SAction Swirl(SBuff buff, Character holder)
    {
        // The value is saved before the gain, so a sweep leaves the orbs counted this turn less
        // the limit: from 3 with 7 orbs, the value rises to 10, loses 3 + 5 and ends at 2. Fewer
        // orbs than the limit would take it below zero, where the entry's minValue of 0 matters.
        int before = buff.value,
            limit = buff.Func(1);
        // The gain must stay first, because the condition reads the live value and has to see the
        // growth. Dropping the hand and paying the value share one condition, so neither happens
        // without the other.
        return
        [
            buff.Gain(buff.Func(0)),
            SAction
                .Concatenate(SAction.DropAll(holder, false), buff.Lose(before + limit))
                .SetCondition(_ => buff.value >= limit),
        ];
    }

    /// <summary>
    /// When all are ready, one monster takes the place and the health of the whole camp.
    /// </summary>
    static SAction Merge(SBuff buff, Character holder)
    {
        // Without a camp there is nobody to merge, and the code below needs one.
        if (holder.Camp is not { } camp)
            return [];
        const int place = 3;
        // The health total and the list of victims are both taken while the action is built,
        // before the summon runs, so the newcomer is not among those killed and the dead still
        // count towards its health. Monsters with 20 and 15 health give one with 35. Each camp
        // member needs this buff at Func(0), which is 2, or more; the default of -1 makes a member
        // without the buff block the merge.
        return SAction
            .Concatenate(
                SAction.Summon(holder, EnemyDef.GetKey("Hon"), buff.Func(1), place),
                SAction.Kill(holder, [.. camp.Characters])
            )
            .SetCondition(_ =>
                camp.Characters.All(one => one.GetBuff(buff.self, -1) >= buff.Func(0))
            );
    }
}
