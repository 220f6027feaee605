/*
 * Defines a group of spells as data: each entry gives a colour, an orb cost, a cooldown, the
 * numbers of the spell and a function that turns a cast into an SAction. The numbers are functions
 * too, looked up through SSpellParams.Func by index or by name, so they follow the caster's shield
 * and buffs, the orbs in SpellBookCharacter and the counters in CombatData at the time of the
 * call. Building an action and performing it are separate moments: arguments are fixed when
 * actionFunc runs, while lambdas given to Custom or SetCondition read the state later. The helpers
 * below the table hold formulas that entries refer to.
 */
using static MorvellanLogic.EDropType;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.ESpellType;
using static MorvellanLogic.SSpellInfo;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

/// <summary>
/// A spell added here also needs its name in SpellDef, or GetKey answers KEY_UNKNOWN for it. The
/// order of the entries does not decide the keys; the name lists in SpellDef do. Number functions
/// may be called without a caster or a spell book, so the helpers answer 0 for a missing shield or
/// missing orbs instead of failing.
/// </summary>
static class ShadowSpells
{
    /// <summary>
    /// Positions in funcs and buffs are a contract with actionFunc: in FullLightArmor, SelfBuff(1,
    /// ...) means Retain because it stands second, so reordering either list changes the spell. A
    /// reinforced entry states only what differs; its funcs lists are written out in full, while
    /// its funcDic names only the changed numbers. Halves and quarters round down: with 15 shield,
    /// ShieldExplosion deals 7 and takes 7, or 3 when reinforced. That loss is worked out when the
    /// step runs, the damage when the action is built. MagicMirror likewise fixes its stacks first,
    /// so 9 shield gives 9 Illumination although 4 shield is then removed.
    /// </summary>
    public static readonly SSpellInfo[] All =
    [
        new("IceBall", Red, "rb", 2)
        {
            // The damage is Base + Multiplier * (Blue + Ether). With 3 blue orbs the plain form
            // deals 7 + 1 * (3 + 0) = 10, since its Ether is fixed at 0. Reinforced, with 2 of all
            // orbs being reinforced, it deals 7 + 2 * (3 + 2) = 17. Ether ignores colour, so a
            // reinforced blue orb counts under both names and adds 4. EnergeShield uses the same
            // formula for shield, with base 5 and yellow orbs.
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
        new("ShieldExplosion", Red, "rbb", 3)
        {
            dropType = Mid,
            startingPool = true,
            tags = new() { [Tag.Shield] = 5 },
            buffs = [EBuff.Shield],
            funcDic = new()
            {
                ["Damage"] = cast => Shield(cast) / 2,
                ["ShieldLost"] = cast => Shield(cast) / 2,
            },
            actionFunc = cast =>
                [
                    cast.Attack(cast.Func("Damage")),
                    SAction.Custom(_ => cast.from?.Shield -= cast.Func("ShieldLost")),
                ],
            reinforced = new("rb", 2)
            {
                funcDic = new() { ["ShieldLost"] = cast => Shield(cast) / 4 },
            },
        },
        new("ShadowCleavage", Red, "ry", 3)
        {
            dropType = Top,
            max = 1,
            tags = new() { [Tag.Extinction] = 5 },
            effectList = new() { ["Attack"] = "Attack_BossSpell_ShadowSplit" },
            funcs = [Is(12), Is(2)],
            actionFunc = cast =>
                [
                    cast.Attack(cast.Func(0)).SetEffect(cast.Effect("Attack")),
                    SAction.SpellRevive(
                        cast.from,
                        SPECIFIC,
                        ESpellSelectFilter.CanbeZero,
                        999,
                        cast.CardsOf("ShadowSlash")
                    ),
                    SAction
                        .SpellNew(
                            cast.from,
                            SPECIFIC,
                            ESpellSelectFilter.CanbeZero,
                            1,
                            "ShadowSlash"
                        )
                        .SetRepeatCount(cast.Func(1)),
                ],
            reinforced = new(cooltime: 2) { funcs = [Is(20), Is(3)] },
        },
        new("ShadowSlash", Red, "r", Once)
        {
            startingPool = true,
            tags = new() { [Tag.Extinction] = 5 },
            funcs = [Is(8)],
            actionFunc = cast => cast.Attack(cast.Func(0)),
            reinforced = new() { funcs = [Is(18)] },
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
        new("MagicMirror", Yellow, "yybb", 5)
        {
            dropType = Top,
            max = 1,
            tags = new() { [Tag.Shield] = 5, [Tag.Concentration] = 3 },
            buffs = [EBuff.Illumination, EBuff.Shield],
            actionFunc = cast =>
                SAction
                    .Concatenate(
                        cast.SelfBuff(0, Shield(cast)),
                        SAction.Custom(_ => cast.from?.Shield -= Shield(cast) / 2)
                    )
                    .SetCondition(_ => Shield(cast) > 0),
            reinforced = new()
            {
                actionFunc = cast =>
                    cast.SelfBuff(0, Shield(cast)).SetCondition(light => light.value > 0),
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
        new("RainbowHit", Red, "rrby", 2)
        {
            dropType = Top,
            max = 1,
            tags = new() { [Tag.Shield] = 5, [Tag.Concentration] = 3 },
            buffs = [EBuff.Shield, EBuff.Illumination],
            effectList = new() { ["Attack"] = "Attack_BossSpell_RainbowHit" },
            funcs = [Is(10), WithHalfOfShield, Is(2)],
            actionFunc = cast => cast.Attack(cast.Func(1)).SetEffect(cast.Effect("Attack")),
            reinforced = new("rby") { funcs = [Is(15), WithHalfOfShield, Is(3)] },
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
        new("MoonLight", Yellow, "yyy", Once)
        {
            dropType = Top,
            max = 1,
            tags = new() { [Tag.Concentration] = 3, [Tag.Extinction] = 1 },
            buffs = [EBuff.LightSource, EBuff.MagicResist],
            funcDic = new()
            {
                ["Amount"] = Is(14),
                ["Rate"] = Is(40),
                ["Final"] = WithShareOfBuff,
            },
            actionFunc = cast => cast.SelfBuff(0, cast.Func("Final")),
            reinforced = new("yy")
            {
                funcDic = new() { ["Amount"] = Is(21), ["Rate"] = Is(60) },
            },
        },
        new("PurpleAttack", Red, "rp", 2)
        {
            dropType = Mid,
            startingPool = true,
            tags = new() { [Tag.Passive] = 2 },
            funcs = [MoreByPassives(5), Is(2)],
            actionFunc = cast => cast.Attack(cast.Func(0)),
            reinforced = new() { funcs = [MoreByPassives(8), Is(4)] },
        },
        new("PurpleShield", Blue, "bp", 2)
        {
            dropType = Mid,
            startingPool = true,
            tags = new() { [Tag.Passive] = 2 },
            buffs = [EBuff.Shield],
            funcs = [MoreByPassives(3), Is(2)],
            actionFunc = cast => cast.SelfShield(cast.Func(0)),
            reinforced = new() { funcs = [MoreByPassives(6), Is(4)] },
        },
        new("PurpleIllumination", Yellow, "yp", 2)
        {
            dropType = Mid,
            tags = new() { [Tag.Concentration] = 3, [Tag.Passive] = 2 },
            buffs = [EBuff.Illumination],
            funcs = [MoreByPassives(4), Is(2)],
            actionFunc = cast => cast.SelfBuff(0, cast.Func(0)),
            reinforced = new() { funcs = [MoreByPassives(7), Is(4)] },
        },
    ];

    /// <summary>
    /// Reads the shield anew on each call, so a call inside a Custom step sees what earlier steps
    /// left, while a call in an argument sees the shield at the time the action is built.
    /// </summary>
    static int Shield(SSpellParams cast) => cast.from?.Shield ?? 0;

    /// <summary>
    /// Takes its base from the number at index 0, so it has to stand at another index; at index 0
    /// it would call itself without end. RainbowHit keeps it at index 1 and attacks with Func(1).
    /// The half rounds down: with 7 shield the plain form deals 10 + 3 = 13 and the reinforced one
    /// 15 + 3 = 18.
    /// </summary>
    static int WithHalfOfShield(SSpellParams cast) => cast.Func(0) + Shield(cast) / 2;

    /// <summary>
    /// Counts afresh on each call and keeps nothing. Without a spell book the result is 0, which
    /// leaves IceBall at its base of 7 and EnergeShield at 5.
    /// </summary>
    static int CountOrbs(Func<SElement, bool> fits) =>
        SpellBookCharacter.Instance?.AllElements.Count(fits) ?? 0;

    /// <summary>the second number for every passive spell that was cast in this fight</summary>
    static Func<SSpellParams, int> MoreByPassives(int basis) =>
        cast => cast.Func(1) * CombatData.GetUsedSpellCount(Passive) + basis;

    /// <summary>
    /// The caller's filter gives the colour, and the reinforced forms add the Reinforced flag;
    /// ExceptTop is joined on here so that both summoning spells share that limit. The number of
    /// cards is the spell's number at index 0, 2 for the plain forms and 3 for the reinforced ones,
    /// so a spell that uses this helper must keep its count there.
    /// </summary>
    static SAction SummonPapers(SSpellParams cast, ESpellSelectFilter filter) =>
        SAction.SpellNew(cast.from, RANDOM, filter | ESpellSelectFilter.ExceptTop, cast.Func(0));

    /// <summary>the amount, and a share of what the caster has of the second buff</summary>
    internal static int WithShareOfBuff(SSpellParams cast) =>
        cast.Func("Amount") + (int)MathF.Ceiling(cast.Held(1) * cast.Func("Rate") / 100f);

    /// <summary>
    /// Relies on the layout of the calling spell: the buff to gain at index 0 of buffs and the
    /// stacks per orb at index 0 of funcs. With 3 grey orbs, Incineration gives 3 * 2 = 6
    /// Illumination, or 3 * 4 = 12 when reinforced, and removes those 3 orbs. With no grey orb the
    /// buff step is still built, with value 0, while the condition skips the removal.
    /// </summary>
    internal static SAction BurnGreyOrbs(SSpellParams cast)
    {
        // Counted once, so that the stacks gained, the number of orbs removed and the condition
        // all rest on the same figure, even if the orbs change before the steps run.
        int grey = CountOrbs(orb => orb.type == EElement.Grey);
        return
        [
            cast.SelfBuff(0, grey * cast.Func(0)),
            SAction
                .ElementDel(cast.from, EElement.Grey, grey, false, EElementCont.All)
                .SetCondition(_ => grey > 0),
        ];
    }
}
