/*
 * Turns monster behaviour into a table of hooks: a hook receives the buff, its holder and often an
 * event, and returns an SAction to carry out, or an empty one. Amounts come from buff.Func, so the
 * player's hand, the camp's health and similar combat state are read at the moment of the call.
 * Longer behaviour sits in methods below the table, attached by name, while BuffIfPaidWith builds
 * a hook for a given colour. Traits also feed one another: MegaPhoenix hands over to Charging in
 * the end, and Resurrection grants Rock, whose countdown ends in another PhaseRevive.
 */
using static MorvellanLogic.EBuff;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.Moment;
using static MorvellanLogic.SBuff;
using static MorvellanLogic.SharedBuffHooks;

namespace MorvellanLogic;

/// <summary>Buffs that give a monster its special behaviour.</summary>
static class MonsterTraits
{
    /// <summary>
    /// Func(0) and Func(1) follow the order of funcs, so inserting an entry shifts what the hooks
    /// read. A test that depends on an earlier step belongs in SetCondition, because the hook body
    /// runs before its actions do. Rock loses 1 and then revives if its value is below 1; tested in
    /// the body, a value of 1 would still read 1 and the revival would be missed that turn.
    /// InfiniteRecovery divides by 100f because integer division would give 0 for rates below 100:
    /// a rate of 10 with 45 maximum health gives 4.5, rounded up to 5.
    /// </summary>
    public static readonly SBuff[] All =
    [
        new(Charging)
        {
            // Func(0) is the number of orbs in the player's hand, or 0 when there is no spell
            // book, and Func(1) is the limit of 5 at which ChargeFromHand fires. ReviveInNextPhase
            // grants this buff with 5 points, which is already the limit, so a monster that gets
            // it that way discards the hand at its next turn start even if the hand adds nothing.
            // Changing the limit here without changing that 5 alters the timing.
            minValue = 0,
            funcs = [_ => Book?.Drawed.Count() ?? 0, Is(5)],
            actionUnit = new() { [TurnStart] = ChargeFromHand },
        },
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
        new(Godfather)
        {
            funcs = [Is(2), buff => buff.owner?.Camp?.Characters.Sum(one => one.Health) ?? 0],
            actionUnit = new() { [TurnEnd] = MergeCamp },
        },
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
        new(InfiniteRecovery)
        {
            funcs = [Own],
            actionUnit = new()
            {
                [TurnEnd] = (buff, holder) =>
                    buff.SelfHeal((int)MathF.Ceiling(buff.Func(0) / 100f * holder.HealthMax)),
            },
        },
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
        new(MasterOfBlue)
        {
            minValue = 0,
            buffs = [MagicResist],
            funcs = [Is(1), Is(5)],
            actionUnit = new() { onUsedAction = BuffPerOrbs(EElement.Blue) },
        },
        new(MasterOfPurple)
        {
            minValue = 0,
            buffs = [Regeneration],
            funcs = [Is(1)],
            actionUnit = new() { onUsedAction = BuffIfPaidWith(EElement.Purple) },
        },
        new(MasterOfRed)
        {
            minValue = 0,
            buffs = [MagicPower],
            funcs = [Is(1), Is(5)],
            actionUnit = new() { onUsedAction = BuffPerOrbs(EElement.Red) },
        },
        new(MasterOfYellow)
        {
            minValue = 0,
            buffs = [Illumination],
            funcs = [Is(2)],
            actionUnit = new() { onUsedAction = BuffIfPaidWith(EElement.Yellow) },
        },
        new(MegaPhoenix)
        {
            minValue = 0,
            funcs = [Own, Is(1)],
            actionUnit = new() { onDeathDoor = ReviveInNextPhase },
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
        new(UltimateShield) { showValue = false, funcs = [Is(99), Is(1)] },
        new(Uncertainty) { showValue = false },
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
    ];

    /// <summary>
    /// A property, not a stored field, so the delegates in the table look up the current spell book
    /// whenever they run. A field would keep whatever instance existed when this class was
    /// initialised. The result can be null, and for that reason the callers use ?. and fall back to
    /// 0, which makes Charging, Coward and Crazy count nothing when there is no book.
    /// </summary>
    static SpellBookCharacter? Book => SpellBookCharacter.Instance;

    /// <summary>
    /// Gains a point per orb in the player's hand and, at the limit, discards the hand.
    /// </summary>
    static SAction ChargeFromHand(SBuff buff, Character holder)
    {
        // Both numbers are taken before the returned actions change anything. The value has to be
        // saved here because the gain below will raise it, while the amount to lose is built from
        // what the buff held beforehand. The limit is saved so that the later condition and the
        // loss use the same number, whatever happens in between.
        int before = buff.value,
            limit = buff.Func(1);
        // The gain comes first because the condition reads buff.value again when its turn comes
        // and must see the new total. With 2 points and 4 orbs in hand the total becomes 6, which
        // reaches the limit of 5, so the hand is dropped and 2 + 5 = 7 points are taken off, with
        // minValue 0 set on the entry. With 2 points and 2 orbs the total is 4, and neither the
        // discard nor the loss happens. The orbs are counted while this list is built, hence
        // before the discard.
        return
        [
            buff.Gain(buff.Func(0)),
            SAction
                .Concatenate(SAction.DropAll(holder, false), buff.Lose(before + limit))
                .SetCondition(_ => buff.value >= limit),
        ];
    }

    /// <summary>
    /// Once every monster in the camp has enough of the buff, replaces them all with one monster
    /// that has their combined health.
    /// </summary>
    static SAction MergeCamp(SBuff buff, Character holder)
    {
        // A holder without a camp has nothing to merge, so the hook does nothing. Past this point
        // camp is known to be non-null, and the kill list and the condition both use that same
        // camp object, even though the condition is evaluated later than this check.
        if (holder.Camp is not { } camp)
            return [];
        // The merged monster is placed by this fixed number, not by the holder's position or by
        // how many members the camp has. It is handed to Summon as the last argument.
        const int slot = 3;
        // The health total, Func(1), and the spread list of members are both taken while the
        // action is built, before the summon. The spread copies the members, so the new monster is
        // not on the kill list although it is summoned first. The condition guards both steps
        // together and asks each member for this buff, passing -1 as the fallback, so one member
        // below 2 blocks the merge. For example, members with 10, 15 and 20 health whose buffs
        // read 2, 3 and 2 become one monster with 45 health.
        return SAction
            .Concatenate(
                SAction.Summon(holder, EnemyDef.GetKey("Hon"), buff.Func(1), slot),
                SAction.Kill(holder, [.. camp.Characters])
            )
            .SetCondition(_ =>
                camp.Characters.All(one => one.GetBuff(buff.self, -1) >= buff.Func(0))
            );
    }

    /// <summary>
    /// Gives the first listed buff once per cast that spent at least one orb of a colour.
    /// </summary>
    static Func<SBuff, Character, SElement[], SAction> BuffIfPaidWith(EElement colour) =>
        (buff, _, orbs) =>
            orbs.Any(orb => orb.type == colour) ? buff.SelfBuff(buff.buffs![0], buff.Func(0)) : [];

    /// <summary>
    /// Revives the monster in its next phase, if it has one. The revival from phase 1 is the last
    /// and replaces this buff with Charging.
    /// </summary>
    static SAction ReviveInNextPhase(SBuff buff, Character holder, AtDeathDoor death)
    {
        // Func(1) is 1, so this is the phase after the one the buff's own number stands for: if
        // Func(0) gives 1, the next phase is 2. The phase to revive into is taken from the buff,
        // not from monster.Phase, which is why the buff has to be raised with each revival that is
        // not the last.
        int next = buff.Func(0) + buff.Func(1);
        // The pattern does two jobs: it rejects a holder that isn't an enemy or has no monster
        // entry, and it names entry and monster for the code after it. The length test must stay
        // on the right of ||, because entry has a value there only once the pattern has matched.
        // Phases index the Health array from 0, so with three entries phase 2 is allowed and phase
        // 3 gives an empty action, leaving the death to go ahead without a revival from here.
        if (
            holder is not CharacterEnemy { monster.Monster: { } entry } monster
            || next >= entry.Health.Length
        )
            return [];
        // The revival is built once because both outcomes begin with it; what follows then applies
        // to a monster that is back in the fight. The branch depends on monster.Phase, read now,
        // before the revival has moved it on. In phase 1 the buff grants Charging and clears
        // itself, so it can't answer a later death. In any other phase it gains 1, which makes the
        // next call aim one phase further, and it removes UltimateShield from the holder.
        var revival = SAction.PhaseRevive(holder, next, true);
        return monster.Phase == 1
            ? [revival, buff.SelfBuff(Charging, 5), buff.Clear()]
            : [revival, buff.Gain(buff.Func(1)), SAction.ClearBuff(holder, UltimateShield)];
    }
}
