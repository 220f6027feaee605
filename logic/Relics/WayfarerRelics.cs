/*
 * Defines a group of relics as data, with small handlers for the effects that can be told here.
 * Each entry gives a name and a drop type, then its tags, buffs, numbers and, where it has one, an
 * actionUnit that ties handlers to moments of combat or to events such as a finished attack. A
 * handler receives the relic and its owner, reads its numbers back through relic.Func and returns
 * the actions to run, where an empty list means that nothing happens. CountDemons supplies
 * JudgmentNecklace with its multiplier, and CountPages is the whole effect of PurpleStoneStatue.
 * Entries without an actionUnit hold data only.
 */
using static MorvellanLogic.EDropType;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.Moment;
using static MorvellanLogic.SRelic;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

/// <summary>What one is burdened with or grows fond of on a long climb.</summary>
static class WayfarerRelics
{
    /// <summary>
    /// Percentages are divided by 100f to avoid integer division, and the cast then drops the
    /// fraction. With GuardersJudgement at 20, a shield gain of 10 deals 2 damage, but a gain of 4
    /// gives 0.8, hence 0, and the "&gt; 0" pattern returns no action. HerbalPowder rounds up
    /// instead: 7 percent of 10 lost health is 0.7 and heals 1. Handlers that count keep their
    /// state in relic.value: CompressionBandage heals and gains 1 for each reflected hit until the
    /// value reaches its MaxCount of 10, and Counterweight sets 1 at the start of a turn and 0 on a
    /// red spell.
    /// </summary>
    public static readonly SRelic[] All =
    [
        new("RoughSaw", Low)
        {
            // Some entries list bare tags like this, others fill the tags dictionary with a weight
            // for each tag. When a relic is taken from a pool, PoolManager uses the weights to
            // decide how many spare copies with the same tag to reserve: weight 3 with a
            // fromAuxParameter of 1 gives 1.2, so one or two copies if enough exist. The buffs and
            // funcs lists are addressed by position, so reordering either one means changing the
            // numbers in the handlers too. LightArmor, for example, passes 1 to SelfBuff to grant
            // Illumination, its second buff. Entries with funcDic look their numbers up by name,
            // which must match the key exactly.
            Tags = [Tag.Scald],
            buffs = [EBuff.Wounded],
            funcs = [Is(1)],
        },
        new("BurningNecklace", Low)
        {
            Tags = [Tag.Ignite],
            buffs = [EBuff.Poisoned],
            funcs = [Is(4)],
        },
        new("Canteen", Low)
        {
            Tags = [Tag.Frost],
            buffs = [EBuff.Retain],
            funcs = [Is(3)],
            actionUnit = new() { [CombatStart] = GiveBuffs },
        },
        new("SmallFirecracker", Low)
        {
            Tags = [Tag.Inattentive],
            buffs = [EBuff.Inattentive],
            funcs = [Is(6)],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.GiveAll(0, relic.Func(0)) },
        },
        new("MessyCloak", Low)
        {
            Tags = [Tag.Inattentive],
            buffs = [EBuff.Inattentive],
            funcs = [Is(2)],
            actionUnit = new()
            {
                onAfterAttackAction = (relic, owner, hit) =>
                    hit.Strikes(owner) ? relic.Give(hit.Attacker, 0, relic.Func(0)) : [],
            },
        },
        new("BloodCurse", Special) { Tags = [], funcs = [Is(30)] },
        new("SpreadArmor", Top)
        {
            Tags = [Tag.WaterPower],
            buffs = [EBuff.MagicResist],
            funcs = [Is(2), Is(5)],
        },
        new("GuardersJudgement", Top)
        {
            Tags = [Tag.Shield],
            buffs = [EBuff.Shield],
            funcs = [Is(20)],
            actionUnit = new()
            {
                onAfterShieldAction = (relic, owner, guard) =>
                    guard.Target == owner
                    && (int)(relic.Func(0) / 100f * guard.Gain) is > 0 and var damage
                        ? relic.AttackOne(damage)
                        : [],
            },
        },
        new("LightArmor", Mid)
        {
            tags = new() { [Tag.Shield] = 3, [Tag.Concentration] = 3 },
            buffs = [EBuff.Shield, EBuff.Illumination],
            funcs = [Is(20)],
            actionUnit = new()
            {
                onAfterAttackAction = (relic, owner, hit) =>
                    hit.Strikes(owner)
                    && (int)(relic.Func(0) / 100f * hit.LostShield) is > 0 and var light
                        ? relic.SelfBuff(1, light)
                        : [],
            },
        },
        new("WaterWheel", Mid)
        {
            Tags = [Tag.Armor],
            buffs = [EBuff.Armor],
            funcs = [Is(1)],
            actionUnit = new() { [TurnEnd] = (relic, _) => relic.ActAgain(0) },
        },
        new("BlackFlame", Mid) { Tags = [Tag.Ignite], buffs = [EBuff.Poisoned, EBuff.Armor] },
        new("ThickShield", Low)
        {
            Tags = [Tag.Shield],
            buffs = [EBuff.ThickSkin],
            funcDic = new() { ["Amount"] = Is(30) },
            actionUnit = new() { [CombatStart] = GiveAmount },
        },
        new("ThickArmor", Mid)
        {
            Tags = [Tag.Shield],
            buffs = [EBuff.ThickSkin],
            funcDic = new() { ["Amount"] = Is(50) },
            actionUnit = new() { [CombatStart] = GiveAmount },
        },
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
        new("SpellTaxContract", Special)
        {
            Tags = [],
            funcDic = new() { ["GoldPenalty"] = Is(10) },
        },
        new("RelicTaxContract", Special)
        {
            Tags = [],
            funcDic = new() { ["GoldPenalty"] = Is(20) },
        },
        new("GoldTaxContract", Special) { Tags = [] },
        new("Symbiont", Special)
        {
            showType = EShowType.Always,
            Tags = [],
            funcDic = new() { ["Initial"] = Is(1), ["Grow"] = Is(1) },
        },
        new("RainbowStone", Low)
        {
            tags = new()
            {
                [Tag.FirePower] = 1,
                [Tag.WaterPower] = 1,
                [Tag.Shield] = 1,
            },
            buffs = [EBuff.MagicPower, EBuff.MagicResist, EBuff.Regeneration, EBuff.Shield],
            funcDic = new()
            {
                ["MagicPower"] = Is(1),
                ["MagicResist"] = Is(1),
                ["Regeneration"] = Is(2),
                ["Shield"] = Is(10),
            },
            actionUnit = new() { [CombatStart] = GiveBuffs },
        },
        new("RisingWaistBelt", Mid)
        {
            Tags = [Tag.Draw],
            funcDic = new() { ["DrawCount"] = Is(2) },
            actionUnit = new()
            {
                [CombatStart] = (relic, _) => relic.Draw(relic.Func("DrawCount")),
            },
        },
        new("RisingSweetPotato", Mid)
        {
            Tags = [Tag.Health],
            funcDic = new() { ["HealthRate"] = Is(10) },
            actionUnit = new()
            {
                [CombatEnd] = (relic, owner) =>
                    relic.SelfHeal((int)(relic.Func("HealthRate") / 100f * owner.HealthMax)),
            },
        },
        new("RisingJacket", Mid)
        {
            tags = new() { [Tag.Frost] = 3, [Tag.Armor] = 3 },
            buffs = [EBuff.Armor, EBuff.Retain, EBuff.Shield],
            funcDic = new()
            {
                ["Shield"] = Is(5),
                ["Armor"] = Is(3),
                ["Retain"] = Is(2),
            },
            actionUnit = new() { [CombatStart] = GiveBuffs },
        },
        new("RisingMushroom", Mid)
        {
            tags = new() { [Tag.Scald] = 3, [Tag.Ignite] = 3 },
            buffs = [EBuff.Wounded, EBuff.Poisoned],
            funcDic = new() { ["Scald"] = Is(3), ["Poisoned"] = Is(3) },
            actionUnit = new()
            {
                [CombatStart] = (relic, _) =>
                    [
                        relic.GiveOne(0, relic.Func("Scald")),
                        relic.GiveOne(1, relic.Func("Poisoned")),
                    ],
            },
        },
        new("JudgmentNecklace", Low)
        {
            Tags = [Tag.Concentration],
            buffs = [EBuff.Illumination],
            funcDic = new() { ["Illumination"] = Is(7) },
            actionUnit = new()
            {
                [TurnStart] = (relic, owner) =>
                    CountDemons(owner.AllTargets) is > 0 and var demons
                        ? relic.SelfBuff(0, demons * relic.Func("Illumination"))
                        : [],
            },
        },
        new("HerbalPowder", Mid)
        {
            Tags = [Tag.Health],
            funcDic = new() { ["Rate"] = Is(7) },
            actionUnit = new()
            {
                [CombatStart] = (relic, owner) =>
                    relic.SelfHeal(
                        (int)MathF.Ceiling(relic.Func("Rate") / 100f * owner.LostHealth)
                    ),
            },
        },
        new("StatueOfShadow", Mid)
        {
            showType = EShowType.Always,
            initValue = 0,
            funcDic = new() { ["Increment"] = Is(1), ["Max"] = Is(3) },
        },
        new("PaperOil", Mid) { funcDic = new() { ["Amount"] = Is(2) } },
        new("GoldenCoinBank", Mid)
        {
            showType = EShowType.Always,
            initValue = 0,
            Tags = [Tag.Gold],
            funcDic = new() { ["Amount"] = Is(10), ["Bonus"] = Is(50) },
            actionUnit = new() { [CombatEnd] = (relic, _) => relic.Gain(relic.Func("Amount")) },
        },
        new("PurpleStoneStatue", Mid)
        {
            Tags = [Tag.Passive],
            buffs = [EBuff.Illumination],
            actionUnit = new() { [CombatStart] = CountPages },
        },
        new("CompressionBandage", Mid)
        {
            showType = EShowType.Combat,
            initValue = 0,
            Tags = [Tag.Health],
            funcDic = new() { ["Amount"] = Is(1), ["MaxCount"] = Is(10) },
            actionUnit = new()
            {
                onAfterAttackAction = (relic, owner, hit) =>
                    hit.Target == owner
                    && hit.Type.Has(EDamageType.Reflect)
                    && relic.value < relic.Func("MaxCount")
                        ? [relic.SelfHeal(relic.Func("Amount")), relic.Gain(1)]
                        : [],
            },
        },
        new("StrongHeartRing", Mid)
        {
            Tags = [Tag.Health],
            funcDic = new() { ["MaxHealth"] = Is(5) },
        },
        new("RingOfPunishment", Mid) { funcDic = new() { ["Amount"] = Is(3) } },
        new("GoldDetector", Low)
        {
            showType = EShowType.Always,
            initValue = 0,
            Tags = [Tag.Gold],
            funcDic = new() { ["MaxCount"] = Is(3), ["Gold"] = Is(100) },
        },
        new("Counterweight", Low)
        {
            showType = EShowType.Combat,
            initValue = 0,
            funcDic = new() { ["Rate"] = Is(50) },
            actionUnit = new()
            {
                [TurnStart] = (relic, _) => relic.Set(1),
                onUseSpellAction = Each(ESpellType.Red, (relic, _) => relic.Set(0)),
            },
        },
        new("StringOfCycles", Mid)
        {
            showType = EShowType.Combat,
            initValue = 0,
            Tags = [Tag.Extinction],
            funcDic = new() { ["Count"] = Is(3), ["Revive"] = Is(1) },
            actionUnit = new()
            {
                onAfterDestroied = (relic, owner, torn) =>
                    relic.Every(
                        relic.Func("Count"),
                        torn.Cards.Count,
                        SAction.SpellRevive(owner, RANDOM, 0, relic.Func("Revive"))
                    ),
            },
        },
    ];

    /// <summary>
    /// Counts enemies, not buffs: Array.Exists stops at the first of the four demon buffs that an
    /// enemy holds, so one with both Demonized and GiantDemon adds 1. With three enemies, of which
    /// one holds those two, one holds SteelDemon and one holds none, the result is 2, and
    /// JudgmentNecklace at 7 grants 14 Illumination. An empty array gives 0, for which the necklace
    /// returns no action. A further kind of demon counts only once its buff is added to this list.
    /// </summary>
    static int CountDemons(Character[] enemies) =>
        enemies.Count(enemy =>
            Array.Exists(
                [EBuff.Demonized, EBuff.GiantDemon, EBuff.PiercingDemon, EBuff.SteelDemon],
                demon => enemy.Held(demon) != null
            )
        );

    /// <summary>health for each passive spell in the book, light for each other one</summary>
    static SAction CountPages(SRelic relic, Character owner)
    {
        // The rest of the book is found by subtraction, so both figures must describe the same
        // spells: a book of 12 spells with 4 passives gives 4 and 8. If CountCards covered a wider
        // set than Spells, others would come out too low or even negative. The spell book must
        // exist when this runs, because the "!" only silences the compiler and a null Instance
        // would still throw. As the handler is tied to CombatStart, the numbers are those of the
        // book at that moment, and spells gained later in the combat do not change them.
        int passives = CountCards(ESpellType.Passive),
            others = SpellBookCharacter.Instance!.Spells.Length - passives;
        // Both actions are put in the list whatever the counts are, and each carries a condition
        // that tests its own value, unlike the handlers in the table that return an empty list for
        // zero. A book of 5 spells without passives thus yields a heal of 0, whose condition
        // fails, and 5 light, whose condition holds. The two conditions are independent, so one
        // part can drop out without the other. The 0 given to SelfBuff picks Illumination, the
        // only entry in the relic's buffs, and has to change if another buff is placed before it.
        return
        [
            relic.SelfHeal(passives).SetCondition(heal => heal.value > 0),
            relic.SelfBuff(0, others).SetCondition(light => light.value > 0),
        ];
    }
}
