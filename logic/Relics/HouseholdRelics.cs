/*
 * Builds a table of relics whose hooks run at points of a fight, from CombatStart through the turn
 * moments to CombatEnd, or on events such as an attack, a gained buff or a kill. Hooks return
 * actions built from the relic's numbers, its counter and the buffs held. Pouch and Pinwheel each
 * build two entries that differ by spell colour; Pouch expects SpellBookCharacter.Instance to
 * exist when a turn starts. Cure serves Medication, reacting to the SideEffect that relics such as
 * EmergencyPotion give. MoneyGun joins two hooks: ShootCoins attacks at turn end, and
 * CollectBounty rewards kills that this relic caused.
 */
using static MorvellanLogic.EDropType;
using static MorvellanLogic.EElement;
using static MorvellanLogic.ESpellSelectFilter;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.Moment;
using static MorvellanLogic.SRelic;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

/// <summary>What lies in kitchens, pockets and market stalls.</summary>
static class HouseholdRelics
{
    /// <summary>
    /// GoldenBell adds held times (factor - 1), so 3 Illumination with factor 2 gains 3 and ends at
    /// 6. SmileBadge reads buff 0 but grants buff 1: 3 Regeneration give 6 Illumination. IceArmor
    /// stores half the lost shield rounded up, 5 giving 3, then attacks with the store before the
    /// draw and sets it to 0 so that it is not spent twice. MedicinalHerb is set back to 7 at each
    /// start and loses 1 per hurting hit, so three hits leave a heal of 4. MagicHand needs a
    /// survivor in the target's camp; a null camp counts as none.
    /// </summary>
    public static readonly SRelic[] All =
    [
        new("CanvasBelt", Deprecated) { Tags = [Tag.Draw, Tag.Passive], funcs = [Is(2)] },
        new("MagicHand", Deprecated)
        {
            funcs = [Is(1)],
            actionUnit = new()
            {
                onAfterAttackAction = (relic, owner, hit) =>
                    hit.Attacker == owner
                    && hit.Target.Health < 1
                    && hit.Target.Camp?.Characters.Any(other => other.Health > 0) == true
                        ? SAction.SpellUse(owner, SELECT, Passive, relic.Func(0))
                        : [],
            },
        },
        new("MerchantBadge", Low),
        new("SmallLight", Low)
        {
            Tags = [Tag.Concentration],
            buffs = [EBuff.LightSource],
            funcs = [Is(3)],
            actionUnit = new() { [CombatStart] = GiveBuffs },
        },
        new("SmileMask", Low)
        {
            Tags = [Tag.Health, Tag.None],
            actionUnit = new()
            {
                [CombatOver] = (relic, _) => relic.SelfHeal(CountCards(ESpellType.Yellow)),
            },
        },
        new("EnchantedCoin", Special)
        {
            showType = EShowType.Always,
            initValue = 50,
            Tags = [Tag.Gold],
            funcs = [Is(50)],
        },
        new("EmergencyPotion", Special)
        {
            Tags = [Tag.Health],
            buffs = [EBuff.SideEffect],
            funcs = [Is(20), Is(3)],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.SelfBuff(0, relic.Func(1)) },
        },
        new("Medication", Special)
        {
            Tags = [Tag.Health],
            buffs = [EBuff.SideEffect],
            actionUnit = new() { onAfterBuffAction = Cure },
        },
        Pouch("RedPouch", ESpellType.Red),
        Pouch("BluePouch", ESpellType.Blue),
        new("ElementBowl", Top)
        {
            Tags = [Tag.Draw],
            funcs = [Is(3)],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.Keep(relic.Func(0)) },
        },
        new("Branch", Low) { funcs = [Is(6)] },
        new("Leaf", Mid) { Tags = [Tag.Draw], funcs = [Is(1)] },
        new("RedElementBowl", Deprecated) { tags = null },
        new("BlueElementBowl", Deprecated) { tags = null },
        new("YellowElementBowl", Deprecated) { tags = null },
        new("GoldenHeart", Special) { Tags = [Tag.Health], funcs = [Is(9)] },
        new("GoldPouch", Special) { Tags = [Tag.Gold], funcs = [Is(150)] },
        new("DunningDoll", Special)
        {
            showType = EShowType.Always,
            initValue = 10,
            funcs = [Is(20)],
        },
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
        new("GlassGloves", Top)
        {
            Tags = [Tag.FirePower, Tag.Frost],
            buffs = [EBuff.MagicPower, EBuff.MagicResist, EBuff.LightSource],
            funcDic = new()
            {
                ["MagicPower"] = Is(3),
                ["MagicResist"] = Is(3),
                ["LightSource"] = Is(3),
            },
            actionUnit = new() { [TurnEnd] = GiveBuffs },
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
        new("MagnifyingGlass", Mid) { funcs = [Is(1)] },
        new("GoldenBell", Top)
        {
            Tags = [Tag.Concentration],
            buffs = [EBuff.Illumination],
            funcs = [Is(2)],
            actionUnit = new()
            {
                [TurnEnd] = (relic, _) =>
                    relic.Held(0) > 0 ? relic.SelfBuff(0, relic.Held(0) * (relic.Func(0) - 1)) : [],
            },
        },
        new("BlackoutCloth", Mid)
        {
            Tags = [Tag.Concentration],
            buffs = [EBuff.Illumination],
            funcs = [Is(2)],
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
        Pinwheel("BluePinwheel", ESpellType.Blue),
        Pinwheel("YellowPinwheel", ESpellType.Yellow),
        new("MapleLeaf", Low)
        {
            Tags = [Tag.FirePower],
            buffs = [EBuff.MagicPower],
            funcs = [Is(2)],
            actionUnit = new() { [CombatStart] = GiveBuffs },
        },
        new("BellFlower", Low)
        {
            Tags = [Tag.WaterPower],
            buffs = [EBuff.MagicResist],
            funcs = [Is(2)],
            actionUnit = new() { [CombatStart] = GiveBuffs },
        },
        new("SmallMarble", Low)
        {
            Tags = [Tag.Draw],
            funcs = [Is(1)],
            actionUnit = new()
            {
                [CombatStart] = (relic, owner) =>
                    SAction.ElementAdd(owner, Rainbow, relic.Func(0), true, EElementCont.Drawed),
            },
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
        new("ConchShell", Low)
        {
            Tags = [Tag.Frost],
            buffs = [EBuff.Retain, EBuff.Shield],
            funcDic = new() { ["Retain"] = Is(1) },
            actionUnit = new()
            {
                [CombatStart] = (relic, _) => relic.SelfBuff(0, relic.Func("Retain")),
            },
        },
        new("GoldenChain", Low) { Tags = [Tag.Gold], funcs = [Is(10)] },
        new("HeavyProtection", Mid)
        {
            Tags = [Tag.Shield],
            buffs = [EBuff.BloodyShield],
            funcs = [Is(2)],
            actionUnit = new() { [CombatStart] = GiveBuffs },
        },
        new("MoneyGun", Top)
        {
            showType = EShowType.Combat,
            initValue = 3,
            Tags = [Tag.Gold],
            funcs = [Is(10), relic => Math.Min(PlayerJourney.Gold, relic.Func(0)), Is(30)],
            funcDic = new()
            {
                ["Cost"] = Is(10),
                ["Rate"] = Is(10),
                ["Min"] = Is(20),
                ["Reward"] = Is(10),
                ["Limit"] = Is(3),
            },
            actionUnit = new() { [TurnEnd] = ShootCoins, onKilled = CollectBounty },
        },
        new("MagicStove", Mid)
        {
            showType = EShowType.Always,
            initValue = 0,
            funcs = [Is(3), Is(1)],
        },
        new("DecompositionKit", Mid) { Tags = [Tag.Draw], funcs = [Is(1)] },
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
    ];

    /// <summary>more orbs in a turn that begins without a spell of that colour to cast</summary>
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

    /// <summary>turns with every spell of that colour</summary>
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

    /// <summary>The side effect goes as soon as it has come.</summary>
    static SAction Cure(SRelic relic, Character owner, Buffed gain) =>
        gain.Target == owner && gain.Kind == relic.buffs![0] && relic.Held(0) > 0
            ? SAction.SetBuff(owner, gain.Kind, -1, owner)
            : [];

    /// <summary>
    /// Damage is a share of the gold owned at the moment the turn ends, rounded down: with a Rate
    /// of 10, 57 gold give 5.7 and so 5 damage, while fewer than 10 gold give 0, which is still
    /// passed to AttackOne. Dividing by 100f keeps the share a fraction; whole-number division
    /// would turn 10 / 100 into 0 whatever the gold. Rate is looked up by its key in funcDic, so
    /// the key and this string must change together. The attack goes out through the relic, which
    /// matters to CollectBounty, as it pays only for kills traced back to this relic.
    /// </summary>
    static SAction ShootCoins(SRelic relic, Character owner) =>
        relic.AttackOne(
            (int)MathF.Floor(relic.Func("Rate") / 100f * PlayerJourney.Gold),
            EDamageType.Pierce
        );

    /// <summary>
    /// Pays only when the relic caster behind the killing trigger is this relic itself, so a kill
    /// by a spell or by another relic earns nothing. The counter holds the bounties left and starts
    /// at 3 through initValue: three kills pay 10 gold each and bring it to 0, after which the
    /// first test stops further payments. Gold and Lose have to stay together, since a reward
    /// without the Lose would have no limit. The counter is tested first, so the caster is not even
    /// looked up once the bounties are used up.
    /// </summary>
    static SAction CollectBounty(SRelic relic, Character owner, Killed death) =>
        relic.value > 0 && death.Trigger.GetRelicCaster() == relic.self
            ? [SAction.Gold(owner, relic.Func("Reward")), relic.Lose(1)]
            : [];
}
