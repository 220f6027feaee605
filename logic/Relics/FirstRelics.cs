using static MorvellanLogic.EDropType;
using static MorvellanLogic.Moment;
using static MorvellanLogic.RelicHooks;
using static MorvellanLogic.SAction;
using static MorvellanLogic.SRelic;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

/// What a run finds from its first act on. Relics without hooks are asked for by name where their rule stands.
static class FirstRelics
{
    public static readonly SRelic[] All =
    [
        new("Potato", Start)
        {
            tags = Tags((Tag.Health, 2)),
            buffs = [EBuff.Regeneration],
            funcs = [Is(3)],
            actionUnit = AtStart(GiveBuffs),
        },
        new("PoisonousMushroom", Low)
        {
            tags = Tags((Tag.Ignite, 5)),
            buffs = [EBuff.Poisoned],
            funcs = [Is(3)],
            actionUnit = AtStart(
                (relic, v) => Buff(v, relic.buffs![0], relic.Func(0), v.AllTargets)
            ),
        },
        new("Aegis", Low)
        {
            tags = Tags((Tag.Shield, 5)),
            buffs = [EBuff.Shield],
            funcs = [Is(16)],
            actionUnit = AtStart((relic, v) => SelfShield(v, relic.Func(0), EShieldType.Plain)),
        },
        new("LeatherJacket", Low)
        {
            tags = Tags((Tag.Armor, 5)),
            buffs = [EBuff.Armor],
            funcs = [Is(4)],
            actionUnit = AtStart(GiveBuffs),
        },
        new("WaistBelt", Low)
        {
            tags = Tags((Tag.Draw, 1)),
            funcs = [Is(1)],
            actionUnit = AtStart(DrawOnce),
        },
        new("RelicDisplayBox", Mid)
        {
            tags = Tags((Tag.None, 1)),
            funcs = [(_, _) => Relic.liveRelics.Count],
            actionUnit = AtStart(
                (relic, v) =>
                    Redefine(_ =>
                        v.RandomTarget is { } target
                            ? Attack(v, relic.Func(0), 0, target).SetRandomTarget()
                            : None()
                    )
            ),
        },
        new("SpellDisplayBox", Low)
        {
            tags = Tags((Tag.Passive, 2)),
            funcs = [(_, _) => CombatData.GetUsedSpellCount(ESpellType.Passive)],
            actionUnit = At(TurnEnd, (relic, v) =>
                Attack(v, relic.Func(0), 0, v.AllTargets).SetCondition(action => action.value > 0)
            ),
        },
        new("GoldenGoose", Low) { tags = Tags((Tag.Gold, 5)), funcs = [Is(20)] },
        new("Flyer", Low) { tags = Tags((Tag.Gold, 5)), funcs = [Is(5)] },
        new("PortableChair", Deprecated) { tags = Tags(), funcs = [Is(2)] },
        new("PickingTool", Low)
        {
            tags = Tags((Tag.Health, 2)),
            funcs = [Is(4)],
            actionUnit = At(CombatEnd, (relic, v) =>
                SelfHeal(v, relic.Func(0))
                    .SetCondition(_ =>
                        CharacterPlayer.IsAlive && CombatData.TileType == EMapTile.FOREST
                    )
            ),
        },
        new("Telescope", Low)
        {
            tags = Tags((Tag.FirePower, 4), (Tag.WaterPower, 5)),
            buffs = [EBuff.MagicPower, EBuff.MagicResist],
            funcs = [Is(3), Is(3)],
            actionUnit = AtStart(
                (relic, v) =>
                    GiveBuffs(relic, v).SetCondition(_ => CombatData.TileType == EMapTile.FIELD)
            ),
        },
        new("ProtectionPendant", Low) { tags = Tags((Tag.None, 1)) },
        new("LifeExtractor", Low)
        {
            tags = Tags((Tag.Health, 2)),
            funcs = [Is(5)],
            actionUnit = At(CombatEnd, (relic, v) =>
                HealMax(v, relic.Func(0), v)
                    .SetCondition(_ =>
                        CharacterPlayer.IsAlive && CombatData.TileType == EMapTile.ELITE
                    )
            ),
        },
        new("MeditationBell", Low) { tags = Tags((Tag.None, 1)), funcs = [Is(1)] },
        new("BrightAir", Low) { tags = Tags((Tag.None, 1)), funcs = [Is(1)] },
        new("BlackCloak", Mid) { tags = Tags((Tag.None, 1)), funcs = [Is(50)] },
        new("DropJewelry", Mid) { tags = Tags((Tag.Health, 2)) },
        new("FireJewelry", Mid)
        {
            showType = SRelic.EShowType.Always,
            initValue = 0,
            tags = Tags((Tag.None, 1)),
            funcs = [Is(1), Is(2)],
        },
        new("FourLeafClover", Mid)
        {
            showType = SRelic.EShowType.Always,
            initValue = 3,
            tags = Tags((Tag.None, 1)),
            funcs = [Is(2), (relic, _) => Player.GetRelicValue(relic.name), Is(3)],
        },
        new("VIPMembershipCard", Special) { tags = Tags((Tag.Gold, 5)), funcs = [Is(30)] },
        new("BubbleGum", Low)
        {
            tags = Tags((Tag.Berserker, 5), (Tag.Health, 2)),
            funcs = [Is(30)],
            actionUnit = AtStart(
                (relic, v) =>
                    SelfHeal(v, (int)MathF.Ceiling(relic.Func(0) / 100f * v.LostHealth))
                        .SetCondition(_ =>
                            CombatData.TileType
                                is EMapTile.ELITE
                                    or EMapTile.BOSS0
                                    or EMapTile.BOSS1
                        )
            ),
        },
        new("RedCloak", Mid)
        {
            showType = SRelic.EShowType.Always,
            initValue = 0,
            tags = Tags((Tag.Berserker, 5), (Tag.Gold, 5)),
            funcs = [Is(1000)],
            actionUnit = new() { onAfterAttackAction = PayForWounds },
        },
        new("WhiteCloak", Mid)
        {
            tags = Tags((Tag.Health, 2)),
            funcs = [Is(30), Is(5), Is(5), Is(5), Is(2)],
        },
        new("BlackSkull", Top) { tags = Tags((Tag.Berserker, 5)), funcs = [Is(50), Is(50)] },
        new("SkeletonDoll", Top)
        {
            tags = Tags((Tag.Berserker, 5), (Tag.Draw, 1)),
            funcs = [Is(1)],
            actionUnit = new()
            {
                onAfterAttackAction = (relic, v, hit) => hit.Hurts(v) ? DrawNow(relic, v) : None(),
            },
        },
        new("ElementExtractor", Top)
        {
            showType = SRelic.EShowType.Combat,
            initValue = 0,
            tags = Tags((Tag.Draw, 1)),
            funcs = [Is(4), Is(1)],
            actionUnit = new()
            {
                onSpellAction = (relic, v, _) =>
                    AddIterateRelic(v, relic.name, 1, relic.Func(0), DrawNow(relic, v, 1)),
            },
        },
        new("PurpleEarring", Low)
        {
            tags = Tags((Tag.Passive, 2), (Tag.Draw, 1)),
            funcs = [Is(1)],
            actionUnit = new()
            {
                onUseSpellAction = (relic, v, cast) =>
                    DrawNow(relic, v).SetCondition(_ => cast.info.type == ESpellType.Passive),
            },
        },
        new("1+1=3", Top)
        {
            showType = SRelic.EShowType.Combat,
            initValue = 0,
            tags = Tags((Tag.Draw, 1)),
            funcs = [Is(1), Is(2)],
            actionUnit = new()
            {
                onDrawAction = (relic, v, element) =>
                    element.reinforced
                        ? AddIterateRelic(v, relic.name, 1, relic.Func(1), DrawNow(relic, v))
                        : None(),
            },
        },
        new("EnergeCore", Top)
        {
            tags = Tags((Tag.Draw, 1)),
            funcs = [Is(1)],
            actionUnit = AtStart(DrawAlways),
        },
        new("CathodeCore", Top)
        {
            tags = Tags((Tag.Draw, 1)),
            funcs = [Is(3)],
            actionUnit = AtStart(DrawAlways),
        },
        new("CirculatingCore", Top)
        {
            tags = Tags((Tag.Draw, 1)),
            funcs = [Is(2)],
            actionUnit = AtStart(
                (relic, v) =>
                    Concatenate(DrawAlways(relic, v), AddDrawCapacity(v, -9999, ETimeLimit.BATTLE))
            ),
        },
        new("PowerCore", Top) { tags = Tags((Tag.Passive, 2)), funcs = [Is(0)] },
        new("DolorousStatue", Top)
        {
            tags = Tags((Tag.FirePower, 4), (Tag.Berserker, 5)),
            buffs = [EBuff.Anger, EBuff.MagicPower],
            funcs = [Is(2), Is(4)],
            actionUnit = AtStart(GiveBuffs),
        },
        new("RainbowMarble", Top)
        {
            tags = Tags((Tag.Draw, 1)),
            funcs = [Is(3)],
            actionUnit = AtStart((relic, v) => ElementReinforce(v, EElement.None, relic.Func(0))),
        },
        new("EnergeBank", Top)
        {
            tags = Tags((Tag.Draw, 1)),
            funcs = [Is(3)],
            actionUnit = AtStart(DrawOnce),
        },
        new("RainbowCane", Top)
        {
            tags = Tags((Tag.Draw, 1)),
            funcs =
            [
                Is(2),
                (relic, _) => (SpellBookCharacter.Instance?.ElementCount ?? 0) / relic.Func(0),
            ],
            actionUnit = AtStart((relic, v) => Attack(v, relic.Func(1), 0, v.AllTargets)),
        },
        new("EbonyCane", Top) { tags = Tags((Tag.None, 1)), funcs = [Is(50)] },
        new("CookedPotato", Special)
        {
            tags = Tags((Tag.Health, 2)),
            buffs = [EBuff.Regeneration],
            funcs = [Is(4)],
            actionUnit = AtStart(GiveBuffs),
        },
        new("BurntPotato", Special)
        {
            tags = Tags((Tag.Health, 2)),
            buffs = [EBuff.Regeneration],
            funcs = [Is(2)],
            actionUnit = AtStart(GiveBuffs),
        },
        new("ShiningPotato", Special)
        {
            tags = Tags((Tag.Health, 2)),
            buffs = [EBuff.Regeneration],
            funcs = [Is(5)],
            actionUnit = AtStart(GiveBuffs),
        },
        new("KakaoFruit", Special)
        {
            tags = Tags((Tag.Health, 2)),
            funcs = [Is(1)],
            actionUnit = At(CombatEnd, (_, v) => HealMax(v, 1, v)),
        },
        new("LeatherBelt", Deprecated)
        {
            tags = Tags((Tag.Draw, 1), (Tag.Passive, 2)),
            funcs = [Is(5)],
        },
    ];

    /// gold for the health lost to attacks, up to a limit for the whole run
    static SAction PayForWounds(SRelic relic, Character v, Attacked hit)
    {
        int paid = Math.Min(hit.LostHealth, relic.Func(0) - (relic.self?.value ?? relic.Func(0)));
        return paid > 0 && hit.Target == v
            ? Concatenate(AddRelic(v, relic.name, paid), Gold(v, paid))
            : None();
    }
}
