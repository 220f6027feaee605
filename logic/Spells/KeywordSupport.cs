/*
 * Defines the blue defense cards and the yellow buff cards as one static array of SSpellInfo
 * entries. Simple cards build their SAction in a lambda, while cards that convert one resource
 * into another hand over to the methods below the table. Those methods read the caster's buffs or
 * cooling cards first, keep the result in a local, and then return actions built from it, because
 * the actions change the very state that was read. Gains that may come out as zero carry a
 * condition. The gold cards borrow their share and payment from KeywordAttacks.
 */
using static MorvellanLogic.EDropType;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.ESpellType;
using static MorvellanLogic.ETarget;
using static MorvellanLogic.SSpellInfo;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

/// <summary>
/// GainIfAny puts its condition on the action's own value, so a gain of zero or less is dropped.
/// Multiply grants the difference and not the product, since the caster keeps what it has: with 5
/// Armor and a factor of 2 it adds 5 for a total of 10, and with a factor of 3 it adds 10 for a
/// total of 15. Both work on buffs[0], so a card that uses them must list the buff it raises first.
/// </summary>
static class KeywordSupport
{
    /// <summary>
    /// CoolTimeBuffA works in two steps. Its action cools a selected card by up to 9999 turns, and
    /// then TakeOverCooldown heats this card by the turns reported in cooling.Cards, skipping
    /// values of zero. If a card loses 3 turns, this one gains 3, on top of its own cooldown of 0.
    /// The IsCauseOf check keeps cooling by other cards from adding to it. CardsOf repeats the
    /// entry's name as text, so renaming the card means changing both. FirePowerBuffA and
    /// WaterPowerBuffA count spells of another colour than their own yellow.
    /// </summary>
    public static readonly SSpellInfo[] All =
    [
        new("IceThronDefenseA", Blue, "br", 2)
        {
            // SelfBuff(0, ...) picks Reflect because it stands first in buffs. The shield doesn't
            // go through that list but through SelfShield, so swapping the two buffs would change
            // what the card grants. The base form gives 6 shield and 2 Reflect, the reinforced one
            // 12 and 4.
            startingPool = true,
            tags = new() { [Tag.IceThron] = 5 },
            buffs = [EBuff.Reflect, EBuff.Shield],
            funcs = [Is(6), Is(2)],
            actionFunc = cast => [cast.SelfShield(cast.Func(0)), cast.SelfBuff(0, cast.Func(1))],
            reinforced = new() { funcs = [Is(12), Is(4)] },
        },
        new("IceThronDefenseB", Blue, "bbr", 3)
        {
            dropType = Mid,
            tags = new() { [Tag.IceThron] = 5, [Tag.Frost] = 5 },
            buffs = [EBuff.Armor, EBuff.Reflect],
            funcs = [Is(4), Is(4)],
            actionFunc = cast => [cast.SelfBuff(0, cast.Func(0)), cast.SelfBuff(1, cast.Func(1))],
            reinforced = new("br") { funcs = [Is(6), Is(6)] },
        },
        new("CoolTimeDefenseA", Blue, "by", 4)
        {
            dropType = Mid,
            tags = new() { [Tag.Cooltime] = 5 },
            buffs = [EBuff.Shield],
            funcs = [Is(1), Is(4)],
            actionFunc = CoolAndShield,
            reinforced = new() { funcs = [Is(2), Is(6)] },
        },
        new("WaterPowerDefenseA", Blue, "b", 3)
        {
            startingPool = true,
            tags = new() { [Tag.WaterPower] = 5 },
            buffs = [EBuff.MagicResist],
            funcs = [Is(2), Is(3)],
            actionFunc = cast =>
                [
                    cast.SelfBuff(0, cast.Func(0)),
                    SAction.Heating(
                        cast.from,
                        SELECT,
                        ESpellSelectFilter.Blue,
                        cast.Func(1),
                        1,
                        cast.Itself
                    ),
                ],
            reinforced = new() { funcs = [Is(4), Is(2)] },
        },
        new("WaterPowerDefenseB", Blue, "bbyy", 4)
        {
            dropType = Mid,
            tags = new() { [Tag.WaterPower] = 5 },
            buffs = [EBuff.MagicResist],
            funcDic = new()
            {
                ["Blue"] = cast => cast.Cards.Count(card => card.Info.type == Blue),
                ["Bonus"] = Is(0),
            },
            actionFunc = cast => GainIfAny(cast, cast.Func("Blue") + cast.Func("Bonus")),
            reinforced = new("bby") { funcDic = new() { ["Bonus"] = Is(3) } },
        },
        new("WaterPowerDefenseC", Blue, "bb", 3)
        {
            startingPool = true,
            tags = new() { [Tag.WaterPower] = 5, [Tag.Armor] = 5 },
            buffs = [EBuff.Armor, EBuff.MagicResist, EBuff.Shield],
            funcs = [Is(2), Is(2)],
            actionFunc = cast => [cast.SelfBuff(0, cast.Func(0)), cast.SelfBuff(1, cast.Func(1))],
            reinforced = new() { funcs = [Is(4), Is(4)] },
        },
        new("WaterPowerDefenseD", Blue, "bby", Once)
        {
            dropType = Mid,
            tags = new() { [Tag.WaterPower] = 5, [Tag.Extinction] = 1 },
            buffs = [EBuff.MagicResist, EBuff.Shield],
            funcs = [Is(6)],
            actionFunc = TurnResistIntoShield,
            reinforced = new("by") { funcs = [Is(9)] },
        },
        new("IceArmorDefenseA", Blue, "by", Once)
        {
            dropType = Mid,
            tags = new() { [Tag.Armor] = 5, [Tag.Extinction] = 1 },
            buffs = [EBuff.Armor],
            funcs = [Is(2)],
            actionFunc = Multiply,
            reinforced = new(cooltime: 5) { funcs = [Is(3)] },
        },
        new("IceArmorDefenseB", Blue, "bbb", 3)
        {
            startingPool = true,
            tags = new() { [Tag.Armor] = 5 },
            buffs = [EBuff.Armor, EBuff.Shield],
            funcs = [Is(9), Is(3)],
            actionFunc = cast => [cast.SelfShield(cast.Func(0)), cast.SelfBuff(0, cast.Func(1))],
            reinforced = new("bb") { funcs = [Is(14), Is(4)] },
        },
        new("GoldDefenseA", Blue, "b", 2)
        {
            dropType = Mid,
            tags = new() { [Tag.Gold] = 5 },
            buffs = [EBuff.Shield],
            funcs = [Is(7), Is(2), KeywordAttacks.ShareOfGold],
            actionFunc = cast => KeywordAttacks.PayFor(cast, cast.SelfShield),
            reinforced = new() { funcs = [Is(10), Is(3)] },
        },
        new("ExtinctionDefenseA", Blue, "b", 2)
        {
            startingPool = true,
            tags = new() { [Tag.Extinction] = 5 },
            buffs = [EBuff.Shield],
            funcs = [Is(9)],
            actionFunc = cast => cast.SelfShield(cast.Func(0)),
            reinforced = new() { funcs = [Is(19)] },
        },
        new("IceThronBuffA", Yellow, "yb", 4)
        {
            dropType = Mid,
            tags = new() { [Tag.IceThron] = 5, [Tag.Concentration] = 1 },
            buffs = [EBuff.Illumination, EBuff.Reflect],
            funcs = [Is(50)],
            actionFunc = TurnLightIntoThorns,
            reinforced = new() { funcs = [Is(100)] },
        },
        new("CoolTimeBuffA", Yellow, "y", 0)
        {
            dropType = Mid,
            startingPool = true,
            tags = new() { [Tag.Cooltime] = 5 },
            funcs = [Is(1)],
            actionFunc = cast =>
                SAction.Cooling(
                    cast.from,
                    SELECT,
                    ESpellSelectFilter.None,
                    9999,
                    cast.Func(0),
                    cast.CardsOf("CoolTimeBuffA")
                ),
            actionUnit = new() { onAfterCooling = TakeOverCooldown },
            reinforced = new(""),
        },
        new("GoldBuffA", Yellow, "y", 2)
        {
            dropType = Mid,
            tags = new() { [Tag.Gold] = 5 },
            buffs = [EBuff.Illumination],
            funcs = [Is(7), Is(2), KeywordAttacks.ShareOfGold],
            actionFunc = cast => KeywordAttacks.PayFor(cast, gold => cast.SelfBuff(0, gold)),
            reinforced = new() { funcs = [Is(10), Is(3)] },
        },
        new("FirePowerBuffA", Yellow, "yr", 2)
        {
            tags = new() { [Tag.FirePower] = 4 },
            buffs = [EBuff.MagicPower],
            funcs = [_ => CombatData.GetUsedSpellCountTurn(Red)],
            actionFunc = cast => GainIfAny(cast, cast.Func(0)),
            reinforced = new("y"),
        },
        new("FirePowerBuffB", Yellow, "yyr", 5)
        {
            dropType = Top,
            max = 1,
            tags = new() { [Tag.FirePower] = 4 },
            buffs = [EBuff.MagicPower],
            funcs = [Is(2)],
            actionFunc = Multiply,
            reinforced = new(cooltime: 4) { funcs = [Is(3)] },
        },
        new("WaterPowerBuffA", Yellow, "yb", 2)
        {
            tags = new() { [Tag.WaterPower] = 5 },
            buffs = [EBuff.MagicResist],
            funcs = [_ => CombatData.GetUsedSpellCountTurn(Blue)],
            actionFunc = cast => GainIfAny(cast, cast.Func(0)),
            reinforced = new("y"),
        },
        new("ExtinctionBuffA", Yellow, "y", 2)
        {
            startingPool = true,
            tags = new() { [Tag.Extinction] = 5 },
            buffs = [EBuff.Illumination],
            funcs = [Is(9)],
            actionFunc = cast => cast.SelfBuff(0, cast.Func(0)),
            reinforced = new() { funcs = [Is(19)] },
        },
        new("InattentiveBuffB", Yellow, "yy", 2)
        {
            startingPool = true,
            target = ENEMYCAMP,
            tags = new() { [Tag.Inattentive] = 5 },
            buffs = [EBuff.Inattentive],
            funcs = [Is(6)],
            actionFunc = cast => cast.TargetBuff(0, cast.Func(0)),
            reinforced = new("y") { funcs = [Is(9)] },
        },
        new("InattentiveBuffC", Yellow, "yr", 3)
        {
            startingPool = true,
            target = ENEMYCAMP,
            tags = new() { [Tag.Inattentive] = 5 },
            buffs = [EBuff.Inattentive],
            funcs = [Is(8)],
            actionFunc = cast =>
                SAction.Buff(
                    cast.from,
                    cast.Buff(0),
                    cast.Func(0),
                    cast.Intending(EEnemyActionType.Attack, cast.to)
                ),
            reinforced = new("y") { funcs = [Is(12)] },
        },
    ];

    /// <summary>if there is anything to gain</summary>
    static SAction GainIfAny(SSpellParams cast, int points) =>
        cast.SelfBuff(0, points).SetCondition(gain => gain.value > 0);

    /// <summary>what the caster has of the buff, as many times as the first number says</summary>
    static SAction Multiply(SSpellParams cast) =>
        GainIfAny(cast, cast.Held(0) * (cast.Func(0) - 1));

    /// <summary>
    /// Func(0) is the number of turns to cool and Func(1) the shield for each blue card that is
    /// cooling. With three such cards the base form cools them by 1 turn and gives 4 * 3 = 12
    /// shield; reinforced, it cools by 2 and gives 18. With none cooling, the array is empty and
    /// the shield comes to 0.
    /// </summary>
    static SAction CoolAndShield(SSpellParams cast)
    {
        // Taken once, before the cooling action exists, so that the cards, their count and the
        // shield agree. A second query after the cooling could miss cards whose cooldown had just
        // run out, and the shield would shrink.
        var cooling = cast.CardsCooling(Blue);
        return
        [
            SAction.Cooling(
                cast.from,
                SPECIFIC,
                ESpellSelectFilter.CanbeZero,
                cast.Func(0),
                cooling.Length,
                cooling
            ),
            cast.SelfShield(cast.Func(1) * cooling.Length),
        ];
    }

    /// <summary>
    /// Trades the caster's whole MagicResist for shield, at Func(0) shield a point: 5 points give
    /// 30, or 45 when reinforced. Concatenate joins the clearing and the shield into one action, so
    /// the condition at the end covers both; with nothing to trade, neither takes place.
    /// </summary>
    static SAction TurnResistIntoShield(SSpellParams cast)
    {
        // Must be read before ClearBuff empties the buff. The shield amount and the condition both
        // use this local, since a fresh reading after the clearing would find nothing left.
        int resist = cast.Held(0);
        return SAction
            .Concatenate(
                SAction.ClearBuff(cast.from, cast.Buff(0)),
                cast.SelfShield(resist * cast.Func(0))
            )
            .SetCondition(_ => resist > 0);
    }

    /// <summary>
    /// Moves a percentage of Illumination (buffs[0]) over to Reflect (buffs[1]), one for one. With
    /// 7 Illumination the base 50 percent gives 4 Reflect and leaves 3 Illumination; the reinforced
    /// 100 percent moves all 7. The order of the buffs list decides which is spent and which is
    /// gained. The removal is a SelfBuff with a negative amount, and the shared condition stops
    /// both halves when there is nothing to move.
    /// </summary>
    static SAction TurnLightIntoThorns(SSpellParams cast)
    {
        // Rounded up, so a single point still converts at 50 percent. At percentages up to 100 the
        // result can't exceed the whole number held, so the subtraction stays within what the
        // caster has. The 100f keeps the division fractional; 50 / 100 in integers would be 0.
        int light = (int)MathF.Ceiling(cast.Func(0) / 100f * cast.Held(0));
        return SAction
            .Concatenate(cast.SelfBuff(1, light), cast.SelfBuff(0, -light))
            .SetCondition(_ => light > 0);
    }

    /// <summary>The card bears what it took from the other.</summary>
    static SAction TakeOverCooldown(SSpellParams card, Character owner, Cooled cooling) =>
        card.IsCauseOf(cooling.Trigger)
            ?
            [
                .. cooling
                    .Cards.Values.Where(turns => turns > 0)
                    .Select(turns =>
                        SAction.Heating(
                            owner,
                            SPECIFIC,
                            ESpellSelectFilter.None,
                            turns,
                            1,
                            card.Itself
                        )
                    ),
            ]
            : [];
}
