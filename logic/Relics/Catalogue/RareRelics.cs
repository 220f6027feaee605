/*
 * Declares the relics of one tier as a table of data plus handlers. An entry keeps its numbers in
 * funcs, read by index, or in funcDic, read by name, and its handlers run at a combat moment or on
 * an event such as a hit, a draw or a cast. A handler changes nothing directly: it returns
 * actions, and an empty list means no effect. Relics that count something keep the count in
 * relic.value and change it through returned Gain, Lose or Set actions. Entries without an action
 * unit supply only data, and the helpers below the table build or serve entries that share a
 * shape.
 */
using static MorvellanLogic.EDropType;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.Moment;
using static MorvellanLogic.RelicId;
using static MorvellanLogic.SharedRelicParts;
using static MorvellanLogic.SRelic;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

/// <summary>Relics of the tier <c>Mid</c>, which the game calls rare.</summary>
static class RareRelics
{
    /// <summary>
    /// Positions in buffs and funcs matter, because handlers refer to them by number: ScaldRelicB
    /// watches for buffs[0], Poisoned, and answers with buff 1, Wounded, so swapping the two
    /// reverses the relic. Rounding differs by entry. HerbalPowder rounds up, so 30 lost health at
    /// 7 percent gives 2.1 and heals 3, while PurpleWand divides whole numbers first, so 7 passives
    /// over 3 give 2 draws. IceArmor puts relic.value into its attack while the list is being
    /// built, and the Set(0) after it then empties the counter. MedicinalHerb starts at 7, so two
    /// hurting hits leave a heal of 5.
    /// </summary>
    public static readonly SRelic[] All =
    [
        new("BerserkerRelicA", Mid)
        {
            // The heal needs all five conditions of the handler at once. Health must be strictly
            // below the line, so an owner at exactly half health gets nothing, while the damage
            // limit is inclusive and adds health and shield together: a hit that takes 12 shield
            // and 8 health reaches 20 and heals 1. The line is stored as a percentage and divided
            // by 100f to match HealthRate, which is a fraction; dividing by a whole 100 would turn
            // 50 into 0, and the health test would then fail for any owner with health left.
            Tags = [Tag.Berserker, Tag.Health],
            funcDic = new()
            {
                ["HealthLine"] = Is(50),
                ["Heal"] = Is(1),
                ["Required"] = Is(20),
            },
            actionUnit = new()
            {
                onAfterAttackAction = (relic, owner, hit) =>
                    hit.IsByRedSpell
                    && hit.Attacker == owner
                    && hit.IsDirect
                    && owner.HealthRate < relic.Func("HealthLine") / 100f
                    && hit.LostHealth + hit.LostShield >= relic.Func("Required")
                        ? relic.SelfHeal(relic.Func("Heal"))
                        : [],
            },
        },
        new(BlackCloak, Mid) { funcs = [Is(50)] },
        new(BlackFlame, Mid) { Tags = [Tag.Ignite], buffs = [EBuff.Poisoned, EBuff.Armor] },
        new(BlackFourLeafClover, Mid)
        {
            showType = EShowType.Always,
            initValue = 4,
            funcDic = new()
            {
                ["Additional"] = Is(1),
                ["Remain"] = relic => relic.self?.value ?? relic.initValue,
            },
        },
        new(BlackoutCloth, Mid)
        {
            Tags = [Tag.Concentration],
            buffs = [EBuff.Illumination],
            funcs = [Is(2)],
        },
        Mask("BlueMouthMask", Tag.WaterPower, EBuff.MagicResist),
        Pinwheel("BluePinwheel", ESpellType.Blue),
        new("BurntImpurities", Mid)
        {
            tags = new() { [Tag.FirePower] = 5 },
            buffs = [EBuff.MagicPower],
            funcDic = new() { ["Base"] = Is(1) },
            actionUnit = new()
            {
                onDrawAction = OnGreyOrb(relic => relic.AttackOne(GreyOrbValue(relic))),
            },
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
        new("CoolTimeRelicB", Mid)
        {
            Tags = [Tag.Cooltime, Tag.Concentration],
            buffs = [EBuff.Illumination],
            actionUnit = new()
            {
                onAfterCooling = (relic, _, cooled) =>
                    cooled.Cards.Values.Sum() is > 0 and var turns ? relic.SelfBuff(0, turns) : [],
            },
        },
        new("CoolTimeRelicC", Mid)
        {
            showType = EShowType.Combat,
            initValue = 0,
            Tags = [Tag.Cooltime, Tag.Draw],
            funcs = [Is(1), Is(3)],
            actionUnit = new()
            {
                onAfterCooling = (relic, _, cooled) =>
                    cooled.Trigger.caster != null
                        ? relic.Every(
                            relic.Func(1),
                            cooled.Cards.Values.Count(turns => turns > 0),
                            relic.Draw(relic.Func(0))
                        )
                        : [],
            },
        },
        new(CryingMask, Mid) { funcDic = new() { ["MaxHealth"] = Is(2) } },
        new(DecompositionKit, Mid) { Tags = [Tag.Draw], funcs = [Is(1)] },
        new("DoubleBurnStove", Mid)
        {
            Tags = [Tag.Health],
            actionUnit = new()
            {
                [CombatEnd] = (relic, _) =>
                    relic
                        .SelfHeal(
                            SpellBookCharacter.GetElementCount(EElement.Grey, EElementCont.All)
                        )
                        .SetCondition(heal => heal.value > 0),
            },
        },
        new(DropJewelry, Mid) { Tags = [Tag.Health] },
        new("ElementMesh", Mid)
        {
            showType = EShowType.Combat,
            initValue = 0,
            Tags = [Tag.Draw],
            funcDic = new()
            {
                ["Max"] = _ => SpellBookCharacter.Instance?.ElementCapacity ?? 2,
                ["Per"] = Is(2),
                ["Draw"] = Is(1),
            },
            actionUnit = new() { [TurnStart] = DrawForFreeSlots, [TurnEnd] = CountFreeSlots },
        },
        new(ElementPump, Mid)
        {
            Tags = [Tag.Draw],
            funcDic = new() { ["RoundCounter"] = _ => CombatData.RoundCounter },
        },
        new(FireJewelry, Mid)
        {
            showType = EShowType.Always,
            initValue = 0,
            funcs = [Is(1), Is(2)],
        },
        new("FirePowerRelicA", Mid)
        {
            Tags = [Tag.FirePower],
            buffs = [EBuff.MagicPower],
            funcs = [Is(3), Is(1)],
            actionUnit = new() { onSpellAction = BuffForCostlySpell(EElement.Red) },
        },
        new(FlagOfVictory, Mid)
        {
            showType = EShowType.Always,
            initValue = 0,
            funcDic = new() { ["Count"] = Is(2), ["Reinforce"] = Is(1) },
        },
        new(FourLeafClover, Mid)
        {
            showType = EShowType.Always,
            initValue = 3,
            funcs = [Is(2), Own, Is(3)],
        },
        new(FreeGiftVoucher, Mid) { funcDic = new() { ["Count"] = Is(1) } },
        new(FrogDoll, Mid)
        {
            Tags = [Tag.Health],
            funcDic = new() { ["MaxHealth"] = Is(3), ["Health"] = Is(5) },
        },
        new("FrozenImpurities", Mid)
        {
            Tags = [Tag.WaterPower],
            buffs = [EBuff.MagicResist],
            funcDic = new() { ["Base"] = Is(1) },
            actionUnit = new()
            {
                onDrawAction = OnGreyOrb(relic => relic.SelfShield(GreyOrbValue(relic))),
            },
        },
        new(GoldenCoinBank, Mid)
        {
            showType = EShowType.Always,
            initValue = 0,
            Tags = [Tag.Gold],
            funcDic = new() { ["Amount"] = Is(10), ["Bonus"] = Is(50) },
            actionUnit = new() { [CombatEnd] = (relic, _) => relic.Gain(relic.Func("Amount")) },
        },
        new(HandGrenade, Mid) { funcDic = new() { ["Value"] = Is(50) } },
        new("HeavyProtection", Mid)
        {
            Tags = [Tag.Shield],
            buffs = [EBuff.BloodyShield],
            funcs = [Is(2)],
            actionUnit = new() { [CombatStart] = GiveBuffs },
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
        new("HornRimmedGlasses", Mid)
        {
            tags = new() { [Tag.Concentration] = 5 },
            buffs = [EBuff.LightSource],
            actionUnit = OnBuffGained(relic => relic.ActAgain(0)),
        },
        new("IceArmor", Mid)
        {
            showType = EShowType.Combat,
            initValue = 0,
            Tags = [Tag.Shield],
            buffs = [EBuff.Shield],
            actionUnit = new()
            {
                [BeforeDraw] = (relic, _) =>
                    relic.value > 0 ? [relic.AttackOne(relic.value), relic.Set(0)] : [],
                onAfterAttackAction = (relic, owner, hit) =>
                    hit.Target == owner && hit.LostShield > 0
                        ? relic.Gain((int)MathF.Ceiling(hit.LostShield * .5f))
                        : [],
            },
        },
        new(IceArmorRelicA, Mid)
        {
            Tags = [Tag.Armor],
            buffs = [EBuff.Armor, EBuff.MagicResist, EBuff.Shield],
        },
        new("IceBucket", Mid)
        {
            Tags = [Tag.Shield],
            funcDic = new() { ["Shield"] = Is(5) },
            actionUnit = new()
            {
                onDropAction = (relic, _, drop) =>
                    !drop.ByEnemy
                    && drop.Elements.Count(orb => orb.type != EElement.Grey) is > 0 and var orbs
                        ? relic.SelfShield(orbs * relic.Func("Shield"))
                        : [],
            },
        },
        new("IceThronRelicE", Mid)
        {
            Tags = [Tag.IceThron],
            buffs = [EBuff.Reflect, EBuff.Armor],
            funcs = [Is(1), Is(1)],
            actionUnit = new() { onSpellAction = Each(ESpellType.Blue, GiveBuffs) },
        },
        new("IgniteRelicA", Mid)
        {
            Tags = [Tag.Ignite],
            buffs = [EBuff.Poisoned],
            funcs = [Is(15), Is(1)],
            actionUnit = new()
            {
                onAfterAttackAction = (relic, owner, hit) =>
                    hit.IsByRedSpell
                    && hit.IsDirect
                    && hit.Target != owner
                    && hit.LostHealth >= relic.Func(0)
                        ? relic.Give(hit.Target, 0, relic.Func(1))
                        : [],
            },
        },
        new(InstantCamera, Mid)
        {
            showType = EShowType.Always,
            initValue = 0,
            Tags = [Tag.Health],
            funcDic = new() { ["Step"] = Is(2), ["HealMax"] = Is(1) },
        },
        new(Leaf, Mid) { Tags = [Tag.Draw], funcs = [Is(1)] },
        new("LeatherGloves", Mid)
        {
            Tags = [Tag.FirePower, Tag.Health],
            buffs = [EBuff.MagicPower, EBuff.MagicResist],
            funcDic = new() { ["MagicPower"] = Is(2), ["MagicResist"] = Is(2) },
            actionUnit = new()
            {
                [TurnOver] = (relic, owner) => owner.LostHealth < 1 ? GiveBuffs(relic, owner) : [],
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
        new(MagicStove, Mid)
        {
            showType = EShowType.Always,
            initValue = 0,
            funcs = [Is(3), Is(1)],
        },
        new(MagnifyingGlass, Mid) { funcs = [Is(1)] },
        new("MedicinalHerb", Mid)
        {
            showType = EShowType.Combat,
            initValue = 7,
            Tags = [Tag.Health],
            funcs = [Is(7), Is(1)],
            actionUnit = new()
            {
                [CombatStart] = (relic, _) => relic.Set(relic.Func(0)),
                [CombatEnd] = (relic, _) => relic.value > 0 ? relic.SelfHeal(relic.value) : [],
                onAfterAttackAction = (relic, owner, hit) =>
                    hit.Hurts(owner) ? relic.Lose(relic.Func(1)) : [],
            },
        },
        Bowl("MediumElementBowl", Mid, 2),
        WaistPocket("MediumWaistPocket", Mid, 1),
        new(PaperOil, Mid) { funcDic = new() { ["Amount"] = Is(2) } },
        new("PhotonCapture", Mid)
        {
            showType = EShowType.Combat,
            initValue = 0,
            tags = new() { [Tag.Passive] = 3, [Tag.Concentration] = 2 },
            buffs = [EBuff.Illumination],
            funcDic = new() { ["Increase"] = Is(1), ["Amount"] = Own },
            actionUnit = new()
            {
                [TurnEnd] = (relic, owner) => relic.value > 0 ? GiveAmount(relic, owner) : [],
                onUseSpellAction = Each(
                    ESpellType.Passive,
                    (relic, _) => relic.Gain(relic.Func("Increase"))
                ),
            },
        },
        new("PouchOfLife", Mid)
        {
            Tags = [Tag.Health],
            funcDic = new() { ["Heal"] = Is(1) },
            actionUnit = new() { [TurnStart] = (relic, _) => relic.SelfHeal(relic.Func("Heal")) },
        },
        new("PullUpBand", Mid)
        {
            tags = new()
            {
                [Tag.FirePower] = 2,
                [Tag.WaterPower] = 2,
                [Tag.Concentration] = 2,
            },
            buffs = [EBuff.MagicPower, EBuff.MagicResist, EBuff.LightSource],
            funcDic = new()
            {
                ["HealthMax"] = Is(100),
                ["MagicPower"] = Is(1),
                ["MagicResist"] = Is(1),
                ["LightSource"] = Is(2),
            },
            actionUnit = new()
            {
                [TurnEnd] = (relic, owner) =>
                    owner.HealthMax < relic.Func("HealthMax") ? GiveBuffs(relic, owner) : [],
            },
        },
        new(PurifyingMask, Mid)
        {
            showType = EShowType.Always,
            initValue = 3,
            Tags = [Tag.Health],
            funcDic = new() { ["Count"] = Is(3) },
        },
        new("PurpleFlower", Mid)
        {
            Tags = [Tag.Passive, Tag.WaterPower],
            buffs = [EBuff.MagicResist],
            funcs = [Is(1)],
            actionUnit = OnPassiveSpell(GiveBuffs),
        },
        new("PurpleHammer", Mid)
        {
            Tags = [Tag.Passive],
            funcs = [Is(1)],
            actionUnit = OnPassiveSpell(
                (relic, owner) => SAction.SpellReinforce(owner, RANDOM, 0, relic.Func(0))
            ),
        },
        new("PurpleIce", Mid)
        {
            Tags = [Tag.Passive, Tag.Cooltime],
            funcs = [Is(1), Is(3)],
            actionUnit = OnPassiveSpell(
                (relic, owner) => SAction.Cooling(owner, RANDOM, 0, relic.Func(1), relic.Func(0))
            ),
        },
        new("PurpleLeaf", Mid)
        {
            Tags = [Tag.Passive, Tag.FirePower],
            buffs = [EBuff.MagicPower],
            funcs = [Is(1)],
            actionUnit = OnPassiveSpell(GiveBuffs),
        },
        new("PurplePocket", Mid)
        {
            showType = EShowType.Combat,
            initValue = 0,
            Tags = [Tag.Passive, Tag.Draw],
            funcs = [Is(1), Is(2)],
            actionUnit = new()
            {
                [CombatStart] = (relic, _) => relic.Set(0),
                [CombatEnd] = (relic, _) => relic.Set(0),
                onDrawAction = (relic, _, orb) =>
                    orb == SElement.purple
                        ? relic.Every(relic.Func(1), 1, relic.Draw(relic.Func(0)))
                        : [],
            },
        },
        new("PurpleStem", Mid)
        {
            Tags = [Tag.Passive, Tag.Health],
            funcs = [Is(1)],
            actionUnit = OnPassiveSpell((relic, _) => relic.SelfHeal(relic.Func(0))),
        },
        new("PurpleStoneStatue", Mid)
        {
            Tags = [Tag.Passive],
            buffs = [EBuff.Illumination],
            actionUnit = new() { [CombatStart] = RewardBookContents },
        },
        new("PurpleWand", Mid)
        {
            Tags = [Tag.Passive, Tag.Draw],
            funcs = [Is(1), Is(3)],
            actionUnit = new()
            {
                [CombatStart] = (relic, _) =>
                    relic.Draw(relic.Func(0) * (CountPassives() / relic.Func(1)), ETimeLimit.ONCE),
            },
        },
        new(RedCloak, Mid)
        {
            showType = EShowType.Always,
            initValue = 0,
            Tags = [Tag.Berserker, Tag.Gold],
            funcs = [Is(1000)],
            actionUnit = new() { onAfterAttackAction = GiveGoldForLostHealth },
        },
        Mask("RedEyesMask", Tag.FirePower, EBuff.MagicPower),
        new("RelicDisplayBox", Mid)
        {
            // It counts itself, also where it is offered.
            funcs = [relic => Relic.liveRelics.Count + (Player.HasRelic(relic.name) ? 0 : 1)],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.AttackOne(relic.Func(0)) },
        },
        new(RingOfPunishment, Mid) { funcDic = new() { ["Amount"] = Is(3) } },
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
                [CombatStart] = (relic, owner) =>
                    SAction.OnRandomTarget(
                        owner,
                        enemy =>
                            [
                                relic.Give(enemy, 0, relic.Func("Scald")),
                                relic.Give(enemy, 1, relic.Func("Poisoned")),
                            ]
                    ),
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
        new("RisingWaistBelt", Mid)
        {
            Tags = [Tag.Draw],
            funcDic = new() { ["DrawCount"] = Is(2) },
            actionUnit = new()
            {
                [CombatStart] = (relic, _) => relic.Draw(relic.Func("DrawCount")),
            },
        },
        new("ScaldRelicB", Mid)
        {
            Tags = [Tag.Scald, Tag.Ignite],
            buffs = [EBuff.Poisoned, EBuff.Wounded],
            funcs = [Is(1)],
            actionUnit = new()
            {
                onAfterBuffAction = (relic, owner, gain) =>
                    gain.Target != owner && gain.Gives(gain.Target, relic.buffs![0])
                        ? relic.Give(gain.Target, 1, relic.Func(0))
                        : [],
            },
        },
        new("ScaldRelicC", Mid)
        {
            Tags = [Tag.Scald],
            buffs = [EBuff.Wounded],
            funcs = [Is(1)],
            actionUnit = new()
            {
                onAfterAttackAction = (relic, owner, hit) =>
                    hit.IsByRedSpell && hit.Attacker == owner && hit.Trigger.repeat > 1
                        ? relic.Give(hit.Target, 0, relic.Func(0))
                        : [],
            },
        },
        new(ShieldIgnoreRelicA, Mid)
        {
            Tags = [Tag.IgnoreShield],
            buffs = [EBuff.Shield],
            funcs = [Is(50)],
        },
        new("ShieldIgnoreRelicC", Mid)
        {
            showType = EShowType.Combat,
            initValue = 0,
            Tags = [Tag.IgnoreShield],
            buffs = [EBuff.Piercing],
            funcs = [Is(3), Is(2)],
            actionUnit = new()
            {
                onSpellAction = Each(
                    ESpellType.Red,
                    (relic, _) => relic.Every(relic.Func(0), 1, relic.SelfBuff(0, relic.Func(1)))
                ),
            },
        },
        new(ShieldSaver, Mid)
        {
            Tags = [Tag.Shield],
            buffs = [EBuff.Shield],
            funcs = [Is(2)],
        },
        new(Shredder, Mid) { funcDic = new() { ["Count"] = Is(1) } },
        new("SoloRing", Mid)
        {
            Tags = [Tag.Health],
            funcDic = new() { ["Heal"] = Is(5) },
            actionUnit = new()
            {
                [CombatEnd] = (relic, _) =>
                    CombatData.RoundCounter % 2 == 1 ? relic.SelfHeal(relic.Func("Heal")) : [],
            },
        },
        new(StatueOfShadow, Mid)
        {
            showType = EShowType.Always,
            initValue = 0,
            funcDic = new() { ["Increment"] = Is(1), ["Max"] = Is(3) },
        },
        new("StringOfCycles", Mid)
        {
            showType = EShowType.Combat,
            initValue = 0,
            Tags = [Tag.Extinction],
            funcDic = new() { ["Count"] = Is(3), ["Revive"] = Is(1) },
            actionUnit = new()
            {
                onAfterDestroied = (relic, owner, destroyed) =>
                    relic.Every(
                        relic.Func("Count"),
                        destroyed.Cards.Count,
                        SAction.SpellRevive(owner, RANDOM, 0, relic.Func("Revive"))
                    ),
            },
        },
        new(StrongHeartRing, Mid)
        {
            Tags = [Tag.Health],
            funcDic = new() { ["MaxHealth"] = Is(5) },
        },
        new("ThickArmor", Mid)
        {
            Tags = [Tag.Shield],
            buffs = [EBuff.ThickSkin],
            funcDic = new() { ["Amount"] = Is(50) },
            actionUnit = new() { [CombatStart] = GiveAmount },
        },
        new(TreasureMap, Mid)
        {
            funcDic = new()
            {
                ["HealMax"] = Is(4),
                ["Gold"] = Is(40),
                ["Spell"] = Is(1),
            },
        },
        new("WaterPowerRelicA", Mid)
        {
            Tags = [Tag.WaterPower],
            buffs = [EBuff.MagicResist],
            funcs = [Is(3), Is(2)],
            actionUnit = new() { onSpellAction = BuffForCostlySpell(EElement.Blue) },
        },
        new("WaterWheel", Mid)
        {
            Tags = [Tag.Armor],
            buffs = [EBuff.Armor],
            funcs = [Is(1)],
            actionUnit = new() { [TurnEnd] = (relic, _) => relic.ActAgain(0) },
        },
        new(WhiteCloak, Mid) { Tags = [Tag.Health], funcs = [Is(30), Is(5), Is(5), Is(5), Is(2)] },
        Pinwheel("YellowPinwheel", ESpellType.Yellow),
    ];

    /// <summary>A relic that gives a buff when a turn starts at low health.</summary>
    static SRelic Mask(string name, Tag tag, EBuff buff) =>
        new(name, Mid)
        {
            Tags = [tag, Tag.Berserker],
            buffs = [buff],
            funcDic = new() { ["HealthCut"] = Is(25), ["Amount"] = Is(3) },
            actionUnit = new()
            {
                [TurnStart] = (relic, owner) =>
                    owner.Health <= relic.Func("HealthCut") ? GiveAmount(relic, owner) : [],
            },
        };

    /// <summary>A relic that draws an orb after every few spells of a colour.</summary>
    static SRelic Pinwheel(string name, ESpellType colour) =>
        new(name, Mid)
        {
            showType = EShowType.Combat,
            initValue = 0,
            Tags = [Tag.Draw],
            funcs = [Is(1), Is(4)],
            actionUnit = new()
            {
                [CombatStart] = (relic, _) => relic.Set(0),
                [CombatEnd] = (relic, _) => relic.Set(0),
                onSpellAction = Each(
                    colour,
                    (relic, _) => relic.Every(relic.Func(1), 1, relic.Draw(relic.Func(0)))
                ),
            },
        };

    /// <summary>
    /// The damage or shield per grey orb: "Base" plus the player's first listed buff.
    /// </summary>
    static int GreyOrbValue(SRelic relic) => relic.Func("Base") + Math.Max(0, relic.Held(0));

    /// <summary>
    /// Spends at turn start what CountFreeSlots added at turn end. The division is between whole
    /// numbers, so only full groups of "Per" slots pay out: with a counter of 5 and "Per" at 2,
    /// times is 2, the relic draws 2 orbs and loses 4, and the remaining 1 stays for a later turn.
    /// Taking off times * "Per" instead of setting the counter to 0 is what keeps that remainder. A
    /// counter below "Per" gives 0 and returns no action. "Per" must not be 0, since the division
    /// would throw. The owner goes unused but is part of the handler's signature.
    /// </summary>
    static SAction DrawForFreeSlots(SRelic relic, Character owner) =>
        relic.value / relic.Func("Per") is > 0 and var times
            ? [relic.Draw(relic.Func("Draw") * times), relic.Lose(times * relic.Func("Per"))]
            : [];

    /// <summary>
    /// Adds the free slots of the hand to the counter, which is turned into draws next turn.
    /// </summary>
    static SAction CountFreeSlots(SRelic relic, Character owner) =>
        relic.Func("Max") - SpellBookCharacter.Instance!.Drawed.Count() is > 0 and var free
            ? relic.Gain(free)
            : [];

    /// <summary>
    /// Gives the first listed buff for each spell that costs at least Func(0) orbs of a colour.
    /// </summary>
    static Func<SRelic, Character, SSpellParams, SAction> BuffForCostlySpell(EElement colour) =>
        (relic, _, cast) =>
            cast.info.elements?.Count(orb => orb.type == colour) >= relic.Func(0)
                ? relic.SelfBuff(0, relic.Func(1))
                : [];

    /// <summary>
    /// Heals for each passive spell in the book and gives Illumination for each other spell.
    /// </summary>
    static SAction RewardBookContents(SRelic relic, Character owner)
    {
        // The order of the two declarations matters, since others is worked out from passives: 8
        // spells with 3 passives give 3 and 5. The subtraction relies on CountCards counting
        // within the same set of spells as Spells, or the two numbers would not add up to the
        // book. The "!" only quiets the null check of the compiler, so this must run while a
        // SpellBookCharacter instance exists, as it would throw otherwise. CountPassives is not a
        // substitute here, because it goes through Player.Spells rather than the spell book.
        int passives = CountCards(ESpellType.Passive),
            others = SpellBookCharacter.Instance!.Spells.Length - passives;
        // Both actions are put in the list even when their count is 0, and each carries a
        // condition on its own value in place of a choice made here. With 5 spells that are all
        // passive, the heal holds 5 and meets its condition, while the buff holds 0 and does not;
        // an empty book fails both. Buff index 0 is the first entry in the relic's buffs,
        // Illumination for PurpleStoneStatue, so a relic that reuses this handler must list the
        // buff it wants to give first.
        return
        [
            relic.SelfHeal(passives).SetCondition(heal => heal.value > 0),
            relic.SelfBuff(0, others).SetCondition(light => light.value > 0),
        ];
    }

    /// <summary>Counts the passive spells collected in the run.</summary>
    static int CountPassives() =>
        Player.Spells.Count(key =>
            SpellManager.TryGetInfo(key, out var spell) && spell.type == ESpellType.Passive
        );

    /// <summary>Gives gold for health lost to attacks, up to a limit for the whole run.</summary>
    static SAction GiveGoldForLostHealth(SRelic relic, Character owner, Attacked hit)
    {
        // The counter in relic.value is the total paid so far, so Func(0) minus the counter is
        // what may still be paid. With a limit of 1000 and 995 already paid, a hit that costs 12
        // health pays 5, and the next one finds 0 left. RedCloak starts the counter at 0 and has
        // no handler that resets it at the start or end of combat, unlike PurplePocket; adding one
        // would turn the limit into one per combat. Taking the smaller of the two numbers keeps a
        // large hit from passing the limit.
        int paid = Math.Min(hit.LostHealth, relic.Func(0) - relic.value);
        // The hit may have landed on someone else, so the target is checked before anything is
        // paid; working out the amount first does no harm, as it only reads values. Testing paid >
        // 0 covers a hit that the shield took in full, where LostHealth is 0, and a limit that is
        // used up. Gain and Gold must receive the same number: if the gold were changed alone, for
        // example doubled, the counter would no longer show what was paid and the limit would stop
        // matching the gold given.
        return hit.Target == owner && paid > 0 ? [relic.Gain(paid), SAction.Gold(owner, paid)] : [];
    }
}
