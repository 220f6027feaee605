/*
 * Defines buffs that reward one style of play, reacting to hits, casts, gained buffs and the start
 * of a turn. The table holds numbers and short reactions, and the helpers below it supply the
 * rest: Thorns computes a number, IsPiercing filters hits for two entries, and AddMore, TearUsed
 * and PayInBlood yield whole reactions. AddMore answers a gain with another gain, so it compares
 * the basis of the caster with its own; without that test its own gift would set it off again.
 * ScaldPassiveA and ScaldPassiveC carry numbers but no reaction.
 */
using static MorvellanLogic.EBuff;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.Moment;
using static MorvellanLogic.SBuff;

namespace MorvellanLogic;

/// <summary>
/// Purple spells around which a book can be built: thorns, cooldowns, piercing, wounds, power,
/// spells that tear.
/// </summary>
static class Keywords
{
    /// <summary>
    /// IceThronPassiveA halves with integer division: 5 thorns give 2 shield, and 1 gives 0, which
    /// its pattern rejects. ShieldIgnorePassiveA reads its damage before it grows, so from a value
    /// of 0 it deals 3, 3, then 6. GoldPassiveA needs more gold than it takes: exactly 5 is not
    /// enough, 6 leaves 1. ExtinctionPassiveA sets its value afresh at TurnStart, and TearUsed
    /// spends 1 for each card torn, passing over free casts, passive spells, snacks and negative
    /// cooldowns. The plus form of BerserkerPassiveA swaps the reaction instead of a number, so a
    /// red spell costing 3 takes 2 health.
    /// </summary>
    public static readonly SBuff[] All =
    [
        new(Inattentive, isDebuff: true)
        {
            // The reaction names Illumination itself and does not read this list, so editing the
            // list alone would not change what is countered. That differs from AddMore, which
            // takes the first entry of buffs as the power to watch. There are no funcs here
            // either: the reaction hands CounterBuff the two buffs and no amount.
            buffs = [Illumination, Shield],
            actionUnit = new()
            {
                onAfterBuffAction = (buff, holder, gain) =>
                    gain.Gives(holder, Illumination)
                        ? SAction.CounterBuff(holder, buff.self, Illumination)
                        : [],
            },
        },
        new(IceThronPassiveA)
        {
            showValue = false,
            buffs = [Reflect, Shield],
            funcs = [buff => Thorns(buff) / 2],
            actionUnit = new()
            {
                onAfterAttackAction = (buff, holder, hit) =>
                    hit.Strikes(holder) && buff.Func(0) is > 0 and var shield
                        ? buff.PassiveShield(shield)
                        : [],
            },
            plus = new() { funcs = [Thorns] },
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
        new(FirePowerPassiveA)
        {
            showValue = false,
            buffs = [MagicPower],
            funcDic = new() { ["Amount"] = Is(2) },
            actionUnit = new() { onAfterBuffAction = AddMore },
            plus = new() { funcDic = new() { ["Amount"] = Is(3) } },
        },
        new(IcePowerPassiveA)
        {
            showValue = false,
            buffs = [MagicResist],
            funcDic = new() { ["Amount"] = Is(2) },
            actionUnit = new() { onAfterBuffAction = AddMore },
            plus = new() { funcDic = new() { ["Amount"] = Is(3) } },
        },
        new(ExtinctionPassiveA)
        {
            minValue = 0,
            funcs = [Is(2), Is(2)],
            actionUnit = new()
            {
                [TurnStart] = (buff, _) => buff.Set(buff.Func(1)),
                onUseSpellAction = TearUsed,
            },
            plus = new() { funcs = [Is(2), Is(3)] },
        },
        new(BerserkerPassiveA)
        {
            showValue = false,
            funcs = [Is(50)],
            actionUnit = new() { onUseSpellAction = PayInBlood(0) },
            plus = new() { actionUnit = new() { onUseSpellAction = PayInBlood(1) } },
        },
    ];

    /// <summary>
    /// Looks up Reflect anew at each call, so the shield follows the thorns held at the moment of
    /// the hit. A buff without an owner counts as 0. The plain form halves the result and the plus
    /// form uses it whole.
    /// </summary>
    static int Thorns(SBuff buff) => buff.owner?.GetBuff(Reflect, -1) ?? 0;

    /// <summary>
    /// Pierce is tested as a flag because damage types can be combined, as in Passive with Pierce,
    /// so passive piercing hits count as well. Hits that the holder deals to itself are left out,
    /// so piercing oneself does not feed the two entries that call this.
    /// </summary>
    static bool IsPiercing(Character holder, Attacked hit) =>
        hit.Type.Has(EDamageType.Pierce) && hit.Attacker == holder && hit.Target != holder;

    /// <summary>
    /// More of a power gained. Neither form feeds on what it or the other one gave.
    /// </summary>
    static SAction AddMore(SBuff buff, Character holder, Buffed gain) =>
        gain.Gives(holder, buff.buffs![0]) && gain.Trigger.GetBuffCaster()?.Info.basis != buff.basis
            ? buff.SelfBuff(gain.Kind, buff.Func("Amount"))
            : [];

    /// <summary>The first cards used in a turn go out for this fight.</summary>
    static SAction TearUsed(SBuff buff, Character holder, SSpellParams cast) =>
        buff.value > 0
        && !cast.freeCooling
        && cast.info is { type: not ESpellType.Passive, cooltime: >= 0, SnackId: ESnack.None }
            ?
            [
                SAction.SpellDestroy(holder, SPECIFIC, ESpellSelectFilter.None, 1, cast.Itself),
                buff.Lose(1),
            ]
            : [];

    /// <summary>red spells cost as much health as orbs, less a discount</summary>
    static Func<SBuff, Character, SSpellParams, SAction> PayInBlood(int discount) =>
        (_, holder, cast) =>
            cast.info.type == ESpellType.Red
                ? SAction.Attack(
                    holder,
                    Math.Max(0, cast.Cost - discount),
                    EDamageType.Passive | EDamageType.Absolute,
                    holder
                )
                : [];
}
