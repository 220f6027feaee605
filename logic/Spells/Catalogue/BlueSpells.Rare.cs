/*
 * Defines the rare-level blue cards, many of which scale with the state of the fight: the caster's
 * shield or resistance, cards on cooldown, gold, or what the enemies intend. Short effects are
 * written inline as lambdas; longer ones are methods that take the cast and return its action,
 * such as CoolAndShield and TurnResistIntoShield. A method of this kind sees only the cast, so it
 * depends on the order of funcs and buffs in the entry that names it. Amounts are read while the
 * action is built, whereas a SetCondition lambda is left for the action to test.
 */
using static MorvellanLogic.EDropType;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.ESpellType;
using static MorvellanLogic.SharedEffects;
using static MorvellanLogic.SpellId;
using static MorvellanLogic.SSpellInfo;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

public static partial class BlueSpells
{
    /// <summary>
    /// All entries have dropType Mid, and only some are in the starting pool. Two cards have a
    /// conditionFunc: BuildingBase requires that no enemy intends to attack, and BlindedDefense
    /// that at least one card is denied, where the comparison with true also turns a missing spell
    /// book into false. Prepare multiplies its draw by the number of enemies about to attack, so
    /// two attackers give 2 cards and none gives 0. ClonedShield repeats its own name in CardsOf,
    /// so a rename has to change both. WaterPowerDefenseB adds a Bonus of 0 so that reinforcing can
    /// raise it: 4 blue cards give 4, then 4 + 3 = 7.
    /// </summary>
    public static readonly SSpellInfo[] Rare =
    [
        new("ShieldAmplification", Blue, "bbb", 5)
        {
            // Func(1) is ExtraShield, which itself reads Func(0) as the multiplier, so the
            // multiplier has to stay first in both funcs lists. With 20 shield the card adds 20 *
            // (2 - 1) = 20 for a total of 40; reinforced it adds 20 * (3 - 1) = 40 for a total of
            // 60. Without shield it adds 0, and only the Retain of 2 or 3 is left.
            dropType = Mid,
            tags = new() { [Tag.Shield] = 5 },
            buffs = [EBuff.Retain, EBuff.Shield],
            funcs = [Is(2), ExtraShield, Is(2)],
            actionFunc = cast => [cast.SelfShield(cast.Func(1)), cast.SelfBuff(0, cast.Func(2))],
            reinforced = new(cooltime: 4) { funcs = [Is(3), ExtraShield, Is(3)] },
        },
        new("Prepare", Blue, "by", 3)
        {
            dropType = Mid,
            startingPool = true,
            tags = new() { [Tag.Draw] = 1, [Tag.None] = 1 },
            buffs = [EBuff.Shield],
            funcs = [Is(6), Is(1)],
            actionFunc = cast =>
                [
                    cast.SelfShield(cast.Func(0)),
                    cast.Draw(cast.Func(1) * cast.CountIntending(EEnemyActionType.Attack)),
                ],
            reinforced = new(cooltime: 1) { funcs = [Is(12), Is(1)] },
        },
        new("BloodyShield", Blue, "bbby", 3)
        {
            dropType = Mid,
            tags = new() { [Tag.Berserker] = 5 },
            buffs = [EBuff.Shield],
            funcs = [Is(17), Is(4), MoreWhenHurt],
            actionFunc = cast => cast.SelfShield(cast.Func(2)),
            reinforced = new("bby") { funcs = [Is(26), Is(6), MoreWhenHurt] },
        },
        new("ClonedShield", Blue, "b", 1)
        {
            dropType = Mid,
            actionFunc = cast =>
                SAction.SelectOwned(
                    SAction.EType.SpellClone,
                    cast.from,
                    SELECT,
                    ESpellSelectFilter.Blue,
                    1,
                    1,
                    cast.CardsOf("ClonedShield")
                ),
            reinforced = new(""),
        },
        new("GrandShield", Blue, "bbb", 2)
        {
            dropType = Mid,
            startingPool = true,
            tags = new() { [Tag.Frost] = 5 },
            buffs = [EBuff.Shield, EBuff.Retain],
            funcs = [Is(14), Is(1)],
            actionFunc = cast =>
                [
                    cast.SelfShield(cast.Func(0)),
                    cast.SelfBuff(1, cast.Func(1)).SetCondition(_ => cast.Held(1) < 1),
                ],
            reinforced = new("bb") { funcs = [Is(24), Is(2)] },
        },
        new("BuildingBase", Blue, "bbr", 3)
        {
            dropType = Mid,
            startingPool = true,
            tags = new() { [Tag.Frost] = 5 },
            buffs = [EBuff.Shield, EBuff.Retain],
            funcs = [Is(16), Is(1)],
            conditionFunc = cast => cast.CountIntending(EEnemyActionType.Attack) == 0,
            actionFunc = cast => [cast.SelfShield(cast.Func(0)), cast.SelfBuff(1, cast.Func(1))],
            reinforced = new("br") { funcs = [Is(20), Is(2)] },
        },
        new(ShieldOfLight, Blue, "bbyy", 3)
        {
            dropType = Mid,
            tags = new() { [Tag.WaterPower] = 5 },
            buffs = [EBuff.Shield, EBuff.MagicResist, EBuff.Retain],
            funcDic = new()
            {
                ["Base"] = Is(20),
                ["Multiplier"] = Is(3),
                ["RetainAmount"] = Is(1),
            },
            actionFunc = cast =>
                [cast.SelfShield(cast.Func("Base")), cast.SelfBuff(2, cast.Func("RetainAmount"))],
            reinforced = new(cooltime: 2)
            {
                funcDic = new()
                {
                    ["Base"] = Is(25),
                    ["Multiplier"] = Is(5),
                    ["RetainAmount"] = Is(2),
                },
            },
        },
        new("PurpleShield", Blue, "bp", 2)
        {
            dropType = Mid,
            startingPool = true,
            tags = new() { [Tag.Passive] = 2 },
            buffs = [EBuff.Shield],
            funcDic = new() { ["Base"] = Is(3) },
            funcs = [MoreByPassives, Is(2)],
            actionFunc = cast => cast.SelfShield(cast.Func(0)),
            reinforced = new()
            {
                funcDic = new() { ["Base"] = Is(6) },
                funcs = [MoreByPassives, Is(4)],
            },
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
        new("WaterPowerDefenseB", Blue, "bbyy", 4)
        {
            dropType = Mid,
            tags = new() { [Tag.WaterPower] = 5 },
            buffs = [EBuff.MagicResist],
            funcDic = new() { ["Blue"] = cast => cast.CountInBook(Blue), ["Bonus"] = Is(0) },
            actionFunc = cast => GainIfAny(cast, cast.Func("Blue") + cast.Func("Bonus")),
            reinforced = new("bby") { funcDic = new() { ["Bonus"] = Is(3) } },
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
            actionFunc = MultiplyBuff,
            reinforced = new(cooltime: 5) { funcs = [Is(3)] },
        },
        new("GoldDefenseA", Blue, "b", 2)
        {
            dropType = Mid,
            tags = new() { [Tag.Gold] = 5 },
            buffs = [EBuff.Shield],
            funcs = [Is(7), Is(2), ShareOfGold],
            actionFunc = cast => PayGoldFor(cast, cast.SelfShield),
            reinforced = new() { funcs = [Is(10), Is(3), ShareOfGold] },
        },
        new(IceWall, Blue, "by", 2)
        {
            dropType = Mid,
            startingPool = true,
            tags = new() { [Tag.WaterPower] = 5 },
            buffs = [EBuff.Shield, EBuff.MagicResist, EBuff.Retain],
            funcs = [Is(0), Is(2), Is(1)],
            actionFunc = cast => [cast.SelfShield(cast.Func(0)), cast.SelfBuff(2, cast.Func(2))],
            reinforced = new() { funcs = [Is(0), Is(3), Is(2)] },
        },
        new("RisingShield", Blue, "br", 1)
        {
            dropType = Mid,
            tags = new() { [Tag.WaterPower] = 5 },
            buffs = [EBuff.Shield, EBuff.MagicResist],
            funcDic = new() { ["Shield"] = Is(5), ["MagicResist"] = Is(2) },
            actionFunc = cast =>
                [cast.SelfShield(cast.Func("Shield")), cast.SelfBuff(1, cast.Func("MagicResist"))],
            reinforced = new()
            {
                funcDic = new() { ["Shield"] = Is(10), ["MagicResist"] = Is(3) },
            },
        },
        new("BlindedDefense", Blue, "bb", 2)
        {
            dropType = Mid,
            tags = new() { [Tag.Shield] = 5 },
            buffs = [EBuff.Retain],
            trait = ESpellTrait.Unblindable,
            funcDic = new() { ["Shield"] = Is(40), ["Retain"] = Is(1) },
            conditionFunc = _ => SpellBookCharacter.Instance?.Denied.Any() == true,
            actionFunc = cast =>
                [cast.SelfShield(cast.Func("Shield")), cast.SelfBuff(0, cast.Func("Retain"))],
            reinforced = new("b")
            {
                funcDic = new() { ["Shield"] = Is(60), ["Retain"] = Is(2) },
            },
        },
    ];

    /// <summary>The shield to add so that the caster's shield is multiplied by Func(0).</summary>
    static int ExtraShield(SSpellParams cast) => (cast.from?.Shield ?? 0) * (cast.Func(0) - 1);

    /// <summary>
    /// Effect of CoolTimeDefenseA, where Func(0) is the cooldown taken off each cooling blue card
    /// and Func(1) the shield gained for each of them. With 3 such cards the base numbers cool each
    /// by 1 and give 4 * 3 = 12 shield; the reinforced ones cool by 2 and give 6 * 3 = 18. With
    /// none, both actions are still returned, with a card count of 0 and a shield of 0.
    /// </summary>
    static SAction CoolAndShield(SSpellParams cast)
    {
        // One list supplies the targets, their count and the shield, so the three agree. It is
        // taken before the Cooling action runs, so a card that becomes ready through that action
        // still earns its shield.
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
    /// Effect of WaterPowerDefenseD: spends all of the caster's MagicResist for Func(0) shield per
    /// point, so 3 points give 3 * 6 = 18, or 3 * 9 = 27 when reinforced. Both Held(0) and Buff(0)
    /// go by position, so MagicResist has to stay first in the entry's buffs. The condition is set
    /// on the joined action and covers both steps: with no resistance, neither the clearing nor the
    /// shield takes place.
    /// </summary>
    static SAction TurnResistIntoShield(SSpellParams cast)
    {
        // Read before the buff is cleared, since afterwards there would be nothing left to
        // convert. The condition tests this same stored number.
        int resist = cast.Held(0);
        return SAction
            .Concatenate(
                SAction.ClearBuff(cast.from, cast.Buff(0)),
                cast.SelfShield(resist * cast.Func(0))
            )
            .SetCondition(_ => resist > 0);
    }
}
