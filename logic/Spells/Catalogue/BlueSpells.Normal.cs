/*
 * Defines the normal-level blue cards and joins the blue cards of all three levels in All. An
 * entry is data plus an actionFunc, which gets the cast, reads the card's numbers with cast.Func
 * and returns one action or a list of them in the order written. Func takes either a position in
 * funcs or a key of funcDic, and the first argument of SelfBuff is a position in buffs, so
 * reordering one of these lists silently changes what a card does. The reinforced block states
 * only what differs from the base card, such as a cost, a cooltime or new numbers.
 */
using static MorvellanLogic.EDropType;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.ESpellType;
using static MorvellanLogic.SharedEffects;
using static MorvellanLogic.SpellId;
using static MorvellanLogic.SSpellInfo;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

/// <summary>The blue spells, one file for each <see cref="ESpellLevel"/>.</summary>
public static partial class BlueSpells
{
    /// <summary>
    /// Builds a new array on each read, with the cards in the order Normal, Rare, Boss, so a caller
    /// may change the result without touching the three fields, and one that reads it often should
    /// keep it. It has to stay a property: C# does not fix the order in which static fields of a
    /// partial class are initialized across its declarations, so a field could spread an array that
    /// is still null. Cards of a further level would have to be added here by hand.
    /// </summary>
    public static SSpellInfo[] All => [.. Normal, .. Rare, .. Boss];

    /// <summary>
    /// A reinforced funcs list repeats unchanged numbers to keep the positions, as EmergencyShield
    /// does with 1 and 3, while a reinforced funcDic names only the keys that change. EnergeShield
    /// shows this: with 2 yellow orbs it gives 5 + 1 * (2 + 0) = 7; reinforced, with 1 reinforced
    /// orb as well, 5 + 2 * (2 + 1) = 11, and an orb that is both yellow and reinforced counts
    /// twice. A number that falls on reinforcing can be a drawback that shrinks, such as the
    /// self-damage of PainfulShield, from 3 to 2.
    /// </summary>
    public static readonly SSpellInfo[] Normal =
    [
        new("Shield", Blue, "br", 1)
        {
            // Shield and EnergeShield are the only entries here that set a dropType, and the only
            // ones that leave out startingPool. The action passes Func(0) to SelfShield: 5, or 10
            // when reinforced, with cost and cooltime unchanged because new() is given neither.
            // Shield is granted through SelfShield and not SelfBuff, but its entry in buffs still
            // takes up a position, which is why EmergencyShield has to use SelfBuff(1) to reach
            // Retain.
            dropType = Start,
            min = 3,
            buffs = [EBuff.Shield],
            funcs = [Is(5)],
            actionFunc = cast => cast.SelfShield(cast.Func(0)),
            reinforced = new() { funcs = [Is(10)] },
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
        new("Reflect", Blue, "br", 3)
        {
            startingPool = true,
            tags = new() { [Tag.IceThron] = 5 },
            buffs = [EBuff.Reflect],
            funcs = [Is(5)],
            actionFunc = cast => cast.SelfBuff(0, cast.Func(0)),
            reinforced = new(cooltime: 2) { funcs = [Is(10)] },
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
            reinforced = new("by") { funcs = [Is(40), Is(1), Is(3)] },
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
        new("PureShield", Blue, "bb", 1)
        {
            startingPool = true,
            buffs = [EBuff.Shield],
            funcs = [Is(10)],
            actionFunc = cast => cast.SelfShield(cast.Func(0)),
            reinforced = new() { funcs = [Is(20)] },
        },
        new("EnergeShield", Blue, "by", 2)
        {
            dropType = Special,
            buffs = [EBuff.Shield],
            funcDic = new()
            {
                ["Base"] = Is(5),
                ["Yellow"] = _ => CountOrbs(orb => orb.type == EElement.Yellow),
                ["Ether"] = Is(0),
                ["Multiplier"] = Is(1),
            },
            actionFunc = cast =>
                cast.SelfShield(
                    cast.Func("Base")
                        + cast.Func("Multiplier") * (cast.Func("Yellow") + cast.Func("Ether"))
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
        new("Retain", Blue, "bb", Once)
        {
            startingPool = true,
            tags = new() { [Tag.Frost] = 5, [Tag.Extinction] = 1 },
            buffs = [EBuff.Retain],
            funcs = [Is(3)],
            actionFunc = cast => cast.SelfBuff(0, cast.Func(0)),
            reinforced = new() { funcs = [Is(6)] },
        },
        new("IceThronDefenseA", Blue, "br", 2)
        {
            startingPool = true,
            tags = new() { [Tag.IceThron] = 5 },
            buffs = [EBuff.Reflect, EBuff.Shield],
            funcs = [Is(6), Is(2)],
            actionFunc = cast => [cast.SelfShield(cast.Func(0)), cast.SelfBuff(0, cast.Func(1))],
            reinforced = new() { funcs = [Is(12), Is(4)] },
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
        new("WaterPowerDefenseC", Blue, "bb", 3)
        {
            startingPool = true,
            tags = new() { [Tag.WaterPower] = 5, [Tag.Armor] = 5 },
            buffs = [EBuff.Armor, EBuff.MagicResist, EBuff.Shield],
            funcs = [Is(2), Is(2)],
            actionFunc = cast => [cast.SelfBuff(0, cast.Func(0)), cast.SelfBuff(1, cast.Func(1))],
            reinforced = new() { funcs = [Is(4), Is(4)] },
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
        new(ExtinctionDefenseA, Blue, "b", 2)
        {
            startingPool = true,
            tags = new() { [Tag.Extinction] = 5 },
            buffs = [EBuff.Shield],
            funcs = [Is(9)],
            actionFunc = cast => cast.SelfShield(cast.Func(0)),
            reinforced = new() { funcs = [Is(19)] },
        },
        new("MoneyDefense", Blue, "bb", 2)
        {
            startingPool = true,
            tags = new() { [Tag.Gold] = 5 },
            buffs = [EBuff.Shield],
            funcs = [Is(6), Is(100), Is(2)],
            actionFunc = cast => cast.SelfShield(MoreByGold(cast)),
            reinforced = new() { funcs = [Is(6), Is(50), Is(2)] },
        },
    ];
}
