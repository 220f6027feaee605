/*
 * Defines red spells built around MagicPower and Poisoned, the buff that this code treats as fire.
 * Two of them answer their own hits through onAfterAttackAction, and others choose or check
 * burning targets through Burning. Wildfire, the action of IgniteAttackG, is the involved one: its
 * waves share a captured targets array, and a wave ends by replacing that array, which tells the
 * next one whether to go on. Marks gives it a picture from before and after, to notice a wave that
 * changed nothing.
 */
using static MorvellanLogic.EDropType;
using static MorvellanLogic.ESpellType;
using static MorvellanLogic.ETarget;
using static MorvellanLogic.SSpellInfo;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

static class FireSpells
{
    /// <summary>
    /// Repeat count for the waves after the first, and the bound that makes Wildfire end even while
    /// the fire still does harm. Once targets is empty, the repeats that remain yield empty
    /// actions.
    /// </summary>
    const int MostWaves = 100;

    /// <summary>
    /// IgniteAttackD adds the highest fire among its targets times Func(0) - 1, so a highest of 6
    /// adds 6, or 12 reinforced, and no fire at all fails the condition. IgniteAttackB leaves Count
    /// out of its reinforced funcDic and relies on the base value of 2. IgniteAttackE calls Burning
    /// inside Redefine, and IgniteAttackF inside a condition, so both look at the fire when those
    /// lambdas run and not when the card's actions are built.
    /// </summary>
    public static readonly SSpellInfo[] All =
    [
        new("FirePowerAttackA", Red, "rrr", 3)
        {
            // The hook of FirePowerAttackA checks IsCauseOf so that hits from other sources give
            // nothing, and LostHealth so that a hit which costs no health gives nothing either. A
            // hit that passes both grants 2 MagicPower, or 3 reinforced.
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
                    .Redefine(_ => [.. Burning(cast.to).Select(Hexes.Burn)])
                    .SetRepeatCount(cast.Func(0)),
            reinforced = new(cooltime: 2) { funcs = [Is(5)] },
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
        new("IgniteAttackG", Red, "rry", Once)
        {
            dropType = Top,
            max = 1,
            tags = new() { [Tag.Ignite] = 5, [Tag.Extinction] = 1 },
            buffs = [EBuff.Poisoned],
            effectList = new() { ["Attack"] = "Attack_BossSpell_IgniteAttackG" },
            funcDic = new() { ["PoisonAmount"] = Is(4) },
            actionFunc = Wildfire,
            reinforced = new("ry", 3) { funcDic = new() { ["PoisonAmount"] = Is(6) } },
        },
    ];

    /// <summary>
    /// A null array yields no one. The query is lazy and looks at the buffs again on each pass, so
    /// a caller that needs a fixed picture must copy it into an array, as Wave does.
    /// </summary>
    static IEnumerable<Character> Burning(Character[]? targets) =>
        (targets ?? []).Where(target => target.GetBuff(EBuff.Poisoned, -1) > 0);

    /// <summary>
    /// Wave upon wave adds fire and lets all of it burn, for as long as it finds something to burn.
    /// </summary>
    static SAction Wildfire(SSpellParams cast)
    {
        // Shared by the waves through capture: the last step of a wave assigns it and the Redefine
        // lambda reads it. An empty array is the signal to stop. The first wave skips that test,
        // because it has to light targets that do not burn yet.
        var targets = cast.to ?? [];
        return
        [
            Wave(),
            SAction.Redefine(_ => targets is [] ? [] : Wave()).SetRepeatCount(MostWaves),
        ];

        // Order matters: new fire is added first, then the targets are burned, and only then is
        // the result judged. With two unlit targets the first wave gives each 4 fire and burns
        // neither; both are now burning, so the next wave adds 4 more and burns them.
        SAction Wave()
        {
            // Copied before this wave's fire is added, so a target lit by this wave first burns in
            // the next. The marks taken here leave out the Poisoned amount, which the wave itself
            // raises and which would make each wave look like progress. If someone burned and no
            // mark moved, targets is emptied; otherwise those still present and burning go on.
            Character[] burning = [.. Burning(targets)];
            var before = Marks(burning);
            return
            [
                SAction.Buff(cast.from, cast.Buff(0), cast.Func("PoisonAmount"), targets),
                new SAction(SAction.EType.Custom) { from = cast.from, to = targets }.SetEffect(
                    cast.Effect("Attack")
                ),
                .. burning.Select(Hexes.Burn),
                SAction.Custom(_ =>
                    targets =
                        burning is not [] && before.SequenceEqual(Marks(burning))
                            ? []
                            : [.. Burning(targets).Where(target => target.IsPresent)]
                ),
            ];
        }
    }

    /// <summary>what a fire leaves its marks on</summary>
    static (int, int, int, int)[] Marks(Character[] burning) =>
        Array.ConvertAll(
            burning,
            target =>
                (
                    target.Health,
                    target.Shield,
                    target.GetBuff(EBuff.Immune, -1),
                    target.GetBuff(EBuff.AbsoluteBarrier, -1)
                )
        );
}
