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
        Potato("Potato", Start, 3),
        new("PoisonousMushroom", Low)
        {
            tags = new() { [Tag.Ignite] = 5 },
            buffs = [EBuff.Poisoned],
            funcs = [Is(3)],
            actionUnit = new()
            {
                [CombatStart] = (relic, v) => Buff(v, relic.buffs![0], relic.Func(0), v.AllTargets),
            },
        },
        new("Aegis", Low)
        {
            tags = new() { [Tag.Shield] = 5 },
            buffs = [EBuff.Shield],
            funcs = [Is(16)],
            actionUnit = new()
            {
                [CombatStart] = (relic, v) => SelfShield(v, relic.Func(0), EShieldType.Plain),
            },
        },
        new("LeatherJacket", Low)
        {
            tags = new() { [Tag.Armor] = 5 },
            buffs = [EBuff.Armor],
            funcs = [Is(4)],
            actionUnit = new() { [CombatStart] = GiveBuffs },
        },
        new("WaistBelt", Low)
        {
            tags = new() { [Tag.Draw] = 1 },
            funcs = [Is(1)],
            actionUnit = new() { [CombatStart] = DrawOnce },
        },
        new("RelicDisplayBox", Mid)
        {
            tags = new() { [Tag.None] = 1 },
            funcs = [(_, _) => Relic.liveRelics.Count],
            actionUnit = new()
            {
                [CombatStart] = (relic, v) =>
                    Redefine(_ =>
                        v.RandomTarget is { } target
                            ? Attack(v, relic.Func(0), 0, target).SetRandomTarget()
                            : None()
                    ),
            },
        },
        new("SpellDisplayBox", Low)
        {
            tags = new() { [Tag.Passive] = 2 },
            funcs = [(_, _) => CombatData.GetUsedSpellCount(ESpellType.Passive)],
            actionUnit = new()
            {
                [TurnEnd] = (relic, v) =>
                    Attack(v, relic.Func(0), 0, v.AllTargets)
                        .SetCondition(action => action.value > 0),
            },
        },
        new("GoldenGoose", Low)
        {
            tags = new() { [Tag.Gold] = 5 },
            funcs = [Is(20)],
        },
        new("Flyer", Low)
        {
            tags = new() { [Tag.Gold] = 5 },
            funcs = [Is(5)],
        },
        new("PortableChair", Deprecated) { tags = [], funcs = [Is(2)] },
        new("PickingTool", Low)
        {
            tags = new() { [Tag.Health] = 2 },
            funcs = [Is(4)],
            actionUnit = new()
            {
                [CombatEnd] = (relic, v) =>
                    SelfHeal(v, relic.Func(0))
                        .SetCondition(_ =>
                            CharacterPlayer.IsAlive && CombatData.TileType == EMapTile.FOREST
                        ),
            },
        },
        new("Telescope", Low)
        {
            tags = new() { [Tag.FirePower] = 4, [Tag.WaterPower] = 5 },
            buffs = [EBuff.MagicPower, EBuff.MagicResist],
            funcs = [Is(3), Is(3)],
            actionUnit = new()
            {
                [CombatStart] = (relic, v) =>
                    GiveBuffs(relic, v).SetCondition(_ => CombatData.TileType == EMapTile.FIELD),
            },
        },
        new("ProtectionPendant", Low) { tags = new() { [Tag.None] = 1 } },
        new("LifeExtractor", Low)
        {
            tags = new() { [Tag.Health] = 2 },
            funcs = [Is(5)],
            actionUnit = new()
            {
                [CombatEnd] = (relic, v) =>
                    HealMax(v, relic.Func(0), v)
                        .SetCondition(_ =>
                            CharacterPlayer.IsAlive && CombatData.TileType == EMapTile.ELITE
                        ),
            },
        },
        new("MeditationBell", Low)
        {
            tags = new() { [Tag.None] = 1 },
            funcs = [Is(1)],
        },
        new("BrightAir", Low)
        {
            tags = new() { [Tag.None] = 1 },
            funcs = [Is(1)],
        },
        new("BlackCloak", Mid)
        {
            tags = new() { [Tag.None] = 1 },
            funcs = [Is(50)],
        },
        new("DropJewelry", Mid) { tags = new() { [Tag.Health] = 2 } },
        new("FireJewelry", Mid)
        {
            showType = SRelic.EShowType.Always,
            initValue = 0,
            tags = new() { [Tag.None] = 1 },
            funcs = [Is(1), Is(2)],
        },
        new("FourLeafClover", Mid)
        {
            showType = SRelic.EShowType.Always,
            initValue = 3,
            tags = new() { [Tag.None] = 1 },
            funcs = [Is(2), (relic, _) => Player.GetRelicValue(relic.name), Is(3)],
        },
        new("VIPMembershipCard", Special)
        {
            tags = new() { [Tag.Gold] = 5 },
            funcs = [Is(30)],
        },
        new("BubbleGum", Low)
        {
            tags = new() { [Tag.Berserker] = 5, [Tag.Health] = 2 },
            funcs = [Is(30)],
            actionUnit = new()
            {
                [CombatStart] = (relic, v) =>
                    SelfHeal(v, (int)MathF.Ceiling(relic.Func(0) / 100f * v.LostHealth))
                        .SetCondition(_ =>
                            CombatData.TileType
                                is EMapTile.ELITE
                                    or EMapTile.BOSS0
                                    or EMapTile.BOSS1
                        ),
            },
        },
        new("RedCloak", Mid)
        {
            showType = SRelic.EShowType.Always,
            initValue = 0,
            tags = new() { [Tag.Berserker] = 5, [Tag.Gold] = 5 },
            funcs = [Is(1000)],
            actionUnit = new() { onAfterAttackAction = PayForWounds },
        },
        new("WhiteCloak", Mid)
        {
            tags = new() { [Tag.Health] = 2 },
            funcs = [Is(30), Is(5), Is(5), Is(5), Is(2)],
        },
        new("BlackSkull", Top)
        {
            tags = new() { [Tag.Berserker] = 5 },
            funcs = [Is(50), Is(50)],
        },
        new("SkeletonDoll", Top)
        {
            tags = new() { [Tag.Berserker] = 5, [Tag.Draw] = 1 },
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
            tags = new() { [Tag.Draw] = 1 },
            funcs = [Is(4), Is(1)],
            actionUnit = new()
            {
                onSpellAction = (relic, v, _) =>
                    AddIterateRelic(v, relic.name, 1, relic.Func(0), DrawNow(relic, v, 1)),
            },
        },
        new("PurpleEarring", Low)
        {
            tags = new() { [Tag.Passive] = 2, [Tag.Draw] = 1 },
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
            tags = new() { [Tag.Draw] = 1 },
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
            tags = new() { [Tag.Draw] = 1 },
            funcs = [Is(1)],
            actionUnit = new() { [CombatStart] = DrawAlways },
        },
        new("CathodeCore", Top)
        {
            tags = new() { [Tag.Draw] = 1 },
            funcs = [Is(3)],
            actionUnit = new() { [CombatStart] = DrawAlways },
        },
        new("CirculatingCore", Top)
        {
            tags = new() { [Tag.Draw] = 1 },
            funcs = [Is(2)],
            actionUnit = new()
            {
                [CombatStart] = (relic, v) =>
                    [DrawAlways(relic, v), AddDrawCapacity(v, -9999, ETimeLimit.BATTLE)],
            },
        },
        new("PowerCore", Top)
        {
            tags = new() { [Tag.Passive] = 2 },
            funcs = [Is(0)],
        },
        new("DolorousStatue", Top)
        {
            tags = new() { [Tag.FirePower] = 4, [Tag.Berserker] = 5 },
            buffs = [EBuff.Anger, EBuff.MagicPower],
            funcs = [Is(2), Is(4)],
            actionUnit = new() { [CombatStart] = GiveBuffs },
        },
        new("RainbowMarble", Top)
        {
            tags = new() { [Tag.Draw] = 1 },
            funcs = [Is(3)],
            actionUnit = new()
            {
                [CombatStart] = (relic, v) => ElementReinforce(v, EElement.None, relic.Func(0)),
            },
        },
        new("EnergeBank", Top)
        {
            tags = new() { [Tag.Draw] = 1 },
            funcs = [Is(3)],
            actionUnit = new() { [CombatStart] = DrawOnce },
        },
        new("RainbowCane", Top)
        {
            tags = new() { [Tag.Draw] = 1 },
            funcs =
            [
                Is(2),
                (relic, _) => (SpellBookCharacter.Instance?.ElementCount ?? 0) / relic.Func(0),
            ],
            actionUnit = new()
            {
                [CombatStart] = (relic, v) => Attack(v, relic.Func(1), 0, v.AllTargets),
            },
        },
        new("EbonyCane", Top)
        {
            tags = new() { [Tag.None] = 1 },
            funcs = [Is(50)],
        },
        Potato("CookedPotato", Special, 4),
        Potato("BurntPotato", Special, 2),
        Potato("ShiningPotato", Special, 5),
        new("KakaoFruit", Special)
        {
            tags = new() { [Tag.Health] = 2 },
            funcs = [Is(1)],
            actionUnit = new() { [CombatEnd] = (_, v) => HealMax(v, 1, v) },
        },
        new("LeatherBelt", Deprecated)
        {
            tags = new() { [Tag.Draw] = 1, [Tag.Passive] = 2 },
            funcs = [Is(5)],
        },
    ];

    static SRelic Potato(string name, EDropType dropType, int regeneration) =>
        new(name, dropType)
        {
            tags = new() { [Tag.Health] = 2 },
            buffs = [EBuff.Regeneration],
            funcs = [Is(regeneration)],
            actionUnit = new() { [CombatStart] = GiveBuffs },
        };

    /// gold for the health lost to attacks, up to a limit for the whole run
    static SAction PayForWounds(SRelic relic, Character v, Attacked hit)
    {
        int paid = Math.Min(hit.LostHealth, relic.Func(0) - (relic.self?.value ?? relic.Func(0)));
        return paid > 0 && hit.Target == v
            ? [AddRelic(v, relic.name, paid), Gold(v, paid)]
            : None();
    }
}
