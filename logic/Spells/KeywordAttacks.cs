/*
 * Defines the red attack cards as data: a static array of SSpellInfo entries whose lambdas run
 * later, when the game asks for a card's numbers, conditions or effects. An entry's actionFunc
 * gets the cast as SSpellParams, reads numbers from it by slot (funcs) or by name (funcDic), and
 * returns an SAction that lists the effects in order. Cards that respond to their own outcome add
 * an actionUnit handler, which first checks that the card caused the event. The helpers at the end
 * work out shares of gold or health, and the gold pair also serves KeywordSupport.
 */
using static MorvellanLogic.EDamageType;
using static MorvellanLogic.EDropType;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.ESpellType;
using static MorvellanLogic.ETarget;
using static MorvellanLogic.SSpellInfo;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

/// <summary>
/// A reinforced form may list fewer numbers than its base. GoldAttackA gives 10 and 3 while PayFor
/// still reads slot 2, and BerserkerAttackA gives 27 while its action still reads slot 1, so the
/// code relies on omitted slots keeping their base value. Slots must therefore mean the same in
/// both forms: inserting a number in the middle of funcs shifts the Func calls and the reinforced
/// list as well.
/// </summary>
static class KeywordAttacks
{
    /// <summary>
    /// Some entries depend on when a value is read. ScaldAttackC wounds from its handler, so a hit
    /// that costs no health adds no Wounded. ScaldAttackE tests for Wounded inside SetCondition,
    /// and a null target list counts as false. ExtinctionAttackA puts cast.to on the destroy action
    /// because its handler attacks loss.Trigger.to: two destroyed cards give 12 damage twice.
    /// NoneAttackA and ShieldIgnoreAttackB state their rule twice, once for the cast and once for a
    /// single enemy, and the two must agree.
    /// </summary>
    public static readonly SSpellInfo[] All =
    [
        new("ScaldAttackA", Red, "rrr", 1)
        {
            // The indices below are positions in this entry's own lists. Func(0) is the damage,
            // and TargetBuff(0, ...) takes buffs[0], Wounded, with Func(1) as its amount. The base
            // form hits for 12 and then applies 3 Wounded; the reinforced form reuses the same
            // actionFunc with 18 and 4.
            startingPool = true,
            tags = new() { [Tag.Scald] = 5 },
            buffs = [EBuff.Wounded],
            funcs = [Is(12), Is(3)],
            actionFunc = cast => [cast.Attack(cast.Func(0)), cast.TargetBuff(0, cast.Func(1))],
            reinforced = new("rr") { funcs = [Is(18), Is(4)] },
        },
        new("ScaldAttackB", Red, "rr", 3)
        {
            startingPool = true,
            target = ENEMYCAMP,
            tags = new() { [Tag.Scald] = 5 },
            buffs = [EBuff.Wounded],
            funcs = [Is(1), Is(3)],
            actionFunc = cast => [cast.Attack(cast.Func(0)), cast.TargetBuff(0, cast.Func(1))],
            reinforced = new(cooltime: 1) { funcs = [Is(5), Is(5)] },
        },
        new("ScaldAttackC", Red, "rrrr", 3)
        {
            dropType = Mid,
            target = ENEMYRANDOM,
            tags = new() { [Tag.Scald] = 5 },
            buffs = [EBuff.Wounded],
            funcs = [Is(7), Is(3), Is(1)],
            actionFunc = cast =>
                cast.Attack(cast.Func(0)).SetRepeatCount(cast.Func(1)).SetRandomTarget(),
            actionUnit = new()
            {
                onAfterAttackAction = (card, owner, hit) =>
                    card.IsCauseOf(hit.Trigger) && hit.LostHealth > 0
                        ? SAction.Buff(owner, card.Buff(0), card.Func(2), hit.Target)
                        : [],
            },
            reinforced = new("rrr") { funcs = [Is(12), Is(3), Is(2)] },
        },
        new("ScaldAttackD", Red, "rr", 2)
        {
            dropType = Mid,
            tags = new() { [Tag.Scald] = 5 },
            buffs = [EBuff.Wounded],
            funcs = [Is(10), Is(100)],
            actionFunc = cast => cast.Attack(cast.Func(0)),
            reinforced = new(cooltime: 1) { funcs = [Is(15), Is(300)] },
        },
        new("ScaldAttackE", Red, "rrr", 3)
        {
            tags = new() { [Tag.Scald] = 5 },
            buffs = [EBuff.Wounded],
            funcs = [Is(16), Is(10)],
            actionFunc = cast =>
                [
                    cast.Attack(cast.Func(0)),
                    cast.Attack(cast.Func(1))
                        .SetCondition(_ =>
                            cast.to?.Any(target => target.GetBuff(cast.Buff(0), 0) > 0) == true
                        ),
                ],
            reinforced = new("rr") { funcs = [Is(20), Is(20)] },
        },
        new("ScaldAttackF", Red, "rrr", Once)
        {
            dropType = Mid,
            tags = new() { [Tag.Scald] = 5, [Tag.Extinction] = 1 },
            buffs = [EBuff.Wounded],
            funcs = [Is(8)],
            actionFunc = cast => cast.TargetBuff(0, cast.Func(0)),
            reinforced = new("rr") { funcs = [Is(12)] },
        },
        new("IceThronAttackA", Red, "rb", 2)
        {
            dropType = Mid,
            startingPool = true,
            target = ENEMYCAMP,
            tags = new() { [Tag.IceThron] = 5 },
            buffs = [EBuff.Reflect],
            funcDic = new()
            {
                ["Base"] = Is(2),
                ["Count"] = Is(2),
                ["ReflectAmount"] = cast => cast.Held(0),
                ["Multiplier"] = Is(1),
            },
            actionFunc = cast =>
                cast.Attack(
                        cast.Func("Base") + cast.Func("ReflectAmount") * cast.Func("Multiplier")
                    )
                    .SetRepeatCount(cast.Func("Count")),
            reinforced = new() { funcDic = new() { ["Multiplier"] = Is(2) } },
        },
        new("CoolTimeAttackA", Red, "ry", 2)
        {
            startingPool = true,
            tags = new() { [Tag.Cooltime] = 5 },
            funcs = [Is(9), Is(1)],
            actionFunc = cast =>
                [
                    cast.Attack(cast.Func(0)),
                    SAction.Cooling(
                        cast.from,
                        RANDOM,
                        ESpellSelectFilter.Red | ESpellSelectFilter.CanbeZero,
                        cast.Func(1),
                        1,
                        cast.Itself
                    ),
                ],
            reinforced = new() { funcs = [Is(12), Is(3)] },
        },
        new("ShieldIgnoreAttackA", Red, "rb", 2)
        {
            dropType = Mid,
            target = ENEMYCAMP,
            tags = new() { [Tag.IgnoreShield] = 5 },
            buffs = [EBuff.Shield, EBuff.Piercing],
            funcs = [Is(6), Is(2)],
            actionFunc = cast =>
                cast.Attack(cast.Func(0), Direct | Pierce)
                    .SetRepeatCount(cast.Func(1))
                    .SetRandomTarget(),
            reinforced = new() { funcs = [Is(6), Is(4)] },
        },
        new("ShieldIgnoreAttackB", Red, "rb", 3)
        {
            dropType = Mid,
            startingPool = true,
            tags = new() { [Tag.IgnoreShield] = 5 },
            buffs = [EBuff.Shield],
            funcs = [Is(15)],
            conditionFunc = cast => Array.Exists(cast.Enemies, enemy => enemy.Shield > 0),
            targetConditionFunc = (_, enemy) => enemy.Shield > 0,
            actionFunc = cast => cast.Attack(cast.Func(0), Direct | Pierce),
            reinforced = new(cooltime: 2) { funcs = [Is(30)] },
        },
        new("ShieldIgnoreAttackC", Red, "rrrb", 2)
        {
            tags = new() { [Tag.IgnoreShield] = 5 },
            buffs = [EBuff.Shield],
            funcs = [Is(38)],
            actionFunc = cast => cast.Attack(cast.Func(0), Direct | Pierce),
            reinforced = new("rrb", 1) { funcs = [Is(52)] },
        },
        new("NoneAttackA", Red, "rr", 2)
        {
            startingPool = true,
            funcs = [Is(14)],
            conditionFunc = cast => cast.Enemies.Length < 2,
            targetConditionFunc = (_, enemy) =>
                enemy.Camp == null || enemy.Camp.Characters.Count() < 2,
            actionFunc = cast => cast.Attack(cast.Func(0)),
            reinforced = new(cooltime: 1) { funcs = [Is(28)] },
        },
        new("GoldAttackA", Red, "r", 2)
        {
            dropType = Mid,
            tags = new() { [Tag.Gold] = 5 },
            funcs = [Is(7), Is(2), ShareOfGold],
            actionFunc = cast => PayFor(cast, gold => cast.Attack(gold)),
            reinforced = new() { funcs = [Is(10), Is(3)] },
        },
        new("ExtinctionAttackA", Red, "rry", Once)
        {
            dropType = Mid,
            tags = new() { [Tag.Extinction] = 5 },
            funcs = [Is(2), Is(2), Is(12)],
            actionFunc = cast =>
                SAction.SpellDestroy(
                    cast.from,
                    SELECT,
                    ESpellSelectFilter.None,
                    SAction.FromTo(cast.Func(0), cast.Func(1)),
                    cast.Itself
                ) with
                {
                    to = cast.to,
                },
            actionUnit = new()
            {
                onAfterDestroied = (card, owner, loss) =>
                    card.IsCauseOf(loss.Trigger)
                        ? SAction
                            .Attack(owner, card.Func(2), Direct, loss.Trigger.to ?? [])
                            .SetRepeatCount(loss.Cards.Count)
                        : [],
            },
            reinforced = new("ry") { funcs = [Is(3), Is(3), Is(16)] },
        },
        new("ExtinctionAttackB", Red, "r", 2)
        {
            startingPool = true,
            tags = new() { [Tag.Extinction] = 5 },
            funcs = [Is(9)],
            actionFunc = cast => cast.Attack(cast.Func(0)),
            reinforced = new() { funcs = [Is(19)] },
        },
        new("BerserkerAttackA", Red, "rr", 2)
        {
            startingPool = true,
            tags = new() { [Tag.Berserker] = 5 },
            funcs = [Is(13), Is(1)],
            actionFunc = cast => [cast.Attack(cast.Func(0)), cast.SelfAttack(cast.Func(1))],
            reinforced = new(cooltime: 1) { funcs = [Is(27)] },
        },
        new("BerserkerAttackB", Red, "r", 3)
        {
            dropType = Mid,
            tags = new() { [Tag.Berserker] = 5 },
            funcs = [Is(20), Is(3), ShareOfHealth],
            actionFunc = cast =>
                [
                    cast.Attack(cast.Func(2)).SetRepeatCount(cast.Func(1)),
                    cast.SelfAttack(cast.Func(2)),
                ],
            reinforced = new(cooltime: 2) { funcs = [Is(15), Is(4)] },
        },
        new("InattentiveAttackA", Red, "ry", 2)
        {
            startingPool = true,
            tags = new() { [Tag.Inattentive] = 5 },
            buffs = [EBuff.Inattentive],
            funcs = [Is(7), Is(4)],
            actionFunc = cast => [cast.Attack(cast.Func(0)), cast.TargetBuff(0, cast.Func(1))],
            reinforced = new("r") { funcs = [Is(10), Is(6)] },
        },
    ];

    /// <summary>
    /// Takes Func(0) as a percentage of the player's gold and rounds down, so at percentages up to
    /// 100 the share can't exceed what is there. With 7 percent, 150 gold gives 10 and 14 gold
    /// gives 0. Dividing by 100f matters, since integer division would turn 7 / 100 into 0. Gold is
    /// read at the call, not when the table is built. Cards keep this method in slot 2, because it
    /// reads slot 0 itself.
    /// </summary>
    internal static int ShareOfGold(SSpellParams cast) =>
        (int)MathF.Floor(cast.Func(0) / 100f * PlayerJourney.Gold);

    /// <summary>
    /// Rounds up, so any health above zero gives at least 1. Without a caster it falls back to the
    /// player's health. BerserkerAttackB uses the result both for the attack and for the damage to
    /// itself: at 41 health, 20 percent is 8.2, so it hits for 9 three times and takes 9;
    /// reinforced, 15 percent gives 7, four times, and costs 7. Both amounts are read while the
    /// action is being built, before that damage lowers the health.
    /// </summary>
    static int ShareOfHealth(SSpellParams cast) =>
        (int)MathF.Ceiling(cast.Func(0) / 100f * (cast.from?.Health ?? Player.Health));

    /// <summary>
    /// spends the share, and gets something for it as often as the second number says
    /// </summary>
    internal static SAction PayFor(SSpellParams cast, Func<int, SAction> buy)
    {
        // Read once, so that the price and the gain are the same number even though the payment
        // changes the gold that the share is taken from. Callers must have the share in slot 2 and
        // the repeat count in slot 1.
        int gold = cast.Func(2);
        // The repeat count is set on the bought action alone, so the price is paid once. With 150
        // gold at 7 percent and a count of 2, the caster pays 10 and gains 10 twice; at 10 percent
        // and a count of 3, it pays 15 and gains 15 three times.
        return [SAction.Gold(cast.from, -gold), buy(gold).SetRepeatCount(cast.Func(1))];
    }
}
