/*
 * Declares relic entries, many of which react when the player casts a passive spell. OnPurple
 * wraps such a rule so that it hangs on onUseSpellAction and is filtered to Passive; ShootingStar
 * filters the same way but hangs on onSpellAction, so it does not share OnPurple's once-per-cast
 * timing. Mask and WaistPocket build families of entries that differ by a few values. The
 * remaining rules answer the start or end of combat, turns or drawn orbs, and a few of them keep a
 * counter in the relic between calls.
 */
using static MorvellanCore.EMapTile;
using static MorvellanLogic.EDropType;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.ESpellType;
using static MorvellanLogic.Moment;
using static MorvellanLogic.SRelic;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

/// <summary>Most of these answer purple spells.</summary>
static class PurpleRelics
{
    /// <summary>
    /// Edges matter in several rules. MagicTape needs health strictly below 20, so 19 triggers it
    /// and 20 does not, while a Mask accepts 25 exactly; both compare health points, not a
    /// percentage. MagicBomb tests its charges and the FOREST tile before spending, so a fight
    /// elsewhere costs none of its 3. PurpleWand divides before multiplying: 7 passive spells give
    /// 1 * (7 / 3) = 2 draws, and 2 spells give 0. CountPassives leaves out keys whose lookup
    /// fails. PurplePocket clears its counter at both ends of combat, so a half-finished pair of
    /// purple orbs is not carried into the next fight.
    /// </summary>
    public static readonly SRelic[] All =
    [
        Mask("RedEyesMask", Tag.FirePower, EBuff.MagicPower),
        Mask("BlueMouthMask", Tag.WaterPower, EBuff.MagicResist),
        new("MagicBomb", Special)
        {
            showType = EShowType.Always,
            initValue = 3,
            funcs = [Own],
            funcDic = new() { ["Damage"] = Is(100) },
            actionUnit = new()
            {
                [CombatStart] = (relic, _) =>
                    relic.Func(0) > 0 && CombatData.TileType == FOREST
                        ?
                        [
                            relic.Lose(1),
                            relic.AttackAll(relic.Func("Damage"), EDamageType.Absolute),
                        ]
                        : [],
            },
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
                    Blue,
                    (relic, _) => relic.Every(relic.Func(0), 1, relic.SelfBuff(0, relic.Func(1)))
                ),
            },
        },
        new("ShieldSaver", Mid)
        {
            Tags = [Tag.Shield],
            buffs = [EBuff.Shield],
            funcs = [Is(2)],
        },
        new("PurpleLeaf", Mid)
        {
            Tags = [Tag.Passive, Tag.FirePower],
            buffs = [EBuff.MagicPower],
            funcs = [Is(1)],
            actionUnit = OnPurple(GiveBuffs),
        },
        new("PurpleFlower", Mid)
        {
            Tags = [Tag.Passive, Tag.WaterPower],
            buffs = [EBuff.MagicResist],
            funcs = [Is(1)],
            actionUnit = OnPurple(GiveBuffs),
        },
        new("PurpleShield", Low)
        {
            Tags = [Tag.Passive],
            buffs = [EBuff.Shield],
            funcs = [Is(5)],
            actionUnit = OnPurple((relic, _) => relic.SelfShield(relic.Func(0))),
        },
        new("PurpleArmor", Low)
        {
            Tags = [Tag.Passive, Tag.Armor],
            buffs = [EBuff.Armor],
            funcs = [Is(2)],
            actionUnit = OnPurple(GiveBuffs),
        },
        new("PurpleFire", Low)
        {
            Tags = [Tag.Passive],
            funcs = [Is(7)],
            actionUnit = OnPurple((relic, _) => relic.AttackOne(relic.Func(0))),
        },
        new("PurpleHammer", Mid)
        {
            Tags = [Tag.Passive],
            funcs = [Is(1)],
            actionUnit = OnPurple(
                (relic, owner) => SAction.SpellReinforce(owner, RANDOM, 0, relic.Func(0))
            ),
        },
        new("ShootingStar", Top)
        {
            Tags = [Tag.Passive, Tag.Draw],
            funcs = [Is(1)],
            actionUnit = new()
            {
                onSpellAction = Each(
                    Passive,
                    (relic, owner) =>
                        SAction.ElementAdd(
                            owner,
                            EElement.Rainbow,
                            relic.Func(0),
                            true,
                            EElementCont.Used
                        )
                ),
            },
        },
        new("PurpleLight", Low)
        {
            Tags = [Tag.Passive, Tag.Concentration],
            buffs = [EBuff.Illumination],
            funcs = [Is(6)],
            actionUnit = OnPurple(GiveBuffs),
        },
        new("PurpleStem", Mid)
        {
            Tags = [Tag.Passive, Tag.Health],
            funcs = [Is(1)],
            actionUnit = OnPurple((relic, _) => relic.SelfHeal(relic.Func(0))),
        },
        new("PurpleIce", Mid)
        {
            Tags = [Tag.Passive, Tag.Cooltime],
            funcs = [Is(1), Is(3)],
            actionUnit = OnPurple(
                (relic, owner) => SAction.Cooling(owner, RANDOM, 0, relic.Func(1), relic.Func(0))
            ),
        },
        new("PurpleHand", Deprecated) { Tags = [Tag.Passive] },
        new("PurpleConverter", Deprecated) { Tags = [Tag.Passive, Tag.Draw] },
        WaistPocket("MediumWaistPocket", Mid, 1),
        WaistPocket("LargeWaistPocket", Top, 2),
        new("PurificationStoneStatue", Low) { funcs = [Is(2)] },
        new("RedGinseng", Low) { Tags = [Tag.Health], funcs = [Is(5), Is(15)] },
        new("StarlightPurplePocket", Deprecated) { Tags = [Tag.Passive, Tag.Draw] },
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
    ];

    /// <summary>strength for who begins a turn with little health</summary>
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

    /// <summary>casts passive spells for nothing as the fight begins</summary>
    static SRelic WaistPocket(string name, EDropType dropType, int spells) =>
        new(name, dropType)
        {
            Tags = [Tag.Passive],
            funcs = [Is(spells)],
            actionUnit = new()
            {
                [CombatStart] = (relic, owner) =>
                    SAction.SpellUse(owner, RANDOM, ESpellSelectFilter.Passive, relic.Func(0)),
            },
        };

    /// <summary>
    /// once for each passive spell that the player casts, however often it takes effect
    /// </summary>
    static ActionPassiveUnit<SRelic> OnPurple(Func<SRelic, Character, SAction> answer) =>
        new() { onUseSpellAction = Each(Passive, answer) };

    /// <summary>the passive spells that the run has collected</summary>
    static int CountPassives() =>
        Player.Spells.Count(key =>
            SpellManager.TryGetInfo(key, out var spell) && spell.type == Passive
        );
}
