/*
 * Defines a further set of red, blue and yellow cards in the same table form, many of them with
 * named numbers in funcDic in place of numbered slots. A named number may be computed from others
 * by calling cast.Func again, so a reinforced form can replace one input and the totals follow.
 * Effects are assembled by actionFunc when the card is evaluated, and whatever must wait until the
 * effect runs sits in a lambda given to SetCondition, Custom or Redefine. The helpers at the end
 * count shield, cooling cards and gold, and TossACoin builds the one effect whose branch is drawn
 * by chance.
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
/// The difference between arguments and lambdas decides when a value is read. Amounts such as
/// cast.Func("Total") are plain arguments, fixed while the action is being built, so later steps in
/// the same list don't alter them. ShieldIgnoreAttackD needs this: its damage counts the Piercing
/// held before SetBuff(0, 0) removes it. With 2 Piercing the base form deals 30 + 10 * 2 = 50, the
/// reinforced one 50 + 15 * 2 = 80. A name that a reinforced funcDic leaves out, such as "Total"
/// here, is expected to come from the base.
/// </summary>
static class LaterSpells
{
    /// <summary>
    /// RestorationOfLight spends at most 60 Illumination and rounds the healing up: 10 held is
    /// spent whole and heals 4 at a Base of 3, or 5 at the reinforced Base of 2. The float cast
    /// keeps the fraction for Ceiling. BerserkerAttackC adds its last attack when the health rate
    /// is strictly below half, and a missing caster makes that comparison false. GoldBuffB needs
    /// strictly more gold than its cost, so exactly 30 isn't enough in the base form. PowerUp sets
    /// its buff with SetBuff, where most cards here add with SelfBuff: a RoundCounter of 4 gives
    /// 40, or 80 reinforced.
    /// </summary>
    public static readonly SSpellInfo[] All =
    [
        new("DefaultScaldAttack", Red, "rrb", 2)
        {
            // Both forms attack for 1, so reinforcing raises the Wounded from 4 to 6 and shortens
            // the string "rrb" to "rb", and leaves the damage as it was. The amounts follow the
            // slot order: Func(0) is the damage and Func(1) the amount of buffs[0].
            dropType = Start,
            max = 1,
            tags = new() { [Tag.IgnoreShield] = 5 },
            buffs = [EBuff.Wounded],
            funcs = [Is(1), Is(4)],
            actionFunc = cast => [cast.Attack(cast.Func(0)), cast.TargetBuff(0, cast.Func(1))],
            reinforced = new("rb") { funcs = [Is(1), Is(6)] },
        },
        new("ShieldIgnoreAttackD", Red, "rrrbb", 4)
        {
            dropType = Top,
            max = 1,
            target = ENEMYCAMP,
            tags = new() { [Tag.IgnoreShield] = 5 },
            buffs = [EBuff.Piercing, EBuff.Shield],
            effectList = new() { ["Attack"] = "Attack_BossSpell_ShieldIgnoreD" },
            funcDic = new()
            {
                ["Base"] = Is(30),
                ["PerBuff"] = Is(10),
                ["Total"] = cast => cast.Func("Base") + cast.Func("PerBuff") * cast.Held(0),
            },
            actionFunc = cast =>
                [
                    cast.Attack(cast.Func("Total"), Direct | Pierce)
                        .SetEffect(cast.Effect("Attack")),
                    cast.SetBuff(0, 0).SetCondition(_ => cast.Held(0) > 0),
                ],
            reinforced = new("rrbb")
            {
                funcDic = new() { ["Base"] = Is(50), ["PerBuff"] = Is(15) },
            },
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
                funcs = [Is(50)],
                actionFunc = cast =>
                {
                    // Func(1) runs HalfOfShield, which looks at the shield as it is at that
                    // moment, so the half is taken once and used for both the loss and the gain.
                    // Reading it inside the Custom lambda and again for the buff could give two
                    // different numbers. With 41 shield the half is 20, which leaves 21 shield and
                    // grants 20 Reflect. The base form sets the shield to 0 and grants the same
                    // 20. The reinforced funcs list gives slot 0 alone, so slot 1 has to come from
                    // the base.
                    int half = cast.Func(1);
                    return [SAction.Custom(_ => cast.from?.Shield -= half), cast.SelfBuff(0, half)];
                },
            },
        },
        new("InattentiveBuffD", Yellow, "yyrr", Once)
        {
            dropType = Top,
            max = 1,
            target = ENEMY,
            tags = new() { [Tag.Inattentive] = 5 },
            buffs = [EBuff.Inattentive, EBuff.MagicPower],
            funcDic = new()
            {
                ["Amount"] = Is(100),
                ["Rate"] = Is(280),
                ["Final"] = ShadowSpells.WithShareOfBuff,
            },
            actionFunc = cast => cast.TargetBuff(0, cast.Func("Final")),
            reinforced = new("yyr")
            {
                funcDic = new() { ["Amount"] = Is(150), ["Rate"] = Is(420) },
            },
        },
        new("BerserkerAttackC", Red, "rr", 1)
        {
            dropType = Top,
            max = 1,
            tags = new() { [Tag.Berserker] = 5 },
            effectList = new() { ["Attack"] = "Attack_BossSpell_BerserkerAttack" },
            funcs = [Is(60), Is(4), Is(50), Is(60)],
            actionFunc = cast =>
                [
                    cast.Attack(cast.Func(0)),
                    cast.SelfAttack(cast.Func(1)),
                    cast.Attack(cast.Func(3))
                        .SetEffect(cast.Effect("Attack"))
                        .SetCondition(_ => cast.from?.HealthRate < cast.Func(2) / 100f),
                ],
            reinforced = new() { funcs = [Is(100), Is(3), Is(50), Is(100)] },
        },
        new("CoolTimeDefenseB", Blue, "by", Once)
        {
            dropType = Top,
            max = 1,
            tags = new() { [Tag.Cooltime] = 5 },
            funcs = [CountCooling, Is(0)],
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
            reinforced = new("b") { funcs = [CountCooling, Is(3)] },
        },
        new("GoldBuffB", Yellow, "yrb", Once)
        {
            dropType = Top,
            max = 1,
            tags = new() { [Tag.Gold] = 5 },
            buffs = [EBuff.Retain, EBuff.Shield],
            funcDic = new()
            {
                ["Cost"] = Is(30),
                ["Damage"] = Is(50),
                ["Repeat"] = Is(2),
                ["Shield"] = Is(80),
                ["Retain"] = Is(4),
            },
            conditionFunc = cast => PlayerJourney.Gold > cast.Func("Cost"),
            actionFunc = TossACoin,
            reinforced = new()
            {
                funcDic = new()
                {
                    ["Cost"] = Is(10),
                    ["Repeat"] = Is(3),
                    ["Shield"] = Is(120),
                    ["Retain"] = Is(6),
                },
            },
        },
        new("IceWall", Blue, "by", 2)
        {
            dropType = Mid,
            startingPool = true,
            tags = new() { [Tag.WaterPower] = 5 },
            buffs = [EBuff.Shield, EBuff.MagicResist, EBuff.Retain],
            funcs = [Is(0), Is(2), Is(1)],
            actionFunc = cast => [cast.SelfShield(cast.Func(0)), cast.SelfBuff(2, cast.Func(2))],
            reinforced = new() { funcs = [Is(0), Is(3), Is(2)] },
        },
        new("MoneyAttack", Red, "rr", 2)
        {
            startingPool = true,
            tags = new() { [Tag.Gold] = 5 },
            funcs = [Is(8), Is(100), Is(2)],
            actionFunc = cast => cast.Attack(MoreByGold(cast)),
            reinforced = new() { funcs = [Is(8), Is(50)] },
        },
        new("MoneyDefense", Blue, "bb", 2)
        {
            startingPool = true,
            tags = new() { [Tag.Gold] = 5 },
            buffs = [EBuff.Shield],
            funcs = [Is(6), Is(100), Is(2)],
            actionFunc = cast => cast.SelfShield(MoreByGold(cast)),
            reinforced = new() { funcs = [Is(6), Is(50)] },
        },
        new("MoneyIllumination", Yellow, "yy", 2)
        {
            startingPool = true,
            tags = new() { [Tag.Gold] = 5 },
            buffs = [EBuff.Illumination],
            funcs = [Is(7), Is(100), Is(2)],
            actionFunc = cast => cast.SelfBuff(0, MoreByGold(cast)),
            reinforced = new() { funcs = [Is(7), Is(50)] },
        },
        new("FirstAid", Yellow, "yy", Once)
        {
            startingPool = true,
            tags = new() { [Tag.Health] = 5 },
            buffs = [EBuff.Regeneration],
            funcs = [Is(2)],
            actionFunc = cast => cast.SelfBuff(0, cast.Func(0)),
            reinforced = new() { funcs = [Is(4)] },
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
        new("CrossCounter", Red, "rry", 2)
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
        new("TranscendentMeditation", Yellow, "yyrb", Once)
        {
            dropType = Top,
            tags = new()
            {
                [Tag.FirePower] = 1,
                [Tag.WaterPower] = 1,
                [Tag.Concentration] = 3,
            },
            buffs = [EBuff.MagicPower, EBuff.MagicResist, EBuff.LightSource],
            funcDic = new()
            {
                ["MagicPower"] = cast => cast.Held(0),
                ["MagicResist"] = cast => cast.Held(1),
                ["Times"] = Is(2),
                ["LightSource"] = cast =>
                    cast.Func("Times") * (cast.Func("MagicPower") + cast.Func("MagicResist")),
            },
            actionFunc = cast => cast.SelfBuff(2, cast.Func("LightSource")),
            reinforced = new("yrb") { funcDic = new() { ["Times"] = Is(3) } },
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
    /// Integer division rounds down, so 41 gives 20 and 1 gives 0; without a caster the result is
    /// 0. MoreByGold below relies on the same rounding, and its order matters: dividing before
    /// multiplying counts whole steps of gold. MoneyDefense with 250 gold gives 6 + 2 * 2 = 10
    /// shield, and 6 + 5 * 2 = 16 when the reinforced form lowers the step to 50. The step,
    /// Func(1), must not be zero, or the division throws. CountCooling adds slot 1 to the blue
    /// cards cooling, so with 2 of them the reinforced CoolTimeDefenseB draws 5.
    /// </summary>
    static int HalfOfShield(SSpellParams cast) => (cast.from?.Shield ?? 0) / 2;

    /// <summary>the blue cards that cool, and as many more as the second number says</summary>
    static int CountCooling(SSpellParams cast) => cast.CardsCooling(Blue).Length + cast.Func(1);

    /// <summary>
    /// the first number, and the third for each time that the gold holds the second
    /// </summary>
    static int MoreByGold(SSpellParams cast) =>
        cast.Func(0) + PlayerJourney.Gold / cast.Func(1) * cast.Func(2);

    /// <summary>
    /// It falls when the spell takes effect, so that looking at the card does not turn it over.
    /// </summary>
    static SAction TossACoin(SSpellParams cast)
    {
        // These two locals carry the result from the Custom step to the Redefine step. The lambdas
        // capture them, so each call of TossACoin has its own pair, and the starting values hold
        // until Custom runs. The order of the list is therefore binding: were Redefine to run
        // before Custom, it would find isHeads still false and give the shield whatever the toss.
        // Redefine takes a lambda because the choice between attack and defense can't be made
        // while the list is being built.
        Character? target = null;
        bool isHeads = false;
        return
        [
            SAction.Gold(cast.from, -cast.Func("Cost")),
            SAction.Custom(_ =>
            {
                // A roll below .5 is heads and leads to the attack: 50 damage, repeated 2 times,
                // or 3 when reinforced, since that form leaves "Damage" out. Otherwise the caster
                // gets 80 shield and 4 Retain, or 120 and 6. The target is picked in this same
                // step, whichever way the toss goes. Heads without a target yields an empty
                // action, and the cost has been charged by then, because the gold step stands
                // first in the list.
                isHeads = Player.Random("황금의힘") < .5f;
                target = cast.from?.RandomTarget;
            }),
            SAction.Redefine(_ =>
                !isHeads
                    ? [cast.SelfShield(cast.Func("Shield")), cast.SelfBuff(0, cast.Func("Retain"))]
                : target == null ? []
                : SAction
                    .Attack(cast.from, cast.Func("Damage"), Direct, target)
                    .SetRepeatCount(cast.Func("Repeat"))
                    .SetRandomTarget()
            ),
        ];
    }
}
