/*
 * Builds the list of relics of the tier Low, where each entry joins a name to its tags, its buffs,
 * its numbers and, if it acts by itself, handlers keyed by a combat moment or an event. A handler
 * receives the relic and its owner, some also the event, and returns the SAction to carry out; an
 * empty list means that nothing happens this time. Entries without an actionUnit supply only data.
 * Pouch and Shard build relics that differ in little more than a colour or a debuff, and
 * CountDemons serves JudgmentNecklace. Handlers read CombatData, PlayerJourney or the spell book
 * when they run, not when the array is built.
 */
using static MorvellanCore.EMapTile;
using static MorvellanLogic.EDropType;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.ETimeLimit;
using static MorvellanLogic.Moment;
using static MorvellanLogic.RelicId;
using static MorvellanLogic.SharedRelicParts;
using static MorvellanLogic.SRelic;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

/// <summary>Relics of the tier <c>Low</c>, which the game calls common.</summary>
static class CommonRelics
{
    /// <summary>
    /// The numbers that handlers pass are positions: Func(0) reads the first entry of funcs,
    /// Func("Rate") reads funcDic, and the first argument of SelfBuff, GiveAll or Held picks from
    /// buffs. Reordering a list therefore changes the effect: SmileBadge reads Regeneration at 0
    /// and gives Illumination at 1, so 3 Regeneration give 6 Illumination. Rounding differs by
    /// entry. BubbleGum rounds up, so 41 lost health heal 13 (12.3), while GoldRelicC divides whole
    /// numbers, so 250 gold give 2 of each buff and 99 give none. The entries that count with Every
    /// start from an initValue of 0.
    /// </summary>
    public static readonly SRelic[] All =
    [
        new("Aegis", Low)
        {
            // Tags takes a plain list, while entries that need a number for each tag fill the
            // dictionary tags instead, as GoldRelicB does with 5 and 10; an entry sets one or the
            // other. Here Shield is listed in buffs, but the handler gives it through SelfShield
            // with the 16 from funcs, not through GiveBuffs as BellFlower does for MagicResist.
            // PurpleShield follows the same pattern, so a new relic that grants Shield alone can
            // copy either of them.
            Tags = [Tag.Shield],
            buffs = [EBuff.Shield],
            funcs = [Is(16)],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.SelfShield(relic.Func(0)) },
        },
        new("BellFlower", Low)
        {
            Tags = [Tag.WaterPower],
            buffs = [EBuff.MagicResist],
            funcs = [Is(2)],
            actionUnit = new() { [CombatStart] = GiveBuffs },
        },
        new(BerserkerRelicB, Low) { Tags = [Tag.Berserker, Tag.Health], funcs = [Is(30), Is(100)] },
        Pouch("BluePouch", ESpellType.Blue),
        new(Branch, Low) { funcs = [Is(6)] },
        new(BrightAir, Low) { funcs = [Is(1)] },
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
        new(BurningNecklace, Low)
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
        new(ConchShell, Low)
        {
            Tags = [Tag.Frost],
            buffs = [EBuff.Retain, EBuff.Shield],
            funcDic = new() { ["Retain"] = Is(1) },
            actionUnit = new()
            {
                [CombatStart] = (relic, _) => relic.SelfBuff(0, relic.Func("Retain")),
            },
        },
        new("CookiePouch", Low)
        {
            Tags = [Tag.Health],
            funcs = [Is(1)],
            actionUnit = new()
            {
                [TurnEnd] = (relic, _) =>
                    CombatData.RoundCounter % 2 == 0 ? relic.SelfHeal(relic.Func(0)) : [],
            },
        },
        new("CoolTimeRelicA", Low)
        {
            Tags = [Tag.Cooltime],
            actionUnit = new()
            {
                onKilled = (_, owner, death) =>
                    death.Trigger.GetSpellCaster() is { Info.type: ESpellType.Red } card
                        ? SAction.Cooling(owner, SPECIFIC, 0, 9999, 1, card)
                        : [],
            },
        },
        new("CoolTimeRelicD", Low)
        {
            Tags = [Tag.Cooltime],
            funcs = [Is(6)],
            actionUnit = new()
            {
                onAfterCooling = (relic, _, cooled) =>
                    cooled.Cards.Keys.Count(card => card.Cooltime == 0) is > 0 and var ready
                        ? relic.AttackAll(relic.Func(0)).SetRepeatCount(ready).SetRandomTarget()
                        : [],
            },
        },
        new(Counterweight, Low)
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
        new(EngineeringSight, Low),
        new("ExtinctionRelicA", Low)
        {
            Tags = [Tag.Extinction],
            funcs = [Is(1)],
            actionUnit = new()
            {
                onAfterDestroied = (relic, owner, destroyed) =>
                    SAction.SpellNew(
                        owner,
                        RANDOM,
                        ESpellSelectFilter.ExceptTop,
                        relic.Func(0) * destroyed.Cards.Count
                    ),
            },
        },
        new("ExtinctionRelicB", Low)
        {
            Tags = [Tag.Extinction],
            funcs = [Is(1)],
            actionUnit = new()
            {
                onAfterDestroied = (relic, _, destroyed) =>
                    relic.SelfHeal(relic.Func(0) * destroyed.Cards.Count),
            },
        },
        new(Flyer, Low) { Tags = [Tag.Gold], funcs = [Is(5)] },
        new(GoldDetector, Low)
        {
            showType = EShowType.Always,
            initValue = 0,
            Tags = [Tag.Gold],
            funcDic = new() { ["MaxCount"] = Is(3), ["Gold"] = Is(100) },
        },
        new(GoldenChain, Low) { Tags = [Tag.Gold], funcs = [Is(10)] },
        new(GoldenGoose, Low) { Tags = [Tag.Gold], funcs = [Is(20)] },
        new(GoldRelicA, Low) { Tags = [Tag.Gold], funcs = [Is(50)] },
        new(GoldRelicB, Low)
        {
            tags = new() { [Tag.Gold] = 5, [Tag.Health] = 10 },
            funcs = [Is(1)],
        },
        new("GoldRelicC", Low)
        {
            tags = new()
            {
                [Tag.Gold] = 5,
                [Tag.FirePower] = 1,
                [Tag.WaterPower] = 1,
            },
            buffs = [EBuff.MagicPower, EBuff.MagicResist],
            funcs = [Is(100), Is(1)],
            actionUnit = new()
            {
                [CombatStart] = (relic, _) =>
                    GiveBoth(relic, PlayerJourney.Gold / relic.Func(0) * relic.Func(1)),
            },
        },
        new("IceArmorRelicB", Low)
        {
            Tags = [Tag.Armor],
            buffs = [EBuff.Armor, EBuff.Shield],
            actionUnit = new()
            {
                onAfterBuffAction = (relic, owner, gain) =>
                    gain.Gives(owner, relic.buffs![0]) ? relic.SelfShield(gain.Gain) : [],
            },
        },
        new("IceArmorRelicC", Low)
        {
            Tags = [Tag.Armor],
            buffs = [EBuff.Armor],
            funcs = [Is(1)],
            actionUnit = new() { onSpellAction = Each(ESpellType.Red, GiveBuffs) },
        },
        new("IceThronRelicA", Low)
        {
            Tags = [Tag.IceThron],
            buffs = [EBuff.Reflect],
            actionUnit = new()
            {
                [TurnEnd] = (relic, _) => relic.Held(0) > 0 ? relic.AttackAll(relic.Held(0)) : [],
            },
        },
        new(IceThronRelicB, Low) { Tags = [Tag.IceThron], buffs = [EBuff.Reflect] },
        new(IceThronRelicC, Low)
        {
            Tags = [Tag.IceThron, Tag.IgnoreShield],
            buffs = [EBuff.Reflect, EBuff.Shield],
        },
        new(IceThronRelicD, Low) { Tags = [Tag.IceThron], buffs = [EBuff.Reflect] },
        new(IgniteRelicB, Low)
        {
            Tags = [Tag.Ignite],
            buffs = [EBuff.Poisoned, EBuff.Shield],
            funcDic = new() { ["Rate"] = Is(25) },
        },
        new(InattentiveA, Low)
        {
            Tags = [Tag.Inattentive],
            buffs = [EBuff.Illumination, EBuff.Inattentive],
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
        new(LeatherFlux, Low)
        {
            Tags = [Tag.IgnoreShield],
            buffs = [EBuff.Shield, EBuff.ThickSkin],
            funcDic = new() { ["Decrease"] = Is(2) },
        },
        new("LeatherJacket", Low)
        {
            Tags = [Tag.Armor],
            buffs = [EBuff.Armor],
            funcs = [Is(4)],
            actionUnit = new() { [CombatStart] = GiveBuffs },
        },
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
        new("MagicTape", Low)
        {
            Tags = [Tag.Berserker, Tag.Health],
            funcs = [Is(20), Is(5), Is(1)],
            actionUnit = new()
            {
                [TurnEnd] = (relic, owner) =>
                    owner.Health < relic.Func(0)
                        ? [relic.SelfHeal(relic.Func(1)), relic.HealMax(-relic.Func(2))]
                        : [],
            },
        },
        new("MagnifyingGlass2", Low)
        {
            showType = EShowType.Combat,
            initValue = 0,
            tags = new() { [Tag.Concentration] = 3, [Tag.Draw] = 2 },
            buffs = [EBuff.LightSource],
            funcDic = new() { ["LightSource"] = Is(5) },
            actionUnit = new()
            {
                onDrawAction = OnGreyOrb(relic =>
                    relic.Every(2, 1, relic.SelfBuff(0, relic.Func("LightSource")))
                ),
            },
        },
        new("MapleLeaf", Low)
        {
            Tags = [Tag.FirePower],
            buffs = [EBuff.MagicPower],
            funcs = [Is(2)],
            actionUnit = new() { [CombatStart] = GiveBuffs },
        },
        new(MeditationBell, Low) { funcs = [Is(1)] },
        new(MerchantBadge, Low),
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
        new(NoneRelicA, Low) { funcs = [Is(1)] },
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
        Shard("PieceOfFlame", Tag.Ignite, EBuff.Poisoned, 3),
        Shard("PieceOfGlass", Tag.Scald, EBuff.Wounded, 2),
        new("PieceOfMirror", Low)
        {
            tags = new() { [Tag.Concentration] = 3, [Tag.IceThron] = 2 },
            buffs = [EBuff.Illumination, EBuff.Reflect],
            funcDic = new() { ["Amount"] = Is(1) },
            actionUnit = OnBuffGained(relic => relic.SelfBuff(1, relic.Func("Amount"))),
        },
        new("PoisonousMushroom", Low)
        {
            Tags = [Tag.Ignite],
            buffs = [EBuff.Poisoned],
            funcs = [Is(3)],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.GiveAll(0, relic.Func(0)) },
        },
        new(ProtectionPendant, Low),
        new(PurificationStoneStatue, Low) { funcs = [Is(2)] },
        new("PurpleArmor", Low)
        {
            Tags = [Tag.Passive, Tag.Armor],
            buffs = [EBuff.Armor],
            funcs = [Is(2)],
            actionUnit = OnPassiveSpell(GiveBuffs),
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
        new("PurpleFire", Low)
        {
            Tags = [Tag.Passive],
            funcs = [Is(7)],
            actionUnit = OnPassiveSpell((relic, _) => relic.AttackOne(relic.Func(0))),
        },
        new("PurpleLight", Low)
        {
            Tags = [Tag.Passive, Tag.Concentration],
            buffs = [EBuff.Illumination],
            funcs = [Is(6)],
            actionUnit = OnPassiveSpell(GiveBuffs),
        },
        new("PurpleShield", Low)
        {
            Tags = [Tag.Passive],
            buffs = [EBuff.Shield],
            funcs = [Is(5)],
            actionUnit = OnPassiveSpell((relic, _) => relic.SelfShield(relic.Func(0))),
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
        new(RedGinseng, Low) { Tags = [Tag.Health], funcs = [Is(5), Is(15)] },
        Pouch("RedPouch", ESpellType.Red),
        new(RoughSaw, Low)
        {
            Tags = [Tag.Scald],
            buffs = [EBuff.Wounded],
            funcs = [Is(1)],
        },
        new("ScaldRelicA", Low)
        {
            Tags = [Tag.Scald],
            buffs = [EBuff.Wounded],
            funcs = [Is(2)],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.GiveAll(0, relic.Func(0)) },
        },
        new("ShieldIgnoreRelicB", Low)
        {
            Tags = [Tag.IgnoreShield],
            buffs = [EBuff.Piercing],
            funcs = [Is(4)],
            actionUnit = new() { [CombatStart] = GiveBuffs },
        },
        new("ShinyInk", Low)
        {
            funcs = [Is(2)],
            actionUnit = new()
            {
                [CombatStart] = (relic, owner) =>
                    SAction.SpellReinforce(owner, RANDOM, 0, relic.Func(0)),
            },
        },
        new("SilverBracelet", Low)
        {
            buffs = [EBuff.Immune],
            funcs = [Is(3)],
            actionUnit = new() { [CombatStart] = GiveBuffs },
        },
        Bowl("SmallElementBowl", Low, 1),
        new("SmallFirecracker", Low)
        {
            Tags = [Tag.Inattentive],
            buffs = [EBuff.Inattentive],
            funcs = [Is(6)],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.GiveAll(0, relic.Func(0)) },
        },
        new("SmallLight", Low)
        {
            Tags = [Tag.Concentration],
            buffs = [EBuff.LightSource],
            funcs = [Is(3)],
            actionUnit = new() { [CombatStart] = GiveBuffs },
        },
        new("SmallMarble", Low)
        {
            Tags = [Tag.Draw],
            funcs = [Is(1)],
            actionUnit = new()
            {
                [CombatStart] = (relic, owner) =>
                    SAction.ElementAdd(
                        owner,
                        EElement.Rainbow,
                        relic.Func(0),
                        true,
                        EElementCont.Drawed
                    ),
            },
        },
        new("SmileBadge", Low)
        {
            Tags = [Tag.Concentration, Tag.Health],
            buffs = [EBuff.Regeneration, EBuff.Illumination],
            funcs = [relic => 2 * relic.Held(0)],
            actionUnit = new()
            {
                [TurnStart] = (relic, _) =>
                    relic.Func(0) > 0 ? relic.SelfBuff(1, relic.Func(0)) : [],
            },
        },
        new("SmileMask", Low)
        {
            Tags = [Tag.Health, Tag.None],
            actionUnit = new()
            {
                [CombatOver] = (relic, _) => relic.SelfHeal(CountCards(ESpellType.Yellow)),
            },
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
        new("ThickShield", Low)
        {
            Tags = [Tag.Shield],
            buffs = [EBuff.ThickSkin],
            funcDic = new() { ["Amount"] = Is(30) },
            actionUnit = new() { [CombatStart] = GiveAmount },
        },
        new("WaistBelt", Low)
        {
            Tags = [Tag.Draw],
            funcs = [Is(1)],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.Draw(relic.Func(0), ONCE) },
        },
    ];

    /// <summary>
    /// A relic that draws extra orbs when a turn starts with no spell of a colour available.
    /// </summary>
    static SRelic Pouch(string name, ESpellType colour) =>
        new(name, Low)
        {
            Tags = [Tag.Draw],
            funcs = [Is(2)],
            actionUnit = new()
            {
                [TurnStart] = (relic, _) =>
                    SpellBookCharacter.Instance!.Available.Any(card => card.Info.type == colour)
                        ? []
                        : relic.Draw(relic.Func(0)),
            },
        };

    /// <summary>
    /// Counts characters, not buffs: Array.Exists stops at the first of the four kinds that the
    /// enemy holds, so one with both Demonized and SteelDemon still counts once. Held gives null
    /// for a buff that is absent, and the test is for presence, not for an amount. JudgmentNecklace
    /// multiplies the result by 7 at the start of a turn, so two demons among three enemies give 14
    /// Illumination; with no enemies or no demons the count is 0 and its pattern "&gt; 0" returns
    /// no action. A further demon buff has to be added to this list to be counted.
    /// </summary>
    static int CountDemons(Character[] enemies) =>
        enemies.Count(enemy =>
            Array.Exists(
                [EBuff.Demonized, EBuff.GiantDemon, EBuff.PiercingDemon, EBuff.SteelDemon],
                demon => enemy.Held(demon) != null
            )
        );

    /// <summary>
    /// A relic that gives a random enemy a debuff after every few gains of Illumination.
    /// </summary>
    static SRelic Shard(string name, Tag tag, EBuff buff, int points) =>
        new(name, Low)
        {
            showType = EShowType.Combat,
            initValue = 0,
            tags = new() { [Tag.Concentration] = 3, [tag] = 2 },
            buffs = [EBuff.Illumination, buff],
            funcDic = new() { ["Step"] = Is(3), ["Amount"] = Is(points) },
            actionUnit = OnBuffGained(relic =>
                relic.Every(relic.Func("Step"), 1, relic.GiveOne(1, relic.Func("Amount")))
            ),
        };
}
