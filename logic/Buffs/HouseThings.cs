/*
 * Defines buffs that turn drawn orbs, spent orbs, casts, kills and turn moments into healing,
 * damage, shields or other buffs. A reaction reads its numbers through buff.Func, by index or by
 * name, and returns an SAction, with an empty list meaning that nothing happens. Where progress
 * must outlast one event it is kept in buff.value: a stock in Hammock, a running total in
 * YellowCandy, a count of casts in WristStrap. Longer or shared reactions are the methods below
 * the table; Practise builds one for a given colour, and the entry using it must put the buff it
 * grants first in buffs.
 */
using static MorvellanLogic.EBuff;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.Moment;
using static MorvellanLogic.SBuff;

namespace MorvellanLogic;

/// <summary>
/// Purple spells that answer orbs, casts and turns. Each is the buff that its spell leaves behind.
/// </summary>
static class HouseThings
{
    /// <summary>
    /// A plus block holds the numbers of the stronger form and repeats unchanged ones, because the
    /// same reactions read both lists by position. Fractional keys place a reaction between other
    /// moments, smaller ones first: Lamp at 5.8 compares light before Lightshift at 6.6 may spend
    /// it, and Finale comes at 6.9. WristStrap resets at TurnStart, gains 1 for each spell used and
    /// pays at TurnEnd while the count is at most 3, so a fourth spell forfeits the magic power.
    /// Finale includes a target with exactly 8 health, and its list pattern prevents a Kill with no
    /// targets. Prism hands Every an empty action, so it does nothing but count.
    /// </summary>
    public static readonly SBuff[] All =
    [
        new(Hammock)
        {
            // The value is a stock that the healing uses up. At TurnStart the buff heals Func(0)
            // and loses the same amount, provided that some stock is left, the first round is over
            // and LostHealthTurn is below 1. A turn that fails one of these tests costs nothing,
            // so the stock waits for a later one. A value of 8 spent 1 at a time lasts for eight
            // such turns, while 10 spent 2 at a time in the plus form lasts for five. Change the
            // heal and the loss together, or the stock no longer measures the healing still to
            // come.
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
        new(YellowCandy)
        {
            minValue = 0,
            funcDic = new() { ["Heal"] = Is(1), ["Limit"] = Is(8) },
            actionUnit = new() { onDrawAction = Sip },
            plus = new()
            {
                funcDic = new() { ["Heal"] = Is(2), ["Limit"] = Is(10) },
            },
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
        new(RedSpiral)
        {
            minValue = 0,
            funcs = [Is(4), Is(4)],
            actionUnit = new() { onUsedAction = Strike },
            plus = new() { funcs = [Is(4), Is(2)] },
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
        new(YellowSpiral)
        {
            minValue = 0,
            buffs = [Illumination],
            funcs = [Is(4), Is(4)],
            actionUnit = new() { onUsedAction = Powers.EveryOrbs(EElement.Yellow) },
            plus = new() { funcs = [Is(6), Is(3)] },
        },
        new(Finale)
        {
            showValue = false,
            funcs = [Is(8)],
            actionUnit = new()
            {
                // after all that the turn's end does to them
                [6.9f] = (buff, holder) =>
                    Array.FindAll(holder.AllTargets, target => target.Health <= buff.Func(0))
                        is [_, ..] weak
                        ? SAction.Kill(holder, weak)
                        : [],
            },
            plus = new() { funcs = [Is(16)] },
        },
        new(Transition)
        {
            showValue = false,
            funcs = [Is(1)],
            actionUnit = new()
            {
                onAfterDestroied = (buff, holder, torn) =>
                    SAction.SpellReinforce(
                        holder,
                        RANDOM,
                        ESpellSelectFilter.None,
                        buff.Func(0) * torn.Cards.Count
                    ),
            },
            plus = new() { funcs = [Is(2)] },
        },
        new(Ruby)
        {
            showValue = false,
            funcs = [Is(10)],
            actionUnit = new()
            {
                onAfterDestroied = (buff, holder, torn) =>
                    SAction
                        .Attack(holder, buff.Func(0), EDamageType.Passive, holder.AllTargets)
                        .SetRepeatCount(torn.Cards.Count),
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
        new(GoldenHandle)
        {
            showValue = false,
            funcs = [Is(2)],
            plus = new() { funcs = [Is(3)] },
        },
        new(Lamp)
        {
            showValue = false,
            buffs = [Illumination, LightSource],
            funcs = [Is(2)],
            actionUnit = new()
            {
                // before wax turns into light
                [5.8f] = (buff, holder) =>
                    holder.GetBuff(LightSource, -1) < holder.GetBuff(Illumination, -1)
                        ? buff.SelfBuff(LightSource, buff.Func(0))
                        : [],
            },
            plus = new() { funcs = [Is(3)] },
        },
        new(AttackPattern)
        {
            minValue = 0,
            buffs = [MagicPower],
            funcs = [Is(3), Is(1)],
            actionUnit = new() { onSpellAction = Practise(ESpellType.Red) },
            plus = new() { funcs = [Is(2), Is(1)] },
        },
        new(DefensePattern)
        {
            minValue = 0,
            buffs = [MagicResist],
            funcs = [Is(3), Is(1)],
            actionUnit = new() { onSpellAction = Practise(ESpellType.Blue) },
            plus = new() { funcs = [Is(2), Is(1)] },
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
        new(Lightshift)
        {
            showValue = false,
            buffs = [Illumination, Regeneration],
            funcs = [Is(3), Is(1)],
            actionUnit = new()
            {
                // after wax has turned into light
                [6.6f] = (buff, holder) =>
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
        new(ToyHammer)
        {
            showValue = false,
            buffs = [Shield],
            funcs = [Is(1), Is(1), Is(1)],
            actionUnit = new()
            {
                // after bookworms have heated spells
                [3.211f] = (buff, _) =>
                    [buff.SelfPierce(buff.Func(0)), buff.CoolAny(buff.Func(1), buff.Func(2))],
            },
            plus = new() { funcs = [Is(1), Is(1), Is(2)] },
        },
        new(ExtraPocket)
        {
            isDeprecated = true,
            plus = new() { funcs = [Is(2)] },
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
        new(EyePatch)
        {
            showValue = false,
            funcs = [Is(50)],
            plus = new() { funcs = [Is(90)] },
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
    ];

    /// <summary>Heals for a rainbow orb. Its value is what it has healed in this fight.</summary>
    static SAction Sip(SBuff buff, Character holder, SElement orb)
    {
        // The first term is what the limit still allows, since buff.value holds the healing given
        // so far; the second is the normal portion for one orb. Taking the smaller one trims the
        // last portion to fit. In the plus form, with Limit 10 and Heal 2, a value of 4 gives
        // min(6, 2) = 2, a value of 9 gives min(1, 2) = 1, and a value of 10 gives 0. A value
        // above the limit would make the result negative, so the amount must not be used before
        // the test that follows.
        int heal = Math.Min(buff.Func("Limit") - buff.value, buff.Func("Heal"));
        // Gain must receive the same trimmed amount as SelfHeal. If it added the full portion, a
        // plus candy at 9 would record 11 after healing 1, and the value would no longer match the
        // healing given. Testing for heal above 0 ends the effect at the limit, where an orb
        // yields neither a heal nor a gain. No reaction of this buff sets the value back at the
        // start of a turn, unlike WristStrap, so the limit spans turns instead of starting afresh
        // in each one.
        return orb == SElement.Rainbow && heal > 0 ? [buff.SelfHeal(heal), buff.Gain(heal)] : [];
    }

    /// <summary>All hits that one cast brings strike the same opponent.</summary>
    static SAction Strike(SBuff buff, Character holder, SElement[] orbs)
    {
        // Counts by the type of the orb, so a rainbow orb does not stand in for a red one here:
        // two red, one rainbow and one blue orb give 2. The result is the progress that this cast
        // adds to the counter, not a number of hits; Every turns progress into hits by means of
        // Func(1). BlueSpiral counts blue orbs in the same way but needs no target, which is why
        // it can call Every directly from the table. An empty array gives 0.
        int spent = orbs.Count(orb => orb.type == EElement.Red);
        // A cast without red orbs leaves here, so no target is drawn for it and the counter is not
        // touched. Otherwise the target is chosen first and Every runs inside the callback, which
        // is what keeps all hits of one cast on one opponent; with the choice moved inside Every,
        // they could be spread out. The counter advances in there too, so it must not be advanced
        // a second time outside. Both forms hit for 4, but the step in Func(1) is 4 or 2: four red
        // orbs fill it once in the plain form and twice in the plus form.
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

    /// <summary>its first buff for every so many spells of a colour</summary>
    static Func<SBuff, Character, SSpellParams, SAction> Practise(ESpellType colour) =>
        (buff, _, cast) =>
            cast.info.type == colour
                ? buff.Every(buff.Func(0), 1, buff.SelfBuff(buff.buffs![0], buff.Func(1)))
                : [];

    /// <summary>as the spell is written, wherever this cast of it went</summary>
    static bool IsAimedAtOne(SSpellParams cast) =>
        SpellManager.GetInfo(cast.info.name).target == ETarget.ENEMY;
}
