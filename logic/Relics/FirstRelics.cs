/*
 * Builds a table of relics whose hooks turn fight events into actions. An entry stores its numbers
 * as delegates in funcs, and its hooks fetch them through Func when they run, so a figure such as
 * the count of live relics is taken at that moment and not when the table is built. Several hooks
 * first test CombatData.TileType and return an empty action on the wrong tile. Relics that count
 * keep their progress in the relic's counter, moved by Every or Gain. Potato builds the four
 * regeneration entries, and PayForWounds is the hook of RedCloak, which needs more than one
 * expression.
 */
using static MorvellanCore.EMapTile;
using static MorvellanLogic.EDropType;
using static MorvellanLogic.ETimeLimit;
using static MorvellanLogic.Moment;
using static MorvellanLogic.SRelic;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

/// <summary>
/// What a run finds from its first act on. Relics without hooks are asked for by name where their
/// rule stands.
/// </summary>
static class FirstRelics
{
    /// <summary>
    /// The order inside funcs belongs to each entry: ElementExtractor keeps its period first (4,
    /// then draw 1), while 1+1=3 keeps it second (draw 1, then 2). RainbowCane's second number
    /// divides by its first in whole numbers, so 7 elements give 3; a missing spell book counts as
    /// 0, and the first number must not be 0. BubbleGum divides by 100f before multiplying, since
    /// 30 / 100 in integers would be 0; with 11 health lost it rounds 3.3 up to 4. SpellDisplayBox
    /// tests its count so that a turn end without used passive spells makes no attack.
    /// </summary>
    public static readonly SRelic[] All =
    [
        Potato("Potato", Start, 3),
        new("PoisonousMushroom", Low)
        {
            Tags = [Tag.Ignite],
            buffs = [EBuff.Poisoned],
            funcs = [Is(3)],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.GiveAll(0, relic.Func(0)) },
        },
        new("Aegis", Low)
        {
            Tags = [Tag.Shield],
            buffs = [EBuff.Shield],
            funcs = [Is(16)],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.SelfShield(relic.Func(0)) },
        },
        new("LeatherJacket", Low)
        {
            Tags = [Tag.Armor],
            buffs = [EBuff.Armor],
            funcs = [Is(4)],
            actionUnit = new() { [CombatStart] = GiveBuffs },
        },
        new("WaistBelt", Low)
        {
            Tags = [Tag.Draw],
            funcs = [Is(1)],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.Draw(relic.Func(0), ONCE) },
        },
        new("RelicDisplayBox", Mid)
        {
            funcs = [_ => Relic.liveRelics.Count],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.AttackOne(relic.Func(0)) },
        },
        new("SpellDisplayBox", Low)
        {
            Tags = [Tag.Passive],
            funcs = [_ => CombatData.GetUsedSpellCount(ESpellType.Passive)],
            actionUnit = new()
            {
                [TurnEnd] = (relic, _) => relic.Func(0) > 0 ? relic.AttackAll(relic.Func(0)) : [],
            },
        },
        new("GoldenGoose", Low) { Tags = [Tag.Gold], funcs = [Is(20)] },
        new("Flyer", Low) { Tags = [Tag.Gold], funcs = [Is(5)] },
        new("PortableChair", Deprecated) { Tags = [], funcs = [Is(2)] },
        new("PickingTool", Low)
        {
            Tags = [Tag.Health],
            funcs = [Is(4)],
            actionUnit = new()
            {
                [CombatEnd] = (relic, _) =>
                    CombatData.TileType == FOREST ? relic.SelfHeal(relic.Func(0)) : [],
            },
        },
        new("Telescope", Low)
        {
            Tags = [Tag.FirePower, Tag.WaterPower],
            buffs = [EBuff.MagicPower, EBuff.MagicResist],
            funcs = [Is(3), Is(3)],
            actionUnit = new()
            {
                [CombatStart] = (relic, owner) =>
                    CombatData.TileType == FIELD ? GiveBuffs(relic, owner) : [],
            },
        },
        new("ProtectionPendant", Low),
        new("LifeExtractor", Low)
        {
            Tags = [Tag.Health],
            funcs = [Is(5)],
            actionUnit = new()
            {
                [CombatEnd] = (relic, _) =>
                    CombatData.TileType == ELITE ? relic.HealMax(relic.Func(0)) : [],
            },
        },
        new("MeditationBell", Low) { funcs = [Is(1)] },
        new("BrightAir", Low) { funcs = [Is(1)] },
        new("BlackCloak", Mid) { funcs = [Is(50)] },
        new("DropJewelry", Mid) { Tags = [Tag.Health] },
        new("FireJewelry", Mid)
        {
            showType = EShowType.Always,
            initValue = 0,
            funcs = [Is(1), Is(2)],
        },
        new("FourLeafClover", Mid)
        {
            showType = EShowType.Always,
            initValue = 3,
            funcs = [Is(2), Own, Is(3)],
        },
        new("VIPMembershipCard", Special) { Tags = [Tag.Gold], funcs = [Is(30)] },
        new("BubbleGum", Low)
        {
            Tags = [Tag.Berserker, Tag.Health],
            funcs = [Is(30)],
            actionUnit = new()
            {
                [CombatStart] = (relic, owner) =>
                    CombatData.TileType is ELITE or BOSS0 or BOSS1
                        ? relic.SelfHeal(
                            (int)MathF.Ceiling(relic.Func(0) / 100f * owner.LostHealth)
                        )
                        : [],
            },
        },
        new("RedCloak", Mid)
        {
            showType = EShowType.Always,
            initValue = 0,
            Tags = [Tag.Berserker, Tag.Gold],
            funcs = [Is(1000)],
            actionUnit = new() { onAfterAttackAction = PayForWounds },
        },
        new("WhiteCloak", Mid)
        {
            Tags = [Tag.Health],
            funcs = [Is(30), Is(5), Is(5), Is(5), Is(2)],
        },
        new("BlackSkull", Top) { Tags = [Tag.Berserker], funcs = [Is(50), Is(50)] },
        new("SkeletonDoll", Top)
        {
            Tags = [Tag.Berserker, Tag.Draw],
            funcs = [Is(1)],
            actionUnit = new()
            {
                onAfterAttackAction = (relic, owner, hit) =>
                    hit.Hurts(owner) ? relic.Draw(relic.Func(0)) : [],
            },
        },
        new("ElementExtractor", Top)
        {
            showType = EShowType.Combat,
            initValue = 0,
            Tags = [Tag.Draw],
            funcs = [Is(4), Is(1)],
            actionUnit = new()
            {
                onSpellAction = (relic, _, _) =>
                    relic.Every(relic.Func(0), 1, relic.Draw(relic.Func(1))),
            },
        },
        new("PurpleEarring", Low)
        {
            Tags = [Tag.Passive, Tag.Draw],
            funcs = [Is(1)],
            actionUnit = new()
            {
                onUseSpellAction = Each(
                    ESpellType.Passive,
                    (relic, _) => relic.Draw(relic.Func(0))
                ),
            },
        },
        new("1+1=3", Top)
        {
            showType = EShowType.Combat,
            initValue = 0,
            Tags = [Tag.Draw],
            funcs = [Is(1), Is(2)],
            actionUnit = new()
            {
                onDrawAction = (relic, _, orb) =>
                    orb.reinforced ? relic.Every(relic.Func(1), 1, relic.Draw(relic.Func(0))) : [],
            },
        },
        new("EnergeCore", Top)
        {
            Tags = [Tag.Draw],
            funcs = [Is(1)],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.Draw(relic.Func(0), BATTLE) },
        },
        new("CathodeCore", Top)
        {
            Tags = [Tag.Draw],
            funcs = [Is(3)],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.Draw(relic.Func(0), BATTLE) },
        },
        new("CirculatingCore", Top)
        {
            Tags = [Tag.Draw],
            funcs = [Is(2)],
            actionUnit = new()
            {
                [CombatStart] = (relic, _) =>
                    [relic.Draw(relic.Func(0), BATTLE), relic.Keep(-9999)],
            },
        },
        new("PowerCore", Top) { Tags = [Tag.Passive], funcs = [Is(0)] },
        new("DolorousStatue", Top)
        {
            Tags = [Tag.FirePower, Tag.Berserker],
            buffs = [EBuff.Anger, EBuff.MagicPower],
            funcs = [Is(2), Is(4)],
            actionUnit = new() { [CombatStart] = GiveBuffs },
        },
        new("RainbowMarble", Top)
        {
            Tags = [Tag.Draw],
            funcs = [Is(3)],
            actionUnit = new()
            {
                [CombatStart] = (relic, owner) =>
                    SAction.ElementReinforce(owner, EElement.None, relic.Func(0)),
            },
        },
        new("EnergeBank", Top)
        {
            Tags = [Tag.Draw],
            funcs = [Is(3)],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.Draw(relic.Func(0), ONCE) },
        },
        new("RainbowCane", Top)
        {
            Tags = [Tag.Draw],
            funcs =
            [
                Is(2),
                relic => (SpellBookCharacter.Instance?.ElementCount ?? 0) / relic.Func(0),
            ],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.AttackAll(relic.Func(1)) },
        },
        new("EbonyCane", Top) { funcs = [Is(50)] },
        Potato("CookedPotato", Special, 4),
        Potato("BurntPotato", Special, 2),
        Potato("ShiningPotato", Special, 5),
        new("KakaoFruit", Special)
        {
            Tags = [Tag.Health],
            funcs = [Is(1)],
            actionUnit = new() { [CombatEnd] = (relic, _) => relic.HealMax(relic.Func(0)) },
        },
        new("LeatherBelt", Deprecated) { Tags = [Tag.Draw, Tag.Passive], funcs = [Is(5)] },
    ];

    /// <summary>
    /// Puts regeneration into funcs as the only number, matching the only buff, so that GiveBuffs
    /// can work from the relic alone when the fight starts. Telescope and DolorousStatue show the
    /// same layout with two of each: one number per buff, in the same order. Keep the lists in step
    /// when adding a buff. A change here reaches all four potatoes in the table, whose amounts run
    /// from 2 to 5 and whose drop types are Start or Special.
    /// </summary>
    static SRelic Potato(string name, EDropType dropType, int regeneration) =>
        new(name, dropType)
        {
            Tags = [Tag.Health],
            buffs = [EBuff.Regeneration],
            funcs = [Is(regeneration)],
            actionUnit = new() { [CombatStart] = GiveBuffs },
        };

    /// <summary>gold for the health lost to attacks, up to a limit for the whole run</summary>
    static SAction PayForWounds(SRelic relic, Character owner, Attacked hit)
    {
        // The counter holds the gold already paid, so the limit minus the counter is what may
        // still be paid, and the smaller of that and the lost health wins. With a limit of 1000
        // and 995 paid, a hit for 8 pays 5; the next one gets 0. An early hit for 8 pays the full
        // 8. The result is also worked out for hits on other characters, but the target test below
        // then discards it.
        int paid = Math.Min(hit.LostHealth, relic.Func(0) - relic.value);
        // Both actions must carry the same amount: Gain records the payment on the counter and
        // Gold hands it out. Without the Gain the limit would never be reached, and recording the
        // raw lost health instead would push the counter past it. The test for a positive amount
        // covers a hit that cost no health, for instance one that took only shield, as well as a
        // used-up limit; in both cases nothing is paid and the counter stays as it was.
        return hit.Target == owner && paid > 0 ? [relic.Gain(paid), SAction.Gold(owner, paid)] : [];
    }
}
