/*
 * Defines relics as data plus optional hooks: an entry names its drop type, tags, buffs and
 * numbers, and its actionUnit ties delegates to a moment such as CombatStart or to an event such
 * as a drawn orb. A hook receives the relic, reads its numbers through Func by position or key,
 * and returns the SAction to perform; an empty one means nothing happens. What changes during play
 * sits in the relic's counter, for which an entry gives at most a starting value. BasicStat and
 * Potato build entries that differ only in name, buff, drop type or amount, and RemoveSideEffect
 * is the hook of Medication.
 */
using static MorvellanCore.EMapTile;
using static MorvellanLogic.EDropType;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.Moment;
using static MorvellanLogic.RelicId;
using static MorvellanLogic.SRelic;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

/// <summary>
/// Relics outside the three tiers: the starting relic and those of drop type <c>Special</c>, except
/// for pets and snacks.
/// </summary>
static class SpecialRelics
{
    /// <summary>
    /// Position matters in funcs and buffs, since hooks index them: EmergencyPotion grants
    /// SideEffect by Func(1), which is 3, not by the 20 before it. Keys matter likewise, as
    /// WitchSkullRing asks for ReinforceCount by string. MagicBomb needs both a positive count and
    /// a FOREST tile; it then gives up one charge and hits with 100 Absolute damage, so a counter
    /// starting at 3 lasts for three such fights. Lever hands Every a period of 3, a step of 1 and
    /// one Retain as the payoff. EvilSpiritFlower answers reinforced orbs only, with 2 Poisoned for
    /// each.
    /// </summary>
    public static readonly SRelic[] All =
    [
        BasicStat(BasicStatsPower, EBuff.MagicPower),
        BasicStat(BasicStatsResist, EBuff.MagicResist),
        new(BloodCurse, Special) { Tags = [], funcs = [Is(30)] },
        Potato("BurntPotato", Special, 2),
        Potato("CookedPotato", Special, 4),
        new(DunningDoll, Special)
        {
            showType = EShowType.Always,
            initValue = 10,
            funcs = [Is(20)],
        },
        new(EmergencyPotion, Special)
        {
            Tags = [Tag.Health],
            buffs = [EBuff.SideEffect],
            funcs = [Is(20), Is(3)],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.SelfBuff(0, relic.Func(1)) },
        },
        new(EnchantedCoin, Special)
        {
            showType = EShowType.Always,
            initValue = 50,
            Tags = [Tag.Gold],
            funcs = [Is(50)],
        },
        new("EvilSpiritFlower", Special)
        {
            Tags = [Tag.Draw, Tag.Ignite],
            buffs = [EBuff.Poisoned],
            funcs = [Is(2)],
            actionUnit = new()
            {
                onDrawAction = (relic, _, orb) =>
                    orb.reinforced ? relic.GiveOne(0, relic.Func(0)) : [],
            },
        },
        new(GoldenHeart, Special) { Tags = [Tag.Health], funcs = [Is(9)] },
        new(GoldPouch, Special) { Tags = [Tag.Gold], funcs = [Is(150)] },
        new(GoldTaxContract, Special) { Tags = [] },
        new("KakaoFruit", Special)
        {
            Tags = [Tag.Health],
            funcs = [Is(1)],
            actionUnit = new() { [CombatEnd] = (relic, _) => relic.HealMax(relic.Func(0)) },
        },
        new("Lever", Special)
        {
            showType = EShowType.Combat,
            initValue = 0,
            Tags = [Tag.Frost],
            buffs = [EBuff.Retain],
            funcs = [Is(3), Is(1)],
            actionUnit = new()
            {
                onSpellAction = Each(
                    ESpellType.Blue,
                    (relic, _) => relic.Every(relic.Func(0), 1, relic.SelfBuff(0, relic.Func(1)))
                ),
            },
        },
        new(MagicBomb, Special)
        {
            showType = EShowType.Always,
            initValue = 3,
            funcs = [Own],
            actionUnit = new()
            {
                [CombatStart] = (relic, _) =>
                    relic.Func(0) > 0 && CombatData.TileType == FOREST
                        ? [relic.Lose(1), relic.AttackAll(100, EDamageType.Absolute)]
                        : [],
            },
        },
        new(Medication, Special)
        {
            Tags = [Tag.Health],
            buffs = [EBuff.SideEffect],
            actionUnit = new() { onAfterBuffAction = RemoveSideEffect },
        },
        Potato("Potato", Start, 3),
        new(RelicTaxContract, Special)
        {
            Tags = [],
            funcDic = new() { ["GoldPenalty"] = Is(20) },
        },
        Potato("ShiningPotato", Special, 5),
        new(SpellTaxContract, Special)
        {
            Tags = [],
            funcDic = new() { ["GoldPenalty"] = Is(10) },
        },
        new(Symbiont, Special)
        {
            showType = EShowType.Always,
            Tags = [],
            funcDic = new() { ["Initial"] = Is(1), ["Grow"] = Is(1) },
        },
        new(VIPMembershipCard, Special) { Tags = [Tag.Gold], funcs = [Is(30)] },
        new("WitchSkullRing", Special)
        {
            Tags = [],
            funcDic = new() { ["ReinforceCount"] = Is(1) },
            actionUnit = new()
            {
                onAfterAttackAction = (relic, owner, hit) =>
                    hit.Hurts(owner)
                        ? SAction.SpellReinforce(owner, RANDOM, 0, relic.Func("ReinforceCount"))
                        : [],
            },
        },
    ];

    /// <summary>
    /// A relic whose counter is a starting buff granted by the account or the costume.
    /// </summary>
    static SRelic BasicStat(string name, EBuff buff) =>
        new(name, Special)
        {
            showType = EShowType.Always,
            Tags = [],
            buffs = [buff],
            funcs = [Own],
            actionUnit = new()
            {
                [CombatStart] = (relic, _) => relic.value > 0 ? relic.SelfBuff(0, relic.value) : [],
            },
        };

    /// <summary>
    /// The amount is stored as the first number beside the single buff, because GiveBuffs is hooked
    /// with just the relic and its owner and has to find the amount on the relic. The four potatoes
    /// differ in strength: 2 for burnt, 3 for plain, 4 for cooked and 5 for shining. The drop type
    /// is a parameter because the plain one is Start while the rest are Special.
    /// </summary>
    static SRelic Potato(string name, EDropType dropType, int regeneration) =>
        new(name, dropType)
        {
            Tags = [Tag.Health],
            buffs = [EBuff.Regeneration],
            funcs = [Is(regeneration)],
            actionUnit = new() { [CombatStart] = GiveBuffs },
        };

    /// <summary>Removes SideEffect as soon as the player gains it.</summary>
    static SAction RemoveSideEffect(SRelic relic, Character owner, Buffed gain) =>
        gain.Target == owner && gain.Kind == relic.buffs![0] && relic.Held(0) > 0
            ? SAction.SetBuff(owner, gain.Kind, -1, owner)
            : [];
}
