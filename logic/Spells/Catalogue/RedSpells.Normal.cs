/*
 * Defines the basic red spells and joins them with the other two red tables into All. Each entry
 * keeps its numbers in funcs or funcDic and its behaviour in actionFunc, which turns a cast into
 * one action or an ordered list. Some spells also carry an actionUnit, whose handlers react to
 * later events such as a hit or another cast, and return an empty list when the event does not
 * concern them. A reinforced block supplies the stronger numbers for the same actionFunc, so both
 * sets must offer the indexes and keys that it reads.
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

/// <summary>The red spells, one file for each <see cref="ESpellLevel"/>.</summary>
public static partial class RedSpells
{
    /// <summary>
    /// Builds a new array on every read, in the order Normal, Rare, Boss, so replacing an element
    /// of the result leaves the three tables alone; a caller that reads it often should keep the
    /// result. It has to stay a computed property: the three fields are initialised in different
    /// parts of a partial class, and C# does not define the order between those parts. As a static
    /// field, All could be initialised while one of them was still null, and spreading null throws.
    /// </summary>
    public static SSpellInfo[] All => [.. Normal, .. Rare, .. Boss];

    /// <summary>
    /// GrowingFlame reads Grown before it grows, so successive casts deal 6, 9, 12. IceBall deals 7
    /// + 1 * (3 + 0) = 10 with 3 blue orbs; reinforced, with 2 reinforced orbs as well, 7 + 2 * (3
    /// + 2) = 17, and a reinforced blue orb counts in both terms. Hit handlers first check
    /// IsCauseOf so that they ignore other cards' attacks. FirePowerAttackA also needs LostHealth
    /// above 0, so a hit that costs no health gives no MagicPower, while IgniteAttackB poisons
    /// regardless. ScaldAttackE compares with true because a null target list yields null, which
    /// then means no second attack.
    /// </summary>
    public static readonly SSpellInfo[] Normal =
    [
        new("Fireball", Red, "rr", 1)
        {
            // Start marks this entry and DefaultScaldAttack, and Special marks IceBall; the other
            // entries in this table leave dropType at its default, unlike the Rare and Boss
            // tables, where each entry sets it. The reinforced block here passes neither a letter
            // string nor a cooltime and changes only the damage, from 7 to 12. Where a spell
            // should also change those, the constructor arguments do it, as in new("rrr", 2) for
            // BigFireball or new(cooltime: 1) for MagicSpear. Index 0 is the only number this
            // actionFunc reads, so both lists need just one entry.
            dropType = Start,
            min = 3,
            funcs = [Is(7)],
            actionFunc = cast => cast.Attack(cast.Func(0)),
            reinforced = new() { funcs = [Is(12)] },
        },
        new("MagicSpear", Red, "rb", 2)
        {
            startingPool = true,
            tags = new() { [Tag.IgnoreShield] = 5 },
            buffs = [EBuff.Shield],
            funcs = [Is(8)],
            actionFunc = cast => cast.Attack(cast.Func(0), Direct | Pierce),
            reinforced = new(cooltime: 1) { funcs = [Is(16)] },
        },
        new("BigFireball", Red, "rrrr", 3)
        {
            target = ENEMYCAMP,
            funcs = [Is(20)],
            actionFunc = cast => cast.Attack(cast.Func(0)),
            reinforced = new("rrr", 2) { funcs = [Is(30)] },
        },
        new("SpearofLonginus", Red, "rrb", 3)
        {
            startingPool = true,
            target = ENEMYCAMP,
            tags = new() { [Tag.IgnoreShield] = 5 },
            buffs = [EBuff.Shield],
            funcs = [Is(12)],
            actionFunc = cast => cast.Attack(cast.Func(0), Direct | Pierce),
            reinforced = new("rb") { funcs = [Is(18)] },
        },
        new("GrowingFlame", Red, "ry", 2)
        {
            startingPool = true,
            max = 1,
            funcs = [Is(6), Is(3)],
            actionFunc = cast => [cast.Attack(cast.Func(0) + cast.Grown), cast.Grow(cast.Func(1))],
            reinforced = new(cooltime: 1) { funcs = [Is(9), Is(6)] },
        },
        new("AttackAndDraw", Red, "rry", 2)
        {
            startingPool = true,
            tags = new() { [Tag.Draw] = 1 },
            funcs = [Is(14), Is(1)],
            actionFunc = cast => [cast.Attack(cast.Func(0)), cast.Draw(cast.Func(1))],
            reinforced = new() { funcs = [Is(19), Is(2)] },
        },
        new("PainfulAttack", Red, "ryr", 2)
        {
            startingPool = true,
            tags = new() { [Tag.Berserker] = 5 },
            funcs = [Is(30), Is(3)],
            actionFunc = cast => [cast.Attack(cast.Func(0)), cast.SelfAttack(cast.Func(1))],
            reinforced = new("ry") { funcs = [Is(42), Is(2)] },
        },
        new("RedFork", Red, "rr", 2)
        {
            max = 1,
            funcs = [AfterRedSpells, Is(2)],
            actionFunc = cast => cast.Attack(cast.Func(0)),
            actionUnit = new()
            {
                onSpellAction = (card, _, cast) =>
                    cast.info.type == Red ? card.Grow(card.Func(1)) : [],
            },
            reinforced = new() { funcs = [AfterRedSpells, Is(3)] },
        },
        new("OneTwoShot", Red, "rby", 3)
        {
            tags = new() { [Tag.Draw] = 1 },
            funcs = [Is(6), Is(2), Is(1)],
            actionFunc = cast =>
                [
                    cast.Attack(cast.Func(0)).SetRepeatCount(cast.Func(1)),
                    cast.Draw(cast.Func(2)).SetCondition(_ => !HasRedOrb),
                ],
            reinforced = new() { funcs = [Is(7), Is(2), Is(2)] },
        },
        new("PureAttack", Red, "rr", 1)
        {
            startingPool = true,
            funcs = [Is(12)],
            actionFunc = cast => cast.Attack(cast.Func(0)),
            reinforced = new() { funcs = [Is(24)] },
        },
        new("IceBall", Red, "rb", 2)
        {
            dropType = Special,
            funcDic = new()
            {
                ["Base"] = Is(7),
                ["Blue"] = _ => CountOrbs(orb => orb.type == EElement.Blue),
                ["Ether"] = Is(0),
                ["Multiplier"] = Is(1),
            },
            actionFunc = cast =>
                cast.Attack(
                    cast.Func("Base")
                        + cast.Func("Multiplier") * (cast.Func("Blue") + cast.Func("Ether"))
                ),
            reinforced = new()
            {
                funcDic = new()
                {
                    ["Ether"] = _ => CountOrbs(orb => orb.reinforced),
                    ["Multiplier"] = Is(2),
                },
            },
        },
        new(ShadowSlash, Red, "r", Once)
        {
            startingPool = true,
            tags = new() { [Tag.Extinction] = 5 },
            funcs = [Is(8)],
            actionFunc = cast => cast.Attack(cast.Func(0)),
            reinforced = new() { funcs = [Is(18)] },
        },
        new("FirePowerAttackA", Red, "rrr", 3)
        {
            startingPool = true,
            tags = new() { [Tag.FirePower] = 4 },
            buffs = [EBuff.MagicPower],
            funcs = [Is(14), Is(2)],
            actionFunc = cast => cast.Attack(cast.Func(0)),
            actionUnit = new()
            {
                onAfterAttackAction = (card, owner, hit) =>
                    card.IsCauseOf(hit.Trigger) && hit.LostHealth > 0
                        ? SAction.SelfBuff(owner, card.Buff(0), card.Func(1))
                        : [],
            },
            reinforced = new("rr") { funcs = [Is(21), Is(3)] },
        },
        new("IgniteAttackA", Red, "rrr", 2)
        {
            startingPool = true,
            tags = new() { [Tag.Ignite] = 5 },
            buffs = [EBuff.Poisoned],
            funcs = [Is(12), Is(4)],
            actionFunc = cast => [cast.Attack(cast.Func(0)), cast.TargetBuff(0, cast.Func(1))],
            reinforced = new("rr") { funcs = [Is(18), Is(6)] },
        },
        new("IgniteAttackB", Red, "rrr", 3)
        {
            startingPool = true,
            tags = new() { [Tag.Ignite] = 5 },
            buffs = [EBuff.Poisoned],
            funcDic = new()
            {
                ["Base"] = Is(4),
                ["Count"] = Is(2),
                ["PoisonAmount"] = Is(2),
            },
            actionFunc = cast => cast.Attack(cast.Func("Base")).SetRepeatCount(cast.Func("Count")),
            actionUnit = new()
            {
                onAfterAttackAction = (card, owner, hit) =>
                    card.IsCauseOf(hit.Trigger)
                        ? SAction.Buff(owner, card.Buff(0), card.Func("PoisonAmount"), hit.Target)
                        : [],
            },
            reinforced = new("rr")
            {
                funcDic = new() { ["Base"] = Is(6), ["PoisonAmount"] = Is(3) },
            },
        },
        new("IgniteAttackF", Red, "ryy", 3)
        {
            startingPool = true,
            tags = new() { [Tag.Ignite] = 5, [Tag.Draw] = 1 },
            buffs = [EBuff.Poisoned],
            funcs = [Is(8), Is(2)],
            actionFunc = cast =>
                [
                    cast.Attack(cast.Func(0)),
                    cast.Draw(cast.Func(1)).SetCondition(_ => Burning(cast.to).Any()),
                ],
            reinforced = new() { funcs = [Is(12), Is(3)] },
        },
        new("ScaldAttackA", Red, "rrr", 1)
        {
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
            conditionFunc = cast => IsLone(cast.Enemies),
            targetConditionFunc = (_, enemy) => enemy.Camp == null || IsLone(enemy.Camp.Characters),
            actionFunc = cast => cast.Attack(cast.Func(0)),
            reinforced = new(cooltime: 1) { funcs = [Is(28)] },
        },
        new(ExtinctionAttackB, Red, "r", 2)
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
            reinforced = new(cooltime: 1) { funcs = [Is(27), Is(1)] },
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
        new("DefaultScaldAttack", Red, "rrb", 2)
        {
            dropType = Start,
            max = 1,
            tags = new() { [Tag.IgnoreShield] = 5 },
            buffs = [EBuff.Wounded],
            funcs = [Is(1), Is(4)],
            actionFunc = cast => [cast.Attack(cast.Func(0)), cast.TargetBuff(0, cast.Func(1))],
            reinforced = new("rb") { funcs = [Is(1), Is(6)] },
        },
        new("MoneyAttack", Red, "rr", 2)
        {
            startingPool = true,
            tags = new() { [Tag.Gold] = 5 },
            funcs = [Is(8), Is(100), Is(2)],
            actionFunc = cast => cast.Attack(MoreByGold(cast)),
            reinforced = new() { funcs = [Is(8), Is(50), Is(2)] },
        },
    ];

    /// <summary>
    /// Gives RedFork's damage from what its own onSpellAction handler has accumulated: each red
    /// cast it is told about grows the card by Func(1). A card that has not grown deals 1; after
    /// three such casts it deals 3 * 2 + 1 = 7, or 3 * 3 + 1 = 10 if reinforced throughout. The
    /// step size must therefore stay at index 1, behind this formula at index 0. Casts of other
    /// types return an empty list and leave the damage as it was. Unlike GrowingFlame, attacking
    /// does not itself add growth in actionFunc.
    /// </summary>
    static int AfterRedSpells(SSpellParams cast) => cast.Grown + 1;

    /// <summary>Of monsters that die together, one falls after the other.</summary>
    static bool IsLone(Character[] monsters) =>
        monsters.Count(static monster => monster.Health > 0) < 2;

    /// <summary>
    /// Read inside the condition lambda of OneTwoShot, so the answer reflects the orbs at the
    /// moment the condition is checked, not when the action list is built. The spell draws only
    /// when this is false. With no SpellBookCharacter instance the comparison is null &gt; 0, which
    /// C# evaluates to false, so the code treats that case as having no red orb and the draw goes
    /// ahead. Because it is a static property that takes no cast, it describes the one current
    /// instance, whoever the caster is.
    /// </summary>
    static bool HasRedOrb => SpellBookCharacter.Instance?.Red > 0;
}
