/*
 * Declares relic entries as data and lets small rules act on them during a fight. An entry carries
 * a drop type and, as needed, tags, buffs and numbers; where it has an actionUnit, the rules there
 * answer a moment or an event, read the entry's numbers through the relic they receive, and return
 * an SAction, which is empty when a condition fails. Rules that are shared or too long for a
 * lambda are methods below the list, while Bowl and BasicStat build whole entries that differ in a
 * few values. Sharpen and NotchKill must stay paired, since one resets the flag that the other
 * counts with.
 */
using static MorvellanLogic.EDamageType;
using static MorvellanLogic.EDropType;
using static MorvellanLogic.ESpellSelectType;
using static MorvellanLogic.ESpellType;
using static MorvellanLogic.Moment;
using static MorvellanLogic.SRelic;
using Tag = MorvellanLogic.ESpellTag;

namespace MorvellanLogic;

/// <summary>A set of relics for each way to fight, and what a run begins with.</summary>
static class KeywordRelics
{
    /// <summary>
    /// Rules reach buffs and funcs by position, so reordering either array changes an effect
    /// without a compile error: ScaldRelicB reacts to buff 0, Poisoned, and gives buff 1, Wounded.
    /// Thresholds differ at their edges: BerserkerRelicA wants a health rate strictly below 0.5 but
    /// accepts a loss of exactly 20, such as 12 health and 8 shield. WhenCostly turns down a spell
    /// whose elements are null, because a null count compared with &gt;= is false. GoldRelicC
    /// divides before it multiplies, so 250 gold makes 250 / 100 * 1 = 2 points and 99 gold makes
    /// none.
    /// </summary>
    public static readonly SRelic[] All =
    [
        new("ShieldIgnoreRelicA", Mid)
        {
            // An entry without an actionUnit, like this one, hangs no rule on a moment or event
            // here: its tags, its buff and the 50 are only declared. They still have to keep their
            // positions, because a reader of the relic asks for a number or buff by index, or by
            // key where the entry fills funcDic instead, as IgniteRelicB does with its Rate of 25.
            Tags = [Tag.IgnoreShield],
            buffs = [EBuff.Shield],
            funcs = [Is(50)],
        },
        new("ShieldIgnoreRelicB", Low)
        {
            Tags = [Tag.IgnoreShield],
            buffs = [EBuff.Piercing],
            funcs = [Is(4)],
            actionUnit = new() { [CombatStart] = GiveBuffs },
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
                    Red,
                    (relic, _) => relic.Every(relic.Func(0), 1, relic.SelfBuff(0, relic.Func(1)))
                ),
            },
        },
        new("ShieldIgnoreRelicD", Top) { Tags = [Tag.IgnoreShield], buffs = [EBuff.Shield] },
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
        new("IgniteRelicB", Low)
        {
            Tags = [Tag.Ignite],
            buffs = [EBuff.Poisoned, EBuff.Shield],
            funcDic = new() { ["Rate"] = Is(25) },
        },
        new("ScaldRelicA", Low)
        {
            Tags = [Tag.Scald],
            buffs = [EBuff.Wounded],
            funcs = [Is(2)],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.GiveAll(0, relic.Func(0)) },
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
        new("FirePowerRelicA", Mid)
        {
            Tags = [Tag.FirePower],
            buffs = [EBuff.MagicPower],
            funcs = [Is(3), Is(1)],
            actionUnit = new() { onSpellAction = WhenCostly(EElement.Red) },
        },
        new("FirePowerRelicB", Top)
        {
            Tags = [Tag.FirePower],
            buffs = [EBuff.MagicPower],
            funcs = [Is(2)],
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
        new("IceThronRelicB", Low) { Tags = [Tag.IceThron], buffs = [EBuff.Reflect] },
        new("IceThronRelicC", Low)
        {
            Tags = [Tag.IceThron, Tag.IgnoreShield],
            buffs = [EBuff.Reflect, EBuff.Shield],
        },
        new("IceThronRelicD", Low) { Tags = [Tag.IceThron], buffs = [EBuff.Reflect] },
        new("WaterPowerRelicA", Mid)
        {
            Tags = [Tag.WaterPower],
            buffs = [EBuff.MagicResist],
            funcs = [Is(3), Is(2)],
            actionUnit = new() { onSpellAction = WhenCostly(EElement.Blue) },
        },
        new("IceArmorRelicA", Mid)
        {
            Tags = [Tag.Armor],
            buffs = [EBuff.Armor, EBuff.MagicResist, EBuff.Shield],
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
        new("CoolTimeRelicA", Low)
        {
            Tags = [Tag.Cooltime],
            actionUnit = new()
            {
                onKilled = (_, owner, death) =>
                    death.Trigger.GetSpellCaster() is { Info.type: Red } card
                        ? SAction.Cooling(owner, SPECIFIC, 0, 9999, 1, card)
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
        new("GoldRelicA", Low) { Tags = [Tag.Gold], funcs = [Is(50)] },
        new("GoldRelicB", Low)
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
        new("ExtinctionRelicA", Low)
        {
            Tags = [Tag.Extinction],
            funcs = [Is(1)],
            actionUnit = new()
            {
                onAfterDestroied = (relic, owner, torn) =>
                    SAction.SpellNew(
                        owner,
                        RANDOM,
                        ESpellSelectFilter.ExceptTop,
                        relic.Func(0) * torn.Cards.Count
                    ),
            },
        },
        new("ExtinctionRelicB", Low)
        {
            Tags = [Tag.Extinction],
            funcs = [Is(1)],
            actionUnit = new()
            {
                onAfterDestroied = (relic, _, torn) =>
                    relic.SelfHeal(relic.Func(0) * torn.Cards.Count),
            },
        },
        new("BerserkerRelicA", Mid)
        {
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
        new("BerserkerRelicB", Low)
        {
            Tags = [Tag.Berserker, Tag.Health],
            funcs = [Is(30), Is(100)],
        },
        new("InattentiveA", Low)
        {
            Tags = [Tag.Inattentive],
            buffs = [EBuff.Illumination, EBuff.Inattentive],
        },
        new("IceArmorRelicC", Low)
        {
            Tags = [Tag.Armor],
            buffs = [EBuff.Armor],
            funcs = [Is(1)],
            actionUnit = new() { onSpellAction = Each(Red, GiveBuffs) },
        },
        new("NoneRelicA", Low) { funcs = [Is(1)] },
        new("ScaldRelicD", Top)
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
        new("IgniteRelicC", Top)
        {
            Tags = [Tag.Ignite],
            buffs = [EBuff.Poisoned],
            funcDic = new() { ["Amount"] = Is(8), ["Rate"] = Is(50) },
            actionUnit = new()
            {
                [CombatStart] = (relic, _) => relic.GiveAll(0, relic.Func("Amount")),
                onKilled = DrinkFire,
            },
        },
        new("ShieldIgnoreRelicE", Top)
        {
            showType = EShowType.Always,
            initValue = 0,
            Tags = [Tag.IgnoreShield],
            buffs = [EBuff.Piercing, EBuff.Shield],
            funcs = [Is(1)],
            funcDic = new() { ["Limit"] = Is(3) },
            actionUnit = new() { [CombatStart] = Sharpen, onKilled = NotchKill },
        },
        new("WaterPowerRelicB", Top)
        {
            showType = EShowType.Always,
            initValue = 0,
            Tags = [Tag.IgnoreShield, Tag.FirePower],
            buffs = [EBuff.MagicPower, EBuff.MagicResist],
            funcs = [Is(1)],
            actionUnit = new() { [CombatStart] = (relic, _) => GiveBoth(relic, relic.value) },
        },
        new("IceArmorRelicD", Top)
        {
            Tags = [Tag.Armor],
            buffs = [EBuff.Armor, EBuff.Shield],
            funcs = [Is(2)],
        },
        new("IceThronRelicE", Mid)
        {
            Tags = [Tag.IceThron],
            buffs = [EBuff.Reflect, EBuff.Armor],
            funcs = [Is(1), Is(1)],
            actionUnit = new() { onSpellAction = Each(Blue, GiveBuffs) },
        },
        new("ExtinctionRelicC", Top)
        {
            Tags = [Tag.Extinction],
            actionUnit = new() { [TurnStart] = BringBack },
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
        new("BerserkerRelicC", Top)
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
        Bowl("MediumElementBowl", Mid, 2),
        Bowl("SmallElementBowl", Low, 1),
        BasicStat("BasicStatsPower", Special, EBuff.MagicPower),
        BasicStat("BasicStatsResist", Special, EBuff.MagicResist),
        new("BasicStatsHealth", Deprecated)
        {
            showType = EShowType.Always,
            Tags = [],
            funcs = [Own],
        },
    ];

    /// <summary>
    /// The orb count goes into funcs, and the rule reads it back with Func(0) instead of capturing
    /// the parameter, so the number that the entry declares and the number that Keep receives at
    /// the start of combat cannot drift apart. MediumElementBowl passes 2 and SmallElementBowl
    /// passes 1; a further size needs only another call with its own name, drop type and count.
    /// </summary>
    static SRelic Bowl(string name, EDropType dropType, int orbs) =>
        new(name, dropType)
        {
            Tags = [Tag.Draw],
            funcs = [Is(orbs)],
            actionUnit = new() { [CombatStart] = (relic, _) => relic.Keep(relic.Func(0)) },
        };

    /// <summary>carries what the account or the costume adds to a run</summary>
    static SRelic BasicStat(string name, EDropType dropType, EBuff buff) =>
        new(name, dropType)
        {
            showType = EShowType.Always,
            Tags = [],
            buffs = [buff],
            funcs = [Own],
            actionUnit = new()
            {
                [CombatStart] = (relic, _) => relic.value > 0 ? relic.SelfBuff(0, relic.value) : [],
            },
        };

    /// <summary>its buff for each spell that costs enough orbs of a colour</summary>
    static Func<SRelic, Character, SSpellParams, SAction> WhenCostly(EElement colour) =>
        (relic, _, cast) =>
            cast.info.elements?.Count(orb => orb.type == colour) >= relic.Func(0)
                ? relic.SelfBuff(0, relic.Func(1))
                : [];

    /// <summary>
    /// Gives the same number of points to buffs 0 and 1, so an entry that uses it must declare at
    /// least two buffs. GoldRelicC passes points made from gold and WaterPowerRelicB passes its
    /// counter, which starts at 0; both list MagicPower first and MagicResist second, so 2 points
    /// become 2 of each. Zero or negative points return an empty action, which keeps a poor player
    /// or a fresh counter from producing buffs of no size.
    /// </summary>
    static SAction GiveBoth(SRelic relic, int points) =>
        points > 0 ? [relic.SelfBuff(0, points), relic.SelfBuff(1, points)] : [];

    /// <summary>Half of the fire that killed somebody warms the player.</summary>
    static SAction DrinkFire(SRelic relic, Character owner, Killed death)
    {
        // The fire is read from the character who died, not from the owner. Dividing by 100f keeps
        // the rate a fraction; with whole numbers 50 / 100 would be 0 and the relic would never
        // heal. The ceiling rounds in the player's favour: at a Rate of 50, a fire of 5 gives 2.5
        // and heals 3, and a fire of 1 gives 0.5 and still heals 1.
        int fire = death.Who.GetBuff(relic.buffs![0], -1),
            heal = (int)MathF.Ceiling(relic.Func("Rate") / 100f * fire);
        // Both halves are needed. A victim without fire gives a heal of 0 and no action, and a
        // victim that still carried fire but died of some other kind of damage gives nothing
        // either, because the killing blow itself must have been of the Poison type. The buff is
        // looked up as Poisoned and the damage as Poison, which belong to two different enums.
        return heal > 0 && IsHit(death, Poison) ? relic.SelfHeal(heal) : [];
    }

    /// <summary>
    /// Piercing for every kill that it remembers. A flag counts those of this fight.
    /// </summary>
    static SAction Sharpen(SRelic relic, Character owner) =>
        [
            SAction.Custom(_ => Player.SetFlag(relic.name, 0)),
            relic.SelfBuff(0, relic.value).SetCondition(piercing => piercing.value > 0),
        ];

    /// <summary>
    /// Adds to the remembered kills when a piercing attack kills, as long as this fight's flag is
    /// below the Limit. With a Limit of 3, flag values 0, 1 and 2 pass and 3 stops it. The flag and
    /// the counter have to rise together: the flag, stored under the relic's name, is set back to 0
    /// by Sharpen at the start of combat, while the counter is carried on and feeds the Piercing
    /// that Sharpen gives. As Sharpen reads the counter only at that moment, a kill noted now pays
    /// off from the next fight on.
    /// </summary>
    static SAction NotchKill(SRelic relic, Character owner, Killed death) =>
        Player.GetFlagValue(relic.name) < relic.Func("Limit") && IsHit(death, Pierce)
            ? [SAction.Custom(_ => Player.AddFlag(relic.name, 1)), relic.Gain(relic.Func(0))]
            : [];

    /// <summary>
    /// Tells whether an attack of the given damage type made the kill. The trigger's type is
    /// checked first, so a death that came from another kind of action does not count, whatever its
    /// damage was. The damage type is tested with Has and not with equality. DrinkFire asks for
    /// Poison and NotchKill for Pierce, so a change here shifts the conditions of both IgniteRelicC
    /// and ShieldIgnoreRelicE.
    /// </summary>
    static bool IsHit(Killed death, EDamageType type) =>
        death.Trigger.type == SAction.EType.Attack && death.Amount.damageType.Has(type);

    /// <summary>
    /// Spells that go out when they are not used come back every turn, or come at all.
    /// </summary>
    static SAction BringBack(SRelic relic, Character owner)
    {
        // These are compared with a spell's BaseName, so an entry must be spelled exactly like
        // that name and not like some other form of it. A name that matches no spell in the book
        // is not skipped: it ends up in the missing list below and is requested as a new spell.
        // Adding a name here therefore extends both the reviving and the creating.
        string[] names = ["ExtinctionAttackB", "ExtinctionDefenseA", "ExtinctionBuffA"];
        // Collects the spells in the book that bear one of the names, keeping every copy, so two
        // spells with the same base name are both handed over for reviving. The rule runs at each
        // turn start and searches the book afresh, which takes in spells gained or lost since the
        // last turn. The book's Instance must exist by then, since a null one would throw here.
        SpellCore[] cards =
        [
            .. SpellBookCharacter.Instance!.Spells.Where(card =>
                names.Contains(card.Info.BaseName)
            ),
        ];
        // The names that no card in the book bears. Except works on sets, so extra copies make no
        // difference: a book with two ExtinctionAttackB cards and neither of the others gives two
        // cards above and leaves ExtinctionDefenseA and ExtinctionBuffA here.
        string[] missing = [.. names.Except(cards.Select(card => card.Info.BaseName))];
        // Each name is served by one of the two steps, reviving if the book has it and creating if
        // it does not. Both lists are complete before either step runs, so a spell touched by the
        // first cannot alter what the second does. The conditions hold back a step whose list is
        // empty: with all three names in the book only the revive goes ahead, and with none of
        // them only the creation does.
        return
        [
            SAction.SpellRevive(owner, SPECIFIC, 0, 3, cards).SetCondition(_ => cards.Length > 0),
            SAction.SpellNew(owner, SPECIFIC, 0, 3, missing).SetCondition(_ => missing.Length > 0),
        ];
    }
}
