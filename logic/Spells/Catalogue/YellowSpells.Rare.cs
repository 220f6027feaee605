/*
 * Defines a set of yellow spells as data, where an entry joins a name, colour letters, a cooldown
 * or Once, and numbers to the function that turns a cast into an SAction. Building the table plays
 * nothing; actionFunc runs later and reads its numbers back through cast.Func, by position in
 * funcs or by key in funcDic. The two methods below the table serve IceThronBuffA as its action
 * and CoolTimeBuffA as its hook after cooling. That hook answers only to a cooling its own card
 * caused: removed turns of 3, 0 and 2 become two Heating actions on the card, of 3 and 2.
 */
using static MorvellanLogic.EDropType;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.ESpellType;
using static MorvellanLogic.SharedEffects;
using static MorvellanLogic.SSpellInfo;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

public static partial class YellowSpells
{
    /// <summary>
    /// Buffs are addressed by position too, so reordering a buffs list changes what the SelfBuff
    /// calls do. A reinforced block may name only what changes: PowerUp gives just Times there, and
    /// TotalRate and RoundCounter must still come from the base entry. In round 4 that makes 4 * 10
    /// = 40, or 80 reinforced. RoundCounter is a lambda so that it is read at the cast and not
    /// frozen when the table is built. RestorationOfLight with 7 Illumination spends all 7 and
    /// heals 7 / 3 rounded up, 3, or 4 reinforced; with 100 it spends 60 and heals 20 or 30.
    /// </summary>
    public static readonly SSpellInfo[] Rare =
    [
        new("Heal", Yellow, "yyy", Once)
        {
            // Heal, DoubleRed and Revive stand with the same values in ClassicSpells.All, so a new
            // number here does not reach the entries there. Heal shows the plainest path: Func(0)
            // yields 5, SelfHeal takes it, and the reinforced card yields 8 through the same
            // actionFunc.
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
        new("ReleaseBlind", Yellow, "yb", 2)
        {
            dropType = Mid,
            trait = ESpellTrait.Unblindable,
            funcs = [Is(2)],
            actionFunc = cast =>
                SAction.SpellAllow(
                    cast.from,
                    SELECT,
                    ESpellSelectFilter.None,
                    SAction.FromTo(1, cast.Func(0))
                ),
            reinforced = new() { funcs = [Is(4)] },
        },
        new("PurpleIllumination", Yellow, "yp", 2)
        {
            dropType = Mid,
            tags = new() { [Tag.Concentration] = 3, [Tag.Passive] = 2 },
            buffs = [EBuff.Illumination],
            funcDic = new() { ["Base"] = Is(4) },
            funcs = [MoreByPassives, Is(2)],
            actionFunc = cast => cast.SelfBuff(0, cast.Func(0)),
            reinforced = new()
            {
                funcDic = new() { ["Base"] = Is(7) },
                funcs = [MoreByPassives, Is(4)],
            },
        },
        new("IceThronBuffA", Yellow, "yb", 4)
        {
            dropType = Mid,
            tags = new() { [Tag.IceThron] = 5, [Tag.Concentration] = 1 },
            buffs = [EBuff.Illumination, EBuff.Reflect],
            funcs = [Is(50)],
            actionFunc = TurnIlluminationIntoReflect,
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
            funcs = [Is(7), Is(2), ShareOfGold],
            actionFunc = cast => PayGoldFor(cast, gold => cast.SelfBuff(0, gold)),
            reinforced = new() { funcs = [Is(10), Is(3), ShareOfGold] },
        },
        new("RisingLight", Yellow, "y", 2)
        {
            dropType = Mid,
            tags = new() { [Tag.Concentration] = 5 },
            buffs = [EBuff.Illumination, EBuff.LightSource],
            funcDic = new() { ["Illumination"] = Is(3), ["LightSource"] = Is(2) },
            actionFunc = cast =>
                [
                    cast.SelfBuff(0, cast.Func("Illumination")),
                    cast.SelfBuff(1, cast.Func("LightSource")),
                ],
            reinforced = new()
            {
                funcDic = new() { ["Illumination"] = Is(6), ["LightSource"] = Is(3) },
            },
        },
        new("PowerUp", Yellow, "yyrb", Once)
        {
            dropType = Mid,
            tags = new() { [Tag.Concentration] = 5 },
            buffs = [EBuff.PowerUp],
            funcDic = new()
            {
                ["RoundCounter"] = _ => CombatData.RoundCounter,
                ["Times"] = Is(10),
                ["TotalRate"] = cast => cast.Func("RoundCounter") * cast.Func("Times"),
            },
            actionFunc = cast => cast.SetBuff(0, cast.Func("TotalRate")),
            reinforced = new() { funcDic = new() { ["Times"] = Is(20) } },
        },
        new("RestorationOfLight", Yellow, "yy", Once)
        {
            dropType = Mid,
            tags = new() { [Tag.Concentration] = 3, [Tag.Health] = 2 },
            buffs = [EBuff.Illumination],
            funcDic = new()
            {
                ["Max"] = Is(60),
                ["Base"] = Is(3),
                ["Heal"] = Is(1),
                ["Consume"] = cast => Math.Min(cast.Held(0), cast.Func("Max")),
                ["Amount"] = cast =>
                    (int)MathF.Ceiling(cast.Func("Consume") / (float)cast.Func("Base")),
            },
            actionFunc = cast =>
                [
                    cast.SelfBuff(0, -cast.Func("Consume")),
                    cast.SelfHeal(cast.Func("Amount") * cast.Func("Heal")),
                ],
            reinforced = new() { funcDic = new() { ["Base"] = Is(2) } },
        },
    ];

    /// <summary>
    /// Relies on the order of buffs in IceThronBuffA, with Illumination at 0 and Reflect at 1;
    /// swapping them would turn the exchange around. The same amount is added to one and taken from
    /// the other, and the condition drops the whole exchange when there is nothing to convert.
    /// </summary>
    static SAction TurnIlluminationIntoReflect(SSpellParams cast)
    {
        // Func(0) is a percentage, and dividing by 100f keeps the fraction that whole numbers
        // would lose. Rounding goes up, so 7 Illumination at 50 gives 3.5 and then 4, and a single
        // point still converts. At 100 all 7 are exchanged. The amount is fixed here, before
        // either buff changes.
        int light = (int)MathF.Ceiling(cast.Func(0) / 100f * cast.Held(0));
        return SAction
            .Concatenate(cast.SelfBuff(1, light), cast.SelfBuff(0, -light))
            .SetCondition(_ => light > 0);
    }

    /// <summary>Adds the cooldown that this card removed from other cards to its own.</summary>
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
