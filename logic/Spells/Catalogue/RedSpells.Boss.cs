/*
 * Defines the red spells that drop as Top, together with the damage formulas and the wave loop
 * they need. When a spell is cast, its actionFunc reads numbers through cast.Func, by position in
 * funcs or by key in funcDic, and returns the actions to run in order. Formulas such as PerRedOrb
 * sit in the same list as the constants and read them back by index, so positions matter. Values
 * passed as arguments are fixed while the list is built, whereas lambdas given to SetCondition,
 * Redefine or Custom can read the state left by earlier actions.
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

public static partial class RedSpells
{
    /// <summary>
    /// Bounds the repeated step in IgniteInWaves, which follows a first wave built outside the
    /// repeat. Without a bound, targets that stay present and keep changing would keep the loop
    /// going.
    /// </summary>
    const int MaxWaves = 100;

    /// <summary>
    /// Reinforced funcs repeat unchanged formulas so that indexes stay valid, while a reinforced
    /// funcDic names only changed keys. ShieldIgnoreAttackD still reads Total when reinforced: with
    /// 3 Piercing it deals 30 + 10 * 3 = 60, or 50 + 15 * 3 = 95. Held(0) and SetBuff(0, 0) both
    /// mean buffs[0], so Piercing must stay first, and it is cleared only after the damage is
    /// computed. BerserkerAttackC tests the caster's health in a lambda listed after the
    /// self-damage; the comparison is strict, so a rate of exactly 0.5 gives no second attack, and
    /// neither does a null caster.
    /// </summary>
    public static readonly SSpellInfo[] Boss =
    [
        new("AtomicBomb", Red, "rrrr", 5)
        {
            // With 6 red orbs the attack deals 4 * 6 = 24 and the caster then gains 5 MagicPower;
            // reinforced, that is 8 * 6 = 48 and 10. The action reads index 1, the product, and
            // never index 0 directly. The buff comes after the attack in the list, so this hit is
            // resolved first.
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
        new(BreakAttack, Red, "rbr", 2)
        {
            dropType = Top,
            target = ENEMYCAMP,
            buffs = [EBuff.Shield],
            funcs = [Is(9), Is(40)],
            actionFunc = cast => cast.Attack(cast.Func(0), Direct | Break),
            reinforced = new("rb") { funcs = [Is(13), Is(50)] },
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
                        cast.CardsOf(ShadowSlash)
                    ),
                    SAction
                        .SpellNew(cast.from, SPECIFIC, ESpellSelectFilter.CanbeZero, 1, ShadowSlash)
                        .SetRepeatCount(cast.Func(1)),
                ],
            reinforced = new(cooltime: 2) { funcs = [Is(20), Is(3)] },
        },
        new(RainbowHit, Red, "rrby", 2)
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
        new("IgniteAttackG", Red, "rry", Once)
        {
            dropType = Top,
            max = 1,
            tags = new() { [Tag.Ignite] = 5, [Tag.Extinction] = 1 },
            buffs = [EBuff.Poisoned],
            effectList = new() { ["Attack"] = "Attack_BossSpell_IgniteAttackG" },
            funcDic = new() { ["PoisonAmount"] = Is(4) },
            actionFunc = IgniteInWaves,
            reinforced = new("ry", 3) { funcDic = new() { ["PoisonAmount"] = Is(6) } },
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
    ];

    /// <summary>
    /// Takes the damage per orb from index 0, so a spell using it must keep that constant first. No
    /// red orbs gives 0.
    /// </summary>
    static int PerRedOrb(SSpellParams cast) => cast.Func(0) * cast.CountOwned(EElement.Red);

    /// <summary>
    /// Serves as LastShot's repeat count: 5 red cards in the book give 3 attacks of 12, or of 20
    /// when reinforced.
    /// </summary>
    static int HalfOfRedCards(SSpellParams cast) => HalfRoundedUp(cast.CountInBook(Red));

    /// <summary>
    /// Integer division drops the odd point: a shield of 25 adds 12, so RainbowHit deals 10 + 12 =
    /// 22, or 15 + 12 = 27 when reinforced. The shield is only read, not spent.
    /// </summary>
    static int WithHalfOfShield(SSpellParams cast) => cast.Func(0) + CasterShield(cast) / 2;

    /// <summary>
    /// Adds the burn buff and triggers it, wave after wave. The waves stop when one changes
    /// nothing, when no burning target is left, or at MaxWaves.
    /// </summary>
    static SAction IgniteInWaves(SSpellParams cast)
    {
        // Shared by all the lambdas below: the last step of a wave reassigns it, and the next
        // Redefine reads it to choose between another wave and nothing. A null target list becomes
        // empty here, so later code needs no null check.
        var targets = cast.to ?? [];
        return
        [
            Wave(),
            SAction.Redefine(_ => targets is [] ? [] : Wave()).SetRepeatCount(MaxWaves),
        ];

        // Must be called afresh for each wave, because it takes its snapshot as it builds the
        // list. That is why later waves are created inside Redefine; building them all up front
        // would compare against the state before the first wave.
        SAction Wave()
        {
            // Taken before this wave's buff lands, so a target not yet burning is skipped by the
            // first wave's burn and joins from the second.
            Character[] burning = [.. Burning(targets)];
            // Compared at the end with the same array, so the entries line up target by target.
            // The poison amount is not part of the state, so the added buff alone does not count
            // as progress. An empty burning array is exempt from the test: two empty snapshots are
            // equal, and a cast on targets that were not burning would otherwise stop after its
            // first wave.
            var before = BurnState(burning);
            return
            [
                SAction.Buff(cast.from, cast.Buff(0), cast.Func("PoisonAmount"), targets),
                new SAction(SAction.EType.Custom) { from = cast.from, to = targets }.SetEffect(
                    cast.Effect("Attack")
                ),
                .. burning.Select(Debuffs.Burn),
                SAction.Custom(_ =>
                    targets =
                        burning is not [] && before.SequenceEqual(BurnState(burning))
                            ? []
                            : [.. Burning(targets).Where(target => target.IsPresent)]
                ),
            ];
        }
    }

    /// <summary>
    /// The values that burning can change, compared to detect a wave that had no effect.
    /// </summary>
    static (int, int, int, int)[] BurnState(Character[] burning) =>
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
