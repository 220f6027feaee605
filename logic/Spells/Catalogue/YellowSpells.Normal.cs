using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.ESpellType;
using static MorvellanLogic.ETarget;
using static MorvellanLogic.SharedEffects;
using static MorvellanLogic.SpellId;
using static MorvellanLogic.SSpellInfo;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

/// <summary>The yellow spells, one file for each <see cref="ESpellLevel"/>.</summary>
public static partial class YellowSpells
{
    public static SSpellInfo[] All => [.. Normal, .. Rare, .. Boss];

    public static readonly SSpellInfo[] Normal =
    [
        new("Illumination", Yellow, "yy", 1)
        {
            startingPool = true,
            tags = new() { [Tag.Concentration] = 3 },
            buffs = [EBuff.Illumination],
            funcs = [Is(6)],
            actionFunc = cast => cast.SelfBuff(0, cast.Func(0)),
            reinforced = new() { funcs = [Is(11)] },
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
        new("ReflectedLight", Yellow, "yyy", 3)
        {
            tags = new() { [Tag.Draw] = 1, [Tag.Concentration] = 3 },
            buffs = [EBuff.Illumination],
            funcs = [Is(0), cast => cast.Func(0) + cast.CountOwned(EElement.Yellow)],
            actionFunc = cast => cast.SelfBuff(0, cast.Func(1)),
            reinforced = new("yy", 1),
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
            actionFunc = cast => IlluminatePerIntention(cast, EEnemyActionType.Attack),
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
            actionFunc = cast => IlluminatePerIntention(cast, EEnemyActionType.Shield),
            reinforced = new(cooltime: 1)
            {
                funcDic = new() { ["Final"] = cast => cast.Func("Amount") + cast.Held(1) },
            },
        },
        new("SummonRedPapers", Yellow, "yr", Once)
        {
            startingPool = true,
            tags = new() { [Tag.Extinction] = 1 },
            funcs = [Is(2)],
            actionFunc = cast => SummonPapers(cast, ESpellSelectFilter.Red),
            reinforced = new()
            {
                funcs = [Is(3)],
                actionFunc = cast =>
                    SummonPapers(cast, ESpellSelectFilter.Red | ESpellSelectFilter.Reinforced),
            },
        },
        new("SummonBluePapers", Yellow, "yb", Once)
        {
            startingPool = true,
            tags = new() { [Tag.Extinction] = 1 },
            funcs = [Is(2)],
            actionFunc = cast => SummonPapers(cast, ESpellSelectFilter.Blue),
            reinforced = new()
            {
                funcs = [Is(3)],
                actionFunc = cast =>
                    SummonPapers(cast, ESpellSelectFilter.Blue | ESpellSelectFilter.Reinforced),
            },
        },
        new("Incineration", Yellow, "yr", Once)
        {
            tags = new()
            {
                [Tag.Concentration] = 3,
                [Tag.Draw] = 1,
                [Tag.Extinction] = 1,
            },
            buffs = [EBuff.Illumination],
            trait = ESpellTrait.Unblindable,
            funcs = [Is(2)],
            actionFunc = BurnGreyOrbs,
            reinforced = new() { funcs = [Is(4)] },
        },
        new("FirePowerBuffA", Yellow, "yr", 2)
        {
            tags = new() { [Tag.FirePower] = 4 },
            buffs = [EBuff.MagicPower],
            funcs = [_ => CombatData.GetUsedSpellCountTurn(Red)],
            actionFunc = cast => GainIfAny(cast, cast.Func(0)),
            reinforced = new("y"),
        },
        new("WaterPowerBuffA", Yellow, "yb", 2)
        {
            tags = new() { [Tag.WaterPower] = 5 },
            buffs = [EBuff.MagicResist],
            funcs = [_ => CombatData.GetUsedSpellCountTurn(Blue)],
            actionFunc = cast => GainIfAny(cast, cast.Func(0)),
            reinforced = new("y"),
        },
        new(ExtinctionBuffA, Yellow, "y", 2)
        {
            startingPool = true,
            tags = new() { [Tag.Extinction] = 5 },
            buffs = [EBuff.Illumination],
            funcs = [Is(9)],
            actionFunc = cast => cast.SelfBuff(0, cast.Func(0)),
            reinforced = new() { funcs = [Is(19)] },
        },
        new("InattentiveBuffB", Yellow, "yy", 2)
        {
            startingPool = true,
            target = ENEMYCAMP,
            tags = new() { [Tag.Inattentive] = 5 },
            buffs = [EBuff.Inattentive],
            funcs = [Is(6)],
            actionFunc = cast => cast.TargetBuff(0, cast.Func(0)),
            reinforced = new("y") { funcs = [Is(9)] },
        },
        new("InattentiveBuffC", Yellow, "yr", 3)
        {
            startingPool = true,
            target = ENEMYCAMP,
            tags = new() { [Tag.Inattentive] = 5 },
            buffs = [EBuff.Inattentive],
            funcs = [Is(8)],
            actionFunc = cast =>
                SAction.Buff(
                    cast.from,
                    cast.Buff(0),
                    cast.Func(0),
                    cast.Intending(EEnemyActionType.Attack, cast.to)
                ),
            reinforced = new("y") { funcs = [Is(12)] },
        },
        new("MoneyIllumination", Yellow, "yy", 2)
        {
            startingPool = true,
            tags = new() { [Tag.Gold] = 5 },
            buffs = [EBuff.Illumination],
            funcs = [Is(7), Is(100), Is(2)],
            actionFunc = cast => cast.SelfBuff(0, MoreByGold(cast)),
            reinforced = new() { funcs = [Is(7), Is(50), Is(2)] },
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
    ];

    /// <summary>Gives Illumination for each enemy with this intention, then draws orbs.</summary>
    static SAction IlluminatePerIntention(SSpellParams cast, EEnemyActionType intention) =>
        [
            cast.SelfBuff(0, cast.Func("Final") * cast.CountIntending(intention)),
            cast.Draw(cast.Func("Draw")),
        ];

    static SAction SummonPapers(SSpellParams cast, ESpellSelectFilter filter) =>
        SAction.SpellNew(cast.from, RANDOM, filter | ESpellSelectFilter.ExceptTop, cast.Func(0));
}
