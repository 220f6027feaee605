/*
 * Builds a table of buff definitions in which each entry pairs a buff with its numbers and with
 * handlers that answer a moment of the turn or an event by returning the SAction to run. Handlers
 * read their numbers through buff.Func, by index from funcs or by name from funcDic, and return []
 * when the event does not concern them. The longer handlers stand below the table and are plugged
 * into entries as method references, with Count and IsPowerFor as shared tests. Entries with a
 * plus block give other numbers or handlers there. The running count of a fight lives in
 * buff.value, not in this class.
 */
using static MorvellanLogic.EBuff;
using static MorvellanLogic.Moment;
using static MorvellanLogic.SBuff;

namespace MorvellanLogic;

/// <summary>
/// The rest: more purple spells, and what the harder climbs give to monsters and to the player.
/// </summary>
static class Latecomers
{
    /// <summary>
    /// Several entries depend on which handler runs first. DrivingForce sets its value to 4 at
    /// TurnStart, a red spell sets it to 0, and TurnEnd turns whatever is left into MagicPower, so
    /// a turn without red spells yields 4. The plus form of HarmonyOfPower adds gain.Gain to the
    /// LightSource it reads, because the LightSource buff in the same list is still to be applied:
    /// with 3 held and 2 gained it asks for 2 + 3 = 5 Illumination. RisingPurpleTube skips the cast
    /// whose BaseName is its own, so playing that card does not set off its effect.
    /// </summary>
    public static readonly SBuff[] All =
    [
        new(InfiniteRecovery)
        {
            // Func(0) is used as a percentage of HealthMax, and adding 99 before the integer
            // division rounds the heal up. With 5 percent of 50 the sum is (250 + 99) / 100 = 3
            // instead of 2, while 5 percent of 40 stays exact at (200 + 99) / 100 = 2. Zero
            // percent gives 99 / 100 = 0, so rounding up never creates a heal out of nothing.
            funcs = [Own],
            actionUnit = new()
            {
                [TurnEnd] = (buff, holder) =>
                    buff.SelfHeal((buff.Func(0) * holder.HealthMax + 99) / 100),
            },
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
        new(Demonized) { showValue = false },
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
        new(Restriction, isDebuff: true)
        {
            minValue = 0,
            funcs = [Allowance],
            funcDic = new() { ["Amount"] = Allowance, ["Damage"] = Is(1) },
            actionUnit = new()
            {
                [TurnStart] = Refill,
                onSpellAction = (buff, holder, _) =>
                    buff.value < 1
                        ? SAction.HealMax(holder, -buff.Func("Damage"), holder)
                        : buff.Lose(1),
            },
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
                    hit.IsDirect ? Ignite(buff, holder, hit) : [],
            },
            plus = new()
            {
                funcDic = new() { ["Count"] = Is(3), ["PoisonAmount"] = Is(2) },
                actionUnit = new() { onAfterAttackAction = Ignite },
            },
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
        new(GiantDemon)
        {
            showValue = false,
            funcDic = new() { ["Rate"] = Is(100) },
        },
        new(PiercingDemon)
        {
            showValue = false,
            buffs = [Spear, Piercing],
            funcDic = new() { ["Spear"] = Is(3), ["Piercing"] = Is(3) },
        },
        new(SteelDemon)
        {
            showValue = false,
            buffs = [AbsoluteBarrier, Immune, BloodyShield, ThickSkin],
            funcDic = new()
            {
                ["AbsoluteBarrier"] = Is(1),
                ["Immune"] = Is(3),
                ["BloodyShield"] = Is(5),
                ["ThickSkin"] = Is(5),
            },
        },
        new(FastBoss)
        {
            showValue = false,
            funcDic = new()
            {
                ["Rate"] = _ =>
                    (Player.HasOption(EOption.FastBoss_Lv1) ? 10 : 0)
                    + (Player.HasOption(EOption.FastBoss_Lv2) ? 50 : 0),
                ["Action"] = Is(2),
            },
        },
        new(HeatAbsorption)
        {
            minValue = 0,
            funcDic = new() { ["ReduceRate"] = Is(40), ["Heal"] = Is(3) },
            actionUnit = new()
            {
                // whoever burns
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
            actionUnit = new() { onAfterBuffAction = Accumulate },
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
        new(HazardDetection)
        {
            showValue = false,
            funcDic = new() { ["Shield"] = Is(10) },
            actionUnit = new()
            {
                [TurnStart] = (buff, holder) =>
                    Count(holder, monster => monster.IsSampledActionType(EEnemyActionType.Attack))
                        is > 0
                            and var attackers
                        ? buff.PassiveShield(attackers * buff.Func("Shield"))
                        : [],
            },
            plus = new() { funcDic = new() { ["Shield"] = Is(20) } },
        },
        new(QuickResponse)
        {
            showValue = false,
            funcDic = new() { ["Draw"] = Is(2) },
            actionUnit = new()
            {
                [TurnStart] = (buff, holder) =>
                    Count(holder, monster => monster.GetRawSampledActionArray().Length > 1)
                        is > 0
                            and var hasty
                        ? buff.Draw(hasty * buff.Func("Draw"))
                        : [],
            },
            plus = new() { funcDic = new() { ["Draw"] = Is(3) } },
        },
        new(Overconsumption, isDebuff: true)
        {
            minValue = 0,
            funcDic = new() { ["Count"] = Is(5), ["Drop"] = Is(1) },
            actionUnit = new()
            {
                onSpellAction = (buff, holder, _) =>
                    buff.Every(
                        buff.Func("Count"),
                        1,
                        SAction.Drop(holder, EElement.None, buff.Func("Drop"), false)
                    ),
            },
            plus = new() { funcDic = new() { ["Count"] = Is(1) } },
        },
        new(HarmonyOfPower)
        {
            showValue = false,
            buffs = [MagicPower, MagicResist, LightSource],
            actionUnit = new()
            {
                onAfterBuffAction = (buff, holder, gain) =>
                    IsPowerFor(holder, gain) ? buff.SelfBuff(LightSource, gain.Gain) : [],
            },
            plus = new()
            {
                buffs = [MagicPower, MagicResist, LightSource, Illumination],
                actionUnit = new()
                {
                    onAfterBuffAction = (buff, holder, gain) =>
                        IsPowerFor(holder, gain)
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
        new(PowerUp)
        {
            showValue = false,
            funcDic = new() { ["Value"] = Own },
        },
        new(Deathtrap, isDebuff: true)
        {
            funcDic = new() { ["Value"] = Own, ["Damage"] = Is(40) },
            actionUnit = new()
            {
                // the last thing that a won fight brings
                [7.6f] = (buff, holder) =>
                    CombatData.RoundCounter == buff.Func("Value")
                        ? SAction.Attack(holder, buff.Func("Damage"), EDamageType.Absolute, holder)
                        : [],
            },
        },
        new(ThickSkin)
        {
            funcDic = new() { ["Percentage"] = Own, ["Decrease"] = Is(2) },
            actionUnit = new() { onAfterAttackAction = WearThin },
        },
        new(ProtectionOfLife)
        {
            showValue = false,
            funcDic = new() { ["Value"] = Is(6) },
            actionUnit = new()
            {
                // whoever heals
                onAfterHealAction = (buff, _, _) => buff.PassiveShield(buff.Func("Value")),
            },
            plus = new() { funcDic = new() { ["Value"] = Is(12) } },
        },
        new(AtmosphericHeating)
        {
            showValue = false,
            buffs = [MagicPower],
            funcDic = new() { ["Damage"] = Is(1), ["Value"] = Is(60) },
            plus = new() { funcDic = new() { ["Value"] = Is(100) } },
        },
        new(AtmosphericCooling)
        {
            showValue = false,
            buffs = [MagicResist],
            funcDic = new() { ["Damage"] = Is(1), ["Value"] = Is(60) },
            plus = new() { funcDic = new() { ["Value"] = Is(100) } },
        },
    ];

    /// <summary>how many spells a turn may bring before they cost health</summary>
    static int Allowance(SBuff buff) =>
        (Player.HasOption(EOption.Restriction_Lv2) ? 3 : 10)
        + (Player.GetCustomRelic("PaperOil")?.Func("Amount") ?? 0);

    /// <summary>
    /// Brings the count to the allowance at the start of a turn instead of adding a full allowance,
    /// so unspent spells do not pile up. With an allowance of 10 and 4 left it gains 6, and with 0
    /// left it gains 10. A count above the allowance gives a negative gain, for example 10 - 12 =
    /// -2, which takes the surplus away. Restriction's onSpellAction then spends one per spell and
    /// charges maximum health once the count is below 1, so with 10 the eleventh spell is the first
    /// to cost.
    /// </summary>
    static SAction Refill(SBuff buff, Character holder)
    {
        // The result is dropped because the relic's extra spells already reach the gain by another
        // way: Func("Amount") runs Allowance, which looks up PaperOil itself. With a base of 10
        // and a relic amount of 2, the next line already works with 12, so adding the relic here
        // as well would count it twice.
        buff.OnRelic("PaperOil");
        return buff.Gain(buff.Func("Amount") - Math.Max(0, buff.value));
    }

    /// <summary>
    /// Every so many hits of red spells set the one hit on fire, and the fire burns at once.
    /// </summary>
    static SAction Ignite(SBuff buff, Character holder, Attacked hit) =>
        hit.Target != holder && hit.IsByRedSpell
            ? buff.Every(
                buff.Func("Count"),
                1,
                SAction
                    .Concatenate(
                        buff.Give(hit.Target, Poisoned, buff.Func("PoisonAmount")),
                        SAction.Redefine(_ => Hexes.Burn(hit.Target))
                    )
                    .SetCondition(_ => hit.Target.Health > 0)
            )
            : [];

    /// <summary>
    /// Counts the times the holder puts Inattentive on somebody else, and pays out at each full
    /// Count. An event counts as 1 whatever its size, so a gain of 4 moves the counter as far as a
    /// gain of 1, and a removal with Gain of 0 or less does not move it. With Count 3 the third
    /// such event gives 3 Illumination and draws 1 card, and the plus form pays 5 Illumination at
    /// the second. The Illumination it hands out is of another Kind, so the payout cannot feed the
    /// counter.
    /// </summary>
    static SAction Accumulate(SBuff buff, Character holder, Buffed gain) =>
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

    /// <summary>
    /// Shared by both forms of HarmonyOfPower, so that they answer the same gains. LightSource and
    /// Illumination, which those handlers give in return, are left out of the test; accepting
    /// either here would let the handler set itself off again through onAfterBuffAction.
    /// </summary>
    static bool IsPowerFor(Character holder, Buffed gain) =>
        gain.Gives(holder, MagicPower) || gain.Gives(holder, MagicResist);

    /// <summary>
    /// Counts the holder's targets that are monsters and meet the given test; a target of another
    /// type is passed over before the test is called, so plans may rely on getting a
    /// CharacterEnemy. The result is 0 when nobody fits, and both callers match it with "is &gt; 0
    /// and var" so that they return [] instead of an empty shield or draw. Two monsters about to
    /// attack give HazardDetection 2 * 10 = 20 shield, and one with several sampled actions gives
    /// QuickResponse 1 * 2 = 2 cards.
    /// </summary>
    static int Count(Character holder, Predicate<CharacterEnemy> plans) =>
        holder.AllTargets.Count(target => target is CharacterEnemy monster && plans(monster));

    /// <summary>Whoever carries it, a relic of the player rubs it off faster.</summary>
    static SAction WearThin(SBuff buff, Character holder, Attacked hit)
    {
        // ThickSkin wears down only under a piercing hit on its holder that took something. Health
        // and shield are added, so a hit that costs 0 health and 3 shield still counts, while one
        // that costs nothing at all leaves the buff as it is. This test has to stay ahead of the
        // relic call below, which asks for its effect to be shown and would otherwise do so for
        // hits that wear nothing off.
        if (
            hit.Target != holder
            || !hit.Type.Has(EDamageType.Pierce)
            || hit.LostHealth + hit.LostShield < 1
        )
            return [];
        // Starts from the buff's own Decrease of 2 and stays a variable because the relic callback
        // below captures it and adds to it.
        int loss = buff.Func("Decrease");
        // The callback raises the captured loss, so this call must come before Lose, which gets
        // the number by value. If the relic's Decrease were 3, loss would go from 2 to 5; without
        // the relic it stays at 2. The lookup goes through Player and not through the holder, so
        // it applies to a monster's ThickSkin too.
        Player.OnCustomRelic(
            "LeatherFlux",
            (relic, _) => loss += relic.Func("Decrease"),
            showEffect: true
        );
        // Base and relic share go into one Lose, so a qualifying hit changes the buff once and not
        // once per source.
        return buff.Lose(loss);
    }
}
