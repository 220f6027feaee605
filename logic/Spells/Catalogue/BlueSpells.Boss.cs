/*
 * Defines the blue boss-level cards as data: cost, limits, tags, buffs, numbers and effect. When a
 * card is cast, its actionFunc reads numbers through cast.Func and returns the actions to run.
 * Those reads happen while the action list is being built, so amounts taken from the fight, such
 * as the caster's shield, are fixed before the actions change it. The two helpers at the end
 * compute such amounts for the entries, which use them as funcs.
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
    /// Each entry here is a Once card with dropType Top and max 1. Numbers that depend on the fight
    /// are written as functions, for example the one that reads CombatData.LostShield: a plain
    /// value would be read once, when this array is created, and stay the same for each later cast.
    /// </summary>
    public static readonly SSpellInfo[] Boss =
    [
        new("Barricade", Blue, "bbb", Once)
        {
            // Positions matter: Func(0) is the Retain amount and Func(1) the shield, so a cast
            // gives 40 shield and 4 Retain, or 60 and 6 when reinforced.
            dropType = Top,
            max = 1,
            tags = new() { [Tag.Frost] = 5, [Tag.Extinction] = 1 },
            buffs = [EBuff.Retain, EBuff.Shield],
            funcs = [Is(4), Is(40)],
            actionFunc = cast => [cast.SelfShield(cast.Func(1)), cast.SelfBuff(0, cast.Func(0))],
            reinforced = new("bb") { funcs = [Is(6), Is(60)] },
        },
        new(AbsoluteBarrier, Blue, "by", Once)
        {
            dropType = Top,
            max = 1,
            buffs = [EBuff.AbsoluteBarrier],
            funcs = [Is(1), Is(50)],
            actionFunc = BarrierForHealth,
            reinforced = new() { funcs = [Is(2), Is(50)] },
        },
        new("RegressionShield", Blue, "bbry", Once)
        {
            dropType = Top,
            max = 1,
            tags = new() { [Tag.Frost] = 5, [Tag.Extinction] = 1 },
            buffs = [EBuff.Retain, EBuff.Shield],
            funcs = [_ => CombatData.LostShield, Is(2)],
            actionFunc = cast =>
                [
                    cast.SelfShield(cast.Func(0)).SetCondition(shield => shield.value > 0),
                    cast.SelfBuff(0, cast.Func(1)),
                ],
            reinforced = new("bry") { funcs = [_ => CombatData.LostShield, Is(5)] },
        },
        new("FullLightArmor", Blue, "bbb", Once)
        {
            dropType = Top,
            max = 1,
            tags = new()
            {
                [Tag.Frost] = 5,
                [Tag.Armor] = 5,
                [Tag.Extinction] = 1,
            },
            buffs = [EBuff.Armor, EBuff.Retain],
            funcs = [Is(12), Is(3)],
            actionFunc = cast => [cast.SelfBuff(0, cast.Func(0)), cast.SelfBuff(1, cast.Func(1))],
            reinforced = new("bb") { funcs = [Is(15), Is(5)] },
        },
        new("IceThronDefenseC", Blue, "bbrr", Once)
        {
            dropType = Top,
            max = 1,
            tags = new() { [Tag.IceThron] = 5 },
            buffs = [EBuff.Reflect, EBuff.Shield],
            funcs = [Is(100), HalfOfShield],
            actionFunc = cast =>
                [SAction.Custom(_ => cast.from?.Shield = 0), cast.SelfBuff(0, cast.Func(1))],
            reinforced = new("bbr")
            {
                funcs = [Is(50), HalfOfShield],
                actionFunc = cast =>
                {
                    // Half is computed once, so the shield lost and the Reflect gained are equal:
                    // 21 shield gives 10 Reflect and leaves 11. The unreinforced action sets the
                    // shield to 0 for the same 10.
                    int half = cast.Func(1);
                    return [SAction.Custom(_ => cast.from?.Shield -= half), cast.SelfBuff(0, half)];
                },
            },
        },
        new("CoolTimeDefenseB", Blue, "by", Once)
        {
            dropType = Top,
            max = 1,
            tags = new() { [Tag.Cooltime] = 5 },
            funcs = [CountCooling],
            actionFunc = cast =>
                [
                    SAction.Cooling(
                        cast.from,
                        SPECIFIC,
                        ESpellSelectFilter.CanbeZero,
                        9999,
                        cast.Func(0),
                        cast.CardsCooling(Blue)
                    ),
                    cast.Draw(cast.Func(0)),
                ],
            reinforced = new("b") { funcs = [static cast => CountCooling(cast) + 3] },
        },
    ];

    /// <summary>
    /// Integer division rounds down, so 15 shield gives 7; a missing caster counts as 0.
    /// </summary>
    static int HalfOfShield(SSpellParams cast) => (cast.from?.Shield ?? 0) / 2;

    /// <summary>
    /// Evaluated before the Cooling action runs, so cards that it makes ready still count for the
    /// draw. With 2 blue cards cooling the draw is 2, or 2 + 3 = 5 when reinforced.
    /// </summary>
    static int CountCooling(SSpellParams cast) => cast.CardsCooling(Blue).Length;
}
