/*
 * Defines a table of buffs whose handlers return the SActions to run when a turn starts or ends, a
 * hit lands, a spell is used or a holder is about to die. Short rules are written inside the
 * entries, while Rise, Sting and TearUsed are handlers kept below the table. EveryOrbs and AnyOrb
 * instead build a handler for a colour; both take the buff to give from buffs[0] and its amount
 * from funcs[0], and EveryOrbs also needs the number of orbs in funcs[1]. An entry that uses them
 * must therefore fill those places in that order.
 */
using static MorvellanLogic.EBuff;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.Moment;
using static MorvellanLogic.SBuff;

namespace MorvellanLogic;

/// <summary>Strength, revival and revenge, and a few burdens among them.</summary>
static class Powers
{
    /// <summary>
    /// The order inside a returned list matters. Resurrection revives into phase 1 and gives 3
    /// Rock; at each TurnEnd Rock loses 1, and only then does the condition on buff.value decide on
    /// the revival into phase 0, so it comes at the third turn end. GetBuff takes a fallback for a
    /// missing buff: Supernova's test for less than 0 means no Stardust at all, while Shaking's
    /// test for less than 1 accepts missing and used-up Armor alike. PowerOfCrowd subtracts 1
    /// before the ?? applies, so a camp of 3 gives 2 and a missing owner or camp gives 0.
    /// </summary>
    public static readonly SBuff[] All =
    [
        new(MagicPower),
        new(MagicResist) { buffs = [Shield] },
        new(MasterOfRed)
        {
            minValue = 0,
            buffs = [MagicPower],
            funcs = [Is(1), Is(5)],
            actionUnit = new() { onUsedAction = EveryOrbs(EElement.Red) },
        },
        new(MasterOfBlue)
        {
            minValue = 0,
            buffs = [MagicResist],
            funcs = [Is(1), Is(5)],
            actionUnit = new() { onUsedAction = EveryOrbs(EElement.Blue) },
        },
        new(MasterOfYellow)
        {
            minValue = 0,
            buffs = [Illumination],
            funcs = [Is(2)],
            actionUnit = new() { onUsedAction = AnyOrb(EElement.Yellow) },
        },
        new(MasterOfPurple)
        {
            minValue = 0,
            buffs = [Regeneration],
            funcs = [Is(1)],
            actionUnit = new() { onUsedAction = AnyOrb(EElement.Purple) },
        },
        new(MegaPhoenix)
        {
            minValue = 0,
            funcs = [Own, Is(1)],
            actionUnit = new() { onDeathDoor = Rise },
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
        new(PoisonousRevenge)
        {
            buffs = [Poisoned],
            funcs = [Own],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.IsDirect && hit.Target == holder
                        ? buff.Give(hit.Attacker, Poisoned, buff.Func(0))
                        : [],
            },
        },
        new(PowerIntegration)
        {
            buffs = [MagicPower],
            funcs = [Own, Is(1)],
            actionUnit = new()
            {
                [TurnEnd] = (buff, _) =>
                    [buff.SelfBuff(MagicPower, buff.Func(0)), buff.Gain(buff.Func(1))],
            },
        },
        new(PowerOfCrowd)
        {
            buffs = [MagicPower],
            funcs = [buff => buff.owner?.Camp?.Characters.Count() - 1 ?? 0],
            actionUnit = new()
            {
                [TurnStart] = (buff, holder) =>
                    SAction
                        .SetBuff(holder, MagicPower, buff.Func(0) - 1, holder)
                        .SetCondition(power => power.value != 0),
                onAfterSummonAction = (buff, holder, _) =>
                    SAction.SetBuff(holder, MagicPower, buff.Func(0), holder),
            },
        },
        new(PowerOfPain)
        {
            buffs = [MagicPower],
            funcs = [_ => SpellBookCharacter.Instance?.Red ?? 0],
            actionUnit = new()
            {
                [TurnStart] = (buff, _) =>
                    buff.SelfBuff(MagicPower, buff.Func(0)).SetCondition(power => power.value > 0),
            },
        },
        new(Protection)
        {
            showValue = false,
            actionUnit = new()
            {
                onKilled = (buff, holder, death) =>
                    death.Who == holder.GetBuffCaster(buff.self) ? buff.Clear() : [],
            },
        },
        new(Reflect)
        {
            funcs = [Own, Is(1)],
            actionUnit = new()
            {
                [TurnStart] = (buff, _) =>
                    buff.OnRelic("IceThronRelicB") || CombatData.RoundCounter < 2
                        ? []
                        : buff.Lose(buff.Func(1)),
                onAfterAttackAction = Sting,
            },
        },
        new(Regeneration)
        {
            funcs = [Own, Is(1)],
            actionUnit = new()
            {
                [TurnEnd] = (buff, _) => [buff.SelfHeal(buff.Func(0)), buff.Lose(buff.Func(1))],
            },
        },
        new(Resurrection)
        {
            buffs = [Rock],
            funcs = [Is(1), Is(3)],
            actionUnit = new()
            {
                onDeathDoor = (buff, holder, _) =>
                    [
                        SAction.PhaseRevive(holder, 1, true),
                        buff.Lose(buff.Func(0)),
                        buff.SelfBuff(Rock, buff.Func(1)),
                    ],
            },
        },
        new(Retain)
        {
            buffs = [Shield],
            funcs = [Is(1)],
            actionUnit = new()
            {
                [TurnStart] = (buff, holder) =>
                    CombatData.RoundCounter < 2 || (holder.Shield < 1 && buff.OnRelic("ConchShell"))
                        ? []
                        : buff.Lose(buff.Func(0)),
            },
        },
        new(Return)
        {
            funcs = [Own],
            actionUnit = new()
            {
                onDeathDoor = (buff, holder, _) =>
                    holder is CharacterEnemy { Summoner: { Health: > 0 } summoner }
                        ? SAction.Heal(holder, buff.Func(0), summoner)
                        : [],
            },
        },
        new(Rock)
        {
            funcs = [Is(1)],
            actionUnit = new()
            {
                [TurnEnd] = (buff, holder) =>
                    [
                        buff.Lose(buff.Func(0)),
                        SAction.PhaseRevive(holder, 0, false).SetCondition(_ => buff.value < 1),
                    ],
            },
        },
        new(SideEffect, isDebuff: true)
        {
            buffs = [Wounded],
            funcs = [Own],
            actionUnit = new() { [TurnEnd] = (buff, _) => buff.SelfBuff(Wounded, buff.Func(0)) },
        },
        new(Shaking)
        {
            showValue = false,
            buffs = [Armor],
            funcs = [Is(5), Is(2)],
            actionUnit = new()
            {
                [TurnStart] = (buff, holder) =>
                    holder.GetBuff(Armor, -1) < 1
                        ?
                        [
                            buff.SelfBuff(Armor, buff.Func(0)),
                            SAction.SpellDeny(
                                holder,
                                RANDOM,
                                ESpellSelectFilter.None,
                                buff.Func(1)
                            ),
                        ]
                        : [],
            },
        },
        new(ShieldByPoison)
        {
            showValue = false,
            buffs = [Poisoned, Shield],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.LostShield > 0
                    && hit.Type.HasFlag(EDamageType.Poison)
                    && hit.Target.Camp != holder.Camp
                        ? buff.SelfShield(hit.LostShield)
                        : [],
            },
        },
        new(SnakesHouse)
        {
            actionUnit = new()
            {
                onDeathDoor = (buff, holder, _) =>
                    [
                        SAction.PhaseRevive(holder, 1, true),
                        buff.Lose(1),
                        buff.SelfBuff(PoisonousRevenge, -100),
                        buff.SelfBuff(PoisonTeeth, 1),
                        buff.SelfBuff(PoisonousRevenge, 1),
                    ],
            },
        },
        new(Spear)
        {
            buffs = [Piercing],
            funcs = [Own, Is(1)],
            actionUnit = new()
            {
                [TurnEnd] = (buff, _) => buff.SelfBuff(Piercing, buff.Func(0)),
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.Hurts(holder) && holder.GetBuff(Piercing, -1) > 0
                        ? buff.SelfBuff(Piercing, -buff.Func(1))
                        : [],
            },
        },
        new(Supernova)
        {
            showValue = false,
            buffs = [Stardust],
            funcs = [Is(1)],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.IsDirect
                    && hit.IsLandedBy(holder)
                    && hit.Target != holder
                    && holder.GetBuff(Stardust, -1) < 0
                        ? buff.Give(hit.Target, Stardust, buff.Func(0))
                        : [],
            },
        },
        new(Stardust, isDebuff: true)
        {
            funcs = [Is(1)],
            actionUnit = new() { onUseSpellAction = TearUsed },
        },
        new(Stimulation) { isDeprecated = true },
        new(Stress)
        {
            minValue = 0,
            buffs = [Illumination],
            funcs = [Is(10), Is(5)],
            actionUnit = new()
            {
                [TurnEnd] = (buff, _) => buff.Set(0),
                onSpellAction = (buff, _, _) =>
                    buff.Every(buff.Func(1), 1, buff.SelfBuff(Illumination, buff.Func(0))),
            },
        },
        new(Tenacity) { isDeprecated = true },
        new(UnderGround)
        {
            showValue = false,
            buffs = [Ground, Shield],
            funcs = [Is(30)],
            actionUnit = new()
            {
                onAfterBuffAction = (buff, holder, gain) =>
                    gain.Gives(holder, buff.self)
                        ? [buff.SelfShield(buff.Func(0)), SAction.ClearBuff(holder, Ground)]
                        : [],
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.Target == holder && holder.Shield < 1 ? buff.SelfBuff(Ground, 1) : [],
            },
        },
        new(UltimateShield) { showValue = false, funcs = [Is(99), Is(1)] },
        new(Uncertainty) { showValue = false },
    ];

    /// <summary>its first buff for every so many orbs of a colour spent</summary>
    public static Func<SBuff, Character, SElement[], SAction> EveryOrbs(EElement colour) =>
        (buff, _, orbs) =>
            buff.Every(
                buff.Func(1),
                orbs.Count(orb => orb.type == colour),
                buff.SelfBuff(buff.buffs![0], buff.Func(0))
            );

    /// <summary>its first buff once for a cast that was paid with any orb of a colour</summary>
    static Func<SBuff, Character, SElement[], SAction> AnyOrb(EElement colour) =>
        (buff, _, orbs) =>
            orbs.Any(orb => orb.type == colour) ? buff.SelfBuff(buff.buffs![0], buff.Func(0)) : [];

    /// <summary>
    /// The monster comes back in its next phase while there is one, for the last time out of the
    /// second.
    /// </summary>
    static SAction Rise(SBuff buff, Character holder, AtDeathDoor death)
    {
        // This is the phase to come back in: the buff's count plus a step of 1. The first branch
        // that keeps the buff also raises its count by the same step, so the next death aims one
        // phase further. A count of 0 leads to phase 1, and after the gain a count of 1 leads to
        // phase 2.
        int next = buff.Func(0) + buff.Func(1);
        // The pattern rejects a holder that is no monster or has no Monster entry, and must come
        // first because entry has a value only when it matches. The second test keeps next a valid
        // index into entry.Health: with 3 entries, 1 and 2 pass, and 3 returns [] so that no
        // revival is offered.
        if (
            holder is not CharacterEnemy { monster.Monster: { } entry } monster
            || next >= entry.Health.Length
        )
            return [];
        // Built once because both outcomes below need it, and put first in either list so that the
        // holder is alive again before buffs are given or cleared.
        var revival = SAction.PhaseRevive(holder, next, true);
        // Phase is read while the revival is only prepared, so it is still the phase the monster
        // is dying in. Dying in phase 1 gives 5 Charging and clears this buff, which leaves no
        // handler for a later death. Dying in another phase, such as 0, keeps the buff, raises its
        // count for the next call and removes UltimateShield.
        return monster.Phase == 1
            ? [revival, buff.SelfBuff(Charging, 5), buff.Clear()]
            : [revival, buff.Gain(buff.Func(1)), SAction.ClearBuff(holder, UltimateShield)];
    }

    /// <summary>Thorns answer a direct hit.</summary>
    static SAction Sting(SBuff buff, Character holder, Attacked hit)
    {
        // Leaving here, before the relic calls, means that none of the relics is asked about a hit
        // that gets no answer.
        if (!hit.IsDirect || hit.Target != holder)
            return [];
        // The relics below change this number, so it is a local copy and the strength of the buff
        // itself stays untouched.
        int thorns = buff.Func(0);
        // Kept in a variable because a relic may add a second flag to it before the attack is
        // built.
        var type = EDamageType.Reflect;
        // Adds the holder's amount of the second buff that the relic names, so the relic's
        // definition needs at least two entries in buffs. A holder without that buff adds the
        // fallback of 0. With 4 thorns and 3 of that buff the sum is 7.
        buff.OnRelic("ReflectiveShield", relic => thorns += holder.GetBuff(relic.buffs![1], 0));
        // The flag is joined with |= so that the answer still counts as Reflect while it also
        // pierces; a plain assignment would lose the first flag.
        if (buff.OnRelic("IceThronRelicC"))
            type |= EDamageType.Pierce;
        // Doubles the answer when the hit took no health, for instance because the shield held all
        // of it. It follows the addition above, so the added part is doubled too: (4 + 3) * 2 =
        // 14, where the reverse order would give 4 * 2 + 3 = 11. The relic is asked only after the
        // health test has passed.
        if (hit.LostHealth < 1 && buff.OnRelic("IceThronRelicD"))
            thorns *= 2;
        // Amount and type are handed over by value here, so every relic must have had its say
        // before this line. The attack goes from the holder back to whoever struck, and the hit
        // that set it off is left as it was.
        return SAction.Attack(holder, thorns, type, hit.Attacker).SetEffect("Damaged_Reflect");
    }

    /// <summary>
    /// The card just used is out for this fight, unless another rule has already taken care of it.
    /// </summary>
    static SAction TearUsed(SBuff buff, Character holder, SSpellParams cast) =>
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
