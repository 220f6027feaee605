using static MorvellanLogic.EDropType;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.ESpellType;
using static MorvellanLogic.ETarget;
using static MorvellanLogic.SSpellInfo;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

static class LightSpells
{
    static readonly EElement[] colours =
    [
        EElement.Red,
        EElement.Blue,
        EElement.Yellow,
        EElement.Purple,
    ];

    public static readonly SSpellInfo[] All =
    [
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
                    cast.Draw(cast.Func(2)).SetCondition(_ => !HoldsRed),
                ],
            reinforced = new() { funcs = [Is(7), Is(2), Is(2)] },
        },
        new("LastShot", Red, "rrrby", Once)
        {
            dropType = Top,
            tags = new() { [Tag.Extinction] = 1 },
            effectList = new() { ["Attack"] = "Attack_BossSpell_LastShot" },
            funcs = [Is(12), HalfOfRedCards, Is(3)],
            actionFunc = cast =>
                [
                    cast.Attack(cast.Func(0))
                        .SetRepeatCount(cast.Func(1))
                        .SetEffect(cast.Effect("Attack")),
                    SAction.Heating(
                        cast.from,
                        SPECIFIC,
                        ESpellSelectFilter.None,
                        cast.Func(2),
                        0,
                        cast.Cards
                    ),
                ],
            reinforced = new("rrby") { funcs = [Is(20), HalfOfRedCards, Is(2)] },
        },
        new("LightShot", Red, "rryy", 3)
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
            reinforced = new("rrb", 2) { funcs = [Is(10)] },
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
        new("ShieldOfLight", Blue, "bbyy", 3)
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
        new("Refreshment", Yellow, "y", Once)
        {
            dropType = Top,
            max = 1,
            tags = new() { [Tag.Draw] = 1, [Tag.Extinction] = 1 },
            funcs = [Is(2)],
            actionFunc = cast =>
                SAction.Draw(
                    cast.from,
                    cast.Func(0),
                    ETimeLimit.NOW,
                    MorvellanCoreUtil.MaxItem(colours, cast.CountOwned)
                ),
            reinforced = new() { funcs = [Is(3)] },
        },
        new("ReflectedLight", Yellow, "yyy", 3)
        {
            tags = new() { [Tag.Draw] = 1, [Tag.Concentration] = 3 },
            buffs = [EBuff.Illumination],
            funcs = [Is(0), cast => cast.Func(0) + cast.CountOwned(EElement.Yellow)],
            actionFunc = cast => cast.SelfBuff(0, cast.Func(1)),
            reinforced = new("yy", 1),
        },
        new("Reinforce", Yellow, "yyyyy", Once)
        {
            dropType = Top,
            max = 1,
            tags = new() { [Tag.Extinction] = 1 },
            actionFunc = cast =>
                SAction.SpellReinforce(cast.from, RANDOM, ESpellSelectFilter.None, 999),
            reinforced = new("yyy"),
        },
        new("LightSource", Yellow, "yrb", 3)
        {
            startingPool = true,
            tags = new() { [Tag.Concentration] = 3 },
            buffs = [EBuff.LightSource],
            funcs = [Is(8)],
            actionFunc = cast => cast.SelfBuff(0, cast.Func(0)),
            reinforced = new("yb", 2) { funcs = [Is(12)] },
        },
        new("AttackResponse", Yellow, "yr", 3)
        {
            startingPool = true,
            tags = new() { [Tag.Draw] = 1 },
            buffs = [EBuff.Illumination, EBuff.MagicResist],
            funcDic = new()
            {
                ["Amount"] = Is(5),
                ["Draw"] = Is(1),
                ["Final"] = cast => cast.Func("Amount"),
            },
            actionFunc = cast => Respond(cast, EEnemyActionType.Attack),
            reinforced = new(cooltime: 1)
            {
                funcDic = new() { ["Final"] = cast => cast.Func("Amount") + cast.Held(1) },
            },
        },
        new("DefenseResponse", Yellow, "yb", 3)
        {
            startingPool = true,
            tags = new() { [Tag.Draw] = 1 },
            buffs = [EBuff.Illumination, EBuff.MagicPower],
            funcDic = new()
            {
                ["Amount"] = Is(5),
                ["Draw"] = Is(1),
                ["Final"] = cast => cast.Func("Amount"),
            },
            actionFunc = cast => Respond(cast, EEnemyActionType.Shield),
            reinforced = new(cooltime: 1)
            {
                funcDic = new() { ["Final"] = cast => cast.Func("Amount") + cast.Held(1) },
            },
        },
        new("BlueLight", Yellow, "yyb", 3)
        {
            dropType = Top,
            tags = new() { [Tag.Concentration] = 3 },
            buffs = [EBuff.Illumination, EBuff.Shield],
            funcs =
            [
                cast => Half(MorvellanCoreUtil.MaxOrDefault(cast.Enemies, enemy => enemy.Shield)),
            ],
            actionFunc = cast => cast.SelfBuff(0, cast.Func(0)),
            reinforced = new("yb")
            {
                funcs = [cast => Half(cast.Enemies.Sum(enemy => enemy.Shield))],
            },
        },
        new("PureAttack", Red, "rr", 1)
        {
            startingPool = true,
            funcs = [Is(12)],
            actionFunc = cast => cast.Attack(cast.Func(0)),
            reinforced = new() { funcs = [Is(24)] },
        },
        new("PureShield", Blue, "bb", 1)
        {
            startingPool = true,
            buffs = [EBuff.Shield],
            funcs = [Is(10)],
            actionFunc = cast => cast.SelfShield(cast.Func(0)),
            reinforced = new() { funcs = [Is(20)] },
        },
    ];

    static int AfterRedSpells(SSpellParams cast) => cast.Grown + 1;

    static bool HoldsRed => SpellBookCharacter.Instance?.Red > 0;

    static int HalfOfRedCards(SSpellParams cast) =>
        Half(cast.Cards.Count(card => card.Info.type == Red));

    /// <summary>rounded up</summary>
    static int Half(int whole) => (whole + 1) / 2;

    /// <summary>light for each enemy that is about to do this</summary>
    static SAction Respond(SSpellParams cast, EEnemyActionType intention) =>
        [
            cast.SelfBuff(0, cast.Func("Final") * cast.CountIntending(intention)),
            cast.Draw(cast.Func("Draw")),
        ];
}
