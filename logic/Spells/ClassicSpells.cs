/*
 * Defines red, blue and yellow spells as data, together with the formulas that some of them need.
 * An entry holds its numbers in funcs, and its actionFunc turns the SSpellParams of a cast into
 * one SAction or a list of them, reading the numbers back with cast.Func(position). A formula such
 * as MoreWhenHurt sits in funcs beside plain numbers and calls cast.Func itself, so one position
 * can be worked out from others during the same cast. The table keeps no state of a fight: the
 * caster, the targets and a card's growth are reached through the cast.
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
/// The helpers depend on fixed positions in funcs: PerRedOrb and MoreShield read 0, MoreWhenHurt
/// reads 0, 1 and 3, and HideUnderGlass reads 0 and 1. A formula must not read the position it
/// stands on, or it would call itself without end. HideUnderGlass multiplies health before it
/// divides, because 50 / 100 in whole numbers is 0: a caster with 45 health pays 45 * 50 / 100 =
/// 22. That price comes from the health at the time the actions are built, and without a caster the
/// result is an empty action.
/// </summary>
static class ClassicSpells
{
    /// <summary>
    /// Some reinforced lists are shorter than the base list, so the positions left out must still
    /// be found in the base entry. BloodyAttack relies on this: its reinforced funcs give 32 and 6,
    /// while MoreWhenHurt at 2 and the step of 10 at 3 stay. A caster who has lost 25 health hits
    /// for 21 + 4 * 2 = 29, or 32 + 6 * 2 = 44 reinforced. RedIllumination and BlueIllumination
    /// change just their colours and cooldown. In GrowingFlame the hit reads cast.Grown before Grow
    /// is called, so a cast does not profit from its own growth.
    /// </summary>
    public static readonly SSpellInfo[] All =
    [
        new("Fireball", Red, "rr", 1)
        {
            // Fireball and Shield are the two entries here with dropType Start and a min. An entry
            // that leaves out target, dropType, min or max keeps the default of SSpellInfo, so a
            // missing line has a meaning too: Fireball names no target, while BigFireball sets
            // ENEMYCAMP. Fireball passes its 7, or 12 reinforced, to a single Attack.
            // MultipleAttack sets a repeat count as well, which makes 6 * 3 = 18 before anything
            // alters the hits, or 8 * 4 = 32 reinforced. Prepare multiplies its draw by the
            // enemies that intend to attack, so three of them give 3 and none gives 0.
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
        new("Shield", Blue, "br", 1)
        {
            dropType = Start,
            min = 3,
            buffs = [EBuff.Shield],
            funcs = [Is(5)],
            actionFunc = cast => cast.SelfShield(cast.Func(0)),
            reinforced = new() { funcs = [Is(10)] },
        },
        new("MultipleAttack", Red, "rrr", 3)
        {
            dropType = Mid,
            startingPool = true,
            funcs = [Is(6), Is(3)],
            actionFunc = cast => cast.Attack(cast.Func(0)).SetRepeatCount(cast.Func(1)),
            reinforced = new(cooltime: 2) { funcs = [Is(8), Is(4)] },
        },
        new("BigFireball", Red, "rrrr", 3)
        {
            target = ENEMYCAMP,
            funcs = [Is(20)],
            actionFunc = cast => cast.Attack(cast.Func(0)),
            reinforced = new("rrr", 2) { funcs = [Is(30)] },
        },
        new("AtomicBomb", Red, "rrrr", 5)
        {
            dropType = Top,
            max = 1,
            tags = new() { [Tag.FirePower] = 4 },
            buffs = [EBuff.MagicPower],
            effectList = new() { ["Attack"] = "Attack_BossSpell_SpiritBomb" },
            funcs = [Is(4), PerRedOrb, Is(5)],
            actionFunc = cast =>
                [
                    cast.Attack(cast.Func(1)).SetEffect(cast.Effect("Attack")),
                    cast.SelfBuff(0, cast.Func(2)),
                ],
            reinforced = new("rrrrr") { funcs = [Is(8), PerRedOrb, Is(10)] },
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
        new("BreakAttack", Red, "rbr", 2)
        {
            dropType = Top,
            target = ENEMYCAMP,
            buffs = [EBuff.Shield],
            funcs = [Is(9), Is(40)],
            actionFunc = cast => cast.Attack(cast.Func(0), Direct | Break),
            reinforced = new("rb") { funcs = [Is(13), Is(50)] },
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
        new("PainfulAttack", Red, "ryr", 2)
        {
            startingPool = true,
            tags = new() { [Tag.Berserker] = 5 },
            funcs = [Is(30), Is(3)],
            actionFunc = cast => [cast.Attack(cast.Func(0)), cast.SelfAttack(cast.Func(1))],
            reinforced = new("ry") { funcs = [Is(42), Is(2)] },
        },
        new("BloodyAttack", Red, "rrry", 3)
        {
            dropType = Mid,
            startingPool = true,
            tags = new() { [Tag.Berserker] = 5 },
            funcs = [Is(21), Is(4), MoreWhenHurt, Is(10)],
            actionFunc = cast => cast.Attack(cast.Func(2)),
            reinforced = new("rry", 2) { funcs = [Is(32), Is(6)] },
        },
        new("Armor", Blue, "bb", 3)
        {
            startingPool = true,
            tags = new() { [Tag.Armor] = 5 },
            buffs = [EBuff.Armor],
            funcs = [Is(4)],
            actionFunc = cast => cast.SelfBuff(0, cast.Func(0)),
            reinforced = new(cooltime: 2) { funcs = [Is(6)] },
        },
        new("ShieldAmplification", Blue, "bbb", 5)
        {
            dropType = Mid,
            tags = new() { [Tag.Shield] = 5 },
            buffs = [EBuff.Retain, EBuff.Shield],
            funcs = [Is(2), MoreShield, Is(2)],
            actionFunc = cast => [cast.SelfShield(cast.Func(1)), cast.SelfBuff(0, cast.Func(2))],
            reinforced = new(cooltime: 4) { funcs = [Is(3), MoreShield, Is(3)] },
        },
        new("Barricade", Blue, "bbb", Once)
        {
            dropType = Top,
            max = 1,
            tags = new() { [Tag.Frost] = 5, [Tag.Extinction] = 1 },
            buffs = [EBuff.Retain, EBuff.Shield],
            funcs = [Is(4), Is(40)],
            actionFunc = cast => [cast.SelfShield(cast.Func(1)), cast.SelfBuff(0, cast.Func(0))],
            reinforced = new("bb") { funcs = [Is(6), Is(60)] },
        },
        new("AbsoluteBarrier", Blue, "by", Once)
        {
            dropType = Top,
            max = 1,
            buffs = [EBuff.AbsoluteBarrier],
            funcs = [Is(1), Is(50)],
            actionFunc = HideUnderGlass,
            reinforced = new() { funcs = [Is(2)] },
        },
        new("Reflect", Blue, "br", 3)
        {
            startingPool = true,
            tags = new() { [Tag.IceThron] = 5 },
            buffs = [EBuff.Reflect],
            funcs = [Is(5)],
            actionFunc = cast => cast.SelfBuff(0, cast.Func(0)),
            reinforced = new(cooltime: 2) { funcs = [Is(10)] },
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
            reinforced = new(cooltime: 1) { funcs = [Is(12)] },
        },
        new("EmergencyShield", Blue, "bby", 3)
        {
            startingPool = true,
            tags = new() { [Tag.Frost] = 5, [Tag.Extinction] = 1 },
            buffs = [EBuff.Shield, EBuff.Retain],
            funcs = [Is(30), Is(1), Is(3)],
            actionFunc = cast =>
                [
                    cast.SelfShield(cast.Func(0)),
                    cast.SelfBuff(1, cast.Func(1)),
                    SAction.ElementAdd(
                        cast.from,
                        EElement.Grey,
                        cast.Func(2),
                        false,
                        EElementCont.Used
                    ),
                ],
            reinforced = new("by") { funcs = [Is(40)] },
        },
        new("FrozenShield", Blue, "byy", 3)
        {
            startingPool = true,
            tags = new() { [Tag.Cooltime] = 5 },
            buffs = [EBuff.Shield],
            funcs = [Is(12), Is(2)],
            actionFunc = cast =>
                [
                    cast.SelfShield(cast.Func(0)),
                    SAction.Cooling(
                        cast.from,
                        SELECT,
                        ESpellSelectFilter.Blue | ESpellSelectFilter.CanbeZero,
                        cast.Func(1),
                        1,
                        cast.Itself
                    ),
                ],
            reinforced = new("by") { funcs = [Is(16), Is(3)] },
        },
        new("PainfulShield", Blue, "byb", 2)
        {
            startingPool = true,
            tags = new() { [Tag.Berserker] = 5 },
            buffs = [EBuff.Shield],
            funcs = [Is(24), Is(3)],
            actionFunc = cast => [cast.SelfShield(cast.Func(0)), cast.SelfAttack(cast.Func(1))],
            reinforced = new("by") { funcs = [Is(33), Is(2)] },
        },
        new("BloodyShield", Blue, "bbby", 3)
        {
            dropType = Mid,
            tags = new() { [Tag.Berserker] = 5 },
            buffs = [EBuff.Shield],
            funcs = [Is(17), Is(4), MoreWhenHurt, Is(10)],
            actionFunc = cast => cast.SelfShield(cast.Func(2)),
            reinforced = new("bby") { funcs = [Is(26), Is(6)] },
        },
        new("Illumination", Yellow, "yy", 1)
        {
            startingPool = true,
            tags = new() { [Tag.Concentration] = 3 },
            buffs = [EBuff.Illumination],
            funcs = [Is(6)],
            actionFunc = cast => cast.SelfBuff(0, cast.Func(0)),
            reinforced = new() { funcs = [Is(11)] },
        },
        new("Heal", Yellow, "yyy", Once)
        {
            dropType = Mid,
            tags = new() { [Tag.Health] = 2, [Tag.Extinction] = 1 },
            funcs = [Is(5)],
            actionFunc = cast => cast.SelfHeal(cast.Func(0)),
            reinforced = new("yy") { funcs = [Is(8)] },
        },
        new("DoubleRed", Yellow, "yyr", 3)
        {
            dropType = Mid,
            buffs = [EBuff.DoubleRed],
            funcs = [Is(1)],
            actionFunc = cast => cast.SelfBuff(0, cast.Func(0)),
            reinforced = new("yr") { funcs = [Is(2)] },
        },
        new("RedIllumination", Yellow, "yrr", 3)
        {
            tags = new() { [Tag.Concentration] = 3, [Tag.Draw] = 1 },
            buffs = [EBuff.Illumination],
            funcs =
            [
                Is(0),
                Is(1),
                cast => cast.Func(0) + cast.Func(1) * cast.CountOwned(EElement.Red),
            ],
            actionFunc = cast => cast.SelfBuff(0, cast.Func(2)),
            reinforced = new("yr", 1),
        },
        new("BlueIllumination", Yellow, "ybb", 3)
        {
            tags = new() { [Tag.Concentration] = 3, [Tag.Draw] = 1 },
            buffs = [EBuff.Illumination],
            funcs =
            [
                Is(0),
                Is(1),
                cast => cast.Func(0) + cast.Func(1) * cast.CountOwned(EElement.Blue),
            ],
            actionFunc = cast => cast.SelfBuff(0, cast.Func(2)),
            reinforced = new("yb", 1),
        },
        new("Revive", Yellow, "yry", Once)
        {
            dropType = Mid,
            tags = new() { [Tag.Extinction] = 5 },
            funcs = [Is(2)],
            actionFunc = cast =>
                SAction.SpellRevive(
                    cast.from,
                    SELECT,
                    ESpellSelectFilter.None,
                    cast.Func(0),
                    cast.Itself
                ),
            reinforced = new("yr") { funcs = [Is(3)] },
        },
        new("Cooltime", Yellow, "yb", 2)
        {
            tags = new() { [Tag.Cooltime] = 5 },
            funcs = [Is(3)],
            actionFunc = cast =>
                SAction.Cooling(cast.from, SELECT, ESpellSelectFilter.None, cast.Func(0), 1),
            reinforced = new(cooltime: 1) { funcs = [Is(5)] },
        },
        new("PiercingPower", Yellow, "yr", 3)
        {
            startingPool = true,
            tags = new() { [Tag.IgnoreShield] = 5 },
            buffs = [EBuff.Piercing],
            funcs = [Is(5)],
            actionFunc = cast => cast.SelfBuff(0, cast.Func(0)),
            reinforced = new() { funcs = [Is(10)] },
        },
    ];

    /// <summary>at the price of a share of the caster's health</summary>
    internal static SAction HideUnderGlass(SSpellParams cast) =>
        cast.from is { } caster
            ? [cast.SelfBuff(0, cast.Func(0)), cast.SelfAttack(caster.Health * cast.Func(1) / 100)]
            : [];

    /// <summary>
    /// Stands at position 1 of AtomicBomb and scales the number at 0: with 3 red orbs the hit is 4
    /// * 3 = 12, or 8 * 3 = 24 reinforced, and without red orbs it is 0. The reinforced list names
    /// the formula again because a list cannot skip a position on its way to the 10 at position 2.
    /// MoreShield is used in the same way by ShieldAmplification, but returns only the gain: a
    /// shield of 10 grows by 10 at factor 2 and by 20 at factor 3, while a missing caster or an
    /// empty shield gives 0.
    /// </summary>
    static int PerRedOrb(SSpellParams cast) => cast.Func(0) * cast.CountOwned(EElement.Red);

    /// <summary>
    /// The shield as many times as the first number says, less the one that is there.
    /// </summary>
    static int MoreShield(SSpellParams cast) => (cast.from?.Shield ?? 0) * (cast.Func(0) - 1);

    /// <summary>
    /// the first number, and the second for each full step of lost health, which the fourth gives
    /// </summary>
    static int MoreWhenHurt(SSpellParams cast) =>
        cast.Func(0) + cast.Func(1) * ((cast.from?.LostHealth ?? 0) / cast.Func(3));

    /// <summary>
    /// Decides whether PredatoryAttack withholds its heal. It is called from the lambda given to
    /// SetCondition and not while the list is built, when the attack has not yet struck and the
    /// targets would still count as left. A target counts only if it is not null, is present and
    /// has health above 0. With two present targets at 0 and 5 health the result is true and the
    /// heal is held back; at 0 and 0 it is false and the heal of 6, or 9 reinforced, may go ahead.
    /// A null or empty array gives false as well, since a null result compared with true is false.
    /// </summary>
    static bool IsAnyLeft(Character[]? targets) =>
        targets?.Any(target => target is { IsPresent: true, Health: > 0 }) == true;
}
