/*
 * Declares a group of relics as data: play style weights, buffs, named numbers and, for many,
 * hooks that answer events in a fight with an SAction, where an empty one means no reaction.
 * Entries without an actionUnit only supply numbers and display settings; their rules stand in the
 * code that RelicId links to. The helpers below the array build hooks that several entries share:
 * OnGrey answers drawn grey orbs, OnGain answers gained buffs, and Shard creates a whole entry
 * around OnGain. ElementMesh spans two turns, as CatchFree fills its counter at the end of one and
 * DrawCaught spends it at the start of the next.
 */
using static MorvellanLogic.EDropType;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.Moment;
using static MorvellanLogic.SRelic;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

/// <summary>Lucky finds. Many of them like dust and light.</summary>
static class TrinketRelics
{
    /// <summary>
    /// The order inside buffs matters, because hooks address buffs by index: Dust reads index 0,
    /// OnGain watches index 0, and Shard throws index 1. GiveBuffs finds each amount in funcDic
    /// under the buff's own name, so PullUpBand needs a key for each of its three buffs, and a
    /// missing one throws when the hook runs. Dust adds the held points to Base: with 4 MagicPower,
    /// BurntImpurities hits for 1 + 4 = 5, and without the buff Held returns -1, which is raised to
    /// 0, so the hit is 1. PhotonCapture doesn't spend its counter: after two passive spells, each
    /// later turn end gives at least 2 Illumination.
    /// </summary>
    public static readonly SRelic[] All =
    [
        new("FrogDoll", Mid)
        {
            // The Tags initialiser replaces the default None tag and looks up a fixed weight for
            // each tag, here 2 for Health. A tag listed twice would throw, since the list becomes
            // a dictionary. Entries that need other weights set the lowercase tags directly:
            // PullUpBand gives FirePower, WaterPower and Concentration 2 each, where the defaults
            // would be 4, 5 and 3. Use one or the other, because both write the same property and
            // the later assignment wins. The numbers in funcDic also fill the placeholders of the
            // description, so renaming a key breaks both the text and the code that reads it by
            // name.
            Tags = [Tag.Health],
            funcDic = new() { ["MaxHealth"] = Is(3), ["Health"] = Is(5) },
        },
        new("FreeGiftVoucher", Mid) { funcDic = new() { ["Count"] = Is(1) } },
        new("PurifyingMask", Mid)
        {
            showType = EShowType.Always,
            initValue = 3,
            Tags = [Tag.Health],
            funcDic = new() { ["Count"] = Is(3) },
        },
        new("BurntImpurities", Mid)
        {
            tags = new() { [Tag.FirePower] = 5 },
            buffs = [EBuff.MagicPower],
            funcDic = new() { ["Base"] = Is(1) },
            actionUnit = new() { onDrawAction = OnGrey(relic => relic.AttackOne(Dust(relic))) },
        },
        new("CryingMask", Mid) { funcDic = new() { ["MaxHealth"] = Is(2) } },
        new("FlagOfVictory", Mid)
        {
            showType = EShowType.Always,
            initValue = 0,
            funcDic = new() { ["Count"] = Is(2), ["Reinforce"] = Is(1) },
        },
        new("FrozenImpurities", Mid)
        {
            Tags = [Tag.WaterPower],
            buffs = [EBuff.MagicResist],
            funcDic = new() { ["Base"] = Is(1) },
            actionUnit = new() { onDrawAction = OnGrey(relic => relic.SelfShield(Dust(relic))) },
        },
        new("EngineeringSight", Low),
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
        new("Shredder", Mid) { funcDic = new() { ["Count"] = Is(1) } },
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
            actionUnit = new() { [TurnStart] = DrawCaught, [TurnEnd] = CatchFree },
        },
        new("HandGrenade", Mid) { funcDic = new() { ["Value"] = Is(50) } },
        new("ElementPump", Mid)
        {
            Tags = [Tag.Draw],
            funcDic = new() { ["RoundCounter"] = _ => CombatData.RoundCounter },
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
        new("BlackFourLeafClover", Mid)
        {
            showType = EShowType.Always,
            initValue = 4,
            funcDic = new()
            {
                ["Additional"] = Is(1),
                ["Remain"] = relic => relic.self?.value ?? relic.initValue,
            },
        },
        new("TreasureMap", Mid)
        {
            funcDic = new()
            {
                ["HealMax"] = Is(4),
                ["Gold"] = Is(40),
                ["Spell"] = Is(1),
            },
        },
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
        new("RingOfTheKing", Top)
        {
            funcDic = new() { ["NewSpell"] = Is(2) },
            actionUnit = new()
            {
                [CombatStart] = (relic, owner) =>
                    SAction.SpellNew(
                        owner,
                        RANDOM,
                        ESpellSelectFilter.OnlyTop,
                        relic.Func("NewSpell")
                    ),
            },
        },
        new("InstantCamera", Mid)
        {
            showType = EShowType.Always,
            initValue = 0,
            Tags = [Tag.Health],
            funcDic = new() { ["Step"] = Is(2), ["HealMax"] = Is(1) },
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
        new("AnotherBook", Top)
        {
            funcDic = new() { ["HealMax"] = Is(50), ["Rate"] = Is(50) },
        },
        new("GlowingButterfly", Top)
        {
            tags = new() { [Tag.Concentration] = 5 },
            buffs = [EBuff.LightSource],
            funcDic = new() { ["LightSource"] = Is(10) },
            actionUnit = new()
            {
                [CombatStart] = GiveBuffs,
                onUseSpellAction = (relic, _, _) => relic.ActAgain(0),
            },
        },
        new("HornRimmedGlasses", Mid)
        {
            tags = new() { [Tag.Concentration] = 5 },
            buffs = [EBuff.LightSource],
            actionUnit = OnGain(relic => relic.ActAgain(0)),
        },
        new("MagnifyingGlass2", Low)
        {
            showType = EShowType.Combat,
            initValue = 0,
            tags = new() { [Tag.Concentration] = 3, [Tag.Draw] = 2 },
            buffs = [EBuff.LightSource],
            funcDic = new() { ["LightSource"] = Is(5), ["Step"] = Is(2) },
            actionUnit = new()
            {
                onDrawAction = OnGrey(relic =>
                    relic.Every(relic.Func("Step"), 1, relic.SelfBuff(0, relic.Func("LightSource")))
                ),
            },
        },
        new("LeatherFlux", Low)
        {
            Tags = [Tag.IgnoreShield],
            buffs = [EBuff.Shield, EBuff.ThickSkin],
            funcDic = new() { ["Decrease"] = Is(2) },
        },
        new("PieceOfMirror", Low)
        {
            tags = new() { [Tag.Concentration] = 3, [Tag.IceThron] = 2 },
            buffs = [EBuff.Illumination, EBuff.Reflect],
            funcDic = new() { ["Amount"] = Is(1) },
            actionUnit = OnGain(relic => relic.SelfBuff(1, relic.Func("Amount"))),
        },
        Shard("PieceOfGlass", Tag.Scald, EBuff.Wounded, 2),
        Shard("PieceOfFlame", Tag.Ignite, EBuff.Poisoned, 3),
        new("ReflectiveShield", Top)
        {
            Tags = [Tag.IceThron],
            buffs = [EBuff.Reflect, EBuff.MagicResist],
            funcDic = new() { ["Amount"] = Is(5) },
            actionUnit = new() { [CombatStart] = GiveAmount },
        },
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
    ];

    /// <summary>
    /// Wraps an answer into a draw hook that runs once for each orb it is handed and ignores those
    /// that don't equal SElement.grey. The answer gets the relic alone, so it reads its numbers
    /// when the orb is drawn and not when the catalogue is built; Dust thus sees the power held at
    /// that moment. With MagnifyingGlass2, each grey orb adds 1 point towards a step of 2: three
    /// grey orbs give 5 LightSource once and leave 1 point on the counter, which the next grey orb
    /// completes.
    /// </summary>
    static Func<SRelic, Character, SElement, SAction> OnGrey(Func<SRelic, SAction> answer) =>
        (relic, _, orb) => orb == SElement.grey ? answer(relic) : [];

    /// <summary>what a grey orb is worth with the power of the relic's list</summary>
    static int Dust(SRelic relic) => relic.Func("Base") + Math.Max(0, relic.Held(0));

    /// <summary>whenever anybody gains the first buff of its list, monsters included</summary>
    static ActionPassiveUnit<SRelic> OnGain(Func<SRelic, SAction> answer) =>
        new()
        {
            onAfterBuffAction = (relic, _, gain) =>
                gain.Kind == relic.buffs![0] && gain.Gain > 0 ? answer(relic) : [],
        };

    /// <summary>throws a buff at a monster now and then while light is gained</summary>
    static SRelic Shard(string name, Tag tag, EBuff buff, int points) =>
        new(name, Low)
        {
            showType = EShowType.Combat,
            initValue = 0,
            tags = new() { [Tag.Concentration] = 3, [tag] = 2 },
            buffs = [EBuff.Illumination, buff],
            funcDic = new() { ["Step"] = Is(3), ["Amount"] = Is(points) },
            actionUnit = OnGain(relic =>
                relic.Every(relic.Func("Step"), 1, relic.GiveOne(1, relic.Func("Amount")))
            ),
        };

    /// <summary>
    /// Places in the hand that stay free at the end of a turn are worth orbs in the next.
    /// </summary>
    static SAction CatchFree(SRelic relic, Character owner) =>
        relic.Func("Max") - SpellBookCharacter.Instance!.Drawed.Count() is > 0 and var free
            ? relic.Gain(free)
            : [];

    /// <summary>
    /// Turns the places counted by CatchFree into orbs at the start of a turn. Integer division
    /// finds the full groups of Per, and only those are paid off, so the remainder stays on the
    /// counter for a later turn. With 5 points and Per 2, times is 2: the relic draws 1 * 2 = 2
    /// orbs, loses 4 points and keeps 1. With 0 or 1 point times is 0 and nothing happens. Both
    /// amounts are worked out before either action runs, so they rest on the same counter value.
    /// The loss must match the groups drawn, or the same places would pay out again.
    /// </summary>
    static SAction DrawCaught(SRelic relic, Character owner) =>
        relic.value / relic.Func("Per") is > 0 and var times
            ? [relic.Draw(relic.Func("Draw") * times), relic.Lose(times * relic.Func("Per"))]
            : [];
}
