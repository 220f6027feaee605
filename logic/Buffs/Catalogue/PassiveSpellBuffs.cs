/*
 * Holds the passives as a table in which an entry has its numbers, its hooks and a plus form that
 * overrides some of them. Hooks react to turn moments, casts, spent or drawn orbs, hits, heals and
 * buff gains, read amounts through buff.Func and return an SAction, empty when nothing applies.
 * Many use the buff's value as memory between events: a counter moved by buff.Every, an allowance
 * refilled at turn start, or a running total. Hooks shared by several entries or too long for the
 * table are methods below it, and some of those are factories that take a colour or a discount.
 */
using static MorvellanLogic.EBuff;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.Moment;
using static MorvellanLogic.SBuff;
using static MorvellanLogic.SharedBuffHooks;

namespace MorvellanLogic;

/// <summary>
/// The lasting effects of passive (purple) spells. The reinforced spell gives the <c>plus</c> form.
/// </summary>
static class PassiveSpellBuffs
{
    /// <summary>
    /// Base and plus may differ in hooks as well as numbers. FrictionShock counts direct hits of
    /// red spells, while its plus form attaches BurnEveryFewHits without the IsDirect test.
    /// BerserkerPassiveA charges 3 health for a red spell costing 3, and its plus form 2. Several
    /// entries need their moments to work as a set: DrivingForce is set to 4 at turn start, drops
    /// to 0 on a red spell, and turns what remains into MagicPower at turn end. Prism hands Every
    /// an empty action, so here it moves the counter and nothing else. Entries such as EyePatch and
    /// GoldenHandle supply numbers without any hook.
    /// </summary>
    public static readonly SBuff[] All =
    [
        new(AtmosphericCooling)
        {
            // This entry attaches no hook: it offers Damage 1 and Value 60 under string keys, and
            // the plus form gives 100 for Value. AtmosphericHeating below carries the same numbers
            // but lists MagicPower where this one lists MagicResist, so a change of balance
            // usually concerns both. The keys are looked up as text, so renaming one here won't be
            // caught by the compiler where it is read.
            showValue = false,
            buffs = [MagicResist],
            funcDic = new() { ["Damage"] = Is(1), ["Value"] = Is(60) },
            plus = new() { funcDic = new() { ["Value"] = Is(100) } },
        },
        new(AtmosphericHeating)
        {
            showValue = false,
            buffs = [MagicPower],
            funcDic = new() { ["Damage"] = Is(1), ["Value"] = Is(60) },
            plus = new() { funcDic = new() { ["Value"] = Is(100) } },
        },
        new(AttackPattern)
        {
            minValue = 0,
            buffs = [MagicPower],
            funcs = [Is(3), Is(1)],
            actionUnit = new() { onSpellAction = BuffPerSpells(ESpellType.Red) },
            plus = new() { funcs = [Is(2), Is(1)] },
        },
        new(BerserkerPassiveA)
        {
            showValue = false,
            funcs = [Is(50)],
            actionUnit = new() { onUseSpellAction = PayWithHealth(0) },
            plus = new() { actionUnit = new() { onUseSpellAction = PayWithHealth(1) } },
        },
        new(BlueCandy)
        {
            showValue = false,
            buffs = [Armor],
            funcs = [Is(2)],
            actionUnit = new()
            {
                onDrawAction = (buff, _, orb) =>
                    orb == SElement.Rainbow ? buff.SelfBuff(Armor, buff.Func(0)) : [],
            },
            plus = new() { funcs = [Is(3)] },
        },
        new(BlueSpiral)
        {
            minValue = 0,
            buffs = [Shield],
            funcs = [Is(4), Is(4)],
            actionUnit = new()
            {
                onUsedAction = (buff, _, orbs) =>
                    buff.Every(
                        buff.Func(1),
                        orbs.Count(orb => orb.type == EElement.Blue),
                        buff.PassiveShield(buff.Func(0))
                    ),
            },
            plus = new() { funcs = [Is(6), Is(3)] },
        },
        new(BuffPattern)
        {
            minValue = 0,
            buffs = [MagicResist],
            funcs = [Is(2), Is(1)],
            actionUnit = new()
            {
                onSpellAction = (buff, holder, cast) =>
                    cast.info.type == ESpellType.Yellow
                        ? buff.Every(
                            buff.Func(0),
                            1,
                            SAction.ElementAdd(
                                holder,
                                EElement.Rainbow,
                                buff.Func(1),
                                true,
                                EElementCont.Used
                            )
                        )
                        : [],
            },
            plus = new() { funcs = [Is(1), Is(1)] },
        },
        new(CoolTimePassiveA)
        {
            minValue = 0,
            funcs = [Is(3), Is(1), Is(1)],
            actionUnit = new()
            {
                onSpellAction = (buff, _, _) =>
                    buff.Every(buff.Func(0), 1, buff.CoolAny(buff.Func(1), buff.Func(2))),
            },
            plus = new() { funcs = [Is(2), Is(1), Is(2)] },
        },
        new(CoolTimePassiveB)
        {
            showValue = false,
            funcs = [Is(4), Is(1)],
            actionUnit = new()
            {
                onUseSpellAction = (buff, holder, cast) =>
                    cast.info.cooltime >= buff.Func(0)
                        ? SAction.Cooling(
                            holder,
                            SPECIFIC,
                            ESpellSelectFilter.None,
                            buff.Func(1),
                            1,
                            cast.Itself
                        )
                        : [],
            },
            plus = new() { funcs = [Is(3), Is(1)] },
        },
        new(DefensePattern)
        {
            minValue = 0,
            buffs = [MagicResist],
            funcs = [Is(3), Is(1)],
            actionUnit = new() { onSpellAction = BuffPerSpells(ESpellType.Blue) },
            plus = new() { funcs = [Is(2), Is(1)] },
        },
        new(DrivingForce)
        {
            minValue = 0,
            buffs = [MagicPower],
            funcDic = new() { ["Value"] = Is(4) },
            actionUnit = new()
            {
                [TurnStart] = (buff, _) => buff.Set(buff.Func("Value")),
                [TurnEnd] = (buff, _) =>
                    buff.value > 0 ? buff.SelfBuff(MagicPower, buff.value) : [],
                onUseSpellAction = (buff, _, cast) =>
                    cast.info.type == ESpellType.Red && buff.value > 0 ? buff.Set(0) : [],
            },
            plus = new() { funcDic = new() { ["Value"] = Is(8) } },
        },
        new(EnergyAccumulation)
        {
            minValue = 0,
            buffs = [Inattentive, Illumination],
            funcDic = new()
            {
                ["Count"] = Is(3),
                ["Illumination"] = Is(3),
                ["Draw"] = Is(1),
            },
            actionUnit = new() { onAfterBuffAction = CountInattentiveGiven },
            plus = new()
            {
                funcDic = new()
                {
                    ["Count"] = Is(2),
                    ["Illumination"] = Is(5),
                    ["Draw"] = Is(1),
                },
            },
        },
        new(ExtinctionPassiveA)
        {
            minValue = 0,
            funcs = [Is(2), Is(2)],
            actionUnit = new()
            {
                [TurnStart] = (buff, _) => buff.Set(buff.Func(1)),
                onUseSpellAction = DestroyFirstUsedCards,
            },
            plus = new() { funcs = [Is(2), Is(3)] },
        },
        new(EyePatch)
        {
            showValue = false,
            funcs = [Is(50)],
            plus = new() { funcs = [Is(90)] },
        },
        new(FairyOfLight)
        {
            showValue = false,
            buffs = [Illumination],
            funcs = [Is(6)],
            actionUnit = new()
            {
                [TurnStart] = (buff, holder) =>
                    holder.GetBuff(Illumination, -1) < 1
                        ? buff.SelfBuff(Illumination, buff.Func(0))
                        : [],
            },
            plus = new() { funcs = [Is(12)] },
        },
        new(Finale)
        {
            showValue = false,
            funcs = [Is(8)],
            actionUnit = new()
            {
                // Runs after the other turn-end effects have damaged the opponents.
                [TurnOver] = (buff, holder) =>
                    Array.FindAll(holder.AllTargets, target => target.Health <= buff.Func(0))
                        is [_, ..] weak
                        ? SAction.Kill(holder, weak)
                        : [],
            },
            plus = new() { funcs = [Is(16)] },
        },
        new(FirePowerPassiveA)
        {
            showValue = false,
            buffs = [MagicPower],
            funcDic = new() { ["Amount"] = Is(2) },
            actionUnit = new() { onAfterBuffAction = AmplifyGain },
            plus = new() { funcDic = new() { ["Amount"] = Is(3) } },
        },
        new(FrictionShock)
        {
            minValue = 0,
            buffs = [Poisoned],
            funcDic = new()
            {
                ["Count"] = Is(4),
                ["PoisonAmount"] = Is(1),
                ["FireAmount"] = Is(1),
            },
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.IsDirect ? BurnEveryFewHits(buff, holder, hit) : [],
            },
            plus = new()
            {
                funcDic = new() { ["Count"] = Is(3), ["PoisonAmount"] = Is(2) },
                actionUnit = new() { onAfterAttackAction = BurnEveryFewHits },
            },
        },
        new(GoldenHandle)
        {
            showValue = false,
            funcs = [Is(2)],
            plus = new() { funcs = [Is(3)] },
        },
        new(GoldPassiveA)
        {
            showValue = false,
            funcs = [Is(5), Is(1)],
            actionUnit = new()
            {
                [TurnStart] = (buff, holder) =>
                    PlayerJourney.Gold > buff.Func(0)
                        ? [SAction.Gold(holder, -buff.Func(0)), buff.Draw(buff.Func(1))]
                        : [],
            },
            plus = new() { funcs = [Is(10), Is(3)] },
        },
        new(Hammock)
        {
            minValue = 0,
            funcs = [Is(1), Is(8)],
            actionUnit = new()
            {
                [TurnStart] = (buff, _) =>
                    buff.value > 0 && CombatData.RoundCounter > 1 && CombatData.LostHealthTurn < 1
                        ? [buff.SelfHeal(buff.Func(0)), buff.Lose(buff.Func(0))]
                        : [],
            },
            plus = new() { funcs = [Is(2), Is(10)] },
        },
        new(HarmonyOfPower)
        {
            showValue = false,
            buffs = [MagicPower, MagicResist, LightSource],
            actionUnit = new()
            {
                onAfterBuffAction = (buff, holder, gain) =>
                    GivesPowerOrResist(holder, gain) ? buff.SelfBuff(LightSource, gain.Gain) : [],
            },
            plus = new()
            {
                buffs = [MagicPower, MagicResist, LightSource, Illumination],
                actionUnit = new()
                {
                    onAfterBuffAction = (buff, holder, gain) =>
                        GivesPowerOrResist(holder, gain)
                            ?
                            [
                                buff.SelfBuff(LightSource, gain.Gain),
                                buff.SelfBuff(
                                    Illumination,
                                    gain.Gain + holder.GetBuff(LightSource, 0)
                                ),
                            ]
                            : [],
                },
            },
        },
        new(HazardDetection)
        {
            showValue = false,
            funcDic = new() { ["Shield"] = Is(10) },
            actionUnit = new()
            {
                [TurnStart] = (buff, holder) =>
                    CountEnemies(
                        holder,
                        monster => monster.IsSampledActionType(EEnemyActionType.Attack)
                    )
                        is > 0
                            and var attackers
                        ? buff.PassiveShield(attackers * buff.Func("Shield"))
                        : [],
            },
            plus = new() { funcDic = new() { ["Shield"] = Is(20) } },
        },
        new(HeatAbsorption)
        {
            minValue = 0,
            funcDic = new() { ["ReduceRate"] = Is(40), ["Heal"] = Is(3) },
            actionUnit = new()
            {
                // Burn damage to any character counts.
                onAfterAttackAction = (buff, _, hit) =>
                    hit.Type.Has(EDamageType.Poison) && buff.value > 0
                        ? [buff.SelfHeal(buff.Func("Heal")), buff.Lose(1)]
                        : [],
            },
            plus = new()
            {
                funcDic = new() { ["ReduceRate"] = Is(60), ["Heal"] = Is(5) },
            },
        },
        new(IcePowerPassiveA)
        {
            showValue = false,
            buffs = [MagicResist],
            funcDic = new() { ["Amount"] = Is(2) },
            actionUnit = new() { onAfterBuffAction = AmplifyGain },
            plus = new() { funcDic = new() { ["Amount"] = Is(3) } },
        },
        new(IceThronPassiveA)
        {
            showValue = false,
            buffs = [Reflect, Shield],
            funcs = [buff => HeldReflect(buff) / 2],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.Strikes(holder) && buff.Func(0) is > 0 and var shield
                        ? buff.PassiveShield(shield)
                        : [],
            },
            plus = new() { funcs = [HeldReflect] },
        },
        new(IceThronPassiveB)
        {
            showValue = false,
            buffs = [Reflect],
            funcs = [Is(1)],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.Strikes(holder) ? buff.SelfBuff(Reflect, buff.Func(0)) : [],
            },
            plus = new() { funcs = [Is(2)] },
        },
        new(InattentivePassiveA)
        {
            buffs = [Inattentive],
            funcs = [Is(2)],
            actionUnit = new()
            {
                onSpellAction = (buff, _, cast) =>
                    cast.info.type == ESpellType.Blue
                        ? buff.GiveOne(Inattentive, buff.Func(0))
                        : [],
            },
            plus = new() { funcs = [Is(4)] },
        },
        new(Lamp)
        {
            showValue = false,
            buffs = [Illumination, LightSource],
            funcs = [Is(2)],
            actionUnit = new()
            {
                // Runs before LightSource gives Illumination.
                [BeforeTurnEnd] = (buff, holder) =>
                    holder.GetBuff(LightSource, -1) < holder.GetBuff(Illumination, -1)
                        ? buff.SelfBuff(LightSource, buff.Func(0))
                        : [],
            },
            plus = new() { funcs = [Is(3)] },
        },
        new(Lightshift)
        {
            showValue = false,
            buffs = [Illumination, Regeneration],
            funcs = [Is(3), Is(1)],
            actionUnit = new()
            {
                // Runs after LightSource has given Illumination.
                [AfterTurnEnd] = (buff, holder) =>
                    holder.GetBuff(Illumination, -1) >= buff.Func(0)
                        ?
                        [
                            buff.SelfBuff(Illumination, -buff.Func(0)),
                            buff.SelfBuff(Regeneration, buff.Func(1)),
                        ]
                        : [],
            },
            plus = new() { funcs = [Is(4), Is(2)] },
        },
        new(MoneySeizure)
        {
            funcs = [Is(4)],
            actionUnit = new()
            {
                onKilled = (buff, holder, death) =>
                    death.Who != holder && buff.value > 0
                        ? [SAction.Gold(holder, buff.Func(0)), buff.Lose(1)]
                        : [],
            },
            plus = new() { funcs = [Is(7)] },
        },
        new(Prism)
        {
            minValue = 0,
            funcs = [Is(3)],
            actionUnit = new()
            {
                onSpellAction = (buff, _, cast) =>
                    cast.info.type == ESpellType.Red && IsAimedAtOne(cast)
                        ? buff.Every(buff.Func(0), 1, [])
                        : [],
            },
            plus = new() { funcs = [Is(2)] },
        },
        new(ProtectionOfLife)
        {
            showValue = false,
            funcDic = new() { ["Value"] = Is(6) },
            actionUnit = new()
            {
                // Healing of any character counts.
                onAfterHealAction = (buff, _, _) => buff.PassiveShield(buff.Func("Value")),
            },
            plus = new() { funcDic = new() { ["Value"] = Is(12) } },
        },
        new(Pulley)
        {
            showValue = false,
            funcs = [Is(4), Is(1)],
            actionUnit = new()
            {
                onUseSpellAction = (buff, _, cast) =>
                    cast.Cost >= buff.Func(0) ? buff.Draw(buff.Func(1)) : [],
            },
            plus = new() { funcs = [Is(3), Is(1)] },
        },
        new(QuickResponse)
        {
            showValue = false,
            funcDic = new() { ["Draw"] = Is(2) },
            actionUnit = new()
            {
                [TurnStart] = (buff, holder) =>
                    CountEnemies(holder, monster => monster.GetRawSampledActionArray().Length > 1)
                        is > 0
                            and var multiActors
                        ? buff.Draw(multiActors * buff.Func("Draw"))
                        : [],
            },
            plus = new() { funcDic = new() { ["Draw"] = Is(3) } },
        },
        new(RecyclingBin)
        {
            minValue = 0,
            funcs = [Is(2), Is(4)],
            actionUnit = new()
            {
                onDrawAction = (buff, _, orb) =>
                    orb.type == EElement.Grey
                        ? buff.Every(buff.Func(1), 1, buff.Draw(buff.Func(0)))
                        : [],
            },
            plus = new() { funcs = [Is(2), Is(3)] },
        },
        new(RedCandy)
        {
            showValue = false,
            buffs = [Shield],
            funcs = [Is(6)],
            actionUnit = new()
            {
                onDrawAction = (buff, _, orb) =>
                    orb == SElement.Rainbow
                        ? buff.AttackOne(buff.Func(0), EDamageType.Passive | EDamageType.Pierce)
                        : [],
            },
            plus = new() { funcs = [Is(12)] },
        },
        new(RedSpiral)
        {
            minValue = 0,
            funcs = [Is(4), Is(4)],
            actionUnit = new() { onUsedAction = AttackForRedOrbs },
            plus = new() { funcs = [Is(4), Is(2)] },
        },
        new(RisingPurpleTube)
        {
            showValue = false,
            funcDic = new() { ["Damage"] = Is(4), ["Shield"] = Is(4) },
            actionUnit = new()
            {
                onUseSpellAction = (buff, holder, cast) =>
                    cast.info.BaseName == nameof(RisingPurpleTube) || holder.AllTargets is []
                        ? []
                        :
                        [
                            buff.AttackOne(buff.Func("Damage")),
                            buff.PassiveShield(buff.Func("Shield")),
                        ],
            },
            plus = new()
            {
                funcDic = new() { ["Damage"] = Is(7), ["Shield"] = Is(7) },
            },
        },
        new(RoarOfLife)
        {
            showValue = false,
            funcs = [Is(6)],
            actionUnit = new()
            {
                onAfterHealAction = (buff, holder, heal) =>
                    heal.Target == holder ? buff.AttackOne(buff.Func(0)) : [],
            },
            plus = new() { funcs = [Is(12)] },
        },
        new(Ruby)
        {
            showValue = false,
            funcs = [Is(10)],
            actionUnit = new()
            {
                onAfterDestroied = (buff, holder, destroyed) =>
                    SAction
                        .Attack(holder, buff.Func(0), EDamageType.Passive, holder.AllTargets)
                        .SetRepeatCount(destroyed.Cards.Count),
            },
            plus = new() { funcs = [Is(20)] },
        },
        new(Sapphire)
        {
            minValue = 0,
            buffs = [Armor],
            funcs = [Is(2), Is(3)],
            actionUnit = new()
            {
                onSpellAction = (buff, _, _) =>
                    buff.Every(buff.Func(1), 1, buff.SelfBuff(Armor, buff.Func(0))),
            },
            plus = new() { funcs = [Is(3), Is(2)] },
        },
        new(ScaldPassiveA)
        {
            showValue = false,
            buffs = [Wounded],
            funcs = [Is(50)],
            plus = new() { funcs = [Is(100)] },
        },
        new(ScaldPassiveB)
        {
            showValue = false,
            buffs = [Wounded, Shield],
            funcs = [Is(1), Is(2)],
            actionUnit = new()
            {
                [TurnStart] = (buff, _) =>
                    [buff.SelfPierce(buff.Func(0)), buff.GiveOne(Wounded, buff.Func(1))],
            },
            plus = new() { funcs = [Is(1), Is(4)] },
        },
        new(ScaldPassiveC)
        {
            showValue = false,
            buffs = [Wounded],
            funcDic = new() { ["Amount"] = Is(2) },
            plus = new() { funcDic = new() { ["Amount"] = Is(3) } },
        },
        new(ShieldIgnorePassiveA)
        {
            minValue = 0,
            buffs = [Shield],
            funcs = [buff => Math.Max(3, buff.value), Is(3)],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    IsPiercing(holder, hit)
                        ? [buff.AttackOne(buff.Func(0)), buff.Gain(buff.Func(1))]
                        : [],
            },
            plus = new() { funcs = [buff => Math.Max(5, buff.value), Is(5)] },
        },
        new(ShieldIgnorePassiveB)
        {
            minValue = 0,
            buffs = [MagicPower, Shield],
            funcs = [Is(3), Is(2)],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    IsPiercing(holder, hit)
                        ? buff.Every(buff.Func(0), 1, buff.SelfBuff(MagicPower, buff.Func(1)))
                        : [],
            },
            plus = new() { funcs = [Is(2), Is(2)] },
        },
        new(SoulHook)
        {
            showValue = false,
            buffs = [Regeneration],
            funcs = [Is(3)],
            actionUnit = new()
            {
                onKilled = (buff, holder, death) =>
                    death.Who != holder ? buff.SelfBuff(Regeneration, buff.Func(0)) : [],
            },
            plus = new() { funcs = [Is(5)] },
        },
        new(SpaceExpansion)
        {
            showValue = false,
            funcDic = new() { ["Count"] = Is(1) },
            actionUnit = new()
            {
                [TurnEnd] = (buff, holder) =>
                    SAction.SpellUse(
                        holder,
                        ESpellSelectType.RANDOM,
                        ESpellSelectFilter.Passive,
                        buff.Func("Count")
                    ),
            },
            plus = new() { funcDic = new() { ["Count"] = Is(2) } },
        },
        new(TeddyKeyring)
        {
            showValue = false,
            buffs = [Illumination],
            funcs = [Is(2)],
            actionUnit = new()
            {
                onSpellAction = (buff, _, _) => buff.SelfBuff(Illumination, buff.Func(0)),
            },
            plus = new() { funcs = [Is(4)] },
        },
        new(ToyHammer)
        {
            showValue = false,
            buffs = [Shield],
            funcs = [Is(1), Is(1), Is(1)],
            actionUnit = new()
            {
                // Runs after Parasite has lengthened cooldowns.
                [ToyHammerTick] = (buff, _) =>
                    [buff.SelfPierce(buff.Func(0)), buff.CoolAny(buff.Func(1), buff.Func(2))],
            },
            plus = new() { funcs = [Is(1), Is(1), Is(2)] },
        },
        new(Transition)
        {
            showValue = false,
            funcs = [Is(1)],
            actionUnit = new()
            {
                onAfterDestroied = (buff, holder, destroyed) =>
                    SAction.SpellReinforce(
                        holder,
                        RANDOM,
                        ESpellSelectFilter.None,
                        buff.Func(0) * destroyed.Cards.Count
                    ),
            },
            plus = new() { funcs = [Is(2)] },
        },
        new(TridentOfEvilSprits)
        {
            showValue = false,
            buffs = [Poisoned],
            funcDic = new() { ["Amount"] = Is(3) },
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.Attacker == holder && hit.IsDirect && hit.IsByRedSpell
                        ? buff.Give(hit.Target, Poisoned, buff.Func("Amount"))
                        : [],
            },
            plus = new() { funcDic = new() { ["Amount"] = Is(5) } },
        },
        new(WaterExtraction)
        {
            showValue = false,
            buffs = [Shield],
            funcs = [Is(6)],
            actionUnit = new()
            {
                [TurnStart] = (buff, holder) =>
                    holder.Shield < 1 ? buff.PassiveShield(buff.Func(0)) : [],
            },
            plus = new() { funcs = [Is(12)] },
        },
        new(WristStrap)
        {
            minValue = 0,
            buffs = [MagicPower],
            funcs = [Is(1), Is(3)],
            actionUnit = new()
            {
                [TurnStart] = (buff, _) => buff.Set(0),
                [TurnEnd] = (buff, _) =>
                    buff.value <= buff.Func(1) ? buff.SelfBuff(MagicPower, buff.Func(0)) : [],
                onUseSpellAction = (buff, _, _) => buff.Gain(1),
            },
            plus = new() { funcs = [Is(2), Is(3)] },
        },
        new(YellowCandy)
        {
            minValue = 0,
            funcDic = new() { ["Heal"] = Is(1), ["Limit"] = Is(8) },
            actionUnit = new() { onDrawAction = HealForRainbowOrb },
            plus = new()
            {
                funcDic = new() { ["Heal"] = Is(2), ["Limit"] = Is(10) },
            },
        },
        new(YellowProtectiveFilm)
        {
            showValue = false,
            buffs = [Illumination],
            funcs = [Is(2)],
            actionUnit = new()
            {
                onSpellAction = (buff, _, cast) =>
                    cast.info.type == ESpellType.Yellow
                        ? buff.SelfBuff(Illumination, buff.Func(0) + cast.Cost)
                        : [],
            },
            plus = new() { funcs = [Is(6)] },
        },
        new(YellowSpiral)
        {
            minValue = 0,
            buffs = [Illumination],
            funcs = [Is(4), Is(4)],
            actionUnit = new() { onUsedAction = BuffPerOrbs(EElement.Yellow) },
            plus = new() { funcs = [Is(6), Is(3)] },
        },
    ];

    /// <summary>
    /// Gives Func(1) of the first listed buff for every Func(0) spells of a colour.
    /// </summary>
    static Func<SBuff, Character, SSpellParams, SAction> BuffPerSpells(ESpellType colour) =>
        (buff, _, cast) =>
            cast.info.type == colour
                ? buff.Every(buff.Func(0), 1, buff.SelfBuff(buff.buffs![0], buff.Func(1)))
                : [];

    /// <summary>Makes a red spell cost one health per orb, less the discount.</summary>
    static Func<SBuff, Character, SSpellParams, SAction> PayWithHealth(int discount) =>
        (_, holder, cast) =>
            cast.info.type == ESpellType.Red
                ? SAction.Attack(
                    holder,
                    Math.Max(0, cast.Cost - discount),
                    EDamageType.Passive | EDamageType.Absolute,
                    holder
                )
                : [];

    /// <summary>
    /// Reacts when the holder gives Inattentive to someone else. The pattern drops other buffs and
    /// also losses, whose Gain isn't above 0, and the two comparisons drop gains from another
    /// source and gains on the holder. Every is passed 1 whatever the size of the gain, so giving 5
    /// points at once counts the same as giving 1. In the base form the third such gain yields 3
    /// Illumination and one draw; in the plus form the second yields 5 Illumination and one draw.
    /// The reward is Illumination on the holder, which this filter rejects, so the hook doesn't
    /// feed itself.
    /// </summary>
    static SAction CountInattentiveGiven(SBuff buff, Character holder, Buffed gain) =>
        gain is { Kind: Inattentive, Gain: > 0 }
        && gain.Trigger.from == holder
        && gain.Target != holder
            ? buff.Every(
                buff.Func("Count"),
                1,
                [
                    buff.SelfBuff(Illumination, buff.Func("Illumination")),
                    buff.Draw(buff.Func("Draw")),
                ]
            )
            : [];

    /// <summary>Destroys the first cards used in each turn for the rest of the fight.</summary>
    static SAction DestroyFirstUsedCards(SBuff buff, Character holder, SSpellParams cast) =>
        buff.value > 0
        && !cast.freeCooling
        && cast.info is { type: not ESpellType.Passive, cooltime: >= 0, SnackId: ESnack.None }
            ?
            [
                SAction.SpellDestroy(holder, SPECIFIC, ESpellSelectFilter.None, 1, cast.Itself),
                buff.Lose(1),
            ]
            : [];

    /// <summary>
    /// Adds to every gain of the first listed buff. Gains caused by this buff or its other form are
    /// skipped, or the hook would trigger itself.
    /// </summary>
    static SAction AmplifyGain(SBuff buff, Character holder, Buffed gain) =>
        gain.Gives(holder, buff.buffs![0]) && gain.Trigger.GetBuffCaster()?.Info.basis != buff.basis
            ? buff.SelfBuff(gain.Kind, buff.Func("Amount"))
            : [];

    /// <summary>
    /// Every "Count" hits of red spells, gives the target Poisoned and triggers its damage at once.
    /// </summary>
    static SAction BurnEveryFewHits(SBuff buff, Character holder, Attacked hit) =>
        hit.Target != holder && hit.IsByRedSpell
            ? buff.Every(
                buff.Func("Count"),
                1,
                SAction
                    .Concatenate(
                        buff.Give(hit.Target, Poisoned, buff.Func("PoisonAmount")),
                        SAction.Redefine(_ => Debuffs.Burn(hit.Target))
                    )
                    .SetCondition(_ => hit.Target.Health > 0)
            )
            : [];

    /// <summary>
    /// Shared by both forms of HarmonyOfPower, so they react to the same gains. The rewards are
    /// LightSource and Illumination, neither of which passes this test, so the hook can't set
    /// itself off. In the plus form the amounts are worked out before the LightSource gain is
    /// applied, which is why that gain is added by hand: with 3 LightSource held and 2 MagicPower
    /// gained, LightSource rises by 2 and Illumination by 2 + 3 = 5, the new LightSource total.
    /// </summary>
    static bool GivesPowerOrResist(Character holder, Buffed gain) =>
        gain.Gives(holder, MagicPower) || gain.Gives(holder, MagicResist);

    /// <summary>
    /// Counts the holder's targets that are enemies and match the test. A target of another type is
    /// skipped before the predicate is called, so predicates may use CharacterEnemy members freely.
    /// With no targets the count is 0, and both callers match on a number above 0, so they return
    /// an empty action instead of a shield or draw of 0. HazardDetection with two monsters about to
    /// attack gives 2 * 10 = 20 Shield, or 40 in the plus form; QuickResponse with two monsters
    /// that have several actions draws 4, or 6 in the plus form.
    /// </summary>
    static int CountEnemies(Character holder, Predicate<CharacterEnemy> matches) =>
        holder.AllTargets.Count(target => target is CharacterEnemy monster && matches(monster));

    /// <summary>
    /// Gives the Reflect held by the buff's owner, or 0 when the buff has no owner.
    /// IceThronPassiveA uses it in both forms: the base form halves it with integer division, so 7
    /// Reflect gives 3 Shield and 1 Reflect gives none, while the plus form gives the full 7.
    /// GetBuff is passed -1 as its fallback, so the result may be below zero, and the hook's test
    /// for more than 0 is what keeps such a result, or a halved 0, from becoming a shield. Keep
    /// that test if this method changes.
    /// </summary>
    static int HeldReflect(SBuff buff) => buff.owner?.GetBuff(Reflect, -1) ?? 0;

    /// <summary>
    /// Checks the spell's catalogue entry, because a single cast can have a different target.
    /// </summary>
    static bool IsAimedAtOne(SSpellParams cast) =>
        SpellManager.GetInfo(cast.info.name).target == ETarget.ENEMY;

    /// <summary>
    /// Attacks once per step of red orbs spent. All attacks from one cast hit the same opponent.
    /// </summary>
    static SAction AttackForRedOrbs(SBuff buff, Character holder, SElement[] orbs)
    {
        // Counts by colour across the orbs spent on the cast, and does so once, outside the target
        // callback, so the early exit and the counter work from the same number. Comparing
        // orb.type ignores whatever else distinguishes two orbs, unlike the candy hooks, which
        // compare the whole orb with SElement.Rainbow.
        int spent = orbs.Count(orb => orb.type == EElement.Red);
        // A cast without red orbs leaves before a target is picked or the counter is touched.
        // Otherwise the number spent goes to Every as the amount to advance, with Func(1) as the
        // step. From an empty counter, 4 red orbs make one attack of 4 damage in the base form,
        // where the step is 4, and two such attacks in the plus form, where the step is 2. Every
        // stays inside the callback because target is chosen once for the cast; picking a target
        // inside the repeated action instead would let the attacks spread over several opponents.
        return spent < 1
            ? []
            : SAction.OnRandomTarget(
                holder,
                target =>
                    buff.Every(
                        buff.Func(1),
                        spent,
                        SAction.Attack(holder, buff.Func(0), EDamageType.Passive, target)
                    )
            );
    }

    /// <summary>
    /// The common trigger of ShieldIgnorePassiveA and ShieldIgnorePassiveB. It looks for the Pierce
    /// flag among possibly several, so the Passive and Pierce attack of RedCandy qualifies too, and
    /// it doesn't ask how much health was lost. The last test keeps out piercing damage that the
    /// holder deals to itself. ShieldIgnorePassiveA reads its damage before the gain that follows:
    /// starting from a value of 0 with 3 gained per trigger, successive attacks deal 3, 3, 6 and 9,
    /// because the damage is the larger of 3 and the value held at that moment.
    /// </summary>
    static bool IsPiercing(Character holder, Attacked hit) =>
        hit.Type.Has(EDamageType.Pierce) && hit.Attacker == holder && hit.Target != holder;

    /// <summary>
    /// Heals when a rainbow orb is drawn. The buff's value is the total healed in this fight.
    /// </summary>
    static SAction HealForRainbowOrb(SBuff buff, Character holder, SElement orb)
    {
        // Caps the heal at what is left of the limit, since the buff's value already holds the sum
        // of earlier heals. In the base form a value of 7 leaves 1, so the heal is 1, and a value
        // of 8 leaves 0. In the plus form a value of 9 out of 10 leaves 1, so the usual heal of 2
        // shrinks to 1. If the value is ever above the limit the result is negative, and the test
        // below treats that the same as 0.
        int heal = Math.Min(buff.Func("Limit") - buff.value, buff.Func("Heal"));
        // The heal and the gain must use the same number, or the running total would drift from
        // what was granted and the cap would be wrong. The total grows by the amount asked for,
        // without looking at how much health the holder was missing. Once the limit is reached the
        // result is empty, so no heal of 0 is issued that hooks listening for heals, such as the
        // one of ProtectionOfLife, might answer. Resetting this buff's value during a fight would
        // reopen the full limit.
        return orb == SElement.Rainbow && heal > 0 ? [buff.SelfHeal(heal), buff.Gain(heal)] : [];
    }
}
