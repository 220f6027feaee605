/*
 * Builds the list of relics of the tier Top, with short effects written as lambdas in the entry
 * and longer ones as static methods below the array. Some of those methods work in pairs on shared
 * state. AttackByGold fires MoneyGun's shot at the end of a turn, and GiveGoldForKill pays for a
 * kill that this relic caused while its value lasts. CountPiercingKill raises the stored value of
 * ShieldIgnoreRelicE and a flag under the relic's name, and GiveStoredPiercing pays out the value
 * and clears the flag when the next combat starts. WasKilledBy decides for both Poison and Pierce
 * kills.
 */
using static MorvellanLogic.EDropType;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.ETimeLimit;
using static MorvellanLogic.Moment;
using static MorvellanLogic.RelicId;
using static MorvellanLogic.SharedRelicParts;
using static MorvellanLogic.SRelic;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

/// <summary>Relics of the tier <c>Top</c>, which the game calls grand.</summary>
static class GrandRelics
{
    /// <summary>
    /// Several entries derive their amount when the handler runs. GuardersJudgement takes 20
    /// percent of the shield gained and cuts the fraction: 14 gives 2 damage, while 4 gives 0.8,
    /// cut to 0, and no attack. RainbowCane divides whole numbers, so 7 elements give 3 damage, and
    /// no spell book counts as 0 elements. GoldenBell adds what is held times (2 - 1), so 6
    /// Illumination gain 6 more; a factor of 3 would add 12. BerserkerRelicC starts at 2 and loses
    /// 1 at each rescue, and at 0 its handler returns nothing.
    /// </summary>
    public static readonly SRelic[] All =
    [
        new("1+1=3", Top)
        {
            // Only reinforced orbs reach Every, so plain draws do not advance the count that
            // starts at 0. Func(1), which is 2, is the step and Func(0), which is 1, is the number
            // of orbs drawn: the second reinforced orb brings one more. ElementExtractor below
            // keeps its step at position 0 and its amount at 1, so the two lists cannot be swapped
            // for each other.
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
        new(AnotherBook, Top)
        {
            funcDic = new() { ["HealMax"] = Is(50), ["Rate"] = Is(50) },
        },
        new(BerserkerRelicC, Top)
        {
            showType = EShowType.Always,
            initValue = 2,
            Tags = [Tag.Berserker],
            buffs = [EBuff.AbsoluteBarrier],
            funcDic = new() { ["Heal"] = Is(20), ["AbsoluteAmount"] = Is(1) },
            actionUnit = new()
            {
                onDeathDoor = (relic, _, _) =>
                    relic.value > 0
                        ?
                        [
                            relic.SelfHeal(relic.Func("Heal")),
                            relic.SelfBuff(0, relic.Func("AbsoluteAmount")),
                            relic.Lose(1),
                        ]
                        : [],
            },
        },
        new(BlackSkull, Top) { Tags = [Tag.Berserker], funcs = [Is(50), Is(50)] },
        new(CathodeCore, Top)
        {
            Tags = [Tag.Draw],
            funcs = [Is(3)],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.Draw(relic.Func(0), BATTLE) },
        },
        new(CirculatingCore, Top)
        {
            Tags = [Tag.Draw],
            funcs = [Is(2)],
            actionUnit = new()
            {
                [CombatStart] = (relic, _) =>
                    [relic.Draw(relic.Func(0), BATTLE), relic.Keep(-9999)],
            },
        },
        new("CoolTimeRelicE", Top)
        {
            Tags = [Tag.Cooltime],
            funcs = [Is(1)],
            actionUnit = new()
            {
                onSpellAction = (relic, owner, _) =>
                    SAction.Cooling(owner, RANDOM, ESpellSelectFilter.CanbeZero, relic.Func(0), 1),
            },
        },
        new("DolorousStatue", Top)
        {
            Tags = [Tag.FirePower, Tag.Berserker],
            buffs = [EBuff.Anger, EBuff.MagicPower],
            funcs = [Is(2), Is(4)],
            actionUnit = new() { [CombatStart] = GiveBuffs },
        },
        new(EbonyCane, Top) { funcs = [Is(50)] },
        new("ElementBowl", Top)
        {
            Tags = [Tag.Draw],
            funcs = [Is(3)],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.Keep(relic.Func(0)) },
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
        new("EnergeBank", Top)
        {
            Tags = [Tag.Draw],
            funcs = [Is(3)],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.Draw(relic.Func(0), ONCE) },
        },
        new("EnergeCore", Top)
        {
            Tags = [Tag.Draw],
            funcs = [Is(1)],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.Draw(relic.Func(0), BATTLE) },
        },
        new("ExtinctionRelicC", Top)
        {
            Tags = [Tag.Extinction],
            actionUnit = new() { [TurnStart] = RestoreExtinctionSpells },
        },
        new(FirePowerRelicB, Top)
        {
            Tags = [Tag.FirePower],
            buffs = [EBuff.MagicPower],
            funcs = [Is(2)],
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
        new("GuardersJudgement", Top)
        {
            Tags = [Tag.Shield],
            buffs = [EBuff.Shield],
            funcs = [Is(20)],
            actionUnit = new()
            {
                onAfterShieldAction = (relic, owner, shielded) =>
                    shielded.Target == owner
                    && (int)(relic.Func(0) / 100f * shielded.Gain) is > 0 and var damage
                        ? relic.AttackOne(damage)
                        : [],
            },
        },
        new(IceArmorRelicD, Top)
        {
            Tags = [Tag.Armor],
            buffs = [EBuff.Armor, EBuff.Shield],
            funcs = [Is(2)],
        },
        new("IgniteRelicC", Top)
        {
            Tags = [Tag.Ignite],
            buffs = [EBuff.Poisoned],
            funcDic = new() { ["Amount"] = Is(8), ["Rate"] = Is(50) },
            actionUnit = new()
            {
                [CombatStart] = (relic, _) => relic.GiveAll(0, relic.Func("Amount")),
                onKilled = HealForPoisonKill,
            },
        },
        WaistPocket("LargeWaistPocket", Top, 2),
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
            actionUnit = new() { [TurnEnd] = AttackByGold, onKilled = GiveGoldForKill },
        },
        new(PowerCore, Top) { Tags = [Tag.Passive], funcs = [Is(0)] },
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
        new(ReflectiveShield, Top)
        {
            Tags = [Tag.IceThron],
            buffs = [EBuff.Reflect, EBuff.MagicResist],
            funcDic = new() { ["Amount"] = Is(5) },
            actionUnit = new() { [CombatStart] = GiveAmount },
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
        new(ScaldRelicD, Top)
        {
            Tags = [Tag.Scald],
            buffs = [EBuff.Wounded],
            funcs = [relic => relic.Held(0)],
            actionUnit = new()
            {
                [TurnStart] = (relic, owner) =>
                    [
                        .. from enemy in owner.AllTargets
                        let wounds = enemy.GetBuff(relic.buffs![0], 0)
                        where wounds > 0
                        select relic.Give(enemy, 0, wounds),
                    ],
            },
        },
        new(ShieldIgnoreRelicD, Top) { Tags = [Tag.IgnoreShield], buffs = [EBuff.Shield] },
        new("ShieldIgnoreRelicE", Top)
        {
            showType = EShowType.Always,
            initValue = 0,
            Tags = [Tag.IgnoreShield],
            buffs = [EBuff.Piercing, EBuff.Shield],
            funcs = [Is(1)],
            funcDic = new() { ["Limit"] = Is(3) },
            actionUnit = new() { [CombatStart] = GiveStoredPiercing, onKilled = CountPiercingKill },
        },
        new("ShootingStar", Top)
        {
            Tags = [Tag.Passive, Tag.Draw],
            funcs = [Is(1)],
            actionUnit = new()
            {
                onSpellAction = Each(
                    ESpellType.Passive,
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
        new(SpreadArmor, Top)
        {
            Tags = [Tag.WaterPower],
            buffs = [EBuff.MagicResist],
            funcs = [Is(2), Is(5)],
        },
        new(WaterPowerRelicB, Top)
        {
            showType = EShowType.Always,
            initValue = 0,
            Tags = [Tag.IgnoreShield, Tag.FirePower],
            buffs = [EBuff.MagicPower, EBuff.MagicResist],
            funcs = [Is(1)],
            actionUnit = new() { [CombatStart] = (relic, _) => GiveBoth(relic, relic.value) },
        },
    ];

    /// <summary>
    /// Revives the three listed Extinction spells, and creates those that are not in the book.
    /// </summary>
    static SAction RestoreExtinctionSpells(SRelic relic, Character owner)
    {
        // These are compared with BaseName, so they must match it exactly. The 3 that is passed to
        // both actions below equals the length of this list; adding a name means looking at those
        // numbers too.
        string[] names = ["ExtinctionAttackB", "ExtinctionDefenseA", "ExtinctionBuffA"];
        // Takes every card with a listed name, whatever its present state, and keeps duplicates,
        // so the array can be longer than three. The spell book must exist by the time a turn
        // starts, since Instance is used without a null check.
        SpellCore[] cards =
        [
            .. SpellBookCharacter.Instance!.Spells.Where(card =>
                names.Contains(card.Info.BaseName)
            ),
        ];
        // Except yields each name once and only if no card carries it. With two copies of
        // ExtinctionAttackB and one of ExtinctionBuffA in the book, cards has three entries and
        // missing holds just ExtinctionDefenseA.
        string[] missing = [.. names.Except(cards.Select(card => card.Info.BaseName))];
        // The conditions are independent, so both actions can apply in one turn: in a book with
        // two of the names, those are revived and the third is created. When all three are there,
        // missing is empty and only the revival passes; when none is, only the creation does. The
        // conditions look at the arrays gathered above, so a card revived by the first action does
        // not alter what the second creates.
        return
        [
            SAction.SpellRevive(owner, SPECIFIC, 0, 3, cards).SetCondition(_ => cards.Length > 0),
            SAction.SpellNew(owner, SPECIFIC, 0, 3, missing).SetCondition(_ => missing.Length > 0),
        ];
    }

    /// <summary>
    /// When Poisoned kills a character, heals the player by "Rate" percent of its points.
    /// </summary>
    static SAction HealForPoisonKill(SRelic relic, Character owner, Killed death)
    {
        // Reads the buff from the character that has just died, so its Poisoned must still be in
        // place when onKilled runs. Rounding up makes every positive amount count: 7 points at 50
        // percent are 3.5 and heal 4, and 1 point heals 1. A result of -1 from GetBuff becomes
        // -0.5, which rounds up to 0 and so heals nothing.
        int poison = death.Who.GetBuff(relic.buffs![0], -1),
            heal = (int)MathF.Ceiling(relic.Func("Rate") / 100f * poison);
        // Being poisoned is not enough: a poisoned enemy that falls to an ordinary hit heals
        // nothing, because the fatal damage itself has to be of the type Poison.
        return heal > 0 && WasKilledBy(death, EDamageType.Poison) ? relic.SelfHeal(heal) : [];
    }

    /// <summary>
    /// Takes 10 percent of the gold at the moment the turn ends and rounds down, so 257 gold make a
    /// hit of 25 and fewer than 10 make 0. The gold is read, not spent, by this method. The damage
    /// is of the type Pierce, the one that CountPiercingKill looks for.
    /// </summary>
    static SAction AttackByGold(SRelic relic, Character owner) =>
        relic.AttackOne(
            (int)MathF.Floor(relic.Func("Rate") / 100f * PlayerJourney.Gold),
            EDamageType.Pierce
        );

    /// <summary>
    /// Comparing the caster with relic.self limits the reward to kills that this relic caused, in
    /// practice those of AttackByGold; kills by spells or other relics pay nothing. The cap is the
    /// relic's value, which starts at initValue, 3, and drops by 1 with each reward. Starting from
    /// 3, a fourth kill finds 0 and gives no gold, so the total is 30. Payment and loss belong in
    /// the same list, or the cap would stop working.
    /// </summary>
    static SAction GiveGoldForKill(SRelic relic, Character owner, Killed death) =>
        relic.value > 0 && death.Trigger.GetRelicCaster() == relic.self
            ? [SAction.Gold(owner, relic.Func("Reward")), relic.Lose(1)]
            : [];

    /// <summary>
    /// Gives Piercing for every kill counted so far, and resets the flag that counts the kills of
    /// this fight.
    /// </summary>
    static SAction GiveStoredPiercing(SRelic relic, Character owner) =>
        [
            SAction.Custom(_ => Player.SetFlag(relic.name, 0)),
            relic.SelfBuff(0, relic.value).SetCondition(piercing => piercing.value > 0),
        ];

    /// <summary>
    /// Two counters move together here. The flag under relic.name counts the kills of this fight
    /// and stops at "Limit", 3, while the relic's value keeps the running total that
    /// GiveStoredPiercing hands out. With a value of 5 and a cleared flag, four Pierce kills bring
    /// the value to 8: the fourth finds the flag at 3 and adds nothing. The next combat then starts
    /// with 8 Piercing. Both methods must use the same flag name, or the limit would not be lifted
    /// between fights.
    /// </summary>
    static SAction CountPiercingKill(SRelic relic, Character owner, Killed death) =>
        Player.GetFlagValue(relic.name) < relic.Func("Limit")
        && WasKilledBy(death, EDamageType.Pierce)
            ? [SAction.Custom(_ => Player.AddFlag(relic.name, 1)), relic.Gain(relic.Func(0))]
            : [];

    /// <summary>
    /// Requires both that the action behind the death was an Attack and that its damage includes
    /// the type. A death through another kind of action gives false whatever its damage type, and
    /// Has lets the type be one of several that the damage carries, which a plain comparison would
    /// refuse.
    /// </summary>
    static bool WasKilledBy(Killed death, EDamageType type) =>
        death.Trigger.type == SAction.EType.Attack && death.Amount.damageType.Has(type);
}
