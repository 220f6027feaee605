/*
 * Defines the red spells that drop as Mid, along with two helpers that inspect health. Most casts
 * only need their actionFunc, which computes amounts from funcs or funcDic and returns attacks,
 * buffs or other actions in running order. Follow-ups that depend on the outcome are written as
 * lambdas in SetCondition, Redefine or Custom, or as actionUnit handlers that receive the hit or
 * the lost cards. ScaldAttackC and ExtinctionAttackA use such handlers, and IsCauseOf ties the
 * event back to the card that caused it.
 */
using static MorvellanLogic.EDamageType;
using static MorvellanLogic.EDropType;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.ESpellType;
using static MorvellanLogic.ETarget;
using static MorvellanLogic.SharedEffects;
using static MorvellanLogic.SpellId;
using static MorvellanLogic.SSpellInfo;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

public static partial class RedSpells
{
    /// <summary>
    /// IgniteAttackD adds the highest poison among its targets times Func(0) - 1: a target with 5
    /// gains 5 and ends at 10, or gains 10 and ends at 15 when reinforced; with no poison the
    /// amount is 0 and the buff is skipped. IgniteAttackE looks for burning targets again on every
    /// repeat, so one that stops burning drops out. ExtinctionAttackA copies cast.to onto the
    /// destroy action because its handler finds the targets in loss.Trigger.to; without that it
    /// would attack nobody. Losing 2 cards then gives 2 attacks of 12.
    /// </summary>
    public static readonly SSpellInfo[] Rare =
    [
        new("MultipleAttack", Red, "rrr", 3)
        {
            // Index 0 is the damage of one hit and index 1 the number of hits, so the total goes
            // from 6 * 3 = 18 to 8 * 4 = 32 when reinforced, before anything else alters the
            // damage. Swapping the two would keep the total of 18 but make it six hits of 3, which
            // matters to whatever reacts to single hits. The same pair of positions is used by
            // DoubleBlade and ShadowShot, so their numbers read the same way. Mid has to be stated
            // on each entry, since the table it sits in does not set it.
            dropType = Mid,
            startingPool = true,
            funcs = [Is(6), Is(3)],
            actionFunc = cast => cast.Attack(cast.Func(0)).SetRepeatCount(cast.Func(1)),
            reinforced = new(cooltime: 2) { funcs = [Is(8), Is(4)] },
        },
        new("AbsorbAttack", Red, "rbb", 3)
        {
            dropType = Mid,
            startingPool = true,
            tags = new() { [Tag.Shield] = 5 },
            buffs = [EBuff.Shield],
            funcs = [Is(14)],
            actionFunc = cast => cast.Attack(cast.Func(0), Direct | Absorb),
            reinforced = new("rb") { funcs = [Is(22)] },
        },
        new("PredatoryAttack", Red, "ryy", 3)
        {
            dropType = Mid,
            startingPool = true,
            tags = new() { [Tag.Berserker] = 5, [Tag.Health] = 2 },
            funcs = [Is(12), Is(6)],
            actionFunc = cast =>
                [
                    cast.Attack(cast.Func(0)),
                    cast.SelfHeal(cast.Func(1))
                        .SetEffect("")
                        .SetCondition(_ => !IsAnyLeft(cast.to)),
                ],
            reinforced = new("ry") { funcs = [Is(18), Is(9)] },
        },
        new("BloodyAttack", Red, "rrry", 3)
        {
            dropType = Mid,
            startingPool = true,
            tags = new() { [Tag.Berserker] = 5 },
            funcs = [Is(21), Is(4), MoreWhenHurt],
            actionFunc = cast => cast.Attack(cast.Func(2)),
            reinforced = new("rry", 2) { funcs = [Is(32), Is(6), MoreWhenHurt] },
        },
        new(LightShot, Red, "rryy", 3)
        {
            dropType = Mid,
            tags = new() { [Tag.FirePower] = 4 },
            buffs = [EBuff.MagicPower],
            funcs = [Is(20), Is(3)],
            actionFunc = cast => cast.Attack(cast.Func(0)),
            reinforced = new(cooltime: 2) { funcs = [Is(25), Is(5)] },
        },
        new("ShadowShot", Red, "rrrb", 3)
        {
            dropType = Mid,
            target = ENEMYRANDOM,
            funcs = [Is(6), Is(4)],
            actionFunc = cast =>
                cast.Attack(cast.Func(0)).SetRepeatCount(cast.Func(1)).SetRandomTarget(),
            reinforced = new("rrb", 2) { funcs = [Is(10), Is(4)] },
        },
        new("DoubleBlade", Red, "rb", 4)
        {
            dropType = Mid,
            startingPool = true,
            target = ENEMYCAMP,
            funcs = [Is(5), Is(2)],
            actionFunc = cast => cast.Attack(cast.Func(0)).SetRepeatCount(cast.Func(1)),
            reinforced = new(cooltime: 3) { funcs = [Is(7), Is(3)] },
        },
        new("ShieldExplosion", Red, "rbb", 3)
        {
            dropType = Mid,
            startingPool = true,
            tags = new() { [Tag.Shield] = 5 },
            buffs = [EBuff.Shield],
            funcDic = new()
            {
                ["Damage"] = cast => CasterShield(cast) / 2,
                ["ShieldLost"] = cast => CasterShield(cast) / 2,
            },
            actionFunc = cast =>
                [
                    cast.Attack(cast.Func("Damage")),
                    SAction.Custom(_ => cast.from?.Shield -= cast.Func("ShieldLost")),
                ],
            reinforced = new("rb", 2)
            {
                funcDic = new() { ["ShieldLost"] = cast => CasterShield(cast) / 4 },
            },
        },
        new("PurpleAttack", Red, "rp", 2)
        {
            dropType = Mid,
            startingPool = true,
            tags = new() { [Tag.Passive] = 2 },
            funcDic = new() { ["Base"] = Is(5) },
            funcs = [MoreByPassives, Is(2)],
            actionFunc = cast => cast.Attack(cast.Func(0)),
            reinforced = new()
            {
                funcDic = new() { ["Base"] = Is(8) },
                funcs = [MoreByPassives, Is(4)],
            },
        },
        new("FirePowerAttackB", Red, "rr", 4)
        {
            dropType = Mid,
            startingPool = true,
            target = ENEMYCAMP,
            tags = new() { [Tag.FirePower] = 4 },
            buffs = [EBuff.MagicPower],
            funcDic = new() { ["Base"] = Is(6), ["PowerAmount"] = Is(1) },
            actionFunc = cast =>
                [
                    cast.Attack(cast.Func("Base")),
                    cast.SelfBuff(
                            0,
                            cast.Func("PowerAmount")
                                * cast.CountIntending(EEnemyActionType.Attack, cast.to)
                        )
                        .SetCondition(power => power.value > 0),
                ],
            reinforced = new(cooltime: 3)
            {
                funcDic = new() { ["Base"] = Is(8), ["PowerAmount"] = Is(2) },
            },
        },
        new("IgniteAttackC", Red, "rrr", 3)
        {
            dropType = Mid,
            startingPool = true,
            target = ENEMYCAMP,
            tags = new() { [Tag.Ignite] = 5 },
            buffs = [EBuff.Poisoned],
            funcs = [Is(10), Is(3)],
            actionFunc = cast => [cast.Attack(cast.Func(0)), cast.TargetBuff(0, cast.Func(1))],
            reinforced = new("rr") { funcs = [Is(15), Is(5)] },
        },
        new("IgniteAttackD", Red, "rr", Once)
        {
            dropType = Mid,
            tags = new() { [Tag.Ignite] = 5, [Tag.Extinction] = 1 },
            buffs = [EBuff.Poisoned],
            funcs = [Is(2)],
            actionFunc = cast =>
                cast.TargetBuff(
                        0,
                        MorvellanCoreUtil.MaxOrDefault(
                            cast.to,
                            target => target.GetBuff(cast.Buff(0), 0)
                        ) * (cast.Func(0) - 1)
                    )
                    .SetCondition(fire => fire.value > 0),
            reinforced = new("r") { funcs = [Is(3)] },
        },
        new("IgniteAttackE", Red, "ry", 4)
        {
            dropType = Mid,
            target = ENEMYCAMP,
            tags = new() { [Tag.Ignite] = 5 },
            buffs = [EBuff.Poisoned],
            funcs = [Is(3)],
            actionFunc = cast =>
                SAction
                    .Redefine(_ => [.. Burning(cast.to).Select(Debuffs.Burn)])
                    .SetRepeatCount(cast.Func(0)),
            reinforced = new(cooltime: 2) { funcs = [Is(5)] },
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
        new(ScaldAttackD, Red, "rr", 2)
        {
            dropType = Mid,
            tags = new() { [Tag.Scald] = 5 },
            buffs = [EBuff.Wounded],
            funcs = [Is(10), Is(100)],
            actionFunc = cast => cast.Attack(cast.Func(0)),
            reinforced = new(cooltime: 1) { funcs = [Is(15), Is(300)] },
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
        new("GoldAttackA", Red, "r", 2)
        {
            dropType = Mid,
            tags = new() { [Tag.Gold] = 5 },
            funcs = [Is(7), Is(2), ShareOfGold],
            actionFunc = cast => PayGoldFor(cast, gold => cast.Attack(gold)),
            reinforced = new() { funcs = [Is(10), Is(3), ShareOfGold] },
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
            reinforced = new(cooltime: 2) { funcs = [Is(15), Is(4), ShareOfHealth] },
        },
        new("RisingFire", Red, "rr", 1)
        {
            dropType = Mid,
            tags = new() { [Tag.FirePower] = 5 },
            buffs = [EBuff.MagicPower],
            funcDic = new() { ["Damage"] = Is(7), ["MagicPower"] = Is(2) },
            actionFunc = cast =>
                [cast.Attack(cast.Func("Damage")), cast.SelfBuff(0, cast.Func("MagicPower"))],
            reinforced = new()
            {
                funcDic = new() { ["Damage"] = Is(14), ["MagicPower"] = Is(3) },
            },
        },
        new(CrossCounter, Red, "rry", 2)
        {
            dropType = Mid,
            tags = new() { [Tag.FirePower] = 5 },
            buffs = [EBuff.MagicPower],
            funcDic = new()
            {
                ["Damage"] = Is(6),
                ["Times"] = Is(3),
                ["Rate"] = Is(100),
            },
            actionFunc = cast => cast.Attack(cast.Func("Damage")),
            reinforced = new(cooltime: 1)
            {
                funcDic = new()
                {
                    ["Damage"] = Is(12),
                    ["Times"] = Is(5),
                    ["Rate"] = Is(200),
                },
            },
        },
    ];

    /// <summary>
    /// Decides whether PredatoryAttack heals: the heal runs only when this returns false, and the
    /// check sits in a lambda so that it can see the result of the attack listed before it. A
    /// target counts as left only if it is both present and above 0 health; one that has gone away
    /// with health remaining does not count. With several targets, a single survivor is enough to
    /// prevent the heal. A null or empty list has nobody left, so it returns false and the caster
    /// is healed. Null elements simply fail the pattern instead of throwing.
    /// </summary>
    static bool IsAnyLeft(Character[]? targets) =>
        targets?.Any(target => target is { IsPresent: true, Health: > 0 }) == true;

    /// <summary>
    /// Turns the percentage at index 0 into points of current health, rounded up: 20 percent of 41
    /// is 8.2, so 9, and the reinforced 15 percent is 6.15, so 7. Rounding up means that a caster
    /// with any health pays at least 1. The divisor must stay a float, because 20 / 100 in integers
    /// is 0. Without a caster it uses the player's health. BerserkerAttackB reads this for both the
    /// attack and the self-damage while building its list, so both use the health from before the
    /// cast: 3 hits of 9, then 9 to the caster.
    /// </summary>
    static int ShareOfHealth(SSpellParams cast) =>
        (int)MathF.Ceiling(cast.Func(0) / 100f * (cast.from?.Health ?? Player.Health));
}
